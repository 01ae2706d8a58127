/*
 * Draws one map as a scrollable picture and keeps the marks on it current. Show fills the lists,
 * loads the picture with its path layer, and then lays the hero and the marks on it; these need
 * picture_ and path_, so a map without a picture ends after the lists. Marks, names and effects
 * hang below the picture and go with it when another map is shown. From then on update moves the
 * hero's mark, and a slower timer asks how the dungeons stand. Taps and chosen rows end in
 * window_, which sends the hero off.
 */
#include "Classes/map/world_map/world_map.h"

#include <bit>

#include "Classes/app/main_controller.h"
#include "Classes/map/tiles.h"
#include "Classes/map/world_map/kx_change_line.h"
#include "Classes/map/world_map/world_map_listener.h"
#include "Classes/map/world_map/world_map_manager.h"
#include "Classes/map/world_map/world_map_path.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/map/mapinfo_request.h"
#include "Classes/store/map_kinds.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/controls.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_texts.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "engine/nodes/label.h"
#include "kxtek/ui/scroll_node.h"

namespace {

const PanelLayout kWorldMapLayout{
    "pelk_ditu/ui_zhankaiditu_1.gui.xml",
    {"kuang2", "text1", "close",    "but5",           "page_1",         "page_2",        "page_3", "b1",
     "b2",     "b3",    "gundong1", "gundong2",       "gundong3",       "xuanz1",        "xuanz2", "xuanz3",
     "zs1",    "zs2",   "zs3",      "itemHighLight1", "itemHighLight2", "itemHighLight3"}};

constexpr TextId kDungeonNotOpen{1, 3049};
constexpr TextId kDungeonNotActive{1, 3050};

constexpr float kDungeonRefreshSeconds = 3;
constexpr float kMarkerSide = 32;
constexpr int kPortalTag = 1001;
constexpr int kHeroMarkOrder = 1000;

/// A mark on the picture that can be tapped.
class MapMarker : public UIComponent {
  public:
    explicit MapMarker(std::function<void()> onTap) : onTap_(std::move(onTap)) {
        setContentSize({kMarkerSide, kMarkerSide});
        setAnchorPoint({0.5f, 0.5f});
        Widget(this).enable();
    }
    void onTouchEnded(const UETouchEvent*) override {
        const std::string surface = surfaceFile();
        onTap_();
        reportUIEvent(surface, /*component=*/"", "actionfunction");
    }

  private:
    std::function<void()> onTap_;
};

}  // namespace

// The task flag and the dungeon id serve one opening of the window. The manager's first request
// and updateDungeonInfoTick both read them, so they are cleared before the next one.
WorldMap::~WorldMap() {
    store().worldMapDungeonInfo = false;
    store().autoRunDungeonId = 0;
}

bool WorldMap::init() {
    if (!open(kWorldMapLayout)) return false;
    KXUtilExt::getInstance()->setBlackScreen(this, 76);
    scroll_ = ui["kuang2"].scrollNode();
    if (!scroll_) return false;
    scroll_->setHorizontalScroll(true);
    scroll_->setVerticalScroll(true);
    scroll_->setElasticity(false);
    scroll_->setMoveThreshold(20);
    arrows_ = EdgeArrows(ui, ui["kuang2"]);
    ui.disableAll({"but1", "but2", "but3", "but4", "pk"});  // they lie over the picture
    for (const char* const tab : {"b1", "b2", "b3"}) withoutPressEffect(ui[tab]);
    lists_.emplace(ui, [this](const MapinfoElement& element) { go(element); });
    onTap({{"close", [this] { window_.WMM_Unactive(); }},
           {"but5", [this] { window_.WMM_Up(shownMapId_); }},
           {"but9", [] { showPanel(KXChangeLine::node()); }},
           {"b1", [this] { lists_->toggle(MapLists::kDungeons); }},
           {"b2", [this] { lists_->toggle(MapLists::kMonsters); }},
           {"b3", [this] { lists_->toggle(MapLists::kExits); }}});
    scheduleUpdate();
    schedule(&WorldMap::updateDungeonInfoTick, kDungeonRefreshSeconds);
    return true;
}

void WorldMap::Show(const WM& entry, const std::vector<MapinfoElement>& elements, const engine::Size& mapSize,
                    bool pkFlag) {
    shownMapId_ = entry.mapId;
    ui["but5"].enable(store().mapKind != map_kind::kDungeon);
    ui["text1"].setText(entry.mapName + "(" + store().lineName + ")");
    ui["pk"].show(!pkFlag);
    lists_->ShowTable(elements);
    // The lists are filled by now and can still be used. The marks are skipped, since placeOf
    // would go through a null path_.
    if (!showPicture(mapSize)) return warn("No Map Source");
    ShowPlayer();
    for (const MapinfoElement& element : elements) mark(element);
}

