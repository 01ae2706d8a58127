/*
 * Opens the number keypad for a panel that listens, and checks the number shown, the number
 * reported and whether the keypad stays. The fixture sets the asking panel as a menu first and the
 * keypad over it. Keys go straight to the keypad's handler by name, except in the last test, which
 * sends real touches. Whatever the asking panel hears lands as text in one list that the fixture
 * owns, and the table tests empty it after each case.
 */
#include "Classes/ui/helper/num_input_ui.h"

#include "VarskMobileCom/Ui/ui_edit/label.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "tests/classes/ui/game_ui_test.h"

namespace {

using Texts = std::vector<std::string>;

/// Asks for a number and notes what it hears.
class Shop : public MenuController, public UINumInputListener {
  public:
    explicit Shop(Texts* heard) : heard_(heard) {}
    void getInputNum(int num, unsigned char tag) override {
        heard_->push_back(std::to_string(num) + " for " + std::to_string(tag));
    }
    void inputUIClosed() override { heard_->emplace_back("closed"); }

  private:
    // Points to the fixture's list, so the notes can still be read after the panel has gone.
    Texts* heard_;
};

class NumInputUITest : public GameUITest {
  protected:
    NumInputUITest() { game.panels.setMenuController(shop, false, true); }
    NumInputUI* open(int maxNum, unsigned tag = 1, char closeMode = 1) {
        NumInputUI* const keypad = NumInputUI::node(shop, tag, maxNum, closeMode);
        game.panels.setMenuController(keypad, false, true);
        frames(30);
        return keypad;
    }
    static void type(NumInputUI* keypad, std::initializer_list<const char*> keys) {
        for (const char* const key : keys) keypad->onTouchInUE(key, nullptr);
    }
    // Relies on the keypad's layout surface being its first child.
    static std::string shown(const NumInputUI* keypad) {
        const auto* const surface = dynamic_cast<const TopUIEditNode*>(keypad->getChildren().front().get());
        return surface->getUILabel("shuziinput")->getText();
    }

    Texts heard;
    Shop* shop = engine::autoreleased(new Shop(&heard));
};

TEST_F(NumInputUITest, KeysMakeNumbers) {
    // After del a digit is added instead of replacing the number: 25 becomes 2, then 27. A limit
    // of 0 or less leaves room for nine digits, so ten nines and 5000000000, both too large for 32
    // bits, end at 999999999.
    const struct {
        int maxNum;
        u32 start;
        std::initializer_list<const char*> keys;
        const char* shown;
    } kCases[] = {
        {500, 25, {}, "25"},
        {500, 25, {"7"}, "7"},  // the first digit takes the place of the number
        {500, 25, {"del"}, "2"},
        {500, 25, {"del", "7"}, "27"},
        {500, 0, {"del"}, "0"},
        {500, 0, {"4", "9", "9"}, "499"},
        {500, 0, {"4", "9", "9", "1"}, "500"},
        {500, 0, {"4", "9", "9", "1", "1"}, "500"},
        {500, 0, {"4", "framebody", "shuziinput", "x"}, "40"},
        {0, 0, {"9", "9", "9", "9", "9", "9", "9", "9", "9", "9"}, "999999999"},
        {-3, 0, {"5", "0", "0", "0", "0", "0", "0", "0", "0", "0"}, "999999999"},
    };
    for (const auto& c : kCases) {
        NumInputUI* const keypad = NumInputUI::node(shop, 0, c.maxNum, 2);
        keypad->initNum(c.start);
        type(keypad, c.keys);
        EXPECT_EQ(shown(keypad), c.shown);
        type(keypad, {"enter"});
        EXPECT_EQ(std::exchange(heard, {}), Texts({std::string(c.shown) + " for 0"}));
    }
}

TEST_F(NumInputUITest, ClosesAsItWasAsked) {
    // The tag reaches the listener as an unsigned char, so 257 is heard as 1 (257 - 256). Enter
    // reports the number without a "closed" after it, even when the keypad goes.
    const struct {
        char mode;
        const char* key;
        Texts heard;
        bool stays;
    } kCases[] = {
        {1, "enter", {"0 for 1"}, false}, {0, "enter", {"0 for 1"}, false}, {2, "enter", {"0 for 1"}, true},
        {1, "close", {"closed"}, false},  {0, "close", {"closed"}, false},  {2, "close", {"closed"}, true},
    };
    for (const auto& c : kCases) {
        NumInputUI* const keypad = open(9, 257, c.mode);
        ASSERT_EQ(game.panels.getController(), keypad);
        type(keypad, {c.key});
        EXPECT_EQ(std::exchange(heard, {}), c.heard);
        frames(2);
        EXPECT_EQ(game.panels.getController() != shop, c.stays) << int(c.mode) << c.key;
        // A keypad that stayed would otherwise still cover the shop when the next case opens its
        // own.
        if (c.stays) keypad->setClosed();
        frames(2);
    }
}

/// A reply may close the panel that asked while the player still types.
TEST_F(NumInputUITest, TheAskingPanelMayGo) {
    NumInputUI* const keypad = open(9);
    shop->setClosed();
    frames(3);
    // The keypad outlives the panel that asked and still takes keys, but its number reaches
    // nobody.
    type(keypad, {"5", "enter"});
    EXPECT_EQ(heard, Texts());
    frames(2);
    EXPECT_TRUE(game.panels.menuEmpty());
}

TEST_F(NumInputUITest, TakesItsTouchesFromThePanelBelow) {
    open(99);
    const auto tap = [this](engine::Point point) {
        director_.touches().touchDown(1, point);
        director_.touches().touchUp(1, point);
    };
    // The taps are 7, 3, a corner outside the keys that changes nothing, and enter.
    for (const engine::Point& key : {engine::Point{390, 233}, {570, 389}, {5, 5}, {570, 467}}) tap(key);
    EXPECT_EQ(heard, Texts({"73 for 1"}));
}

}  // namespace
