/*
 * Types into SimpleTextInput and SimpleTextInputArea and checks what their listeners hear. Setting
 * the focus on the panel makes an input the delegate of the one ImeDispatcher; keyboard events and
 * text go through the dispatcher to that delegate, which changes the input and calls the Panel
 * back. Panel logs each call and can act within it, even destroy the input that is calling. A
 * closed input must leave no delegate behind.
 */
#include <gtest/gtest.h>

#include <cstring>
#include <functional>
#include <utility>

#include "kxtek/ui/stage.h"
#include "kxtek/ui/text/simple_text_input.h"
#include "kxtek/ui/text/simple_text_input_area.h"

namespace {

using Heard = std::vector<std::string>;

/// Writes down what it hears and does on the way what the test wants.
class Panel : public UIStage, public IMEListener {
  public:
    bool attachWithIME(UIBaseComponent*) override { return note("attach"); }
    bool detachWithIME(UIBaseComponent*) override { return note("detach"); }
    bool callAtListenerWithIME(UIBaseComponent*) override { return note("at"); }
    void startIMEInput(engine::Node*, const engine::KeyboardInfo&) override { note("start"); }
    void stopIMEInput(engine::Node*) override { note("stop"); }

    Heard heard;
    // Does nothing by default, so note can call it unchecked; an empty function would throw.
    std::function<void()> act = [] {};

  private:
    bool note(const std::string& what) {
        // Logged first, so a call is on record whatever act does to the input.
        heard.push_back(what);
        act();
        return true;
    }
};

/// One of the two inputs on a panel. The panel alone holds it.
template <class Input>
class InputTest : public testing::Test {
  protected:
    explicit InputTest(Input* input) : input_(input) {
        panel_->onEnter();
        panel_->addChild(input);
        // The panel keeps its own reference, so this gives up the one from new. Removing the child
        // then destroys the input.
        input->release();
        input->addIMEListener(panel_.get());
        // The second time must change nothing: the tests expect each call once.
        input->addIMEListener(panel_.get());
    }
    ~InputTest() override { panel_->onExit(); }

    void endsInSilence() {
        panel_->setFocuse(input_);
        EXPECT_NE(ime_.delegate(), nullptr);
        heard();
        // This destroys the input, which has to leave the dispatcher without a word to its
        // listeners.
        panel_->removeAllChildren();
        EXPECT_EQ(heard(), Heard());
        EXPECT_EQ(ime_.delegate(), nullptr);
        EXPECT_FALSE(ime_.isKeyboardOpen());
    }

    // Hands the log over and leaves it empty, so the next check sees only later calls.
    Heard heard() { return std::exchange(panel_->heard, {}); }

