#pragma once

#include "Classes/ui/panel/panel_listener.h"
#include "VarskMobileCom/Ui/ui_edit/touch_listener.h"
#include "kxtek/base/int_types.h"

class TopUIEditNode;

/// Hears what the player typed. The tag says which of its fields had asked.
class UINumInputListener {
  public:
    virtual void getInputNum(int /*num*/, unsigned char /*tag*/) {}
    virtual void inputUIClosed() {}  // without a number

  protected:
    ~UINumInputListener() = default;
};

/// The keypad for quantities. It lies over the panel that asks:
///
///     NumInputUI* const keypad = NumInputUI::node(this, 0, inBag, 1);
///     showPanel(keypad);
///     keypad->initNum(1);
class NumInputUI : public MenuController, public UIEditTouchListener {
  public:
    /// In the pool; null when the layout is missing. The listener isn't held: unless it is a panel, it outlives the
    /// keypad. Of the tag the low byte comes back; a `maxNum` below 1 stands for 999,999,999. With close mode 1 the
    /// panel manager takes the keypad away when it is done, with 0 it leaves its parent at once, and with others it
    /// stays.
    static NumInputUI* node(UINumInputListener* listener, unsigned tag, int maxNum, char closeMode);

    /// Shows a number, which the first digit replaces.
    void initNum(u32 value);

    void setClosedEvent() override;
    void setUIAppearEffect() override;
    engine::Node* on_ccTouchBegan(engine::Touch* touch) override;
    void onTouchInUE(const std::string& widget, UIBaseComponent*) override;

    // Only kept: nothing in the game calls these.
    [[nodiscard]] u32 getNum() const { return numCurr_; }
    [[nodiscard]] virtual u32 getNumCurr() const { return numCurr_; }
    virtual void setNumCurr(u32 value) { numCurr_ = value; }  // shown with the next key

  private:
    NumInputUI(UINumInputListener* listener, unsigned tag, int maxNum, char closeMode);
    bool init() override;
    void typeDigit(u32 digit);
    void showNum();
    void leave();

    PanelListener<UINumInputListener> listener_;
    TopUIEditNode* surface_ = nullptr;  // a child
    u32 numCurr_ = 0;
    const u32 maxNum_;
    const u8 enterTag_;
    const char closeMode_;
    bool typed_ = false;
};
