// The auction house's way in by the server's word, which no button takes.
#include "Classes/market/auction/npc_market.h"
#include "Classes/net/kx_sender_handler.h"
#include "tests/journeys/program/step.h"

namespace {

Json::Value askWhetherHouseIsOpen(const Json::Value& args) {
    NpcMarket::s_bIsClick = args["clicked"].asBool();
    KXSenderHandler::isAuctionOpening();
    return {};
}

const JourneyStep kAskForHouse{"ask_for_house", askWhetherHouseIsOpen};

}  // namespace
