#pragma once

#include <string>

#include "VarskMobileCom/Ui/ui_edit/touch_listener.h"
#include "kxtek/base/int_types.h"
#include "kxtek/ui/node.h"

namespace engine {
class ProgressTimer;
}  // namespace engine
class Unit;
class UnitSprite;

/// The portrait of what the hero aims at: an NPC, something to gather, a player or a monster. It holds the unit.
class TargetUI : public KXNode, public UIEditTouchListener {
  public:
    /// In the pool; null for units that have no portrait, and without the layout.
    static TargetUI* setTarget(Unit* unit);
    ~TargetUI() override;

    /// The middle of its lower edge, in its layout.
    [[nodiscard]] engine::Point getTargetUIPosition() const;

    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;
    using UIEditTouchListener::onTouchInUE;
    void update(float dt) override;

  private:
    struct Look;
    explicit TargetUI(Unit* unit);
    bool build(const Look& look);

    const engine::Ref<Unit> target_;
    UnitSprite* const fighter_;  // the target, if it has HP
    // Its own nodes.
    TopUIEditNode* surface_ = nullptr;
    engine::ProgressTimer* hpBar_ = nullptr;  // null without its picture
    s64 lastHp_ = -1;
    s64 lastMaxHp_ = -1;
};
