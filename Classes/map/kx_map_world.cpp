/*
 * Builds one world out of its config and keeps its planes under one camera. The constructor turns
 * the records into nodes: tile maps first, as they set ground_, background_ and backgroundShare_,
 * then images and sprites, which hang on layer_, backLayer_ or drifting_. Placing or moving the
 * camera goes to layer_ first, then to the tile maps, and ends in followCamera, which reads back
 * where the layer's camera came to rest. Particle effects follow the same camera through the
 * statics of ParticleSystemExt, which worlds share.
 */
#include "Classes/map/kx_map_world.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "Classes/app/main_controller.h"
#include "Classes/store/map_kinds.h"
#include "Classes/store/running.h"
#include "Classes/store/user_data.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/gl/state.h"
#include "kxtek/base/strings.h"
#include "kxtek/files/xml_node.h"
#include "kxtek/graphics/bricks.h"
#include "kxtek/graphics/sprite_data.h"
#include "kxtek/particles/particle_system.h"
#include "kxtek/resource/resource_manager.h"
#include "kxtek/scene/dyn_map.h"
#include "kxtek/scene/world_image.h"
#include "kxtek/scene/world_sprite.h"

namespace {

// Comes on top of backgroundShare_: with a background 1000 wide in a world of 2000, a camera at x
// 100 puts the background's at 100 * 0.5 * 0.5 = 25.
constexpr float kBackgroundPace = 0.5f;
constexpr int kBackLayer = -2;  // of the editor: this one and those below lie behind the ground

/// Groups 2 and 4, right below and above the units, are the game's own.
int groupOfEditorLayer(int layer) { return KXCellWorldLayer::kGroundGroup + layer + (layer > 0) - (layer < 0); }

// planeOf compares with this for equality, so in a dungeon a tile map at -2 or -3 belongs to the
// ground plane.
int backgroundLayer() {
    const bool inDungeon = store().mapKind == map_kind::kDungeon;
    return inDungeon ? -4 : kBackLayer;
}

/// The number that the editor's words give a key, the last time they name it: "type=1;speed=0.5|relative=0.4".
std::optional<float> editorProperty(const std::string& words, std::string_view separator, std::string_view key) {
    // Empty until the key is named, so that callers can tell a missing key from a 0. With ";" as
    // separator the words above give 0.5 for "speed"; an item without "=" is passed over.
    std::optional<float> value;
    for (const std::string& part : stringSplit(words, "|")) {
        for (const std::string& item : stringSplit(part, separator)) {
            const std::vector<std::string> sides = stringSplit(item, "=");
            if (sides.size() > 1 && sides[0] == key) value = stringToFloat(sides[1]);
        }
    }
    return value;
}

void applyParallax(engine::Node& node, const std::string& words, std::string_view separator) {
    // relative=0.4 gives a factor of 0.6 on both axes. Without the key the node keeps the factor
    // it has.
    if (const auto relative = editorProperty(words, separator, "relative"))
        node.setParallaxFactor({1 - *relative, 1 - *relative});
}

// One part with two or more items is enough: "type=1;speed=0.5" drifts, "relative=0.4" alone
// doesn't.
bool isDrifting(const KXWorldMaptImage& record) {
    const std::vector<std::string> parts = stringSplit(record.img_data, "|");
    return std::any_of(parts.begin(), parts.end(), [](const auto& part) { return stringSplit(part, ";").size() > 1; });
}

}  // namespace

