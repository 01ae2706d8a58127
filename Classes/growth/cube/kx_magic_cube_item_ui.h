#pragma once

#include "Classes/growth/cube/magic_cube_data.h"
#include "Classes/ui/kit/panel.h"

/// A card with one good of the cube's shop. It leaves its parent when the good is ordered. Only kept: nothing in the
/// game opens it.
class KXMagicCubeItemUI : public PanelPart {
  public:
    static KXMagicCubeItemUI* node(MagicCubeShopItemData good) {
        return initPanel(new KXMagicCubeItemUI(std::move(good)));
    }
    bool init() override;

  private:
    explicit KXMagicCubeItemUI(MagicCubeShopItemData good) : good_(std::move(good)) {}
    void buy();

    const MagicCubeShopItemData good_;
};
