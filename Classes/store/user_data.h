#pragma once

#include <array>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "Classes/net/records/server_text.h"
#include "Classes/net/records/social/role_info.h"
#include "Classes/net/records/towers/wizard_watch_info.h"
#include "Classes/store/achievement_records.h"
#include "Classes/store/activity_records.h"
#include "Classes/store/cool_down.h"
#include "Classes/store/daily_records.h"
#include "Classes/store/dungeon_records.h"
#include "Classes/store/fast_equip_date.h"
#include "Classes/store/func_red.h"
#include "Classes/store/func_unlock_cache.h"
#include "Classes/store/growth_records.h"
#include "Classes/store/guild_activity_records.h"
#include "Classes/store/map_kinds.h"
#include "Classes/store/map_records.h"
#include "Classes/store/offer_records.h"
#include "Classes/store/player_state.h"
#include "Classes/store/sit_item_data.h"
#include "Classes/store/skill_display.h"
#include "Classes/store/stall_records.h"
#include "Classes/store/team_info.h"
#include "Classes/store/wing_advance_data.h"
#include "engine/base/geometry.h"
#include "engine/base/object.h"
#include "kxtek/base/int_types.h"

class AutoFight;
class DefendSelfAI;
class EquipChangeNotify;
class EscortConfigListNotify;
class Fast;
class IniSimpleToolA;
class NetDataPackage;
class Pack;
class PacksackResponse;
class PersonalAttributeResponse;
class PropItemDisplay;
class TaskListNotifify;
class Teleport;
class UndercityTickCount;
class Unit;
class User;
class UserUpdateListener;
class XMLNode;
class YQPropItemDetailInfoReponse;

/// The one store of the logged-in player's state. MainController::userData holds it for the whole process; every part
/// of the game reads and writes its members. GL thread.
///
/// Messages fill it: role data once a game, map data once a map, and smaller ones. What a cut message no longer brings
/// reads as 0 or empty.
///
/// What ends before the role does stands in the groups of player_state.h. The rest is gone with the store, which the
/// login scene replaces.
class UserData : public OfMapEntry, public OnThisMap, public OfThisLogin, public OfThisRun {
  public:
    UserData();
    ~UserData();
    UserData(const UserData&) = delete;
    UserData& operator=(const UserData&) = delete;

    /// Forgets everything that belongs to one game, listeners included. Role, balances and map stay.
    void initGame();
    /// For a change to the login: the last map's gates and the activities.
    void resetLoginData();
    /// Ends OnThisMap, and all else that counts for one map: a new GameWorld begins with it.
    void beginMap();
    /// Ends OfThisLogin, and all else that counts for one login: the server has let the role in.
    void beginLogin();

    // ---- What messages bring ----

    void fileProcess(NetDataPackage* package);  // 0x2101, role data
    /// 0x9001, a map. False when its resources have to be downloaded first: getSlicedDownTip() asks the player. One
    /// that is cut short changes nothing, and is false too.
    bool enterMapProcess(NetDataPackage* package);
    void dazuoSave(NetDataPackage* package);  // 0x4600, meditation
    void readAward(NetDataPackage* package);  // 0x5329, the next level's award
    void readHeadFunc(NetDataPackage* package);
    /// The hero's weapon forms; null when only his level has changed.
    void readWeaponUnlock(NetDataPackage* package);
    /// How much waits for the player somewhere. Takes a dozen codes and leaves others alone.
    void setBackLogData(NetDataPackage* package);

    // ---- The hero ----

    PlayerName name;
    PlayerName namePrefix;  // in brackets before the name
    u8 gender = 0;
    u8 nation = 0;
    u8 roleByte3 = 0;  // private chat passes it on with the nation
    u16 level = 0;
    s64 exp = 0;
    s64 maxExp = 0;  // of the next level
    u32 hp = 0;
    u32 maxHp = 0;
    u32 mp = 0;
    u32 maxMp = 0;
    u32 power = 0;
    u32 maxPower = 0;
    u16 speed = 0;
    float speedFactor = 0;
    u32 age = 0;
    u32 certification = 0;
    u32 playerTitle = 0;
    u32 bigWorldFeat = 0;
    u8 avator = 0;  // the number of the portrait
    u32 coupleId = 0;
    PlayerName couplesName;
    u64 guildId = 0;  // 0: none
    PlayerName guildName;
    u8 guildPost = 255;
    u8 guildRights = 0;         // masks of LegionRankRight
    u32 fightPower = 0;         // as the server last told it
    bool fightPowerUp = false;  // the last role attributes raised the combat power; whoever shows it clears it
    engine::Ref<PersonalAttributeResponse> personalAttribute;  // null before the first one
    u32 roleTimeValue = 20;                                    // 1 to 60
    u32 loginDataRoleId = 0;
    u32 loginServerId = 0;

