#pragma once

#include <string_view>
#include <vector>

#include "Classes/ui/panel/weak_link.h"

namespace engine {
class Node;
}  // namespace engine
class MenuController;

/// The open panels of one layer, the front one first. The UI layer has one; a panel can have its own, for what opens
/// inside it. Its owner calls update each frame.
///
/// The panels live as children of the manage node, which outlives the manager. One that leaves that node, in whatever
/// way, is open no more.
class MenuManage {
  public:
    explicit MenuManage(engine::Node* manageNode);
    virtual ~MenuManage();
    MenuManage(const MenuManage&) = delete;
    MenuManage& operator=(const MenuManage&) = delete;

    /// Opens a panel: (false, true) over the others, (true, true) in place of the front one, (false, false) when all
    /// others have closed. It shows with the next update. Null is ignored, and so is a panel of a class that is open;
    /// one on its way out doesn't count. A panel that is open itself comes to the front "in place" of all above it.
    /// Over the others, a covered panel that gives way leaves to a new one of its class, or comes to the front itself.
    void setMenuController(MenuController* panel, bool closeCurrent, bool toFront);
    void update(float dt);

    /// The panel that is shown in front; null when none is.
    [[nodiscard]] MenuController* getController() const;
    [[nodiscard]] bool menuEmpty() const { return !getController(); }
    /// The first open panel that doesn't stay aside, seen or still waiting; null when the game can go on.
    [[nodiscard]] MenuController* getInTheWay() const;
    /// Whether it is held, or another of its class that isn't on its way out.
    [[nodiscard]] bool isExistMenuControl(const MenuController* panel) const;
    /// The open panel of a class, for those who don't know it; null when there is none, or it has closed.
    [[nodiscard]] MenuController* findOpen(std::string_view className) const;
    /// Whether any open panel can be seen.
    [[nodiscard]] bool isAnyShown() const;
    [[nodiscard]] engine::Node* getManageNode() const { return manageNode_; }
    /// Shows the front panel with true, whatever the name says, and hides it with false.
    void setCurrentUnvisible(bool visible);

    void closeAllMenu();
    /// For the back key: all but those that hold the game.
    void closeDispensable();
    /// For a talk: all but those that stay aside.
    void closeInTheWay();
    /// Closes one panel, and takes it off the tree with the next tick.
    void closeMenuController(MenuController* panel);
    /// Lets go of the panels that have closed.
    void checkCloseState();

    // The HUD's backdrop behind panels.
    void showBackGound();   // hides all panels but the front one
    void closeBackGound();  // unless an open panel wants it
    void hideAll();         // but the front one

  private:
    friend class MenuController;
    using Panels = std::vector<WeakLink<MenuController>>;
    [[nodiscard]] bool isHeld(const MenuController* panel) const;
    bool makeWayFor(const MenuController* panel);
    void takeCoveredTwin(const MenuController* panel);
    void add(MenuController* panel, bool toFront);
    void closeAllBut(bool (MenuController::*stays)() const);
    void showFront();
    void showCovered();
    void dropThoseWhoLeft();
    Panels::iterator takeOpen(Panels::iterator place);
    void takeFront() { takeOpen(panels_.begin()); }
    Panels::iterator takeAway(Panels::iterator place);
    void frontIsGone();
    void unlink(const MenuController* panel);
    [[nodiscard]] bool wantsBackdrop() const;
    void checkBackdrop();

    engine::Node* manageNode_;
    Panels panels_;
    Panels covered_;                       // hidden by one with a backdrop
    WeakLink<MenuController> controller_;  // the front one, as the last update took it
    bool frontShown_ = false;
    float showTimer_ = 0;  // seconds since the backdrop was last checked
    LinkTarget<MenuManage> links_{this};
};
