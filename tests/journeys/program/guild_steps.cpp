// The ways into those pages of the guild that no button leads to.

#include <stdexcept>

#include "Classes/guild/hall/legion_add_contribute.h"
#include "Classes/guild/hall/legion_mission.h"
#include "Classes/guild/hall/legion_npc_menu.h"
#include "Classes/guild/joining/legion_join.h"
#include "Classes/guild/joining/legion_table.h"
#include "Classes/guild/legion_manager.h"
#include "Classes/guild/members/legion_authority.h"
#include "Classes/guild/members/legion_members.h"
#include "Classes/guild/welfare/kx_legion_welfare.h"
#include "Classes/guild/window/legion_get_info.h"
#include "Classes/tasks/npc/npc_inter_controller.h"
#include "Classes/tasks/npc/npc_interact_ui.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/attached.h"
#include "Classes/units/actors/npc.h"
#include "Classes/world/game_world.h"
#include "tests/journeys/program/step.h"

namespace {

// Throws instead of handing out a null window, so that a journey run in the wrong place fails with
// a readable reason.
LegionGetInfo& shownGuildWindow() {
    if (!LegionGetInfo::getInstance()) throw std::runtime_error("the guild's window isn't open");
    return *LegionGetInfo::getInstance();
}

Json::Value switchGuildPage(const Json::Value& args) {
    // The page is the number of the enum's value and isn't checked here.
    shownGuildWindow().setOtherTableUnSelected(static_cast<LegionGetInfo::tELegionType>(args["page"].asInt()), {});
    return {};
}

// "which" picks the panel, and a word that isn't listed does nothing. Only "contribution" needs
// the guild's window to be open; "rights" and "join" are added to the panel manager's node, and
// "disband" and "dialogue" start from the id of an NPC.
Json::Value addGuildPanel(const Json::Value& args) {
    const std::string which = args["which"].asString();
    const Widget layer = running::panels()->getManageNode();
    if (which == "contribution") shownGuildWindow().addChild(LegionAddContribute::node());
    if (which == "disband") LegionManager::Intance()->DisbandItem(args["npc"].asUInt64());
    if (which == "rights") layer.add(LegionAuthority::node());
    if (which == "join") layer.add(LegionJoin::node(0, args["guild"].asUInt64()));
    if (which == "dialogue") {
        // The cast gives null when the id belongs to something other than an NPC.
        auto* const npc = dynamic_cast<Npc*>(running::world()->getSpFromId(args["npc"].asUInt64()));
        NpcInterController* const talk = NpcInterController::getNpcMenu();
        // The usual dialogue gives way, so that the guild's menu stands alone in the same
        // controller.
        Widget(talk->getDialogue()).hide();
        talk->addChild(LegionManager::Intance()->LM_GetMenu(talk, npc));
    }
    return {};
}

/// No reply shows this switch.
Json::Value showFighterSwitch(const Json::Value&) {
    // Does nothing when the members page isn't open, and the journey isn't told.
    if (const LegionMembers* const page = LegionMembers::getInstance()) page->widgets()["shezhicanzhan"].show();
    return {};
}

/// Answers where the frame of the details stands afterwards.
Json::Value tellMissionDetail(const Json::Value& args) {
    LegionMission* const page = LegionMission::getInstance();
    if (!page) throw std::runtime_error("the guild's missions aren't open");
    // The two flags go in by position: "publish" first, then "stays". The call stands in for a
    // reply from the server, with the code cut to 16 bits.
    page->onRecivedDetailData(static_cast<u16>(args["code"].asUInt()), 0,
                              {args["publish"].asBool(), args["stays"].asBool()});
    // Only the horizontal place is answered, read after the page has handled the data.
    return page->widgets()["neikuang"].position().x;
}

/// Whether a widget of the list or of the welfare page shows a child of this tag.
Json::Value showsGuildMark(const Json::Value& args) {
    const LegionTable* const list = LegionTable::getInstance();
    // The welfare page is looked for only when there is no list. With a list open, the guild's
    // window may therefore be closed; without one, shownGuildWindow() throws if it is.
    const KXLegionWelfare* const hub = list ? nullptr : childOfClass<KXLegionWelfare>(&shownGuildWindow());
    // With neither page there, the lookup runs on an empty Widget and ends in the error below.
    const Widget host = (list ? list->widgets() : hub ? hub->widgets() : Widget())[args["on"].asString()];
    if (!host) throw std::runtime_error("the guild has no such widget");
    return Widget(host.node()->getChildByTag(args["tag"].asInt())).isShown();
}

// The names by which journeys call the functions above.
const JourneyStep kGuildMark{"guild_mark", showsGuildMark};
const JourneyStep kGuildFighters{"guild_fighters", showFighterSwitch};
const JourneyStep kGuildMissionDetail{"guild_mission_detail", tellMissionDetail};
const JourneyStep kGuildPage{"guild_page", switchGuildPage};
const JourneyStep kGuildPanel{"guild_panel", addGuildPanel};

}  // namespace
