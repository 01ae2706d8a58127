/*
 * Queues changes of combat power and turns them into pop-ups, one a frame. checkNumber() fills the
 * queue, update() puts a pop-up into the scene, and that one reports back through addtorelease()
 * when it has played.
 */
#include "Classes/hud/notices/fighting_capaction_date.h"

#include "Classes/app/game_scene.h"
#include "Classes/hud/notices/fighting_capaction_ui.h"
#include "Classes/hud/parts/hud_nodes.h"

FightingCapactionDate* FightingCapactionDate::getInstence() {
    if (!m_this) m_this = engine::autoreleased(new FightingCapactionDate);
    GameScene* const scene = GameScene::getInstance();
    // Repeated at each call, so an instance made before there was a scene still gets into one.
    if (scene && m_this->getParent() != scene) scene->put(m_this, kWorldLayer);
    return m_this;
}

bool FightingCapactionDate::isBusy() { return m_this && (m_this->playing_ > 0 || !m_this->changes_.empty()); }

FightingCapactionDate::FightingCapactionDate() { setVisible(false); }

FightingCapactionDate::~FightingCapactionDate() { m_this = nullptr; }

void FightingCapactionDate::checkNumber(int change) {
    changes_.push_back(change);
    scheduleUpdate();
}

// The pop-up calls this from its own action. It is therefore held by reference and leaves the tree
// in update().
void FightingCapactionDate::addtorelease(FightingCapactionUI* popUp) {
    --playing_;
    played_.emplace_back(popUp);
    scheduleUpdate();
}

void FightingCapactionDate::update(float) {
    if (!played_.empty()) {
        played_.front()->removeFromParent();
        played_.pop_front();
    }
    if (GameScene* const scene = GameScene::getInstance(); scene && !changes_.empty()) {
        FightingCapactionUI* const popUp = FightingCapactionUI::create(changes_.front());
        changes_.pop_front();
        ++playing_;
        popUp->setPosition(screenMiddle());
        scene->put(popUp, kFightingPowerLayer);
    }
    // Pop-ups may still be playing; addtorelease() starts the updates again.
    if (played_.empty() && changes_.empty()) unscheduleUpdate();
}
