// The panels of welfare that no control opens.

#include "Classes/hud/main_ui.h"
#include "Classes/ui/helper/running.h"
#include "Classes/welfare/awards/kx_important_award.h"
#include "Classes/welfare/hot_spring/bath_house_ui.h"
#include "tests/journeys/program/step.h"

namespace {

/// Items of the sample, whose icons have the last digits of their ids.
Json::Value openAwardOfDay(const Json::Value& args) {
    LoginAward award;
    for (u32 icon = 12; icon < 17; ++icon) award.items.push_back({1000 + icon, icon, 2, 1});
    KXImportantAward* const panel = initPanel(new KXImportantAward);
    panel->updateUI(static_cast<u8>(args["day"].asInt()), award);
    showPanel(panel);
    return {};
}

Json::Value showRoomStrip(const Json::Value&) {
    BathHouseUI* const strip = BathHouseUI::node();
    strip->setScaleY(-1);
    strip->setPositionY(MainUI::screen().maxY());
    running::hud()->addChild(strip, 1001);
    return {};
}

const JourneyStep kOpenAwardOfDay{"open_award_of_day", openAwardOfDay};
const JourneyStep kShowRoomStrip{"show_room_strip", showRoomStrip};

}  // namespace
