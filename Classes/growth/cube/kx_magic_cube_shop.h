#pragma once

#include "Classes/growth/cube/magic_cube_data.h"
#include "Classes/ui/kit/panel.h"

/// The cube's shop: six goods, each for sale once, and new ones for diamonds.
class KXMagicCubeShop : public Panel, public OneOfAKind<KXMagicCubeShop> {
  public:
    static constexpr u16 kGoods = 0x7B09;
    static constexpr u16 kBought = 0x7B0B;

    static KXMagicCubeShop* node(MagicCubeShopData shop) { return initPanel(new KXMagicCubeShop(std::move(shop))); }
    bool init() override;
    void setClosedEvent() override {}  // only its own button closes it

  private:
    explicit KXMagicCubeShop(MagicCubeShopData shop) : shopData_(std::move(shop)) {}
    void setShopUI();
    void resetShopItems(bool flashing);
    void showGood(Widget cell, const MagicCubeShopItemData& good);
    void buy(u8 slot);
    void askToBuy(u8 slot);
    void onGoods(NetDataPackage* package);
    void onBought(NetDataPackage* package);
    void onRefreshed(NetDataPackage* package);

    MagicCubeShopData shopData_;
    u8 wantedSlot_ = 0;  // once it is known what lies there now
};
