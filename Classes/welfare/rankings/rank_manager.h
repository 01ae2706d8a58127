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
    struct Choice {
        std::size_t title, child;  // as the column counts them
        int filterType;
    };

    RankManager() = default;
    void loadData();
    void onListChosen();
    void showHeadings() const;
    /// The filter that the chosen list begins with, 0 for none. It checks its button.
    [[nodiscard]] u8 getMinType() const;
    void checkFilter(int weaponType) const;
    void seachRankInfo(int filterType);
    void keepShown();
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
    int filterType_ = 0;  // the chosen one
    std::optional<Choice> shown_;
    Ranking ranking_;
    int currentPage_ = 1;
};
