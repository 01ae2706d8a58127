/*
 * Takes a gift code on one page and shows what it has brought on another page of the same window.
 * redeem() sends the typed text, and onAnswer() either writes the refusal as a hint or fills the
 * slots and turns the page. The panel listens to its text field from init() to its destructor, to
 * clear the hint when typing begins.
 */
#include "Classes/welfare/awards/kx_cd_key_exchange.h"

#include "Classes/items/item_slots.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/ui/kit/controls.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/text/common_input_component.h"
#include "Classes/welfare/welfare_looks.h"
#include "kxtek/ui/text/simple_text_input.h"

namespace {

const PanelLayout kCodeLayout{"pelk_libao/ui_libao1.gui.xml",
                              {"shuru", "tishi", "duihuan", "neirong", "lingqu", "queding", "fanhui", "close"}};
const PanelOpener kCodeOpener{"KXCDKeyExchange", [](const OpenerArgs&) { return KXCDKeyExchange::node(); }};

constexpr int kLongestCode = 15;
constexpr int kCodeSlots = 5;

}  // namespace

void kxcdk_item::read(NetDataPackage* package) { readFields(package, longId, itemId, iconId, count, quality); }

KXCDKeyExchange::~KXCDKeyExchange() {
    // The field is a child and goes only after this destructor, so it must not keep a pointer to a
    // listener that is already gone. It is null when the layout didn't open.
    if (SimpleTextInput* const input = textFieldOf(ui["shuru"])) input->removeIMEListener(this);
}

bool KXCDKeyExchange::init() {
    SimpleTextInput* const input = textFieldOf(openWindow(kCodeLayout)["shuru"]);
    // Covers both a layout that failed to open and one without a text field.
    if (!input) return false;
    input->setMaxCharCount(kLongestCode);
    input->addIMEListener(this);
    const auto finish = [this] {
        ui["shuru"].setText("");
        close();
    };
    // Goes back for another code in the same panel, while finish closes it. Both empty the field,
    // so the old code isn't sent again.
    const auto goBack = [this] {
        ui["shuru"].setText("");
        setControlVisible(/*rewards=*/false);
    };
    onTap({{"lingqu", &KXCDKeyExchange::redeem}, {"fanhui", goBack}, {"queding", finish}, {"close", finish}});
    onReply({{kGiftCodeReply, &KXCDKeyExchange::onAnswer}});
    setControlVisible(/*rewards=*/false);
    return true;
}

void KXCDKeyExchange::redeem() {
    request(kGiftCodeReply, [this] { KXSenderHandler::cdKeyExchangeRQ(ui["shuru"].text()); });
}

void KXCDKeyExchange::onAnswer(NetDataPackage* package) {
    // A refusal carries its text in place of rewards. The page for the code stays, so the player
    // can correct it.
    if (package->getResult() != 0) {
        ui["tishi"].setText(ServerText(package->popString()));
        return;
    }
    package->popAnByte();
    std::vector<kxcdk_item> rewards;
    readList<u16>(package, rewards);
    // The slots are filled before the page turns, so it never shows the rewards of an earlier
    // code.
    setUI(rewards);
    setControlVisible(/*rewards=*/true);
    welfareLooks::celebrateClaim();
}

void KXCDKeyExchange::setUI(const std::vector<kxcdk_item>& rewards) const {
    auto reward = rewards.begin();
    // Goes over the slots and not the rewards, so that unused ones are cleared too. Two rewards
    // fill slots 0 and 1 and leave 2 to 4 empty; a sixth reward would not be shown.
    for (int number = 0; number < kCodeSlots; ++number) {
        const Widget slot = ui.at("item", number).clearAll();
        if (reward == rewards.end()) continue;
        showReward(slot, {reward->itemId, reward->iconId, reward->count, reward->quality,
                          reward->itemId != 0 ? Reward::kById : Reward::kNoDetail});
        ++reward;
    }
}

void KXCDKeyExchange::setControlVisible(bool rewards) {
    ui.showAll({"neirong", "queding", "fanhui"}, rewards);
    ui.showAll({"duihuan", "lingqu"}, !rewards);
}

bool KXCDKeyExchange::attachWithIME(UIBaseComponent*) {
    // An old refusal would otherwise look like the answer to the code now being typed.
    ui["tishi"].setText("");
    return true;
}