    engine::AutoreleasePool pool_;
    engine::ImeDispatcher& ime_ = engine::ImeDispatcher::get();
    engine::Ref<Panel> panel_ = engine::Ref<Panel>::adopt(new Panel);
    Input* input_;
};

struct SimpleTextInputTest : InputTest<SimpleTextInput> {
    SimpleTextInputTest() : InputTest(new SimpleTextInput("name", "Arial", 20)) {}
};
struct SimpleTextInputAreaTest : InputTest<SimpleTextInputArea> {
    SimpleTextInputAreaTest() : InputTest(new SimpleTextInputArea(200, 100)) {}
    // Goes to the input directly, not through the dispatcher, so no focus is needed. The length
    // counts bytes.
    void type(const std::string& text) { input_->insertText(text.c_str(), static_cast<int>(text.size())); }
    std::string text() { return input_->getTextLayer()->getText().toString(); }
};

TEST_F(SimpleTextInputTest, TheFocusOpensTheKeyboardAndReturnClosesIt) {
    panel_->setFocuse(input_);
    EXPECT_TRUE(ime_.isKeyboardOpen());
    ime_.keyboardWillShow({});
    // The line feed closes the input, and the u behind it is lost.
    ime_.insertText("Li\nu");
    EXPECT_EQ(input_->getText(), "Li");
    EXPECT_FALSE(ime_.isKeyboardOpen());
    EXPECT_EQ(heard(), (Heard{"attach", "start", "stop", "detach"}));
    ime_.keyboardWillShow({});
    EXPECT_EQ(heard(), Heard());
}

TEST_F(SimpleTextInputTest, TheKeyboardMayHideByItself) {
    panel_->setFocuse(input_);
    heard();
    ime_.keyboardWillHide({});
    ime_.keyboardDidHide({});
    EXPECT_EQ(heard(), (Heard{"stop", "detach"}));
    // The listeners were told of an end, yet the field stays the delegate when only the keyboard
    // went.
    EXPECT_EQ(ime_.delegate(), input_->getTextField());
}

TEST_F(SimpleTextInputTest, ANativeEditorHandsItsTextOver) {
    panel_->setFocuse(input_);
    ime_.delegate()->textinputControlWillOk("whole", 5);
    ime_.delegate()->textinputControlWillClose("", 0);
    EXPECT_EQ(input_->getText(), "whole");
    EXPECT_EQ(ime_.delegate(), nullptr);
}

TEST_F(SimpleTextInputTest, TakesNoMoreThanItsCount) {
    input_->setMaxCharCount(5);
    panel_->setFocuse(input_);
    // The count is in characters, not bytes: these three take nine bytes and still leave room for
    // a and b.
    ime_.insertText("三个字");
    ime_.insertText("abcd");
    EXPECT_EQ(input_->getText(), "三个字ab");
    ime_.insertText("c");
    EXPECT_EQ(input_->getText(), "三个字ab");
}

TEST_F(SimpleTextInputTest, AnAtSignInTheEmptyInputCallsTheListeners) {
    panel_->setFocuse(input_);
    ime_.insertText("@");
    EXPECT_EQ(input_->getText(), "@");
    ime_.deleteBackward();
    input_->setAtListenerState(true);
    heard();
    // With the state set, the sign isn't typed into the empty input but reported, and then the
    // input closes.
    ime_.insertText("@");
    EXPECT_EQ(input_->getText(), "");
    EXPECT_EQ(heard(), (Heard{"at", "stop", "detach"}));
}

TEST_F(SimpleTextInputTest, TheTextBlinksWhileItIsTyped) {
    const auto blinks = [this] { return input_->getTextField()->numberOfRunningActions() > 0; };
    panel_->setFocuse(input_);
    for (int round = 0; round < 2; ++round) {
        ime_.insertText("中x");
        EXPECT_TRUE(blinks());
        ime_.deleteBackward();
        EXPECT_TRUE(blinks());
        // The test lets no time pass, so this stands for a blink caught halfway.
        input_->getTextField()->setOpacity(40);
        ime_.deleteBackward();
        EXPECT_FALSE(blinks());
        EXPECT_EQ(input_->getTextField()->getOpacity(), 255);
    }

    ime_.insertText("x");
    input_->getTextField()->setOpacity(40);
    // Apart from this the panel has the only reference, and removeChild would destroy the input.
    const engine::Ref<SimpleTextInput> held(input_);
    panel_->removeChild(input_);
    panel_->addChild(input_);
    EXPECT_EQ(input_->getTextField()->getOpacity(), 255);
    ime_.insertText("y");
    EXPECT_TRUE(blinks());
    ime_.insertText("\n");
    EXPECT_FALSE(blinks());
}

TEST_F(SimpleTextInputAreaTest, TypesUpToALineFeed) {
    // The count is in characters: nine and 中 make ten. Typed text that doesn't fit is refused
    // whole, not cut as in the single-line input. A text already over the count is cut by the next
    // typing: with a count of 2, abcd and x give ab.
    const struct {
        int most;
        const char* before;
        const char* typed;
        const char* after;
    } kCases[] = {
        {-1, "", "ab\ncd", "ab\n"},
        {-1, "ab", "\n", "ab\n"},
        {10, "nine char", "abc", "nine char"},
        {10, "nine char", "中", "nine char中"},
        {10, "ten charac", "\n", "ten charac"},
        {2, "abcd", "", "abcd"},
        {2, "abcd", "x", "ab"},
    };
    for (const auto& c : kCases) {
        // Lifts the limit, or resetText would cut the text with which the case begins.
        input_->SetMaxCount(-1);
        input_->resetText(c.before, static_cast<int>(std::strlen(c.before)));
        input_->SetMaxCount(c.most);
        type(c.typed);
        EXPECT_EQ(text(), c.after) << c.before << " + " << c.typed;
    }
}

TEST_F(SimpleTextInputAreaTest, ANewTextIsCutToTheCount) {
    input_->SetMaxCount(5);
    // Fourteen bytes but eight characters, of which the first five stay.
    input_->resetText("a\n中文字xyz", 14);
    EXPECT_EQ(text(), "a\n中文字");
    input_->resetText("b", -1);
    EXPECT_EQ(text(), "a\n中文字");
    for (int i = 0; i < 7; ++i) input_->deleteBackward();
    EXPECT_EQ(text(), "");
}

TEST_F(SimpleTextInputAreaTest, TheFocusOpensANativeEditorWithTheText) {
    std::string longText;
    for (int i = 0; i < 2000; ++i) longText += "长";
    type(longText);
    panel_->setFocuse(input_);
    EXPECT_EQ(ime_.keyboard().text, longText);
    EXPECT_TRUE(ime_.keyboard().multiLine);
    ime_.keyboardWillShow({});
    // What the editor was given comes back whole.
    const std::string content = ime_.delegate()->getContentText();
    ime_.delegate()->textinputControlWillOk(content.c_str(), static_cast<int>(content.size()));
    EXPECT_EQ(text(), longText);
    ime_.delegate()->textinputControlWillClose("", 0);
    EXPECT_EQ(ime_.delegate(), nullptr);
    EXPECT_FALSE(ime_.isKeyboardOpen());
    EXPECT_EQ(heard(), (Heard{"attach", "start", "stop", "detach"}));
}

TEST_F(SimpleTextInputAreaTest, TheCaretStandsBehindTheLastCharacter) {
    const auto caret = [this] { return input_->caretRect(); };
    EXPECT_EQ(caret(), engine::Rect(0, 0, 2, 12));
    type("abc");
    const KXRect last = input_->getTextLayer()->getCharRect(2);
    EXPECT_EQ(caret(), engine::Rect(last.x + last.width, 0, 2, last.height));
    type("\n");
    // The rectangle of a line feed lies at the start of the next line and is 1 wide, so the caret
    // behind it stands at x 1.
    EXPECT_EQ(caret(), engine::Rect(1, last.height, 2, last.height));
}

TEST_F(SimpleTextInputAreaTest, WhoeverTypesSeesTheCaret) {
    input_->attachWithIME();
    for (int line = 0; line < 50; ++line) type("\n");
    EXPECT_EQ(input_->caretRect().maxY(), input_->getHeigh());
}

TEST_F(SimpleTextInputAreaTest, ANewStyleRestylesTheText) {
    type("abc");
    const TextAttribute red({1, 0, 0, 1}, 30, "song", "", "", "");
    input_->setTextStyle(red);
    type("d\n");
    EXPECT_EQ(text(), "abcd\n");
    // A single run shows that the new style reached the old characters as well as those typed
    // later.
    ASSERT_EQ(input_->getTextLayer()->getText().runs().size(), 1u);
    EXPECT_EQ(input_->getTextLayer()->getText().runAt(0).attribute, red);
}

TEST_F(SimpleTextInputTest, EndsInSilence) { endsInSilence(); }
TEST_F(SimpleTextInputAreaTest, EndsInSilence) { endsInSilence(); }

/// Panels close themselves in exactly these calls.
template <class Input>
void closeInEachCall(const std::function<Input*()>& make) {
    engine::ImeDispatcher& ime = engine::ImeDispatcher::get();
    // For SimpleTextInput the calls are attach, start, at, stop and detach. An input that makes
    // fewer calls lives through the last rounds, and losing the focus must then end it.
    for (int call = 1; call <= 5; ++call) {
        const engine::AutoreleasePool pool;
        const auto panel = engine::Ref<Panel>::adopt(new Panel);
        const auto other = engine::Ref<Panel>::adopt(new Panel);
        panel->onEnter();
        Input* const input = make();
        panel->addChild(input);
        input->release();
        input->addIMEListener(panel.get());
        input->addIMEListener(other.get());
        // The counter belongs to the closure, so it runs down over the calls of one round and the
        // closing happens once.
        const auto closes = [&, left = call]() mutable {
            if (--left != 0) return;
            // Has to come before removeAllChildren, which destroys the input. It also changes the
            // list of listeners in the middle of a call.
            input->removeIMEListener(other.get());
            panel->removeAllChildren();
        };
        panel->act = closes;
        panel->setFocuse(input);
        // From here on the input may be gone, so the rest goes through the dispatcher and the
        // panel and never through the pointer.
        ime.keyboardWillShow({});
        ime.insertText("@");
        ime.insertText("\n");
        panel->setFocuse(nullptr);
        EXPECT_EQ(ime.delegate(), nullptr) << "closed in call " << call;
        EXPECT_FALSE(ime.isKeyboardOpen()) << "closed in call " << call;
        panel->onExit();
    }
}

TEST(TextInputsTest, APanelMayCloseInEachCall) {
    closeInEachCall<SimpleTextInput>([] {
        auto* const input = new SimpleTextInput("", "Arial", 20);
        // Without this the sign would simply be typed and the at call would be missing.
        input->setAtListenerState(true);
        return input;
    });
    closeInEachCall<SimpleTextInputArea>([] { return new SimpleTextInputArea(100, 100); });
}

}  // namespace
