// An island with a traveller who goes where you tap. What the content editor's files hold comes to life here: the land
// and the sky behind it, trees, clouds and a mill, fire, petals and butterflies, and a weapon that leaves a trail of
// light. The menu key leaves the island, and enters it again.

#include <cmath>
#include <memory>

#include "Classes/units/figures/frame_effect_node.h"
#include "engine/base/log.h"
#include "engine/host/host.h"
#include "engine/nodes/layer.h"
#include "engine/run/application.h"
#include "engine/run/director.h"
#include "engine/run/touch.h"
#include "kxtek/avatar/avatar_template.h"
#include "kxtek/avatar/sprite_display_node.h"
#include "kxtek/graphics/map_data.h"
#include "kxtek/resource/resource_manager.h"
#include "kxtek/scene/dyn_map.h"
#include "kxtek/scene/world_image.h"
#include "kxtek/scene/world_sprite.h"
#include "kxtek/texture/engine_hooks.h"
#include "kxtek/texture/texture_2d_manager.h"

namespace {

using engine::Ref;

// Size of the view in pixels, used for the viewport, for the maps' cameras and, halved, for the
// middle of the screen.
constexpr KXPoint kWindow{960, 640};
constexpr float kFigureFrame = 0.05f;  // seconds

YQResourceManager& resources() { return *YQResourceManager::getInstance(); }

// Takes over the reference that comes with new, so the node is neither leaked nor counted twice.
// The temporary lives to the end of the full statement, long enough for addChild to take its own
// reference.
template <class Node>
Ref<Node> made(Node* node) {
    return Ref<Node>::adopt(node);
}

/// The value of "relative=0.4" and the like among a picture's words.
float wordOf(const std::string& words, const std::string& name) {
    // For "speed=12 relative=0.4" and the name "relative" the number starts after the equals sign
    // and ends where strtof stops, giving 0.4. A missing word gives 0. The search also matches the
    // end of a longer name, so no word may end in another's name.
    const std::size_t place = words.find(name + "=");
    return place == std::string::npos ? 0 : std::strtof(words.c_str() + place + name.size() + 1, nullptr);
}

// Sums over a node and everything below it, by recursion. The node passed in is counted as well,
// so a tree without children gives 1.
struct Counts {
    void add(const engine::Node& node) {
        ++nodes;
        if (const auto* const effect = dynamic_cast<const ParticleSystemExt*>(&node))
            particles += effect->getParticlesCount();
        if (const auto* const map = dynamic_cast<const KXDynMap*>(&node)) cells += map->getAllNodesCount();
        for (const auto& child : node.getChildren()) add(*child);
    }
    int nodes = 0, particles = 0, cells = 0;
};

/// Clothes, scarf and weapon, each a sheet with the same rows, and the light on the weapon.
class Traveller : public KXNode {
  public:
    Traveller() {
        // The order matters: the first sheet leads the animation, and the last is the weapon,
        // which changes sides with the view. The first two come from the same item file under
        // different names.
        const struct {
            const char *item, *name;
        } kSheets[] = {{"001001", "001001"}, {"001001", "101001"}, {"004001", "004001"}};
        for (const auto& [item, name] : kSheets) {
            FrameEffectNode* const layer = FrameEffectNode::spriteWithNULL(nullptr);
            layer->loadAnimation(std::string("v2q/avatar/item_") + item + "/output/item.xml.bin", name, /*pinned=*/true,
                                 100);
            addChild(layer);
            layers_.emplace_back(layer);
        }
        // At order 2 the light stays above the weapon, whose order switches between -1 and 1.
        addChild(light_.get(), 2);
        // Must follow the loop, because show reads the first layer and, through follow, the last.
        show(2);
        schedule(&Traveller::step, kFigureFrame);
    }

    void onEnter() override {
        KXNode::onEnter();
        // Done on entering because there is no parent yet in the constructor.
        light_->setParticleEffect(getParent());
    }

