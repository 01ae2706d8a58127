/*
 * Builds menus from entry descriptions and checks where the entries stand, which of them looks
 * selected and what the listener is asked. The fixture is the listener: it writes down each menu
 * id and tag and answers with allows_, which decides whether a tapped entry becomes the selected
 * one. Entries are read back through their containers, numbered from 1, whose one child carries
 * the shown state as its tag. The pictures come from a sheet that is loaded before the menu and
 * taken out at the end.
 */
#include "Classes/ui/list/ui_menu_list.h"

#include "Classes/ui/list/ui_text_button.h"
#include "VarskMobileCom/Ui/container/container.h"
#include "engine/nodes/sprite_frame.h"
#include "kxtek/texture/engine_hooks.h"
#include "tests/kxtek/files/file_places.h"
#include "tests/kxtek/ui/ui_test.h"

namespace {

using engine::Ref;

class MenuListTest : public UITest, public UIMenuListListener {
  protected:
    MenuListTest() {
        installKxtekHooks();
        // Entries name their pictures by frame, so the sheet must be in the cache before a menu is
        // set.
        engine::SpriteFrameCache& frames = engine::SpriteFrameCache::shared();
        frames.addSpriteFrames("menu.plist", "res://menu.png");
        menu_->init(this);
        stage_->addChild(menu_.get());
    }
    // The cache is shared and outlives the fixture, so the sheet would stay for the tests that
    // follow.
    ~MenuListTest() override { engine::SpriteFrameCache::shared().removeSpriteFrames("menu.plist"); }
    bool onMenuAction(int menuId, long tag) override {
        asked_ += std::to_string(menuId) + ":" + std::to_string(tag) + " ";
        return allows_;
    }
    /// 168 x 52 by its picture.
    static MENU_ITEM entry(int tag, engine::Rect rect = {}) {
        MENU_ITEM item;
        item.tag = tag;
        item.normalLayer = {"entry.png", "lock.png", "Go", 0xFFFFFF, 0, 0};
        // The 2 and 3 shift the selected look inside its container.
        item.selectedLayer = {"entry_on.png", "", "", 0, 2, 3};
        item.rect = rect;
        return item;
    }
    /// The state that an entry shows; -1 for none.
    [[nodiscard]] int stateOf(int n) const {
        // An entry shows one look at a time, with tag 0 for the normal one and 1 for the selected
        // one. No child, or more than one, counts as none.
        const auto& looks = menu_->getUIContainer(n)->getChildren();
        return looks.size() == 1 ? looks.front()->getTag() : -1;
    }

