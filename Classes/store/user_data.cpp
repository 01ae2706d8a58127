/*
 * Holds the player's state between maps and logins, and passes it to the hero, to listeners and to
 * the automatic fight. initGame clears everything through deletAll and then builds what must
 * exist; beginLogin and beginMap each end one group of fields by assigning a fresh one.
 * setUserData fills a hero from the store and saveUserData takes back what has changed on him, so
 * the second has to run while that hero still exists.
 */
#include "Classes/store/user_data.h"

#include <algorithm>
#include <utility>

#include "Classes/combat/auto_fight.h"
#include "Classes/combat/defend_self_ai.h"
#include "Classes/map/teleport.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/character/personal_attribute_response.h"
#include "Classes/net/records/escort/escort_config_list_notify.h"
#include "Classes/net/records/items/equip_change_notify.h"
#include "Classes/net/records/items/packsack_response.h"
#include "Classes/net/records/items/prop_item_display.h"
#include "Classes/net/records/items/yq_prop_item_detail_info_reponse.h"
#include "Classes/net/records/tasks/task_list_notifify.h"
#include "Classes/store/fast.h"
#include "Classes/store/lasting.h"
#include "Classes/store/map_kinds.h"
#include "Classes/store/pack.h"
#include "Classes/store/running.h"
#include "Classes/store/store_hooks.h"
#include "Classes/store/undercity_tick_count.h"
#include "Classes/store/user_update_listener.h"
#include "Classes/units/hero/user.h"
#include "kxtek/base/string_format.h"
#include "kxtek/base/strings.h"
#include "kxtek/files/ini.h"
#include "kxtek/files/xml_node.h"
#include "kxtek/ui/each_listener.h"

using engine::Ref;

namespace {

constexpr int kFriendFunction = 102;

bool contains(const std::vector<int>& ids, int id) { return std::find(ids.begin(), ids.end(), id) != ids.end(); }

bool hasUnlocked(const sHeadFuncInfo& function, int subId) {
    const auto found = std::find_if(function.subFuncs.begin(), function.subFuncs.end(),
                                    [subId](const sHeadSubFuncInfo& sub) { return sub.id == subId; });
    // A function that isn't listed counts as locked.
    return found != function.subFuncs.end() && found->unlocked;
}

// Null as long as no reply has come, so callers must check.
Pack* packOf(const Ref<PacksackResponse>& reply) { return reply ? reply->pack.get() : nullptr; }

}  // namespace

// ---- Life ----

UserData::UserData() {
    initGame();
    readMarketOrderCheckXML();
}

UserData::~UserData() = default;

void UserData::initGame() {
    // Comes first, so that the old state is gone before the new helpers are made. It runs from the
    // constructor too, and must therefore cope with a store that has no autoFightAI yet.
    deletAll();
    lastTOFPage = -1;
    notifyToolBarValue = 0;
    clearFast();
    protectionAI = std::make_unique<DefendSelfAI>();
    undercityTickCount_ = Ref<UndercityTickCount>::adopt(new UndercityTickCount);
    IniSimpleToolA prologue;
    prologue.LoadFile("res://singleMap.ini");
    // 0 when the file or the key isn't there.
    singleMapId = prologue.GetLongValue("singleMap", "id", 0);
}

void UserData::setWorldStateWithVoice(bool on) {
    worldStateWithVoice = on;
    // Called even if the value is the same as before.
    hooks::voiceChannelsChanged();
}

void UserData::deletAll() {
    // The cast limits the assignment to this base; the other groups of the object keep their
    // values.
    static_cast<OfThisLogin&>(*this) = {};
    clearParticleEffectArray();
    guildId = 0;
    // Of the map's entry only these lists go here; single values such as mapId and mapKind stay.
    // flyPointGrid_ has to go together with flyPoints, or getFlyPoint would still answer for the
    // last map.
    nextMaps.clear();
    flyPoints.clear();
    flyPointGrid_.clear();
    monsterPreloadTemplates.clear();
    monsterPreloadResIds.clear();
    preloadList2First.clear();
    preloadList2Second.clear();
    equipPack = nullptr;
    packsack = nullptr;
    fashionPacksack = nullptr;
    taskList = nullptr;
    escortConfig = nullptr;
    // Whoever was registered hears nothing more until he registers again.
    listeners_.clear();
    chatRoleInfos.clear();
    if (autoFightAI) autoFightAI->closeAI();
    autoFightAI.reset();
    singleDataRelease();
    skillDisplayConfig.clear();
    itemDetailCache.clear();
    playedGuideFlags = {};
    wingAdvance.stages.clear();
    legionWelfare.clear();
    legionShop.items.clear();
    achievement.subInfos.clear();
    achievementNotices.clear();
    titles.titles.clear();
    firstCharge.rewards.clear();
    randomBuffList1.clear();
    randomBuff.typeIds.clear();
    randomBuff.timeIds.clear();
}

