#pragma once

#include <string>
#include <vector>

#include "Classes/ui/kit/panel.h"

/// The sixteen functions behind the hero's portrait. Where the scripts allow it, a button that is held can be dragged
/// off the board, into a quick slot of the HUD.
class KXMainFuncPanel : public Panel {
  public:
    /// The one that there is, or a new one in the pool; null without its layout. The hint tells about the quick slots.
    static KXMainFuncPanel* node(bool showHint);
    [[nodiscard]] static KXMainFuncPanel* getInstance() { return instance_; }
    ~KXMainFuncPanel() override;

    /// Only what is unlocked can be pressed.
    void updateFuncState();
    /// Off: taps do nothing.
    void setMainFuncBtnTouchState(bool on) { takesTaps_ = on; }
    [[nodiscard]] bool getDragActionBegin() const { return dragging_; }
    /// Whether the last drag has filled a quick slot.
    [[nodiscard]] bool getDragActionCompleted() const { return dragCompleted_; }

    void setUIAppearEffect() override;
    void appearDone(UIAppear* done) override;
    void setClosedEvent() override;
    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;
    using Panel::onTouchInUE;
    void onStartDragDropInUE(UIBaseComponent* dragged) override;
    void onStopDragDropInUE(UIBaseComponent* receiver, UIBaseComponent* dragged) override;

    // Only kept: nothing in the game calls this.
    [[nodiscard]] bool getMainFuncBtnTouchState() const { return takesTaps_; }

  private:
    explicit KXMainFuncPanel(bool showHint) : showHint_(showHint) {}
    bool init() override;
    void takeButtons();
    void actionDragBtn(bool dragging);

    inline static KXMainFuncPanel* instance_ = nullptr;

    // Its own nodes.
    std::vector<KXUIEComponent*> buttons_;
    std::vector<engine::Node*> wigglers_;  // stand in for the unlocked buttons during a drag

    const bool showHint_;
    bool takesTaps_ = true;
    bool dragging_ = false;
    bool dragCompleted_ = false;
};