    u8 weaponType = 0;
    std::array<u32, 21> equipArray{};  // what each part of the figure looks like
    bool showFashion = true;
    // The particle effects that the hero carries over to the next map, and where each of them sits.
    std::vector<int> particleEffectIds;
    std::vector<int> particleEffectParams;
    void clearParticleEffectArray();

    u8 pkMode = 0;
    u8 pkModeRaw = 0;
    bool clientPKMode = false;
    bool pkModeChanged = false;
    u32 pkValue = 0;
    u16 pvpFlag = 0;
    u8 heroNameColor = 0;  // see Player::getNameColor

    /// What the hero is bound to.
    [[nodiscard]] HeroBusyState heroBusyState() const;
    /// Gives a new hero what the store knows, and takes it back before he leaves the map.
    User* setUserData(User* hero);
    void saveUserData(User* hero);

    // ---- Balances ----

    u32 money = 0;
    u32 diamond = 0;
    u32 crystal = 0;
    u32 score = 0;
    u32 coupon = 0;
    [[nodiscard]] u32 getMoney() const { return money; }
    [[nodiscard]] u32 getDiamond() const { return diamond; }
    [[nodiscard]] u32 getCrystal() const { return crystal; }
    [[nodiscard]] u32 getScore() const { return score; }
    void setCoupon(u32 value) { coupon = value; }
    // These tell the listeners, in the order in which they came. Who writes a member directly tells nobody.
    void setMoney(u32 value);
    void setDiamond(u32 value);
    void setCrystal(u32 value);
    void setScore(u32 value);
    /// Not owned: whoever registers takes itself out. A new game forgets them all.
    void registeredListener(UserUpdateListener* listener);
    void cancellationListener(UserUpdateListener* listener);

    // ---- Items and quick slots ----

    engine::Ref<Pack> equipPack;  // what the hero wears; null before the server has sent it
    engine::Ref<PacksackResponse> packsack;
    engine::Ref<PacksackResponse> fashionPacksack;
    [[nodiscard]] Pack* getEquipPack() const { return equipPack.get(); }
    void setEquipPack(Pack* pack);
    [[nodiscard]] PacksackResponse* getPacksackResponse() const { return packsack.get(); }
    [[nodiscard]] PacksackResponse* getFashionPacksackResponse() const { return fashionPacksack.get(); }
    // The bags themselves: null while the reply is missing, or has none.
    [[nodiscard]] Pack* getPacksack() const;
    [[nodiscard]] Pack* getFashionPacksack() const;
    /// Nothing in a new list counts as new.
    void setPacksack(PacksackResponse* reply);
    void setFashionPacksack(PacksackResponse* reply);
    std::map<u8, engine::Ref<YQPropItemDetailInfoReponse>> itemDetailCache;  // of worn equipment, by part
    std::map<u64, FastEquipDate_Struct> fastEquipMap;                        // by part, chests by their id
    engine::Ref<EquipChangeNotify> equipChangeNotify;                        // null before the first one
    [[nodiscard]] EquipChangeNotify* getEquipChangeNotifyData() const { return equipChangeNotify.get(); }

    /// The quick slots; the hero works on this same array. None is ever null.
    std::array<engine::Ref<Fast>, 24> fastBar;
    void clearFast();
    /// Null empties the slot. A number that is no slot changes nothing.
    void setFast(engine::Ref<Fast> fast, unsigned slot);

    /// Null for a skill that the server hasn't described yet; the call asks it to.
    [[nodiscard]] SkillDisplay* getSkillDisplayConfig(int skillId);
    /// Keeps the first one of each skill.
    void addSkillDisplayConfig(int skillId, const SkillDisplay& display) {
        skillDisplayConfig.emplace(skillId, display);
    }
    std::map<int, SkillDisplay> skillDisplayConfig;