void UserData::beginMap() {
    LastingBase::end(Lifetime::Map);
    static_cast<OnThisMap&>(*this) = {};
}

void UserData::beginLogin() {
    // exchange stores the new id and returns the old one. With 7 before and 9 now, what is kept
    // per player ends; with 7 again, as after a broken link, it stays. loginData must already hold
    // the new role.
    if (std::exchange(lastRoleId, ownRoleId()) != ownRoleId()) LastingBase::end(Lifetime::Player);
    LastingBase::end(Lifetime::Login);
    static_cast<OfThisLogin&>(*this) = {};
    // The list itself stays and is only marked as not yet read.
    if (taskList) taskList->listRead = false;
}

void UserData::resetLoginData() {
    // deletAll doesn't touch these: the teleports and the results and flags below are cleared only
    // here.
    teleports.clear();
    legionBattleResults.clear();
    jiangLiInfo = huodongInfo = legionBattleMap = false;
}

// ---- The hero ----

HeroBusyState UserData::heroBusyState() const {
    // An open stall wins over sitting, and it is found even while no map and no hero are there.
    if (stallOpen) return kHeroRunsStall;
    const User* const hero = running::hero();
    return hero && hero->isSitting() ? kHeroMeditates : kHeroIsFree;
}

void UserData::clearParticleEffectArray() {
    particleEffectIds.clear();
    particleEffectParams.clear();
}

// Fills a hero from the store and returns the same pointer. He must not be null. What is added
// here and can change on the map also belongs in saveUserData, or the next hero begins with the
// old value.
User* UserData::setUserData(User* hero) {
    hero->setUId(unitId);
    // The cast makes ids above 32767 negative: 40000 becomes -25536.
    hero->mapId = static_cast<s16>(mapId);
    hero->moveData.setSpeed(static_cast<s16>(speed));
    // With the prefix "S1" and the name "Ann" he is called "[S1]Ann"; the bare name is set apart
    // from it.
    hero->setPlayerAllName(kxStringFormat("[{0%s}]{1%s}", namePrefix, name));
    hero->setPlayerName(name);
    hero->setAllFast(&fastBar);
    hero->setHP(hp);
    hero->setMaxHP(maxHp);
    hero->setMaxMP(maxMp);
    hero->setMP(mp);
    hero->setLevel(level);
    hero->setMaxExp(maxExp);
    hero->setExp(exp);
    hero->setMaxPower(maxPower);
    hero->setPower(power);
    hero->setGender(gender);
    hero->setAvatar(avator);
    hero->setNation(nation);
    hero->setCoupleId(coupleId);
    hero->setCouplesName(couplesName);
    hero->speedFactor = speedFactor;
    hero->dress(weaponType, showFashion, equipArray);
    hero->setAge(static_cast<int>(age));
    hero->setCertification(certification);
    hero->setNameColor(heroNameColor);
    hero->setPlayerTitle(playerTitle);
    hero->setBigWorldFeat(bigWorldFeat);
    return hero;
}

// The counterpart of setUserData, but only for what can change on the hero: name, gender, nation,
// title and map aren't read back, since the store's own values hold.
void UserData::saveUserData(User* hero) {
    certification = hero->getCertification();
    hp = hero->getHP();
    maxHp = hero->getMaxHP();
    mp = hero->getMP();
    maxMp = hero->getMaxMP();
    level = hero->getLevel();
    exp = hero->getExp();
    maxExp = hero->getMaxExp();
    power = hero->getPower();
    maxPower = hero->getMaxPower();
    speedFactor = hero->speedFactor;
    weaponType = static_cast<u8>(hero->getWeaponType());
    speed = static_cast<u16>(hero->moveData.getSpeed());
    coupleId = hero->getCoupleId();
    couplesName = hero->getCouplesName();
    // The count is that of the store's array, so the hero's must have at least as many entries.
    std::copy_n(hero->getEquipArray().begin(), equipArray.size(), equipArray.begin());

    // setUserData doesn't pass these two lists on; they wait in the store until
    // clearParticleEffectArray.
    hero->saveParticleEffects(particleEffectIds, particleEffectParams);
}

