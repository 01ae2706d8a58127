#pragma once

#include "Classes/store/pack_listener.h"
#include "Classes/ui/kit/widget.h"

class ItemShow;
class MenuManage;
class Pack;
class Player;
class RoleShow;

/// A player's figure and the eight slots of what he wears, in the layout of its owner: "avatar", and for each part
/// "zbiconsN" in the frame "zbkuangN". The slots follow the pack, and a tap opens the item's detail.
class EquipShow final : private PackListener {
  public:
    EquipShow(Widget ui, MenuManage* manage, int uiType);
    ~EquipShow();

    void setData(Pack* worn);                                                        // null: empty slots
    void showFigure(const Player& player);                                           // in place of the former one
    [[nodiscard]] RoleShow* getCurrentRoleShow() const { return currentRoleShow_; }  // null before showFigure()
    [[nodiscard]] ItemShow* getEquipByPart(int part) const;

  private:
    void updateItem(char change, PropItemDisplay* item, char packKind) override;
    void showPart(int part) const;
    void openDetail(int part) const;

    const Widget ui_;
    MenuManage* const menuManage_;
    const int uiType_;
    engine::Ref<Pack> pack_;
    RoleShow* currentRoleShow_ = nullptr;  // in the layout
};