// lastMapData already reads config_ and resource_ here, so both must stay declared before the
// layers. Without a resource it finds nothing, and the cameras have no bounds.
KXMapWorld::KXMapWorld(KXResourceUnit* resource, const KXWorldConfig& config)
    : config_(config),
      resource_(resource),
      layer_(engine::autoreleased(new KXCellWorldLayer(lastMapData(Plane::Ground)))),
      backLayer_(engine::autoreleased(new KXCellWorldLayer(lastMapData(Plane::Background)))) {
    if (resource_) {
        // Maps have to come before images: addImage hangs up a drifting one only when background_
        // is set.
        for (const auto& [index, record] : config_.unit_map) addMap(record);
        for (const auto& [index, record] : config_.unit_image) addImage(record);
        for (const auto& [index, record] : config_.unit_sprite) addSprite(record);
    }
    for (const auto& [index, region] : config_.music) {
        const engine::Rect area(static_cast<float>(region.x), static_cast<float>(region.y),
                                static_cast<float>(region.width), static_cast<float>(region.height));
        music_.push_back({area, region.music_data, index, region.interval, region.randomNum, region.iscirculate});
    }
    front_->addChild(layer_.get(), 1);
    back_->addChild(backLayer_.get(), 1);
    // From back to front: background, drifting images, then all that stands in the world. Only
    // front_ is scaled, so whatever hangs elsewhere has to allow for the scale itself.
    addChild(back_.get(), -2);
    addChild(drifting_.get(), -1);
    addChild(front_.get(), 1);
    ParticleSystemExt::showSpace = layer_.get();
}

KXMapWorld::~KXMapWorld() {
    // A world built later may have taken the pointer over already; its layer must then stay in
    // place.
    if (ParticleSystemExt::showSpace == layer_.get()) ParticleSystemExt::showSpace = nullptr;
}

// ---- What the editor placed ----

const KXMapData* KXMapWorld::dataOf(const KXWorldObjectMap& record) const {
    return resource_ ? resource_->getMapData(record.images, record.map_name) : nullptr;
}

KXMapWorld::Plane KXMapWorld::planeOf(const KXWorldObjectMap& record) {
    return record.priority == backgroundLayer() ? Plane::Background : Plane::Ground;
}

/// Of the tile map that the plane's camera moves, so that what stands there stays on it.
const KXMapData* KXMapWorld::lastMapData(Plane plane) const {
    // Backwards, because addMap lets a later map replace an earlier one in ground_ or background_.
    // The layer must be bounded by the map that wins there, and records without data are passed
    // over in both places.
    for (auto entry = config_.unit_map.rbegin(); entry != config_.unit_map.rend(); ++entry) {
        if (planeOf(entry->second) != plane) continue;
        if (const KXMapData* const data = dataOf(entry->second)) return data;
    }
    return nullptr;
}

void KXMapWorld::addMap(const KXWorldObjectMap& record) {
    const KXMapData* const data = dataOf(record);
    if (!data) return;
    const bool isBackground = planeOf(record) == Plane::Background;
    const engine::Size world{static_cast<float>(config_.width), static_cast<float>(config_.height)};
    const engine::Size own{static_cast<float>(data->getWidthPixel()), static_cast<float>(data->getHeighPixel())};
    // An ordinary map is given the size of the world, a background its own, which the share below
    // sets against the world's.
    const engine::Size& size = isBackground ? own : world;
    KXDynMap* const map = engine::autoreleased(new KXDynMap(data, size.width, size.height));
    map->setDynamic(IS_TILE_DYNAMIC);
    applyParallax(*map, record.map_data, ",");
    (isBackground ? background_ : ground_) = map;
    (isBackground ? back_ : front_)->addChild(map, record.priority, 0);
    // A world without a size would mean a division by zero; the share then keeps its {1, 1}.
    if (isBackground && world.width > 0 && world.height > 0)
        backgroundShare_ = {own.width / world.width, own.height / world.height};
}

