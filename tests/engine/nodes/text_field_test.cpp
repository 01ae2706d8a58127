/*
 * Types into text fields through the input dispatcher, as a keyboard would, and checks the text,
 * the width drawn and what the delegate was asked. The dispatcher is shared and serves one field
 * at a time, so the fixture attaches its field first and the tests follow who holds the keyboard.
 * A delegate that notes each question and can refuse a chosen one stands in for the game. The last
 * test lets fields die while attached, once in the middle of an insertion.
 */
#include "engine/nodes/text_field.h"

#include <gtest/gtest.h>

#include "engine/gl/image.h"

namespace engine {
namespace {

/// Answers as told and writes down what it was asked.
struct Owner final : TextFieldDelegate {
    bool onTextFieldAttachWithIME(TextField*) override { return note("attach"); }
    bool onTextFieldDetachWithIME(TextField*) override { return note("detach"); }
    bool onTextFieldInsertText(TextField*, const char* text, int length) override {
        return note("insert " + std::string(text, length));
    }
    bool onTextFieldDeleteBackward(TextField*, const char* text, int length) override {
        return note("delete " + std::string(text, length));
    }
    void callGetAtListener() override { note("at"); }

    bool note(const std::string& what) {
        heard.push_back(what);
        // True means refusal: with refused set to "insert x", that one insertion is turned down
        // and everything else goes through.
        return what == refused;
    }
    std::vector<std::string> heard;
    std::string refused;
};
using Heard = std::vector<std::string>;

class TextFieldTest : public testing::Test {
  protected:
    TextFieldTest() {
        field_->setDelegate(&owner_);
        EXPECT_TRUE(field_->attachWithIME());
        // Drops the "attach" just noted, so that each test's record starts with its own input.
        owner_.heard.clear();
    }
    // The pool is declared first and so destroyed last. It may keep the field alive after owner_
    // is gone, and the field must not point to it then.
    ~TextFieldTest() override { field_->setDelegate(nullptr); }

