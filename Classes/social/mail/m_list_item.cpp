/*
 * Shows one inbox entry in the widgets of its row; whatever changes the entry ends in updateUI,
 * which sets them all anew.
 */
#include "Classes/social/mail/m_list_item.h"

#include "Classes/settings/colours.h"

namespace {

constexpr TextId kMailCaption{0, 196};
constexpr TextId kMarkedMailCaption{0, 197};
constexpr u8 kMarkedSendType = 1;
constexpr int kFreshCaptionColour = kGoldYellow;
constexpr int kCaptionColour = kSkyBlue;

}  // namespace

void MListItem::setMailItem(YQ_MAIL_ITEM entry) {
    entry_ = std::move(entry);
    row_["xuanzhong"].check(false);
    updateUI();
}

void MListItem::setSelected(bool selected) {
    row_["xuanzhong"].check(selected);
    if (!selected) return;
    // Set at once, without waiting for a new list from the server.
    entry_.readFlag = 1;
    updateUI();
}

void MListItem::markTaken() {
    entry_.attachmentState = kNothingToTake;
    updateUI();
}

void MListItem::updateUI() const {
    const bool marked = entry_.sendType == kMarkedSendType, unread = entry_.readFlag == 0;
    row_["1"].setText(entry_.caption.empty() ? Text() : (marked ? kMarkedMailCaption : kMailCaption)(entry_.caption));
    // Gold needs both: send type 1 with read flag 0 is gold, while send type 1 with read flag 1 is
    // blue like the rest.
    row_["1"].setColor(marked && unread ? kFreshCaptionColour : kCaptionColour);
    row_["2"].show(entry_.attachmentState == kAttachmentsWait);
    row_["zhuangtai"].show(unread);
    row_["yiyue"].show(!unread);
}
