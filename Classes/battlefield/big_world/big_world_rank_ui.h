#pragma once

#include <optional>
#include <vector>

#include "Classes/net/records/battlefield/big_world_rank_items.h"
#include "Classes/ui/kit/steady_panel.h"
#include "Classes/ui/list/scroll_page_view.h"

/// Who has most merit in the big world: of all time, and in this battle. A pull at the top asks anew.
class BigWorldRankUI : public SteadyPanel, private ScrollPageListener {
  public:
    static BigWorldRankUI* node() { return initPanel(new BigWorldRankUI); }
    ~BigWorldRankUI() override;

    bool init() override;

  private:
    enum RankKind { kTotal = 1, kCurrent = 2 };

    void OnPageEvent(ScrollPageView*, std::string event) override;
    void UpdateUIState() override {}

    void showTab(RankKind kind);
    void askForRanking();
    void keepShown();
    void markShown() const;
    void onRanking(RankKind kind, NetDataPackage* package);
    void setItemInfo(const std::vector<RewardItems>& rewards) const;  // the prizes
    void setInfo();                                                   // the rows

    engine::Ref<ScrollPageView> pages_;
    RankKind kind_ = kTotal;  // the chosen one
    std::optional<RankKind> shown_;
    std::vector<bigworldrankitems> rows_;
    bool pulled_ = false;             // the next rows slide in
    std::optional<s64> refreshedAt_;  // by a pull, in milliseconds of the steady clock
};