    void goTo(KXPoint target) { target_ = target; }
    // Comparing exactly is sound, since walk puts him on target_ itself at the last step instead
    // of adding up fractions.
    [[nodiscard]] bool isWalking() const { return getPosition() != target_; }
    // Goes at most the given way towards the target. With 30 right and 40 down still to go, the
    // distance is 50, and a way of 4 moves him by 2.4 and 3.2. At distance 0 the first branch of
    // the position is taken, so nothing is divided by zero.
    void walk(float way) {
        const KXPoint rest = target_ - getPosition();
        const float distance = std::hypot(rest.x, rest.y);
        // Rows come in pairs, from behind and from the front. Who walks looks to the right in them, unless mirrored.
        const int row = rest.y < 0 ? 3 : 4;
        // Standing still shows row 2. A target to the left negates the row: up and to the left
        // gives -3, down and to the left -4.
        show(distance == 0 ? 2 : rest.x < 0 ? -row : row);
        setPosition(distance <= way ? target_ : getPosition() + rest * (way / distance));
        // The same rule as in Island::stand, repeated here because his height on the map changes
        // as he walks.
        setZOrder(static_cast<int>(getPositionY()));
    }

  private:
    // Called at every update, so it must return early for an unchanged action, or the walk would
    // start over each time and never leave its first frame.
    void show(int action) {
        if (layers_[0]->getCurrentAction() == action) return;
        layers_[0]->setAction(action, /*restart=*/true);
        follow();
    }
    // Time advances the first layer alone; the others copy its frame, so clothes, scarf and weapon
    // cannot drift apart.
    void step(float) {
        layers_[0]->updateFrame(0);
        follow();
    }
    void follow() {
        const FrameEffectNode& body = *layers_[0];
        for (std::size_t i = 1; i < layers_.size(); ++i)
            layers_[i]->setActionAndFrame(body.getCurrentAction(), body.getCurentFrame());
        layers_.back()->setZOrder(body.getCurrentAnimate() % 2 ? -1 : 1);  // seen from behind it is behind him
        light_->setCurrentFrameIndex(body.getCurrentAnimate(), body.getCurentFrame());
        light_->setScaleX(body.getNodeScaleX());
    }

    std::vector<Ref<FrameEffectNode>> layers_;
    const Ref<SpriteEffectNode> light_ = resources().createAvatarEffectNode(2001);
    KXPoint target_;
};

/// Takes its time: a figure by itself goes on with every drawing.
class Gardener : public SpriteDisplayNode {
  public:
    using SpriteDisplayNode::SpriteDisplayNode;
    // Passes on the fourth, eighth and twelfth call and so on, so 60 drawings a second give 15
    // frames.
    void changeToNextFrameWithLoop() override {
        if (++drawings_ % 4 == 0) SpriteDisplayNode::changeToNextFrameWithLoop();
    }

  private:
    int drawings_ = 0;
};

// The world in map pixels, with y growing downwards. The two maps move by their cameras, while
// things_ and distance_ are shifted against the camera. A tap sets the traveller's target, update
// walks him there, and look brings all of these along.
class Island : public KXNode {
  public:
    Island() {
        const KXResourceUnit& scene = *resources().getSceneResource("scene_000001");
        world_ = scene.getSetWorld("000001");
        // The maps come first: addMaps also hangs things_, clouds_ and distance_ into the tree,
        // and look needs both maps.
        addMaps(scene);
        addPictures(scene);
        for (const auto& [index, placed] : world_->unit_sprite)
            stand(made(new KXMaplWorldSprite(scene.getSpriteData(placed.images, placed.spr_name), placed)).get());
        addEffects();

        // Positions are set before stand, which takes the drawing order from them.
        gardener_->setPosition(1560, 1130);
        gardener_->setCurrentAnimate("sweep");
        stand(gardener_.get());
        traveller_->setPosition(1664, 1296);
        // Makes him start at rest; otherwise he would set out for the target he was constructed
        // with.
        traveller_->goTo(traveller_->getPosition());
        stand(traveller_.get());
        ParticleSystemExt::showSpace = things_.get();
        // update skips look as long as he stands still, so the first view has to be set up here.
        look();
        scheduleUpdate();
    }
    // showSpace is static and outlives the island, while things_ goes with it.
    ~Island() override { ParticleSystemExt::showSpace = nullptr; }

