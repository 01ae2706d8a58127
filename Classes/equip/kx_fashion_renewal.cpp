/*
 * Shows up to three renewal periods as checkboxes and sends a request for the checked one. The
 * options are copied from the store, sorted and cut once in init; from then on their order ties
 * each checkbox to its option, both for the labels and in renew. The piece is set from outside,
 * after init.
 */
#include "Classes/equip/kx_fashion_renewal.h"

#include <algorithm>

#include "Classes/items/item_texts.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/panel/openers.h"

namespace {

const PanelLayout kRenewalLayout{"pelk_jiaose/ui_shizhuang_xufei.gui.xml", {"checkbox3", "label3", "yes", "no"}};
const PanelOpener kRenewalOpener{
    "KXFashionRenewal", [](const OpenerArgs& args) {
        return KXFashionRenewal::createFashionRenewal({static_cast<u64>(args.wide(0)), static_cast<u8>(args[1])});
    }};

constexpr TextId kRenewFor{1, 1008};
constexpr TextId kRenewalCurrency{1, 1009};
constexpr TextId kForEver{1, 1010};
constexpr int kRenewalOptions = 3;

// Zero days means for ever. An option of 7 days at cost 30 reads as the renewal words, 7 and the
// day unit, then 30 and the currency in brackets.
Text renewalText(const sFashionReneweal& option) {
    const Text period = option.days != 0 ? Text(kRenewFor) + std::to_string(option.days) + kDayUnit : kForEver;
    return period + "(" + std::to_string(option.cost) + kRenewalCurrency + ")";
}

}  // namespace

KXFashionRenewal* KXFashionRenewal::createFashionRenewal(sRenewealSelect select) {
    KXFashionRenewal* const dialog = getInstance() ? getInstance() : initPanel(new KXFashionRenewal);
    // Set after init has run, so init cannot rely on select_. An open dialog changes its piece but
    // keeps its options.
    if (dialog) dialog->select_ = select;
    return dialog;
}

bool KXFashionRenewal::init() {
    if (!open(kRenewalLayout)) return false;
    onTap({{"yes", &KXFashionRenewal::renew}, {"no", &KXFashionRenewal::setClosedEvent}});
    ui.makeTabs({"checkbox1", "checkbox2", "checkbox3"});
    options_ = store().fashionRenewals;
    std::stable_sort(options_.begin(), options_.end(), [](const auto& a, const auto& b) { return a.cost < b.cost; });
    // Cut only after sorting, so the dearest options drop out; equal costs keep the store's order.
    if (options_.size() > kRenewalOptions) options_.resize(kRenewalOptions);
    // With fewer than three options the remaining boxes and labels stay hidden.
    ui.hideAll({"checkbox1", "checkbox2", "checkbox3", "label1", "label2", "label3"});
    for (int number = 1; const sFashionReneweal& option : options_) {
        ui.at("checkbox", number).show();
        ui.at("label", number++).show().setText(renewalText(option));
    }
    return true;
}

void KXFashionRenewal::renew() {
    // Box 1 belongs to options_[0], box 2 to options_[1]. If none is checked, the dialog closes
    // without a request.
    for (int number = 1; const sFashionReneweal& option : options_)
        if (ui.at("checkbox", number++).isChecked())
            KXSenderHandler::fashionRenew(select_.id, select_.place, option.days);
    setClosedEvent();
}
