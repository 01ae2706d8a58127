/*
 * Builds the HUD's minimap from its layout and then keeps it current. On each frame update()
 * places the markers and slides the picture to follow the hero. Every ten seconds the server is
 * asked for its clock, and the reply fills the time text. Taps open the world map or fold the
 * panel. Folding scales the layout's root, so what must stay in sight is copied out of it first.
 * expanded_ is flipped before an animation starts, because the later steps read it.
 */
#include "Classes/map/touch_small_map.h"

#include <algorithm>
#include <cmath>

#include "Classes/hud/main_ui.h"
#include "Classes/map/game_map.h"
#include "Classes/map/world_map/world_map_listener.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/store/map_kinds.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_hooks.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "VarskMobileCom/Ui/ui_edit/label.h"
#include "engine/base/clock.h"
#include "engine/nodes/label.h"
#include "engine/nodes/sprite.h"
#include "engine/run/action.h"
#include "engine/run/director.h"
#include "kxtek/net/net_data_package.h"

namespace {

const PanelLayout kMinimapLayout{
    "pelk_ditu/ui_xiaoditu_1.gui.xml",
    {"shouqi", "place", "map", "maskCanvas", "pos", "time", "sq", "zuobiao", "ping1", "mingzi", "shijian"}};

constexpr u16 kServerClock = 0x2D03;
constexpr float kClockSeconds = 10;
constexpr int kArrowOrder = 2;     // above the dots
constexpr int kTitleOrder = 5001;  // and tag
// Shared by folding and unfolding, so that either can stop the other while it runs.
constexpr int kFoldingTag = 272727;

void openWorldMap() {
    if (store().getIsSingleMode()) return;
    WorldMapListener::Instance()->Init();
    engine::Director::get().touches().skipTouchEffect();
}

/// The HUD's buttons make room for the map, or close up.
void callBackBKEnd(bool expanded) {
    if (MainUI* const hud = running::hud()) hud->functionBtnMove(expanded);
}

// The minimap is looked up when the hook is called, not when it is filled. Without a HUD, or
// without a minimap in it, the call does nothing.
const HookFilling kExpandMinimap{worldHooks::forceExpandSmallMap, [] {
                                     TouchSmallMap* const minimap =
                                         running::hud() ? running::hud()->getSmallMap() : nullptr;
                                     if (minimap) minimap->forceExpand();
                                 }};

/// Where the picture begins along one axis: the hero in the middle, but no edge of it within the view.
float scrolled(float hero, float view, float picture) {
    // With a view of 150 and a picture of 500, a hero at 100 gives -25. At 480 he would give -405,
    // which is held at -350, where the far edges meet. For a picture smaller than the view the
    // inner min makes both bounds 0, as clamp needs a lower bound that isn't above the upper one.
    return std::clamp(view / 2 - hero, std::min(view - picture, 0.0f), 0.0f);
}

}  // namespace

bool TouchSmallMap::init() {
    if (!openPart(kMinimapLayout)) return false;
    root_ = getSurface()->getMainRoot();
    if (auto* const root = root_.as<KXUIEComponent>()) root->setEnableTransForm(true);
    ui.disableAll({"shouqi", "map", "pos", "time", "ping1"});  // "maskCanvas" takes the taps
    tileLabel_ = ui["zuobiao"];
    addPicture();
    // These stay when the rest folds away.
    copyOut("sq", "btn", 0);
    ui["ping1"].setText("").hide();  // until a ping takes long
    // Moved left by the width of the whole panel, so that it lies beside it and not on it.
    ping_ = copyOut("ping1", "pingValue", -root_.size().width).setText("").hide();
    addTitle();
    // Their copies have taken over, so the originals must not show as well. The hidden "sq" still
    // tells the size of the button.
    ui.hideAll({"sq", "place"});

    onTap({{"maskCanvas", &openWorldMap}, {"btn", [this] {
                                               updateMapPanelExpandState();
                                               engine::Director::get().touches().skipTouchEffect();
                                           }}});
    onReply({{kServerClock, &TouchSmallMap::onClock}});
    // Asks at once; the schedule below repeats it.
    countTime(0);
    schedule(&TouchSmallMap::countTime, kClockSeconds);
    update(0);
    scheduleUpdate();
    return true;
}

void TouchSmallMap::addPicture() {
    const Widget frame = ui["map"];
    if (!frame) return;
    const GameMap* const map = running::world() ? running::world()->getGameMap() : nullptr;
    engine::Node* picture = map ? UIResourcesManage::spriteWithFile(map->getScaleMapPath()) : nullptr;
    // Without a picture an empty node stands in, as large as the map scaled down, because the
    // scrolling and the arrow measure by its size.
    if (!picture) {  // the dots tell enough
        picture = engine::Node::create();
        if (map) picture->setContentSize({map->getMapWidth() / kMinimapScale, map->getMapHeight() / kMinimapScale});
    }
    // Mirrored about its top edge: a child at height - y appears at y in the frame. Whoever places
    // something on the picture has to turn y round like this, as the arrow does.
    picture->setScaleY(-1);
    picture->setAnchorPoint({0, 1});
    picture_ = picture;
    view_ = frame.add(picture).size();

    arrow_ = UIResourcesManage::spriteWithFile("pelkui/res/picture/map/jiantouzhishi.png");
    if (!arrow_) return;
    arrow_.node()->setScaleY(-1);
    picture->addChild(arrow_.node(), kArrowOrder);
}

