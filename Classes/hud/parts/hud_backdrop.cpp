/*
 * Keeps two covers behind panels: a pair of equal strips that drift side by side, and a single
 * mask. addCover makes each one transparent on first use, and fadeCover then shows or hides it, so
 * later calls reuse the same sprites. The tick that moves the strips runs only while they are
 * wanted.
 */
#include "Classes/hud/parts/hud_backdrop.h"

#include <algorithm>

#include "Classes/hud/parts/hud_parts.h"
#include "Classes/hud/parts/quick_slots.h"
#include "engine/gl/texture.h"
#include "engine/run/action.h"

namespace {

// Old actions are stopped first; otherwise a cover shown again within 0.2 seconds would still be
// hidden by the end of the earlier fade.
void fadeCover(engine::Sprite* cover, bool in) {
    constexpr float kSeconds = 0.2f;
    cover->stopAllActions();
    if (in) cover->setVisible(true);
    cover->runAction(in ? engine::fadeTo(kSeconds, 255)
                        : engine::sequence({engine::fadeTo(kSeconds, 0), engine::hide()}));
}

// The content size leaves out the scale: a picture 400 wide at scale 3 covers 1200.
float coverWidth(const engine::Sprite* cover) { return cover->getContentSize().width * cover->getScaleX(); }

constexpr const char* kDrift = "beibao1/di";

}  // namespace

HudBackdrop::HudBackdrop(MainUI& hud) : HudPart(hud), drift_(hudSprite(hudPicture(kDrift))) {}

/// Clear, and as large as it must be to cover the screen from its left edge on.
engine::Sprite* HudBackdrop::addCover(const std::string& picture, int z, int tag) {
    engine::Sprite* const cover = hudSprite(hudPicture(picture));
    const engine::Rect screen = MainUI::screen();
    const auto [width, height] = cover->getContentSize();
    // The larger ratio leaves no side short: a picture of 400 by 300 on a screen of 1200 by 600
    // gets max(3, 2) = 3 and becomes 1200 by 900. A picture without size keeps scale 1, which
    // avoids a division by zero.
    const float scale = width > 0 && height > 0 ? std::max(screen.size.width / width, screen.size.height / height) : 1;
    cover->setScaleX(scale);
    // The minus turns the picture upside down; with the anchor at half its height it still lies
    // around the middle of the screen.
    cover->setScaleY(-scale);
    cover->setAnchorPoint({0, 0.5f});
    cover->setPosition({screen.minX(), screenMiddle().y});
    cover->setOpacity(0);
    hud_.addChild(cover, z, tag);
    return cover;
}

void HudBackdrop::moveBKAdaptation(bool show) {
    if (show == hud_.backdropShown) return;
    hud_.backdropShown = show;
    if (!bkMoveSprites_[0]) {
        bkMoveSprites_ = {addCover(kDrift, 20004, 11001), addCover(kDrift, 20004, 11002)};
        bkMoveSprites_[1]->setPosition(bkMoveSprites_[0]->getPosition() +
                                       engine::Point{coverWidth(bkMoveSprites_[0]), 0});
        if (engine::Texture* const texture = bkMoveSprites_[0]->getTexture()) texture->setAntiAlias(false);
    }
    for (engine::Sprite* const strip : bkMoveSprites_) fadeCover(strip, show);
    if (show)
        schedule(&HudBackdrop::bkMoveActionTick);
    else
        unschedule(&HudBackdrop::bkMoveActionTick);
}

void HudBackdrop::bkMoveActionTick(float) {
    const float width = coverWidth(bkMoveSprites_[0]);
    engine::Point first = bkMoveSprites_[0]->getPosition() - engine::Point{1, 0};
    // With a width of 1200 and the screen's edge at 0, the first strip wraps from -1200 to 0. The
    // second stood there with the same picture, so no jump is seen.
    if (first.x + width <= MainUI::screen().minX()) first.x += width;
    bkMoveSprites_[0]->setPosition(first);
    bkMoveSprites_[1]->setPosition(first + engine::Point{width, 0});
}

void HudBackdrop::bkFadeAction(bool show) {
    // Hiding a mask that was never shown creates none, but the quick slots are told in either
    // case.
    if (show && !bkMaskSprite_) bkMaskSprite_ = addCover("mainui1/ZHEZHAO", 10004, kNoTag);
    if (bkMaskSprite_) fadeCover(bkMaskSprite_, show);
    parts().quickSlots.lift(show);
}
