/*
 * Turns list pages that are fetched on demand. A swipe or a fetch sends a request; the answer's
 * handler takes the list from listToFill, fills it, and then calls turnTo. That order matters,
 * because turnTo overwrites the page and the turning flag by which listToFill chooses the view and
 * the scroll position.
 */
#include "Classes/ui/kit/pager.h"

#include <algorithm>
#include <tuple>
#include <utility>

#include "kxtek/layout/scroll_pan.h"

Pager::Pager() = default;

Pager::~Pager() {
    if (view_) view_->SetPageListener(nullptr);
}

void Pager::attach(Widget pane, Requests& requests, u16 reply, std::function<void(int)> send) {
    attach(pane, std::move(send));
    requests_ = &requests;
    reply_ = reply;
}

void Pager::attach(Widget pane, std::function<void(int)> showPage) {
    view_ = ScrollPageView::create(pane.scrollVertically().as<UIEScrollPan>());
    if (view_) view_->SetPageListener(this);
    send_ = std::move(showPage);
}

Widget Pager::list() const { return view_ ? view_->getCurrencyPageView() : nullptr; }

void Pager::fetch(int page) { fetch(page, /*staysScrolled=*/false); }

void Pager::refresh() { fetch(std::max(page_, 1), /*staysScrolled=*/true); }

void Pager::fetch(int page, bool staysScrolled) {
    // A new fetch ends an unfinished turn, so its answer fills the current view.
    if (turning_) giveBack();
    const std::pair before(fetched_, staysScrolled_);
    fetched_ = page;
    staysScrolled_ = staysScrolled;
    if (!askFor(page)) std::tie(fetched_, staysScrolled_) = before;  // that answer is still to come
}

bool Pager::askFor(int page) {
    if (!send_) return false;
    // Without a request queue the page counts as asked for at once.
    if (!requests_) return send_(page), true;
    return requests_->request(
        reply_, [&] { send_(page); }, [this] { giveBack(); });
}

void Pager::OnPageEvent(ScrollPageView*, std::string event) {
    turning_ = true;
    fetched_ = 0;
    if (!askFor(event == "PageUp" ? page_ - 1 : page_ + 1)) giveBack();
}

void Pager::giveBack() {
    turning_ = staysScrolled_ = false;
    if (view_) view_->giveBack();
}

Widget Pager::listToFill(int page) {
    if (!view_) return {};
    UIScrollNodeExt* const list = turning_ ? view_->getNextPageView() : view_->getCurrencyPageView();
    list->resetPageButton();
    // Only a refresh of the page already shown keeps its scroll position; the wish is used up
    // either way.
    const bool stays = std::exchange(staysScrolled_, false) && !turning_ && page == page_;
    return stays ? Widget(list) : Widget(list).scrollTo(0, 0);
}

void Pager::turnTo(int page, int pageCount) {
    const bool forward = page > std::exchange(page_, page);
    pageCount_ = pageCount;
    fetched_ = 0;
    if (!view_) return;
    // Slides only after a swipe: from page 2 to 3 forward, from 3 to 2 back.
    if (std::exchange(turning_, false)) sliding_ = view_->NextPage(forward);
    view_->SetScrollDirection(page > 1, page < pageCount);
}
