#pragma once

#include "Classes/net/records/items/item_drop_src.h"
#include "Classes/ui/kit/panel.h"

class YQPropItemDetailInfoReponse;

/// Where an item can be had, in five tabs of up to four rows. A row leads there.
class KXDropSrc : public Panel {
  public:
    static KXDropSrc* createDropSrc(const YQPropItemDetailInfoReponse* detail, sItemDropSrc sources);

    void updateDropSrcData(sItemDropSrc sources);
    /// Taps count once it has appeared.
    using Panel::onTouchInUE;
    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;

  private:
    KXDropSrc() = default;
    bool init() override;
    void showItem(const YQPropItemDetailInfoReponse& detail) const;
    void resetBtnState() const;
    void showRow(std::size_t index, const Text& caption, std::function<void()> jump) const;

    void openDailyMission();
    void listFields();
    void listShops();
    void listDungeons();
    void listActivities();
    void goShopping(u8 shop, bool inItsPlace);
    void goToDungeon(const sMultiDungeonData& dungeon);

    sItemDropSrc sources_;
};
