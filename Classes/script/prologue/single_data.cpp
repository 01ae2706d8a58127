/*
 * Reads states, monster kinds and skills from numbered settings, and turns placements into
 * monsters on the map. States are loaded together by initData(), monster kinds on first use and
 * then kept, and skills anew for each monster. Both ways of placing a monster meet in
 * placeMonster(), which builds it from its record, adds it to the world, gives it a home and
 * appends it to a list. The list is never shortened here, so a monster keeps its number after it
 * has left the map.
 */
#include "Classes/script/prologue/single_data.h"

#include "Classes/script/prologue/single_settings.h"
#include "Classes/settings/text_parse.h"
#include "Classes/store/entity_id.h"
#include "Classes/ui/helper/running.h"
#include "Classes/units/figures/monster_sprite.h"
#include "Classes/world/game_world.h"
#include "kxtek/base/strings.h"

namespace {

constexpr u64 kFirstMonsterNumber = 1000;
constexpr int kBossCorpseSeconds = 9999;
constexpr int kCommonKind = 1;
constexpr int kBossKind = 3;

// The text "3,15" gives 3 and 15; an empty one gives an empty list without being split.
std::vector<int> numbersIn(const std::string& list) {
    std::vector<int> numbers;
    if (list.empty()) return numbers;
    for (const std::string& part : stringSplit(list, ",")) numbers.push_back(stringToInt2(part));
    return numbers;
}

SingleMonsterData readMonsterKind(int id) {
    const SingleSettings kind("monster_", id);
    // The cast to 16 bits is unchecked, so the settings read through it have to stay within -32768
    // to 32767.
    const auto narrow = [&kind](const char* key) { return static_cast<s16>(kind.whole(key)); };
    // The settings hold only a number for the name; the words come from the text table.
    return {.name = TextParse::getString(SingleData::kTextTable, kind.whole("name")),
            .level = static_cast<u8>(kind.natural("lv")),
            .ani = static_cast<u16>(kind.natural("ani")),
            .speed = narrow("speed"),
            .hp = kind.natural("hp"),
            .mp = kind.natural("mp"),
            .pr = narrow("pr"),
            .ar = narrow("ar"),
            .atr = narrow("atr"),
            .boss = kind.flag("boss"),
            .attack = {narrow("amin"), narrow("amax"), narrow("magMinDmg"), narrow("magMaxDmg"), narrow("phyCrit"),
                       narrow("magCrit"), narrow("phyDefense"), narrow("magDefense")},
            .skillIds = numbersIn(kind.text("skill"))};
}

}  // namespace

void SingleData::initData() {
    const int count = SingleSettings("singleMap").whole("stateNum");
    for (int number = 1; number <= count; ++number) {
        const SingleSettings state("state_", number);
        // The map's key is the running number of the section, not stateId, and getStateData() has
        // to be asked with that number. A stateTime of 0 makes the state permanent, and an
        // isPositive of 0 makes it harmful.
        states_[number] = {.stateId = state.natural("stateId"),
                           .stateIcon = static_cast<u16>(state.natural("stateIcon")),
                           .stateTime = state.real("stateTime"),
                           .harmful = state.real("isPositive") == 0,
                           .permanent = state.real("stateTime") == 0,
                           .avatarid = static_cast<s16>(state.whole("avatarid")),
                           .sound = static_cast<u16>(state.natural("sound")),
                           .stateAnimi = static_cast<u16>(state.natural("stateAnimi")),
                           .diff = state.real("diff"),
                           .onHero = state.whole("type") == 1};
    }
}

SingleStateData SingleData::getStateData(int number) const {
    const auto found = states_.find(number);
    // Looking up with find() keeps a question about an unknown number from adding an entry.
    return found == states_.end() ? SingleStateData{} : found->second;
}

const SingleMonsterData& SingleData::newSingleMonsterData(int id) {
    const auto known = monsterRecords_.find(id);
    // The record is read in full before the map gets its entry. References into a std::map survive
    // later insertions, so one returned here stays good while other kinds are added.
    return known != monsterRecords_.end() ? known->second : monsterRecords_[id] = readMonsterKind(id);
}

