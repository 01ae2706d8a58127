/*
 * Lets a faint copy of a monster fade and counts the updates until it leaves its parent, first by
 * hand and then through running frames.
 */
#include "Classes/units/effects/incidental_image.h"

#include "Classes/units/figures/monster_sprite.h"
#include "tests/classes/units/units_test.h"

namespace {

using engine::Ref;

struct IncidentalImageTest : UnitsTest {
    static SpriteBase* copy() {
        MonsterSprite* const monster = MonsterSprite::initMonsterSprite(3);
        monster->setShow(1005, true, 100);
        return monster;
    }
};

TEST_F(IncidentalImageTest, FadesAway) {
    // From 0.3 to 0.03 there is 0.27 less alpha and 27 fewer updates, so an update takes about
    // 0.01. An alpha of 0 still needs one update.
    const struct {
        float alpha;
        bool enters;
        int updates;
    } kCases[] = {{0.3f, false, 28}, {0.03f, false, 1}, {0, false, 1}, {0.3f, true, 20}};
    for (const auto& c : kCases) {
        const Ref<IncidentalImage> image = IncidentalImage::initIncidentalImage(copy(), c.alpha);
        show(image.get());
        if (c.enters) image->doInGameAnimation();
        int updates = 0;
        // Updates count, not time, so 0 seconds will do. The limit of 100 ends the loop if the
        // image never goes.
        for (; image->getParent() && updates < 100; ++updates) image->update(0);
        EXPECT_EQ(updates, c.updates) << c.alpha;
    }
    IncidentalImage* const image = IncidentalImage::initIncidentalImage(copy(), 0.3f);
    show(image);
    frames(60);
    EXPECT_EQ(map_->getChildrenCount(), 0u);
}

}  // namespace
