#include "Classes/guild/battle/kx_legion_battle_end.h"

#include "Classes/net/kx_sender_handler.h"
#include "Classes/world/world_tools.h"
#include "Classes/world/yq_event_manager.h"

namespace {

const PanelLayout kBattleEndLayout{"pelk_zongmenzhan/ui_zongmenzhanshenghebai.gui.xml",
                                   {"zhezhao1", "shengliditu1", "shibaiditu"}};

}  // namespace

bool KXLegionBattleEnd::init() {
    if (!openWindow(kBattleEndLayout)) return false;
    onTap({{"zhezhao1", &KXLegionBattleEnd::leave}});
    ui["shengliditu1"].show(won_);
    ui["shibaiditu"].show(!won_);
    return true;
}

void KXLegionBattleEnd::leave() {
    if (isClosing()) return;
    setClosedEvent();
    KXSenderHandler::leaveUnderCity();
    if (YQEventManager* const events = YQEventManager::getEventManager()) events->clearEvents();
    worldTools::waitForServer();
}
