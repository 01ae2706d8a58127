#pragma once

#include <string>

#include "VarskMobileCom/Ui/ui_edit/scroll_node_ext.h"
#include "engine/nodes/node.h"

class ScrollPageView;
class UIEScrollPan;

/// The owner of a paged view.
class ScrollPageListener {
  public:
    /// The player has pulled the list past its end: "PageUp" asks for the former page, "PageDown" for the next. Ask the
    /// server for it, put it into getNextPageView(), then call NextPage.
    virtual void OnPageEvent(ScrollPageView* view, std::string event) = 0;
    /// The page has changed, its animation included.
    virtual void UpdateUIState() = 0;

  protected:
    ~ScrollPageListener() = default;
};

/// Makes a list that is fetched page by page of a scroll pane. Pulled past an end, it waits there for the page, which
/// then slides in as the old one slides out. When none comes for ten seconds, as long as the game waits for the server,
/// the player has the list back.
///
///     pages_ = ScrollPageView::create(surface->getScrollPanel("list"));
///     pages_->SetPageListener(this);
///
/// The first page goes into getCurrencyPageView(), without a call of NextPage. After each page call SetScrollDirection.
class ScrollPageView : public engine::Node, public UIScrollViewExtListener {
  public:
    /// Takes the place of the pane, which must stand in its panel, and lives there. Null when it can't.
    static ScrollPageView* create(UIEScrollPan* pane);
    ~ScrollPageView() override;

    void SetPageListener(ScrollPageListener* listener) { pageListener_ = listener; }  // not held
    /// On: the list waits where the finger left it, not a fifth of its height off its end. Off at start.
    void setGoTop(bool on) { goTop_ = on; }
    /// Whether pages slide. On at start.
    void setIsAnim(bool on) { isAnim_ = on; }

    [[nodiscard]] UIScrollNodeExt* getCurrencyPageView() const;  // the list that the player sees
    [[nodiscard]] UIScrollNodeExt* getNextPageView() const;      // the hidden one
    /// Whether there is a page before this one and one after it. Signs at the ends of the list tell the player.
    void SetScrollDirection(bool canPageUp, bool canPageDown);
    void UpdateUpDownSprite();
    /// Shows the hidden list. Forward: its page follows the one that was shown. Always true.
    bool NextPage(bool forward);
    /// The page won't come: the player can scroll and pull again.
    void giveBack();

    void scrollViewOnTouchBegan(UIScrollNodeExt*) override {}
    void scrollViewOnTouchMoved(UIScrollNodeExt* list, const KXPoint& way) override;
    void scrollViewOnTouchEnded(UIScrollNodeExt* list, const KXPoint& way) override;
    virtual void callbackFinishMove(engine::Node* pane);
    // What the lists' page buttons do: nothing, as it is the pull that counts.
    virtual void viewPageButtonUpCallBack(engine::Node*) {}
    virtual void viewPageButtonDownCallBack(engine::Node*) {}

    // Only kept: nothing in the game calls this.
    [[nodiscard]] bool getIsAnim() const { return isAnim_; }

  private:
    explicit ScrollPageView(UIEScrollPan& pane);
    void tell(const char* event);
    void hold(UIScrollNodeExt& list);
    void giveUp(float) { giveBack(); }

    // They change places with every page.
    engine::Ref<UIEScrollPan> currentPane_;
    engine::Ref<UIEScrollPan> nextPane_;
    ScrollPageListener* pageListener_ = nullptr;
    float lastDragY_ = 0;
    bool goTop_ = false;
    bool canPageUp_ = false;
    bool canPageDown_ = false;
    bool isAnim_ = true;
};