    // He walks 240 pixels a second, which is 4 in a sixtieth of a second.
    void update(float dt) override {
        const KXPoint before = traveller_->getPosition();
        traveller_->walk(dt * 240);
        // On blocked ground he goes back to where he was and gives up the target, or he would run
        // into the same cell at every update. The next walk finds distance 0 and shows him
        // standing.
        if (isBlocked(traveller_->getPosition())) {
            traveller_->setPosition(before);
            traveller_->goTo(before);
        }
        if (traveller_->getPosition() == before) return;
        look();
        if (!traveller_->isWalking())
            engine::logInfo("scene demo: at %d, %d", static_cast<int>(before.x), static_cast<int>(before.y));
    }

    engine::Node* on_ccTouchBegan(engine::Touch* touch) override {
        // things_ is shifted by the camera, so a point in its space is a place on the map,
        // whatever part of it is in view.
        traveller_->goTo(things_->convertTouchToNodeSpace(*touch));
        return this;
    }

  private:
    void addMaps(const KXResourceUnit& scene) {
        for (const auto& [index, placed] : world_->unit_map) {
            // A negative priority makes a map the sky, any other the ground. The scene has to
            // supply one of each, as look uses both without asking.
            const KXMapData* const data = scene.getMapData(placed.images, placed.map_name);
            const Ref<KXDynMap> map = made(new KXDynMap(data, kWindow.x, kWindow.y));
            addChild(map.get(), placed.priority);
            (placed.priority < 0 ? sky_ : ground_) = map;
        }
        addChild(things_.get(), 1);
        distance_->addChild(clouds_.get());
        addChild(distance_.get(), -1);
    }

    /// Pictures with words drift or stay behind, and lie between the sky and the land.
    void addPictures(const KXResourceUnit& scene) {
        for (const auto& [index, placed] : world_->unit_image) {
            const Ref<KXWorldImage> picture = made(new KXWorldImage(scene.getImages(placed.img_name), placed));
            if (placed.img_data.empty()) {
                stand(picture.get());
                continue;
            }
            // "relative=0.4" makes the picture follow by 0.6; without the word it follows fully,
            // by 1.
            const float follows = 1 - wordOf(placed.img_data, "relative");
            picture->setParallaxFactor({follows, follows});
            picture->setSpeed(wordOf(placed.img_data, "speed"));
            picture->setWrapX(world_->width);
            clouds_->addChild(picture.get());
            // It is in its place for those who look straight at it.
            distance_->setPosition(kWindow * 0.5f - picture->getPosition());
            // One round of the visit hooks is run while distance_ holds the picture at the middle
            // of the window: for a picture at 1000, 300 that is a shift of -520, 20. The picture
            // must already hang under clouds_ for this to count. look later gives distance_ its
            // real place.
            picture->beforeVisit();
            picture->afterVisit();
        }
    }

    void addEffects() {
        const struct {
            int id;
            KXPoint place;
        } kEffects[] = {{1001, {1780, 1330}}, {1002, {1440, 1240}}, {1003, {1900, 1180}}, {1004, {2720, 935}}};
        for (const auto& [id, place] : kEffects) {
            ParticleSystemExt* const effect = resources().createEffect(id);
            effect->setPosition(place);
            stand(effect);
        }
    }

