/*
 * Checks a surface as a whole: its size and place on different screens, the touches it takes or
 * lets through, its closing and its backdrop. Layouts are written as text, loaded and added to the
 * root by open(), and a surface opened later lies above what was added before. The touch tests
 * rely on that order, and the geometry tests set the screen size before they measure or open
 * anything.
 */
#include "VarskMobileCom/Ui/ui_edit/surface.h"

#include <functional>

#include "tests/ui/ui_edit/surface_test.h"

namespace {

TEST_F(SurfaceTest, TheScreenIsMeasuredInDesignUnits) {
    // The smaller of the two ratios to 960 x 640 decides the scale. For 1960 x 1280 it is 2, which
    // gives 980 x 640, and the 20 extra units put the zero point at -10. A view scale of 0.5
    // doubles both sides, so 480 and 320 are left over at each edge. oneAxis holds only if there
    // is extra space in one direction alone.
    const struct {
        engine::Size screen;
        float scale;
        engine::Size size;
        engine::Point zero;
        bool oneAxis;
    } kScreens[] = {
        {{960, 640}, 1, {960, 640}, {0, 0}, false},
        {{1920, 1280}, 1, {960, 640}, {0, 0}, false},
        {{1960, 1280}, 1, {980, 640}, {-10, 0}, true},
        {{960, 720}, 1, {960, 720}, {0, -40}, true},
        {{960, 640}, 0.5f, {1920, 1280}, {-480, -320}, false},
    };
    for (const auto& c : kScreens) {
        director_.setSurfaceSize(c.screen);
        director_.setViewPort({960, 640}, 2, c.scale);
        EXPECT_EQ(KXUIEditDecode::getRealUsedScreenSize(), c.size) << c.screen.width;
        EXPECT_EQ(KXUIEditDecode::getRealZeroPositon(), c.zero) << c.screen.width;
        EXPECT_EQ(KXUIEditDecode::getRealOffetPoint(), (engine::Point{-c.zero.x, -c.zero.y})) << c.screen.width;
        EXPECT_EQ(KXUIEditDecode::isDirectinalViewPt(), c.oneAxis) << c.screen.width;
    }
}

/// A letter box of 88 design units left and right.
TEST_F(SurfaceTest, RootsLieAtTheEdgesOfTheWholeScreen) {
    director_.setSurfaceSize({1136, 640});
    // The root is 100 x 50 on a screen of 1136 x 640, so the right edge is at 1036, the centre at
    // 518 and 295, and the bottom at 590. The x and y of the layout are ignored while anchors are
    // on, and an unknown anchor means the centre.
    const struct {
        const char* anchor;
        engine::Point place;
    } kAnchors[] = {
        {"TOP_LEFT", {0, 0}},       {"TOP_HCENTER", {518, 0}},      {"TOP_RIGHT", {1036, 0}},
        {"VCENTER_LEFT", {0, 295}}, {"CENTER", {518, 295}},         {"VCENTER_RIGHT", {1036, 295}},
        {"BOTTOM_LEFT", {0, 590}},  {"BOTTOM_HCENTER", {518, 590}}, {"BOTTOM_RIGHT", {1036, 590}},
        {"SOMEWHERE", {518, 295}},
    };
    const auto root = [](const std::string& anchor) {
        return "<UERoot x='7' y='9' width='100' height='50' uiAnchor='" + anchor + "'><childs/></UERoot>";
    };
    for (const auto& c : kAnchors) {
        const auto surface = open(root(c.anchor));
        EXPECT_EQ(surface->getMainRoot()->getPosition(), c.place) << c.anchor;
        // World coordinates start at the design area, 88 units further right, and count y from the
        // bottom.
        EXPECT_EQ(surface->getMainRoot()->convertToWorldSpace({}), (engine::Point{c.place.x - 88, 640 - c.place.y}));
    }
    loader_.setEnableUiAnchor(false);
    EXPECT_EQ(open(root("TOP_LEFT"))->getMainRoot()->getPosition(), (engine::Point{7, 9}));
}

TEST_F(SurfaceTest, EmptyPlacesTakeTouchesToo) {
    struct Below : UIBaseComponent {
        Below() : UIBaseComponent(960, 640) { setEnable(true, 0, false); }
        void onTouchBegan(const UETouchEvent*) override { ++touches; }
        int touches = 0;
    };
    // Added before the surface and therefore below it, so it counts just the touches that the
    // surface lets through.
    const auto below = engine::Ref<Below>::adopt(new Below);
    root_->addChild(below.get());
    const auto surface =
        open("<UERoot" + kOn + "uiAnchor='TOP_LEFT' width='200' height='100'><childs><UEButton name='go'" + kOn +
             "width='100' height='40'/></childs></UERoot>");
    // The cases build on each other: touch stays disabled from the second one on. Two fingers go
    // to an empty place, so 2 means that both got through, while the widget is tapped once.
    const struct {
        const char* name;
        std::function<void()> set;
        int empty, widget;  // touches that got through
    } kCases[] = {
        {"at start", [] {}, 0, 0},
        {"only widgets", [&] { surface->setTouchEnable(false); }, 2, 0},
        {"nothing", [&] { surface->setforceDisableAllTouch(true); }, 2, 1},
        {"hidden",
         [&] {
             // Lifted again, so that hiding alone is what blocks the widget here.
             surface->setforceDisableAllTouch(false);
             surface->setVisible(false);
         },
         2, 1},
    };
    for (const auto& c : kCases) {
        c.set();
        below->touches = 0;
        // Without this the second finger might not be counted by the node below, whatever the
        // surface did.
        below->setHoldSeveralTouches(true);
        down({500, 300});
        down({600, 300}, 1);
        up({600, 300}, 1);
        up({500, 300});
        EXPECT_EQ(std::exchange(below->touches, 0), c.empty) << c.name;
        tap({50, 20});
        EXPECT_EQ(below->touches, c.widget) << c.name;
    }
}

/// Players steer with one thumb and tap with the other.
TEST_F(SurfaceTest, ASurfaceHearsOneFingerAtATimeWhicheverItIs) {
    struct Hearer : UIEditTouchListener {
        // Names are joined without a gap in the order they are heard, so "wheelpanel" means that
        // the wheel came first.
        void onTouchBeganInUE(TopUIEditNode*, KXUIEComponent* widget) override { heard += widget->getName(); }
        std::string heard;
    } hearer;
    const auto openWith = [&](const std::string& name, const std::string& anchor, bool several) {
        const auto toggle = [&](const std::string& called, const std::string& y) {
            return "<UEToggleButton name='" + called + "' y='" + y + "'" + kOn + "width='100' height='40'/>";
        };
        const auto surface = open("<UERoot" + kOn + "uiAnchor='" + anchor + "' width='100' height='100'><childs>" +
                                      toggle(name, "0") + toggle(name + "2", "50") + "</childs></UERoot>",
                                  &hearer);
        // Empty places take touches too, so the panel opened last would otherwise catch the
        // fingers meant for the wheel.
        surface->setTouchEnable(false);
        surface->setChildrenMultiTouch(several);
        return surface;
    };
    const auto wheel = openWith("wheel", "TOP_LEFT", /*several=*/true);
    const auto panel = openWith("panel", "TOP_RIGHT", /*several=*/false);
    // Middles of the four toggles. The right-hand surface starts at 960 - 100 = 860, so its middle
    // is at 910, and the second toggle lies 50 lower than the first.
    constexpr engine::Point kWheel{50, 20}, kWheel2{50, 70}, kPanel{910, 20}, kPanel2{910, 70};
    const struct {
        engine::Point first, second;
        // Two surfaces each hear their own finger. Within one surface the second finger is heard
        // only if its children allow several touches, as the wheel's do and the panel's don't.
        const char* heard;
    } kCases[] = {
        {kWheel, kPanel, "wheelpanel"},
        {kPanel, kWheel, "panelwheel"},
        {kPanel, kPanel2, "panel"},
        {kWheel, kWheel2, "wheelwheel2"},
    };
    for (const auto& c : kCases) {
        down(c.first);
        down(c.second, 1);
        EXPECT_EQ(std::exchange(hearer.heard, ""), c.heard);
        // Both fingers are lifted again, so that the next case starts with none down.
        up(c.second, 1);
        up(c.first);
    }
}

TEST_F(SurfaceTest, AClosedSurfaceIsDrawnOnceMore) {
    const auto surface =
        open("<UERoot" + kOn + "width='960' height='640'><layout style='COLOR' bgc='ff00ff00'/></UERoot>");
    const auto shows = [&] { return pixelAt(*picture(), 480, 320) == engine::Color4{0, 255, 0, 255}; };
    // The reference in the test keeps the surface alive, so its parent can still be asked for once
    // it has gone.
    loader_.closeSurface(surface.get());
    frames(1);
    EXPECT_TRUE(shows());
    frames(1);
    EXPECT_FALSE(shows());
    EXPECT_EQ(surface->getParent(), nullptr);
}

TEST_F(SurfaceTest, TheBackdropHidesWhatLiesBehind) {
    auto* const behind = engine::ColorLayer::create({255, 0, 0, 255});
    root_->addChild(behind);
    const auto surface = open("<UERoot><childs/></UERoot>");
    const auto color = [&] {
        frames(1);
        return pixelAt(*picture(), 480, 320);
    };
    EXPECT_EQ(color(), (engine::Color4{255, 0, 0, 255}));
    surface->setBackBlack(true);
    // Set twice but cleared once below: the setting must not add up, or the black would remain.
    surface->setBackBlack(true);
    EXPECT_EQ(color(), (engine::Color4{0, 0, 0, 255}));
    surface->setBackBlack(false);
    EXPECT_FALSE(surface->getIsBackBlack());
    EXPECT_EQ(color(), (engine::Color4{255, 0, 0, 255}));

    TopUIEditNode::setBackBlackImgPath("demo/gem.png");
    surface->setBackBlack(true);
    EXPECT_NE(color(), (engine::Color4{255, 0, 0, 255}));
    surface->setBackBlack(false);
    EXPECT_EQ(color(), (engine::Color4{255, 0, 0, 255}));
    // A picture that can't be loaded leaves the backdrop off, and the getter says so.
    TopUIEditNode::setBackBlackImgPath("missing.png");
    surface->setBackBlack(true);
    EXPECT_FALSE(surface->getIsBackBlack());
    // The path is static and outlives the surface, so it must not stay at the missing picture for
    // later tests.
    TopUIEditNode::setBackBlackImgPath("");
}

}  // namespace