void KXMapWorld::addImage(const KXWorldMaptImage& record) {
    const KXBricks* const bricks = resource_->getImages(record.img_name);
    if (!bricks || !bricks->isActive(record.tile_id)) return;
    KXWorldImage* const image = engine::autoreleased(new KXWorldImage(bricks, record));
    // Layers -2, -1, 0, 1 and 2 give groups 0, 1, 3, 5 and 6; numbers beyond these are no group,
    // and the layer ignores the image. The tag has to be set before addWorldChild, which reads the
    // group from it.
    image->setTag(groupOfEditorLayer(record.priority));
    image->setNodeName(record.id);
    image->setSpeed(editorProperty(record.img_data, ";", "speed").value_or(0));
    applyParallax(*image, record.img_data, ";");
    if (isDrifting(record)) {
        image->setWrapX(config_.width);
        // Without a background nothing takes hold of the image, and it goes with the pool.
        if (background_) drifting_->addChild(image, 1);
        return;
    }
    image->setWrapX(record.x);
    if (record.img_data.empty()) {  // it stays where it is, and need not be drawn from afar
        const KXRect& drawn = image->getImageRect();
        image->setRect({drawn.x, drawn.y, drawn.width, drawn.height});
    }
    addWorldChild(image);
}

void KXMapWorld::addSprite(const KXWorldMapSprite& record) {
    const KXSpriteData* const data = resource_->getSpriteData(record.images, record.spr_name);
    if (!data) return;
    KXMaplWorldSprite* const sprite = engine::autoreleased(new KXMaplWorldSprite(data, record));
    CollisionShap bounds;
    data->getVisibleBounds(bounds);
    sprite->setRect({bounds.x1, bounds.y1, bounds.getWidth(), bounds.getHeight()});
    sprite->setNodeName(record.id);
    // These move with the background, so they stand on its layer, all in one group and ordered by
    // y. The limit is -2 in dungeons too, although the background map lies at -4 there.
    if (record.priority <= kBackLayer)
        return backLayer_->addWorldChild(sprite, record.y, KXCellWorldLayer::kGroundGroup);
    addWorldChild(sprite, record.y, groupOfEditorLayer(record.priority));
}

void KXMapWorld::loadParticalPosition(const std::string& scene) {
    const std::string file = YQResourceManager::getInstance()->getParticleFile(scene);
    if (!stringEndWith(file, "xml")) return;
    const std::unique_ptr<XMLNode> root = XMLNode::parseFromFile("v2q/project.v2q.save/scenes/" + file);
    // This and the units point into the tree that root owns, so root has to outlive the loop.
    const XMLNode* const saved = root ? root->findChild("com.vard.rpg.scene.Scene") : nullptr;
    const XMLNode* const units = saved ? saved->findChild("scene__units") : nullptr;
    if (!units) return;
    for (const XMLNode* const unit : *units)
        if (unit->getName() == "com.vard.rpg.scene.Effect") addEffect(*unit);
}

void KXMapWorld::addEffect(const XMLNode& record) {
    // A child that is missing counts as 0.
    const auto number = [&](const char* name) {
        const XMLNode* const child = record.findChild(name);
        return child ? child->getValueAsFloat() : 0;
    };
    const XMLNode* const id = record.findChild("template__effect__id");
    ParticleSystemExt* const effect =
        id ? YQResourceManager::getInstance()->createEffect(id->getValueAsInt()) : nullptr;
    if (!effect) return;
    const float height = number("z");  // above the place by which it is ordered
    // The position stays at the foot, as its y decides the drawing order; the height goes into the
    // offset and the rectangle. With y 500 and z 80 the effect is ordered at 500 but drawn, and
    // tested against the camera, 80 pixels further up.
    effect->setPosition(number("x"), number("y"));
    effect->setOffset({effect->getOffset().x, -height});
    effect->setRect({effect->getRect().origin - engine::Point{0, height}, effect->getRect().size});
    addWorldChild(effect, static_cast<int>(effect->getPositionY()), KXCellWorldLayer::kGroundGroup);
}

// ---- The camera ----

void KXMapWorld::setCameraSize(float width, float height) {
    layer_->setCameraSize(width, height);
    backLayer_->setCameraSize(width, height);
    if (ground_) ground_->setCameraSize(width, height);
    // The background isn't scaled with the rest.
    const engine::Size screen = KXUIEditDecode::getRealUsedScreenSize();
    if (background_) background_->setCameraSize(screen.width, screen.height);
    ParticleSystemExt::showRect = layer_->getCameraRect();
}

