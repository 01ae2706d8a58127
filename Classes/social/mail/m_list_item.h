#pragma once

#include "Classes/net/records/social/mail_list_reponse.h"
#include "Classes/ui/kit/widget.h"

/// A row of the inbox: an entry, and the widgets that show it. These belong to the list.
class MListItem {
  public:
    static constexpr u8 kNothingToTake = 1;  // an entry's attachment state
    static constexpr u8 kAttachmentsWait = 2;

    explicit MListItem(Widget row) : row_(row) { row_["xuanzhong"].disable(); }

    [[nodiscard]] const YQ_MAIL_ITEM& getMailItem() const { return entry_; }
    [[nodiscard]] Widget widget() const { return row_; }
    void setMailItem(YQ_MAIL_ITEM entry);
    /// A mail that is selected counts as read.
    void setSelected(bool selected);
    void markTaken();

  private:
    void updateUI() const;

    Widget row_;
    YQ_MAIL_ITEM entry_;
};
