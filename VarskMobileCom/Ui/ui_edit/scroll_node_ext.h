#pragma once

#include <string>
#include <type_traits>

#include "kxtek/ui/scroll_node.h"

class UIScrollNodeExt;

/// Hears of the touches on a list, with their way since they began: for pulls beyond its ends. The list doesn't hold
/// it.
class UIScrollViewExtListener {
  public:
    virtual void scrollViewOnTouchBegan(UIScrollNodeExt* list) = 0;
    virtual void scrollViewOnTouchMoved(UIScrollNodeExt* list, const KXPoint& way) = 0;
    virtual void scrollViewOnTouchEnded(UIScrollNodeExt* list, const KXPoint& way) = 0;

  protected:
    ~UIScrollViewExtListener() = default;
};

/// A list with a button at either end that brings the former or the next page, and with pages that can be shown larger.
class UIScrollNodeExt : public KXUIScrollNode {
  public:
    using KXUIScrollNode::KXUIScrollNode;

    void setTouchListener(UIScrollViewExtListener* listener) { touchListener_ = listener; }  // null for none
    /// Tells the listener of a touch that ended, without one.
    void setOffet(const KXPoint& way);

    /// `list->setPageButtonCallBack(this, &Panel::formerPage, &Panel::nextPage)`: called with the list when a touch
    /// begins on a page button. Null for an end without one. The target isn't held and outlives the list.
    template <class T>
    void setPageButtonCallBack(T* target, void (std::type_identity_t<T>::*up)(engine::Node*),
                               void (std::type_identity_t<T>::*down)(engine::Node*)) {
        pageButtonTarget_ = target;
        pageUpCallBack_ = static_cast<PageCallBack>(up);
        pageDownCallBack_ = static_cast<PageCallBack>(down);
    }
    // Each needs its callback. Items that are added later stand below the begin button.
    virtual void setBeginButton(const std::string& text, float y);
    virtual void setEndButton(const std::string& text, float y);
    virtual void resetPageButton();  // takes both away
    [[nodiscard]] UIBaseComponent* getBeginButton() const { return beginButton_.get(); }
    [[nodiscard]] UIBaseComponent* getEndButton() const { return endButton_.get(); }

    [[nodiscard]] float getPageViewScale() const { return pageViewScale_; }

    void addComponent(engine::Node* item) override;
    void removeAllComponent(bool cleanup) override;
    engine::Node* on_ccTouchBegan(engine::Touch* touch) override;
    void onTouchBegan(const UETouchEvent* event) override;
    void onTouchMoved(const UETouchEvent* event) override;
    void onTouchEnded(const UETouchEvent* event) override;

    // Only kept: nothing in the game calls this.
    /// Shows the page at `page` of the window `scale` times as large as the others. For lists with pages side by side.
    void setPageViewRect(const KXRect& page, float scale);

  protected:
    PanelContainer* createPanelContainer() override;

  private:
    friend class PanelContainerExt;
    using PageCallBack = void (engine::Object::*)(engine::Node*);
    engine::Ref<UIBaseComponent> addPageButton(const std::string& text, float y, bool atBegin);

    UIScrollViewExtListener* touchListener_ = nullptr;
    KXPoint touchOrigin_;
    engine::Object* pageButtonTarget_ = nullptr;
    PageCallBack pageUpCallBack_ = nullptr;
    PageCallBack pageDownCallBack_ = nullptr;
    engine::Ref<UIBaseComponent> beginButton_;
    engine::Ref<UIBaseComponent> endButton_;
    float pageViewScale_ = 1;
};
