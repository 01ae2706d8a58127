#pragma once

class MainUI;
class MenuManage;

/// The UI layer of the running game, above the world. Its y axis points down.
class GameMenu {
  public:
    [[nodiscard]] MenuManage* getMenuManage() const { return menuManage_; }
    [[nodiscard]] MainUI* getMainUI() const { return mainUI_; }  // null until the layer is built

  protected:
    MenuManage* menuManage_ = nullptr;
    MainUI* mainUI_ = nullptr;
};
