#pragma once

#include "VarskMobileCom/Ui/ui_edit/widget_ext.h"
#include "kxtek/layout/scroll_pan.h"

/// A list whose scroll node is a UIScrollNodeExt.
class UIEScrollPanExt : public Fading<UIEScrollPan> {
  public:
    // Only kept: nothing in the game calls these. They are the scroll node's.
    void setIsShowSideBar(bool on);
    [[nodiscard]] bool getIsShowSideBar() const;
    void enableElasticity(bool on);

  protected:
    KXUIScrollNode* createScrollView(float border) const override;
};
