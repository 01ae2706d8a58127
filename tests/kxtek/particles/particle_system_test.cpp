/*
 * Runs particle systems in a small scene and checks when they emit, what they draw and when their
 * particles go. Layers are written as template text, parsed into an effect and bound to a sprite
 * sheet of three bricks; a system node then plays the effect as the test lets ticks pass. Some
 * tests compare the picture with one painted on a plain canvas, others just count the quads that a
 * visit draws. Several settings are static members of the system, so a test that changes them
 * affects the next.
 */
#include "kxtek/particles/particle_system.h"

#include "engine/gl/batch.h"
#include "kxtek/particles/appearance.h"
#include "tests/kxtek/particles/effect_text.h"
#include "tests/kxtek/scene/scene_test.h"
#include "tests/kxtek/scene/sprite_file.h"

namespace {

constexpr float kTick = 0.03f;
constexpr const char* kImage =
    "<appearance class='com.vard.rpg.particle.ParticleAppearanceType$DisplayNodeImage'>"
    "<cpj__sprite__name>sprite</cpj__sprite__name><cpj__image__id>1</cpj__image__id></appearance>";
constexpr const char* kSprite =
    "<appearance class='com.vard.rpg.particle.ParticleAppearanceType$DisplayNodeSprite'>"
    "<cpj__sprite__name>sprite</cpj__sprite__name></appearance>";

class ParticleSystemTest : public SceneTest {
  protected:
    // showSpace is static and one test points it at its own map node, which later tests must not
    // be measured against.
    ~ParticleSystemTest() override { ParticleSystemExt::showSpace = nullptr; }

    // The systems get the effect by reference, so effects_ keeps it for as long as the fixture
    // lives. It holds pointers, and so the returned reference stays good when the vector grows.
    const CPEffect& bound(std::unique_ptr<CPEffect> effect) {
        for (const auto& layer : effect->getLayers()) EXPECT_TRUE(layer->appearance()->bind(&unit_));
        effects_.push_back(std::move(effect));
        return *effects_.back();
    }
    const CPEffect& bound(const LayerText& layer) { return bound(effectOf(layer)); }
    static engine::Ref<ParticleSystemExt> running(const CPEffect& effect, engine::Node* parent, KXPoint place) {
        const engine::Ref<ParticleSystemExt> node = ParticleSystemExt::node(effect);
        node->setPosition(place);
        parent->addChild(node.get());
        return node;
    }
    void ticks(int count) { frames(count, kTick); }
    // Counts what one visit of the node draws. The flush comes before the reading, so that quads
    // still waiting in the batch are dealt with.
    static unsigned quadsOf(engine::Node& node) {
        engine::Batch::resetCounts();
        node.visit();
        engine::Batch::flush();
        return engine::Batch::counts().quads;
    }
    /// A brick with its middle at a place.
    void drawBrick(PlainCanvas& canvas, int brick, KXPoint middle) {
        // The bricks are 16 by 16, so subtracting 8 puts the middle at the given place: for {100,
        // 50} the brick covers 92 to 108 across.
        canvas.draw(*sheet_, clips_[brick], [middle](KXPoint p) { return p + middle - KXPoint{8, 8}; });
    }

