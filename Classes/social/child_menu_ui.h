#pragma once

#include <vector>

#include "Classes/ui/kit/panel.h"
#include "Classes/ui/panel/menu_manage.h"

/// The social window: a frame with tabs, and a panel manager of its own for what they show.
class ChildMenuUI : public Panel, public OneOfAKind<ChildMenuUI> {
  public:
    enum Frame { kPlainFrame = 1, kSocialFrame = 4 };
    /// The user tags of the layout's tabs.
    enum Tab {
        kFirstTab = 0,
        kBagTab = 21,
        kMailTab = 25,
        kNoTab = 27,
        kFriendsTab = 28,
        kBlacklistTab = 29,
        kFoesTab = 30,
        kNearbyTab = 31,
    };

    /// In the pool; null for another frame. Without a panel it makes that of the tab.
    static ChildMenuUI* node(int frame, int tab, MenuController* panel);

    void setMenuType(int tab, MenuController* panel);
    void doFunction(int tab);
    /// For a page that turns to what has a tab of its own.
    void markTab(int tab) const;
    [[nodiscard]] Frame getFrame() const { return frame_; }
    /// Whether the panel is shown inside this frame.
    [[nodiscard]] bool holds(const MenuController* panel) const { return panel->getControllerMenuManage() == &pages_; }

    void update(float dt) override { pages_.update(dt); }

  private:
    ChildMenuUI() = default;
    bool initMenu(int frame);
    void addTab(Widget tab);
    [[nodiscard]] MenuController* makePage(int tab);
    void leave();

    Frame frame_ = kSocialFrame;
    MenuManage pages_{this};
    std::vector<Widget> tabs_;
};