    const FilePlaces places_;
    Ref<UIMenuList> menu_ = UIMenuList::node();
    std::string asked_;
    bool allows_ = true;
};

TEST_F(MenuListTest, PutsEntriesWhereTheyBelong) {
    const engine::Rect small({0, 0}, {60, 40});
    // With a wrap of 200, three entries of 60 fill 180 and a fourth would reach 240, so it starts
    // a new row; a wrap of 0 keeps them all in one. An entry without a rect takes the 168 of its
    // picture, which puts the next at 65 + 168 = 233. Fixed entries stand where their own rects
    // say.
    const struct {
        char layout;
        int x, y, wrap;
        std::vector<engine::Rect> entries;
        std::vector<engine::Point> places;
        engine::Size size;
    } kMenus[] = {
        {UIMenuList::Rows, 0, 0, 200, {small, small, small, small}, {{0, 0}, {60, 0}, {120, 0}, {0, 40}}, {120, 80}},
        {UIMenuList::Rows, 5, 7, 0, {small, {}, small}, {{5, 7}, {65, 7}, {233, 7}}, {348, 40}},
        {UIMenuList::Column, 0, 10, 0, {small, small, small}, {{0, 10}, {0, 50}, {0, 90}}, {60, 160}},
        {UIMenuList::Fixed, 0, 0, 0, {{{30, 5}, {60, 40}}, {{9, 80}, {70, 20}}}, {{30, 5}, {9, 80}}, {79, 100}},
        {UIMenuList::Column, 0, 0, 0, {}, {}, {0, 0}},
    };
    for (const auto& c : kMenus) {
        std::vector<MENU_ITEM> entries;
        for (const engine::Rect& rect : c.entries) entries.push_back(entry(0, rect));
        menu_->setMenuList(1, entries, c.layout, c.x, c.y, c.wrap);
        // One menu serves all cases, so this also shows that a new list replaces the old entries.
        EXPECT_EQ(menu_->getChildrenCount(), c.places.size());
        for (std::size_t i = 0; i < c.places.size(); ++i)
            EXPECT_EQ(menu_->getUIContainer(static_cast<int>(i) + 1)->getPosition(), c.places[i]) << i;
        EXPECT_EQ(menu_->getContentSize(), c.size) << int{c.layout};
    }
}

TEST_F(MenuListTest, TheListenerDecidesWhatIsSelected) {
    MENU_ITEM picture = entry(30);
    picture.clickable = false;
    // Without rects each entry is 52 high: they begin at 0, 52 and 104, so the taps at 80, 20 and
    // 130 hit the second, the first and the third.
    menu_->setMenuList(7, {entry(10), entry(20), picture}, UIMenuList::Column, 0, 0, 0);
    const auto states = [this] {
        return std::to_string(stateOf(1)) + std::to_string(stateOf(2)) + std::to_string(stateOf(3));
    };
    tap({80, 80});
    EXPECT_EQ(states(), "010");
    allows_ = false;
    tap({80, 20});
    tap({80, 130});
    EXPECT_EQ(states(), "010");
    // The tap on the third entry isn't in the log: the listener isn't asked about one that can't
    // be clicked.
    EXPECT_EQ(asked_, "7:20 7:10 ");
    // The listener still refuses, yet this selects: its answer counts for taps, not for calls. The
    // indices -1 and 3 lie outside the three entries and change nothing.
    menu_->setSelectTag(10);
    for (const int none : {-1, 3}) menu_->setSelectIndex(none);
    EXPECT_EQ(states(), "100");
    EXPECT_EQ(menu_->getSelectIndex(), 0);
    EXPECT_EQ(menu_->getUIContainer(1)->getChildByTag(1)->getPosition(), (engine::Point{2, 3}));
    EXPECT_FALSE(menu_->getUIContainer(0) || menu_->getUIContainer(4));
}

TEST_F(MenuListTest, AnEntryWithoutItsPictureIsEmpty) {
    MENU_ITEM broken = entry(1, {{0, 0}, {60, 40}});
    broken.normalLayer->frameName = "none.png";
    menu_->setMenuList(1, {broken, entry(2)}, UIMenuList::Column, 0, 0, 0);
    EXPECT_EQ(stateOf(1), -1);
    // The entry shows nothing and isn't scaled, but its rect keeps its place: the next one begins
    // below its height of 40.
    EXPECT_EQ(menu_->getUIContainer(1)->getScaleX(), 1);
    EXPECT_EQ(menu_->getUIContainer(2)->getPositionY(), 40);
}

TEST_F(MenuListTest, AButtonHasOneCaption) {
    const Ref<UITextButton> button = UITextButton::buttonWithSpriteFrameName("entry.png");
    // The button may have children of its own, so captions are counted as what comes on top of
    // them.
    const std::size_t bare = button->getChildrenCount();
    // A new text takes the place of the old caption, and an empty one removes it, after which a
    // caption can come back.
    for (const auto& [text, captions] : {std::pair{"Go", 1u}, {"Stay", 1u}, {"", 0u}, {"Go", 1u}}) {
        button->setText(text, 0xFFFFFF);
        EXPECT_EQ(button->getChildrenCount() - bare, captions) << text;
    }
    EXPECT_FALSE(UITextButton::buttonWithSpriteFrameName("none.png"));
}

}  // namespace
