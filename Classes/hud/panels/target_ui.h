#pragma once

#include <string>

#include "Classes/hud/panels/hud_panel.h"
#include "kxtek/base/int_types.h"

namespace engine {
class ProgressTimer;
}  // namespace engine
class Unit;
class UnitSprite;

/// The portrait of what the hero aims at: an NPC, something to gather, a player or a monster. It holds the unit.
class TargetUI : public HudPanel {
  public:
    /// In the pool; null for units that have no portrait, and without the layout.
    static TargetUI* setTarget(Unit* unit);
    ~TargetUI() override;

    /// The middle of its lower edge, in its layout.
    [[nodiscard]] engine::Point getTargetUIPosition() const;

    void update(float dt) override;

  private:
    struct Look;
    explicit TargetUI(Unit* unit);
    bool build(const Look& look);
    [[nodiscard]] std::string getAllHP() const;  // as the bar shows it

    const engine::Ref<Unit> target_;
    UnitSprite* const fighter_;               // the target, if it has HP
    engine::ProgressTimer* hpBar_ = nullptr;  // in the layout; null without its picture
    u16 lastLevel_;
    s64 lastHp_ = -1;
    s64 lastMaxHp_ = -1;
};
