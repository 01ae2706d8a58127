/*
 * Sets a row of counts on one combo display and reads the digits back from its sprites, then
 * follows the pulse that each update starts. Counts outside 0 to 999 must leave the old number
 * standing.
 */
#include "Classes/ui/list/ui_combo_hit.h"

#include "engine/nodes/sprite.h"
#include "tests/kxtek/files/file_places.h"
#include "tests/kxtek/ui/ui_test.h"

namespace {

using ComboHitTest = UITest;

/// The digits from the left, by the frames that they show.
std::string digitsOf(const engine::Node& digits) {
    std::string text;
    // The children run from the right digit to the left, so they are read backwards. Hidden digits
    // add nothing.
    for (auto digit = digits.getChildren().rbegin(); digit != digits.getChildren().rend(); ++digit) {
        const auto& sprite = dynamic_cast<const engine::Sprite&>(**digit);
        for (int i = 0; sprite.isVisible() && i < 10; ++i) {
            const std::string name = std::to_string(i);
            const engine::SpriteFrame& frame = *engine::SpriteFrameCache::shared().frameByName(name + ".png");
            if (frame.getRect() == sprite.getTextureRect()) text += name;
        }
    }
    return text;
}

TEST_F(ComboHitTest, ShowsUpToThreeDigitsAndPulses) {
    // Stands before the display is created, since the pictures are looked up then.
    const FilePlaces places;
    const engine::Ref<UIComboHit> combo = UIComboHit::create();
    stage_->addChild(combo.get());
    const engine::Node& digits = *combo->getChildren().back();
    EXPECT_EQ(digitsOf(digits), "");
    const struct {
        int count;
        const char* shown;
    } kCounts[] = {{7, "7"}, {42, "42"}, {305, "305"}, {1000, "305"}, {-1, "305"}, {60, "60"}, {0, "0"}};
    for (const auto& c : kCounts) {
        combo->updateComboHit(c.count);
        EXPECT_EQ(digitsOf(digits), c.shown);
        // A frame of no time starts the pulse. After 0.05 seconds the scale is at its peak of 2,
        // and 0.06 seconds more bring it back to exactly 1.
        frames(1, 0);
        frames(1, 0.05f);
        EXPECT_NEAR(digits.getScale(), 2, 0.01f) << c.count;
        frames(2, 0.03f);
        EXPECT_EQ(digits.getScale(), 1) << c.count;
    }
}

}  // namespace
