/*
 * Keeps a single blinking node up while hits keep coming. setWarning refills the red time and now
 * and then puts out a message; update counts both times down, blinks the picture and finally
 * removes the node. The static pointer doesn't own the node, so every way out clears it.
 */
#include "Classes/combat/attact_warning.h"

#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/game.h"
#include "Classes/units/actors/player.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/nodes/sprite.h"

namespace {

constexpr TextId kAttacksYou{6, 75};
constexpr float kRedAfterHit = 2;  // seconds, all three
constexpr float maxTime = 0.3f;    // of each half of a blink
constexpr float kBetweenAttackWarnings = 8;

std::string nameOfAttacker(u64 unitId) {
    GameWorld* const world = running::world();
    const auto* const player = world && unitId != 0 ? dynamic_cast<Player*>(world->getSpFromId(unitId)) : nullptr;
    return player ? player->getPlayerName() : "";
}

}  // namespace

AttactWarning* AttactWarning::getInstance(bool create) {
    // The pool holds the new node only for a while, so the caller has to add it to a parent for it
    // to stay.
    if (!instance_ && create) instance_ = engine::autoreleased(new AttactWarning);
    return instance_;
}

AttactWarning::AttactWarning() : overlay_(UIResourcesManage::spriteWithFile("uiimage/redatt.png")) {
    scheduleUpdate();
    if (!overlay_) return;
    const engine::Size screen = KXUIEditDecode::getRealUsedScreenSize();
    const engine::Point corner = KXUIEditDecode::getRealZeroPositon();
    overlay_->setScaleX(screen.width / overlay_->getContentSize().width);
    overlay_->setScaleY(screen.height / overlay_->getContentSize().height);
    overlay_->setPosition({corner.x + screen.width / 2, corner.y + screen.height / 2});
    addChild(overlay_);
}

AttactWarning::~AttactWarning() {
    // Once update has let go of the pointer, a newer node may stand there, which this one must not
    // clear.
    if (instance_ == this) instance_ = nullptr;
}

void AttactWarning::onExit() {
    KXNode::onExit();
    if (instance_ == this) instance_ = nullptr;
}

void AttactWarning::setWarning(u64 attacker) {
    showTime_ = kRedAfterHit;
    if (messageCooldown_ > 0) return;
    // The wait is kept in the node, so a new node names the attacker at its first hit.
    messageCooldown_ = kBetweenAttackWarnings;
    warn(kAttacksYou(nameOfAttacker(attacker)));
}

void AttactWarning::update(float dt) {
    if (messageCooldown_ > 0) messageCooldown_ -= dt;
    if (showTime_ <= 0) return;
    showTime_ -= dt;
    blinkTime_ += dt;
    // A full blink takes 0.6 seconds: at 0.2 the picture shows, at 0.4 it is hidden.
    if (blinkTime_ >= 2 * maxTime) blinkTime_ = 0;
    if (overlay_) overlay_->setVisible(blinkTime_ < maxTime);
    if (showTime_ > 0) return;
    if (instance_ == this) instance_ = nullptr;  // a hit before it is gone needs a new one
    safeRemoveFromParent();
}
