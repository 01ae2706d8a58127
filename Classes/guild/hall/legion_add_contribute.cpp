/*
 * Keeps an amount for each of three rows and sends a contribution once it is confirmed. A tap on a
 * row opens the keypad, whose result goes through setAmount, the one place that writes amounts_.
 * The way out runs from confirm, with a question if the money row holds something, to contribute,
 * and the reply ends in onContributed, which closes the panel.
 */
#include "Classes/guild/hall/legion_add_contribute.h"

#include "Classes/guild/window/legion_get_info.h"
#include "Classes/net/records/guild/legion_requests.h"
#include "Classes/net/records/guild/legion_responses.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/count_chooser.h"
#include "Classes/ui/panel/close_child.h"

namespace {

const PanelLayout kContributionLayout{"juntuan/ui_juntuan13.gui.xml",
                                      {"gx", "gx1", "gx2", "sr", "sr1", "sr2", "qd", "close"}};
constexpr TextId kReallyContribute{1, 208};
constexpr TextId kHasContributed{24, 209};
// The position in this table is also the index into amounts_ and limits_, so the order matters:
// entry 2 has to be the one for kMoneyRow.
constexpr struct {
    const char *button, *label;
    TextId hasNone;
} kContributionRows[] = {{"gx", "sr", {6, 244}}, {"gx1", "sr1", {6, 245}}, {"gx2", "sr2", {6, 246}}};

}  // namespace

bool LegionAddContribute::init() {
    if (!open(kContributionLayout)) return false;
    onTap({{"qd", &LegionAddContribute::confirm}, {"close", &LegionAddContribute::close}});
    onReply({{LPreAddContributeResponse::kCode}, {LAddContributeResponse::kCode, &LegionAddContribute::onContributed}});
    for (std::size_t row = 0; row < amounts_.size(); ++row) {
        ui[kContributionRows[row].button].onTap([this, row] { chooseAmount(row); });
        setAmount(row, 0);
    }
    // The handlers and rows are set up before the first request goes out.
    LPreAddContributeRequest().send();
    return true;
}

void LegionAddContribute::chooseAmount(std::size_t row) {
    // Money is 64 bits wide and the keypad works with int, so it is cut first: 3,000,000,000
    // becomes 2,147,483,647. The cast alone could not hold it.
    const int most = row == kMoneyRow ? static_cast<int>(std::min<s64>(store().money, INT32_MAX)) : limits_[row];
    // With nothing to give, the row's own message takes the place of the keypad.
    if (most < 1) return warn(kContributionRows[row].hasNone);
    openKeypad(ui, row == kMoneyRow ? 1 : most, most, [this, row](int amount) { setAmount(row, amount); });
}

void LegionAddContribute::setAmount(std::size_t row, int amount) {
    // The limit wins over the number typed: 50 against a limit of 20 is kept and shown as 20.
    amounts_[row] = std::min(amount, limits_[row]);
    ui[kContributionRows[row].label].setText(amounts_[row]);
}

void LegionAddContribute::confirm() {
    if (amounts_[kMoneyRow] < 1) return contribute();
    // The panel hides before the request goes out; contribute hands over the function that can
    // show it again.
    const auto yes = [this] {
        setVisible(false);
        contribute();
    };
    ask({.text = kReallyContribute(amounts_[kMoneyRow]), .yes = yes});
}

void LegionAddContribute::contribute() {
    requestQuietly(
        LAddContributeResponse::kCode, [] { LAddContributeRequest(0).send(); }, [this] { setVisible(true); });
}

void LegionAddContribute::onContributed() {
    for (const auto& row : kContributionRows) ui[row.label].setText("");
    warn(kHasContributed);
    LegionGetInfo::ReloadInfo();
    // Closing comes last, as it removes the panel.
    close();
}

void LegionAddContribute::close() { CloseChild::closeChild(this, nullptr, nullptr, /*remove=*/true); }
