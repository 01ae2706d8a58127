#pragma once

#include <array>
#include <optional>
#include <vector>

#include "Classes/net/records/awards/reward_items.h"
#include "Classes/ui/kit/steady_panel.h"
#include "Classes/ui/kit/timer.h"

class Card;

/// The chests of a cleared floor, as a game of cards: a row of silver ones with a free pick, then a row of gold ones
/// with a pick for diamonds. It takes their contents out of the world's TowerRewards.
class LingLongReward : public SteadyPanel, public OneOfAKind<LingLongReward> {
  public:
    /// The open one, if there is one. Null while no game runs.
    static LingLongReward* node() { return getInstance() ? getInstance() : initPanel(new LingLongReward); }

    bool init() override;

  private:
    enum Stage : std::size_t { kSilver, kGold, kFinished };  // the row in play
    struct Row {
        std::vector<RewardItems> rewards;
        std::vector<engine::Ref<Card>> cards;  // one for each
    };

    LingLongReward();
    ~LingLongReward() override;
    [[nodiscard]] Widget canvas(Stage row, std::size_t place) const;
    void showRowOpenCard();
    void coverAll();
    void touchCard(Stage row, std::size_t place);
    void pick(std::size_t place);
    void givePickBack();
    void showPicksLeft(int picks) const;
    void readPrize(NetDataPackage* package);
    void showChoose(const RewardItems& prize);
    void showOther(std::size_t picked);
    void showLine();

    std::array<Row, 2> rows_;
    Stage stage_ = kSilver;
    bool ofWarGod_ = false;
    bool takesTouches_ = false;
    std::optional<std::size_t> pickedIndex_;  // until the server has answered
    Timer nextStep_;
};
