#pragma once

#include <vector>

#include "Classes/net/records/items/prop_item_display.h"
#include "Classes/social/friends/friend_list_ui.h"
#include "Classes/ui/kit/panel.h"
#include "Classes/ui/text/text_input_area_ui.h"
#include "kxtek/ui/text/ime_listener.h"

class ItemShow;

/// The panel to write a mail in. Whoever opens it adds it as a child; it takes itself away.
class MailInputUI : public PanelPart, public FriendNameCallBack, public ActionListener, private IMEListener {
  public:
    static MailInputUI* node() { return initPanel(new MailInputUI); }
    ~MailInputUI() override;

    bool init() override;
    /// A receiver who is given, and so isn't picked.
    void setName(const std::string& name);
    void setFriendName(const std::string& name) override;
    void sendMail();
    void resetInput();

    /// Opens the detail of an attachment, which offers to take it off.
    void removeItem(std::size_t index) const;
    /// Slots that show the attachments in their order. They are below this panel, which makes none itself.
    std::vector<ItemShow*> itemSlots;

    /// "item", with the index of an attachment, is what a slot reports.
    void itemAction(UIComponent* source, ActionEvent* event) override;
    void onStopDragDropInUE(UIBaseComponent* receiver, UIBaseComponent* dragged) override;

    // Only kept: nothing in the game calls these.
    /// Attaches so many of a bag's item. False, with a warning, for a third kind.
    bool addItem(const PropItemDisplay& item, u16 count);
    bool delItem(const PropItemDisplay* attached);  // false when it isn't attached

  private:
    MailInputUI() = default;
    bool attachWithIME(UIBaseComponent* input) override;
    bool detachWithIME(UIBaseComponent* input) override;

    void addTextArea();
    void updateItemList() const;
    void pickFriend();
    void close();

    engine::Ref<TextInputAreaUI> textArea_;  // below "annex"
    engine::Ref<UIAppear> appear_;
    std::vector<engine::Ref<PropItemDisplay>> attached_;
};
