// What the server tells the world of a dungeon: its times, its dead, its spoils and its end.

#include <algorithm>
#include <limits>

#include "Classes/dungeons/dungeon_codes.h"
#include "Classes/dungeons/inside/dead_num_ui.h"
#include "Classes/dungeons/inside/temp_bag_ui.h"
#include "Classes/dungeons/inside/under_city_score.h"
#include "Classes/dungeons/way_out.h"
#include "Classes/map/tiles.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/dungeons/under_city_score_response.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/map_kinds.h"
#include "Classes/store/user_data.h"
#include "Classes/towers/kx_dungeon_rank.h"
#include "Classes/ui/kit/widget.h"
#include "Classes/ui/message/kx_top_message.h"
#include "Classes/units/actors/player.h"
#include "Classes/world/appearances.h"
#include "Classes/world/game_world.h"
#include "Classes/world/waiting_panels.h"
#include "Classes/world/world_countdowns.h"
#include "Classes/world/world_messages.h"
#include "Classes/world/world_tools.h"
#include "Classes/world/yq_event_manager.h"

namespace {

constexpr TextId kTimeLimit{5, 107};
constexpr TextId kDeadCount{5, 124};
constexpr TextId kGoToTile{5, 125};
constexpr TextId kNoTimeLimit{5, 133};

enum SpoilsChange : u8 { kSpoilsGained = 0, kSpoilsLost = 1 };
// Tells addDropInfo() how to take its texts: a name and a spoil apart, or one finished line in the
// first place with the rest left blank.
enum DropLine { kWhoGotWhat = 0, kDropText = 1 };
constexpr u32 kBossVoice = 1;

// Cuts off what an int can't hold: 4294967295 becomes 2147483647 instead of a negative time.
int secondsOf(u32 onWire) { return static_cast<int>(std::min<u32>(onWire, std::numeric_limits<int>::max())); }

// ---- Notices ----

void onDungeonNotice(GameWorld&, NetDataPackage& package) { warnOf(&package); }

void onDeadCount(GameWorld&, NetDataPackage& package) {
    u16 dead = 0, most = 0;
    readFields(&package, dead, most);
    // Values count only once the whole package has been read; a short one changes nothing.
    if (!package.failed()) DeadNumUI::node(kDeadCount(dead, most).str());
}

void onDropNotice(GameWorld&, NetDataPackage& package) {
    PlayerName who;
    ServerText what;
    u16 quality = 0;
    readFields(&package, who, what, quality);
    if (!package.failed()) KXTopMessage::getInstance()->addDropInfo(who, markup(what), quality, kWhoGotWhat);
}

void onDropLine(GameWorld&, NetDataPackage& package) {
    KXTopMessage::getInstance()->addDropInfo(markup(package.popString()), "", 0, kDropText);
}

void onPlayerCount(GameWorld&, NetDataPackage& package) {
    // The voice is played only with at least two players, on a dungeon map, and when the stored
    // choice is the boss voice.
    if (package.popU16() >= 2 && worldTools::isDungeonMap() && store().dungeonVoiceChoice == kBossVoice)
        GameWorld::PlayDungeonSound("BOSSCOME");
}

// ---- Times ----

void onTickCount(GameWorld&, NetDataPackage& package) {
    const int seconds = secondsOf(package.popU32());
    if (!package.failed()) store().setCurUndercityTickCount(seconds);
}

void onTimeLimit(GameWorld& world, NetDataPackage& package) {
    const int seconds = secondsOf(package.popU32());
    u16 tileX = 0, tileY = 0;
    readFields(&package, tileX, tileY);
    if (package.failed()) return;
    // The server names a tile, while the next point is in map units, hence the factor. It is set
    // for untimed dungeons too.
    YQEventManager::getEventManager()->setNextPoint(
        {static_cast<float>(tileX * kTileSize), static_cast<float>(tileY * kTileSize)});

    // Here the server's seconds are read but not used: -1 starts the countdown without a limit,
    // and the notice says so.
    const bool untimed = store().mapSubKind == map_sub_kind::kCengJin;
    WorldCountdowns& countdowns = world.part<WorldCountdowns>();
    countdowns.startDungeonLimit(untimed ? -1 : static_cast<float>(seconds));
    countdowns.stopDoorOpen();
    if (untimed) {
        DeadNumUI::node(kNoTimeLimit.str());
    } else if (DeadNumUI* const notice = DeadNumUI::node(kTimeLimit(clockText(seconds)).str())) {
        notice->addStr(kGoToTile(tileX, tileY).str());
        // Has to come after node(), which makes the notice visible each time; otherwise texts that
        // are switched off would appear.
        notice->setVisible(world.showText);
    }
    KXSenderHandler::getDungeonPlayerNum();
}

void onTimeLeft(GameWorld& world, NetDataPackage& package) {
    // The big world counts as untimed here, though not in onTimeLimit(). For untimed maps the
    // seconds aren't even read from the package.
    const bool untimed = store().mapSubKind == map_sub_kind::kCengJin || store().mapSubKind == map_sub_kind::kBigWorld;
    const float seconds = untimed ? -1 : static_cast<float>(secondsOf(package.popU32()));
    if (!package.failed()) world.part<WorldCountdowns>().startDungeonLeftTime(seconds);
}

void onDoorCountdown(GameWorld& world, NetDataPackage& package) {
    const int seconds = secondsOf(package.popU32());
    u8 hasKind = 0, doorKind = 0;
    readFields(&package, hasKind, doorKind);
    if (package.failed()) return;
    // Both bytes are always read, but the kind counts only when the first isn't 0: the bytes 0 and
    // 3 give kind 0.
    world.part<WorldCountdowns>().startDoorOpen(seconds, hasKind ? doorKind : 0);
    if (store().mapSubKind != map_sub_kind::kTower) KXSenderHandler::getDungeonPlayerNum();
}

// ---- On the map ----

void onItemQuality(GameWorld& world, NetDataPackage& package) {
    u32 roleId = 0, value = 0;
    u16 quality = 0;
    readFields(&package, roleId, quality, value);
    if (package.failed()) return;
    // The record of a player's looks and his figure on the map are found separately, and either
    // may be missing. Updating both keeps the record in step with what is shown.
    if (PlayerInfo* const looks = world.getPlayerModeByRoleId(roleId)) {
        looks->itemQuality = quality;
        looks->itemQualityValue = value;
    }
    if (Player* const player = world.getPlayerFromRoleId(roleId))
        player->showItemQuality(quality, static_cast<int>(value));
}

void onNextTeleport(GameWorld& world, NetDataPackage& package) { world.createDungeonNextTeleport(&package); }

// ---- Spoils and results ----

template <bool ShortForm>
void onSpoilsList(GameWorld& world, NetDataPackage& package) {
    std::vector<DropItem> spoils = readSpoils(&package, ShortForm);
    // Replaces the whole bag, unlike onSpoilsChange(), which alters one entry. The two list codes
    // differ only in the form that readSpoils() expects.
    if (!package.failed()) world.part<TempBag>().items = std::move(spoils);
}

void onSpoilsChange(GameWorld& world, NetDataPackage& package) {
    DropItem change{.name = "", .special = true};
    u8 operation = 0;
    readFields(&package, change.dropId, change.count, operation);
    // Only a gain carries a quality and an item id. Reading them for a loss would ask for more
    // than was sent, and the change would be dropped as failed.
    if (operation == kSpoilsGained) readFields(&package, change.quality, change.itemId);
    if (package.failed()) return;

    std::vector<DropItem>& spoils = world.part<TempBag>().items;
    const auto known = std::ranges::find(spoils, change.dropId, &DropItem::dropId);
    // A loss of something that isn't in the bag is ignored; a gain adds it with its whole count.
    if (known == spoils.end()) {
        if (operation == kSpoilsGained) spoils.push_back(change);
    } else if (operation == kSpoilsGained) {
        // The sum is made as an int and held at the u16 limit: 65530 and 10 give 65535 rather than
        // wrapping round to 4.
        known->count = static_cast<u16>(std::min<int>(known->count + change.count, std::numeric_limits<u16>::max()));
    } else if (operation == kSpoilsLost && known->count > change.count) {
        // Reached only when something remains: 5 less 3 leaves 2. Losing 5 of 5, or more than
        // there are, removes the entry below, so a count never falls under zero.
        known->count -= change.count;
    } else if (operation == kSpoilsLost) {
        spoils.erase(known);
    }
}

void onSpoilsAwarded(GameWorld&, NetDataPackage& package) {
    TempBagUI* const bag = TempBagUI::node(/*awarded=*/true);
    // The awards are read from the package into the panel before it is shown.
    if (bag) bag->updateBagAward(&package);
    showPanel(bag);
}

void onDamageRanking(GameWorld&, NetDataPackage& package) {
    sDungeonRank ranking;
    // The player's own name, rank and value follow the list, so they can be read only after it.
    readList<u16>(&package, ranking.entries, [&](sDungeonRankData& row) { readFields(&package, row.name, row.value); });
    readFields(&package, ranking.ownName, ranking.ownRank, ranking.ownValue);
    if (package.failed()) return;
    // Stored whether or not the ranking panel is open; an open one is then told to draw the new
    // data.
    store().dungeonRank = std::move(ranking);
    if (KXDungeonRank* const panel = KXDungeonRank::getInstance()) panel->updateRankData();
}

void onCleared(GameWorld& world, NetDataPackage& package) {
    const auto score = engine::Ref<UnderCityScoreResponse>::adopt(new UnderCityScoreResponse);
    score->read(&package);
    if (package.failed()) return;
    // The maker holds its own reference to the score, so the record lives on when the panel is
    // made only after this handler has returned.
    const auto makeScore = [score] { return UnderCityScore::node(*score); };
    // On a dungeon map the maker is handed to the waiting panels, which take over the showing;
    // elsewhere the score opens at once and closes the current panel.
    if (worldTools::isDungeonMap()) return world.part<WaitingPanels>().showDungeonScore(makeScore);
    showPanel(makeScore(), /*closeCurrent=*/true);
}

// Ties each message code to its handler; a code that stands alone has none here. The reply about
// leaving has two functions: both settle the pending way out, and the second also keeps the hero
// in the dungeon. Some handlers serve two codes, so a change to onDungeonNotice() or
// onSpoilsList() touches both.
const WorldMessages kDungeonMessages{
    {kLeaveDungeonReply, +[](GameWorld&, NetDataPackage&) { worldTools::wayAnswered(); },
     [](GameWorld&, u8) {
         worldTools::wayAnswered();
         stayInDungeon();
     }},
    {0x430A},
    {0x4317, onCleared},
    {0x4325, onDungeonNotice},
    {0x4379},
    {0x4382, onTickCount},
    {0x439B, onTimeLimit},
    {0x439E, onDropNotice},
    {0x43A2, onItemQuality},
    {0x43B2, onDeadCount},
    {0x43B3, onSpoilsAwarded},
    {0x43B5},
    {0x43B6, onNextTeleport},
    {0x43B7, onDropLine},
    {0x43C6, onSpoilsList<false>},
    {0x43C7, onSpoilsList<true>},
    {0x43C8, onTimeLeft},
    {0x43C9},
    {0x43CA, onDungeonNotice},
    {0x43D4, onDoorCountdown},
    {0x43D5, onSpoilsChange},
    {0x43D7},
    {0x43D8, onDamageRanking},
    {0x43DA, onPlayerCount},
};

}  // namespace
