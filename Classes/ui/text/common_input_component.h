#pragma once

#include <string>

#include "Classes/net/net_package_listener.h"
#include "Classes/net/package_subscription.h"
#include "Classes/ui/panel/menu_controller.h"
#include "VarskMobileCom/Ui/ui_edit/touch_listener.h"

class KXUIButtonExt;
class KXUIPLabelExt;
class KXUITextInputExt;
class TopUIEditNode;

/// The answer to a gift code.
inline constexpr u16 kGiftCodeReply = 0x4C0D;

/// A small dialog that asks for one line of text. Derived ones give the texts, and do what the button is for; they hear
/// the answer to a gift code, too.
class CommonInputComponent : public MenuController,
                             public NetPackageListener,
                             public UIEditTouchListener,
                             public ActionListener {
  public:
    /// Opens the layout and fills it in. False when the layout is missing.
    bool init() override;
    void onReceived(NetDataPackage* /*package*/) override {}
    void onTouchInUE(const std::string& /*name*/, UIBaseComponent* /*widget*/) override {}
    using UIEditTouchListener::onTouchInUE;
    void itemAction(UIComponent* /*source*/, ActionEvent* /*event*/) override {}

    [[nodiscard]] virtual std::string getTitle() = 0;
    [[nodiscard]] virtual std::string getDescription() = 0;
    [[nodiscard]] virtual std::string getButtonName() = 0;
    [[nodiscard]] virtual std::string getPlaceHolder() = 0;  // of the input
    /// Before init: the dialog for gift codes. It leaves the touches beside it to what lies below.
    [[nodiscard]] virtual bool getCDKeyParent() const { return cdKeyParent_; }
    virtual void setCDKeyParent(bool on) { cdKeyParent_ = on; }

    void setClosedEvent() override { setClosed(); }  // without an exit

    [[nodiscard]] std::string typedText() const;
    // The widgets, once it is open; null for what the layout hasn't got.
    [[nodiscard]] KXUIPLabelExt* getTitleNode() const;
    [[nodiscard]] KXUIPLabelExt* getDescriptionNode() const;
    [[nodiscard]] KXUIPLabelExt* getResultNode() const;  // an empty line for what comes of it
    [[nodiscard]] KXUIButtonExt* getButtonNode() const;
    [[nodiscard]] KXUITextInputExt* getInputNode() const;

  private:
    TopUIEditNode* surface_ = nullptr;  // a child
    bool cdKeyParent_ = false;
    PackageSubscription giftCodeReply_{this, {kGiftCodeReply}};
};
