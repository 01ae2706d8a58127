/*
 * Checks how a particle layer gives birth to particles and moves them on. The layers are described
 * as XML text, turned into an effect and taken from it by index. A test then calls generate, which
 * fills a ParticleShow, and may call update to advance that same particle by one tick; the results
 * are read back from its tracks and vectors. generate has to come first, since update continues
 * from the state it left.
 */
#include "kxtek/particles/show_layer.h"

#include <gtest/gtest.h>

#include <cmath>
#include <numbers>
#include <set>

#include "tests/kxtek/particles/effect_text.h"

namespace {

/// The values of a track after each update of one particle.
std::vector<float> lifeOf(const ParticleShowLayer& layer, ParticleTrack track, int ticks = 5) {
    // The track is read after update has run, so the first value belongs to the first tick and not
    // to birth.
    ParticleShow particle;
    layer.generate(particle, nullptr);
    std::vector<float> values;
    for (int i = 0; i < ticks; ++i) {
        layer.update(particle);
        values.push_back(particle.at(track).x);
    }
    return values;
}

std::string node(const std::string& element, const std::string& position, const std::string& rest) {
    return "<" + element + "><position>" + position + "</position>" + rest + "</" + element + ">";
}

TEST(ParticleTracks, RunFromKeyToKey) {
    // The on text goes in unchanged, so a case can try other words than true; both 1 and false
    // leave a key switched off.
    const auto alpha = [](const char* element, const char* position, const char* value, const char* on = "true") {
        return node(element, position,
                    std::string("<enable__alpha>") + on + "</enable__alpha><alpha>" + value + "</alpha>");
    };
    // The first case moves a quarter of a life per tick: at 0, 0.25, 0.5 and 0.75 the line from 1
    // to 0 gives 1, 0.75, 0.5 and 0.25, and the fifth update keeps the last value. With no key in
    // force the track stays at 1. Two keys at time 0 give that 1 first and the end key's 0.25
    // afterwards, while three keys give 0.25 from the first tick.
    const struct {
        const char* what;
        std::string timeline;
        std::vector<float> expected;
    } kCases[] = {
        {"three keys",
         alpha("start", "0", "1") + "<nodes>" + alpha("x", "0.5", "0.5") + "</nodes>" + alpha("end", "1", "0"),
         {1, 0.75f, 0.5f, 0.25f, 0.25f}},
        {"no key", "", {1, 1, 1, 1, 1}},
        {"one key", alpha("start", "0.5", "0.3"), {0.3f, 0.3f, 0.3f, 0.3f, 0.3f}},
        {"switched off", alpha("start", "0", "0.3", "1") + alpha("end", "1", "0.3", "false"), {1, 1, 1, 1, 1}},
        {"a reference", "<start reference='../end'/>" + alpha("end", "1", "0.3"), {0.3f, 0.3f, 0.3f, 0.3f, 0.3f}},
        // 0 / 0 was no number, and nothing was drawn.
        {"two keys at one time",
         alpha("start", "0", "0.75") + alpha("end", "0", "0.25"),
         {1, 0.25f, 0.25f, 0.25f, 0.25f}},
        // 0 / 0 was no number, and nothing was drawn.
        {"three keys at one time",
         alpha("start", "0", "0.75") + "<nodes>" + alpha("x", "0", "0.5") + "</nodes>" + alpha("end", "0", "0.25"),
         {0.25f, 0.25f, 0.25f, 0.25f, 0.25f}},
    };
    for (const auto& c : kCases) {
        LayerText text = stillLayer();
        text.timeline = c.timeline;
        // The effect is a temporary that lives until this comparison is done, so its layer stays
        // valid throughout lifeOf.
        EXPECT_EQ(lifeOf(*effectOf(text)->getLayers()[0], ParticleTrack::Alpha), c.expected) << c.what;
    }
}

TEST(ParticleTracks, OnlyTheFirstTurnIsRadians) {
    LayerText text = stillLayer();
    text.timeline = node("start", "0",
                         "<enable__spin>True</enable__spin><spin>3.1415927</spin>"
                         "<end__spin>true</end__spin><spin__end>3.1415927</spin__end>");
    const auto effect = effectOf(text);
    // Pi radians in the spin key become 180 degrees, while the end spin keeps the number as
    // written. Size has no key here and stays at 1.
    EXPECT_FLOAT_EQ(lifeOf(*effect->getLayers()[0], ParticleTrack::Spin, 1)[0], 180);
    EXPECT_FLOAT_EQ(lifeOf(*effect->getLayers()[0], ParticleTrack::EndSpin, 1)[0], 3.1415927f);
    EXPECT_FLOAT_EQ(lifeOf(*effect->getLayers()[0], ParticleTrack::Size, 1)[0], 1);
}

TEST(ParticleBirth, HappensInTheShape) {
    const auto ring = [](int r1, int r2) {
        return "<origin__shape class='com.v2q.display.particle.OriginShape$Ring'><radius1>" + std::to_string(r1) +
               "</radius1><radius2>" + std::to_string(r2) + "</radius2></origin__shape>";
    };
    const KXRect area(100, 100, 30, 5);
    const struct {
        // The radii may come in either order. With the area, births stay between 10 and 15, which
        // is half the area's width of 30; its corner at 100, 100 moves nothing.
        int r1, r2;
        const KXRect* area;
        float least, most;
    } kRings[] = {{10, 40, nullptr, 10, 40}, {10, 40, &area, 10, 15}, {40, 10, &area, 10, 15}};
    LayerText text = stillLayer();
    ParticleShow particle;
    for (const auto& c : kRings) {
        text.shape = ring(c.r1, c.r2);
        const auto effect = effectOf(text);
        for (int i = 0; i < 200; ++i) {
            effect->getLayers()[0]->generate(particle, c.area);
            const float distance = UtilTool::caculateDistanceWithPoint(particle.position);
            EXPECT_GE(distance, c.least - 0.01f);
            EXPECT_LE(distance, c.most + 0.01f);
        }
    }

    text.shape =
        "<origin__shape class='com.v2q.display.particle.OriginShape$Rectangle'>"
        "<x>-10</x><y>-20</y><w>20</w><h>40</h><isBorder>true</isBorder></origin__shape>";
    const auto frame = effectOf(text);
    std::set<int> sides;
    for (int i = 0; i < 200; ++i) {
        frame->getLayers()[0]->generate(particle, nullptr);
        const auto [x, y] = particle.position;
        EXPECT_TRUE(std::abs(x) == 10 || std::abs(y) == 20) << x << ", " << y;
        EXPECT_TRUE(std::abs(x) <= 10 && std::abs(y) <= 20) << x << ", " << y;
        // Sides are numbered 0 to 3 for right, left, y = 20 and y = -20: the point 10, 7 gives 0
        // and -3, 20 gives 2. A corner counts as right or left because x is tested first.
        sides.insert(std::abs(x) == 10 ? (x > 0 ? 0 : 1) : (y > 0 ? 2 : 3));
    }
    EXPECT_EQ(sides.size(), 4u);
}

// The rectangle is given no width or height, so the birth point is 10, 0. Scaling by 2 gives 20,
// 0, the quarter turn 0, 20, and the move by 5, -20 gives 5, 0. The velocity follows the direction
// from 0, 0 to this final point; taken before the move it would point along y.
TEST(ParticleBirth, TheOriginIsScaledTurnedAndMoved) {
    LayerText text = stillLayer();
    text.shape =
        "<origin__shape class='com.v2q.display.particle.OriginShape$Rectangle'><x>10</x><y>0</y></origin__shape>";
    text.fields["origin__scale__x"] = "2";
    text.fields["origin__rotation__angle"] = "1.5707963";
    text.fields["origin__x"] = "5";
    text.fields["origin__y"] = "-20";
    text.fields["spawn__orgin__angle"] = "true";
    text.fields["spawn__velocity"] = "5";
    text.fields["spawn__acc"] = "-1";
    ParticleShow particle;
    effectOf(text)->getLayers()[0]->generate(particle, nullptr);
    EXPECT_NEAR(particle.position.x, 5, 1e-4);
    EXPECT_NEAR(particle.position.y, 0, 1e-4);
    EXPECT_NEAR(particle.velocity.x, 5, 1e-4) << "away from the origin";
    EXPECT_NEAR(particle.acceleration.x, -1, 1e-4) << "slower";
}

TEST(ParticleInfluences, PushInTheirOrder) {
    const std::string prefix = "com.v2q.display.particle.affects.";
    const auto influence = [&](const std::string& name, const std::string& values) {
        return "<" + prefix + name + ">" + values + "</" + prefix + name + ">";
    };
    LayerText text = stillLayer();
    text.fields["spawn__velocity"] = "3";
    text.fields["spawn__damp"] = "0.5";
    // Rain leaves no trace: its 9 shows up in neither the velocity nor the position.
    text.affects = influence("Gravity", "<x>0.5</x><y>0</y>") + influence("Rain", "<x>9</x>") +
                   influence("Vortex", "<angle>1.5707963</angle><force>2</force>") +
                   influence("Wind", "<x>0</x><y>7</y>");
    const auto effect = effectOf(text);
    ParticleShow particle;
    effect->getLayers()[0]->generate(particle, nullptr);
    effect->getLayers()[0]->update(particle);
    // Damping comes before gravity; the other way round would give (3 + 0.5) * 0.5 = 1.75.
    EXPECT_NEAR(particle.velocity.x, 2, 1e-4) << "3 * 0.5 + 0.5";
    EXPECT_NEAR(particle.velocity.y, 2, 1e-4) << "a quarter turn from its flight";
    // The position moves by the velocity from before this update, 3, and not by the new 2. Wind
    // shifts the position by 7 without touching the velocity.
    EXPECT_NEAR(particle.position.x, 3, 1e-4);
    EXPECT_NEAR(particle.position.y, 7, 1e-4);
}

TEST(ParticleEffect, ReadsWhatIsThere) {
    const auto root = XMLNode::parseFromText(
        "<a><com.vard.rpg.template.TEffect><id>12</id><name>灯笼</name><particles><bounding__box><x>-5</x><y>-6</y>"
        "<width>70</width><height>80</height></bounding__box><layers><one/><two/></layers></particles>"
        "</com.vard.rpg.template.TEffect></a>");
    const CPEffect effect{TemplateElement(root.get())};
    EXPECT_EQ(effect.getId(), 12);
    EXPECT_EQ(effect.getName(), "灯笼");
    EXPECT_EQ(effect.getBounds(), KXRect(-5, -6, 70, 80));
    ASSERT_EQ(effect.getLayers().size(), 2u);
    // An empty element still counts as a layer, whatever its tag, but has no appearance.
    EXPECT_EQ(effect.getLayers()[0]->appearance(), nullptr);

    // Without the effect element there are no layers, and the bounds fall back to 1 x 1 at the
    // origin.
    const auto other = XMLNode::parseFromText("<a><b/></a>");
    const CPEffect empty{TemplateElement(other.get())};
    EXPECT_TRUE(empty.getLayers().empty());
    EXPECT_EQ(empty.getBounds(), KXRect(0, 0, 1, 1));
}

}  // namespace
