// The ways into those pages of the guild that no button leads to.

#include <stdexcept>

#include "Classes/guild/hall/legion_add_contribute.h"
#include "Classes/guild/hall/legion_npc_menu.h"
#include "Classes/guild/joining/legion_join.h"
#include "Classes/guild/legion_manager.h"
#include "Classes/guild/members/legion_authority.h"
#include "Classes/guild/window/legion_get_info.h"
#include "Classes/tasks/npc/npc_inter_controller.h"
#include "Classes/tasks/npc/npc_interact_ui.h"
#include "Classes/ui/helper/running.h"
#include "Classes/units/npc.h"
#include "Classes/world/game_world.h"
#include "tests/journeys/program/step.h"

namespace {

LegionGetInfo& shownGuildWindow() {
    if (!LegionGetInfo::getInstance()) throw std::runtime_error("the guild's window isn't open");
    return *LegionGetInfo::getInstance();
}

Json::Value switchGuildPage(const Json::Value& args) {
    shownGuildWindow().setOtherTableUnSelected(static_cast<LegionGetInfo::tELegionType>(args["page"].asInt()), {});
    return {};
}

Json::Value addGuildPanel(const Json::Value& args) {
    const std::string which = args["which"].asString();
    const Widget layer = running::panels()->getManageNode();
    if (which == "contribution") shownGuildWindow().addChild(LegionAddContribute::node());
    if (which == "rights") layer.add(LegionAuthority::node());
    if (which == "join") layer.add(LegionJoin::node(0, args["guild"].asUInt64()));
    if (which == "dialogue") {
        auto* const npc = dynamic_cast<Npc*>(running::world()->getSpFromId(args["npc"].asUInt64()));
        NpcInterController* const talk = NpcInterController::getNpcMenu();
        Widget(talk->getDialogue()).hide();
        talk->addChild(LegionManager::Intance()->LM_GetMenu(talk, npc));
    }
    return {};
}

const JourneyStep kGuildPage{"guild_page", switchGuildPage};
const JourneyStep kGuildPanel{"guild_panel", addGuildPanel};

}  // namespace
