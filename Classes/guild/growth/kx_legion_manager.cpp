#include "Classes/guild/growth/kx_legion_manager.h"

#include "Classes/guild/guild_widgets.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/ui/kit/rows.h"
#include "kxtek/net/net_data_package.h"

namespace {

const PanelLayout kBuildingsLayout{"pelk_zongmenkeji/ui_zongmenkeji.gui.xml",
                                   {"ziyuanshu10", "gundong10", "zongmengongneng", "guanbianniu"}};
constexpr u16 kBuildingRaised = 0x382F;
constexpr u8 kFundsAreShort = 81;  // a result
constexpr TextId kPayForBuilding{24, 408};

/// The buildings 1 to 3 have words before and after the number.
Text effectOfBuilding(u8 buildingId, u16 value) {
    const Text number = std::to_string(value);
    if (buildingId < 1 || buildingId > 3) return number;
    const int before = 218 + 2 * (buildingId - 1);
    return Text(TextId{24, before}) + number + TextId{24, before + 1};
}

}  // namespace

bool KXLegionManager::init() {
    if (!openWindow(kBuildingsLayout)) return false;
    onTap({{"guanbianniu", &Panel::setClosedEvent}});
    onReply({{kBuildingRaised, &KXLegionManager::onRaised, OnRefusal::Handle}});
    return true;
}

void KXLegionManager::updateManagerData(const sLegionManagerData& record) {
    ui["ziyuanshu10"].setText(record.resources);
    fillRows(ui["gundong10"], ui["zongmengongneng"], record.items, std::bind_front(&KXLegionManager::fillCard, this),
             {.columns = 0});
}

void KXLegionManager::fillCard(Widget card, const sLegionManagerItem& building) {
    const bool highest = building.upgradeState == building.kHighest;
    card["zongmenzhudi10"].setPicture(guildPicture("zongmenkeji1/mName_", building.imageId));
    card["zhuditupian"].setPicture(guildPicture("zongmenkeji1/managerItem_", building.imageId));
    card["zhudidengji10"].setText(building.levelText);
    card["zijinshuzhi1"].setText(building.cost);
    card["dangqianwenzi1"].setText(effectOfBuilding(building.buildingId, building.currentValue));
    card["xiajiwenzi1"].setText(effectOfBuilding(building.buildingId, building.nextValue));
    card.showAll({"xiajiwenzi1", "xiajixiaoguo1", "zijintubiao1", "zijinshuzhi1"}, !highest);
    card["max"].show(highest);
    card["shengji1"].show(!highest && building.upgradeState != building.kNotNow);
    card["shengji1"].onTap([this, id = building.buildingId] { raise(id, KXSenderHandler::reqLegionManagerLevelUp); });
}

void KXLegionManager::raise(u8 buildingId, void (*send)(u8)) {
    if (request(kBuildingRaised, [=] { send(buildingId); })) lastBuildingId_ = buildingId;
}

void KXLegionManager::onRaised(NetDataPackage* package) {
    if (package->getResult() == kFundsAreShort) {
        ask({.text = kPayForBuilding(package->popU32()),
             .yes = [this, id = lastBuildingId_] { raise(id, KXSenderHandler::reqLegionMoneyLevel); },
             .color = kWarningRed,
             .priority = 2});
        return;
    }
    if (refused(package)) return;
    sLegionManagerData record;
    record.read(package);
    updateManagerData(record);
    ui["gundong10"].parent().playEffect("uieffect/levup/output/levup.xml", "levup");
}
