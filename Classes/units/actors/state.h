#pragma once

#include <optional>
#include <string>

#include "Classes/store/cool_down.h"
#include "Classes/units/unit.h"

/// A buff or a debuff on a unit, and its effect there. Its unit id is that of this one state.
class State : public Unit {
  public:
    static State* initState();  // in the pool

    void setShow(u16 sound, u16 effect);
    void createShow(Unit* owner, AddSpriteListener* listener);
    /// Takes over what changes when the server sends a state again.
    void renew(const State& newer);

    u32 kindId = 0;
    u16 level = 0;
    std::string name;
    u16 iconId = 0;                 // 0: no icon
    s16 avatarId = 0;               // above 0: the monster that the unit turns into
    std::optional<CoolDown> clock;  // of what the server times; without, its time passes with the frames
    float remaining = 0;            // seconds
    float total = 0;
    bool permanent = false;
    bool positive = false;
    u32 stackCount = 0;

  private:
    u16 sound_ = 0;
    u16 effect_ = 0;
};
