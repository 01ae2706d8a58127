#pragma once

#include <functional>
#include <vector>

#include "Classes/ui/kit/timer.h"
#include "Classes/ui/kit/widget.h"
#include "Classes/welfare/rankings/rank_records.h"

/// The tree of lists at the left of the rankings: the titles slide apart for the sub-titles of the one that is open.
class RankTitleColumn {
  public:
    /// Builds it with the first sub-title of the first title chosen. `onChoice` hears of each other choice. The widgets
    /// outlive the column.
    RankTitleColumn(Widget ui, std::vector<sRankTitle> titles, std::function<void()> onChoice);

    /// Without telling `onChoice`.
    void choose(std::size_t titleIndex, std::size_t childIndex);

    // Places in the tree, from 0.
    static constexpr std::size_t kNoChild = -1;
    [[nodiscard]] std::size_t titleIndex() const { return titleIndex_; }
    [[nodiscard]] std::size_t childIndex() const { return childIndex_; }
    // What stands there; null when the tree has nothing.
    [[nodiscard]] const sRankTitle* title() const;
    [[nodiscard]] const sRankTitleChild* child() const;

  private:
    void loadTitle();
    void onTitleTouched(std::size_t index);
    void finishShow();
    void placeTitles(float seconds);
    float bindChild();

    const Widget ui_;
    const std::vector<sRankTitle> titles_;
    const std::function<void()> onChoice_;
    std::vector<Widget> buttons_;
    std::size_t titleIndex_ = 0;
    std::size_t childIndex_ = 0;
    bool titleOpen_ = true;
    bool requestAfterMove_ = false;
    Timer move_;
};