    // ---- The map ----

    [[nodiscard]] bool isInFB() const { return mapKind != 0; }
    [[nodiscard]] bool isInDungeon() const { return mapSubKind <= 3 || mapSubKind >= 100; }
    [[nodiscard]] bool isInBattlefield() const { return mapKind == map_kind::kBattlefield; }
    /// On the map of the offline prologue.
    [[nodiscard]] bool isInSingleMode() const { return mapId == singleMapId; }
    [[nodiscard]] u8 getTipsType() const { return tipsType; }
    [[nodiscard]] bool isShowHorse() const { return showHorse; }
    [[nodiscard]] bool getIsLowSynchro() const { return lowSynchro; }

    /// The seconds in the dungeon; -1: not counted.
    void setCurUndercityTickCount(int seconds);

    // ---- The offline prologue ----

    int singleMapId = 0;
    bool singleMode = false;
    std::unique_ptr<XMLNode> singleConfig;
    std::unique_ptr<std::array<u8, 3>> singleRoleData;
    [[nodiscard]] bool getIsSingleMode() const { return singleMode; }
    void setSingleMode(bool on) { singleMode = on; }
    [[nodiscard]] bool haveSingleData() const { return singleRoleData != nullptr; }
    void singleDataRelease();

    // ---- Fighting by itself ----

    std::unique_ptr<AutoFight> autoFightAI;  // while that is on
    std::unique_ptr<DefendSelfAI> protectionAI;
    [[nodiscard]] AutoFight* getAutoFightkAI() const { return autoFightAI.get(); }
    [[nodiscard]] DefendSelfAI* getProtectionAI() const { return protectionAI.get(); }
    [[nodiscard]] bool isAutoFighting() const { return autoFightAI != nullptr; }
    /// With the options of the self-defence. Does nothing while it is on.
    void autoFightActionStart(bool testHp);
    void autoFightActionStop(bool tellServer);
    void pauseHook();
    void resumeHook();
    void saveStartAutoFightFlag(bool on) { startAutoFightFlag = on; }

    // ---- Running by itself ----

    [[nodiscard]] bool getIsFollowLeader() const { return isFollowLeader; }
    void setIsFollowLeader(bool on) { isFollowLeader = on; }

    // ---- Team, friends and chat ----

    void setTeamInvite(u32 inviterId, const ServerText& question, u32 seconds, u32 kind);
    [[nodiscard]] bool getIsInTeam() const { return !g_vTeamInfo.empty(); }
    std::vector<ROLE_INFO_Simple> chatRoleInfos;  // whom the player can write to in private
    int touchChatLineIndex = -1;
    void setWorldStateWithVoice(bool on);

    // ---- Tasks, plots and guides ----

    engine::Ref<TaskListNotifify> taskList;
    /// Null when there is none and none is to be made.
    TaskListNotifify* getTaskList(bool create);
    bool dailyTaskFlag = false;
    sDailyTaskAward dailyTaskAward;
    sDailyMissionData dailyMission;
    sDailyMissionStageReward dailyMissionStageReward;
    std::vector<_ChallengeMission> challengeMissions;
    bool challengeButton = false;
    engine::Ref<EscortConfigListNotify> escortConfig;
    EscortConfigListNotify* getEscortConfigList();  // made on first use
    u64 biaocheId = 0;                              // the hero's cart
    [[nodiscard]] u64 getBiaocheId() const { return biaocheId; }
    void setBiaocheId(u64 id) { biaocheId = id; }
    std::vector<int> playedPlots;
    std::vector<int> playedGuides;
    std::array<u8, 8> playedGuideFlags{};  // from 1
    bool eventReady1 = false;              // the first list has arrived
    bool eventReady2 = false;              // the second
    [[nodiscard]] bool isPlotPlayed(int id) const;
    [[nodiscard]] bool isGuidePlayed(int id) const;
    u32 guideTag = 0;
    u32 guideAlert = 0;
    void setGuideTag(u32 tag) { guideTag = tag; }
    bool dungeonFingerFlag = false;

    // ---- Functions and the HUD ----

