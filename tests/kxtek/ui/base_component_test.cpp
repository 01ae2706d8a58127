/*
 * Checks how UIBaseComponent handles touches, drags, long taps and alpha, on a stage that is
 * driven with down(), move(), up() and frames(). Widgets and listeners append what they hear to
 * one shared string, so a test sees the order between them; told() hands the string over and
 * empties it for the next step. The tree that add() puts a component into owns it, and the raw
 * pointers in the tests are good as long as that tree holds them.
 */
#include "kxtek/ui/base_component.h"

#include <functional>

#include "engine/nodes/sprite.h"
#include "kxtek/graphics/graphics.h"
#include "kxtek/ui/base_rect.h"
#include "kxtek/ui/targeted_touch_delegate.h"
#include "tests/kxtek/ui/ui_test.h"

namespace {

using engine::autoreleased;
using engine::Ref;

std::string story;

/// An enabled component that tells what it hears.
class Widget : public UIBaseComponent {
  public:
    explicit Widget(std::string name, u16 width = 100, u16 height = 100)
        : UIBaseComponent(width, height), name_(std::move(name)) {
        setEnable(true, -128, true);
    }
    void onTouchBegan(const UETouchEvent*) override { tell("down"); }
    void onTouchMoved(const UETouchEvent*) override { tell("move"); }
    void onTouchEnded(const UETouchEvent*) override { tell("up"); }
    void onTouchCancelled(const UETouchEvent*) override { tell("cancel"); }
    void onStartDragDrop() override { tell("carried"); }
    bool doCacheTouchEnded(const UETouchEvent& event) override { return doCacheTouch(event); }

