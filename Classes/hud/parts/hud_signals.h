#pragma once

#include <array>
#include <string>

#include "Classes/hud/parts/hud_nodes.h"
#include "Classes/store/cool_down.h"

namespace engine {
class Label;
}

/// What shows for a while in the middle of the screen: money won, kills in a row, the seconds to a guild battle, the
/// fire of revenge and the glow of a buff.
class HudSignals : public HudPart {
  public:
    using HudPart::HudPart;

    // Each for two seconds, in place of the former one.
    void showGetGold(u32 amount);
    void createMultiChopMoneyPanel(u32 count);

    void startLegionBattleReadyTime(int seconds);
    /// A count of 0 hides it.
    void updateAvengeFirePanel(int count, const std::array<int, 3>& values);
    void showAvengeFire();  // as the store has it
    void getRandomBuffEffect();

  private:
    struct Banner {
        engine::Sprite* board;
        engine::Sprite* icon;
    };

    /// Empty but for its icon, which is yet to be placed.
    Banner addBanner(engine::Ref<engine::Node>& shown, const engine::Point& place, int tag);
    void legionBattleReadyTick(float dt);
    void createAvengeFirePanel();

    engine::Ref<engine::Node> getGoldPanel_;
    engine::Ref<engine::Node> multiChopPanel_;

    // Made when they are first needed.
    engine::Node* battleReadyNode_ = nullptr;
    engine::DigitLabel* battleReadyLabel_ = nullptr;
    CoolDown battleReadyTime_;

    engine::Node* avengeFirePanel_ = nullptr;
    engine::DigitLabel* avengeFireCount_ = nullptr;
    std::array<engine::Label*, 3> avengeFireTexts_{};
};
