#pragma once

#include <string>

#include "Classes/store/cool_down.h"
#include "Classes/store/lasting.h"
#include "Classes/ui/kit/text.h"
#include "Classes/ui/panel/panel_listener.h"
#include "Classes/ui/popup/pop_up_time_over_listener.h"
#include "VarskMobileCom/Ui/base_ui/component.h"
#include "VarskMobileCom/Ui/ui_edit/touch_listener.h"
#include "kxtek/ui/text/text_layer.h"

class KXTextShow;
class KXUIButtonExt;
class PanelLayout;
class TopUIEditNode;
struct _PopInfo;

/// One pop-up dialog. YQPopUpShow opens it, shows it when it is its turn, and removes it once it is closed. It grows
/// out of nothing each time it is shown, and its buttons work when it has. The middle of its layout lies on its
/// position.
class YQPopComponent : public UIComponent, public ActionListener, public UIEditTouchListener {
  public:
    // In the pool; null when the layout is missing. The arguments are those of YQPopUpShow.
    static YQPopComponent* createPopUpUI(const std::string& okName, const std::string& cancelName, const Text& content,
                                         ActionListener* listener, int colour, const Text& extraText, bool finger);
    static YQPopComponent* createPopUpConsumeUI(const std::string& okName, const std::string& cancelName,
                                                _PopInfo* info, ActionListener* listener, int colour);

    void setIsClosed(bool closed);
    [[nodiscard]] bool getIsClosed() const { return isClosed_; }
    /// Closes it, tells the listener, and forgets all that belongs to the caller.
    void closeForGood();

    /// Closes the dialog after some seconds, seen or not, and tells the listener; with `closeOnTimeOut` false it only
    /// tells. For dialogs without a check box.
    void setTime(const CoolDown& time, PopUpTimeOverListener* listener, bool closeOnTimeOut);
    [[nodiscard]] float getTime() const { return time_.secondsLeft(); }
    [[nodiscard]] bool isTimeOver() const { return timeIsOver_; }
    /// At once, without growing.
    void setPopUIScale(float scale);

    void setUIPriority(u8 priority) { uiPriority_ = priority; }
    [[nodiscard]] u8 getUIPriority() const { return uiPriority_; }
    void setUIEvent(DialogEvent event) { uiEvent_ = event; }
    [[nodiscard]] DialogEvent getUIEvent() const { return uiEvent_; }
    /// The OK button's action carries A and the cancel button's B, when they aren't null.
    void setActionDataA(void* data);
    void setActionDataB(void* data);
    [[nodiscard]] void* getActionDataA() const { return actionDataA_; }
    [[nodiscard]] ActionListener* getActionListener() const { return actionListener_.get(); }
    [[nodiscard]] bool getVisiableCheck() const { return visiableCheck_; }
    void setBlackScreen(bool on) { blackScreen_ = on; }
    [[nodiscard]] bool isBlackScreen() const { return blackScreen_; }
    /// Until when it waits for its answer. What lasts beyond the map holds no panel, world or other part of a scene.
    void setLifetime(Lifetime lifetime) { lifetime_ = lifetime; }
    [[nodiscard]] Lifetime getLifetime() const { return lifetime_; }
    void setTouchUnable();
    [[nodiscard]] TopUIEditNode* getSurfaceNode() const { return surfaceNode_; }

    void update(float dt) override;
    void onExit() override;
    bool doCacheTouch(const UETouchEvent& event) override;
    void onTouchInUE(const std::string& widget, UIBaseComponent*) override;
    void itemAction(UIComponent* source, ActionEvent* event) override;

    // Only kept: nothing in the game calls these.
    void setOkCancelString(const std::string& /*ok*/, const std::string& /*cancel*/) {}
    void setButtonImage(KXUIButtonExt* /*button*/, const std::string& /*name*/) {}
    /// In place of the text.
    void setContentString(const Text& text);
    void setTextAnchor(TextAnchor anchor);
    [[nodiscard]] void* getActionDataB() const { return actionDataB_; }
    /// Whose dialog it is, for YQPopUpShow::closePListener.
    void setPListener(void* owner) { pListener_ = owner; }
    [[nodiscard]] void* getPListener() const { return pListener_; }
    /// On: while it is the dialog's turn, none shows.
    void setVisiableCheck(bool on) { visiableCheck_ = on; }
    /// Off: what lies beside the dialog's buttons takes no touches.
    virtual void setTouchEnable(bool on) { touchEnable_ = on; }
    [[nodiscard]] virtual bool getTouchEnable() const { return touchEnable_; }

    // Those in use; one without a name is hidden.
    [[nodiscard]] KXUIButtonExt* getOkButton() const { return okButton_.widget; }
    [[nodiscard]] KXUIButtonExt* getCancelButton() const { return cancelButton_.widget; }

  private:
    struct Button {
        KXUIButtonExt* widget = nullptr;  // the surface's
        engine::Ref<Action> action;
        [[nodiscard]] bool isVisible() const;
    };

    YQPopComponent(ActionListener* listener, int colour) : actionListener_(listener), contentColour_(colour) {}
    bool openLayout(const PanelLayout& layout);
    bool createUI(const std::string& okName, const std::string& cancelName, const Text& content, const Text& extraText,
                  bool finger);
    bool createConsumeUI(const std::string& okName, const std::string& cancelName, _PopInfo* info);
    Button takeButton(const char* widget, const std::string& actionName);
    KXTextShow* addText(const char* canvas, const Text& text);
    void press(const Button& button);
    void tellClosed();
    void tellOverMask(const char* event);
    void refreshCountdown();

    PanelListener<ActionListener> actionListener_;
    PanelListener<PopUpTimeOverListener> timeOverListener_;
    void* pListener_ = nullptr;
    void* actionDataA_ = nullptr;
    void* actionDataB_ = nullptr;
    _PopInfo* popInfo_ = nullptr;
    TopUIEditNode* surfaceNode_ = nullptr;  // a child
    Button okButton_;
    Button cancelButton_;
    // In the surface.
    KXTextShow* contentText_ = nullptr;
    KXTextShow* countdownText_ = nullptr;  // null with a check box
    CoolDown time_;
    int shownSeconds_ = -1;
    float popScale_ = 0.001f;
    int contentColour_;
    DialogEvent uiEvent_ = DialogEvent::None;
    Lifetime lifetime_ = Lifetime::Map;
    u8 uiPriority_ = 0;
    bool isClosed_ = false;
    bool visiableCheck_ = false;
    bool touchEnable_ = true;
    bool closeOnTimeOut_ = true;
    bool countsDown_ = false;
    bool timeIsOver_ = false;
    bool skipNotified_ = false;
    bool blackScreen_ = false;
};