    // Cells are 32 pixels wide and high, so 1664, 1296 lies in cell 52, 40. Any bit among 16 to 23
    // blocks: 0x010000 does, 0x00FFFF does not.
    [[nodiscard]] bool isBlocked(KXPoint place) const {
        return (world_->getBlockCell(static_cast<int>(place.x) / 32, static_cast<int>(place.y) / 32) & 0xFF0000) != 0;
    }

    /// Who stands further down is in front.
    void stand(KXNode* thing) { things_->addChild(thing, static_cast<int>(thing->getPositionY())); }

    // Centres the ground on the traveller, then reads the camera back from the map instead of
    // using the requested place, so that the sky, the things and the effects agree with what the
    // ground really shows.
    void look() {
        ground_->locateCamera(traveller_->getPositionX() - kWindow.x / 2, traveller_->getPositionY() - kWindow.y / 2);
        const KXRect& camera = ground_->getMapCamera();
        const KXMapData& land = *ground_->getMapData();
        const KXMapData& sky = *sky_->getMapData();
        // Half of the camera's place scaled by the ratio of sizes: at 1000 on land 4000 wide, a
        // sky 2000 wide stands at 250.
        const auto share = [](float place, int far, int all) {
            return place * static_cast<float>(far) / static_cast<float>(all) / 2;
        };
        sky_->locateCamera(share(camera.x, sky.getWidthPixel(), land.getWidthPixel()),
                           share(camera.y, sky.getHeighPixel(), land.getHeighPixel()));
        things_->setPosition({-camera.x, -camera.y});
        distance_->setPosition({-camera.x, -camera.y});
        ParticleSystemExt::showRect = camera;
    }

    // A plain pointer to data from the resources, so the island must be gone before these are
    // destroyed.
    const KXWorldConfig* world_;
    Ref<KXDynMap> sky_, ground_;
    const Ref<KXNode> things_ = KXNode::node();
    const Ref<KXNode> distance_ = KXNode::node();
    const Ref<KXNode> clouds_ = KXNode::node();
    const Ref<Traveller> traveller_ = made(new Traveller);
    const Ref<Gardener> gardener_ = made(new Gardener(*resources().createAvatarMeta(2002), resources()));
};

class World : public engine::Layer {
  public:
    World() {
        setScaleY(-1);
        setKeypadEnabled(true);
    }
    void onEnter() override {
        Layer::onEnter();
        // Enters the island just when there is none; with one present, the same call would remove
        // it.
        if (getChildren().empty()) keyMenuClicked();
    }
    // Switches between island and nothing. The counts are told before each change, so they
    // describe the state being left.
    void keyMenuClicked() override {
        if (getChildren().empty()) {
            tell("elsewhere");
            addChild(made(new Island).get());
            return;
        }
        tell("on the island");
        // The island goes before the resources, since its nodes and world_ still refer to them.
        removeAllChildren();
        resources().destoryAll();
    }
    void visit() override {
        resources().beginRender();
        Layer::visit();
        resources().endRender();
    }

  private:
    // The count starts at this layer, so an empty world reports 1 node.
    void tell(const char* when) const {
        Counts counts;
        counts.add(*this);
        const u64 textures = KXTexture2DManager::getInstance()->allTexMemSize() / 1024;
        engine::logInfo("scene demo: %s: %d nodes, %d particles, %d cells, %d KiB of textures", when, counts.nodes,
                        counts.particles, counts.cells, static_cast<int>(textures));
    }
};

class Demo : public engine::Application {
  public:
    Demo() { installKxtekHooks(); }

    bool applicationDidFinishLaunching() override {
        engine::Director& director = engine::Director::get();
        director.setViewPort({kWindow.x, kWindow.y}, 2, 1);
        engine::Scene* const scene = engine::autoreleased(new engine::Scene);
        scene->addChild(made(new World).get());
        director.runWithScene(scene);
        return true;
    }
};

}  // namespace

int main(int argc, char** argv) {
    Demo demo;
    return engine::runHost(argc, argv, demo);
}
