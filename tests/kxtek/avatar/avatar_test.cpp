/*
 * Checks how a studio reads effects and figures from XML files and how the nodes made from them
 * are drawn. The fixture writes the files into a temporary save folder and answers requests for
 * pictures with one small sheet, so a test controls both sides. The first tests cover reading,
 * caching and the messages for missing pictures. Those on figures follow an emitter's positions
 * from the file through the frames to the screen, and the last compares the drawing with one
 * composed by hand.
 */
#include <gtest/gtest.h>

#include "engine/base/message_box.h"
#include "kxtek/avatar/avatar_template.h"
#include "kxtek/avatar/sprite_display_node.h"
#include "kxtek/resource/game_studio.h"
#include "tests/kxtek/particles/effect_text.h"
#include "tests/kxtek/scene/scene_test.h"
#include "tests/kxtek/scene/sprite_file.h"

namespace {

// A piece of a figure that shows the sprite of the given project. The rest goes inside the piece,
// which is how a body gets pieces of its own.
std::string part(const std::string& project, const std::string& rest = "") {
    return "<cpj__project__name>" + project + "</cpj__project__name><cpj__object__id>sprite</cpj__object__id>" + rest;
}
// An effect's place from the given frame of an animation on. The y is fixed at 3 because the tests
// tell positions apart by x; rest adds optional fields such as z or hide.
std::string position(int animation, int frame, int x, const std::string& rest = "") {
    return "<com.vard.rpg.template.TAvatar_-FramePosition><anim>" + std::to_string(animation) + "</anim><frame>" +
           std::to_string(frame) + "</frame><x>" + std::to_string(x) + "</x><y>3</y>" + rest +
           "</com.vard.rpg.template.TAvatar_-FramePosition>";
}
// The id inside is 5 whatever the file is called. The tests still find the figure under the file's
// number, so that number is what counts.
std::string avatar(const std::string& content) {
    return "<a><com.vard.rpg.template.TAvatar><id>5</id><name>guard</name>" + content +
           "</com.vard.rpg.template.TAvatar></a>";
}

/// The effects 1 and 2, the figures 1 and so on, and resources of three bricks. Projects "none" don't exist.
class AvatarTest : public SceneTest {
  protected:
    struct Studio : GameStudio {
        explicit Studio(KXResourceUnit* sheet) : GameStudio("save://v2q"), unit(sheet) {}
        // Serves effects, actors and avatars alike: "none" stands for a missing resource, and
        // other names get the same unit.
        KXResourceUnit* find(const std::string& name) { return name == "none" ? nullptr : unit; }
        KXResourceUnit* getEffectResource(const std::string& name) override { return find(name); }
        KXResourceUnit* getActorResource(const std::string& name) override { return find(name); }
        KXResourceUnit* getAvatarResource(const std::string& name) override { return find(name); }
        KXResourceUnit* unit;
    };

    // The folders have to exist before a test writes its first file.
    AvatarTest() {
        std::filesystem::create_directories(places_.path() + kObjects + "teffect.obj");
        std::filesystem::create_directories(places_.path() + kObjects + "tavatar.obj");
    }
    void writeEffect(int id, const LayerText& layer) {
        places_.write(kObjects + "teffect.obj/" + std::to_string(id) + ".xml", effectText(layer.toString()));
    }
    void writeAvatar(int id, const std::string& content) {
        places_.write(kObjects + "tavatar.obj/" + std::to_string(id) + ".xml", avatar(content));
    }
    // An appearance that shows one picture of the sheet by its index. Indexes 0 to 2 exist; 3 is
    // the first that doesn't.
    static std::string brick(int index) {
        return "<appearance class='com.vard.rpg.particle.ParticleAppearanceType$DisplayNodeImage'><cpj__sprite__name>"
               "sprite</cpj__sprite__name><cpj__image__id>" +
               std::to_string(index) + "</cpj__image__id></appearance>";
    }

