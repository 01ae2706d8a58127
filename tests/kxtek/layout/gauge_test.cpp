/*
 * Checks the gauge, the check box and the image box by what they draw and what their getters say.
 * Each widget is loaded from one element and put on the stage; a frame is drawn and single pixels
 * are sampled, with the red channel telling the widget from what lies behind it.
 */
#include "kxtek/layout/gauge.h"

#include "kxtek/layout/check_box.h"
#include "kxtek/layout/image_box.h"
#include "tests/kxtek/layout/layout_test.h"

namespace {

TEST_F(LayoutTest, AGaugeFillsItsShareFromEachSide) {
    // Begins by closing the start tag, so it has to follow the last attribute.
    const std::string fill = "><custom_layout_up style='COLOR' bgc='ffff0000' bdc='ffff0000'/></UEGauge>";
    // 50 of 200 is a quarter: 20 of the 80 across, or 10 of the 40 down. From the right that
    // begins at 180 - 20 = 160, from the bottom at 140 - 10 = 130. An empty orientation fills from
    // the left.
    const struct {
        const char* orientation;
        KXRect filled;  // of 80 x 40 at (100, 100)
    } kCases[] = {
        {"LEFT_2_RIGHT", {100, 100, 20, 40}},
        {"RIGTH_2_LEFT", {160, 100, 20, 40}},
        {"TOP_2_BOTTOM", {100, 100, 80, 10}},
        {"BOTTOM_2_TOP", {100, 130, 80, 10}},
        {"", {100, 100, 20, 40}},
    };
    for (const auto& c : kCases) {
        const auto gauge = shown<KXGauge>(
            "<UEGauge visible='true' x='100' y='100' width='80' height='40' gaugeMax='200' "
            "gaugeValue='50' render_orientation='" +
            std::string(c.orientation) + "'" + fill);
        frames(1);
        const auto image = picture();
        // Starts inside out, so the first red pixel sets all four sides. The scan reaches 10
        // pixels beyond the gauge, to catch a fill that spills over.
        int left = 960, top = 640, right = 0, bottom = 0;
        for (int y = 90; y < 150; ++y)
            for (int x = 90; x < 190; ++x) {
                if (pixelAt(*image, x, y).r < 200) continue;
                left = std::min(left, x), right = std::max(right, x + 1);
                top = std::min(top, y), bottom = std::max(bottom, y + 1);
            }
        EXPECT_EQ(KXRect::createWith2Point(left, top, right, bottom), c.filled) << c.orientation;
        gauge->removeFromParent();
    }
}

TEST_F(LayoutTest, AGaugeKeepsItsValueInItsRange) {
    // The limits come the wrong way round and are put in order: 50 between 0 and 200 is 25
    // percent.
    const auto gauge = shown<KXGauge>("<UEGauge gaugeMax='0' gaugeMin='200' gaugeValue='50'/>");
    EXPECT_EQ(gauge->getPercent(), 25);
    gauge->setValue(300);
    EXPECT_EQ(gauge->getPercent(), 100);
    // A range without length moves the value to its one number and counts as 0 percent.
    gauge->setRange(7, 7);
    EXPECT_EQ(gauge->getValue(), 7);
    EXPECT_EQ(gauge->getPercent(), 0);
}

TEST_F(LayoutTest, ACheckBoxChangesAsATouchBegins) {
    const auto box = shown<KXCheckBox>(
        "<UECheckBox visible='true' x='100' y='100' width='80' height='40' "
        "imageAtlasChecked='#ui/common.xml|button|0'/>");
    const auto showsImage = [this] {
        frames(1);
        return pixelAt(*picture(), 110, 115).r > 100;
    };
    EXPECT_FALSE(showsImage());
    // The touch itself switches the box; the release below changes nothing more, and no sound is
    // heard.
    down({110, 110});
    EXPECT_TRUE(box->getIsChecked());
    EXPECT_TRUE(showsImage());
    up({110, 110});
    EXPECT_TRUE(box->getIsChecked());
    EXPECT_TRUE(sounds_.take().empty());
}

TEST_F(LayoutTest, AnImageBoxTurnsAndScalesAboutItsMiddle) {
    const std::string attributes =
        "<UEImageBox visible='true' enable='true' enable_focus='true' x='100' y='100' width='100' "
        "height='100' imageAtlas='#ui/common.xml|button|0' ";
    const auto isFilled = [this](int x, int y) { return pixelAt(*picture(), x, y).r > 60; };
    const auto turned = shown<KXImageBox>(attributes + "x_rotate='90' x_scaleX='200' x_scaleY='100'/>");
    frames(1);
    // About the middle (150, 150) the turned picture covers x 132 to 168 and y 102 to 198. Without
    // the turn, the two answers would be swapped.
    EXPECT_TRUE(isFilled(150, 110));  // 96 high and 36 wide
    EXPECT_FALSE(isFilled(120, 150));
    EXPECT_FALSE(turned->isEnable());
    EXPECT_EQ(turned->getImagePath(), "#ui/common.xml|button|0");
    turned->removeFromParent();
    // Without the x_ attributes nothing shows, even in the middle.
    shown(attributes + "/>");
    frames(1);
    EXPECT_FALSE(isFilled(150, 150));
}

}  // namespace
