#pragma once

#include "Classes/units/unit_listeners.h"
#include "engine/nodes/node.h"

class UnitSprite;

/// The icons of a unit's buffs, side by side from its origin. While it is on the stage it is the unit's buff listener.
class BuffRow : public engine::Node, public BufferListner {
  public:
    static BuffRow* node(UnitSprite* unit);  // in the pool; it holds the unit
    ~BuffRow() override;

    void initBuffer(std::span<State* const> states) override;
    void addBuffer(State* state) override;
    void removeBuffer(u64 stateId) override;

    void onEnter() override;
    void onExit() override;

  private:
    explicit BuffRow(UnitSprite* unit);
    void closeUp();

    engine::Ref<UnitSprite> unit_;
};