    const engine::Ref<engine::Image> sheet_ = newPicture("sheets/set.png", 64, 32);
    const std::vector<KXRect> clips_ = {{0, 0, 16, 16}, {16, 0, 16, 16}, {32, 0, 16, 16}};
    // Built from clips_, which must therefore be declared above it. The sprite has two sequences
    // of bricks, {0, 1, 2} and {2, 0}.
    KXResourceUnit unit_{std::make_shared<SpriteFile>(recordOf(clips_), spriteOf({{0, 1, 2}, {2, 0}})), false};
    std::vector<std::unique_ptr<CPEffect>> effects_;
};

TEST_F(ParticleSystemTest, EmitsOnItsTicksUntilThePoolIsFull) {
    // The first tick emits at once. With a delay of 4 the next particles come on ticks 5 and 9,
    // giving 3, 6 and 9. With room for 8 the second five add three, and the count then stays,
    // though each lives for two ticks. Without capacity or without particles per frame nothing is
    // made.
    const struct {
        const char *perFrame, *delay, *capacity, *life;
        std::vector<int> made;  // after each tick
    } kCases[] = {
        {"3", "4", "100", "10", {3, 3, 3, 3, 6, 6, 6, 6, 9}},
        {"5", "0", "8", "2", {5, 8, 8, 8, 8}},
        {"5", "0", "0", "2", {0, 0}},
        {"0", "0", "8", "2", {0, 0}},
    };
    for (const auto& c : kCases) {
        LayerText text = stillLayer();
        text.fields["particles__per__frame"] = c.perFrame;
        text.fields["particles__delay__frame"] = c.delay;
        text.fields["particles__capacity"] = c.capacity;
        text.fields["particle__min__age"] = text.fields["particle__max__age"] = c.life;
        const auto effect = effectOf(text);
        const auto node = running(*effect, root_.get(), {});
        std::vector<int> made;
        for (std::size_t i = 0; i < c.made.size(); ++i) {
            ticks(1);
            made.push_back(node->getParticlesCount());
        }
        EXPECT_EQ(made, c.made) << c.perFrame << " every " << c.delay;
        // The parent holds a reference of its own, and the effect ends with this round, so the
        // node must leave the tree before that.
        node->removeFromParent();
    }
}

TEST_F(ParticleSystemTest, SomeLayersWaitForARequest) {
    LayerText text = stillLayer();
    text.appearance = kImage;
    text.fields["particles__continued"] = "false";
    const auto node = running(bound(text), root_.get(), {100, 100});
    ticks(3);
    EXPECT_EQ(node->getParticlesCount(), 0);
    // A layer that isn't continued makes nothing on its ticks; the request makes its ten at once,
    // without waiting for one.
    node->generate(nullptr);
    EXPECT_EQ(node->getParticlesCount(), 10);
    // An age of 4 means drawn through four ticks and gone with the fifth.
    ticks(4);
    EXPECT_EQ(quadsOf(*root_), 10u);
    ticks(1);
    EXPECT_EQ(quadsOf(*root_), 0u) << "their time is over";
    EXPECT_EQ(node->getParticlesCount(), 10) << "they wait to be used again";
}

TEST_F(ParticleSystemTest, TheSwitchStopsEmissionAndDrawing) {
    LayerText text = stillLayer();
    text.appearance = kImage;
    const auto node = running(bound(text), root_.get(), {100, 100});
    ticks(1);
    ParticleSystemExt::setEnableParticleSystem(false);
    EXPECT_EQ(quadsOf(*root_), 0u);
    // Two ticks would have made twenty more; the count stays at ten while the switch is off.
    ticks(2);
    EXPECT_EQ(node->getParticlesCount(), 10);
    // The switch is static, so it has to be on again for the tests after this one.
    ParticleSystemExt::setEnableParticleSystem(true);
    EXPECT_EQ(quadsOf(*root_), 10u);
    ticks(1);
    EXPECT_EQ(node->getParticlesCount(), 20);
}

TEST_F(ParticleSystemTest, DrawsPicturesScaledAndTurnedTwice) {
    LayerText text = stillLayer();
    text.fields["particles__per__frame"] = "1";
    text.appearance = kImage;
    // spin is in radians, a quarter turn here, while spin__end is in degrees, half a turn. The end
    // values turn and scale the picture first, and the start values then act on the result.
    text.timeline =
        "<start><enable__alpha>true</enable__alpha><alpha>0.5</alpha><enable__size>true</enable__size><scale__x>2"
        "</scale__x><scale__y>1</scale__y><enable__spin>true</enable__spin><spin>1.5707963</spin><end__size>true"
        "</end__size><scale__end__x>3</scale__end__x><scale__end__y>1</scale__end__y><end__spin>true</end__spin>"
        "<spin__end>180</spin__end></start>";
    running(bound(text), root_.get(), {100, 100})->setOffset({20, 10});
    ticks(1);
    PlainCanvas canvas = emptyCanvas();
    canvas.draw(
        *sheet_, clips_[1],
        // Half a turn, three times as wide, a quarter turn, twice as wide.
        [](KXPoint p) {
            // The middle is the place plus the offset, {120, 110}. The right edge of the brick,
            // {16, 8}, lies 8 from its middle; it goes to -8, then -24, is turned upwards and
            // lands on {120, 86}.
            return KXPoint{120 + 2 * (p.y - 8), 110 - 3 * (p.x - 8)};
        },
        Color(1, 1, 1, 0.5f));
    EXPECT_TRUE(canvas.isShownBy(*drawn([&] {
        engine::MatrixScope upright;
        // Cancels the transform that root_ applies in its own visit, so that the picture lies in
        // the same coordinates as the canvas.
        engine::multiplyMatrix(engine::Matrix4::from(root_->nodeToParentTransform().inverted()));
        root_->visit();
    })));
}

// They share their layers.
TEST_F(ParticleSystemTest, CopiesShowTheirOwnFrames) {
    LayerText text = stillLayer();
    text.fields["particles__per__frame"] = "1";
    text.appearance = kSprite;
    const CPEffect& effect = bound(text);
    const auto fixed = running(effect, root_.get(), {50, 50});
    // Holds frame 1 of sequence 1, which is brick 0. The playing copy shows brick 0 as the start
    // of sequence 0, and the later one brick 1, which stands in that sequence alone. The layer is
    // shared, so the frame must be kept for each system.
    fixed->setAnimateFrame(true, 1, 1);
    const auto playing = running(effect, root_.get(), {100, 50});
    const auto later = running(effect, root_.get(), {150, 50});
    later->setAnimateFrame(false, 1, 1);
    ticks(1);
    PlainCanvas canvas = emptyCanvas();
    drawBrick(canvas, 0, {50, 50});
    drawBrick(canvas, 0, {100, 50});
    drawBrick(canvas, 1, {150, 50});
    const auto screen = drawn([&] {
        for (const auto& node : {fixed, playing, later}) node->visit();
    });
    EXPECT_TRUE(canvas.isShownBy(*screen));
}

TEST_F(ParticleSystemTest, TheFirstLayerLiesOnTop) {
    LayerText top = stillLayer();
    top.fields["particles__per__frame"] = "1";
    top.appearance = kImage;
    LayerText below = top;
    below.appearance = kSprite;
    below.fields["origin__x"] = "6";
    const auto root = XMLNode::parseFromText(effectText(top.toString() + below.toString()));
    const auto node = running(bound(std::make_unique<CPEffect>(TemplateElement(root.get()))), root_.get(), {100, 50});
    ticks(1);
    PlainCanvas canvas = emptyCanvas();
    // The canvas is painted from the bottom up. The bricks are 6 apart and 16 wide, so they
    // overlap and the order shows.
    drawBrick(canvas, 0, {106, 50});
    drawBrick(canvas, 1, {100, 50});
    EXPECT_TRUE(canvas.isShownBy(*drawn([&] { node->visit(); })));
}

TEST_F(ParticleSystemTest, BlendingDoesntLeak) {
    LayerText text = stillLayer();
    // Puts the blend element just before the closing tag, inside the appearance.
    text.appearance = std::string(kImage).insert(std::string(kImage).rfind("</app"), "<blend>SCREEN</blend>");
    const auto node = running(bound(text), root_.get(), {100, 100});
    ticks(1);
    graphics_->setBlend(kBlendNormal);
    node->visit();
    // Both the mode that the graphics object remembers and the one set in GL must be back, or
    // whatever is drawn next would be screened too.
    EXPECT_EQ(graphics_->getBlend(), kBlendNormal);
    EXPECT_EQ(engine::gl::blend(), kBlendNormal);
}

// Emitters in panels and on figures aren't where the map's camera looks.
TEST_F(ParticleSystemTest, IsCulledWhereItStands) {
    LayerText text = stillLayer();
    text.fields["origin__x"] = "20";
    text.appearance = kImage;
    const CPEffect& effect = bound(text);
    const engine::Ref<engine::Node> map = engine::Node::create();
    root_->addChild(map.get());
    // Puts the map's point {5000, 3000} at the corner of root_, matching showRect, which is given
    // in the map's coordinates. {5100, 3100} on the map is then {100, 100} in root_.
    map->setPosition({-5000, -3000});
    ParticleSystemExt::showRect = {5000, 3000, 256, 256};
    ParticleSystemExt::showSpace = map.get();
    // The particles stand 20 to the right of their node. From -10 they are at 10 and in sight;
    // from -30 they are at -10 and their bricks end at -2. A node at 250 is still drawn, though
    // its particles are at 270.
    const struct {
        const char* what;
        engine::Node* parent;
        KXPoint place;
        unsigned seen;
    } kCases[] = {
        {"in a panel", root_.get(), {100, 100}, 10},
        {"beside the window, but its particles within", root_.get(), {-10, 100}, 10},
        {"beside the window", root_.get(), {-30, 100}, 0},
        {"its particles beside the window", root_.get(), {250, 100}, 10},
        {"on the map", map.get(), {5100, 3100}, 10},
        {"on the map, far away", map.get(), {100, 100}, 0},
    };
    for (const auto& c : kCases) {
        const auto node = running(effect, c.parent, c.place);
        ticks(1);
        // Visits from the scene down, so that the transforms of all parents count; the node is
        // then removed to keep it out of the next count.
        EXPECT_EQ(quadsOf(*scene_), c.seen) << c.what;
        node->removeFromParent();
    }
}

TEST_F(ParticleSystemTest, ShowsInTheLetterBoxWhereTheUIReaches) {
    LayerText text = stillLayer();
    text.appearance = kImage;
    director_.setSurfaceSize({512, 256});
    // The surface is wider than high, so there is room beside the scene. Bricks at -100 reach from
    // -108 to -92 and are still drawn; at -140 they end at -132 and are not.
    const auto node = running(bound(text), root_.get(), {-100, 100});
    ticks(1);
    EXPECT_EQ(quadsOf(*scene_), 10u);
    node->setPosition({-140, 100});
    EXPECT_EQ(quadsOf(*scene_), 0u);
}

// Lets a figure carry an effect whose particles don't follow it. One is born each tick as a child
// node of root_, at the place where the effect stands at that moment.
class ParticlesLeftBehind : public ParticleSystemTest {
  protected:
    ParticlesLeftBehind() {
        LayerText text = stillLayer();
        text.fields["particles__per__frame"] = "1";
        text.fields["is__local__coordinate"] = "false";
        text.appearance = kImage;
        root_->addChild(figure_.get());
        figure_->setPosition({50, 50});
        effect_ = running(bound(text), figure_.get(), {0, -10});
        effect_->setOffset({5, 0});
        effect_->setSpawnTargetSpace(root_.get());
    }
    const engine::Ref<engine::Node> figure_ = engine::Node::create();
    engine::Ref<ParticleSystemExt> effect_;
};

TEST_F(ParticlesLeftBehind, StayWhereTheyWereBornAndGoWhenTheyEnd) {
    PlainCanvas canvas = emptyCanvas();
    for (int i = 0; i < 4; ++i) {
        figure_->setPosition({50.0f + 20 * i, 50});
        ticks(1);
        // The figure's 50, no shift from the effect's place and 5 from its offset give 55 across,
        // and 50 - 10 gives 40 down. The steps of 20 leave a row at 55, 75, 95 and 115.
        drawBrick(canvas, 1, {55.0f + 20 * i, 40});
    }
    // The figure and four particles, which all still live after four ticks.
    EXPECT_EQ(root_->getChildrenCount(), 5u);
    const auto screen = drawn([&] {
        for (const auto& child : root_->getChildren()) child->visit();
    });
    EXPECT_TRUE(canvas.isShownBy(*screen));
    // However often it is drawn, a particle lives for its ticks. Nodes piled up when the tick saw the end first.
    for (int i = 0; i < 50; ++i) {
        ticks(1);
        quadsOf(*root_);
        EXPECT_EQ(root_->getChildrenCount(), 5u);
    }
    // 54 births have needed just five particles, so those that ended are used again.
    EXPECT_EQ(effect_->getParticlesCount(), 5);
}

TEST_F(ParticlesLeftBehind, GoWithTheirEffect) {
    ticks(3);
    EXPECT_EQ(root_->getChildrenCount(), 4u);
    figure_->removeFromParent();
    // The particles are children of root_ and not of the figure, so the effect itself has to take
    // its three away when it leaves the tree.
    EXPECT_EQ(root_->getChildrenCount(), 0u);
    effect_->generate(nullptr);  // nothing lies above it now
    EXPECT_EQ(root_->getChildrenCount(), 0u);
    root_->addChild(figure_.get());
    effect_->generate(nullptr);
    // The figure and the one new particle; the request works again once the effect is back under
    // root_.
    EXPECT_EQ(root_->getChildrenCount(), 2u);
    figure_->removeAllChildren();
    // Lets go of the last reference after the figure has dropped its own; of the children just the
    // figure remains, so the particle went too.
    effect_ = nullptr;
    EXPECT_EQ(root_->getChildrenCount(), 1u);
}

}  // namespace