    inline static const std::string kObjects = "v2q/project.v2q.save/objects/";
    // The order of these members matters, as they are built from top to bottom: the unit reads the
    // clips, and the studio keeps the unit's address.
    const engine::Ref<engine::Image> sheet_ = newPicture("sheets/set.png", 64, 32);
    const std::vector<KXRect> clips_ = {{0, 0, 16, 16}, {16, 0, 16, 16}, {32, 0, 16, 16}};
    // Animation 0 shows the bricks 0, 1, 2 and animation 1 the bricks 2, 0. The reversed order in
    // the second makes a mixed-up animation or frame visible.
    KXResourceUnit unit_{std::make_shared<SpriteFile>(recordOf(clips_), spriteOf({{0, 1, 2}, {2, 0}})), false};
    Studio studio_{&unit_};
};

// ---- Finding things by number ----

TEST_F(AvatarTest, EffectsAreReadOnceAndTriedAgainWhileMissing) {
    // The file isn't there yet. That failure must not be remembered, or the effect written below
    // wouldn't be found.
    EXPECT_EQ(studio_.createEffect(1), nullptr);
    LayerText layer = stillLayer();
    layer.appearance = brick(2);
    writeEffect(1, layer);
    const CPEffect* const effect = studio_.createEffectMeta(1);
    ASSERT_TRUE(effect);
    // Spoils the file while the effect is known. The same pointer afterwards proves that the file
    // wasn't read again.
    places_.write(kObjects + "teffect.obj/1.xml", "no effect any more");
    EXPECT_EQ(studio_.createEffectMeta(1), effect);
    EXPECT_NE(studio_.createEffect(1), nullptr);
    // Forgets what was read, so the next request meets the spoiled file and fails.
    studio_.destoryAll();
    EXPECT_EQ(studio_.createEffect(1), nullptr);
}

TEST_F(AvatarTest, TellsWhichPicturesAreMissing) {
    LayerText layer = stillLayer();
    // One past the last brick, so the sheet is found but the picture isn't. The second effect
    // fails a step earlier, at the sheet itself, and gets a different message.
    layer.appearance = brick(3);
    writeEffect(1, layer);
    layer.appearance =
        "<appearance class='com.vard.rpg.particle.ParticleAppearanceType$DisplayNodeSprite'>"
        "<cpj__project__name>none</cpj__project__name></appearance>";
    writeEffect(2, layer);
    const engine::Ref<ParticleSystemExt> effect = studio_.createEffect(1);
    EXPECT_TRUE(effect) << "it runs, unseen";
    EXPECT_TRUE(studio_.createEffect(2));
    frames(1);
    const std::string folder = "save://" + kObjects + "teffect.obj/";
    ASSERT_EQ(engine::openMessageBoxes().size(), 2u);
    EXPECT_EQ(engine::openMessageBoxes()[0].text, "Particle : Image not found " + folder + "1.xml :  : sprite : 3");
    EXPECT_EQ(engine::openMessageBoxes()[1].text, "Particle : Sprite not found " + folder + "2.xml : none :  : ");
}

// ---- Figures ----

TEST_F(AvatarTest, APositionHoldsUntilTheNextOfItsAnimation) {
    // Positions for two animations, with an unknown element among them that has to be skipped. The
    // pieces stand outside a body on purpose, and so must not become parts of the figure.
    writeAvatar(1, "<sub__nodes><x/></sub__nodes><particles><e><effectID>9</effectID><pos>" + position(0, 2, 10) +
                       position(0, 5, 20) + position(1, 0, 30) + "<other><anim>0</anim></other></pos></e></particles>");
    const TSprite* const figure = studio_.createAvatarMeta(1);
    ASSERT_TRUE(figure);
    EXPECT_EQ(figure->name, "guard");
    EXPECT_FALSE(figure->body);
    EXPECT_TRUE(figure->parts.empty()) << "parts belong into the body";
    ASSERT_EQ(figure->emitters.size(), 1u);
    const SpriteParticleEmitter& emitter = figure->emitters[0];
    EXPECT_FALSE(emitter.syncAnimation);
    const struct {
        int animation, frame;
        float x;  // 0 for none
    } kCases[] = {{0, 0, 0}, {0, 1, 0}, {0, 2, 10}, {0, 4, 10}, {0, 5, 20}, {0, 99, 20}, {1, 3, 30}, {2, 0, 0}};
    // A position at frame 2 holds for frame 4 and ends at 5, where the next takes over; the last
    // one holds on, even at 99. Frames 0 and 1 come before the first and have none. Animation 2
    // has none either, so nothing is carried over from another animation.
    for (const auto& c : kCases) {
        const SpriteFramePosition* const place = emitter.findFirstPos(c.animation, c.frame);
        EXPECT_EQ(place ? place->x : 0, c.x) << c.animation << ", " << c.frame;
    }
    // getPos wants the exact frame: 4 has no entry of its own, although findFirstPos just found
    // the one from frame 2 for it.
    EXPECT_EQ(emitter.getPos(0, 4), nullptr);

    places_.write(kObjects + "tavatar.obj/2.xml", "<a><b/></a>");
    EXPECT_EQ(studio_.createAvatarNode(2), nullptr);
}

TEST_F(AvatarTest, EffectsFollowTheFigureFrameByFrame) {
    writeEffect(1, stillLayer());
    writeEffect(2, stillLayer());
    // Effect 1 has positions, 77 has no file, and 2 follows the figure's animation without
    // positions of its own.
    writeAvatar(1, "<particles><e><effectID>1</effectID><priority>4</priority><pos>" +
                       position(0, 1, 10, "<z>-2.5</z>") + position(0, 2, 20, "<hide>true</hide>") +
                       "</pos></e><e><effectID>77</effectID></e><e><effectID>2</effectID><sync__anim>true</sync__anim>"
                       "</e></particles>");
    const engine::Ref<SpriteEffectNode> node = studio_.createAvatarEffectNode(1);
    ASSERT_TRUE(node);
    ASSERT_EQ(node->getChildrenCount(), 2u) << "the effect that doesn't exist is left out";
    // Effect 1 comes first in the file but second among the children, since its priority of 4
    // became its z order.
    const engine::Ref<ParticleSystemExt> placed(dynamic_cast<ParticleSystemExt*>(node->getChildren()[1].get()));
    const engine::Ref<engine::Node> synchronous = node->getChildren()[0];
    ASSERT_EQ(placed->getZOrder(), 4);
    const struct {
        int frame;
        bool visible;
        float x;
    } kFrames[] = {{0, false, 0}, {1, true, 10}, {2, false, 20}, {9, false, 20}, {1, true, 10}};
    for (const auto& c : kFrames) {
        node->setCurrentFrameIndex(0, c.frame);
        drawn([&] { node->visit(); });
        EXPECT_EQ(placed->isVisible(), c.visible) << c.frame;
        EXPECT_EQ(placed->getOffset().x, c.x) << c.frame;
        EXPECT_TRUE(synchronous->isVisible());
    }
    // The z of -2.5 from frame 1 has replaced the priority and lost its fraction: -2, not -3.
    EXPECT_EQ(placed->getZOrder(), -2);
    // The reference above keeps the effect alive. Frame 2 would hide it if the figure still
    // steered it.
    node->removeChild(placed.get());
    node->setCurrentFrameIndex(0, 2);
    drawn([&] { node->visit(); });
    EXPECT_TRUE(placed->isVisible()) << "who took it out has it now";
}

TEST_F(AvatarTest, DrawsTheBodyWhatItWearsAndItsEffects) {
    LayerText layer = stillLayer();
    layer.fields["particles__per__frame"] = "1";
    layer.appearance =
        "<appearance class='com.vard.rpg.particle.ParticleAppearanceType$DisplayNodeSprite'>"
        "<cpj__sprite__name>sprite</cpj__sprite__name></appearance>";
    layer.fields["origin__x"] = "40";
    writeEffect(1, layer);
    // The body wears a hat and a piece whose resource is missing, which must leave no trace in the
    // drawing.
    writeAvatar(1, "<body>" +
                       part("man", "<sub__nodes><a>" + part("hat") + "</a><b>" + part("none") + "</b></sub__nodes>") +
                       "</body><particles><e><effectID>1</effectID><sync__anim>true</sync__anim></e></particles>");
    const engine::Ref<SpriteDisplayNode> node = studio_.createAvatarNode(1);
    ASSERT_TRUE(node);
    node->setPosition(100, 100);
    // Animation 1 has two frames, so 21 wraps around to 1.
    node->setCurrentFrameIndex(1, 21);
    EXPECT_EQ(node->getCurrentFrameIndex(), 1);
    root_->addChild(node.get());
    // Fully transparent while the effect learns the frame. The drawing advances the figure all the
    // same, from frame 1 around to 0.
    node->setOptical(0);
    drawn([&] { node->visit(); });  // the effect learns what the figure shows: animation 1, frame 1
    EXPECT_EQ(node->getCurrentFrameIndex(), 0) << "each drawing takes it on";
    node->setOptical(0.5f);
    frames(1, 0.03f);
    PlainCanvas canvas = emptyCanvas();
    // Moves a brick of 16 x 16 so that its middle lies at (x, 100): 100 - 8 = 92.
    const auto at = [](float x) { return [x](KXPoint p) { return p + KXPoint{x - 8, 92}; }; };
    // Read before the final drawing, since drawing moves the figure on to its next frame.
    const int frame = node->getCurrentFrameIndex();
    // Twice, for the man and his hat, which lie on each other. Both are half transparent, so a
    // missing or an extra layer would change the colour.
    for (int sprite = 0; sprite < 2; ++sprite)
        canvas.draw(*sheet_, clips_[frame ? 0 : 2], at(100), Color(1, 1, 1, 0.5f));
    // The effect stands at 100 + 40, its origin, and doesn't take on the figure's transparency.
    // Brick 0 is frame 1 of animation 1, which the figure showed in the first drawing.
    canvas.draw(*sheet_, clips_[0], at(140));
    EXPECT_TRUE(canvas.isShownBy(*drawn([&] { node->visit(); })));
}

}  // namespace
