/*
 * Carries the icon of a won item from the map into the HUD by handing over from one node to
 * another: the node on the map plays the first step, puts a new node into the HUD at the same
 * place on the screen, and removes itself. One flight jumps aside, turns into a glow and ends at
 * the portrait; the other goes to the temporary bag. Icons for the bag share g_bUpdateNum:
 * creating one raises it, and a landing takes it and refreshes the counter. Without a HUD the node
 * just leaves.
 */
#include "Classes/combat/kx_drop_item_node.h"

#include <cmath>

#include "Classes/hud/main_ui.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/store/lasting.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/units/figures/frame_effect_node.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "engine/nodes/label.h"
#include "engine/nodes/sprite.h"
#include "engine/run/action.h"
#include "kxtek/base/random.h"

namespace {

constexpr float kUsualScatter = 64;
constexpr int kFlyingIconOrder = 101;

PerMap<bool> g_bUpdateNum = false;  // the temporary bag's counter is behind: the first icon to land mends that

float drawOfFour() { return static_cast<float>(getRandomInt(0, 4)); }
// Only a draw of 0 gives -1.
float mostlyPositive() { return drawOfFour() > 0 ? 1.0f : -1.0f; }

engine::Point portraitIn(const MainUI& hud) { return hud.convertToNodeSpace(hudPortrait::frameCentre()); }

// A corner at the origin is taken to mean that there is no button, and the portrait stands in.
// Otherwise half the button's size is subtracted: a corner at (300, 200) with a button of 80 by 60
// gives (260, 170).
engine::Point tempBagIn(const MainUI& hud) {
    const engine::Point corner = hud.getTempBagPos(0);
    if (corner == engine::Point{}) return portraitIn(hud);
    return {corner.x - hud.getFuncBtnSize().width / 2, corner.y - hud.getFuncBtnSize().height / 2};
}

void leaveParent(engine::Node* node) { node->removeFromParent(); }

/// The glow flies to where the portrait is by then.
void callbackDropItemAction(engine::Node* glow) {
    const MainUI* const hud = MainUI::getInstance();
    // The HUD may have gone during the glow's wait; there is no portrait to fly to then.
    if (!hud) return leaveParent(glow);
    glow->runAction(engine::sequence({engine::moveTo(1, portraitIn(*hud)), engine::callWithNode(leaveParent)}));
}

/// The icon has landed.
void callbackDropItemActionToTempBag(engine::Node* icon) {
    icon->removeFromParent();
    // The flag is taken before the HUD is tested, so it is used up even when there is no counter
    // to refresh.
    if (g_bUpdateNum.take() && MainUI::getInstance()) MainUI::getInstance()->updateTeampBagNum();
}

}  // namespace

KXDropItemNode::KXDropItemNode(std::string picture, float scatter)
    : picture_(std::move(picture)), scatter_(scatter > 0 ? scatter : kUsualScatter) {}

KXDropItemNode* KXDropItemNode::createDropItemWithCCSprite(const std::string& picture, float scatter) {
    auto* const node = engine::autoreleased(new KXDropItemNode(picture, scatter));
    if (engine::Sprite* const icon = UIResourcesManage::spriteWithFile(picture)) {
        // Only the icon is flipped here. The factory for the temporary bag flips the whole node
        // instead, so that the name on the icon turns with it.
        icon->setScaleY(-1);
        node->addChild(icon);
    }
    return node;
}

KXDropItemNode* KXDropItemNode::createDropItemWithSpriteNode(const std::string& picture, float scatter) {
    auto* const node = engine::autoreleased(new KXDropItemNode(picture, scatter));
    if (FrameEffectNode* const icon = FrameEffectNode::spriteWithFile(picture)) node->addChild(icon);
    return node;
}

