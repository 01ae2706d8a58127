/*
 * Checks the helpers that fit panels to the screen, build buttons and show the player's balances,
 * against layouts opened in the running UI layer. Tests that depend on proportions resize the
 * director's surface first, since the results must follow the size at the time of the call. In the
 * money bar test the helper's surface, root and flag are set by hand, and the steps must keep
 * their order, because each checks what the bar does with the parts it has so far.
 */
#include "Classes/ui/helper/screen_helper.h"

#include "Classes/ui/util/kx_util_ext.h"
#include "VarskMobileCom/Ui/base_ui/button_control.h"
#include "VarskMobileCom/Ui/container/container.h"
#include "VarskMobileCom/Ui/ui_edit/canvas.h"
#include "VarskMobileCom/Ui/ui_edit/label.h"
#include "engine/nodes/label.h"
#include "kxtek/ui/base_rect.h"
#include "tests/classes/ui/game_ui_test.h"

namespace {

class ScreenHelperTest : public GameUITest {
  protected:
    TopUIEditNode* open(const char* file) {
        TopUIEditNode* const surface = KXUIEditDecode::getInstance()->createFromFile(file);
        game.uiLayer->put(surface, kPanelLayer);
        return surface;
    }
    /// A screen of other proportions, as the game sets it up.
    void resize(float width, float height) {
        director_.setSurfaceSize({width, height});
        director_.setViewPort({width, height}, 2, 1);
    }
    // The director is shared by all tests, so a size left behind would reach the next one. This
    // runs before the base destructor releases the scenes.
    ~ScreenHelperTest() override { resize(960, 640); }
};

TEST_F(ScreenHelperTest, BlackCoversTheWholeScreen) {
    resize(960, 720);
    const KXUtilExt& helper = *KXUtilExt::getInstance();
    const engine::Ref<engine::Node> panel(engine::Node::create());
    helper.backgroundAdaptation(panel.get());
    const engine::Ref<engine::Node> mask(helper.createMaskLayer(300));
    const auto* const backing = dynamic_cast<KXUIContainer*>(panel->getChildren().front().get());
    EXPECT_EQ(backing->getOpacity(), 200);
    EXPECT_LT(backing->getZOrder(), 0);
    // The opacity comes back in eight bits: 300 - 256 = 44.
    EXPECT_EQ(dynamic_cast<KXUIContainer*>(mask.get())->getOpacity(), 44);
    for (const engine::Node* const black :
         {static_cast<const engine::Node*>(backing), static_cast<const engine::Node*>(mask.get())})
        EXPECT_EQ(black->getContentSize(), (engine::Size{960, 720}));

    // The second call must not add another picture: the 2 children are the black backing and one
    // picture.
    helper.setBlendBK(panel.get());
    helper.setBlendBK(panel.get());
    EXPECT_EQ(panel->getChildrenCount(), 2u);
    const engine::Node* const picture = panel->getChildByTag(1001);
    // The scaled picture may reach beyond the edges but must leave no gap, so width and height are
    // each compared with "at least".
    EXPECT_GE(picture->getContentSize().width * picture->getScale(), 960);
    EXPECT_GE(picture->getContentSize().height * picture->getScale(), 720);
}

TEST_F(ScreenHelperTest, TheFunctionBoardFindsItsPlace) {
    const struct {
        engine::Size screen;
        float x;
    } kCases[] = {
        {{1138, 640}, 0},   // as wide as the layout's root, or wider
        {{960, 720}, 150},  // (960 / (960 / 960) - 960) / 2 and half the board
        {{1100, 700}, 0},
    };
    for (const auto& c : kCases) {
        resize(c.screen.width, c.screen.height);
        TopUIEditNode* const surface = open("pelk_gallery/ui_boards.gui.xml");
        KXUtilExt::getInstance()->handleUIPanelAction(surface);
        EXPECT_EQ(surface->getUICanvas("gndiban")->getPositionX(), c.x) << c.screen.width << "x" << c.screen.height;
    }
    // Another layout and null must be accepted too; these calls check nothing but that they
    // return.
    KXUtilExt::getInstance()->handleUIPanelAction(open("ui_messageBox.gui.xml"));
    KXUtilExt::getInstance()->handleUIPanelAction(nullptr);
}

TEST_F(ScreenHelperTest, ButtonsAreMadeOfFrames) {
    // IMAGE_STYLE_ALL_9 makes no frame without a picture name, while COLOR makes one with an empty
    // name. NONE gives neither frame nor image, even when a name is passed.
    const struct {
        UIBaseStyle style;
        const char* picture;
        bool hasFrame, hasImage;
    } kCases[] = {
        {UIBaseStyle::COLOR, "", true, false},
        {UIBaseStyle::IMAGE_STYLE_ALL_9, "res/picture/gnzhankai/bg.png", true, false},
        {UIBaseStyle::IMAGE_STYLE_ALL_9, "", false, false},
        {UIBaseStyle::IMAGE_STYLE_BACK_4_CENTER, "pelkui/res/picture/gnzhankai/bg.png", false, true},
        {UIBaseStyle::NONE, "x", false, false},
    };
    for (const auto& c : kCases) {
        // Called once for the normal and once for the pressed state, so that each gets the result
        // of its own call.
        const auto frame = [&] { return ScreenHelper::getUILayerRect(c.style, c.picture, 8, false); };
        const UIButtonControl* const button =
            ScreenHelper::getUIButtonControl({120, 40}, frame(), frame(), "", "", "Go", false);
        EXPECT_EQ(button->getLayerRect() != nullptr, c.hasFrame);
        EXPECT_EQ(button->getSelectLayerOut() != nullptr, c.hasFrame);
        EXPECT_EQ(button->getNormalImage() != nullptr, c.hasImage);
        EXPECT_EQ(button->getSelectedImage() != nullptr, c.hasImage);
        EXPECT_EQ(button->getTextString(), "Go");
    }
}

TEST_F(ScreenHelperTest, PanelsShowWhatThePlayerOwns) {
    player.money = 12000;
    player.diamond = 34;
    // More than a signed 32-bit number holds (2147483647), so narrowing on the way to the label
    // would change the text.
    player.crystal = 4'000'000'000;
    const KXUtilExt& helper = *KXUtilExt::getInstance();
    TopUIEditNode* const surface = open("pelk_gallery/ui_boards.gui.xml");
    helper.initMoneyPanelData(surface);
    EXPECT_EQ(surface->getUILabel("jinqianshuzhi")->getText(), "12000");
    EXPECT_EQ(surface->getUILabel("yuanbaoshuzhi")->getText(), "34");
    EXPECT_EQ(surface->getUILabel("bdyuanbaoshuzhi")->getText(), "4000000000");
    helper.initMoneyPanelData(open("ui_messageBox.gui.xml"));
}

TEST_F(ScreenHelperTest, TheMoneyBarTakesOverThePanelsBoards) {
    player.money = 5;
    const engine::Ref<KXUtilExt> bar(KXUtilExt::getInstance());
    // With no surface and no root yet, both calls must pass without effect. The 6 must not turn up
    // later either: the bar starts from the player's 5.
    bar->addMoneyPanel();
    bar->updateMoney(6);  // nothing is shown yet
    bar->barSurface = open("pelk_gallery/ui_boards.gui.xml");
    bar->barRoot = engine::Node::create();
    game.uiLayer->put(bar->barRoot.get(), kPanelLayer);
    bar->addMoneyPanel();
    // A surface and a root are not enough; the bar is built once showMoneyBar is set as well.
    EXPECT_EQ(bar->barRoot->getChildrenCount(), 0u);
    bar->showMoneyBar = true;
    bar->addMoneyPanel();
    // Looks the label up anew on each call, so it holds no pointer to a node that an update might
    // replace.
    const auto money = [&] {
        return dynamic_cast<engine::Label*>(bar->barRoot->getChildByTag(10007)->getChildByTag(10003))->getString();
    };
    EXPECT_EQ(money(), "5");
    bar->updateMoney(1200);
    EXPECT_EQ(money(), "1200");
    EXPECT_FALSE(bar->barSurface->getUICanvas("dingweikuang")->isVisible());

    struct Listener final : KXUIPanelActionListener {
        void actionFinished() override { ++calls; }
        int calls = 0;
    } listener;
    // Two moves are started, yet the listener hears a single end for the pair. The second that
    // runs below is enough for both boards to arrive.
    bar->panelListener = &listener;
    bar->handleTopPanelAction({0, 10});
    bar->handlBottomPanelAction({0, 600});
    run(1);
    EXPECT_EQ(listener.calls, 1);
    EXPECT_EQ(bar->barSurface->getUICanvas("shangdiban")->getPositionY(), 10);
    EXPECT_EQ(bar->barSurface->getUICanvas("xiadiban")->getPositionY(), 600);
    // Whoever asks for the back button gets that of the bar.
    for (const char* const name : {"backBtn", "backCanvas"})
        EXPECT_TRUE(bar->barSurface->getUINode(name)->isDescendantOf(bar->barRoot.get())) << name;
}

}  // namespace
