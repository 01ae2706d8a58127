#pragma once

#include "Classes/ui/kit/panel.h"
#include "Classes/ui/panel/menu_manage.h"

class ItemMarketListener;
class PropItemDisplay;
class YQPropItemDetailInfoReponse;

/// The pop-up that tells all about an item and offers what can be done with it. Each context has its factory, which
/// asks the server; the caller hands the answer to a panel manager. They answer null until the pop-up is built.
class ItemDetail : public Panel {
  public:
    /// The one that the bag and the worn view share; null while there is none.
    [[nodiscard]] static ItemDetail* getInstance() { return nullptr; }
    /// The manager's front panel or the nearest of its fathers; null when none of them is a detail.
    [[nodiscard]] static ItemDetail* nearestOf(const MenuManage* manage) {
        for (MenuController* panel = manage ? manage->getController() : nullptr; panel; panel = panel->getFather())
            if (auto* const detail = dynamic_cast<ItemDetail*>(panel)) return detail;
        return nullptr;
    }

    /// An item of a list: the code is its slot, or one of Reward::Detail.
    static ItemDetail* itemListNode(s16 /*code*/, u64 /*id*/, u16 /*value*/) { return nullptr; }
    /// A piece of the bag beside the worn one of its part.
    static ItemDetail* compareNode(PropItemDisplay*, int /*context*/, bool /*isBag*/, bool /*isFashion*/,
                                   int /*partIndex*/) {
        return nullptr;
    }
    static ItemDetail* roleBagAndEquipNodeWithCache(PropItemDisplay*, int /*context*/, bool /*isBag*/,
                                                    bool /*isFashion*/, int /*partIndex*/) {
        return nullptr;
    }
    static ItemDetail* vipNode(int /*goodsId*/) { return nullptr; }
    static ItemDetail* marketNode(u64 /*targetId*/, PropItemDisplay*, int /*context*/, ItemMarketListener*) {
        return nullptr;
    }
    static ItemDetail* depotAndSaleNode(u64 /*targetId*/, PropItemDisplay*, int /*context*/, bool /*flag*/) {
        return nullptr;
    }
    static ItemDetail* gemNode(u32 /*tempId*/, int /*context*/, u8 /*place*/, u64 /*equipId*/, u64 /*gemId*/) {
        return nullptr;
    }
    /// One that is never seen, for one action.
    static ItemDetail* detailNode(PropItemDisplay*, int /*context*/) { return nullptr; }

    [[nodiscard]] virtual int checkMenu(int action) = 0;  // 0: allowed
    virtual void doFunction(int action) = 0;
    virtual void setIsFormFashionPack(bool on) = 0;
    [[nodiscard]] virtual bool getIsBag() const = 0;
    [[nodiscard]] virtual YQPropItemDetailInfoReponse* getPropItemDetailInfo() const = 0;
    // For changes of a pack under the pop-up.
    virtual void checkCloseItemByUID(PropItemDisplay* removed) = 0;
    [[nodiscard]] virtual bool isOldDisplay(PropItemDisplay* item) const = 0;
    virtual void reset(PropItemDisplay* item) = 0;
};