  private:
    void tell(const char* what) { story += name_ + ':' + what + ' '; }
    std::string name_;
};

// Moves are left out of the story, so a widget's move stands there without a listener's word. onUp
// lets a test change the tree or the listeners in the middle of a dispatch.
struct Listener final : ITouchListener {
    void onTouchBegan(UIBaseComponent*, const UETouchEvent*) override { story += "listener:down "; }
    void onTouchMoved(UIBaseComponent*, const UETouchEvent*) override {}
    void onTouchEnded(UIBaseComponent*, const UETouchEvent*) override {
        story += "listener:up ";
        if (onUp) onUp();
    }
    std::function<void()> onUp;
};

class ComponentTest : public UITest {
  protected:
    ComponentTest() { story.clear(); }
    // The place is relative to the parent, or to the stage if none is given. The pool's hold on a
    // new child lasts beyond this call, until a frame has run.
    template <class T>
    T* add(T* child, KXPoint place, engine::Node* parent = nullptr) {
        child->setPosition(place);
        (parent ? parent : stage_.get())->addChild(autoreleased(child));
        return child;
    }
    static std::string told() { return std::exchange(story, ""); }
};

// On the stage, below covers 100 to 400, list 100 to 200 and button 150 to 250, both across and
// down. So 160 lies in all three, 240 outside list but in its child, and 350 in below alone.
TEST_F(ComponentTest, ATouchFindsTheTopmostComponentThatMayTakeIt) {
    Widget* const below = add(new Widget("below", 300, 300), {100, 100});
    Widget* const list = add(new Widget("list"), {100, 100});
    Widget* const button = add(new Widget("button"), {50, 50}, list);
    const std::function<void()> nothing = [] {};
    // The cases build on each other: the clip is not reset, so those after it run with the list
    // clipping its child.
    const struct {
        const char* what;
        std::function<void()> set, reset;
        KXPoint point;
        const char* story;
    } kCases[] = {
        {"the child before its parent", nothing, nothing, {160, 160}, "button:down button:up "},
        {"the edges belong to it", nothing, nothing, {250, 250}, "button:down button:up "},
        {"a child may lie outside", nothing, nothing, {240, 240}, "button:down button:up "},
        {"but not outside a clip", [=] { list->setClipBounds(true); }, nothing, {240, 240}, "below:down below:up "},
        {"unless it ignores bounds",
         [=] { button->setIgnoreBounds(true); },
         [=] { button->setIgnoreBounds(false); },
         {900, 600},
         "button:down button:up "},
        {"children switched off",
         [=] { list->setEnableChildren(false); },
         [=] { list->setEnableChildren(true); },
         {160, 160},
         "list:down list:up "},
        {"disabled",
         [=] { button->setEnable(false, 0, false); },
         [=] { button->setEnable(true, 0, false); },
         {160, 160},
         "list:down list:up "},
        {"hidden with its parent",
         [=] { list->setVisible(false); },
         [=] { list->setVisible(true); },
         {160, 160},
         "below:down below:up "},
        {"nobody", [=] { below->setVisible(false); }, nothing, {350, 350}, ""},
    };
    for (const auto& c : kCases) {
        c.set();
        tap(c.point);
        EXPECT_EQ(told(), c.story) << c.what;
        c.reset();
    }
}

TEST_F(ComponentTest, ASecondFingerLeavesAHeldComponentAlone) {
    add(new Widget("held"), {0, 0});
    down({10, 10});
    down({20, 20}, 1);
    up({20, 20}, 1);
    up({10, 10});
    EXPECT_EQ(told(), "held:down held:up ");
}

TEST_F(ComponentTest, AnEndOutsideIsACancelThatListenersMayHearAsAnEnd) {
    Widget* const widget = add(new Widget("button"), {0, 0});
    Listener listener;
    widget->addTouchListener(&listener);
    // Adding it a second time must not make it hear a touch twice.
    widget->addTouchListener(&listener);
    // The flag is set at the end of the first round, so in the second the listener hears a cancel
    // as an end. A cancel comes in two ways: a finger lifted at x 300, beyond the width of 100,
    // and all touches freed at once, which tells no move.
    for (const char* const ending : {"button:cancel ", "button:cancel listener:up "}) {
        down({10, 10});
        up({300, 10});
        EXPECT_EQ(told(), std::string("button:down listener:down button:move ") + ending);
        down({10, 10});
        touches_.on_ccFreeAllTouch();
        EXPECT_EQ(told(), std::string("button:down listener:down ") + ending);
        widget->setCancel2ListenerEnd(true);
    }
}

/// A tap on a button often closes the panel that listens to it, and the panel thinks that its buttons die with it.
TEST_F(ComponentTest, AListenerMayCloseThePanelAroundTheComponent) {
    // The listeners are members of the panel and die with it. The first takes the panel off the
    // stage, yet the second must still hear the end, so the panel has to live until the dispatch
    // is over.
    struct Panel : Widget {
        Panel() : Widget("panel", 500, 500) {
            all[0].onUp = all[1].onUp = [this] { removeFromParent(); };
        }
        Listener all[2];
    };
    auto* const panel = add(new Panel, {0, 0});
    Widget* const button = add(new Widget("button"), {0, 0}, panel);
    for (Listener& listener : panel->all) button->addTouchListener(&listener);
    frames(1);  // from here on the stage alone holds them
    tap({10, 10});
    EXPECT_EQ(told(), "button:down listener:down listener:down button:up listener:up listener:up ");
    EXPECT_EQ(stage_->getFocuse(), nullptr);
}

TEST_F(ComponentTest, ListenersThatAreTakenOutMeanwhileHearNothing) {
    Widget* const button = add(new Widget("button"), {0, 0});
    Listener all[2];
    for (Listener& listener : all) button->addTouchListener(&listener);
    // all[1] is still waiting for its turn when the first listener removes it, so it hears the
    // down but no up.
    all[0].onUp = [&] { button->removeTouchListener(&all[1]); };
    tap({10, 10});
    EXPECT_EQ(told(), "button:down listener:down listener:down button:up listener:up ");
}

TEST_F(ComponentTest, ADraggedComponentKeepsItsGrip) {
    Widget* const widget = add(new Widget("dragged"), {100, 100});
    widget->setEnableDragging(true);
    // The finger is 30 and 40 away from the corner at 100, 100. At 230, 190 the same distance puts
    // the corner at 200, 150.
    down({130, 140});
    move({230, 190});
    EXPECT_EQ(widget->getPosition(), (KXPoint{200, 150}));
    EXPECT_EQ(widget->getTouchX(), 130);  // as it was when the event came
    up({230, 190});
}

TEST_F(ComponentTest, HoldingStillIsALongTapAgainAndAgain) {
    // Refuses the first long tap and agrees to be carried at the second.
    struct Held : Widget {
        Held() : Widget("held") { setEnableDragDrop(true, 7, true); }
        bool tryStartDragDrop() override { return ++longTaps == 2; }
        int longTaps = 0;
    };
    Held* const widget = add(new Held, {0, 0});
    // The times add up to 0.6, 0.8, 2.3 and 2.6 seconds. The first long tap falls between the
    // first two and the second between the last two, since a refused one starts the wait anew.
    const struct {
        int frames;  // of a tenth of a second
        int longTaps;
    } kSteps[] = {{6, 0}, {2, 1}, {15, 1}, {3, 2}};
    down({10, 10});
    for (const auto& step : kSteps) {
        frames(step.frames, 0.1f);
        EXPECT_EQ(widget->longTaps, step.longTaps);
        EXPECT_EQ(widget->isLongTap(), step.longTaps > 0);
    }
    EXPECT_EQ(stage_->getDraggedObject(), widget);
    up({10, 10});
    frames(1);
    EXPECT_FALSE(widget->isLongTap());

    widget->setLongTapSeconds(0);
    down({10, 10});
    frames(20, 0.1f);
    EXPECT_FALSE(widget->isLongTap());
    // No up follows carried, for the finger's release ended the drag. The last down is still held.
    EXPECT_EQ(told(), "held:down held:carried held:down ");
}

TEST_F(ComponentTest, ADelegateBringsTheTouchesThatNoNodeTook) {
    // Takes no touch and so shuts its child off from the search through the nodes; the delegate is
    // the way that is left.
    struct Deaf : engine::Node {
        engine::Node* on_ccTouchBegan(engine::Touch*) override { return nullptr; }
    };
    Deaf* const parent = add(new Deaf, {0, 0});
    Widget* const widget = add(new Widget("widget"), {0, 0}, parent);
    const auto delegate = Ref<UITargetedTouchDelegate>::adopt(new UITargetedTouchDelegate(widget));
    EXPECT_EQ(widget->getTouchDelegate(), delegate.get());
    touches_.addTargetedDelegate(delegate.get(), 0, true);
    tap({10, 10});
    EXPECT_EQ(told(), "widget:down widget:up ");
    EXPECT_EQ(stage_->getFocuse(), widget);
    down({10, 10});
    up({10, 300});
    // On this route an end outside the component tells neither up nor cancel.
    EXPECT_EQ(told(), "widget:down widget:move ");
    parent->removeFromParent();
    frames(1);
    // The delegate is still registered and kept by its Ref, but its widget has left with the
    // parent.
    tap({10, 10});
    EXPECT_EQ(told(), "");
}

TEST_F(ComponentTest, AlphasMultiplyAndReachPlainNodesOnlyWhereAsked) {
    Widget* const outer = add(new Widget("outer"), {0, 0});
    Widget* const inner = add(new Widget("inner"), {0, 0}, outer);
    outer->setAlpha(0.5f);
    inner->setAlpha(0.5f);
    inner->setBaseRect(UIBaseRect::createWithColor({1, 1, 1, 1}, {}));
    // Notes the opacity it has while it is drawn; -1 would mean that it was not drawn.
    struct Seen : engine::Sprite {
        void draw() override { opacity = getOpacity(); }
        int opacity = -1;
    };
    Seen* const label = add(new Seen, {0, 0}, inner);
    frames(1);
    EXPECT_EQ(label->opacity, 255);
    // 0.5 * 0.5 leaves a quarter. 255 / 4 is 63.75, which is drawn as about 64 and reaches the
    // label further down as 63, cut off.
    EXPECT_NEAR(pixelAt(*picture(), 50, 50).r, 64, 1);
    EXPECT_EQ(KXGraphics::getInstance()->getOpacity(), 1);

    inner->setSupportNativeAlpha(true);
    frames(1);
    EXPECT_EQ(label->opacity, 63);
    outer->setAlpha(1);
    inner->setAlpha(1);
    frames(1);
    EXPECT_EQ(label->opacity, 255);
}

TEST_F(ComponentTest, ACopyHasOneFrameOfItsOwn) {
    Widget source("source", 30, 20);
    source.setBaseRect(UIBaseRect::createWithColor({0, 1, 0, 1}, {}));
    source.setClipBounds(true);
    source.setEnableDragDrop(true, 5);
    UIBaseComponent copy(1, 1);
    copy.setBaseRect(UIBaseRect::createWithColor({1, 0, 0, 1}, {}));
    // The red frame that copy already has gives way to a copy of the source's: the same colour in
    // another object.
    source.copyNode(&copy);
    EXPECT_EQ(copy.getWidth(), 30);
    EXPECT_TRUE(copy.isEnable() && copy.isClipBounds());
    EXPECT_EQ(copy.getDragDropTag(), 5);
    EXPECT_NE(copy.getLayerRect(), source.getLayerRect());
    EXPECT_EQ(copy.getLayerRect()->getColor().g, 1);
}

}  // namespace
