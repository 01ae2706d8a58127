#include "Classes/dungeons/entries/enter_under_city_count_down.h"

#include "Classes/net/kx_sender_handler.h"
#include "Classes/store/team_info.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/units/hero/user.h"
#include "Classes/units/unit_hooks.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_hooks.h"

namespace {

const PanelLayout kFollowLayout{"pelk_tongyong/ui_tongyong_gxtixing.gui.xml", {"neirong", "daojishi", "yes", "no"}};

constexpr TextId kLeaderHasEntered{6, 4000};
constexpr int kFollowSeconds = 10;

const PanelOpener kFollowOpener{"EnterUnderCityCountDown", [](const OpenerArgs& args) {
                                    return EnterUnderCityCountDown::node(nullptr, static_cast<u32>(args.wide(1)),
                                                                         static_cast<u64>(args.wide(2)));
                                }};
const HookFilling kFollowOpenHook{isEnterCountDownOpen,
                                  [] { return EnterUnderCityCountDown::getInstance() != nullptr; }};
const HookFilling kFollowNeededHook{isEnterCountDownNeeded, EnterUnderCityCountDown::isNeedShow};
const HookFilling kFollowEndedHook{worldHooks::allowEnterCountDown, EnterUnderCityCountDown::endFollowing};

/// The countdown hears of it.
void stopFollowing() {
    if (GameWorld* const world = running::world()) world->upDataFollowLeader(false);
}

/// Not while he lies dead, nor when the leader has come back.
bool canGoAfterLeader() {
    const User* const hero = running::hero();
    const u32 leader = team::getTeamLeaderRoleId();
    return hero && !hero->getDead() && leader != 0 && !running::world()->getPlayerFromRoleId(leader);
}

}  // namespace

EnterUnderCityCountDown* EnterUnderCityCountDown::node(CountDownListner* listener, u32 dungeonId, u64 gateId) {
    return getInstance() ? getInstance() : initPanel(new EnterUnderCityCountDown(listener, dungeonId, gateId));
}

void EnterUnderCityCountDown::endFollowing() {
    setNeedShow(true);
    if (EnterUnderCityCountDown* const open = getInstance()) open->finishCountDown(kStays);
}

bool EnterUnderCityCountDown::init() {
    if (!openPart(kFollowLayout)) return false;
    const auto enter = [this] { finishCountDown(kEnters); };
    const auto tick = [](Widget box) { setNeedShow(!box.isChecked()); };
    onTap({{"yes", enter}, {"no", &EnterUnderCityCountDown::dismissed}, {"gouxuank", tick}});
    ui["neirong"].setRichText(kLeaderHasEntered);
    watch_.every(0, [this] {
        if (!canGoAfterLeader()) finishCountDown(kStays);
    });
    ui["daojishi"].countDown(CoolDown(kFollowSeconds), enter,
                             [](int seconds) { return markup("({0%d})", std::max(seconds - 1, 0)); });
    return true;
}

void EnterUnderCityCountDown::dismissed() { stopFollowing(); }

void EnterUnderCityCountDown::finishCountDown(Result result) {
    if (isClosing()) return;
    setClosedEvent();
    if (result == kEnters) KXSenderHandler::enterDungeon(dungeonId_, gateId_, 0);
    if (listener_) listener_->countDownFinished(result);
}