MonsterSkill SingleData::getMonsterSkill(int id) {
    const SingleSettings skill("skill_", id);
    return {.id = id,
            .min = skill.whole("min"),
            .max = skill.whole("max"),
            .range = skill.whole("range"),
            .cdMaxTime = skill.real("cdMaxTime"),
            .chargeTime = skill.whole("chargeTime"),
            .anim = static_cast<u16>(skill.whole("anim")),
            .targetAnim = static_cast<u16>(skill.whole("targetAnim")),
            .sound = static_cast<u16>(skill.whole("sound")),
            .mp = skill.natural("mp"),
            .cast = static_cast<u8>(skill.whole("cast"))};
}

SingleMonster* SingleData::newMonster(GameWorld& world, const SingleMonsterData& record, u32 serial) {
    SingleMonster* const monster = SingleMonster::initSingleMonster(world);
    // Serial 7 gives the number 1007, joined with the bits of the type. Two monsters of the same
    // type therefore need different serials, or they would share an id.
    monster->setUId(EntityId::createFromType(record.boss ? EntityId::kBoss : EntityId::kMonster) |
                    (kFirstMonsterNumber + serial));
    monster->setUnitName(record.name);
    monster->getMonsterSprite()->setShow(record.ani, /*pinned=*/false, 100);
    monster->moveData.setSpeed(record.speed);
    monster->setUnitWType(record.boss ? kBossKind : kCommonKind);
    monster->setLevel(record.level);
    monster->setHP(record.hp);
    monster->setMaxHP(record.hp);
    monster->setMP(record.mp);
    monster->setMaxMP(record.mp);
    monster->patrolRange = record.pr;
    monster->aggroRange = record.ar;
    monster->setAttackRange(record.atr);
    monster->attributes = record.attack;
    // Set before initData(), which fills in the usual time only where it is still 0.
    if (record.boss) monster->setDeathTimeMax(kBossCorpseSeconds);
    // Each monster gets its own copies, because the time since the last use is counted inside the
    // skill.
    for (const int id : record.skillIds) monster->addSkill(getMonsterSkill(id));
    monster->setVisible(true);
    world.addSp(monster, /*listed=*/true, Unit::kUnitLayer);
    return monster;
}

SingleMonster* SingleData::placeMonster(int serial, int configId, int x, int y, int dir) {
    GameWorld* const world = running::world();
    if (!world) return nullptr;
    SingleMonster* const monster = newMonster(*world, newSingleMonsterData(configId), static_cast<u32>(serial));
    // The monster has been in the hidden state until now; this puts it in its place, makes that
    // its home and sets it to kPresent.
    monster->initData(x, y, dir);
    monsters_.emplace_back(monster);
    return monster;
}

SingleMonster* SingleData::single_addMonster(int serial, int configId, int x, int y, int dir) {
    SingleMonster* const monster = placeMonster(serial, configId, x, y, dir);
    // Monsters from the list of placements skip this and start with moving switched off.
    if (monster) monster->setCanMove(true);
    return monster;
}

void SingleData::addSingleMonster() {
    const SingleSettings placements("map_set1");
    for (int number = 1, count = placements.whole("monsterCount"); number <= count; ++number) {
        const std::vector<int> values = numbersIn(placements.text("monsterID_" + std::to_string(number)));
        // The five numbers are serial, kind, x, y and direction: "4,12,640,320,2" makes kind 12
        // with serial 4 at pixel 640, 320, facing 2. An entry with any other count of numbers is
        // passed over.
        if (values.size() == 5) placeMonster(values[0], values[1], values[2], values[3], values[4]);
    }
}

SingleMonster* SingleData::getSingleMonster(int number) const {
    // With three monsters the numbers 1 to 3 lead to the indices 0 to 2, while 0, 4 and negative
    // numbers give null.
    if (number < 1 || number > std::ssize(monsters_)) return nullptr;
    SingleMonster* const monster = monsters_[static_cast<std::size_t>(number) - 1].get();
    return monster->getParent() ? monster : nullptr;
}

std::vector<SingleMonster*> SingleData::getMonsterList() const {
    std::vector<SingleMonster*> present;
    for (const auto& monster : monsters_)
        if (monster->getParent()) present.push_back(monster.get());
    return present;
}