    AutoreleasePool pool_;
    Owner owner_;
    ImeDispatcher& ime_ = ImeDispatcher::get();
    Ref<TextField> field_ = TextField::textFieldWithPlaceHolder("name", "Arial", 20);
};

TEST_F(TextFieldTest, CountsCharactersNotBytes) {
    // The limit cuts typed text at whole characters, and -1 means no limit. In the last case é, a
    // four-byte emoji, z and € make four characters, so y is dropped.
    const struct {
        int most;
        const char* before;
        const char* typed;
        const char* after;
    } kCases[] = {
        {5, "abc", "defg", "abcde"},
        {5, "abcde", "f", "abcde"},
        {3, "中", "文字母", "中文字"},
        {2, "中文字", "x", "中文字"},  // set by the program, which may exceed it
        {-1, "", "a long text", "a long text"},
        {0, "", "a", ""},
        {4, "é", "\xF0\x9F\x98\x80z€y", "é\xF0\x9F\x98\x80z€"},
    };
    for (const auto& c : kCases) {
        field_->setMaxLength(c.most);
        field_->setString(c.before);
        ime_.insertText(c.typed);
        EXPECT_EQ(field_->getString(), c.after);
    }
    EXPECT_EQ(field_->getCharCount(), 4);
    ime_.deleteBackward();
    ime_.deleteBackward();
    ime_.deleteBackward();
    EXPECT_EQ(field_->getString(), "é");
    // Three deletions took €, z and the emoji, the last one reported with all four bytes at once.
    EXPECT_EQ(owner_.heard.back(), "delete \xF0\x9F\x98\x80");
}

TEST_F(TextFieldTest, TheReturnKeyEndsTheInput) {
    ime_.insertText("ab\ncd");
    EXPECT_EQ(field_->getString(), "ab");
    // The text before the line break and the break itself are offered separately. The break then
    // detaches the field, so "cd" is lost.
    EXPECT_EQ(owner_.heard, (Heard{"insert ab", "insert \n", "detach"}));
    EXPECT_EQ(ime_.delegate(), nullptr);
    EXPECT_FALSE(ime_.isKeyboardOpen());
    ime_.insertText("nobody listens");
    EXPECT_EQ(field_->getString(), "ab");
}

TEST_F(TextFieldTest, AnAtSignInTheEmptyFieldIsACallWhileItsSwitchIsOn) {
    ime_.insertText("@");
    EXPECT_EQ(field_->getString(), "@");
    field_->setAtListenerState(true);
    ime_.insertText("@");
    // The field already holds a character, so the sign is ordinary text even with the switch on.
    EXPECT_EQ(field_->getString(), "@@");
    field_->setString("");
    owner_.heard.clear();
    ime_.insertText("@");
    EXPECT_EQ(owner_.heard, (Heard{"at", "detach"}));
    EXPECT_EQ(field_->getString(), "");
}

TEST_F(TextFieldTest, TheDelegateMayRefuseEverything) {
    for (const char* what : {"insert x", "delete x", "detach"}) {
        owner_.refused = what;
        field_->setString("ab");
        ime_.insertText("x");
        ime_.deleteBackward();
        EXPECT_EQ(field_->detachWithIME(), owner_.refused != "detach") << what;
        // With the insertion refused, the deletion takes the b of "ab"; with the deletion refused,
        // the x stays; otherwise the two cancel out.
        EXPECT_EQ(field_->getString(), owner_.refused == "insert x"   ? "a"
                                       : owner_.refused == "delete x" ? "abx"
                                                                      : "ab");
        EXPECT_TRUE(field_->attachWithIME());
    }
    const Ref<TextField> other = TextField::textFieldWithPlaceHolder("", "Arial", 20);
    // The delegate still refuses "detach" from the last round, so the first field keeps the
    // keyboard.
    EXPECT_FALSE(other->attachWithIME()) << "the first one doesn't leave";
    owner_.refused.clear();
    EXPECT_TRUE(other->attachWithIME());
    EXPECT_EQ(ime_.keyboard().delegate, other.get());
    field_->detachWithIME();
    EXPECT_TRUE(ime_.isKeyboardOpen()) << "it is the other one's by now";
}

TEST_F(TextFieldTest, DrawsPlaceholderCompositionOrAsterisks) {
    const auto widthOf = [](const char* text) {
        return measureText(text, Label::create("", "Arial", 20)->getStyle()).width;
    };
    EXPECT_EQ(field_->getContentSize().width, widthOf("name"));
    EXPECT_EQ(field_->getString(), "");
    ime_.insertText("a");
    ime_.setComposition("bcd");
    EXPECT_EQ(field_->getContentSize().width, widthOf("abcd"));
    // A composition is drawn but not yet part of the text or its count; the next insertion
    // replaces it.
    EXPECT_EQ(field_->getString(), "a");
    EXPECT_EQ(field_->getCharCount(), 1);
    ime_.insertText("中");
    EXPECT_EQ(field_->getContentSize().width, widthOf("a中"));
    field_->setMaskMode(true);
    // One asterisk per character, not per byte, though 中 takes three bytes.
    EXPECT_EQ(field_->getContentSize().width, widthOf("**"));
    EXPECT_EQ(field_->getString(), "a中");
    // The candidates appear behind the last character.
    field_->setAnchorPoint({0, 0});
    field_->setPosition({100, 50});
    EXPECT_EQ(ime_.caretRect().origin, (Point{100 + widthOf("**"), 50}));
}

TEST(Ime, ADelegateThatDiesLeavesNothingBehind) {
    const AutoreleasePool pool;
    ImeDispatcher& ime = ImeDispatcher::get();
    Owner owner;
    auto field = Ref<TextField>::adopt(new TextField);
    EXPECT_TRUE(field->attachWithIME());
    // Gives up the adopted reference, so the field dies while attached and has to sign off from
    // the dispatcher itself.
    field = nullptr;
    EXPECT_EQ(ime.delegate(), nullptr);
    EXPECT_FALSE(ime.isKeyboardOpen());

    // A panel may close over what was typed into it.
    struct Closing final : TextFieldDelegate {
        bool onTextFieldInsertText(TextField* typedInto, const char*, int) override {
            // The delegate is cleared first, so the rest of the input can't call back into the
            // panel. Then the test's one reference goes, while the field is still handling the x.
            typedInto->setDelegate(nullptr);
            held = nullptr;
            return false;
        }
        Ref<TextField> held;
    } panel;
    panel.held = Ref<TextField>::adopt(new TextField);
    panel.held->setDelegate(&panel);
    panel.held->attachWithIME();
    // The line break is still to be handled when the x makes the panel close.
    ime.insertText("x\n");
    EXPECT_EQ(ime.delegate(), nullptr);
}

}  // namespace
}  // namespace engine
