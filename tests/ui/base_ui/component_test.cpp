/*
 * Tests how a component reports an action: to its own listener, to the one listener for all UI
 * events, and as a sound. The fixture plays both listeners and appends what it hears to one story,
 * so a single string shows what came and in which order. Sounds are recorded apart, so their place
 * in that order is not checked. The later tests send touches and frames through image buttons and
 * button controls and compare the story with the images shown and the selection.
 */
#include "VarskMobileCom/Ui/base_ui/component.h"

#include "VarskMobileCom/Ui/base_ui/button_control.h"
#include "VarskMobileCom/Ui/base_ui/image_button.h"
#include "VarskMobileCom/Ui/container/container.h"
#include "engine/nodes/label.h"
#include "engine/run/action.h"
#include "kxtek/ui/base_rect.h"
#include "tests/ui/ui_edit/surface_test.h"

namespace {

using engine::Ref;

/// Writes down actions and what the world hears.
class ActionTest : public SurfaceTest, public ActionListener, public UiListener {
  protected:
    ActionTest() {
        surface_ = open("<UERoot><childs/></UERoot>");
        // A static pointer shared by all tests; the destructor clears it, or it would point to a
        // dead fixture.
        KXUIEditDecode::ms_pTouchListener = this;
    }
    ~ActionTest() override { KXUIEditDecode::ms_pTouchListener = nullptr; }

    void itemAction(UIComponent* source, ActionEvent* event) override {
        EXPECT_EQ(event->source, source);
        story_ += (event->action ? event->action->toString() : "nothing") + " ";
        // The event is read before this point, for closing the panel may destroy the component
        // that sent it.
        if (!closes_) return;
        surface_->removeFromParent();
        surface_ = nullptr;
    }
    void uiEventCallBack(std::string, std::string widget, std::string event) override {
        story_ += widget + ":" + event + " ";
    }
    // Hands over the story and empties it, so each check sees what came since the last call.
    std::string told() { return std::exchange(story_, ""); }
    static engine::Node* picture(float width, float height) {
        return engine::ColorLayer::create({255, 255, 255, 255}, {width, height});
    }

    Ref<TopUIEditNode> surface_;
    bool closes_ = false;

