/*
 * Puts announcements on the game's UI layer through the ScrollMessage singleton and watches from
 * frame to frame which texts that layer shows. The fixture reads the texts back from the layer, so
 * the checks concern the visible result. The singleton depends on a running game: the fixture
 * provides one, while the last test runs none and finds null.
 */
#include "Classes/ui/text/scroll_message.h"

#include "Classes/ui/kit/text.h"
#include "Classes/ui/text/kx_text_show.h"
#include "tests/classes/shown_texts.h"
#include "tests/classes/ui/game_ui_test.h"

namespace {

using Texts = std::vector<std::string>;

class ScrollMessageTest : public GameUITest {
  protected:
    static void announce(const std::string& text) {
        ScrollMessage::getInstance()->addInfo(Text(text), 24, 0xA3F08B, 0);
    }
    [[nodiscard]] Texts shown() const { return shownTexts(game.uiLayer.get()); }
};

TEST_F(ScrollMessageTest, LinesArriveInTheirOrderAndTheNodeGoesWithTheLast) {
    for (const char* const line : {"one", "two", "three"}) announce(line);
    EXPECT_EQ(shown(), Texts({"one", "two", "three"}));
    // One child is the message node itself, so the layer has to be back at this count once the
    // last line has gone.
    const std::size_t others = game.uiLayer->getChildrenCount() - 1;
    std::vector<Texts> left{shown()};
    // Only changes are recorded, so it doesn't matter how many frames a line stays. The limit of
    // 600 ends the loop if a line never leaves.
    for (int i = 0; i < 600 && !left.back().empty(); ++i) {
        frames(1);
        if (shown() != left.back()) left.push_back(shown());
    }
    EXPECT_EQ(left, std::vector<Texts>({{"one", "two", "three"}, {"two", "three"}, {"three"}, {}}));
    EXPECT_EQ(game.uiLayer->getChildrenCount(), others);
    announce("four");
    EXPECT_EQ(shown(), Texts({"four"}));
}

TEST_F(ScrollMessageTest, AFormerNodeDoesNotTakeTheNewOneAlong) {
    announce("old");
    // Keeps the old node alive after it has left the layer, so that it is destroyed only at the
    // release below, when the new node is already the singleton. A destructor that cleared the
    // pointer without comparing would lose the new one.
    engine::Ref<ScrollMessage> former(ScrollMessage::getInstance());
    run(6);
    EXPECT_EQ(former->getParent(), nullptr);
    announce("new");
    ScrollMessage* const present = ScrollMessage::getInstance();
    EXPECT_NE(present, former.get());
    former = nullptr;
    EXPECT_EQ(ScrollMessage::getInstance(), present);
}

TEST_F(ScrollMessageTest, FitsALineToItsText) {
    announce("short");
    announce(std::string(200, 'm') + " <b>");
    std::vector<const KXTextShow*> lines;
    const std::function<void(const engine::Node*)> collect = [&](const engine::Node* node) {
        if (const auto* const line = dynamic_cast<const KXTextShow*>(node)) lines.push_back(line);
        node->eachChild(collect);
    };
    collect(game.uiLayer.get());
    ASSERT_EQ(lines.size(), 2u);
    EXPECT_EQ(lines[0]->getContentSize().width, lines[0]->getLayer()->getContentWidth());
    EXPECT_GT(lines[1]->getLayer()->getLineCount(), 1);
    EXPECT_LE(lines[1]->getContentSize().width, 0.7f * 960);
    // The second begins below the first.
    EXPECT_GT(lines[1]->getPosition().y, lines[0]->getPosition().y + lines[1]->getContentSize().height);
}

TEST(ScrollMessage, IsThereWhileAGameRuns) {
    EXPECT_EQ(ScrollMessage::getInstance(), nullptr);
    EXPECT_EQ(ScrollMessage::getColor(static_cast<int>(0x80FF0000)).toARGB(), 0x80FF0000);
}

}  // namespace