void KXMapWorld::locateCamera(float x, float y) {
    layer_->locateCamera(std::trunc(x), std::trunc(y));
    if (ground_) ground_->locateCamera(std::trunc(x), std::trunc(y));
    if (background_) {
        // Layer and tile map get the same whole number, so that sprites don't slide against the
        // picture below them. With a share of 0.5, x 301 gives 75.25, cut to 75.
        const float backX = std::trunc(backgroundShare_.x * x * kBackgroundPace);
        const float backY = std::trunc(backgroundShare_.y * y * kBackgroundPace);
        backLayer_->locateCamera(backX, backY);
        background_->locateCamera(backX, backY);
    }
    followCamera();
}

void KXMapWorld::moveCamera(float dx, float dy) {
    layer_->moveCamera(dx, dy);
    if (ground_) ground_->moveCamera(dx, dy);
    if (background_) {
        // The step is in pixels of the map, which front_ enlarges while the background stays
        // unscaled. With a share of 0.5 and a scale of 1.5, a step of 40 gives 40 * 0.5 * 0.5 *
        // 1.5 = 15.
        const float backX = backgroundShare_.x * dx * kBackgroundPace * front_->getScale();
        const float backY = backgroundShare_.y * dy * kBackgroundPace * front_->getScale();
        backLayer_->moveCamera(backX, backY);
        background_->moveCamera(std::trunc(backX), std::trunc(backY));
    }
    followCamera();
}

void KXMapWorld::followCamera() {
    // drifting_ hangs outside front_ and has no camera, so it is shifted the other way by hand, in
    // scaled pixels: camera x 100 at scale 1.5 puts it at -150.
    const engine::Point shift = layer_->getMapCamera() * front_->getScale();
    drifting_->setPosition(-std::trunc(shift.x), -std::trunc(shift.y));
    ParticleSystemExt::showRect = layer_->getCameraRect();
}

// ---- What the game asks ----

void KXMapWorld::addWorldChild(engine::Node* node) {
    // Position and tag must be set before this call.
    if (node) addWorldChild(node, static_cast<int>(node->getPosition().y), node->getTag());
}

// Searches the groups of layer_ only, so sprites on backLayer_ and drifting images aren't found.
// Children that are no KXNode have no name and are passed over.
KXNode* KXMapWorld::getNodeByName(const std::string& name) const {
    for (int group = 0; group < KXCellWorldLayer::kGroupCount; ++group) {
        for (const engine::Ref<engine::Node>& child : getLayerNode(group)->getChildren()) {
            auto* const node = dynamic_cast<KXNode*>(child.get());
            if (node && node->getNodeName() == name) return node;
        }
    }
    return nullptr;
}

void KXMapWorld::setGridType(int x, int y, s32 value) {
    auto& terrain = config_.terrain;
    // The first index is the column. x must be checked before terrain[x] is taken, and y against
    // the length of that very column.
    if (x >= 0 && y >= 0 && x < std::ssize(terrain) && y < std::ssize(terrain[x])) terrain[x][y] = value;
}

const MapMusicInfo* KXMapWorld::getSoundInfo(const engine::Point& point) const {
    const auto found =
        std::find_if(music_.begin(), music_.end(), [&](const MapMusicInfo& info) { return info.area.contains(point); });
    // Where regions overlap, the one that comes first in the config wins. The pointer leads into
    // music_, which only the constructor fills.
    return found == music_.end() ? nullptr : &*found;
}

void KXMapWorld::visit() {
    // Set on each visit, so that a blend left behind by nodes drawn earlier doesn't reach the
    // first child.
    engine::gl::setBlend({GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA});
    KXNode::visit();
    if (resource_) YQResourceManager::getInstance()->onRenderResource(resource_);
}