// ---- Balances ----

void UserData::setMoney(u32 value) {
    // Stored before the listeners are told, so that one who asks the store finds the new balance.
    // They get it as an int, which turns figures above 2147483647 negative. The other three
    // balances work alike.
    money = value;
    eachListener(listeners_, [=](UserUpdateListener* listener) { listener->updateMoney(static_cast<int>(value)); });
}

void UserData::setDiamond(u32 value) {
    diamond = value;
    eachListener(listeners_, [=](UserUpdateListener* listener) { listener->updateDiamond(static_cast<int>(value)); });
}

void UserData::setCrystal(u32 value) {
    crystal = value;
    eachListener(listeners_, [=](UserUpdateListener* listener) { listener->updateCrystal(static_cast<int>(value)); });
}

void UserData::setScore(u32 value) {
    score = value;
    eachListener(listeners_, [=](UserUpdateListener* listener) { listener->updateScore(static_cast<int>(value)); });
}

// The store keeps the bare pointer and doesn't own it: a listener must cancel before he is
// destroyed. Registering twice has no effect, so one cancellation is enough.
void UserData::registeredListener(UserUpdateListener* listener) {
    if (std::find(listeners_.begin(), listeners_.end(), listener) == listeners_.end()) listeners_.push_back(listener);
}

void UserData::cancellationListener(UserUpdateListener* listener) { std::erase(listeners_, listener); }

// ---- Items and quick slots ----

void UserData::setEquipPack(Pack* pack) { equipPack = pack; }

Pack* UserData::getPacksack() const { return packOf(packsack); }
Pack* UserData::getFashionPacksack() const { return packOf(fashionPacksack); }

void UserData::setPacksack(PacksackResponse* reply) {
    // Set first, because getPacksack reads this member. A null reply leaves the store without a
    // pack, and the flag step is skipped.
    packsack = reply;
    if (Pack* const pack = getPacksack()) pack->removeNewFlag();
}

void UserData::setFashionPacksack(PacksackResponse* reply) {
    fashionPacksack = reply;
    if (Pack* const pack = getFashionPacksack()) pack->removeNewFlag();
}

void UserData::clearFast() {
    // An empty slot holds an NFast instead of null, and setFast keeps to the same rule, so users
    // of the bar needn't check.
    for (Ref<Fast>& fast : fastBar) fast = Ref<Fast>::adopt(new NFast);
}

void UserData::setFast(Ref<Fast> fast, unsigned slot) {
    // The slot is unsigned, so a negative number given to it becomes a huge one and is ignored
    // here as well.
    if (slot >= fastBar.size()) return;
    fastBar[slot] = fast ? std::move(fast) : Ref<Fast>::adopt(new NFast);
}

SkillDisplay* UserData::getSkillDisplayConfig(int skillId) {
    const auto found = skillDisplayConfig.find(skillId);
    if (found != skillDisplayConfig.end()) return &found->second;
    // Nothing is known yet: the server is asked, and the caller gets null and has to try again
    // later. Each call until the answer is stored sends another request.
    KXSenderHandler::getSkillDisplayConfig(skillId);
    return nullptr;
}

// ---- The map ----

const FlyPoint* UserData::getFlyPoint(u16 tileX, u16 tileY) const {
    const auto found = flyPointGrid_.find(gridKey(tileX, tileY));
    return found == flyPointGrid_.end() ? nullptr : &found->second;
}

// Each tile becomes a new entry with this one exit; it isn't added to the entry before.
void UserData::addCoord(const engine::Point& tile) { nextMaps.emplace_back().exits.push_back(tile); }

bool UserData::isInBattleMapExceptUC() const {
    switch (mapKind) {
        case map_kind::kBattlefield:
        case map_kind::kTower:
        case map_kind::kGuildBattle:
        case map_kind::kEndlessTrial:
        case map_kind::kWorldBoss:
        case map_kind::kOtherBattle:
        case map_kind::kQuiz:
            return true;
        // Dungeons, the hot spring and the great battlefield are among those that end here.
        default:
            return false;
    }
}

