/*
 * Opens the one-line input panel through a small subclass that supplies its texts and notes the
 * answers of the server. The panel is put up by the game's panel controller, as in play, and runs
 * two frames before a test looks at it. The tests then type into its field, touch the screen
 * beside it or hand it a package. Whether it asks for a gift code is settled in the constructor,
 * before init() builds it.
 */
#include "Classes/ui/text/common_input_component.h"

#include "Classes/net/kx_sender_handler.h"
#include "VarskMobileCom/Ui/ui_edit/label.h"
#include "VarskMobileCom/Ui/ui_edit/text_input.h"
#include "kxtek/ui/text/simple_text_input.h"
#include "tests/classes/ui/game_ui_test.h"
#include "tests/support/received_package.h"

namespace {

class Question final : public CommonInputComponent {
  public:
    explicit Question(bool giftCode) { setCDKeyParent(giftCode); }
    using CommonInputComponent::onTouchInUE;
    void onTouchInUE(const std::string& widget, UIBaseComponent*) override { touched.push_back(widget); }
    // Keeps the number alone, as the test's package is a temporary that dies right after the call.
    void onReceived(NetDataPackage* package) override { answers.push_back(package->getType()); }
    std::string getTitle() override { return "Title"; }
    std::string getDescription() override { return "Why?"; }
    std::string getButtonName() override { return "OK"; }
    std::string getPlaceHolder() override { return "Type here"; }

    std::vector<std::string> touched;
    std::vector<int> answers;
};

class CommonInputComponentTest : public GameUITest {
  protected:
    // The new panel is autoreleased, so the controller has to take it before the frames run. Tests
    // that use it after it was closed hold a reference of their own.
    Question* open(bool giftCode) {
        Question* const question = engine::autoreleased(new Question(giftCode));
        EXPECT_TRUE(question->init());
        game.panels.setMenuController(question, false, true);
        frames(2);
        return question;
    }
};

TEST_F(CommonInputComponentTest, AsksForOneLine) {
    for (const bool giftCode : {false, true}) {
        // Keeps the panel alive past its closing, so that its parent can still be asked for.
        const engine::Ref<Question> question = open(giftCode);
        EXPECT_EQ(question->getTitleNode()->getText(), "Title");
        EXPECT_EQ(question->getDescriptionNode()->getText(), "Why?");
        EXPECT_EQ(question->getResultNode()->getText(), "");
        CCTextFieldTTFExt* const field = question->getInputNode()->getTextField()->getTextField();
        EXPECT_EQ(field->getPlaceHolder(), "Type here");
        // One more than fits: the 41st character has to be dropped and the first 40 kept.
        for (int i = 0; i < 41; ++i) field->insertText("x", 1);
        EXPECT_EQ(question->getInputNode()->getText(), std::string(40, 'x'));

        question->setClosedEvent();
        frames(2);
        EXPECT_EQ(question->getParent(), nullptr) << "without an exit";
    }
}

TEST_F(CommonInputComponentTest, TakesTheTouchesBesideIt) {
    // Fills the screen and counts the touches that get through to it.
    struct Below final : UIComponent {
        Below() : UIComponent(960, 640) { setEnable(true, -128, true); }
        void onTouchBegan(const UETouchEvent*) override { ++touches; }
        int touches = 0;
    };
    auto* const below = engine::autoreleased(new Below);
    // Lies behind the panel, and would hear the touch at (5, 5) if the panel took just those on
    // its own surface.
    scene_->addChild(below, -1);
    open(false);
    director_.touches().touchDown(1, {5, 5});
    director_.touches().touchUp(1, {5, 5});
    EXPECT_EQ(below->touches, 0);
}

TEST_F(CommonInputComponentTest, HearsOfGiftCodesWhileItLives) {
    const engine::Ref<Question> question = open(true);
    // The test registers nobody for this package, so its arrival shows that the panel signed
    // itself up when it was opened for a gift code.
    KXSenderHandler::checkPackages(receivedPackage(0x4C0D, 0, "").get());
    EXPECT_EQ(question->answers, std::vector<int>{0x4C0D});
}

}  // namespace
