/*
 * Opens, covers, closes and destroys small panels through the game's panel manager, and checks
 * which is in front, how they are linked, what is visible and which scripts ran. A request carries
 * two flags: closeCurrent puts the panel in place of the front one, toFront puts it over the
 * others, and with neither it waits until they have gone. A new panel shows after a frame at the
 * earliest, so tests run frames before they look. Panels from open() aren't held by the test, so a
 * plain pointer is good only while its panel is open.
 */
#include "Classes/ui/panel/menu_manage.h"

#include "Classes/store/hud_hooks.h"
#include "Classes/ui/panel/menu_controller.h"
#include "Classes/ui/panel/win_open.h"
#include "tests/classes/ui/game_ui_test.h"

/// Scripts know panels by their class alone.
namespace bags {
class Bag : public MenuController {};
}  // namespace bags

namespace {

using Texts = std::vector<std::string>;

constexpr engine::Point kMiddle{480, 320};
constexpr engine::Point kHalf{0.5f, 0.5f};

// These differ in nothing but their type, which findOpen("Map") and script texts such as "openUI
// Shop" go by. Renaming one changes what the tests expect.
class Shop : public MenuController {};
class Mail : public MenuController {};
class KXMainFuncPanel : public MenuController {};
class UnderCityChooseUI : public MenuController {};
/// Comes and goes as most panels do.
class Map : public MenuController {
  public:
    void setUIAppearEffect() override { growFromMiddle(); }
    [[nodiscard]] const UIAppear* entrance() const { return appear.get(); }
};

class MenuManageTest : public GameUITest {
  protected:
    /// Opens a new panel, which lives as long as it is open.
    template <class Panel>
    Panel* open(bool closeCurrent, bool toFront, bool backdrop = false) {
        // Nothing here keeps a refused panel past the next drain of the pool. A test that looks at
        // one later must take a Ref at once.
        auto* const panel = engine::autoreleased(new Panel);
        panel->setBackGound(backdrop);
        game.panels.setMenuController(panel, closeCurrent, toFront);
        return panel;
    }
    void close(MenuController* panel) {
        panel->setClosedEvent();
        // Two frames do for a panel without an exit animation; a Map needs more time.
        frames(2);
    }
    // Empties the log, so each check sees just the scripts since the last one.
    Texts takeScripts() { return std::exchange(game.scripts, {}); }
};

TEST_F(MenuManageTest, PanelsStackReplaceAndQueue) {
    auto* const bag = open<bags::Bag>(false, true);
    EXPECT_FALSE(bag->isVisible());
    // A requested panel doesn't count as open until it is shown.
    EXPECT_TRUE(game.panels.menuEmpty());
    frames(1);
    EXPECT_TRUE(bag->isVisible());
    EXPECT_EQ(game.panels.getController(), bag);

    auto* const mail = open<Mail>(false, false);  // waits for all others
    auto* const shop = open<Shop>(false, true);   // over the bag
    frames(2);
    EXPECT_EQ(game.panels.getController(), shop);
    EXPECT_FALSE(mail->isVisible());
    // The waiting mail isn't part of the chain of fathers and children, which runs from the bag to
    // the shop.
    EXPECT_EQ(shop->getBaseFather(), bag);
    EXPECT_EQ(bag->getLastChild(), shop);
    EXPECT_EQ(takeScripts(), Texts({"openUI Bag", "openUI Shop"}));

    auto* const map = open<Map>(true, true);  // in place of the shop
    frames(2);
    EXPECT_EQ(game.panels.getController(), map);
    EXPECT_EQ(map->getFather(), bag);
    EXPECT_EQ(takeScripts(), Texts({"openUI Map"}));

    map->setClosed();
    frames(2);
    EXPECT_EQ(game.panels.getController(), bag);
    EXPECT_EQ(bag->getChild(), nullptr);
    EXPECT_EQ(takeScripts(), Texts()) << "the bag could be seen all the time";

    close(bag);
    // The waiting panel comes up once the chain before it is empty, and its script runs then, not
    // when it was asked for.
    EXPECT_EQ(game.panels.getController(), mail);
    EXPECT_EQ(takeScripts(), Texts({"openUI Mail"}));
    close(mail);
    EXPECT_TRUE(game.panels.menuEmpty());
    EXPECT_EQ(game.uiLayer->getChildrenCount(), 0u);
}

TEST_F(MenuManageTest, OnePanelOfAClassIsEnough) {
    auto* const bag = open<bags::Bag>(false, true);
    frames(2);
    const engine::Ref<bags::Bag> second(open<bags::Bag>(false, true));
    EXPECT_EQ(second->getParent(), nullptr);
    EXPECT_EQ(second->getFather(), nullptr);
    EXPECT_EQ(bag->getChild(), nullptr);
    // The answer goes by class: this object was refused, but another bag is open.
    EXPECT_TRUE(game.panels.isExistMenuControl(second.get()));
    game.panels.setMenuController(bag, true, true);  // asked for in its own place
    frames(2);
    EXPECT_EQ(game.panels.getController(), bag);

    // A refused panel took the front one's place: what lies below comes back.
    auto* const shop = open<Shop>(false, true, true);
    frames(2);
    EXPECT_FALSE(bag->isVisible());
    open<bags::Bag>(true, true);
    EXPECT_NE(game.panels.getController(), shop);
    frames(2);
    EXPECT_EQ(game.panels.getController(), bag);
    EXPECT_TRUE(bag->isVisible());
}

TEST_F(MenuManageTest, AnOpenPanelComesForwardInPlaceOfAllAboveIt) {
    auto* const bag = open<bags::Bag>(false, true);
    for (const bool isHeld : {false, true}) {
        auto* const shop = open<Shop>(false, true);
        // A panel that holds the game stops the clearing. The map above goes in both rounds; the
        // shop goes in the first, but stays in front of the bag in the second.
        shop->setHoldsGame(isHeld);
        open<Map>(false, true);
        frames(2);
        game.panels.setMenuController(bag, true, true);
        frames(2);
        EXPECT_EQ(game.panels.getController(), isHeld ? static_cast<MenuController*>(shop) : bag);
        EXPECT_FALSE(game.panels.findOpen("Map"));
    }
}

/// So a tap on an item shows its card though another item's card has led here.
TEST_F(MenuManageTest, WhatGivesWayIsKeptOutByAFrontOneOnly) {
    const auto openCard = [this] {
        // The Ref lets the caller look at a card that was refused.
        auto card = engine::Ref<Map>::adopt(new Map);
        card->setGivesWay(true);
        game.panels.setMenuController(card.get(), /*closeCurrent=*/false, /*toFront=*/true);
        frames(2);
        return card;
    };
    const engine::Ref<Map> first = openCard();
    EXPECT_EQ(openCard()->getParent(), nullptr);
    EXPECT_EQ(game.panels.getController(), first.get());

    auto* const shop = open<Shop>(false, true, /*backdrop=*/true);
    frames(2);
    // The first card is covered by the shop, so it no longer keeps the new one out, and is closed
    // in its favour.
    const engine::Ref<Map> second = openCard();
    EXPECT_EQ(game.panels.getController(), second.get());
    EXPECT_EQ(first->getParent(), nullptr);

    // One that is asked for itself comes to the front, over what has covered it.
    open<Mail>(false, true);
    frames(2);
    game.panels.setMenuController(second.get(), /*closeCurrent=*/false, /*toFront=*/true);
    frames(2);
    EXPECT_EQ(game.panels.getController(), second.get());
    EXPECT_TRUE(second->isVisible());
    close(second.get());
    // Gives the card's exit time to end; the mail that it had risen over must still be open.
    run(1);
    EXPECT_TRUE(game.panels.findOpen("Mail"));

    const engine::Ref<Map> held = openCard();
    // A card that holds the game isn't closed for another, even when covered, so the new one is
    // refused.
    held->setHoldsGame(true);
    open<bags::Bag>(false, true);
    frames(2);
    EXPECT_EQ(openCard()->getParent(), nullptr);
    EXPECT_TRUE(shop->getParent());
}

TEST_F(MenuManageTest, ATalkLeavesOpenWhatStaysAside) {
    const auto offer = engine::Ref<Mail>::adopt(new Mail);
    offer->setStaysAside(true);
    game.panels.setMenuController(offer.get(), /*closeCurrent=*/false, /*toFront=*/true);
    frames(2);
    EXPECT_EQ(game.panels.getController(), offer.get());
    EXPECT_EQ(game.panels.getInTheWay(), nullptr);

    const auto* const shop = open<Shop>(false, /*toFront=*/false);
    frames(2);
    // The shop still waits behind the offer, yet counts as in the way, while the offer in front
    // doesn't.
    EXPECT_EQ(game.panels.getInTheWay(), shop) << "he hasn't seen it yet";
    game.panels.closeInTheWay();
    frames(2);
    EXPECT_EQ(game.panels.getInTheWay(), nullptr);
    EXPECT_EQ(game.panels.getController(), offer.get());
}

/// Two messages of one batch may close a panel and open it anew.
TEST_F(MenuManageTest, APanelOnItsWayOutLeavesRoomForTheNext) {
    for (const bool isGone : {false, true}) {
        auto* const former = open<Map>(false, true);
        frames(2);
        // Closed at once in one round, with an exit animation in the other. Either way the former
        // map must not make the manager refuse the next as a second of its class.
        isGone ? former->setClosed(true) : former->setClosedEvent();
        auto* const next = open<Map>(false, true);
        frames(2);
        EXPECT_EQ(game.panels.getController(), next);
        // Runs past the end of the former's exit, which must not take the new panel along.
        run(1);
        EXPECT_EQ(game.panels.getController(), next);
        game.panels.closeAllMenu();
        frames(2);
    }
}

TEST_F(MenuManageTest, TheBackdropFollowsThePanels) {
    auto* const bag = open<bags::Bag>(false, true);
    frames(2);
    EXPECT_FALSE(game.hud.backdropShown);
    auto* const shop = open<Shop>(false, true, true);
    frames(2);
    EXPECT_TRUE(game.hud.backdropShown);
    EXPECT_FALSE(bag->isVisible());
    takeScripts();

    // A panel may have a manager for what opens inside it.
    MenuManage inside(shop);
    // This manager has no panels of its own; its update must not take away the backdrop that the
    // game's manager put up.
    inside.update(0);
    EXPECT_TRUE(game.hud.backdropShown);

    game.hud.backdropShown = false;  // somebody took it away
    // Nothing is opened or closed here: the manager has to notice by itself that the backdrop is
    // missing.
    frames(3, 0.9f);
    EXPECT_TRUE(game.hud.backdropShown);

    close(shop);
    EXPECT_FALSE(game.hud.backdropShown);
    EXPECT_TRUE(bag->isVisible());
    EXPECT_EQ(takeScripts(), Texts({"openUI Bag"})) << "it is shown anew";
}

TEST_F(MenuManageTest, AWindowComesBackWithWhatLiesBelowIt) {
    auto* const below = open<KXMainFuncPanel>(false, true);
    frames(2);
    auto* const bag = open<bags::Bag>(false, true, /*backdrop=*/true);
    frames(2);
    auto* const shop = open<Shop>(false, true);
    frames(2);
    auto* const mail = open<Mail>(false, true, /*backdrop=*/true);
    auto* const waiting = open<Map>(false, false);
    frames(2);
    EXPECT_FALSE(bag->isVisible() || shop->isVisible());
    close(mail);
    // What comes back is the shop and whatever shows beneath it, down to the bag. The bag has a
    // backdrop of its own, so the panel below it stays hidden.
    EXPECT_TRUE(bag->isVisible() && shop->isVisible());
    EXPECT_FALSE(below->isVisible() || waiting->isVisible());
    takeScripts();
    close(shop);
    // Unlike in the first test, where the bag had been in view throughout and no script ran again.
    EXPECT_EQ(takeScripts(), Texts({"openUI Bag"})) << "it has been covered, and is in front again";
    close(bag);
    EXPECT_TRUE(below->isVisible());
}

TEST_F(MenuManageTest, TheHudMakesWay) {
    // Static, so that the lambdas below can write to them without a capture. As a static keeps its
    // value, showsTip is set anew on each run.
    static bool cancelledAutoRun;
    static bool showsTip;
    showsTip = true;
    const HookFilling wheel{hudWheel::stopTouchWheelControl, [](bool cancel) { cancelledAutoRun = cancel; }};
    const HookFilling tracker{hudTracker::showTipAnimation, [](bool show) { showsTip = show; }};
    open<UnderCityChooseUI>(false, true);
    frames(1);
    EXPECT_TRUE(cancelledAutoRun);
    EXPECT_FALSE(showsTip);
    // The main panel leaves the dimming as it is; the shop that replaces it ends it.
    game.hud.bkFadeAction(true);
    open<KXMainFuncPanel>(true, true);
    frames(1);
    EXPECT_FALSE(cancelledAutoRun);
    run(0.5f);
    EXPECT_TRUE(game.isDimmed());
    open<Shop>(true, true);
    run(0.5f);
    EXPECT_FALSE(game.isDimmed());
}

TEST_F(MenuManageTest, PanelsMayLeaveInAnyWay) {
    const struct {
        const char* how;
        void (*leave)(MenuController*);
    } kWays[] = {
        {"released", [](MenuController* panel) { panel->releaseMe(); }},
        {"unlinked", [](MenuController* panel) { panel->removeLink(); }},
        {"removed", [](MenuController* panel) { panel->removeFromParent(); }},
        {"removed for later", [](MenuController* panel) { panel->removeFromParent(false); }},
        {"removed with all others", [](MenuController* panel) { panel->getParent()->removeAllChildren(); }},
    };
    // In these ways the shop leaves without asking the manager, which must still drop its links
    // and the backdrop.
    for (const auto& way : kWays) {
        open<bags::Bag>(false, true);
        frames(2);
        auto* const shop = open<Shop>(false, true, true);
        frames(2);
        way.leave(shop);
        frames(3);
        const MenuController* const front = game.panels.getController();
        // No front panel is right too, since one of the ways takes the bag along.
        EXPECT_TRUE(!front || dynamic_cast<const bags::Bag*>(front)) << way.how;
        EXPECT_FALSE(game.hud.backdropShown) << way.how;
        open<Shop>(false, true);
        frames(2);
        // A shop left behind in the manager's chain would make it refuse this one as a second of
        // its class.
        EXPECT_TRUE(dynamic_cast<Shop*>(game.panels.getController())) << way.how;
        game.panels.closeAllMenu();
        frames(1);
        EXPECT_TRUE(game.panels.menuEmpty()) << way.how;
        EXPECT_EQ(game.uiLayer->getChildrenCount(), 0u) << way.how;
    }
}

TEST_F(MenuManageTest, TheBackKeyPassesOverAPanelThatHoldsTheGame) {
    auto* const mail = open<Mail>(false, true);
    mail->setHoldsGame(true);
    for (const bool inItsPlace : {false, true}) {
        // In the second round the shop asks for the mail's place, but the mail holds the game and
        // stays. closeDispensable() then takes the shop alone, whereas closeAllMenu() takes the
        // mail too.
        open<Shop>(inItsPlace, true);
        frames(2);
        game.panels.closeDispensable();
        frames(2);
        EXPECT_EQ(game.panels.getController(), mail);
        EXPECT_TRUE(mail->isVisible());
    }
    game.panels.closeAllMenu();
    frames(2);
    EXPECT_TRUE(game.panels.menuEmpty());
}

TEST_F(MenuManageTest, PanelsOutliveTheirManagerAndTheirFather) {
    const engine::Ref<bags::Bag> bag(engine::autoreleased(new bags::Bag));
    engine::Ref<Shop> shop = engine::Ref<Shop>::adopt(new Shop);
    {
        MenuManage own(game.uiLayer.get());
        own.setMenuController(shop.get(), false, true);
        own.setMenuController(bag.get(), false, true);
        EXPECT_EQ(bag->getControllerMenuManage(), &own);
    }
    // The manager's end clears the pointer to it but leaves the panels linked. When the father
    // dies as well, the bag becomes the base of its own chain.
    EXPECT_EQ(bag->getControllerMenuManage(), nullptr);
    EXPECT_EQ(bag->getFather(), shop.get());
    shop->removeFromParent();
    shop = nullptr;
    EXPECT_EQ(bag->getFather(), nullptr);
    EXPECT_EQ(bag->getBaseFather(), bag.get());
    bag->removeLink();
}

TEST_F(MenuManageTest, APanelMayComeBackOverThoseItOpened) {
    const engine::Ref<MenuController> bag(open<bags::Bag>(false, true));
    auto* const shop = open<Shop>(false, true);
    // The bag leaves while the shop is still its child. Put in again, it comes on top and the link
    // is turned round; keeping the old one as well would close a ring.
    bag->removeFromParent(false);
    game.panels.setMenuController(bag.get(), false, true);
    EXPECT_EQ(bag->getBaseFather(), shop);
    EXPECT_EQ(shop->getFather(), nullptr);
}

TEST_F(MenuManageTest, TheWorldKnowsWhetherAPanelIsOpen) {
    auto* const map = open<Map>(false, true);
    frames(2);
    const auto& win = game.world.part<WinOpen>();
    EXPECT_FALSE(win.getWinOpen()) << "it still comes in";
    // With the two frames before, 30 in all, which is enough for the entrance to end and report
    // itself.
    frames(28);
    EXPECT_TRUE(win.getWinOpen());
    EXPECT_TRUE(map->hasAppeared());
    EXPECT_EQ(takeScripts(), Texts({"openUI Map", "finishMiddlePanelAction"}));
    close(open<Shop>(false, true));
    frames(30);
    EXPECT_TRUE(win.getWinOpen()) << "the map is still there";
    map->setClosed();
    frames(2);
    EXPECT_FALSE(win.getWinOpen()) << "it went without an animation";
}

TEST_F(MenuManageTest, PanelsCloseTheWayTheyCame) {
    const engine::Ref<Map> map(open<Map>(false, true));
    frames(30);
    EXPECT_EQ(map->getPosition(), engine::Point());
    EXPECT_EQ(map->getAnchorPoint(), engine::Point());
    map->setClosedEvent();
    // At rest the panel has position and anchor at the origin. Both move to the middle as soon as
    // closing begins, so that it shrinks about its centre.
    EXPECT_EQ(map->getPosition(), kMiddle);
    EXPECT_EQ(map->getAnchorPoint(), kHalf);
    frames(5);
    // Neither call may cut the exit short or start it anew: after 5 frames the panel isn't closed
    // yet, after 16 more it is.
    map->setClosed();  // the reply that was waited for
    map->setClosedEvent();
    EXPECT_FALSE(map->getClosed());
    frames(16);
    EXPECT_TRUE(map->getClosed());
    EXPECT_EQ(map->getParent(), nullptr);
}

TEST_F(MenuManageTest, PanelsCloseInTheMiddleOfTheirEntrance) {
    for (const bool shownBefore : {false, true}) {
        const engine::Ref<Map> map(open<Map>(false, true));
        // A panel that has been covered by a backdrop makes its entrance again when it comes back,
        // so that one can be interrupted too.
        if (shownBefore) {
            frames(30);
            auto* const shop = open<Shop>(false, true, true);
            frames(2);
            shop->setClosed();
        }
        frames(6);
        const float scale = map->getScale();
        EXPECT_GT(scale, 0);
        EXPECT_LT(scale, 1);
        map->setClosedEvent();
        // The exit goes on from the size reached, without a jump. One running action means that
        // the entrance has been stopped and doesn't work against it.
        EXPECT_EQ(map->getScale(), scale);
        EXPECT_EQ(map->getPosition(), kMiddle);
        EXPECT_EQ(map->getAnchorPoint(), kHalf);
        EXPECT_EQ(map->numberOfRunningActions(), 1u);
        frames(30);
        EXPECT_EQ(map->getParent(), nullptr);
    }
}

}  // namespace
