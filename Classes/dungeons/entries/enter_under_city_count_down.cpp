/*
 * Takes a follower into the dungeon that his team leader has entered. followThrough() hears of the
 * gate and either asks the server at once or opens the countdown, depending on the flag that the
 * panel's tick box sets. Accepting, or letting the time run out, leads to goAfterLeader();
 * refusing ends the following, which comes back through a hook to endFollowing(). Each way of
 * ending the countdown meets in finishCountDown(), where the first result stands.
 */
#include "Classes/dungeons/entries/enter_under_city_count_down.h"

#include "Classes/dungeons/dungeon_codes.h"
#include "Classes/map/teleport.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/store/team_info.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/popup/yq_pop_up_show.h"
#include "Classes/units/hero/user.h"
#include "Classes/units/unit_hooks.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_codes.h"
#include "Classes/world/world_hooks.h"

namespace {

const PanelLayout kFollowLayout{"pelk_tongyong/ui_tongyong_gxtixing.gui.xml", {"neirong", "daojishi", "yes", "no"}};

constexpr TextId kLeaderHasEntered{6, 4000};
constexpr int kFollowSeconds = 10;

const PanelOpener kFollowOpener{"EnterUnderCityCountDown", [](const OpenerArgs& args) {
                                    return EnterUnderCityCountDown::node(nullptr, static_cast<u32>(args.wide(1)),
                                                                         static_cast<u64>(args.wide(2)));
                                }};
const HookFilling kFollowEndedHook{worldHooks::allowEnterCountDown, EnterUnderCityCountDown::endFollowing};

/// The countdown hears of it.
void stopFollowing() {
    if (GameWorld* const world = running::world()) world->upDataFollowLeader(false);
}

/// His team's question, his answer to it or his request to be let in is still open.
bool isBeingSettled() {
    // A vote dialog or a waiting reply counts, so a second request isn't sent on top of the first.
    const YQPopUpShow* const dialogs = YQPopUpShow::getInstance();
    const Requests& requests = running::world()->part<Requests>();
    return (dialogs && dialogs->getPopUIByEvent(DialogEvent::EntryVote)) || requests.isWaiting(kEntryVoteAnswered) ||
           requests.isWaiting(kEntryAnswered);
}

/// Not while he lies dead, nor when the leader has come back.
bool canGoAfterLeader() {
    // A leader id of 0 means there is nobody to follow. Finding the leader among this world's
    // players means that he is here, with no need to go after him.
    const User* const hero = running::hero();
    const u32 leader = team::getTeamLeaderRoleId();
    return hero && !hero->getDead() && leader != 0 && !running::world()->getPlayerFromRoleId(leader) &&
           !isBeingSettled();
}

/// Who isn't let in, and has been told why, follows no longer: he would be asked again each second.
void goAfterLeader(u32 dungeonId, u64 gateId) {
    Requests& requests = running::world()->part<Requests>();
    // The warning code also carries plain texts, so hearing it isn't enough: the following ends
    // only when answered() is true.
    const auto onRefused = [&requests](auto) {
        if (requests.answered()) stopFollowing();
    };
    // Both listeners are set before the request goes out, so that a reply finds them in place.
    requests.listen(kEntryWarning, onRefused);
    requests.listen(kEntryAnswered, nullptr, onRefused);
    requests.requestQuietly({kEntryAnswered, kEntryWarning},
                            [=] { KXSenderHandler::enterDungeon(dungeonId, gateId, 0); });
}

void followThrough(const Teleport& gate) {
    if (EnterUnderCityCountDown::getInstance() || !canGoAfterLeader()) return;
    if (!EnterUnderCityCountDown::isNeedShow()) return goAfterLeader(gate.dungeonId, gate.gateId);
    // The opener reads its arguments from index 1, so the leading 0 only fills the first place.
    openPanel("EnterUnderCityCountDown", {0, gate.dungeonId, gate.gateId});
}

const HookFilling kFollowHook{followThroughGate, followThrough};

}  // namespace

EnterUnderCityCountDown* EnterUnderCityCountDown::node(CountDownListner* listener, u32 dungeonId, u64 gateId) {
    return getInstance() ? getInstance() : initPanel(new EnterUnderCityCountDown(listener, dungeonId, gateId));
}

void EnterUnderCityCountDown::endFollowing() {
    // Ticking the box holds for one spell of following; the next one starts with the countdown
    // again.
    setNeedShow(true);
    if (EnterUnderCityCountDown* const open = getInstance()) open->finishCountDown(kStays);
}

bool EnterUnderCityCountDown::init() {
    if (!openPart(kFollowLayout)) return false;
    setStaysAside(true);
    const auto enter = [this] { finishCountDown(kEnters); };
    // A ticked box turns the countdown off, so followThrough() sends the request directly at the
    // next gate.
    const auto tick = [](Widget box) { setNeedShow(!box.isChecked()); };
    onTap({{"yes", enter}, {"no", &EnterUnderCityCountDown::dismissed}, {"gouxuank", tick}});
    ui["neirong"].setRichText(kLeaderHasEntered);
    // Looks again and again whether the reason to follow still holds: the hero's death, the
    // leader's return or an open vote closes the panel with kStays.
    watch_.every(0, [this] {
        if (!canGoAfterLeader()) finishCountDown(kStays);
    });
    // The number shown is one below the seconds left and stops at 0: 10 shows as 9, while 1 and 0
    // both show as 0.
    ui["daojishi"].countDown(CoolDown(kFollowSeconds), enter,
                             [](int seconds) { return markup("({0%d})", std::max(seconds - 1, 0)); });
    return true;
}

void EnterUnderCityCountDown::dismissed() { stopFollowing(); }

void EnterUnderCityCountDown::finishCountDown(Result result) {
    // Asking to enter makes canGoAfterLeader() false, so the watch could report kStays after
    // kEnters. Closing comes before the request, and this test then drops the later call.
    if (isClosing()) return;
    setClosedEvent();
    if (result == kEnters) goAfterLeader(dungeonId_, gateId_);
    if (listener_) listener_->countDownFinished(result);
}
