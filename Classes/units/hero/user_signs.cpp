// What only the hero carries: the sign of a run over his head, and the arrows at his feet.
#include <cmath>

#include "Classes/map/map_marks.h"
#include "Classes/map/tiles.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/store/map_kinds.h"
#include "Classes/store/running.h"
#include "Classes/store/user_data.h"
#include "Classes/units/figures/frame_effect_node.h"
#include "Classes/units/hero/user.h"
#include "Classes/units/things/map_unit.h"
#include "Classes/units/unit_labels.h"
#include "Classes/units/unit_tags.h"
#include "Classes/world/game_world.h"
#include "Classes/world/yq_event_manager.h"
#include "VarskMobileCom/Ui/base_ui/image_button.h"
#include "kxtek/graphics/util_tool.h"

namespace {

void addStopFollowingButton(engine::Node& sign, const engine::Size& words, ActionListener* world) {
    // Makes a new sprite with each call: the button takes two, and a node can have but one parent.
    const auto picture = [] { return unit_label::picture("pelkui/res/picture/zudui/gs.png", {0.5f, 0.5f}, {}); };
    engine::Sprite* const normal = picture();
    if (!normal) return;
    // Twice the picture each way. For a picture of 40 by 20 that is 80 by 40, and the button sits
    // 60 to the right of the words' width and 30 below their height.
    const engine::Size size{normal->getContentSize().width * 2, normal->getContentSize().height * 2};
    ImageButton* const button = ImageButton::buttonWithCCNode(normal, picture(), size);
    button->setAction("cancelFollowLeader", world);
    button->setPosition(words.width + 0.75f * size.width, words.height - 0.75f * size.height);
    sign.addChild(button);
}

bool isAtTaskSpot(const User& hero) {
    const UserData& player = store();
    // In tiles: the target is kept in tiles, his position in map units. Half a tile off both ways
    // is a distance of 0.71 and counts as there; a whole tile both ways, 1.41, doesn't.
    const KXPoint way{static_cast<float>(player.missionTargetX) - hero.getPositionX() / kTileSize,
                      static_cast<float>(player.missionTargetY) - hero.getPositionY() / kTileSize};
    // mapId is signed: a map 40000 is held there as -25536, and the cast makes it 40000 again.
    return player.missionTargetMap == static_cast<u16>(hero.mapId) && UtilTool::caculateDistanceWithPoint(way) < 1;
}

}  // namespace

// ---- The sign of a run ----

void User::showAutoRunEffect(bool show) {
    // The child node itself tells whether the sign is on. One that is already there keeps its
    // words, even if he has begun to follow a leader since.
    if (show == showsAutoRunSign()) return;
    if (show)
        addAutoRunSign();
    else if (!store().getIsFollowLeader())
        removeAutoRunSign();
}

bool User::showsAutoRunSign() const { return getChildByTag(unit_tag::kAutoRunSign) != nullptr; }

void User::addAutoRunSign() {
    UserData& player = store();
    const bool follows = player.getIsFollowLeader();
    FrameEffectNode* const words =
        follows ? loopingEffect("uieffect/follow_leader/output/follow_leader.xml", "follow_leader")
                : loopingEffect("v2q/effect/auto_leading/output/auto_leading.xml", "auto_leading");
    float y = getGender() == 0 ? -181 : -176;
    if (getLegionNode() && getChildByTag(unit_tag::kTitle)) y -= 25;
    KXNode* const sign = KXNode::node();
    sign->setPosition(-30, y);
    sign->addChild(words);
    if (follows) addStopFollowingButton(*sign, words->getContentSize(), dynamic_cast<ActionListener*>(world()));
    addChild(sign, 1, unit_tag::kAutoRunSign);

    player.missionTargetActive = false;
    hudTracker::showTipAnimation(false);
}

void User::removeAutoRunSign() {
    UserData& player = store();
    removeChildByTag(unit_tag::kAutoRunSign);
    // Judged by where he is at this moment. In the air, or with the team track hidden, and away
    // from the spot, neither the target nor the tip is changed.
    if (isAtTaskSpot(*this)) {
        player.missionTargetActive = true;
        hudTracker::showTipAnimation(false);
    } else if (!inFlight && !player.teamTrackHidden) {
        hudTracker::showTipAnimation(true);
    }
}

// ---- Arrows ----

void User::updateArrows(float dt) {
    // Points at the cart anew with each frame, as both may move. The frame that brings the time to
    // zero or below passes false, which removes the arrow and sets the time to -1.
    if (escortGuideTime_ > 0) showGuideToBiaoche((escortGuideTime_ -= dt) > 0);

    // While he moves, the wait starts over and an arrow already shown stays as it was. Once he has
    // stood long enough, it is turned with each frame.
    if (!isStanding() || (isBattle() && !guideShown_)) guideTime_ = guideInterval;
    const UserData& player = store();
    if (player.mapKind != map_kind::kDungeon && !player.isInSingleMode()) return;
    if (guideTime_ > 0 && (guideTime_ -= dt) > 0) return;
    if (!guideShown_) {
        guideShown_ = showGuide();
    } else if (isBattle() || guidePoint_ == KXPoint{} || !showGuide()) {
        removeChildByTag(unit_tag::kGuideArrow);
        guideShown_ = false;
        guideTime_ = guideInterval;
    }
}

bool User::showGuide() {
    const UserData& player = store();
    GameWorld* const game = running::world();
    if (!player.guideArrowEnabled || player.mapSubKind == map_sub_kind::kTower || !game) return false;
    // Stored even when there is no next place.
    guidePoint_ = player.isInSingleMode() ? game->getNextPoint() : YQEventManager::getEventManager()->getNextPoint();
    if (guidePoint_ == KXPoint{}) return false;
    pointArrow(unit_tag::kGuideArrow, guidePoint_);
    return true;
}

void User::showGuideToBiaoche(bool show) {
    const Unit* const cart = show && world() ? world()->getSpFromId(store().getBiaocheId()) : nullptr;
    if (!cart) {
        escortGuideTime_ = -1;
        return removeChildByTag(unit_tag::kCartArrow);
    }
    if (cart->getPosition() != KXPoint{}) pointArrow(unit_tag::kCartArrow, cart->getPosition());
}

void User::pointArrow(int tag, const KXPoint& at) {
    engine::Node* ground = getChildByTag(tag);
    if (!ground) {
        ground = KXNode::node();
        // The squash sits on the outer node and the turn on the inner one. On a single node the
        // arrow would shrink along its own length instead of lying on the ground.
        ground->setScaleY(0.5f);  // it lies flat
        ground->addChild(MapUnit::initMapUnit("v2q/effect/arrow/output/arrow.xml", "arrow"), 0, tag);
        addChild(ground, 0, tag);
    }
    // Unturned it points up.
    ground->getChildByTag(tag)->setRotation(at == getPosition() ? 0 : fixDegree(getPosition(), at) - 90);
}
