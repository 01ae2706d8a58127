#pragma once

#include <deque>
#include <map>

#include "Classes/script/prologue/single_monster.h"
#include "Classes/script/prologue/single_steps.h"

/// A kind of monster. Ranges are tiles.
struct SingleMonsterData {
    std::string name;
    u8 level = 0;
    u16 ani = 0;  // its model
    s16 speed = 0;
    u32 hp = 0;
    u32 mp = 0;
    s16 pr = 0;   // how far it patrols,
    s16 ar = 0;   // notices the hero,
    s16 atr = 0;  // and strikes
    bool boss = false;
    SingleAttackAttribute attack;
    std::vector<int> skillIds;
};

/// A kind of timed state. Times are seconds.
struct SingleStateData {
    u32 stateId = 0;
    u16 stateIcon = 0;
    float stateTime = 0;
    bool harmful = false;
    bool permanent = false;
    s16 avatarid = 0;
    u16 sound = 0;
    u16 stateAnimi = 0;
    float diff = 0;  // between its ticks
    bool onHero = false;
};

/// What "res://singleMap.ini" says of the prologue, and the monsters that were made of it.
class SingleData {
  public:
    static constexpr int kTextTable = 10;

    void initData();                                               // reads the states
    [[nodiscard]] SingleStateData getStateData(int number) const;  // all zero for one that it lacks

    const SingleMonsterData& newSingleMonsterData(int id);  // read once
    [[nodiscard]] static MonsterSkill getMonsterSkill(int id);

    /// Puts a monster on the running world's map, at these pixels. Null without a world.
    SingleMonster* single_addMonster(int serial, int configId, int x, int y, int dir);

    /// From 1, in the order of their making. Null for another number, and for one that has left the map.
    [[nodiscard]] SingleMonster* getSingleMonster(int number) const;

    std::deque<SingleCartoonData> steps;  // screens point at them

    // Only kept: nothing in the game calls these.
    void createSoulSkill() {}
    void addSingleMonster();                                           // all of the list of placements
    void addSingleNpe() {}                                             // that list has no NPCs
    [[nodiscard]] std::vector<SingleMonster*> getMonsterList() const;  // those on the map

  private:
    SingleMonster* placeMonster(int serial, int configId, int x, int y, int dir);
    static SingleMonster* newMonster(GameWorld& world, const SingleMonsterData& record, u32 serial);

    std::map<int, SingleStateData> states_;
    std::map<int, SingleMonsterData> monsterRecords_;
    std::vector<engine::Ref<SingleMonster>> monsters_;
};
