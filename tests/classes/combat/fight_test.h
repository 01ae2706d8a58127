/*
 * Gives combat tests a hero with 50 MP and ready-made quick skills, and counts request codes in
 * the text of what was sent.
 */
#pragma once

#include "Classes/combat/auto_fight.h"
#include "Classes/store/skill_fast.h"
#include "Classes/units/hero/follow_target.h"
#include "tests/classes/world/world_test.h"

/// A hero whose quick slots the test fills.
class FightTest : public WorldTest {
  protected:
    FightTest() {
        world().firstPacket = false;
        hero().setMP(50);
    }

    // The returned pointer is borrowed: the local reference ends with the call, so the skill lives
    // on only while the hero's slot holds it.
    static SkillFast* learn(unsigned slot, u32 id, u8 targetType = SkillFast::kAtEnemy, u8 range = 3) {
        const auto skill = engine::Ref<SkillFast>::adopt(new SkillFast);
        skill->id = id;
        skill->show.icon = 1;
        skill->setAvailable(true);
        skill->castable = 1;
        skill->targetType = targetType;
        skill->targetRange = range;
        skill->display.castType = 1;
        skill->display.coolDownTime = 10;
        hero().changeFast(skill, slot);
        return skill.get();
    }
    // Searches on one character after each hit, so overlaps count: "11" is in "111" twice.
    static int countOf(const std::string& requests, const std::string& code) {
        int count = 0;
        for (auto at = requests.find(code); at != std::string::npos; at = requests.find(code, at + 1)) ++count;
        return count;
    }
};
