/*
 * Takes a panel from its entrance to its exit and ties it to its father and child by weak links.
 * An entrance made by growFrom reports to appearDone, which re-bases the panel on its lower left
 * corner. setClosedEvent starts the exit, uiRemoved hears of its end, and setClosed then sets the
 * flag by which MenuManage takes the panel away. Without an appear object the request sets the
 * flag at once.
 */
#include "Classes/ui/panel/menu_controller.h"

#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/above_masks.h"
#include "Classes/ui/panel/menu_manage.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"

void MenuController::setFather(MenuController* father) {
    // Null clears only this side; the father's child_ is cleared by MenuManage::unlink.
    father_ = father ? father->link() : WeakLink<MenuController>();
    if (father) father->child_ = link();
}

void MenuController::setControllerMenuManage(MenuManage* manage) {
    manage_ = manage ? manage->links_.link() : WeakLink<MenuManage>();
}

MenuController* MenuController::getBaseFather() { return getFather() ? getFather()->getBaseFather() : this; }

MenuController* MenuController::getLastChild() { return getChild() ? getChild()->getLastChild() : this; }

void MenuController::CloseChildController() {
    if (getChild()) getChild()->setClosedEvent();
}

void MenuController::setClosedEvent() {
    if (!appear) return setClosed();
    if (appear->getCurState() == UIAppear::Removing) return;
    // In the middle of its entrance the panel goes from where it is.
    if (appeared_ && appear->getCurState() == UIAppear::Appeared) {
        // Undoes the re-basing of appearDone, so that the exit starts from the placement in which
        // the entrance ended.
        setPosition(appeared_->position);
        setAnchorPoint(appeared_->anchor);
    }
    appear->runRemoveAnimation();
}

void MenuController::setClosed() {
    if (!appear || appear->getCurState() != UIAppear::Removing) setClosed(true);
}

void MenuController::setClosed(bool closed) {
    closed_ = closed;
    running::showTrackerFinger();
}

bool MenuController::isClosing() const { return closed_ || (appear && appear->getCurState() == UIAppear::Removing); }

engine::Node* MenuController::on_ccTouchBegan(engine::Touch* touch) {
    if (!isClosing()) return UIComponent::on_ccTouchBegan(touch);
    if (closed_ || !isVisible() || getScale() <= 0) return nullptr;
    const engine::Point at = convertTouchToNodeSpace(*touch);
    return includeBounds(at.x, at.y) ? this : nullptr;  // nothing gets through what is left of it
}

void MenuController::setHoldsGame(bool on) {
    if (on)
        attach<AboveMasks>(this);
    else
        detach<AboveMasks>(this);
}

bool MenuController::getHoldsGame() const { return childOfClass<AboveMasks>(this); }

void MenuController::removeLink() {
    if (getFather()) getFather()->removeLink();
    father_ = {};
    if (getParent()) safeRemoveFromParent();
}

void MenuController::releaseMe() {
    // Keeps the panel alive to the end of this method, even if its parent held the last reference.
    const engine::Ref<MenuController> self(this);
    if (getChild()) getChild()->releaseMe();
    child_ = {};
    removeFromParent();
}

void MenuController::closedRelease() {
    if (getFather()) getFather()->closedRelease();
}

void MenuController::setInterceptTouch(bool enable, const engine::Size& size) {
    setSize(static_cast<u16>(size.width), static_cast<u16>(size.height));
    setEnable(enable);
}

void MenuController::appearDone(UIAppear*) {
    appeared_ = {getPosition(), getAnchorPoint()};
    const engine::Point anchor = getAnchorPointInPoints();
    // Moves the anchor to the corner without moving the picture: at 960 by 640, with anchor 0.5,
    // 0.5 and position 480, 320, the new position is 0, 0.
    setPosition(engine::Point{getPositionX() - anchor.x, getPositionY() - anchor.y});
    setAnchorPoint({0, 0});
    running::tellScripts("finishMiddlePanelAction");
}

void MenuController::uiRemoved(UIAppear* removed) {
    if (removed == appear.get()) setClosed();
}

void MenuController::growFromMiddle() { growFrom({0.5f, 0.5f}); }

void MenuController::growFromCorner() { growFrom({0, 1}); }

void MenuController::growFrom(const engine::Point& share) {
    const engine::Size screen = KXUIEditDecode::getRealUsedScreenSize();
    const engine::Point corner = KXUIEditDecode::getRealZeroPositon();
    setContentSize(screen);
    // On a screen of 960 by 640 with its corner at 0, 0, the share 0.5, 0.5 gives the point 480,
    // 320, and 0, 1 gives 0, 640.
    appear = UIAppear::createScaleAnimationByPosition(
        this, screen, {corner.x + screen.width * share.x, corner.y + screen.height * share.y}, this);
    appear->runAppearAnimation();
}
