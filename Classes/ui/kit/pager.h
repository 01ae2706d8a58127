#pragma once

#include <functional>

#include "Classes/ui/kit/requests.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/list/scroll_page_view.h"

/// A list that the server sends page by page, counted from 1. A pull past an end asks for the page beyond; when that is
/// refused, empty or lost the player has the list back. When a page that was there has become empty, it shows the one
/// before.
///
///     pages_.attach(ui["list"], requests, kRankPage, [](int page) { KXSenderHandler::rankList(page); });
///     pages_.fetch(1);
///     ... with the reply: pages_.show(reply.page, reply.pageCount, ui["row"], reply.entries, fillRow);
class Pager final : private ScrollPageListener {
  public:
    Pager();
    ~Pager();

    /// The pane is the pager's from now on. The requests outlive it.
    void attach(Widget pane, Requests& requests, u16 reply, std::function<void(int page)> send);
    /// For a list that is held whole: `showPage` calls show() at once.
    void attach(Widget pane, std::function<void(int page)> showPage);
    /// Asks for a page that is then simply there, from its top on, as after a change of the filter.
    void fetch(int page);
    /// Asks for the page that shows anew, or for the first one. The list stays scrolled as it was.
    void refresh();
    /// A page has come. The arguments after the numbers are those of fillRows.
    template <class Entries, class Fill>
    std::vector<Widget> show(int page, int pageCount, Widget pattern, const Entries& entries, Fill fill,
                             const Grid& grid = {}) {
        if (turning_ && std::empty(entries)) return giveBack(), std::vector<Widget>();
        if (std::empty(entries) && isBeyondFirst()) return fetch(fetched_ - 1), std::vector<Widget>();
        std::vector<Widget> rows = fillRows(listToFill(page), pattern, entries, fill, grid);
        turnTo(page, pageCount);
        return rows;
    }
    /// For a pull that something else than the reply has ended.
    void giveBack();

    /// Whether a page after the first was fetched last. A pull past an end isn't meant.
    [[nodiscard]] bool isBeyondFirst() const { return !turning_ && fetched_ > 1; }
    [[nodiscard]] int page() const { return page_; }  // 0 before the first one
    [[nodiscard]] int pageCount() const { return pageCount_; }
    /// From a pull until its page has slid into place, or the list was given back.
    [[nodiscard]] bool isTurning() const { return turning_ || sliding_; }
    [[nodiscard]] Widget list() const;  // with the rows that show
    [[nodiscard]] ScrollPageView* view() const { return view_.get(); }

  private:
    void OnPageEvent(ScrollPageView*, std::string event) override;
    void UpdateUIState() override { sliding_ = false; }
    bool askFor(int page);
    void fetch(int page, bool staysScrolled);
    Widget listToFill(int page);
    void turnTo(int page, int pageCount);

    engine::Ref<ScrollPageView> view_;
    Requests* requests_ = nullptr;
    std::function<void(int)> send_;
    u16 reply_ = 0;
    int page_ = 0;
    int pageCount_ = 0;
    int fetched_ = 0;       // until it has come
    bool turning_ = false;  // the list is held for a page
    bool sliding_ = false;
    bool staysScrolled_ = false;  // when the page comes that was asked for last
};
