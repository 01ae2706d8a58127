#pragma once

#include "Classes/growth/cube/magic_cube_data.h"
#include "Classes/ui/kit/panel.h"

/// The cube's shop: six goods, each for sale once, and new ones for diamonds.
class KXMagicCubeShop : public Panel {
  public:
    static constexpr u16 kBought = 0x7B0B;

    static KXMagicCubeShop* node(MagicCubeShopData shop) { return initPanel(new KXMagicCubeShop(std::move(shop))); }
    bool init() override;
    void setClosedEvent() override {}  // only its own button closes it

  private:
    explicit KXMagicCubeShop(MagicCubeShopData shop) : shopData_(std::move(shop)) {}
    void setShopUI();
    void resetShopItems(bool flashing);
    void showGood(Widget cell, const MagicCubeShopItemData& good);
    void askToBuy(u8 index, const std::string& name);
    void onBought(NetDataPackage* package);
    void onRefreshed(NetDataPackage* package);

    MagicCubeShopData shopData_;
};
