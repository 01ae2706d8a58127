/*
 * Checks two duties of UIStage: the stack of clip rectangles and the dragging of components. The
 * clip tests read the stage's rectangle or the drawn pixels. The drag tests let three slots and a
 * listener write into one story, because the order of their callbacks matters as much as the
 * receiver. A drag runs through down, move and up, and it can also end when the touch is lost or
 * the dragged component leaves the stage.
 */
#include "kxtek/ui/stage.h"

#include "kxtek/ui/base_component.h"
#include "kxtek/ui/base_rect.h"
#include "tests/kxtek/ui/ui_test.h"

namespace {

using engine::autoreleased;
using engine::Ref;

class StageTest : public UITest {
  protected:
    UIBaseComponent* add(engine::Node* parent, KXPoint place, u16 width, u16 height) {
        // The caller gets a plain pointer; after addChild it is the parent that keeps the
        // component.
        auto* const component = autoreleased(new UIBaseComponent(width, height));
        component->setPosition(place);
        component->setEnable(true, 0, false);
        parent->addChild(component);
        return component;
    }
    static void paint(UIBaseComponent* component, float r, float g, float b) {
        component->setBaseRect(UIBaseRect::createWithColor({r, g, b, 1}, {}));
    }
};

TEST_F(StageTest, ClipsIntersectAndComeBack) {
    UIStage stage;
    EXPECT_EQ(stage.getClip(), KXRect(0, 0, 960, 640));
    engine::Node node;
    node.setPosition({100, 200});
    // Popping with nothing pushed is harmless and leaves the whole stage as the clip.
    stage.popClip();
    EXPECT_EQ(stage.getClip(), KXRect(0, 0, 960, 640));
    stage.pushClip();
    stage.clipRect(&node, 0, 0, 50, 30);
    // The height is counted down from the node's 200, so the rectangle begins at 200 - 30 = 170.
    EXPECT_EQ(stage.getClip(), KXRect(100, 170, 50, 30));
    stage.pushClip();
    stage.clipRect(&node, 40, 0, 50, 30);
    // The new rectangle runs from 140 to 190 and the old one ends at 150, which leaves a width of
    // 10.
    EXPECT_EQ(stage.getClip(), KXRect(140, 170, 10, 30));
    stage.popClip();
    EXPECT_EQ(stage.getClip(), KXRect(100, 170, 50, 30));
    stage.popClip();
}

/// The inner one may be that of a whole stage.
TEST_F(StageTest, WhatIsDrawnAfterAnInnerClipIsStillClipped) {
    UIBaseComponent* const panel = add(stage_.get(), {0, 0}, 100, 100);
    panel->setClipBounds(true);
    // The list alone would let its red child show up to 150, but the panel ends at 100. The points
    // at 101 would catch a clip that replaces the outer one instead of narrowing it.
    UIBaseComponent* const list = add(panel, {50, 0}, 100, 50);
    list->setClipBounds(true);
    paint(add(list, {0, 0}, 200, 200), 1, 0, 0);
    auto* const innerStage = autoreleased(new UIStage);
    panel->addChild(innerStage);
    paint(add(innerStage, {50, 50}, 200, 25), 0, 1, 0);
    paint(add(panel, {0, 75}, 200, 25), 0, 0, 1);
    frames(1);

    const auto seen = picture();
    const struct {
        int x, y;
        engine::Color4 color;
    } kPoints[] = {
        {99, 49, {255, 0, 0, 255}}, {101, 10, {0, 0, 0, 255}},  {60, 74, {0, 255, 0, 255}},
        {101, 60, {0, 0, 0, 255}},  {99, 80, {0, 0, 255, 255}}, {101, 80, {0, 0, 0, 255}},
    };
    for (const auto& point : kPoints)
        EXPECT_EQ(pixelAt(*seen, point.x, point.y), point.color) << point.x << ", " << point.y;
    // A scissor left on would cut whatever is drawn next.
    EXPECT_FALSE(engine::gl::scissor().on);
}

std::string story;

/// Takes part in drags and tells so.
struct Slot : UIBaseComponent {
    explicit Slot(std::string slotName) : UIBaseComponent(100, 100), name(std::move(slotName)) {
        setEnable(true, 0, false);
        setEnableDragDrop(true);
        setEnableAcceptDragDrop(true);
    }
    void onFocused() override { story += name + "+ "; }
    void onLostFocus() override { story += name + "- "; }
    void onStartDragDrop() override { story += name + ":start "; }
    void onAcceptDragDrop(UIBaseComponent*) override { story += name + ":accept "; }
    void onStopDragDrop(UIBaseComponent* receiver) override { story += name + (receiver ? ":given " : ":stop "); }
    // A slot refuses itself; otherwise letting go over its own place would count as a gift to
    // itself.
    bool tryAcceptDragDrop(UIBaseComponent* dragged) override { return dragged != this; }
    std::string name;
};

class DragTest : public StageTest, public KXDragListener {
  protected:
    DragTest() {
        story.clear();
        // The second and third slot overlap from 250 to 300, and the third, added later, lies on
        // top there.
        const KXPoint places[] = {{0, 0}, {200, 0}, {250, 0}};
        for (int i = 0; i < 3; ++i) {
            slots_.push_back(Ref<Slot>::adopt(new Slot(std::string(1, static_cast<char>('a' + i)))));
            slots_[i]->setPosition(places[i]);
            stage_->addChild(slots_[i].get());
        }
        stage_->addDragDropListener(this);
    }
    void onStartDragDrop(UIBaseComponent* dragged) override {
        EXPECT_EQ(dragged, slots_[0].get());
        story += "| ";
    }
    void onStopDragDrop(UIBaseComponent* receiver, UIBaseComponent* dragged) override {
        EXPECT_EQ(dragged, slots_[0].get());
        // The cast holds because the receivers on this stage are Slots.
        story += receiver ? static_cast<Slot*>(receiver)->name + "." : "none.";
    }
    static std::string told() { return std::exchange(story, ""); }

