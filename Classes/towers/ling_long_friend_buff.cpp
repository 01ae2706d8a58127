/*
 * Lists the friends who are online or have given a blessing, and lets the player ask them for
 * more. The data comes in two steps: the blessings first, and the friends only once those are
 * stored, because the rows are chosen and filled with their help. News of a blessing starts both
 * steps again. The ask button follows the cool-down kept by the panel class of the tower in
 * question, which is watched by a timer rather than announced.
 */
#include "Classes/towers/ling_long_friend_buff.h"

#include <algorithm>
#include <cmath>

#include "Classes/dungeons/dungeon_codes.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/social/player_list_response.h"
#include "Classes/net/records/social/social_codes.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/settings/gps_config.h"
#include "Classes/towers/common/tower_rules.h"
#include "Classes/towers/ling_long/kx_ling_long_tower.h"
#include "Classes/towers/war_god/kx_wizard_ui.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/units/hero/user.h"
#include "kxtek/base/strings.h"

namespace {

const PanelLayout kFriendBuffLayout{"pelk_pata/ui_patabuff.gui.xml", {"nrk", "nk", "qbtg", "cd", "close"}};

constexpr u8 kListOfFriends = 0;
constexpr TextId kNoFriends{33, 12};
constexpr TextId kAskAgainIn{33, 13};
constexpr TextId kFriendsAsked{33, 15};
constexpr const char* kUnknown = "--";
constexpr int kOnlineColour = 0xDED6C7;
constexpr int kOfflineColour = 0x808080;

std::string distanceTo(const ROLE_INFO& person) {
    const User* const hero = running::hero();
    const float latitude = stringToFloat(person.latitude);
    // A latitude of 0 on either side counts as no position, so no distance is worked out from it.
    if (person.place.empty() || person.place == kUnknown || !hero || hero->getLatitude() == 0 || latitude == 0)
        return kUnknown;
    return LingLongFriendBuff::distanceText(
        GpsConfig::CalcDistance(hero->getLongitude(), hero->getLatitude(), stringToFloat(person.longitude), latitude));
}

}  // namespace

std::string LingLongFriendBuff::distanceText(float metres) {
    // 850 metres read 850.00M and 1500 read 1.50KM; exactly 1000 is already shown in kilometres.
    return metres < 1000 ? kxStringFormat("{0%0.2f}M", metres) : kxStringFormat("{0%0.2f}KM", metres / 1000);
}

bool LingLongFriendBuff::init() {
    if (!open(kFriendBuffLayout)) return false;
    ui["nk"].hide();
    ui["qbtg"].show();
    onTap({{"qbtg", &LingLongFriendBuff::askFriends}});
    // The replies are hooked up before the first request goes out. The ranking reply brings
    // blessings here, the same code that brings climbers to the ranking panel.
    onReply({{towers::kRankingReply, &LingLongFriendBuff::readBlessings},
             {kPlayerListReply, &LingLongFriendBuff::readFriends},
             {towers::kBlessed, &LingLongFriendBuff::askForBlessings},
             {kEntryWarning, [this] { showButtonAndLable(shownCoolDown_ <= 0); }}});  // they weren't asked
    askForBlessings();
    coolDownWatch_.every(0, [this] { followCoolDown(); });
    followCoolDown();
    return true;
}

void LingLongFriendBuff::askForBlessings() {
    request(towers::kRankingReply, [this] { KXSenderHandler::reqGetLingLongTowerRank(tower_); });
}

void LingLongFriendBuff::readBlessings(NetDataPackage* package) {
    package->popAnByte();
    // Read aside first, so a broken message keeps the former blessings and doesn't go on to the
    // friends.
    std::vector<LingLong_Buff> blessings;
    readList<u16>(package, blessings);
    if (package->failed()) return;
    buffList_ = std::move(blessings);
    request(kPlayerListReply, [] { KXSenderHandler::getPlayerList(kListOfFriends, 1); });
}

void LingLongFriendBuff::readFriends(NetDataPackage* package) {
    PlayerListResponse list;
    list.read(package);
    if (package->failed() || list.listKind != kListOfFriends) return;
    // Noted before the list is thinned out: a player whose friends are all offline still has
    // friends to ask.
    hasFriends_ = !list.roles.empty();
    // An offline friend stays in the list only if he has given a blessing.
    std::erase_if(list.roles, [this](const auto& person) { return !person->online && !blessingOf(person->roleId); });
    fillRows(ui["nrk"], ui["nk"], list.roles, [this](Widget row, const auto& person) { showFriend(row, *person); },
             {.gap = {0, 1}});
}

// The pointer leads into buffList_ and holds until readBlessings() replaces that list, so use it
// at once and don't keep it.
const LingLong_Buff* LingLongFriendBuff::blessingOf(u32 roleId) const {
    const auto found = std::find_if(buffList_.begin(), buffList_.end(),
                                    [roleId](const LingLong_Buff& blessing) { return blessing.roleId == roleId; });
    return found == buffList_.end() ? nullptr : &*found;
}

void LingLongFriendBuff::showFriend(Widget row, const ROLE_INFO& person) const {
    const LingLong_Buff* const blessing = blessingOf(person.roleId);
    const int colour = person.online ? kOnlineColour : kOfflineColour;
    row["1"].setText(person.name).setColor(colour);
    row["2"].setText(distanceTo(person)).setColor(colour);
    row["3"].setText(blessing ? blessing->note : kUnknown).setColor(colour);
    row["4"].show(blessing);
}

void LingLongFriendBuff::followCoolDown() {
    const CoolDown& wait = tower_ == towers::kLingLong ? KXLingLongTower::getCD() : KXWizardUI::getCD();
    // Rounded up, so 0.2 seconds left still show as 1 and the button doesn't open before the wait
    // is truly over.
    const int seconds = static_cast<int>(std::ceil(wait.secondsLeft()));
    // The button and the text are touched only when the whole second changes. That also lets the
    // notice set by askFriends() stand until the count next moves.
    if (seconds == shownCoolDown_) return;
    shownCoolDown_ = seconds;
    showButtonAndLable(seconds <= 0);
    ui["cd"].setText(kAskAgainIn(seconds));
}

void LingLongFriendBuff::showButtonAndLable(bool enable) {
    ui["qbtg"].enable(enable);
    ui["cd"].show(!enable);
}

/// The button stays locked until the cool-down that the server now names has passed.
void LingLongFriendBuff::askFriends() {
    if (!hasFriends_) return warn(kNoFriends);
    // The button is locked here by hand, before the server has named a cool-down, so a second tap
    // can't send the question twice. followCoolDown() takes over when the seconds change; a
    // warning from the server unlocks the button if no wait is running.
    ui["cd"].setText(kFriendsAsked);
    showButtonAndLable(false);
    KXSenderHandler::reqGetLingLongTowerBuff(tower_);
}
