#pragma once

#include <initializer_list>
#include <memory>
#include <string>
#include <type_traits>
#include <vector>

#include "Classes/device/sdk_bridges.h"
#include "Classes/store/lasting.h"
#include "Classes/units/unit_listeners.h"
#include "Classes/world/red_points.h"
#include "Classes/world/show_only_server_listener.h"
#include "VarskMobileCom/Ui/base_ui/action.h"
#include "VarskMobileCom/Ui/ui_edit/touch_listener.h"
#include "engine/nodes/layer.h"

namespace engine {
struct LuaArgument;
}
class CameraFocusData;
class FollowTarget;
class GameMap;
class KXBlinkSkill;
struct MoveData;
class NetDataPackage;
class NewMailListener;
class Player;
class SkillFast;
class Teleport;
class KXUIContainer;
class UnitRoster;
class UnitSprite;
class User;
struct MonsterInfo;
struct NpcInfo;
struct PlayerInfo;
struct SkillDisplay;
struct SkillHit;
struct StateOrder;

// For the scripts of the first map after a login.
inline PerRole<bool> g_bIsFirst = true;    // they haven't heard of a map yet
inline PerRole<int> g_iFromSingleMap = 0;  // 1 from the offline prologue until the role has its own values back

/// The world layer of the running game: the map, the hero and every other unit. Each map has a new one. GL thread.
///
/// This is the front of the world; each group of operations has its own source file, and keeps what it must remember in
/// a part(). Places are map pixels with y down unless they are called tiles; directions are 0 up, 1 left, 2 down,
/// 3 right. Units that it hands out live until they leave the map: who keeps one longer holds a Ref.
class GameWorld : public engine::Layer,
                  public SpriteTouchListener,
                  public ActionListener,
                  public AddSpriteListener,
                  public Sdk2GameBridge_Microblog,
                  public UiListener,
                  public Sdk2GameBridge_KeyAction,
                  public ShowOnlyServerListner,
                  public RedPoints {
  public:
    using Units = std::vector<engine::Ref<Unit>>;

    // ---- Life ----

    /// In the pool, with the store's map and hero.
    static GameWorld* node();
    static GameWorld* initGameWorld() { return node(); }
    /// Without init() it has neither map nor hero.
    GameWorld();
    ~GameWorld() override;
    bool init() override;
    // The scene calls these once it has built its layers.
    void initWorld();   // runs the map's scripts
    void addCompare();  // the button of a contest that goes on
    void onEnter() override;
    void onExit() override;
    void update(float dt) override;

    /// Hands a message of the server to its handler, see world_messages.h. False when it has none.
    bool processMess(NetDataPackage* package);
    void changeMap();  // the store has the next map: the hero goes into it, and all units leave
    void backToLogin();

    /// What somebody keeps for as long as this world lives: one of each type, made on first use, from the world if it
    /// takes one. They die with the world, the newest first.
    template <class Part>
    Part& part();

    [[nodiscard]] User* getUser() const { return user_; }  // stays for the life of the world
    [[nodiscard]] GameMap* getGameMap() const { return map_; }
    [[nodiscard]] CameraFocusData* getCameraFocus() const { return camera_.get(); }

    // ---- Units ----

    /// The listed units: the hero, then the others, roughly the nearest first. Walk a copy if units may come or go.
    [[nodiscard]] const Units& getAllSprite() const;
    using AddSpriteListener::addSp;
    void addSp(Unit* unit, bool unused, bool listed, int layer) override;
    void removeSp(Unit* unit) override;  // never the hero
    void spRemove(u64 unitId);           // as the server asks; a dungeon's boss stays
    using Layer::setPosition;
    void setPosition(Unit* unit, const KXPoint& place) override;
    // Null when there is none.
    [[nodiscard]] Unit* getSpFromId(u64 unitId) override;
    [[nodiscard]] Player* getPlayerFromUnitId(u64 unitId);        // or a robot
    [[nodiscard]] Player* getPlayerFromRoleId(u32 roleId) const;  // no robot
    /// The nearest NPC, monster, visible gatherable or visible robot of a template.
    [[nodiscard]] Unit* getSpFromTemId(u32 templateId) const;
    [[nodiscard]] std::vector<Unit*> getAllSpFromTemId(u32 templateId) const;
    [[nodiscard]] Unit* getSpNearNpc() const;

    // How units look, as the server has described them (appearances.h); null before it has.
    [[nodiscard]] NpcInfo* getNpcMode(u32 templateId);
    [[nodiscard]] MonsterInfo* getMonsterMode(u32 templateId);
    [[nodiscard]] PlayerInfo* getPlayerModeByRoleId(u32 roleId);
    [[nodiscard]] PlayerInfo* getPlayerModeByUnitId(u64 unitId);  // a robot's
    void setPlayerModePro(int roleId, u8 profession);
    [[nodiscard]] u8 getCC() const { return lastNameColour; }

    void changePlayerHorse(Player* player, u16 horseId, s16 grade);  // only noted on maps without horses
    void changeToLowResHorse(Player* player, bool on);
    /// Draws all names and flags anew: after a change of the setting, the hero's aim, his team or PK mode, or the sides
    /// of the arena.
    void resetPlayerInfoShow();
    void resetPlayerEquipShow();
    void updateParticleEffectTargetNode();

    // ---- The hero ----

    void setRunEffect(int x, int y);
    void createRunEffect(int groundType, int x, int y);
    // The board of his stall.
    void AddShopName(const std::string& stallName, int kind);
    void ChangeShopName(const std::string& stallName);
    void RemoveShopName();

    // ---- Movement ----

    void move(float dt) { playerMove(dt); }
    void playerMove(float dt);
    [[nodiscard]] static KXPoint unitMove(const MoveData& move, KXPoint from, float dt);
    /// Queues a step for a player, robot, monster or plot unit; others and null take none.
    void addMove(Unit* unit, u8 type, const KXPoint& target, s16 direction, s16 speed, s16 degree);
    void addPlayerMove(u8 type, const KXPoint& target, s16 direction, u32 roleId, s16 speed, s16 degree);
    void spActAddMove(u8 type, const KXPoint& target, s16 direction, u64 unitId, s16 speed);
    void addRobotMove(u8 type, const KXPoint& target, s16 direction, u64 unitId, s16 speed);
    /// Whether the hero is at a fly point; he notes which.
    bool checkFlyPoint();
    /// The hero waits at a fly point for the server, but not for ever.
    void askToFly(u16 flyPointId);
    void flightIsAnswered();
    [[nodiscard]] static int dirctionToDegree(s16 direction);
    [[nodiscard]] static int getDirToAim(const KXPoint& from, const KXPoint& to);
    [[nodiscard]] static int getDirToAim2(const KXPoint& from, const KXPoint& to);  // by quadrant

    // ---- Routes ----

    /// For User::setAutoRun. Null while the hero can't be controlled.
    [[nodiscard]] std::unique_ptr<FollowTarget> caculateAutoRun(const KXPoint& from, const KXPoint& to);
    /// Sends the hero to a tile, see units/hero/errands.h. Line 0 is any; a stall's owner has it opened on arrival, or
    /// at once with map 0.
    void setAutoRun(u16 mapId, u16 tileX, u16 tileY, u32 line, const std::string& name, u32 stallOwner);
    void changeMoveTarget();  // the hero has stopped: he drops an aim that is far and takes an enemy that is near
    void upDataFollowLeader(bool on);
    /// Asks the scripts where the guide leads next; they answer with setNextPoint.
    [[nodiscard]] KXPoint getNextPoint();
    void setNextPoint(const KXPoint& point) { nextPoint_ = point; }

    // ---- Touches ----

    enum TouchMode : u8 { kFinger = 0, kTargetSearch = 1 };
    /// The unit that is meant at a point of the map, or with a size in the rectangle around it; null for none.
    [[nodiscard]] Unit* checkTouchUnit(u8 mode, const KXPoint& point, const engine::Size& size, bool allMonsters) const;
    void spriteTouched(Unit* unit, const KXPoint& point) override;
    void touchBegin(const KXPoint& point);
    void touchMove(const KXPoint& point) override;
    bool touchEnd(const KXPoint& point) override;
    void freeAllTouch();
    void clearTouchEvent();  // the joystick's too
    void keyBackClicked() override;

    // ---- Gates (more in world_gates.h) ----

    void updateTeleport(Teleport* gate);
    [[nodiscard]] Teleport* checkUndercityTeleport() const;  // the dungeon gate under the hero, or null
    void createDungeonNextTeleport(NetDataPackage* package);
    /// Ends a jump in the tower, and removes the node that waited for it.
    void askToChangeMap(engine::Node* waiting);

    // ---- The camera ----

    void doCameraFollow(float dt);
    void doMapScale(float delta);  // a pinch
    /// Shows the map from afar and comes closer; then the change of scene is over.
    void initMapScale(float scale);
    void setAutoCamera(bool on) { autoCamera_ = on; }
    inline static float scaleValue = 1;  // how large the map is shown

    // ---- Dialogs (popup_actions.cpp) ----

    void itemAction(UIComponent* source, ActionEvent* event) override;
    void sendMicroblogSucceed() override;
    void ShowNext(float dt);  // a timer: the next hint of the first dungeon

    // ---- Scripts (what they do with plots and guides is in Classes/script) ----

    void setHandle(int handler);  // 0 for none; the former one is released
    [[nodiscard]] int getHandle() const { return luaHandler_; }
    // Call that handler, if there is one.
    void excuteFunction(const std::string& name, float value);
    void excuteFunction(const std::string& name, const std::string& text);
    void excuteFunction(const std::string& name, float x, float y);
    void tellHandler(std::initializer_list<engine::LuaArgument> event);
    void uiEventCallBack(std::string surfaceFile, std::string widget, std::string event) override;
    /// The scripts hear of the first map of a game only when task list and bag are there: call it when either comes.
    void tellEnterMap();

    static constexpr int kOfflineEvent = 100;                     // the event flag of the prologue
    [[nodiscard]] int getEventFlag() const { return eventFlag; }  // above 0 while a plot or an event runs
    void IsAutoMove(bool on) { autoMove_ = on; }
    [[nodiscard]] bool areAutoMove() const { return autoMove_; }
    void ifMoveSetCollectFalse();
    void setShowTxt(bool on) { showText = on; }
    /// Which mask of a guide or a plot lies over the game: 0 or 1, -1 for none.
    [[nodiscard]] int getCurrnetMaskType() const;
    void setStep(int step);
    void setWaitTouch(bool on);
    [[nodiscard]] static bool isTaskFinish(int taskId);
    [[nodiscard]] bool isTaskTipFinish() const;
    void stopSingleEvent();
    void setMainFuncBtnTouchState(bool on);
    [[nodiscard]] bool getDragActionBegin() const;
    [[nodiscard]] bool getDragActionCompleted() const;
    void setMainFuncPanelLongTouch(bool on);
    [[nodiscard]] bool lua_isBattle() const;
    [[nodiscard]] Unit* lua_getTarget() const;
    void showPlayerBackMask(bool show);
    void closeAllMenuForLua();  // unless the hero is dead
    void CloseToolBarForLua();
    void forceOpenSmallMapForLua();
    /// A figure on the plot layer, in a node that is returned.
    engine::Node* addGuidePlayerShowSprite(u8 gender, u32 weapon, int weaponType, u32 clothes, float x, float y);
    [[nodiscard]] int getEquipLockState() const;  // -1 while the bag isn't open
    void PlaySceneEffect(int id);
    void PlaySoundUIEffect(int id);
    void playBGMusic(int id);
    void playSkillEffect(int id);

    // ---- For panels ----

    /// Whether the pack of a resource level is missing. It is listed for download then, and the player may be asked.
    bool isNeedDownloadRes(int level, bool ask);
    /// The same for all packs that a map of this level needs. On Wi-Fi the download starts unasked.
    bool isNeedSliceDownLoadRes(int level);
    // Entrances: these put the node where it starts, and the caller runs the action.
    [[nodiscard]] engine::Action* getTaskScaleAction(engine::Node* panel);
    [[nodiscard]] engine::Action* getTaskMoveAction(engine::Node* panel);
    /// For the caller to add. Null while the world has one.
    [[nodiscard]] KXUIContainer* createBlackScreen();
    KXBlinkSkill* addTickEffect(engine::Node* host, const std::string& path, const std::string& name);
    // Timers, to be scheduled on the world; they end by themselves.
    void sendDeathNodeAfter3Sec(float dt);
    void giveUpFlight(float dt);
    void sendRewardNodeAfter3Sec(float dt);
    void showBuffFriendReq(float dt);

    // What a role has seen and heard, kept on the device.
    [[nodiscard]] static bool loadFirstAction(const std::string& key);
    static void saveFirstAction(const std::string& key, bool value);
    static void PlayDungeonSound(const std::string& situation);  // one line a map at most
    void checkMapSound(float dt);

    // Sparing memory.
    static void setEquipLimited(bool on);
    static void setSkillLimited(bool on);
    static void setPetLimited(bool on);

    // ---- What happens in a fight (Classes/combat). A unit that isn't on the map is passed over. ----

    /// Whether the effects of others are left out, to spare the device.
    [[nodiscard]] static bool areEffectsReduced();
    [[nodiscard]] UnitSprite* getSpriteFromId(u64 unitId);  // null for a unit that can't fight, too
    void addDamageNum(DamagedData* damage, const KXPoint& place) override;
    void createFlySkill(Unit* caster, Unit* target, int skill, u32 projectile, u32 sound) override;
    void spStateAdd(u64 unitId, const StateOrder& order);
    void spStateRemove(u64 stateId, u64 unitId, u32 countLeft);
    /// Queues an attack on a tile; while effects are reduced, without them.
    void spActAddAttack(s8 kind, const KXPoint& tile, s16 direction, u64 unitId, u32 skill, const SkillDisplay& display,
                        u64 aimId);
    /// Shows a skill's hit, or leaves that to its projectile.
    void spSkilledAnimi(u64 targetId, u32 skill, const SkillHit& hit);
    /// Kinds: 0 HP, 1 MP, 2 and 3 their maximum, 4 the level and its name, 5 speed, 7 the speed of the hero's weapon.
    void battleInfoUpdate(u64 unitId, u8 kind, u32 value, const std::string& text);
    void deadProcess(u64 unitId, u64 killerId);
    void spReborn(u64 unitId);
    void npcQuestTipUpdate(u64 unitId, u32 functions);
    void playerChangeDisplay(u32 roleId, u16 display, u8 part, u16 look);

    // ---- The hero's targets and skills (Classes/combat). Ranges are pixels. ----

    /// Casts, or sends him after a target first. False when he can't; with `warns` the player is told why.
    bool doSkillFast(SkillFast* skill, bool warns, bool faceAim);
    /// 0 unless he is protected and aims at a hostile player. Then 2 with the question about that, 1 without.
    int checkPVP();
    /// The third kind are robots or, for the random one, players. Any number beyond means all.
    enum EnemyKind { kMonsters = 0, kPlayers = 1, kMonstersAndMore = 2, kAllEnemies = 3 };
    // Enemies that can be attacked; null for none.
    [[nodiscard]] Unit* getTargetToNearEnemy(const Unit* from, u32 range, int kind) const;
    [[nodiscard]] Unit* getRandomTargetToNearEnemy(const Unit* from, u32 range, int kind) const;
    [[nodiscard]] Unit* getTargetToNearMaterial(u32 range) const;
    // Whether he has such an aim afterwards. One that the player chose stays, if it can be attacked.
    bool changeTargetToNearEnemy(u32 range, int kind);
    bool changeTargetToNearMaterial(u32 range);
    bool changeTargetToNearNpc(u32 range);
    [[nodiscard]] static int getDistance(const KXPoint& from, const Unit* unit);
    [[nodiscard]] static int getDistance(const Unit* from, const Unit* unit);
    void runSkillPanelAction(int button, int seconds);

    // ---- Interaction, drops and effects ----

    void doInteract(Unit* hero, Unit* unit) override;
    void doOk(bool fromPortrait);
    // The context menus of the player at whom the hero aims.
    void createPlayerMenu();
    void createTeamPlayerMenu();
    [[nodiscard]] bool haveItems() const;  // something is left to gather
    /// Lets the experience that the hero has won fly to its bar.
    void showMissionExpEffect();
    void celebrateLevel();  // that the hero has just reached
    void showBigLevelUp();  // the part of that which darkens the screen
    void callBigLevelEffectEnd(engine::Node* effect);
    void callBackLevelUpEffectEnd(engine::Node* effect);
    /// Always the same film; the scripts hear "finishCG" after it.
    void playCG(const std::string& name);
    static void setMaskColor(int colour);
    void actionOK() override;
    void actionSkill(int /*value*/) override {}
    void ShowOnlyServerCallBack(ShowOnlyServer* player) override;

    // ---- Countdowns (more in world_countdowns.h) and functions (functions.h, RedPoints) ----

    void updateLeftTime(float dt);  // each second
    /// Whether the hero stands where the map lets him meditate.
    [[nodiscard]] static bool CheckIsInArea();
    /// Asks the player, with this text of table 35, whether to cancel the pending tower match.
    void cancelTheMatch(int textId);
    /// The go-to of a task: in place of the front panel. Above 10000 the id is that of the function times 10000, plus a
    /// place in it.
    static void openFunc(int funcId);
    static void openUnlockWeapon();
    /// Lets the hero run to the first task, unless an event, the tower or a seat holds him.
    void autoRunMission();

    // ---- What handlers and scripts note here ----

    int eventFlag = 0;
    bool scriptFailed = false;  // a handler has broken off: the event that runs may not end by itself
    int showMode = 3;           // who is visible: NPCs from 1, the hero from 2, all others from 3
    bool enterMapTold = true;   // the scripts have heard of this map
    bool firstPacket = true;    // the scene clears it after each message
    bool hasGameData = true;    // false from new role data until the next map
    bool showText = true;
    bool autoFightGuided = false;
    // Why the server is about to hang up.
    bool moveRefused = false;        // text 6/195
    bool loggedInElsewhere = false;  // 6/194, message 0x2028
    bool kickedOut = false;          // 6/217, message 0x1114
    int gatherRepeats = 0;
    u8 lastNameColour = 0;
    std::vector<int> rechargeTriggers;  // what opens the recharge offer; KXUtilExt fills it on first use

    // ---- Only kept: nothing in the game calls these ----

    [[nodiscard]] Unit* getTargetToNearNPC(u32 maxDistance) const;  // or a gatherable; visible ones only
    [[nodiscard]] Unit* getNpcFromId(u64 /*unitId*/) const { return nullptr; }
    void have_sit();  // the crystal of the map's place to meditate
    [[nodiscard]] Unit* checkTouchUnitByPoint(const KXPoint& point) const;
    void setCanLongTouch(bool on) { canLongTouch_ = on; }
    [[nodiscard]] bool getCanLongTouch() const { return canLongTouch_; }
    [[nodiscard]] static std::string getChar(float value);
    void finishShow(engine::Node* node);  // takes its parent off the map
    void touchGetTitle(engine::Node*);
    void updateItemCD(u32 itemId);

    // Kept for callers: no nation is counted, and nobody is told of mail.
    void setNationCounterMax() {}
    [[nodiscard]] bool checkNationCounter(char /*nation*/, bool) const { return false; }
    void removeNationCounter(char /*nation*/) {}
    [[nodiscard]] bool isInTOF() const { return false; }
    void addNewMailListener(NewMailListener*) {}
    void removeNewMailListener(NewMailListener*) {}

  protected:
    User* user_ = nullptr;

  private:
    void loadMap();
    void addUser();
    void resumeJourney();
    void forgetUnit(Unit* unit);
    void forgetAllUnits();
    void sortAllsprite(float dt);
    void doBuyHPTick(float dt);
    void t_FollowLeader(float dt);
    void checkIsLongTouch(float dt);
    void handleScheduleMapScale(float dt);

    /// Numbers the types of parts, from 0.
    static std::size_t nextPartNumber();
    void* keepPart(std::size_t number, std::shared_ptr<void> made);

    std::vector<void*> parts_;                       // by number; null until made
    std::vector<std::shared_ptr<void>> ownedParts_;  // oldest first
    GameMap* map_ = nullptr;                         // a child
    std::unique_ptr<CameraFocusData> camera_;
    const std::unique_ptr<UnitRoster> roster_;
    KXPoint nextPoint_;
    int luaHandler_ = 0;
    bool autoMove_ = false;
    bool canLongTouch_ = true;
    bool autoCamera_ = true;
};

template <class Part>
Part& GameWorld::part() {
    static const std::size_t number = nextPartNumber();
    if (number < parts_.size() && parts_[number]) return *static_cast<Part*>(parts_[number]);
    if constexpr (std::is_aggregate_v<Part> || !std::is_constructible_v<Part, GameWorld&>)
        return *static_cast<Part*>(keepPart(number, std::make_shared<Part>()));
    else
        return *static_cast<Part*>(keepPart(number, std::make_shared<Part>(*this)));
}
