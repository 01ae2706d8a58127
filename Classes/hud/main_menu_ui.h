#pragma once

#include <string>

#include "Classes/ui/panel/menu_controller.h"
#include "VarskMobileCom/Ui/ui_edit/touch_listener.h"

/// The function menu that the game scene toggles: two frames that slide in from the edges, and out again.
class MainMenuUI : public MenuController, public UIEditTouchListener {
  public:
    /// The open one, or a new one in the pool. Null without its layout.
    static MainMenuUI* node();
    [[nodiscard]] static MainMenuUI* getInstance() { return instance_; }  // null while none is open
    ~MainMenuUI() override;

    /// Slides out, then closes.
    void closeMenu();
    void doFunction(int function);

    void setClosedEvent() override;
    bool doCacheTouch(const UETouchEvent& event) override;
    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;
    void onExit() override;

    // Only kept: nothing in the game calls these.
    /// Whether it has slid in.
    [[nodiscard]] bool isFullVisible() const;
    void setMenuVisible(const std::string& name, bool visible);

  private:
    MainMenuUI() = default;
    bool openLayout();

    inline static MainMenuUI* instance_ = nullptr;
    TopUIEditNode* surface_ = nullptr;
    engine::Node* topFrame_ = nullptr;
    engine::Node* leftFrame_ = nullptr;
    float openY_ = 0;  // of the top frame
    float openX_ = 0;  // of the left one
    bool closing_ = false;
};
