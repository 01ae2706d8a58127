/*
 * Pages through a long list while holding only a window of its pages. startPage_ is the window's
 * first page, globalPageIndex_ the shown one, and the base list's own page index is their
 * difference. Paging inside the window is done by the base list at once; paging past an edge sends
 * a request and leaves the shown page alone until onRequestSuccess places it. initPageBufferList
 * comes first, as page and window sizes go into the index sums.
 */
#include "Classes/ui/list/ui_buffer_list.h"

#include <algorithm>

UIBufferList* UIBufferList::node() { return engine::autoreleased(new UIBufferList); }

void UIBufferList::initPageBufferList(const engine::Size& size, int lineHeight, int pageMax, int bufPageSize,
                                      PageRequest* request) {
    initListWithPageMode(size, lineHeight);
    globalPageMax_ = pageMax;
    bufPageSize_ = std::max(1, bufPageSize);
    request_ = request;
}

// Callers check request_ for null. way_ is set before the request, so that an owner who answers
// inside requestPage finds it.
void UIBufferList::ask(Way way, int startPage) {
    way_ = way;
    request_->requestPage(getSizeInPage(), bufPageSize_, startPage);
}

void UIBufferList::reload() {
    // With windows of 3 pages, an emptied one that began at page 6 asks from page 3; at page 0
    // there is nothing before it, so page 0 is asked for again.
    const bool goesBack = getListLenInBufPage() == 0 && startPage_ > 0;
    if (request_) ask(Way::None, goesBack ? startPage_ - bufPageSize_ : startPage_);
}

void UIBufferList::onRequestSuccess(int count, int startPage, int pageMax, bool reset) {
    globalPageMax_ = pageMax;
    if (reset || count <= 0) {
        globalPageIndex_ = startPage;
    } else {
        // 25 items at 10 a page from page 6 on end on page 6 + 24 / 10 = 8. Going back lands on
        // that last page, going forward on the first.
        const int last = startPage + (count - 1) / getSizeInPage();
        const Way way = std::exchange(way_, Way::None);
        if (way == Way::Back)
            globalPageIndex_ = last;
        else if (way == Way::Forward)
            globalPageIndex_ = startPage;
        else
            globalPageIndex_ = std::clamp(globalPageIndex_, startPage, last);
    }
    // Rounds down to a whole window: page 7 with windows of 3 gives 7 / 3 * 3 = 6, and the base
    // list shows its page 7 - 6 = 1.
    startPage_ = globalPageIndex_ / bufPageSize_ * bufPageSize_;
    setPageIndex(globalPageIndex_ - startPage_);
}

// ---- Pages ----

bool UIBufferList::nextPage(bool select) {
    // The last page to turn to is the window's or the whole list's, whichever comes first: from 6,
    // with 3 pages held and 8 in all, it is min(9, 8) - 1 = 7.
    if (globalPageIndex_ < std::min(startPage_ + bufPageSize_, globalPageMax_) - 1)
        return UIBaseList::nextPage(/*select=*/false) && turned(select);
    if (request_ && startPage_ + bufPageSize_ < globalPageMax_) ask(Way::Forward, startPage_ + bufPageSize_);
    return false;
}

bool UIBufferList::prePage(bool select) {
    if (startPage_ < globalPageIndex_) return UIBaseList::prePage(/*select=*/false) && turned(select);
    if (request_ && startPage_ > 0) ask(Way::Back, startPage_ - bufPageSize_);
    return false;
}

// Runs after the base list has turned, as it reads the new page from there. The base is told not
// to select, because setSelect here takes an index over the whole list: page 7 at 10 items a page
// gives 70.
bool UIBufferList::turned(bool select) {
    globalPageIndex_ = startPage_ + UIBaseList::getPageIndex();
    if (select) setSelect(globalPageIndex_ * getSizeInPage(), /*clamp=*/false);
    return true;
}

// ---- Items ----

void UIBufferList::setSelect(int index, bool clamp) { UIBaseList::setSelect(index - firstHeld(), clamp); }

bool UIBufferList::removeHeld(int index) {
    if (!UIBaseList::removeLineNode(index - firstHeld())) return false;
    globalPageIndex_ = startPage_ + UIBaseList::getPageIndex();  // its page may have gone too
    return true;
}

bool UIBufferList::removeLineNode(int index) {
    // reload() calls the owner, who may let go of the list meanwhile.
    const engine::Ref<UIBufferList> self(this);
    if (!removeHeld(index)) return false;
    reload();
    return true;
}
