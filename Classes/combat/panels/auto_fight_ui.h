#pragma once

#include <array>
#include <vector>

#include "Classes/net/records/items/simple_item.h"
#include "Classes/ui/helper/num_input_ui.h"
#include "Classes/ui/kit/panel.h"
#include "VarskMobileCom/Ui/base_ui/action.h"
#include "kxtek/ui/text/ime_listener.h"

class DefendSelfAI;

/// Sets up the auto-fight and the potions that go with it, and starts or stops it. Each change goes into the store's
/// DefendSelfAI at once, and to the server when the panel goes. Slot 0 is the potion for HP, 1 that for MP.
class AutoFightUI : public Panel, public UINumInputListener, public ActionListener, private IMEListener {
  public:
    static AutoFightUI* node() { return initPanel(new AutoFightUI); }
    ~AutoFightUI() override;
    bool init() override;
    /// A flash on a switch that was pressed.
    static void showTickEffect(Widget toggle);

    void setClosedEvent() override { closeAndSave(/*close=*/true, /*save=*/true); }
    void onExit() override;
    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;
    using Panel::onTouchBeganInUE;
    void onTouchBeganInUE(TopUIEditNode*, KXUIEComponent*, const UETouchEvent*) override { hasHold_ = false; }
    void getInputNum(int percent, unsigned char slot) override;
    /// "exchangeConfirm" offers the potions for slot 0.
    void itemAction(UIComponent* source, ActionEvent* event) override;
    /// The detail of an offered potion has closed.
    void goBack(int uiType, int flag) override;

  private:
    AutoFightUI() = default;
    [[nodiscard]] static DefendSelfAI& settings();
    void closeAndSave(bool close, bool save);
    bool attachWithIME(UIBaseComponent*) override { return true; }
    bool detachWithIME(UIBaseComponent*) override { return keepReply(), true; }
    void keepReply() const;
    void startOrStop();

    void showSwitches();
    void takeSwitch(int number);

    void showThreshold(int slot);
    void setThreshold(int slot, int percent);
    void moveButton(int slot, float x);

    void updateItem(int slot);
    void choosePotionKind(int slot, u8 kind);
    void openSelect(int slot);
    void initSelectUI(NetDataPackage* package);
    void closeSelectUI();

    std::array<engine::Size, 2> fullBars_;
    bool hasHold_ = false;  // of a threshold's knob: the finger's first move takes it, and the others move it
    std::vector<SimpleItem> itemList_;  // while their list is open
    int selectSlot_ = 0;
    std::size_t selectedRow_ = 0;
};
