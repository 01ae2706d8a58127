/*
 * Shows news about seats in a dialog that swaps its layout with each message. A handler copies the
 * package and queues a callback, which takes the open dialog or a new one and lets showRankRepalce
 * read the copy. That method opens the layout for the mode and fills it through showNotice or
 * showChoice. The ids of the two holders outlive the swap of layouts, so a repeated offer can keep
 * the player's choice, and confirm sends the chosen id.
 */
#include "Classes/dungeons/seats/undercity_rank_change_ui.h"

#include <memory>
#include <set>

#include "Classes/dungeons/seats/seat_texts.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/user_data.h"
#include "Classes/world/waiting_panels.h"
#include "Classes/world/world_messages.h"

namespace {

const PanelLayout kSeatNoticeLayout{"pelk_duorenmj/ui_zhanling3_1.gui.xml", {"txt", "but3"}};
const PanelLayout kSeatChoiceLayout{"pelk_duorenmj/ui_zhanling2_1.gui.xml",
                                    {"txtcontent1", "txtcontent2", "but1", "but2", "but3"}};

constexpr TextId kSeatNotice{5, 118};
constexpr TextId kSeatHolder{5, 119};

/// Reads one of the two whose seat may be taken, and answers his id.
u32 showHolder(Widget canvas, NetDataPackage* package) {
    u32 holderId = 0, power = 0, rank = 0, yield = 0;
    PlayerName holderName;
    // Moves the package on by one holder, so two calls in a row read the first and then the
    // second.
    readFields(package, holderId, holderName, power, rank, yield);
    canvas.setRichText(kSeatHolder(holderName, tenThousandsText(power), std::to_string(rank), std::to_string(yield)),
                       {.middle = true});
    return holderId;
}

template <UndercityRankChangeUI::Mode Mode>
void onSeatNews(GameWorld&, NetDataPackage& package) {
    // The callback may run after this handler has returned, so it shares ownership of a copy
    // instead of pointing at the package.
    const std::shared_ptr news = NetDataPackage::packWithPackage(&package, NetDataPackage::kBodyCopy);
    WaitingPanels::showUnasked([news]() -> MenuController* {
        UndercityRankChangeUI* const dialog = UndercityRankChangeUI::node();
        dialog->showRankRepalce(news.get(), Mode);
        // The dialog starts without a layout; if none could be opened there is nothing to show.
        return dialog->widgets() ? dialog : nullptr;
    });
}

const WorldMessages kSeatMessages{
    {0x43A6, onSeatNews<UndercityRankChangeUI::kNotice>},
    {0x43A7, onSeatNews<UndercityRankChangeUI::kChoice>},
};

}  // namespace

UndercityRankChangeUI* UndercityRankChangeUI::node() {
    return getInstance() ? getInstance() : initPanel(new UndercityRankChangeUI);
}

bool UndercityRankChangeUI::init() {
    // Only the taps are set here. The layout depends on the mode, which is known first in
    // showRankRepalce.
    onTap({{"but3", &UndercityRankChangeUI::confirm}, {"but6", &Panel::setClosedEvent}});
    return true;
}

void UndercityRankChangeUI::showRankRepalce(NetDataPackage* package, Mode mode) {
    if (dialogMode_ == kChoice && mode == kNotice) return;
    // Must be read before the old widgets go, because the choice lives in the state of "but1".
    const u32 chosen = chosenHolder();
    // The member is emptied first, then the old layout is taken out of the tree.
    if (ui) std::exchange(ui, {}).node()->removeFromParent();
    if (!openWindow(mode == kChoice ? kSeatChoiceLayout : kSeatNoticeLayout)) return;
    // Set only after the window has opened, so a failed one doesn't count as a choice.
    dialogMode_ = mode;
    if (mode == kChoice)
        showChoice(package, chosen);
    else
        showNotice(package);
}

void UndercityRankChangeUI::showNotice(NetDataPackage* package) const {
    u32 power = 0, rank = 0;
    PlayerName holderName;
    readFields(package, power, holderName, rank);
    ui["txt"].setRichText(kSeatNotice(holderName, tenThousandsText(power), std::to_string(rank)), {.middle = true});
}

void UndercityRankChangeUI::showChoice(NetDataPackage* package, u32 chosen) {
    // Sets, so that the order of the two doesn't matter. After 7 and 9 the offer 9 and 7 counts as
    // the same: who had chosen 7 now finds the second tab checked, who had chosen 9 the first. A
    // different pair starts at the first tab.
    const std::set former{firstHolderId_, secondHolderId_};
    firstHolderId_ = showHolder(ui["txtcontent1"], package);
    secondHolderId_ = showHolder(ui["txtcontent2"], package);
    const bool isKept = former == std::set{firstHolderId_, secondHolderId_};
    ui.makeTabs({"but1", "but2"}, /*checked=*/isKept && chosen == secondHolderId_ ? 1 : 0);
}

// Anything but a checked "but1" counts as the second holder; before the first choice that id is 0.
u32 UndercityRankChangeUI::chosenHolder() const { return ui["but1"].isChecked() ? firstHolderId_ : secondHolderId_; }

void UndercityRankChangeUI::confirm() {
    // A second tap while the dialog closes would otherwise send the choice again.
    if (isClosing()) return;
    if (dialogMode_ == kChoice) KXSenderHandler::addToDungeonRank(chosenHolder());
    setClosedEvent();
}
