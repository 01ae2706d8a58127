#pragma once

#include <string>

#include "Classes/ui/list/ui_buffer_list.h"
#include "kxtek/ui/scroll_node.h"

class KXUIEComponent;

/// A long list in a scroll pane, with a button above it for the former page and one below it for the next. Who scrolls
/// past its end gets the next page too. Only kept: nothing in the game uses it.
class UIScrollList : public UIBufferList, public UIScrollNodeDelegate {
  public:
    /// In the pool. The list is the scroll node's delegate from now on, and stands in it after the first updateButton.
    static UIScrollList* node(KXUIScrollNode* scrollNode);

    /// They are called "upbutton" and "downbutton" from now on. Null for none.
    void setButtonNode(KXUIEComponent* up, KXUIEComponent* down);
    /// For the panel to pass on what it hears of its widgets. True when it was one of the two buttons.
    bool onTouchInUE(const std::string& widgetName, UIBaseComponent* widget);
    void setButtonVisble(bool visible) { buttonVisible_ = visible; }  // from the next updateButton on
    /// Puts buttons and list below each other. With `resetView` the player sees the beginning.
    void updateButton(bool resetView);

    void onRequestSuccess(int count, int startPage, int pageMax, bool reset) override;
    bool nextPage(bool select) override;
    bool prePage(bool select) override;
    /// The rows that are left stay where the player sees them. Asks for pages only when none is left.
    bool removeLineNode(int index) override;

    void scrollNodeMove(KXUIScrollNode*) override { pullAnswered_ = false; }
    void checkScrollNodeBound(KXUIScrollNode* scrollNode, int edge) override;

  private:
    UIScrollList() = default;
    /// Null once that has died.
    [[nodiscard]] KXUIScrollNode* scrollNode() const;

    engine::Ref<KXUIEComponent> upButton_;
    engine::Ref<KXUIEComponent> downButton_;
    bool buttonVisible_ = true;
    bool pullAnswered_ = false;  // one page a pull
};