KXDropItemNode* KXDropItemNode::createDropItemWithCCSpriteToTempBag(const std::string& picture, const std::string& name,
                                                                    int quality) {
    auto* const node = engine::autoreleased(new KXDropItemNode(picture, 0));
    node->setScaleY(-1);
    // Raised before the picture is looked up; with a missing picture the flag waits for the next
    // icon that lands.
    g_bUpdateNum = true;
    engine::Sprite* const icon = UIResourcesManage::spriteWithFile(picture);
    if (!icon) return node;
    engine::Label* const label = engine::Label::create(name, {.font = "Helvetica-Bold", .size = 16, .outline = 8});
    label->setAnchorPoint({0.5f, 0.5f});
    // In the icon's own coordinates, so the name is centred above its upper edge: for an icon of
    // 40 by 40 it sits at (20, 52).
    label->setPosition({icon->getContentSize().width / 2, icon->getContentSize().height * 1.3f});
    label->setColor(KXUtilExt::getInstance()->getColor3B(getQualityColor(quality)));
    icon->addChild(label, 1);
    node->addChild(icon);
    return node;
}

// Goes through world coordinates, since map and HUD have different parents. The node must still be
// on the map, so callers ask before they remove it.
engine::Point KXDropItemNode::placeInHud(const engine::Node& hud) const {
    return hud.convertToNodeSpace(convertToWorldSpace({}));
}

void KXDropItemNode::playDropItemAction(const engine::Point& start) {
    // Steps of scatter_ on top of 32 pixels: a draw of 2 with the usual 64 gives 160. Sine and
    // cosine then shorten this, and each call draws anew.
    const auto distance = [this] { return drawOfFour() * scatter_ + 32; };
    // These angles count as radians: they give four uneven directions.
    const float dx = mostlyPositive() * std::sin(360 * drawOfFour()) * distance();
    const float dy = -std::cos(360 * drawOfFour()) * distance();
    const engine::Point top{start.x + mostlyPositive() * dx / 2, start.y - dy / 2 - 300};
    runAction(engine::sequence({engine::bezierTo(1, {start, top, {start.x + dx, start.y + dy}}), engine::delay(0.1f),
                                engine::callMember(this, &KXDropItemNode::itemChangeToUieffect)}));
}

void KXDropItemNode::itemChangeToUieffect() {
    if (MainUI* const hud = MainUI::getInstance()) {
        KXNode* const glow = KXNode::node();
        glow->setPosition(placeInHud(*hud));
        hud->addChild(glow);
        addSimpleAnimat(glow, "uieffect/itemicon_glow/output/itemicon_glow.xml", "itemicon_glow", /*loop=*/true);
        // The glow's animation loops and would not end by itself. It rests for one second, flies
        // for another, and leaveParent() then takes it away.
        glow->runAction(engine::sequence({engine::delay(1), engine::callWithNode(callbackDropItemAction)}));
    }
    removeFromParent();
}

void KXDropItemNode::playDropItemActionToTempBag(const engine::Point& at) {
    setPosition(at);
    runAction(engine::sequence(
        {engine::delay(0.1f), engine::callMember(this, &KXDropItemNode::callbackDropItemActionToTempBag2)}));
}

void KXDropItemNode::callbackDropItemActionToTempBag2() {
    MainUI* const hud = MainUI::getInstance();
    // The picture is loaded again for the HUD. The name was a child of the old icon and is not
    // copied, so it disappears with this node.
    if (engine::Sprite* const icon = hud ? UIResourcesManage::spriteWithFile(picture_) : nullptr) {
        const engine::Point from = placeInHud(*hud), to = tempBagIn(*hud);
        const float side = getRandomInt(0, 2) ? 1.0f : -1.0f;
        // The curve swings out to a random side. From (100, 100) to (500, 300) the bend lies at
        // (300, 320) or at (-100, 320).
        const engine::Point bend{from.x + side * (to.x - from.x) / 2, to.y + (to.y - from.y) / 10};
        icon->setPosition(from);
        hud->addChild(icon, kFlyingIconOrder);
        icon->runAction(engine::sequence({engine::bezierTo(1, {from, bend, to}), engine::delay(0.2f),
                                          engine::callWithNode(callbackDropItemActionToTempBag)}));
    }
    removeFromParent();
}
