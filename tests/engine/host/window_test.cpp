/*
 * Pushes SDL events into an offscreen window and collects what the game hears of them. The fixture
 * is both application and touch delegate and also defines the two gamepad methods, so touches and
 * buttons land in one text, heard_, in the order they arrive. Each test compares that text with
 * what it expects of a frame or report. The Director outlives the fixture, which therefore undoes
 * its settings at the end.
 */
#include "engine/host/window.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/host/gamepad.h"
#include "engine/java/java_side.h"
#include "engine/nodes/text_field.h"
#include "engine/run/application.h"
#include "engine/run/director.h"

namespace {

class WindowTest : public testing::Test, public engine::Application, public engine::StandardTouchDelegate {
  protected:
    WindowTest() {
        EXPECT_TRUE(window_.open(96, 64, /*offscreen=*/true));
        engine::Director::get().setViewPort({96, 64}, 2, 1);
        engine::Director::get().touches().addStandardDelegate(this, 0);
    }
    // Without removeDelegate the Director would keep a pointer to a fixture that is gone. The
    // sizes go back to 960 by 640 for the tests that follow.
    ~WindowTest() override {
        engine::Director::get().touches().removeDelegate(this);
        engine::Director::get().setSurfaceSize({960, 640});
        engine::Director::get().setViewPort({960, 640}, 2, 1);
    }
    bool applicationDidFinishLaunching() override { return true; }

    /// What the game hears of a frame with these events.
    std::string after(std::initializer_list<SDL_Event> events) {
        // Copies each event, because the list's elements are const and SDL_PushEvent takes a
        // pointer to a mutable one.
        for (SDL_Event event : events) SDL_PushEvent(&event);
        window_.handleEvents();
        // Leaves heard_ empty, so the next call reports its own frame alone.
        return std::exchange(heard_, {});
    }
    static SDL_Event key(SDL_Keycode code, bool down = true, Uint16 modifiers = 0) {
        SDL_Event event{.type = down ? SDL_KEYDOWN : SDL_KEYUP};
        event.key.keysym.sym = code;
        event.key.keysym.mod = modifiers;
        return event;
    }

    // Writes the rounded distance between the first two touches, so a pinch reads as a row of
    // numbers. It needs a second touch to be there.
    void ccTouchesMoved(const engine::Touches& touches) override {
        heard_ += std::to_string(std::lround(distance(touches[0]->getLocation(), touches.at(1)->getLocation()))) + " ";
    }
    void ccTouchesEnded(const engine::Touches&) override { heard_ += "tap "; }

    engine::Window window_{*this};
    std::string heard_;
    // Cuts the coordinates to four characters, sign included: 0.7071 reads as 0.70 and -0.7071 as
    // -0.7.
    const engine::java::Methods gamepad_{
        {"com/pelk4/vRm/pelkRm", "WheelTouch", "(ILjava/lang/String;Ljava/lang/String;)V",
         [this](int type, const std::string& x, const std::string& y) {
             heard_ += std::to_string(type) + ":" + x.substr(0, 4) + "," + y.substr(0, 4) + " ";
         }},
        {"com/pelk4/vRm/pelkRm", "ButtonTouch", "(Ljava/lang/String;Ljava/lang/String;)V",
         [this](const std::string& name, const std::string& value) { heard_ += name + "=" + value + " "; }},
    };
};

TEST_F(WindowTest, KeysSteerAndCastAtOnce) {
    EXPECT_EQ(after({key(SDLK_RIGHT)}), "0:0.00,0.00 1:1.00,0.00 ");
    // Right is still held from the frame before, so Up makes a diagonal of length 1, about 0.707
    // each way, with up negative. Releasing q is not reported.
    EXPECT_EQ(after({key(SDLK_UP), key(SDLK_q), key(SDLK_q, false)}), "1:0.70,-0.7 BUTTON_B=1 ");
    EXPECT_EQ(after({}), "");
    EXPECT_EQ(after({key(SDLK_UP, false), key(SDLK_RIGHT, false)}), "2:0.00,0.00 ");
}

TEST_F(WindowTest, ADirectionThatIsStillHeldOutlastsTheReleaseOfAnother) {
    using enum engine::Gamepad::Button;
    engine::Gamepad pad;
    const struct {
        std::uint32_t held;
        const char* heard;
    } kThumb[] = {
        {1 << kRight, "BUTTON_RIGHT=1 "},
        {1 << kRight | 1 << kUp, "BUTTON_UP=1 "},
        {1 << kUp, "BUTTON_RIGHT=0 BUTTON_UP=1 "},
        {1 << kLeft, "BUTTON_UP=0 BUTTON_LEFT=1 "},
        {0, "BUTTON_LEFT=0 "},
    };
    // The cases build on each other, as pad remembers what was held, so their order matters.
    // Adding Up to Right reports Up alone; letting go of Right then reports its release and
    // presses Up once more.
    for (const auto& c : kThumb) {
        pad.report({{}, c.held});
        EXPECT_EQ(std::exchange(heard_, {}), c.heard);
    }
}

TEST_F(WindowTest, WhoTypesPastesAndCastsNothing) {
    const engine::Ref<engine::TextField> field = engine::TextField::textFieldWithPlaceHolder("", "Arial", 12);
    field->attachWithIME();
    SDL_SetClipboardText("two\nlines\n");
    // No text input event is pushed, so the letters q and v leave no trace in the field; Ctrl+V
    // alone fills it. The inner newline becomes a space and the last one is dropped.
    EXPECT_EQ(after({key(SDLK_q), key(SDLK_v), key(SDLK_v, true, KMOD_LCTRL)}), "");
    EXPECT_EQ(field->getString(), "two lines");
    field->detachWithIME();
}

TEST_F(WindowTest, TheWheelPinchesAndTapsNothing) {
    SDL_Event notch{.type = SDL_MOUSEWHEEL};
    notch.wheel.preciseY = -1;
    // One notch moves two touches from 400 apart to 352. No "tap" follows, so the pinch must
    // finish without ccTouchesEnded and still leave no touch down.
    EXPECT_EQ(after({notch}), "400 352 ");
    EXPECT_FALSE(engine::Director::get().touches().isCurTouchDown());
}

}  // namespace