    std::map<int, FuncRed> funcRedMap;  // by function id
    sFuncUnLockCache funcUnlockCache;
    [[nodiscard]] bool isFuncUnlocked(int id) const;
    [[nodiscard]] bool isFriendUnlocked() const;
    std::array<u32, 18> backLogData{};
    // As the role's files have them.
    u32 fastFuncBtn1 = 0;
    u32 fastFuncBtn2 = 0;
    std::array<u32, 3> actionFly{};  // 1: the shortcut's icon has yet to fly

    s16 notifyToolBarValue = 0;

    // Levels and experience, as the HUD shows them.
    s64 maxExpBefore = 0;  // around the last change; they differ when a level was reached
    s64 maxExpAfter = 0;

    // What his portrait shows beside him.
    CoolDown hpPotion;
    CoolDown mpPotion;
    bool buffListGlows = false;  // the slot machine calls

    // The award of the next level.
    u32 nextAwardKind = 0;  // 0 none, 1 and 5 one text, 4 three texts
    u32 nextAwardLevel = 0;
    u32 nextAwardValue1 = 0;
    u32 nextAwardValue2 = 0;
    u8 nextAwardType = 0;
    ServerText nextAwardText;
    std::array<ServerText, 3> nextAwardItems;

    // The three weapon forms: the levels of the next two that can be unlocked, -1 for none.
    int weaponUnlockLevel = 0;
    int weaponUnlockNextLevel = 0;
    std::array<int, 3> weaponUnlockStates{};  // 1 unlocked, 0 can be, -1 the level is too low

    // ---- Equipment growth ----

    u32 strengthenRate = 1;  // what each costs, as a factor
    u32 trainRate = 1;
    u32 equipEnhanceValue = 0;
    std::map<u8, sPartStrengthInfo> partStrengthMap;
    std::map<u8, sPartSetData> partSetMap;
    sEquipAcupoint equipAcupoint;
    bool equipTrainThird = false;
    bool strengthenCheckAttr = true;  // warn before something valuable is fed
    bool haveItemForLua = false;      // scripts ask
    sGoStrength goStrength;
    sWingAdvanceData wingAdvance;
    std::vector<sFashionReneweal> fashionRenewals;

    // ---- Meditation ----

    std::vector<sitItemData> sitItems;
    u32 sitStoneMax = 0;
    u32 sitStoneUsed = 0;
    u32 sitTimes = 0;  // left
    u32 sitTip = 0;    // 1: ask before an item is used

    // ---- Stalls and the market ----

    bool stallOpen = false;  // his own
    u8 stallStyle = 0;
    CoolDown stallTimeLeft;  // until it closes
    PlayerName stallName;
    std::vector<Stall_NAV_Pos> stallNavPositions;
    std::vector<Sell_Table_List> sellTables;
    u32 npcMarketFilter1 = 0;  // the last query
    u32 npcMarketFilter2 = 0;
    u32 npcMarketFilter3 = 0;
    std::string npcMarketSearchText;
    std::map<std::string, sOrderItemCheck> marketOrderChecks;  // by item name, in small letters
    void readMarketOrderCheckXML();

    // ---- Shops and offers ----

    sFirstChargeData firstCharge;
    std::vector<FastItemData> hpBuyItems;
    std::vector<FastItemData> mpBuyItems;
    u32 chestTipCount = 0;            // of the chest that was opened last
    bool maintainRewardFlag = false;  // a compensation waits

    // ---- The guild ----

    [[nodiscard]] u8 getGuildState() const { return guildId != 0; }  // 1 in a guild, 0 not
    std::vector<sLegionWelfareData> legionWelfare;
    sLegionShopData legionShop;
    sLegionSkillData legionSkill;
    sLegionContributeInfo legionContribute;
    sLegionBattleScore legionBattleScore;
    std::vector<LegionBattleResultInfo> legionBattleResults;
    u8 legionRewardCanPublishCount = 0;

    // ---- Dungeons, contests and towers ----

    sDungeonRank dungeonRank;
    void dungeonRankDataReset() { dungeonRank = {}; }
    u8 leftReviveCount = 0;
    u8 maxReviveCount = 0;
    bool tempBagNew = false;  // the spoils have grown
    void stopCompare() { compareRecord.reset(); }
    WizardWatchInfo wizardWatchInfo;
    int lastTOFPage = -1;
    u16 avengeFireValue = 0;
    std::array<u32, 5> avengeFireValues{};

    // ---- Activities and achievements ----

