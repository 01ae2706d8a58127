#pragma once

#include <optional>

#include "Classes/ui/kit/panel.h"
#include "Classes/ui/list/scroll_page_view.h"
#include "Classes/welfare/rankings/rank_title_column.h"

/// The server's rankings of players. A list comes whole, and is paged here.
class RankManager : public Panel, private ScrollPageListener {
  public:
    static RankManager* node() { return initPanel(new RankManager); }
    ~RankManager() override;

    bool init() override;

  private:
    RankManager() = default;
    void loadData();
    void onListChosen();
    /// The filter that the chosen list begins with, 0 for none. It checks its button.
    [[nodiscard]] u8 getMinType() const;
    void seachRankInfo(int filterType);
    void onRanking(NetDataPackage* package);
    void bindRankList(Widget view, int page);
    void fillRow(Widget row, const sRankInfo& entry);
    void choosePlayer(Widget row, const sRankInfo& entry);
    void createMenuTop(u32 roleId, const std::string& name, const engine::Point& at) const;
    [[nodiscard]] int pageCount() const;
    void OnPageEvent(ScrollPageView*, std::string event) override;
    void UpdateUIState() override {}

    std::optional<RankTitleColumn> titles_;  // there once the layout is
    engine::Ref<ScrollPageView> pageView_;
    Ranking ranking_;
    int currentPage_ = 1;
};
