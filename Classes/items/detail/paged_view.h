#pragma once

#include "Classes/items/detail/detail_rules.h"
#include "Classes/ui/kit/widget.h"

namespace itemDetail {

/// The form of the detail that has pages side by side and a grid of buttons. The layout outlives it.
class PagedView {
  public:
    explicit PagedView(Widget layout = {}) : ui_(layout) {}

    void turnTo(int page);  // from 0
    void updatePage();

    // Only kept: nothing in the game calls these.
    [[nodiscard]] int getPageIndex() const { return pageIndex_; }  // -1 for a pane without pages
    /// Fills a canvas with the item; answers the height that it takes there.
    float createContent(Widget parent, const YQPropItemDetailInfoReponse& record) const;
    /// The first page tells of the piece's suit.
    void createSuit(const YQPropItemDetailInfoReponse& record, int height) const;
    /// The buttons of a context in two columns, from `y` down; answers where the next row would stand.
    int createMenu(Widget parent, int y, int context, const Subject& subject);
    [[nodiscard]] Widget getButtonWithIndex(int index) const;  // of those that createMenu has made in "tz1"

  private:
    [[nodiscard]] Widget addMenuButton(Widget parent, int action, Availability state);

    Widget ui_;
    int pageIndex_ = 0;
    int menuCount_ = 0;
};

}  // namespace itemDetail
