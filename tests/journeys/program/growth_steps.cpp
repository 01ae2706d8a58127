// What no button of the growth panels leads to.
#include <stdexcept>

#include "Classes/growth/cube/kx_magic_cube_item_ui.h"
#include "Classes/growth/fashion/fashion_comp_select.h"
#include "Classes/growth/spirit/fight_sprite_ui.h"
#include "Classes/items/detail/item_detail.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/attached.h"
#include "Classes/ui/kit/rows.h"
#include "tests/journeys/program/step.h"

namespace {

const JourneyStep kSpiritSkillPopup{"spirit_skill_popup", [](const Json::Value&) {
                                        FightSpriteUI::getInstance()->showSkillPopup({480, 320});
                                        return Json::Value();
                                    }};

const JourneyStep kCubeCard{
    "cube_card", [](const Json::Value& args) {
        running::panels()->getController()->addChild(KXMagicCubeItemUI::node(
            {static_cast<u8>(args["slot"].asUInt()), 1014, 5, 300, 0, 14, 12, "Peach", "Sweet and ripe.", 1}));
        return Json::Value();
    }};

/// A tap on a widget in a row of the front panel, as if its layout called it otherwise.
const JourneyStep kTapRenamed{
    "tap_renamed", [](const Json::Value& args) {
        auto& panel = dynamic_cast<GrowthPanel&>(*running::panels()->getController());
        const Widget row = rowsOf(panel.widgets()[args["list"].asString()]).at(args["row"].asUInt());
        panel.onTouchInUE(args["called"].asString(), row[args["widget"].asString()].as<UIBaseComponent>());
        return Json::Value();
    }};

/// Also for rows that are scrolled out of sight.
const JourneyStep kMarkFashion{"mark_fashion", [](const Json::Value& args) {
                                   dynamic_cast<FashionCompSelect&>(*running::panels()->getController())
                                       .setItemSelect(args["row"].asUInt(), args["mark"].asBool());
                                   return Json::Value();
                               }};

/// On the detail that the front panel has opened inside itself.
const JourneyStep kInnerDetailAction{"inner_detail_action", [](const Json::Value& args) {
                                         auto* const detail =
                                             childOfClass<ItemDetail>(running::panels()->getController());
                                         if (!detail) throw std::runtime_error("the front panel shows no detail");
                                         detail->doFunction(args["action"].asInt());
                                         return Json::Value();
                                     }};

}  // namespace
