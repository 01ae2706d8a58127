#pragma once

#include <memory>

#include "Classes/items/bag/packsack.h"
#include "Classes/items/character/equip_show.h"

/// What the character panel and its fashion page both have in their layouts: one of the hero's packs, his name in
/// "mingcheng", the view of what he wears, and the box "checkbox0" that hides his fashion.
class Wardrobe {
  public:
    Wardrobe(Widget ui, MenuManage* manage, int uiType, PackKind kind);

    [[nodiscard]] Packsack& pack() const { return *pack_; }
    [[nodiscard]] EquipShow* worn() const { return worn_.get(); }  // null for the avatar 2
    void showFigure() const;                                       // of the hero, as he is now
    void resetFashionBox() const;

  private:
    void switchFashion();

    const Widget ui_;
    std::unique_ptr<EquipShow> worn_;
    std::unique_ptr<Packsack> pack_;
    Requests requests_;
};