// Gives the text number of the first reason that applies, or 0 for none. A skip flag takes only
// its own row out, and the search goes on with the next; the last five rows can't be skipped.
int UserData::checkMap(bool skipDungeon, bool skipBattlefield, bool skipSeal, bool skipKind10, bool skipKind11) const {
    const struct {
        bool applies;
        int text;
    } kReasons[] = {
        {mapKind == map_kind::kDungeon && !skipDungeon, 109},
        {isInBattlefield() && !skipBattlefield, 156},
        {getSealBattleFlag() && !skipSeal, 243},
        {mapKind == map_kind::kHotSpring && !skipKind10, 254},
        {mapKind == map_kind::kTower && !skipKind11, 280},
        {mapKind == map_kind::kWorldBoss, 274},
        {mapKind == map_kind::kEndlessTrial, 275},
        {mapKind == map_kind::kQuiz, 327},
        {mapKind == map_kind::kGuildBattle, 284},
        {mapKind == map_kind::kGreatBattlefield, 343},
    };
    // The order of the rows decides when several apply: a dungeon gives 109 whatever the flags
    // below it say, unless skipDungeon is set.
    for (const auto& reason : kReasons)
        if (reason.applies) return reason.text;
    return 0;
}

// Asks for only three of checkMap's reasons, under the same numbers, which must be kept alike in
// both.
int UserData::checkMapLeave() const {
    if (getWorldBossFlag()) return 274;
    if (getEndLessTrialFlag()) return 275;
    return getAnswerFlag() ? 327 : 0;
}

// initGame has made the counter, so it needs no check here.
void UserData::setCurUndercityTickCount(int seconds) { undercityTickCount_->setCurTickCount(seconds); }
int UserData::getCurUndercityTickCount() const { return undercityTickCount_->getCurTickCount(); }

// ---- The offline prologue ----

void UserData::setSingleRoleData(u8 value1, u8 value2, u8 value3) {
    singleRoleData.reset(new std::array<u8, 3>{value1, value2, value3});
}

void UserData::singleDataRelease() {
    singleConfig.reset();
    singleRoleData.reset();
}

// ---- Fighting by itself ----

void UserData::autoFightActionStart(bool testHp) {
    // A second start changes nothing, not even testHp; stop first to begin with other settings.
    if (autoFightAI) return;
    autoFightAI = std::make_unique<AutoFight>();
    autoFightAI->setTestHp(testHp);
    // Both settings come from protectionAI, which must exist by now; initGame makes it.
    autoFightAI->setCanUseSkill(protectionAI->getCanUseSkill());
    autoFightAI->setSoulSkill(protectionAI->getFightFunction());
}

void UserData::autoFightActionStop(bool tellServer) {
    // The message goes out even if no fight was running; with false the fight ends only on this
    // side.
    if (tellServer) KXSenderHandler::stopAutoFight();
    autoFightAI.reset();
}

void UserData::pauseHook() {
    // The AI is kept with its settings, so that resumeHook can go on with the same one. Without an
    // automatic fight both do nothing.
    if (autoFightAI) autoFightAI->pauseAI();
}

void UserData::resumeHook() {
    if (autoFightAI) autoFightAI->resumeAI();
}

// ---- Team, tasks and functions ----

void UserData::setTeamInvite(u32 inviterId, const ServerText& question, u32 seconds, u32 kind) {
    // Not compared with those that wait: two from the same inviter make two entries.
    teamInvites.push_back({inviterId, question, kind});
    teamInviteTime = CoolDown::told(seconds);
    teamNoticeKind = kind;
}

TaskListNotifify* UserData::getTaskList(bool create) {
    // Without `create` the result is null until there is a list, so such callers must check.
    if (!taskList && create) taskList = Ref<TaskListNotifify>::adopt(new TaskListNotifify);
    return taskList.get();
}

EscortConfigListNotify* UserData::getEscortConfigList() {
    // Made on first demand, so unlike getTaskList this doesn't return null.
    if (!escortConfig) escortConfig = Ref<EscortConfigListNotify>::adopt(new EscortConfigListNotify);
    return escortConfig.get();
}

bool UserData::isPlotPlayed(int id) const { return contains(playedPlots, id); }
bool UserData::isGuidePlayed(int id) const { return contains(playedGuides, id); }

bool UserData::isFuncUnlocked(int id) const {
    const auto& functions = funcUnlockCache.headFuncs;
    // A head function counts as soon as it is listed, whereas a sub function must also be marked
    // as unlocked.
    return std::any_of(functions.begin(), functions.end(),
                       [id](const sHeadFuncInfo& function) { return function.id == id || hasUnlocked(function, id); });
}

bool UserData::isFriendUnlocked() const {
    const auto& functions = funcUnlockCache.headFuncs;
    return std::any_of(functions.begin(), functions.end(),
                       [](const sHeadFuncInfo& function) { return hasUnlocked(function, kFriendFunction); });
}
