#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Classes/net/records/server_text.h"
#include "Classes/store/cool_down.h"
#include "Classes/store/errand.h"
#include "Classes/store/map_records.h"
#include "Classes/store/stall_records.h"
#include "engine/base/geometry.h"
#include "engine/base/object.h"
#include "kxtek/base/int_types.h"

class Teleport;
class Unit;

// The player's state by what ends it. UserData is made of these groups, and ends each of them with one assignment: what
// is added here can't be forgotten. What stands in UserData itself lasts as long as the role.

/// What the hero is bound to; while it isn't kHeroIsFree he neither walks nor runs by himself.
enum HeroBusyState : u32 { kHeroIsFree, kHeroMeditates, kHeroRunsStall };

/// Who asks the player into a team, or wants to join his.
struct TeamInvite {
    u32 inviterId = 0;
    ServerText question;
    u32 kind = 0;  // the code of its message
};

/// A contest between the player and another one.
struct RunningContest {
    u64 id = 0;
    s64 endsAt = 0;  // seconds of the wall clock
};

/// What the message of the map's entry brings; the next one replaces it all.
struct OfMapEntry {
    u64 unitId = 0;           // the hero's own
    engine::Point enterTile;  // where the hero enters
    u16 mapId = 0;
    u8 mapKind = 0;       // 0 field, 1 dungeon, 2 battlefield, 10 to 18 activities
    u32 mapSubKind = 0;   // 0 to 3 and from 100 on: a dungeon; 103 the big-world battlefield, 104 its arena
    u32 mapInstance = 0;  // which one of its kind: 601 and 602 are the secret realms of the tower
    u16 mapResId = 0;
    u32 mapVariant = 0;
    u16 mapMusicId = 0;
    ServerText mapName;
    bool mapPkAllowed = false;
    bool lowSynchro = false;  // other players walk by themselves between the server's reports
    u8 tipsType = 1;
    bool showHorse = true;
    u32 lineId = 0;
    ServerText lineName;
    // What shared links to this place tell instead, while the line isn't 0.
    u32 outsideLine = 0;
    u32 outsideMapId = 0;
    u16 outsideTileX = 0;
    u16 outsideTileY = 0;

    std::vector<NEXT_MAP> nextMaps;
    std::vector<FlyPoint> flyPoints;
    std::vector<engine::Ref<Teleport>> teleports;

    // Monsters that the loading scene prepares: each one's template and model; and a second list of this form.
    std::vector<u16> monsterPreloadTemplates;
    std::vector<u16> monsterPreloadResIds;
    std::vector<u16> preloadList2First;
    std::vector<u16> preloadList2Second;

    bool sitAreaFlag = false;  // the map has a place to meditate
    u32 sitAreaTileX = 0;
    u32 sitAreaTileY = 0;
    u32 sitAreaRadius = 0;  // pixels
};

/// Begins anew with each GameWorld: its units, its HUD and its panels have gone with the last map.
struct OnThisMap {
    // The hero.
    bool haveSitRequested = false;           // from a request to its reply
    bool flyActionActive = false;            // routes don't use fly points meanwhile
    engine::Ref<Unit> joystickAttackTarget;  // while its attack lasts
    bool guideArrowEnabled = true;           // and the gates that it leads to
    bool singlePlayerActing = false;         // the prologue leads him
    u32 dungeonVoiceChoice = 0;              // 0 the voice of the entrance may sound, 1 that of the boss
    bool dungeonVoicePending = false;

    // Levels and experience, as the HUD shows them.
    bool pendingExpEffect = false;  // the big display follows
    bool expTickActive = false;
    bool levelUpEffectPlaying = false;   // or a task is handed in, which shows it later
    bool bigLevelEffectPlaying = false;  // only kept
};

/// Begins anew when the server lets the role in: with each login, and after a broken link.
struct OfThisLogin {
    Errand errand;     // of the hero, from map to map
    Errand waiting;    // its `arrive` is due here, once no panel is in front; a run goes on meanwhile
    u32 talkTask = 0;  // his next talk begins with it
    bool isFollowLeader = false;
    // What the world map marks while it is open: the dungeons of a task, and the entrance of one.
    bool worldMapDungeonInfo = false;
    u32 autoRunDungeonId = 0;
    bool startAutoFightFlag = false;   // start on the next map
    bool missionTargetActive = false;  // the team's task leads to this tile
    u32 missionTargetMap = 0;
    u32 missionTargetX = 0;
    u32 missionTargetY = 0;
    u64 sitItemId = 0;      // the stone that a question is about
    u32 stallTargetId = 0;  // whose stall is shown
    StallMode stallPanelMode = StallMode::None;

    // Team and contests. The server tells of those that still go on.
    std::vector<TeamInvite> teamInvites;  // invitations and requests that wait for an answer, the latest at the end
    CoolDown teamInviteTime;              // of all of them: the latest begins it anew
    u32 teamNoticeKind = 0;               // the code of the latest that ever came; 0 in a new team
    std::optional<RunningContest> compareRecord;
    // While either is set nothing may take the hero off the map.
    bool wizardMatching = false;  // looks for an opponent in the tower of matches
    bool wizardMatched = false;   // has one
    u32 wizardMatchStart = 0;
    u32 wizardMatchEnd = 0;

    // The HUD.
    bool teamTrackHidden = false;
    bool mainFuncPanelLongTouch = true;
    bool npcShoppingFlag = false;  // the mall was opened at an NPC
    int tempBagNum = 0;            // spoils that wait in the temporary bag
    bool limitedOfferFlag = false;
};

/// Of the device: another role finds it as it is.
struct OfThisRun {
    bool shouChongIconAnim = true;
    u32 lastRoleId = 0;  // who entered the game last: what is PerPlayer is his

    // Saving energy.
    s8 autoECSetState = 0;      // 0 normal, 1 plain effects, 2 dark and silent
    bool autoECActive = false;  // the next counts in place of the player's choice
    u8 autoECQuality = 0;
    bool autoECFlag3 = false;     // the screen is dark
    bool autoECSoundOff = false;  // the sound is off
    bool autoECFlag5 = false;     // frames come slower
    float autoECCounter = 0;      // only kept: the scene counts the seconds without a touch
};