bool WorldMap::showPicture(const engine::Size& tiles) {
    if (picture_) scroll_->removeComponent(picture_.get(), /*cleanup=*/true);
    // Both were children of the old picture. They are cleared before the loading, which may fail,
    // so that update and followHero meet null and not a dead node.
    path_ = nullptr;
    hero_ = nullptr;
    picture_ = UIResourcesManage::spriteWithFile(kxStringFormat("{0%s}{1%06d}.png", kMapPictures, shownMapId_));
    if (!picture_) return false;
    picture_->setAnchorPoint({0, 1});
    // Mirrors the picture about its anchored top edge. The children inherit this, and addEffect
    // cancels it with a second flip.
    picture_->setScaleY(-1);
    const auto run = [this](int x, int y) { window_.WMM_Path(shownMapId_, x, y); };
    path_ =
        engine::autoreleased(new WorldMapPath(picture_->getContentSize(), tiles, shownMapId_ == store().mapId, run));
    picture_->addChild(path_);
    scroll_->addComponent(picture_.get());
    scroll_->resetBounds();
    scroll_->setCameraAt(0, 0, /*center=*/true);
    return true;
}

// ---- What there is on the map ----

WorldMap::NpcMark WorldMap::markOfNpc(u32 functions) {
    constexpr u32 kRanked = 0x1FFFFF80;  // these go before the low bits
    constexpr u32 kPictured = 1 << 26 | 1 << 25 | 1 << 24 | 1 << 21 | 1 << 19 | 1 << 17 | 1 << 13 | 1 << 11;
    constexpr u32 kGates = 0x30;
    // Only the highest ranked bit decides. 0x2810 has bits 13, 11 and 4: bit_floor leaves bit 13,
    // which is pictured, so the answer is Picture. 0x6000 leaves bit 14, which is not, so the
    // answer is None although bit 13 is set too.
    if (functions & kRanked) return std::bit_floor(functions & kRanked) & kPictured ? NpcMark::Picture : NpcMark::None;
    // Reached without ranked bits: 0x10 is a gate, while 0x11 is nothing, as bit 0 rules the gate
    // out.
    return !(functions & 1) && functions & kGates ? NpcMark::Gate : NpcMark::None;
}

// Goes from tile to world point to picture point. The hero's position passes through the same
// getPos, so he and the marks share one scale.
engine::Point WorldMap::placeOf(const MapinfoElement& element) const {
    return path_->getPos(tileCorner(element.x, element.y));
}

void WorldMap::mark(const MapinfoElement& element) {
    switch (element.kind) {
        case MapinfoElement::kNpc:
            return ShowNpc(element);
        case MapinfoElement::kMonster:
            return ShowMonster(element);
        case MapinfoElement::kActivity:
            return CreateButton(element, "npc1.png");
        case MapinfoElement::kGathering:
            return CreateButton(element, "cjw.png");
        case MapinfoElement::kTransfer:
            return ShowTransfer(element);
        case MapinfoElement::kDungeon:
            if (element.isOpen()) showDungeon(element);
            return;
    }
}

void WorldMap::ShowNpc(const MapinfoElement& element) {
    const NpcMark look = markOfNpc(element.npcFlags);
    if (look != NpcMark::None) CreateButton(element, look == NpcMark::Picture ? "npc1.png" : nullptr);
}

void WorldMap::ShowMonster(const MapinfoElement& element) {
    CreateButton(element, "gw.png");
    addName(element, kWarningRed, /*above=*/30);
}

void WorldMap::ShowTransfer(const MapinfoElement& element) {
    addEffect("dump_small", placeOf(element));
    addName(element, kGoldYellow, /*above=*/20);
}

/// Without a picture it is a gate.
void WorldMap::CreateButton(const MapinfoElement& element, const char* picture) {
    // The element is captured by value, because a tap may come after the caller's list has gone.
    auto* const marker =
        engine::autoreleased(new MapMarker([this, element] { window_.WMM_Path(shownMapId_, element); }));
    marker->setPosition(placeOf(element));
    picture_->addChild(marker);
    const engine::Point middle = Widget(marker).middle();
    engine::Node* const look = picture ? UIResourcesManage::spriteWithFile(kMapPictures + picture)
                                       : addMapEffect(*marker, "dump_small", middle);
    if (picture) marker->addChild(Widget(look).moveTo(middle.x, middle.y).node());
}

