#include "Classes/dungeons/way_out.h"

#include "Classes/net/kx_sender_handler.h"
#include "Classes/world/world_tools.h"
#include "Classes/world/yq_event_manager.h"

void leaveDungeonNow(bool showWaiting) {
    if (showWaiting)
        worldTools::waitForWay(KXSenderHandler::leaveUnderCity);
    else
        KXSenderHandler::leaveUnderCity();
    YQEventManager::getEventManager()->clearEvents();
}
