/*
 * Keeps a paged list and a horizontal scroll node on the same page. When the scroll node comes to
 * rest elsewhere, onPageChanged steps the list after it; when the player pulls against the first
 * or last page, Pull reports it and pulled asks for a further one. Turns by the program go the
 * other way, list first and then scroll node. Until initCachePageList has registered the callback,
 * the list doesn't follow the scroll node.
 */
#include "Classes/ui/list/ui_scroll_cache_list.h"

#include <cmath>

#include "kxtek/ui/scroll_node.h"

namespace {
constexpr short kHorizontal = 1;
}  // namespace

/// Notices when the player pulls towards a page that isn't there: the scroll node doesn't move then, and tells nobody.
class UIScrollCacheList::Pull final : public ITouchListener {
  public:
    Pull(UIScrollCacheList& list, KXUIScrollNode& scrollNode) : list_(list), scrollNode_(scrollNode) {
        scrollNode_.addTouchListener(this);
    }
    ~Pull() { scrollNode_.removeTouchListener(this); }
    Pull(const Pull&) = delete;
    Pull& operator=(const Pull&) = delete;

    void onTouchBegan(UIBaseComponent*, const UETouchEvent* event) override {
        start_ = event->localPoint.x;
        noticed_ = false;
    }
    void onTouchMoved(UIBaseComponent*, const UETouchEvent* event) override {
        // Positive when the finger goes left, towards the next page. With a threshold of 50, a
        // touch from x 300 to 240 gives 60 and counts as a pull forward.
        const float way = start_ - event->localPoint.x;
        if (noticed_ || std::abs(way) < scrollNode_.getMoveThreshold()) return;
        // Stays set until the next touch begins, so one touch reports at most one pull, however
        // far it goes.
        noticed_ = true;
        list_.pulled(way > 0);
    }
    void onTouchEnded(UIBaseComponent*, const UETouchEvent*) override {}

  private:
    UIScrollCacheList& list_;
    KXUIScrollNode& scrollNode_;
    float start_ = 0;
    bool noticed_ = false;
};

UIScrollCacheList::UIScrollCacheList() = default;

UIScrollCacheList::~UIScrollCacheList() {
    // The scroll node can outlive the list and must not call it back afterwards. Pull unregisters
    // itself before scrollNode_ is released, because pull_ is declared later and so destroyed
    // earlier.
    if (scrollNode_) scrollNode_->setCompleteFunc<UIScrollCacheList>(nullptr, &UIScrollCacheList::onPageChanged);
}

UIScrollCacheList* UIScrollCacheList::create(KXUIScrollNode* scrollNode) {
    auto* const list = engine::autoreleased(new UIScrollCacheList);
    return list->init(scrollNode) ? list : nullptr;
}

bool UIScrollCacheList::init(KXUIScrollNode* scrollNode) {
    if (!scrollNode) return false;
    scrollNode_ = scrollNode;
    pull_ = std::make_unique<Pull>(*this, *scrollNode);
    return true;
}

void UIScrollCacheList::initCachePageList(int itemsPerPage, int itemCount, int pageMax, int bufPageSize,
                                          PageRequest* request) {
    scrollNode_->setCompleteFunc(this, &UIScrollCacheList::onPageChanged);
    scrollNode_->setViewPortAlignPage(true);
    scrollNode_->setMoveThreshold(50);
    scrollNode_->setPageViewAttribute(/*byDistance=*/true, /*whileDragging=*/true, 0);
    scrollNode_->setSpringTime(2);
    initPageBufferList({100, 100}, 100, pageMax, bufPageSize, request);
    setSizeInPage(itemsPerPage);
    resetPageWithoutLineNode(itemCount);
}

void UIScrollCacheList::refreshScrollView(bool animated) {
    // The scroll node counts from the first page it holds. On page 7 with start page 5 it goes to
    // its page 2, which is x 960 with a window 480 wide.
    const int page = getPageIndex() - getStartPage();
    if (animated)
        scrollNode_->setPageIndex(kHorizontal, static_cast<short>(page), /*animate=*/true);
    else  // also while it moves
        scrollNode_->setCameraAt(static_cast<float>(page) * scrollNode_->getWindowRect().width, 0, /*center=*/false);
}

// ---- The player turns pages ----

void UIScrollCacheList::onPageChanged(engine::Node* /*scrollNode*/, void* /*data*/) {
    // The loops below call the base methods because the overrides would scroll the node again and
    // tell the callback at each step. A refusal ends a loop, and several steps are told as one
    // turn.
    const int shown = getStartPage() + scrollNode_->getPageIndex(kHorizontal);
    bool turned = false;
    while (shown < getPageIndex() && UIBufferList::prePage(/*select=*/false)) turned = true;
    while (shown > getPageIndex() && UIBufferList::nextPage(/*select=*/false)) turned = true;
    if (turned) tellTurned();
}

void UIScrollCacheList::pulled(bool forward) {
    const int shown = scrollNode_->getPageIndex(kHorizontal);
    // Of three pages, only 2 is the end forward and only 0 the end backward.
    const bool atEnd = shown == (forward ? scrollNode_->getMaxPageNum(kHorizontal) - 1 : 0);
    if (atEnd && (forward ? UIBufferList::nextPage(/*select=*/false) : UIBufferList::prePage(/*select=*/false)))
        tellTurned();
}

void UIScrollCacheList::tellTurned() {
    if (pageChangeCallback_) pageChangeCallback_->pageChanged(this);
}

// ---- The program turns pages ----

bool UIScrollCacheList::nextPage(bool select) {
    // Keeps the list alive if the callback in followed() drops the last other reference.
    const engine::Ref<UIScrollCacheList> self(this);
    return UIBufferList::nextPage(select) && followed();
}

bool UIScrollCacheList::prePage(bool select) {
    const engine::Ref<UIScrollCacheList> self(this);
    return UIBufferList::prePage(select) && followed();
}

bool UIScrollCacheList::followed() {
    refreshScrollView(/*animated=*/true);
    tellTurned();
    return true;
}

void UIScrollCacheList::onRequestSuccess(int count, int startPage, int pageMax, bool reset) {
    resetPageWithoutLineNode(count);
    UIBufferList::onRequestSuccess(count, startPage, pageMax, reset);
    // Comes last because it reads the page index and the start page, which the base call may have
    // changed.
    refreshScrollView(/*animated=*/false);
}