  private:
    std::string story_;
};

TEST_F(ActionTest, TheListenerTheSoundAndTheWorldInTurn) {
    const Ref<UIComponent> component = UIComponent::node(10, 10);
    surface_->addChild(component.get());
    component->changeName("slot");
    component->setSoundIn(7);
    component->doAction();
    component->setAction("buy");
    component->doAction();
    // An action and a sound are set, yet without a listener of its own the component stays silent
    // towards the world too.
    EXPECT_EQ(told(), "") << "nobody listens";
    EXPECT_TRUE(sounds_.take().empty());

    component->setEventActionByTag(42, this, "sell");
    EXPECT_EQ(component->getEventActionTag(), 42);
    component->doAction();
    // A null action still reaches the listener, told as "nothing", and the world hears the bare
    // "action" with no name behind it.
    component->setAction(std::unique_ptr<Action>());
    component->doAction();
    EXPECT_EQ(told(), "sell slot:actionsell nothing slot:action ");
    // Null stands for no particular listener here: the one set above is gone afterwards, and the
    // world hears nothing either.
    component->removeActionListner(nullptr);
    component->doAction();
    EXPECT_EQ(told(), "");

    // Drops the sounds of the actions above, which would otherwise mix with those of the loop.
    sounds_.take();
    component->addActionListener(this);
    // Both ends of the range and their neighbours: 1 and 1000 are played, while 0, -1 and 1001 are
    // not.
    for (const int sound : {0, -1, 1, 1000, 1001}) {
        component->setSoundIn(sound);
        component->doAction();
    }
    EXPECT_EQ(sounds_.take(), (std::vector{1, 1000}));
}

TEST_F(ActionTest, TheListenerMayCloseThePanel) {
    auto* const component = UIComponent::node(10, 10);
    surface_->addChild(component);
    component->changeName("ok");
    component->setSoundIn(3);
    component->setAction("close", this);
    // Lets go of what the pool still holds. The test keeps a plain pointer and no Ref, so that
    // closing the panel can take the last reference while doAction() is still running; the name,
    // action and sound must come out right even so.
    engine::AutoreleasePool::drainInnermost();
    closes_ = true;
    component->doAction();
    EXPECT_EQ(told(), "close ok:actionclose ");
    EXPECT_EQ(sounds_.take(), std::vector{3});
}

TEST_F(ActionTest, TouchesCanBeKeptInsideTheComponentsAround) {
    // Each sticks out of the one around it.
    const Ref<UIComponent> outer = UIComponent::node(100, 100), middle = UIComponent::node(300, 100);
    const Ref<UIComponent> inner = UIComponent::node(500, 100);
    stage_->addChild(outer.get());
    outer->addChild(middle.get());
    middle->addChild(inner.get());
    inner->setEnable(true, 0, false);
    const struct {
        bool inParent, inAllParents;
        float reach;  // how far to the right it takes touches
    } kCases[] = {{false, false, 500}, {false, true, 500}, {true, false, 300}, {true, true, 100}};
    // The components are 100, 300 and 500 wide, and the touches at 50, 200 and 400 fall one into
    // each step. With a reach of 300 the first two are held and the third is not. The second flag
    // alone changes nothing; it needs the first.
    for (const auto& c : kCases) {
        inner->setTouchInParents(c.inParent, c.inAllParents);
        for (const float x : {50.0f, 200.0f, 400.0f}) {
            down({x, 50});
            EXPECT_EQ(touches_.isHoldingTouch(inner.get()), x < c.reach) << c.reach << ", " << x;
            up({x, 50});
        }
    }
}

TEST_F(ActionTest, ACentredPictureBecomesASpriteBehindTheChildren) {
    const Ref<UIComponent> component = UIComponent::node(100, 60);
    const auto frame = [](const char* picture, UIBaseStyle style) {
        auto made = std::make_unique<UIBaseRect>(style);
        made->setImgName(picture);
        return made;
    };
    component->setBaseRect(frame("gem.png", UIBaseStyle::IMAGE_STYLE_BACK_4), "demo");
    EXPECT_EQ(component->getChildrenCount(), 0u);
    component->setBaseRect(frame("gem.png", UIBaseStyle::IMAGE_STYLE_BACK_4_CENTER), "demo");
    // Set twice on purpose: the second sprite must replace the first, so one child remains.
    component->setBaseRect(frame("gem.png", UIBaseStyle::IMAGE_STYLE_BACK_4_CENTER), "demo");
    ASSERT_EQ(component->getChildrenCount(), 1u);
    const engine::Node* const sprite = component->getChildByTag(UIComponent::kBackgroundTag);
    // The middle of 100 x 60; the negative order puts the sprite behind children of order 0.
    EXPECT_EQ(sprite->getPosition(), (engine::Point{50, 30}));
    EXPECT_EQ(sprite->getZOrder(), -1);
    // A picture that can't be found takes the old sprite away, but the component keeps the new
    // rect.
    component->setBaseRect(frame("missing.png", UIBaseStyle::IMAGE_STYLE_BACK_4_CENTER), "demo");
    EXPECT_EQ(component->getChildrenCount(), 0u);
    EXPECT_TRUE(component->getLayerRect());
}

TEST_F(ActionTest, FormattedTextIsCutAtItsLimit) {
    std::string text = "a";
    AddFormatValueToString(text, "%d/%s", 7, "b");
    EXPECT_EQ(text, "a7/b");
    // The padded number would be 1200 characters long. 999 of them are appended to the four
    // already there, which makes 1003.
    AddFormatValueToString(text, "%1200d", 1);
    EXPECT_EQ(text.size(), 4u + 999);
}

// ---- Image buttons ----

TEST_F(ActionTest, AnImageButtonFiresOnceHeldOrReleased) {
    engine::Node* const pressed = picture(40, 40);
    const Ref<ImageButton> button = ImageButton::buttonWithCCNode(picture(40, 40), pressed);
    stage_->addChild(button.get());
    surface_->addChild(button.get());
    button->changeName("skill");
    button->setAction("use", this);
    button->setSoundIn(9);
    tap({20, 20});
    EXPECT_EQ(told(), "use skill:actionuse skill:touchEnd ");
    EXPECT_EQ(sounds_.take(), (std::vector{9, 9})) << "for the action and for the touch";

    down({20, 20});
    EXPECT_TRUE(pressed->isVisible());
    // The button is 40 wide, so the finger lifts outside: the pressed image goes, and neither an
    // action nor a touchEnd is told.
    up({70, 20});
    EXPECT_FALSE(pressed->isVisible());
    EXPECT_EQ(told(), "");

    button->setButtonLongTouch(true);
    down({20, 20});
    frames(4, 0.175f);
    EXPECT_EQ(told(), "") << "0.7 s are not more than 0.7 s";
    // Nine frames make 1.575 s, more than twice the 0.7 s, and the action is told once: holding on
    // does not repeat it. The release that follows tells nothing more.
    frames(5, 0.175f);
    EXPECT_EQ(told(), "use skill:actionuse ");
    EXPECT_TRUE(button->getIsLongTouchVaild());
    up({20, 20});
    EXPECT_EQ(told(), "");
    EXPECT_FALSE(pressed->isVisible()) << "it used to look stuck after a long press";
    down({20, 20});
    // The touch is taken away without a release. The frames after it last long enough for a long
    // press, which must not fire any more.
    touches_.on_ccFreeAllTouch();  // as a guide's mask does
    EXPECT_FALSE(pressed->isVisible());
    frames(9, 0.175f);
    EXPECT_EQ(told(), "") << "nobody holds it";
    up({20, 20});
    button->setButtonLongTouch(false);
    tap({20, 20});
    EXPECT_EQ(told(), "use skill:actionuse skill:touchEnd ");
    EXPECT_EQ(ImageButton::buttonWithFile("missing.png"), nullptr);
}

// ---- Button controls ----

TEST_F(ActionTest, AButtonControlFiresWhenItIsReleasedOrTurnsOn) {
    const Ref<UIButtonControl> button = UIButtonControl::node();
    button->setNormalImage(picture(40, 40));
    EXPECT_EQ(button->getContentSize(), (engine::Size{40, 40}));
    stage_->addChild(button.get());
    button->setAction("go", this);
    // Four taps in each mode. A plain button fires each time and ends up unselected; a toggle goes
    // on, off, on, off and fires on the two turns to on; a toggle that can't be unselected stays
    // on and fires at each tap.
    const struct {
        const char* name;
        bool toggle, stays;
        const char* story;  // of four taps
        const char* states;
    } kModes[] = {
        {"button", false, false, "go go go go ", "0000"},
        {"toggle", true, false, "go go ", "1010"},
        {"tab", true, true, "go go go go ", "1111"},
    };
    for (const auto& mode : kModes) {
        button->setToggleButton(mode.toggle);
        button->setToggleNoUnselect(mode.stays);
        std::string states;
        for (int i = 0; i < 4; ++i) {
            tap({20, 20});
            states += button->isSelected() ? '1' : '0';
        }
        EXPECT_EQ(told(), mode.story) << mode.name;
        EXPECT_EQ(states, mode.states) << mode.name;
    }
    button->setToggleButton(false);
    // The last mode left the button selected, which would make the check after the next touch
    // meaningless.
    button->unselected();
    down({20, 20});
    EXPECT_TRUE(button->isSelected());
    // Sliding off ends the press for good: coming back and lifting inside fires nothing, as the
    // empty story at the end shows.
    move({60, 20});
    EXPECT_FALSE(button->isSelected());
    move({20, 20});
    up({20, 20});
    button->setTouchEnable(false);
    tap({20, 20});
    EXPECT_EQ(told(), "");
}

TEST_F(ActionTest, AButtonControlShowsItsState) {
    const Ref<UIButtonControl> button = UIButtonControl::node();
    engine::Node* const normal = picture(40, 40);
    engine::Node* const selected = picture(40, 40);
    engine::Node* const disabled = picture(40, 40);
    button->initFromNormalImg(normal, selected, disabled);
    // Sets the very image that is already in place, which must stay a child of the button.
    button->setNormalImage(normal);
    EXPECT_EQ(normal->getParent(), button.get()) << "the image that was there used to vanish";
    button->setText("Go", {1, 2, 3}, 20, "Arial");
    button->setSelectColor({9, 9, 9});
    // One letter for each visible image, so a result of one letter also proves that the other two
    // are hidden.
    const auto shown = [&] {
        return std::string(normal->isVisible() ? "n" : "") + (selected->isVisible() ? "s" : "") +
               (disabled->isVisible() ? "d" : "");
    };
    EXPECT_EQ(shown(), "n");
    button->selected();
    EXPECT_EQ(shown(), "s");
    EXPECT_EQ(dynamic_cast<engine::Label*>(button->getLabel())->getColor(), (engine::Color3{9, 9, 9}));
    // Disabled wins over selected, and enabling again leads back to normal, not to selected.
    button->setIsEnabled(false);
    EXPECT_EQ(shown(), "d");
    button->setIsEnabled(true);
    EXPECT_EQ(shown(), "n");
    button->setOpacity(100);
    EXPECT_EQ(button->getOpacity(), 100);

    // The effect grows the button; letting go brings its size back.
    button->setSelectEffectAction(engine::scaleTo(0.1f, 2), true);
    stage_->addChild(button.get());
    button->selected();
    // Ten frames of 1/60 s are about 0.17 s, enough for the effect of 0.1 s to finish.
    frames(10);
    EXPECT_EQ(button->getScale(), 2);
    // No frame runs before the check, so the size has to be back at once, without an action of its
    // own.
    button->unselected();
    EXPECT_EQ(button->getScale(), 1);
}

}  // namespace
