/*
 * Gives scripts plain functions for the scene's two masks and for the pointing finger. Showing and
 * hiding go through the scene, while holes go to whichever mask is visible. A mask must therefore
 * be shown before its holes are added.
 */
#include "Classes/script/guide/guide_masks.h"

#include "Classes/app/game_scene.h"
#include "Classes/hud/main_ui.h"
#include "Classes/script/guide/color_mask.h"
#include "Classes/script/plot/plot.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/ui/kit/widget.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"

namespace guideMasks {
namespace {

ColorMask* maskOfScene(bool second) {
    const GameScene* const scene = GameScene::getInstance();
    return scene ? scene->getColorMask(second) : nullptr;
}

// If both are visible, the first one gets the holes.
ColorMask* shownMask() {
    for (ColorMask* const mask : {maskOfScene(/*second=*/false), maskOfScene(/*second=*/true)})
        if (mask && mask->isVisible()) return mask;
    return nullptr;
}

}  // namespace

void showColorMask(bool show, int kind) {
    GameScene* const scene = GameScene::getInstance();
    if (!scene) return;
    // Showing with kind 0 reaches only this line and with kind 5 only the next; hiding runs both,
    // whatever the kind.
    if (!show || kind == 0) scene->showColorMask(show);
    if (!show || kind != 0) scene->showColorMask2(show);
}

void createColorMask() {
    showColorMask(false, 0);
    for (ColorMask* const mask : {maskOfScene(/*second=*/false), maskOfScene(/*second=*/true)})
        if (mask) mask->clearHoles();
}

engine::Node* getColorMaskNode() { return maskOfScene(/*second=*/false); }

void addColorMaskRect(float x, float y, float width, float height) {
    // While no mask is shown the hole is dropped, not kept for later.
    if (ColorMask* const mask = shownMask()) mask->addToTouchArea({x, y, width, height});
}

void removeColorMaskRect(float x, float y, float width, float height) {
    // The numbers must equal those given when the hole was added.
    if (ColorMask* const mask = shownMask()) mask->removeRect({x, y, width, height});
}

void setFingerPos(int tag) {
    constexpr float kAside = 30;
    const MainUI* const hud = MainUI::getInstance();
    const engine::Node* const target = hud ? hud->getChildByTag(tag) : nullptr;
    engine::Node* const finger = Widget(hudPortrait::getCurrentSurfaceNode())["ic"].node();
    if (!target || !finger) return;
    const engine::Point place = target->getPosition();
    finger->setScaleY(1);
    finger->setAnchorPoint({0.5f, 0.5f});
    // The HUD's y is turned over here: a child at (200, 100) on a screen 640 high puts the finger
    // at (170, 510).
    finger->setPosition({place.x - kAside, KXUIEditDecode::getRealUsedScreenSize().height - place.y - kAside});
}

void IfChangeMapMoveAllMask(GameWorld& world) {
    createColorMask();
    // With the flag at 0 a ColorMask lets each touch pass.
    world.part<Plot>().setEventFlag(0);
}

}  // namespace guideMasks