// The copy becomes a child of this node and not of root_, so the scaling of root_ doesn't reach
// it. It gets a new name, by which the taps can tell it from the original.
Widget TouchSmallMap::copyOut(const char* name, const char* newName, float x) {
    const Widget copy = ui[name].copy();
    if (auto* const widget = copy.as<KXUIEComponent>()) {
        widget->changeName(newName);
        widget->setBtnTouchEffect(false);
    }
    const engine::Point zero = KXUIEditDecode::getRealZeroPositon();
    addChild(copy.moveTo(zero.x + x, zero.y).node());
    return copy;
}

void TouchSmallMap::addTitle() {
    const UserData& player = store();
    const bool noLine = player.isInSingleMode() ||
                        (player.mapKind == map_kind::kDungeon && player.mapSubKind == map_sub_kind::kPlainDungeon);
    const Widget room = ui["mingzi"].setText("");  // it only tells how large the name may be
    engine::Label* const title =
        engine::Label::create(noLine ? std::string(player.mapName) : player.mapName + "(" + player.lineName + ")",
                              {.font = "Arial",
                               .size = 14,
                               .box = room.size(),
                               .vAlign = engine::VAlign::Center,
                               .color = opaqueArgb(player.mapPkAllowed ? kWarningRed : kLeafGreen)});
    title->setScaleY(-1);
    title->setAnchorPoint({0, 1});
    // The title hangs on the copy of "place", so it stays visible when the panel folds.
    if (const Widget place = copyOut("place", "place", 0).disable())
        place.node()->addChild(title, kTitleOrder, kTitleOrder);
}

KXUIPLabelExt* TouchSmallMap::getPingLabel() const { return ping_.as<KXUIPLabelExt>(); }

// ---- Each frame ----

void TouchSmallMap::update(float) {
    const GameWorld* const world = running::world();
    // Between maps there may be no world or no hero; the minimap then keeps its last state.
    if (!world || !world->getUser()) return;
    if (picture_) markers_.updateAllUnitPos(*picture_.node(), world->getAllSprite(), world->getUser());
    fixHeroPosCenter(*world->getUser());
}

void TouchSmallMap::fixHeroPosCenter(const User& hero) {
    const engine::Point place = hero.getPosition() * (1 / kMinimapScale);
    const engine::Size size = picture_.size();
    picture_.moveTo(scrolled(place.x, view_.width, size.width), scrolled(place.y, view_.height, size.height));
    // The arrow is a child of the mirrored picture, hence the turned y and the negated angle.
    if (arrow_) arrow_.moveTo(place.x, size.height - place.y).node()->setRotation(-hero.getMoveData().degree);

    const engine::Point tile{std::trunc(hero.getPositionX() / kTileSize), std::trunc(hero.getPositionY() / kTileSize)};
    // The text is built again only when the hero enters another tile. shownTile_ starts at -1, -1,
    // which differs from any tile of a hero within the map, so the first one is written.
    if (tile != shownTile_) tileLabel_.setText(kxStringFormat("({0%.0f},{1%.0f})", tile.x, tile.y));
    shownTile_ = tile;
}

// ---- The server's clock ----

void TouchSmallMap::countTime(float) {
    KXSenderHandler::requestSystemClock(static_cast<u32>(engine::clock::wallSeconds()));
}

void TouchSmallMap::onClock(NetDataPackage* reply) {
    const u32 seconds = reply->popU32();
    // A reply that is too short leaves the former time standing.
    if (reply->failed()) return;
    serverClock_ = seconds;
    // 45296 seconds give 12:34. The minutes wrap at 60, the hours don't wrap.
    ui["shijian"].setText(kxStringFormat("{0%02d}:{1%02d}", seconds / 3600, seconds / 60 % 60));
}

// ---- Folding ----

void TouchSmallMap::forceExpand() {
    if (!expanded_) updateMapPanelExpandState();
}

void TouchSmallMap::updateMapPanelExpandState() {
    expanded_ = !expanded_;
    // A second tap can come while the panel still moves. Without this the old sequence would go on
    // scaling and run its last callback against the new state.
    root_.node()->stopActionByTag(kFoldingTag);
    if (expanded_)
        unfold();
    else
        fold();
    MainUI* const hud = running::hud();
    // The tool bar is told of each unfolding, but of a folding only outside single mode and
    // dungeons.
    if (hud && (expanded_ || !(store().getIsSingleMode() || store().isInDungeon()))) hud->showToolBarBtn(expanded_);
}

void TouchSmallMap::fold() {
    // The HUD closes up once the panel has shrunk, after 0.2 seconds. The height ends just above
    // zero, which keeps the node's transform invertible.
    engine::Action* const steps = engine::sequence(
        {engine::scaleTo(0.2f, 1, 0.00001f), engine::callFunction([] { callBackBKEnd(/*expanded=*/false); })});
    root_.node()->runAction(steps)->setTag(kFoldingTag);
    callBackBKDown();
    // The copy shows only if the layout's own "ping1" holds a text, that is, when there is
    // something to tell.
    if (!ui["ping1"].text().empty()) ping_.show();
}

void TouchSmallMap::unfold() {
    ping_.hide();
    // The reverse order of folding: the HUD makes room first, the panel grows after 0.25 seconds,
    // and tile and clock appear at 0.55 seconds, when it has its full height.
    engine::Action* const steps =
        engine::sequence({engine::callFunction([] { callBackBKEnd(/*expanded=*/true); }), engine::delay(0.25f),
                          engine::scaleTo(0.3f, 1, 1), engine::callFunction([this] { callBackBKDown(); })});
    root_.node()->runAction(steps)->setTag(kFoldingTag);
}

void TouchSmallMap::callBackBKDown() { ui.showAll({"pos", "time"}, expanded_); }