    std::vector<sHuoDongItem> activityItems;
    bool activityEffect = false;
    float activityNoticeTimer = 0;
    sAchievementData achievement;
    std::vector<sAchievementNotice> achievementNotices;  // to be shown
    sTitleData titles;
    sRandomBuffData randomBuff;
    std::vector<sRandomBuffListData> randomBuffList1;
    std::vector<sRandomBuffListData> randomBuffList2;

    // ---- Resource packs ----

    std::vector<std::string> downloadResList;  // packs to fetch, as the last question below found them
    std::string slicedDownTip;
    [[nodiscard]] std::string getSlicedDownTip() const { return slicedDownTip; }
    /// Whether a map of this resource level needs packs that are missing.
    bool getSlicedDownloadScene(int resourceLevel);
    /// The bytes still missing of the packs for the highest levels.
    s64 needToDownloadAllOthersRes();
    void addDownloadResources(const std::vector<int>& packLevels);
    [[nodiscard]] static bool isResourceExist(int packLevel);
    /// The levels of the packs that are there.
    [[nodiscard]] static std::vector<int> getCurLocalRes();
    [[nodiscard]] IniSimpleToolA* getResourceDownloadConfig();  // never null
    [[nodiscard]] int getResourceLv(int map);

    // ---- What is kept on the device ----

    std::string settingsSection = "Tencent";  // the role id as text: names the player's part of the settings file
    // Which help the player has seen: "1" once he has.
    void setMoBaInfo(const std::string& key, const std::string& value) const;
    [[nodiscard]] std::string getMoBaInfo(const std::string& key) const;
    void saveShareGameInfoToIni(int iconType) const;
    [[nodiscard]] int getShareGameInfoToIni() const;

    // ---- Saving energy ----

    [[nodiscard]] s8 getAutoECSetState() const { return autoECSetState; }
    void setAutoECSetState(s8 state) { autoECSetState = state; }

    // ---- Only kept: nothing in the game reads these ----

    bool worldStateWithVoice = false;
    u32 lastFinishedTaskId = 0;
    u32 nextAwardPrevLevel = 0;
    u32 setRate = 1;
    bool sitFree = false;
    u64 sitSelectedItemId = 0;
    u32 stallTime = 0;
    bool firstRechargeOffer = true;
    bool avengeFirePanelShown = false;
    u64 serverValue = 0;  // of 0x7601
    std::string loadingBackground;
    bool enterTransitionFlag = false;

    // ---- Flags that are asked for by name ----

    bool isFirst = false;
    bool showLiftCount = false;
    int endLessStoneCount = 0;
    bool legionBattleMap = false;
    bool jiangLiInfo = false;
    bool huodongInfo = false;
    bool showAvatarButton = false;
    bool loginReward = false;
    u8 squareCacheFlag = 0;
    void setisFirst(bool on) { isFirst = on; }
    void setChallengeButton(bool on) { challengeButton = on; }
    void setShowLiftCount(bool on) { showLiftCount = on; }
    [[nodiscard]] bool getClientPKMode() const { return clientPKMode; }
    void setlegionRewardCanPublishCount(u8 count) { legionRewardCanPublishCount = count; }
    void setShouChongIconAnim(bool on) { shouChongIconAnim = on; }
    [[nodiscard]] u8 getAvator() const { return avator; }
    [[nodiscard]] bool getSealBattleFlag() const { return mapKind == map_kind::kSealBattle; }
    [[nodiscard]] bool getEndLessTrialFlag() const { return mapKind == map_kind::kEndlessTrial; }
    [[nodiscard]] bool getWorldBossFlag() const { return mapKind == map_kind::kWorldBoss; }
    void setHuodongInfo(bool on) { huodongInfo = on; }
    [[nodiscard]] bool getAnswerFlag() const { return mapKind == map_kind::kQuiz; }
    void setLoginReward(bool on) { loginReward = on; }
    [[nodiscard]] u32 getLoginDataRoleId() const { return loginDataRoleId; }

    // ---- Only kept: nothing in the game calls these ----

