#pragma once

#include <string>

#include "Classes/net/records/items/prop_item_display.h"
#include "Classes/store/hook.h"

class MenuController;
struct COMPOSE_MATERIAL;

// What the item detail asks of the features that its buttons lead to. Others it opens by name: "FashionComp" (id,
// isBag, part), "KXFashionRenewal" (id, place), "ProductionUI" (production id) and "HaveSitUI".

/// An entry of the auction house, as it was when its detail was asked for.
struct AuctionOffer {
    engine::Ref<engine::Object> entry;  // the market's own record, which is handed back to it
    engine::Ref<PropItemDisplay> item;
    u64 id = 0;
    u32 price = 0;  // of all
    std::string note;
};

/// Hears the answers of the detail's dialogs, the taps on its slots and its choice of a mode.
class ItemDetailListener {
  public:
    virtual void onDetailAction(const std::string& name, int value) = 0;

  protected:
    ~ItemDetailListener() = default;
};

class ItemMarketListener {
  public:
    /// 0: the item is chosen; 1: its second button; else the template whose orders were asked for.
    virtual void onMarketAction(int value) = 0;

  protected:
    ~ItemMarketListener() = default;
};

namespace detailHooks {

/// MarketDetailUI::node, whose mode is 0 to auction the item, 1 to buy the entry, 2 to put the item on a shelf.
inline constinit Hook<MenuController*(engine::Object* entry, int mode, PropItemDisplay* item, bool named,
                                      const std::string& name)>
    makeMarketDetail;
/// Whether the panel is a MarketDetailUI.
inline constinit Hook<bool(MenuController*)> isMarketDetail;
/// SelectItem::addItem; false when the panel is no SelectItem.
inline constinit Hook<bool(MenuController* panel, u64 id, const std::string& name, int rgb, bool worn)> addToPicker;
/// Whether KXEquipEnhance is open on its tab 1.
inline constinit Hook<bool()> isStrengthening;
/// For the KXEquipEnhance that has just been opened: setTrainEquipDetailWithRoleBag and setTrainEquipPosWithRoleBag.
inline constinit Hook<void(YQPropItemDetailInfoReponse* piece)> trainBagPiece;
inline constinit Hook<void(int part)> trainWornPiece;
/// A ComposeEquip that lists the recipe's candidates. It answers through ItemDetail::doComposeEquip.
inline constinit Hook<MenuController*(const COMPOSE_MATERIAL& recipe)> makeComposeChoice;

}  // namespace detailHooks
