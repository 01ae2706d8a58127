/*
 * Closes a menu with and without removal, and checks that within two frames the listener gets its
 * data pointer back, even if it empties the whole layer in that call.
 */
#include "Classes/ui/panel/close_child.h"

#include "tests/classes/ui/game_ui_test.h"

namespace {

class CloseChildTest : public GameUITest, public CloseChildListner {
  protected:
    CloseChildTest() { game.uiLayer->put(menu.get(), kPanelLayer); }
    void closed(void* data) override {
        heard = data;
        if (closesPanel) game.uiLayer->removeAllChildren();
    }

    engine::Ref<engine::Node> menu{engine::Node::create()};
    void* heard = nullptr;
    bool closesPanel = false;
};

TEST_F(CloseChildTest, AMenuGoesOrHasItsSizeAgain) {
    for (const bool remove : {false, true}) {
        CloseChild::closeChild(menu.get(), &heard, this, remove);
        frames(2);
        // The address of heard serves as the data; the exchange resets it for the next round.
        EXPECT_EQ(std::exchange(heard, nullptr), &heard);
        EXPECT_EQ(menu->getScale(), 1 - static_cast<float>(remove));
        EXPECT_EQ(menu->getParent() == nullptr, remove);
        EXPECT_EQ(menu->getChildrenCount(), 0u);
    }
}

TEST_F(CloseChildTest, TheListenerMayCloseAllAround) {
    closesPanel = true;
    CloseChild::closeChild(menu.get(), &heard, this, true);
    // Without this reference the menu may die while its listener is being called.
    menu = nullptr;
    frames(2);
    EXPECT_EQ(heard, &heard);
    EXPECT_EQ(game.uiLayer->getChildrenCount(), 0u);
}

}  // namespace
