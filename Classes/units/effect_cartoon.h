#pragma once

#include <deque>
#include <vector>

#include "VarskMobileCom/Ui/base_ui/component.h"

class SimpleAnimat;

/// Celebrates what the player has achieved, and announces what happens: short animations over the game. Most wait for
/// each other in a queue.
class EffectCartoon : public UIComponent {
  public:
    enum Placement { kCentre = 0, kUpper = 2 };  // any other: over the hero

    static EffectCartoon* node();  // in the pool
    ~EffectCartoon() override;

    /// The kinds stand in effect_cartoon.cpp; unknown ones do nothing. Of the placement only the low 8 bits count, and
    /// only for those that are queued. What can't be shown is passed over.
    void addEffect(int kind, int placement);
    /// Effects hang on this node from now on, null for the player itself. Not held: it outlives the player.
    void setCNode(engine::Node* carrier) { carrier_ = carrier; }
    /// A gain that rises or a loss that sinks; 0 shows nothing. Kind 1 is experience.
    void doNumEffect(int value, int kind);

    /// Whether an effect has its place in the queue: one level-up is enough, and all others clear the queue first.
    bool checkList(int kind);
    /// Takes the front entry out of the queue, and with `playing` its animation. False when there is none.
    bool delData(bool playing);

    void update(float dt) override;

  private:
    struct EffectCartoonData {
        int kind;
        u8 placement;
    };
    struct Place {
        engine::Node* parent;  // null: nowhere
        engine::Point position;
        int zOrder = 0;
        int tag = kNoTag;
    };

    EffectCartoon();
    [[nodiscard]] Place placeFor(u8 placement);
    [[nodiscard]] SimpleAnimat* show(int kind, const Place& place);
    void playNow(int kind, void (EffectCartoon::*atEnd)(engine::Node*));
    void checkPlay();
    void stopCurrent();
    void effectEnd(engine::Node* animation);
    void glowEnd(engine::Node* animation);
    void glowEndWithExperience(engine::Node* animation);

    std::deque<EffectCartoonData> queue_;  // the front one is playing
    engine::Ref<SimpleAnimat> current_;
    std::vector<engine::Ref<SimpleAnimat>> others_;  // that play outside the queue
    engine::Node* carrier_ = nullptr;
};
