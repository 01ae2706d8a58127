#pragma once

class GameWorld;
class SkillFast;

/// The player presses one of the hero's skills: it takes the place of his last blow, but not of what he is casting.
/// While he hunts, one that isn't ready waits for its turn.
void pressSkill(GameWorld& world, SkillFast& skill);
