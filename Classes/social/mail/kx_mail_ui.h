#pragma once

#include "Classes/ui/kit/panel.h"

class MailInputUI;
class MailListUI;

/// The mail window: the inbox, and over it the panel to write in. There is one at a time.
class KXMailUI : public Panel, public OneOfAKind<KXMailUI> {
  public:
    enum Tab : u8 { kInbox = 1, kWriting = 2 };

    /// The open window, turned to the tab, or else a new one in the pool. One that has a parent is shown already.
    static KXMailUI* node(int tab);

    void initUI(int tab);
    // Children; null until their tab was shown.
    [[nodiscard]] MailInputUI* getMailInputUI() const { return input_; }
    /// The write panel has closed itself.
    void removeMailInputUI();

    /// A social window around it closes too.
    void setClosedEvent() override;
    void setUIAppearEffect() override;

    // Only kept: nothing in the game calls these.
    [[nodiscard]] MailListUI* getMailListUI() const { return list_; }
    /// Asks again for the mails that the inbox holds.
    void refreshMail();

  private:
    KXMailUI() = default;
    [[nodiscard]] MenuController* frame() const;

    MailListUI* list_ = nullptr;
    MailInputUI* input_ = nullptr;
    int tab_ = 0;
};
