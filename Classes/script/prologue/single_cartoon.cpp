/*
 * A step either finishes inside init() or stays open until setCartoonFinish() is called. Finishing
 * only raises a flag and stops the updates; the controller polls isOver() on its own update and
 * releases the step then. The record and the controller have to be set before init(), since hiding
 * a monster reads both.
 */
#include "Classes/script/prologue/single_cartoon.h"

#include "Classes/script/prologue/single_controller.h"
#include "Classes/ui/helper/running.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"

SingleCartoon* SingleCartoon::node(s8 kind) {
    SingleCartoon* const step = engine::autoreleased(new SingleCartoon);
    step->kind_ = kind;
    return step;
}

bool SingleCartoon::init() {
    scheduleUpdate();
    switch (kind_) {
        case kCancelRun:
            hero().cancelAutoRun();
            return true;
        case kUnlockSoulSkill:
        case kDismount:
            break;  // there is nothing to be seen
        case kHideMonster:
            // The lookup may give null, and the step finishes all the same, so the prologue
            // doesn't wait for a monster that isn't there.
            if (SingleMonster* const hidden = monster(data_->monsterIndex)) hidden->setUnShow();
            break;
        default:
            return true;
    }
    setCartoonFinish();
    return true;
}

void SingleCartoon::setCartoonFinish() {
    over_ = true;
    unscheduleUpdate();
}

void SingleCartoon::takeAllTouches() {
    setContentSize(screen());
    setEnable(true);
}

void SingleCartoon::flip() {
    // With the anchor at the origin the mirrored node hangs from the top edge: on a screen 640
    // high, a child at y 100 appears at 640 - 100 = 540.
    setAnchorPoint({0, 0});
    setPosition(0, screen().height);
    setScaleY(-1);
}

engine::Size SingleCartoon::screen() { return KXUIEditDecode::getRealUsedScreenSize(); }

GameWorld& SingleCartoon::world() { return *running::world(); }

User& SingleCartoon::hero() { return *world().getUser(); }

SingleMonster* SingleCartoon::monster(int number) const {
    return controller_->getSingleData()->getSingleMonster(number);
}

bool SingleCartoon::isRunningStep() const { return controller_->isControllerOk(); }
