#pragma once

#include <optional>

#include "Classes/ui/panel/ui_appear.h"
#include "Classes/ui/panel/weak_link.h"
#include "VarskMobileCom/Ui/base_ui/component.h"

class MenuManage;
class NetDataPackage;

/// The base of every panel. A panel has a static factory that opens its layout; whoever wants it shown hands it to a
/// MenuManage, which shows it and, when it has closed, lets it go:
///
///     showPanel(MailUI::node());
///
/// The panel that lay in front then is its father. Both know when the other has gone, and so do panel and manager.
class MenuController : public UIComponent, public UIAppearListener {
  public:
    MenuController() : links_(this) {}

    /// Makes this panel the father's child too. Null for none.
    virtual void setFather(MenuController* father);
    /// The request to close, as of the back button: the panel leaves the way it came, then it is closed.
    virtual void setClosedEvent();
    /// The player has said "no" to the panel, by its own button or the back key, and it closes next. One that is taken
    /// from him, as by a death or a story, doesn't hear this.
    virtual void dismissed() {}
    /// For panels that were added to the tree directly: takes it and its chain of children off the tree at once.
    virtual void releaseMe();
    /// On: the panel takes all touches inside this size from what lies below.
    virtual void setInterceptTouch(bool enable, const engine::Size& size);
    /// Something that lay above the panel leads back here.
    virtual void goBack(int /*uiType*/, int /*flag*/) {}
    // Of the panel's own entrance and exit. Call them when overriding.
    void appearDone(UIAppear* done) override;
    void uiRemoved(UIAppear* removed) override;
    /// Called when the panel is to be seen, each time anew: it has just been made visible. Most panels let it be
    /// growFromMiddle(); without an entrance the panel is simply there.
    virtual void setUIAppearEffect() {}

    /// Closed: the manager takes the panel away with its next frame. The first form waits for an exit that is running.
    void setClosed();
    void setClosed(bool closed);
    [[nodiscard]] bool getClosed() const { return closed_; }
    /// Whether its entrance has ended; never true without one.
    [[nodiscard]] bool hasAppeared() const { return appeared_.has_value(); }
    /// Whether it has closed or is on its way out: it takes no more taps.
    [[nodiscard]] bool isClosing() const;
    engine::Node* on_ccTouchBegan(engine::Touch* touch) override;
    /// A request to the panel that was last opened over this one.
    void CloseChildController();
    /// On: the game goes on only with the player's answer here, or with what follows the panel. The back key passes
    /// over it, and so do guides and plots: see AboveMasks.
    void setHoldsGame(bool on);
    [[nodiscard]] bool getHoldsGame() const;
    /// On: a covered panel of this class gives way to a new one in front, where others keep it out: it shows something
    /// else each time.
    void setGivesWay(bool on) { givesWay_ = on; }
    [[nodiscard]] bool getGivesWay() const { return givesWay_; }
    /// On: the game goes on beside the panel, for which nobody has asked: see MenuManage::getInTheWay.
    void setStaysAside(bool on) { staysAside_ = on; }
    [[nodiscard]] bool getStaysAside() const { return staysAside_; }
    /// For those who know the panel without holding it.
    [[nodiscard]] WeakLink<MenuController> link() const { return links_.link(); }
    [[nodiscard]] MenuController* getFather() const { return father_.get(); }
    [[nodiscard]] MenuController* getChild() const { return child_.get(); }

    /// The one that shows the panel; null before, and when it has died.
    [[nodiscard]] MenuManage* getControllerMenuManage() const { return manage_.get(); }
    void setControllerMenuManage(MenuManage* manage);
    /// Whether the HUD darkens what lies behind the panel.
    void setBackGound(bool on) { backGround_ = on; }
    [[nodiscard]] bool hasBackGround() const { return backGround_; }

    // What its father's goBack is told when it has closed; nothing while both are 0.
    void setBackType(int uiType, int flag) {
        backUIType_ = uiType;
        backFlag_ = flag;
    }
    void setBackUIType(int uiType) { backUIType_ = uiType; }
    [[nodiscard]] int getBackUIType() const { return backUIType_; }
    void setBackFlag(int flag) { backFlag_ = flag; }
    [[nodiscard]] int getBackFlag() const { return backFlag_; }
    void setClosedOnly(bool on) { closedOnly_ = on; }
    [[nodiscard]] bool getClosedOnly() const { return closedOnly_; }

    // Only kept: nothing in the game calls these.
    [[nodiscard]] virtual engine::Node* getNode() { return this; }
    virtual bool processMess(NetDataPackage* /*package*/) { return false; }
    /// Takes the panel and all its fathers off the tree, with the next tick; for panels that were added there directly.
    virtual void removeLink();
    /// Passed up to the first father.
    virtual void closedRelease();
    [[nodiscard]] virtual bool checkController(MenuController* /*other*/) { return false; }
    virtual void setFocus(int /*focus*/) {}
    /// The first of the chain, at most the panel itself.
    [[nodiscard]] MenuController* getBaseFather();
    [[nodiscard]] MenuController* getLastChild();

  protected:
    /// The entrance of nearly all panels: out of the middle of the screen, whose size the panel takes.
    void growFromMiddle();
    /// That of the pages of some windows: out of the corner.
    void growFromCorner();

    engine::Ref<UIAppear> appear;  // the panel's entrance and exit; null for none

  private:
    friend class MenuManage;
    /// A point of the screen in use, as a share of its size.
    void growFrom(const engine::Point& share);
    struct Placement {
        engine::Point position;
        engine::Point anchor;
    };

    LinkTarget<MenuController> links_;
    WeakLink<MenuManage> manage_;
    WeakLink<MenuController> father_;
    WeakLink<MenuController> child_;
    std::optional<Placement> appeared_;  // how the entrance left the panel, while it lies re-based
    int backUIType_ = 0;
    int backFlag_ = 0;
    bool closedOnly_ = false;
    bool closed_ = false;
    bool backGround_ = false;
    bool givesWay_ = false;
    bool staysAside_ = false;
};
