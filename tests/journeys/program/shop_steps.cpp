// The shop's panels that nothing opens, and what a mall's figure wears.
#include "Classes/shop/auction/auction_select.h"
#include "Classes/shop/mall/shopping.h"
#include "Classes/shop/recharge/kx_recharge_layer.h"
#include "Classes/shop/recharge/limited_time_buy.h"
#include "Classes/shop/recharge/recharge_ui.h"
#include "Classes/ui/kit/attached.h"
#include "Classes/units/figures/player_sprite.h"
#include "Classes/units/figures/role_show.h"
#include "tests/journeys/program/step.h"

namespace {

// A name that isn't among these opens nothing, and the answer is null all the same. Only
// AuctionSelect reads "uid".
Json::Value showShopPanel(const Json::Value& args) {
    const std::string name = args["panel"].asString();
    if (name == "KXRechargeLayer") showPanel(KXRechargeLayer::create());
    if (name == "LimitedTimeBuy") showPanel(LimitedTimeBuy::node());
    if (name == "RechargeUI") showPanel(RechargeUI::node());
    if (name == "AuctionSelect") showPanel(AuctionSelect::create(args["uid"].asUInt64()));
    return {};
}

/// The looks of its clothes and of its back.
Json::Value mallFigureLooks(const Json::Value&) {
    // The mall must be open with its figure in place, since the result is used without a check.
    const RoleShow* const figure = childOfClass<RoleShow>(Shopping::getInstance()->widgets()["roleshow"].node());
    Json::Value looks(Json::arrayValue);
    // The journey gets two entries in this order, first that of part 15, then that of part 17.
    for (const std::size_t part : {15u, 17u}) looks.append(figure->getPlayerSprite()->getEquipArray()[part]);
    return looks;
}

/// What other panels may tell the item mall.
Json::Value tellItemMall(const Json::Value& args) {
    Shopping* const mall = Shopping::getInstance();
    // The number goes first, so a step that carries both has it entered before the command acts. A
    // step with a number alone ends at the next line.
    if (args.isMember("number")) mall->getInputNum(args["number"].asInt(), 0);
    if (!args.isMember("command")) return {};
    // The Ref takes over the reference that new made and lets go of it at the end of this
    // function. The event holds just a plain pointer, so the Ref has to outlive the call of
    // itemAction.
    const auto action = engine::Ref<Action>::adopt(new Action(args["command"].asString()));
    ActionEvent event;
    event.action = action.get();
    mall->itemAction(nullptr, &event);
    return {};
}

const JourneyStep kTellMall{"tell_mall", tellItemMall};
const JourneyStep kShopPanel{"shop_panel", showShopPanel};
const JourneyStep kMallFigure{"mall_figure", mallFigureLooks};

}  // namespace
