/*
 * Keeps the store's wing stages in step with the server and reads their wire format. Each list
 * message replaces the whole record. It then opens the wings panel, unless a request made by
 * renewWingStages is still waiting. Pointers from getStageData point into the replaced vector, so
 * they must be fetched again after a list arrives.
 */
#include "Classes/growth/wings/wing_stages.h"

#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/kit/requests.h"
#include "Classes/ui/panel/menu_controller.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_messages.h"

namespace {

void readWingAttributes(NetDataPackage* package, std::vector<sWingAdvanceAttrData>& attributes) {
    readList<u8>(package, attributes, [package](sWingAdvanceAttrData& attribute) {
        readFields(package, attribute.attrId, attribute.attrName, attribute.attrValue);
    });
}

/// The open panel's own questions. It may have closed when the answer comes.
struct WingRenewal {
    Requests requests;
};

/// Whoever else has asked for the stages, they open the panel, in place of the daily missions that may lead here.
void onWingStages(GameWorld& world, NetDataPackage& package) {
    // Read into a local first, so a package that fails halfway leaves the store as it was.
    sWingAdvanceData wings;
    readField(&package, wings.currentStage);
    readList<u8>(&package, wings.stages, [&](sWingAdvanceStageData& stage) {
        readField(&package, stage.stage);
        readWingStage(&package, stage);
    });
    if (package.failed()) return;
    store().wingAdvance = std::move(wings);
    // The store is already renewed here, so an open panel and a newly opened one see the same
    // data.
    if (world.part<WingRenewal>().requests.isWaiting(kWingStageList)) return;
    if (MenuManage* const panels = running::panels())
        if (MenuController* const missions = panels->findOpen("KXDailyMission")) missions->setClosed(true);
    openPanel("KXWingAdvance");
}

const WorldMessages kWingStageMessages{{kWingStageList, onWingStages}};

}  // namespace

sWingAdvanceStageData* getStageData(int number) {
    std::vector<sWingAdvanceStageData>& stages = store().wingAdvance.stages;
    // The lookup goes by position, not by the record's own number: 3 gives stages[2], and with 8
    // stages both 0 and 9 give null.
    return number >= 1 && number <= std::ssize(stages) ? &stages[static_cast<std::size_t>(number - 1)] : nullptr;
}

void renewWingStages() {
    if (GameWorld* const world = running::world())
        world->part<WingRenewal>().requests.requestEach(kWingStageList, KXSenderHandler::getWingAdvanceData);
}

void readWingStage(NetDataPackage* package, sWingAdvanceStageData& stage) {
    readFields(package, stage.state, stage.stageParam);
    readWingAttributes(package, stage.attrs);
    readField(package, stage.hasDetail);
    // The flag itself is already overwritten, so a record may hold an earlier detail while
    // hasDetail is 0.
    if (!stage.hasDetail) return;
    readWingAttributes(package, stage.extraAttrs);
    readFields(package, stage.stars, stage.exp, stage.expMax, stage.mode, stage.costItemId, stage.costItemIcon,
               stage.matCount, stage.matTotal, stage.multiUpCount, stage.exchangeTimes, stage.exchangeCostName,
               stage.exchangeIcon, stage.exchangeMatNums, stage.exchangeCostNum, stage.exchangeGainName,
               stage.exchangeGainNum);
}
