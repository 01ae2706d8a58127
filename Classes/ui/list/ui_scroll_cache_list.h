#pragma once

#include <memory>

#include "Classes/ui/list/ui_buffer_list.h"

class KXUIScrollNode;
class UIScrollCacheList;

/// Hears that a cached list has turned its page.
class PageChanged {
  public:
    virtual void pageChanged(UIScrollCacheList* list) = 0;

  protected:
    ~PageChanged() = default;
};

/// Pages side by side in a scroll node, of which the game has only some. The scroll node shows them, this list knows
/// which ones they are and asks for others when the player pulls past the first or the last. The owner puts the pages
/// into the scroll node, and the list beside it. Only kept: nothing in the game uses it.
class UIScrollCacheList : public UIBufferList {
  public:
    static UIScrollCacheList* create(KXUIScrollNode* scrollNode);  // in the pool; null without a scroll node
    ~UIScrollCacheList() override;

    /// `itemCount`: in the pages that are there already.
    void initCachePageList(int itemsPerPage, int itemCount, int pageMax, int bufPageSize, PageRequest* request);
    void setPageChangeCallback(PageChanged* callback) { pageChangeCallback_ = callback; }  // not held
    /// Scrolls to the page that the list is on.
    void refreshScrollView(bool animated);

    bool nextPage(bool select) override;
    bool prePage(bool select) override;
    void onRequestSuccess(int count, int startPage, int pageMax, bool reset) override;
    bool removeLineNode(int) override { return false; }  // it has none
    /// The scroll node has come to rest.
    virtual void onPageChanged(engine::Node* scrollNode, void* data);

  private:
    class Pull;
    UIScrollCacheList();
    bool init(KXUIScrollNode* scrollNode);
    using UIBufferList::init;
    void pulled(bool forward);
    bool followed();  // by the scroll node
    void tellTurned();

    engine::Ref<KXUIScrollNode> scrollNode_;
    std::unique_ptr<Pull> pull_;
    PageChanged* pageChangeCallback_ = nullptr;
};
