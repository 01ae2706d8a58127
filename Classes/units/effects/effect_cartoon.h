#pragma once

#include <deque>
#include <vector>

#include "VarskMobileCom/Ui/base_ui/component.h"

class SimpleAnimat;

/// The kinds of EffectCartoon that the game asks for; effect_cartoon.cpp has all.
enum class Cartoon {
    Composed = 1,
    TaskAccepted = 2,
    TaskCompleted = 3,
    LevelUp = 4,
    RankUp = 10,
    Upgraded = 16,
    JoinedTeam = 17,
    LeftTeam = 18,
    RewardClaimed = 19,
    ComposedMany = 20,
    Glow = 21,
    BattleBegins = 23,
    Victory = 24,
    Defeat = 25,
    AutoFightOn = 26,
    AutoFightOff = 27,
};

/// Celebrates what the player has achieved, and announces what happens: short animations over the game. Most wait for
/// each other in a queue.
class EffectCartoon : public UIComponent {
  public:
    enum Placement { kCentre = 0, kUpper = 2, kOverTheHero = 255 };  // any other number is the last, too

    /// addEffect of the running game's player; nothing without a game.
    static void announce(Cartoon kind, Placement placement);

    static EffectCartoon* node();  // in the pool
    ~EffectCartoon() override;

    /// Unknown kinds do nothing. Of the placement only the low 8 bits count, and
    /// only for those that are queued. What can't be shown is passed over.
    void addEffect(int kind, int placement);

    /// Takes the front entry out of the queue, and with `playing` its animation. False when there is none.
    bool delData(bool playing);

    void update(float dt) override;

    // Only kept: nothing in the game calls these.
    /// Effects hang on this node from now on, null for the player itself. Not held: it outlives the player.
    void setCNode(engine::Node* carrier) { carrier_ = carrier; }
    /// A gain that rises or a loss that sinks; 0 shows nothing. Kind 1 is experience.
    void doNumEffect(int value, int kind);
    /// Whether an effect has its place in the queue: one level-up is enough, and all others clear the queue first.
    bool checkList(int kind);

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
    /// At once, outside the queue.
    void doTongYongGuangEffect(int kind, void (EffectCartoon::*atEnd)(engine::Node*));
    void checkPlay();
    void stopCurrent();
    void effectEnd(engine::Node* animation);
    void TongYongGuangeffectEnd(engine::Node* animation);
    void TongYongGuangeffectEnd_Tag2(engine::Node* animation);  // and the experience flies to its bar

    std::deque<EffectCartoonData> queue_;  // the front one is playing
    engine::Ref<SimpleAnimat> current_;
    std::vector<engine::Ref<SimpleAnimat>> others_;  // that play outside the queue
    engine::Node* carrier_ = nullptr;
};
