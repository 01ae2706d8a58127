// What no button of the auction house leads to.
#include "Classes/market/auction/npc_market.h"
#include "Classes/net/kx_sender_handler.h"
#include "tests/journeys/program/step.h"

namespace {

Json::Value askWhetherHouseIsOpen(const Json::Value& args) {
    NpcMarket::s_bIsClick = args["clicked"].asBool();
    KXSenderHandler::isAuctionOpening();
    return {};
}

/// As a page button does that has the house for its listener.
Json::Value commandHouse(const Json::Value& args) {
    const auto action = engine::Ref<Action>::adopt(new Action(args["command"].asString()));
    ActionEvent event{nullptr, action.get()};
    NpcMarket::getInstance()->itemAction(nullptr, &event);
    return {};
}

const JourneyStep kAskForHouse{"ask_for_house", askWhetherHouseIsOpen};
const JourneyStep kCommandHouse{"command_house", commandHouse};

}  // namespace
