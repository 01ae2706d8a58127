#pragma once

#include "Classes/ui/kit/steady_panel.h"
#include "kxtek/ui/scroll_node.h"

/// Explains the big world or the arena, on pages of four pictures that swipe.
class BigWorldAndMoBaHelpUI : public SteadyPanel,
                              public OneOfAKind<BigWorldAndMoBaHelpUI>,
                              private UIScrollNodeDelegate {
  public:
    enum HelpMode { kBigWorld = 0, kArena = 1 };
    struct Topic;

    /// The open one, whatever it explains, or a new one in the pool.
    static BigWorldAndMoBaHelpUI* node(int mode);

    bool init() override;

  private:
    explicit BigWorldAndMoBaHelpUI(const Topic& topic) : topic_(topic) {}

    void scrollNodeMoveFinish(KXUIScrollNode* pages) override;
    void setScrollInfo();
    void fillPage(Widget page, int index) const;
    void turnTo(int tab);
    void setSwitchBtn(int tab) const;

    const Topic& topic_;
};