void WorldMap::addName(const MapinfoElement& element, int colour, float above) {
    engine::Label* const label = engine::Label::create(
        element.name,
        {.font = "Helvetica-Bold", .size = 16, .box = {}, .color = static_cast<u32>(colour), .outline = 8});
    // Exits lie at the edges.
    const engine::Point half = Widget(label).middle();
    const engine::Size& room = picture_->getContentSize();
    const engine::Point place = placeOf(element);
    // Keeps the name within the sides and below the top. With a picture 800 wide and a name 100
    // wide, x stays within 50 to 750, so an exit at 790 is named at 750. The lower bound is
    // applied last, so a name wider than the picture starts at its left edge.
    label->setPosition(
        {std::max(half.x, std::min(place.x, room.width - half.x)), std::min(place.y + above, room.height - half.y)});
    picture_->addChild(label);
}

engine::Node* WorldMap::addEffect(const char* name, const engine::Point& place, int order) {
    engine::Node* const effect = addMapEffect(*picture_, name, place, order);
    if (effect) effect->setScaleY(-1);
    return effect;
}

void WorldMap::showDungeon(const MapinfoElement& element) {
    Widget(addEffect("chuansongmen_small", placeOf(element))).setTag(kPortalTag);
}

void WorldMap::updateDungeonInfo(const std::vector<MapinfoElement>& dungeons) {
    // An empty answer changes nothing. Otherwise the portals are taken off one by one until no
    // child bears their tag, and are then set anew; the effects of exits lack the tag and stay.
    if (dungeons.empty() || !picture_) return;
    while (engine::Node* const portal = picture_->getChildByTag(kPortalTag)) portal->removeFromParent();
    for (const MapinfoElement& dungeon : dungeons) showDungeon(dungeon);
    lists_->updateDungeons(dungeons);
}

void WorldMap::updateDungeonInfoTick(float) {
    // No map has been shown yet. The answer to the question reaches the manager's onDungeons,
    // which passes it on only while the hero's own map is shown.
    if (shownMapId_ <= 0) return;
    MapInfoDugeonRequest question;
    question.taskFlag = store().worldMapDungeonInfo;
    question.mapId = static_cast<u32>(shownMapId_);
    question.dungeonId = store().autoRunDungeonId;
    KXSenderHandler::sendMessage(&question);
}

// ---- The hero ----

void WorldMap::ShowPlayer() {
    if (shownMapId_ != store().mapId) return;
    hero_ = addEffect("minimap_self", {}, kHeroMarkOrder);
    followHero(/*moveCamera=*/true);
}

void WorldMap::update(float) {
    const bool showsWay = path_ && path_->GetSearching();
    // Once the player scrolls while a way is shown, dragged_ holds until the way ends, even after
    // the scrolling has stopped. Meanwhile the camera stays where he left it, though the hero's
    // mark still moves; the next way takes the camera back.
    dragged_ = showsWay && (dragged_ || scroll_->getMoving());
    followHero(/*moveCamera=*/showsWay && !dragged_);
    arrows_.update();
}

void WorldMap::followHero(bool moveCamera) {
    if (!hero_ || !running::world()) return;
    const engine::Point place = path_->getPos(running::world()->getUser()->getPosition());
    hero_->setPosition(place);
    // The scroll node counts from the top, the picture from the bottom: with a height of 600, y
    // 450 becomes 150.
    const float fromTop = picture_->getContentSize().height - place.y;
    scroll_->setTargetPosition(place.x, fromTop);
    if (moveCamera) scroll_->setCameraAt(place.x, fromTop, /*center=*/true);
}

/// For a row of the lists.
void WorldMap::go(const MapinfoElement& element) {
    // Passed whole, so that the hero deals with the monster on arrival. The last line of this
    // method gives only a tile, and he just walks there.
    if (element.kind == MapinfoElement::kMonster) return window_.WMM_Path(shownMapId_, element);
    if (element.kind == MapinfoElement::kDungeon) {
        // The first reason that applies is the one told: not open, then visits used up (both
        // counts 3, say), then not active.
        if (!element.countShown) return warn(kDungeonNotOpen);
        if (element.firstCount == element.secondCount) return warn(kVisitsUsedUp);
        if (!element.active) return warn(kDungeonNotActive);
        return window_.toDungeon(shownMapId_, element.x, element.y);
    }
    window_.WMM_Path(shownMapId_, element.x, element.y);
}