    std::vector<Ref<Slot>> slots_;
};

TEST_F(DragTest, TheTopmostThatAcceptsGetsIt) {
    // The receiver hears first, then the dragged slot, then the listener. The first story lacks
    // "a- " because nothing had the focus before it. From 49 to 65 are 16 pixels and begin a drag;
    // the 15 to 64 don't.
    const struct {
        KXPoint end;
        const char* story;
    } kCases[] = {
        {{220, 50}, "a+ a:start | b:accept a:given b."},
        {{275, 50}, "a- a+ a:start | c:accept a:given c."},
        {{700, 50}, "a- a+ a:start | a:stop none."},
        {{10, 65}, "a- a+ a:start | a:stop none."},  // back home, no further than it takes to begin
        {{10, 64}, "a- a+ "},
    };
    for (const auto& c : kCases) {
        down({10, 49});
        if (c.end.y == 65) move({10, 65});
        move(c.end);
        up(c.end);
        EXPECT_EQ(told(), c.story) << c.end.x << ", " << c.end.y;
        EXPECT_EQ(stage_->getDraggedObject(), nullptr);
    }
}

TEST_F(DragTest, ThePictureHangsOnTheFingerOutsideOfAnyClip) {
    // The child covers the whole slot and is enabled itself, so this leaves the touch to the slot.
    slots_[0]->setEnableChildren(false);
    UIBaseComponent* const clipping = add(slots_[0].get(), {0, 0}, 100, 100);
    clipping->setClipBounds(true);
    paint(clipping, 0, 1, 0);
    down({10, 10});
    move({500, 300});
    frames(1);
    // 100 by 100, half as large again, from 100 up and left of the finger.
    const auto seen = picture();
    // The picture is 150 wide and high and spans 400 to 550 by 200 to 350. The points lie 2 pixels
    // inside two of its corners and 2 beyond its right edge, far outside the child's own clip.
    EXPECT_EQ(pixelAt(*seen, 402, 202), (engine::Color4{0, 255, 0, 255}));
    EXPECT_EQ(pixelAt(*seen, 548, 348), (engine::Color4{0, 255, 0, 255}));
    EXPECT_EQ(pixelAt(*seen, 552, 300), (engine::Color4{0, 0, 0, 255}));
    up({500, 300});
}

TEST_F(DragTest, EndsWithTheComponentOrWithTheTouch) {
    down({10, 10});
    move({500, 300});
    told();
    // Nobody lifts the finger here, yet the slot and the listener are told of the end as after a
    // drop on nothing.
    touches_.on_ccFreeAllTouch();
    frames(1);
    EXPECT_EQ(told(), "a:stop none.");

    down({10, 10});
    move({500, 300});
    told();
    // The fixture's Ref keeps the slot alive, but the stage forgets the drag at once. The later up
    // belongs to no drag, and neither slot nor listener hears of it.
    slots_[0]->removeFromParent();
    EXPECT_EQ(stage_->getDraggedObject(), nullptr);
    frames(1);
    up({500, 300});
    EXPECT_EQ(told(), "");
}

}  // namespace