    void challengeMissionProcess(NetDataPackage* package);
    void setEquipChangeNotifyData(NetDataPackage* package);
    [[nodiscard]] const std::array<u32, 18>& getBackLogData() const { return backLogData; }
    [[nodiscard]] u32 getCoupon() const { return coupon; }
    void addCoord(const engine::Point& tile);  // another exit, to nowhere in particular
    /// The fly point on a tile, the last one that the map names; null for none.
    [[nodiscard]] const FlyPoint* getFlyPoint(u16 tileX, u16 tileY) const;
    [[nodiscard]] bool isInBattleMapExceptUC() const;
    /// Why something can't be done here: a text of table 6, or 0. Each flag lets one reason pass.
    [[nodiscard]] int checkMap(bool skipDungeon, bool skipBattlefield, bool skipSeal, bool skipKind10,
                               bool skipKind11) const;
    /// What to ask before leaving an activity: a text of table 6, or 0.
    [[nodiscard]] int checkMapLeave() const;
    void setLowSynchro(bool on) { lowSynchro = on; }
    [[nodiscard]] int getCurUndercityTickCount() const;
    [[nodiscard]] XMLNode* getSingleConfig() const { return singleConfig.get(); }
    void setSingleRoleData(u8 value1, u8 value2, u8 value3);
    [[nodiscard]] bool getStartAutoFightFlag() const { return startAutoFightFlag; }
    [[nodiscard]] int getTouchChatLineIndex() const { return touchChatLineIndex; }
    void setTouchChatLineIndex(int index) { touchChatLineIndex = index; }
    [[nodiscard]] u32 getGuideTag() const { return guideTag; }
    [[nodiscard]] u32 getGuideAlert() const { return guideAlert; }
    void setGuideAlert(u32 alert) { guideAlert = alert; }
    [[nodiscard]] bool getisFirst() const { return isFirst; }
    [[nodiscard]] bool getChallengeButton() const { return challengeButton; }
    [[nodiscard]] bool getShowLiftCount() const { return showLiftCount; }
    void setClientPKMode(bool on) { clientPKMode = on; }
    [[nodiscard]] u8 getlegionRewardCanPublishCount() const { return legionRewardCanPublishCount; }
    [[nodiscard]] int getLastTOFPage() const { return lastTOFPage; }
    void setLastTOFPage(int page) { lastTOFPage = page; }
    [[nodiscard]] bool getShouChongIconAnim() const { return shouChongIconAnim; }
    void setAvator(u8 number) { avator = number; }
    [[nodiscard]] int getEndLessStoneCount() const { return endLessStoneCount; }
    void setEndLessStoneCount(int count) { endLessStoneCount = count; }
    [[nodiscard]] bool getLegionBattleMap() const { return legionBattleMap; }
    void setLegionBattleMap(bool on) { legionBattleMap = on; }
    [[nodiscard]] bool getJiangLiInfo() const { return jiangLiInfo; }
    void setJiangLiInfo(bool on) { jiangLiInfo = on; }
    [[nodiscard]] bool getHuodongInfo() const { return huodongInfo; }
    [[nodiscard]] bool getShowAvatarButton() const { return showAvatarButton; }
    void setShowAvatarButton(bool on) { showAvatarButton = on; }
    [[nodiscard]] bool getLoginReward() const { return loginReward; }
    [[nodiscard]] u8 getSquareCacheFlag() const { return squareCacheFlag; }
    void setSquareCacheFlag(u8 flag) { squareCacheFlag = flag; }
    [[nodiscard]] u8 getLeftReviveCount() const { return leftReviveCount; }
    void setLeftReviveCount(u8 count) { leftReviveCount = count; }
    [[nodiscard]] u8 getMaxReviveCount() const { return maxReviveCount; }
    void setMaxReviveCount(u8 count) { maxReviveCount = count; }
    void setLoginDataRoleId(u32 id) { loginDataRoleId = id; }
    void setName(const std::string& text) { name = text; }

  private:
    void deletAll();
    void readEquipment(NetDataPackage* package);
    void readFastBar(NetDataPackage* package);
    void readAwardHead(NetDataPackage* package);
    void readAwardTexts(NetDataPackage* package);
    void forgetWithRoleData();
    void beginGame();

    [[nodiscard]] static u32 gridKey(u16 tileX, u16 tileY) { return u32{tileX} << 16 | tileY; }
    std::unordered_map<u32, FlyPoint> flyPointGrid_;
    std::vector<UserUpdateListener*> listeners_;
    std::unique_ptr<IniSimpleToolA> resourceConfig_;
    engine::Ref<UndercityTickCount> undercityTickCount_;
};
