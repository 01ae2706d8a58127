/*
 * Tests the loader that turns layout files into surfaces: opening and numbering them, finding and
 * copying widgets, passing on touches, and reporting wrong calls. Layouts are mostly written as
 * XML inside the tests and opened through the fixture. Whoever can hear of a touch or of the life
 * of a surface writes to one global string, the story, so a single comparison checks who was told,
 * in which order and how often. Tests empty it with told() before the step they want to look at.
 */
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"

#include <functional>
#include <optional>

#include "VarskMobileCom/Ui/ui_edit/button.h"
#include "VarskMobileCom/Ui/ui_edit/canvas.h"
#include "VarskMobileCom/Ui/ui_edit/file_node.h"
#include "kxtek/ui/base_rect.h"
#include "tests/ui/ui_edit/surface_test.h"

namespace {

using engine::Ref;

/// What all listeners heard, in turn.
std::string story;
// Hands over the story and empties it, so each check sees just what happened since the one before.
std::string told() { return std::exchange(story, ""); }

// A listener as panels of the game have it, which can do something drastic in the middle of being
// told. The three forms of onTouchInUE are marked surface, name and event, as one touch can reach
// all of them.
struct Panel : UIEditTouchListener {
    void onTouchInUE(TopUIEditNode*, KXUIEComponent* widget) override { hear("surface:" + widget->getName()); }
    void onTouchInUE(const std::string& name, UIBaseComponent*) override { hear("name:" + name); }
    void onTouchInUE(const std::string& name, UIBaseComponent*, const UETouchEvent*) override { hear("event:" + name); }
    void onTouchBeganInUE(TopUIEditNode*, KXUIEComponent* widget) override { hear("press:" + widget->getName()); }
    void hear(const std::string& what) {
        story += what + " ";
        // The function is moved out before it is called. It may destroy this Panel, so it can't
        // live in the member while it runs, and nothing here may use the object afterwards. It
        // also runs just once, at the first call heard.
        if (onNext) std::exchange(onNext, nullptr)();
    }
    std::function<void()> onNext;
};

// The fixture itself is both the static listener for named events, written as "world", and a
// global listener of the loader, written as "global", "open" and "gone".
class EditDecodeTest : public SurfaceTest, public UiListener, public KXUIEditDecodeListener {
  protected:
    EditDecodeTest() {
        // The story is global and could still hold words from the test before.
        told();
        KXUIEditDecode::ms_pTouchListener = this;
        loader_.addGlobalListener(this);
    }
    ~EditDecodeTest() override {
        KXUIEditDecode::ms_pTouchListener = nullptr;
        // Asks for the instance instead of using loader_, because a test may have destroyed the
        // loader that loader_ stands for.
        KXUIEditDecode::getInstance()->removeGlobalListener(this);
    }
    void uiEventCallBack(std::string, std::string widget, std::string event) override {
        story += "world:" + widget + ":" + event + " ";
    }
    void onCreateSurface(TopUIEditNode* surface) override { story += "open" + std::to_string(surface->getId()) + " "; }
    void onTouchFromUEDecode(TopUIEditNode*, KXUIEComponent* widget) override {
        story += "global:" + widget->getName() + " ";
    }
    // The Ref takes and drops a hold on a surface that is already being destroyed. This must not
    // start its destruction again, which would show as a second "gone".
    void onDestorySurface(TopUIEditNode* surface) override {
        story += "gone" + std::to_string(surface->getId()) + " ";
        const Ref<TopUIEditNode> held(surface);  // a listener may forget that it is dying
    }
};

// ---- Opening ----

TEST_F(EditDecodeTest, ALayoutIsReadOnceAndOpenedOften) {
    const char* const kList = "res://pelk_gallery/ui_list.gui.xml";
    Ref<TopUIEditNode> first = loader_.createFromFile(kList);
    const Ref<TopUIEditNode> second = loader_.createFromFile(kList, true);
    ASSERT_TRUE(first && second);
    // The root folder is put in after the scheme, so the stored path differs from the one asked
    // for.
    EXPECT_EQ(first->getConfigXmlPath(), "res://pelkui/pelk_gallery/ui_list.gui.xml");
    EXPECT_EQ(first->getXmlNode(), second->getXmlNode());
    EXPECT_EQ(loader_.getRoot(), "pelkui");
    EXPECT_EQ(loader_.getSurfaceWithName(kList), first.get());
    EXPECT_EQ(loader_.getSurfaceWithName("pelk_gallery/ui_list.gui.xml"), nullptr);
    EXPECT_EQ(loader_.getMultiSurfaceWithName(kList).size(), 2u);

    EXPECT_EQ(loader_.createFromFile("missing.gui.xml"), nullptr);
    // A failed opening leaves the current surface as it was.
    EXPECT_EQ(loader_.getCurSurface(), second.get());

    // Lets go of what the pool holds, so that clearing the Ref below really ends the surface.
    engine::AutoreleasePool::drainInnermost();
    first = nullptr;
    EXPECT_EQ(told(), "gone0 ");
    // The number 0 is free again and is given out before any higher one, while the second surface
    // stays open and current.
    EXPECT_EQ(loader_.requestAnSurfaceId(), 0);
    EXPECT_EQ(loader_.getCurSurface(), second.get());
}

TEST_F(EditDecodeTest, APreloadedLayoutIsNobodysSurface) {
    const auto panel = open("<UERoot><childs/></UERoot>");
    loader_.preLoad("pelk_gallery/ui_list.gui.xml");
    // Preloading opens no surface that callers can see: the panel stays current and is the one
    // surface in the list.
    EXPECT_EQ(loader_.getCurSurface(), panel.get());
    frames(1);
    EXPECT_EQ(loader_.getAllSurface().size(), 1u);
}

TEST_F(EditDecodeTest, WidgetsAreFoundByNameAndClass) {
    const auto panel = open(R"(
        <UERoot name='root'><childs>
            <UECanvas name='twice' userTag='1'><childs><UECanvas name='twice' userTag='2'/></childs></UECanvas>
            <UEButton name='go'/><UEToggleButton name='tab'/><UEButton name='ditu1'/><UEButton name='back'/>
        </childs></UERoot>)");
    // Two canvases have this name, one inside the other, and the user tag 1 shows that the outer
    // one is found.
    EXPECT_EQ(panel->getUICanvas("twice")->getEditUserTag(), 1);
    EXPECT_TRUE(panel->getUIButton("go") && panel->getUIButton("ditu1") && panel->getUINode("tab"));
    // The getters for a class check it: "tab" is a toggle button, so getUIButton doesn't give it
    // although getUINode does.
    EXPECT_FALSE(panel->getUIButton("tab") || panel->getUILabel("go") || panel->getUINode("stop"));
    // Both class names give the same buttons, without the toggle. They come sorted by name, not in
    // the order of the file, which is go, ditu1, back.
    for (const char* const type : {"UEPButton", "UEButton"}) {
        std::string names;
        for (const KXUIEComponent* const button : panel->getTypeNodes(type)) names += button->getName() + " ";
        EXPECT_EQ(names, "back ditu1 go ") << type;
    }
    panel->getUIButton("go")->removeFromParent();
    EXPECT_TRUE(panel->getUIButton("go")) << "panels take templates out of their lists and go on asking for them";
}

TEST_F(EditDecodeTest, NestedLayoutsHaveNamesOfTheirOwnAndCannotNestInThemselves) {
    const std::string purse =
        written("<UERoot width='190' height='48'><childs><UELabel name='amount'/></childs></UERoot>");
    // Cuts off the folder, as the layout refers to the other file by its bare name.
    const std::string file = purse.substr(purse.rfind('/') + 1);
    // The purse was the first file written, so this layout is the second and the node "self" names
    // the very file it stands in. Such a node is made, but stays without content instead of
    // loading without end.
    const auto panel =
        open("<UERoot><childs><UEFileNode name='purse' width='1' height='1' fileName='" + file +
             "'/><UELabel name='after'/><UEFileNode name='self' fileName='layout2.gui.xml'/></childs></UERoot>");
    const KXUIFileNodeExt* const node = panel->getUIFileNode("purse");
    ASSERT_TRUE(node && node->getUILabel("amount"));
    // Names inside a nested layout are looked up through its file node, not through the panel, yet
    // the widgets carry the panel's surface number.
    EXPECT_FALSE(panel->getUINode("amount"));
    EXPECT_TRUE(panel->getUILabel("after"));
    EXPECT_EQ(node->getUENode("amount")->getId(), panel->getId());
    // The size comes from the nested file, 190 wide, and not from the width of 1 given on the
    // node.
    EXPECT_EQ(node->getWidth(), 190);
    EXPECT_EQ(KXUIEditDecode::getParentFileNode(node->getUENode("amount")), node);
    EXPECT_FALSE(panel->getUIFileNode("self")->getContent());
}

// ---- Copies ----

TEST_F(EditDecodeTest, CopiesHaveATagOfTheirOwnAndTheSurfacesListener) {
    Panel listener;
    const auto panel = open("<UERoot" + kOn +
                                "><childs><UECanvas name='row' visible='true' enable='true' "
                                "enable_childs='true'><childs><UEButton name='go'" +
                                kOn + "width='100' height='40'/></childs></UECanvas></childs></UERoot>",
                            &listener);
    // Three copies get the tags 0, 1 and 2, and the widgets inside a copy get the same tag, so a
    // listener can tell from the button alone which row was touched.
    const std::vector<engine::Node*> rows = loader_.copyWithSurfaceMulti(panel.get(), "row", 3);
    ASSERT_EQ(rows.size(), 3u);
    auto* const row = dynamic_cast<KXUICanvasExt*>(rows[2]);
    const KXUIEComponent* const button = row->findChild("go", false);
    EXPECT_EQ(row->getTag(), 2);
    EXPECT_EQ(button->getTag(), 2);
    EXPECT_NE(panel->getUIButton("go"), button);
    panel->addChild(row);
    row->setPosition(300, 300);
    told();
    // The row was put at (300, 300) and its button is 100 x 40, so this is the middle of the
    // copied button. The template in the panel isn't touched.
    tap({350, 320});
    EXPECT_EQ(told(), "global:go surface:go name:go event:go world:go:touchEnd ");

    // Asking for no copies, for an unknown name or without a surface gives an empty result.
    EXPECT_TRUE(loader_.copyWithSurfaceMulti(panel.get(), "row", 0).empty());
    EXPECT_EQ(loader_.copyWithSurface(panel.get(), "column", 1), nullptr);
    EXPECT_EQ(loader_.copyWithSurface(nullptr, "row", 1), nullptr);
}

// ---- Touches ----

/// A button and a toggle, each 100 x 40.
const std::string kTwoButtons = "<UERoot" + kOn + "width='960' height='640'><childs><UEButton name='go'" + kOn +
                                "width='100' height='40'/><UEToggleButton name='tab'" + kOn +
                                "x='200' width='100' height='40'/></childs></UERoot>";

TEST_F(EditDecodeTest, ATouchIsToldToEveryoneInTurn) {
    Panel listener;
    const auto panel = open(kTwoButtons, &listener);
    EXPECT_EQ(told(), "open0 ");
    // The order is part of the contract: global listeners, then the three forms of the surface's
    // listener, then the named event. A toggle is also told when pressed, and its event names the
    // new state, so the same tap gives selectTrue first and selectFalse next. The last place has
    // no widget.
    const struct {
        KXPoint place;
        const char* story;
    } kTouches[] = {
        {{50, 20}, "global:go surface:go name:go event:go world:go:touchEnd "},
        {{250, 20}, "press:tab global:tab surface:tab name:tab event:tab world:tab:selectTrue "},
        {{250, 20}, "press:tab global:tab surface:tab name:tab event:tab world:tab:selectFalse "},
        {{500, 300}, ""},
    };
    for (const auto& touch : kTouches) {
        tap(touch.place);
        EXPECT_EQ(told(), touch.story);
    }
    // Without a listener on the surface the named event is silent too, and just the global
    // listener hears the tap.
    panel->setTouchListener(nullptr);
    tap({50, 20});
    EXPECT_EQ(told(), "global:go ");
}

/// Panels close themselves in exactly these calls. Guides still wait for the tap that did it.
TEST_F(EditDecodeTest, WhoClosesInACallHearsNoMoreOfTheTouch) {
    Ref<TopUIEditNode> panel;
    std::optional<Panel> listener;
    // In each case the listener does its work while hearing "surface:go". A listener that ends, or
    // whose surface leaves, misses the forms by name and by event, but the named event still
    // comes. The surface that leaves lives until the touch is told, so "gone0" stands last.
    // Disabling all touches doesn't cut short the touch under way.
    const struct {
        const char* name;
        std::function<void()> close;
        const char* story;
    } kCases[] = {
        {"the panel dies", [&] { listener.reset(); }, "global:go surface:go world:go:touchEnd "},
        {"its surface leaves",
         [&] {
             panel->removeFromParent();
             panel = nullptr;
         },
         "global:go surface:go world:go:touchEnd gone0 "},
        {"all touches end", [&] { panel->setforceDisableAllTouch(true); },
         "global:go surface:go name:go event:go world:go:touchEnd "},
    };
    for (const auto& c : kCases) {
        listener.emplace();
        panel = open(kTwoButtons, &*listener);
        // Drops the pool's hold, so that the surface really dies when the second case lets go of
        // it.
        engine::AutoreleasePool::drainInnermost();
        listener->onNext = c.close;
        told();
        tap({50, 20});
        EXPECT_EQ(told(), c.story) << c.name;
        // Taps again where the button was, to go through the touch code with the listener or the
        // surface gone. What this tells isn't compared.
        tap({50, 20});
        // Closing the surface frees number 0, which the story of the next case may name.
        if (panel) panel->removeFromParent();
        panel = nullptr;
        told();
    }
}

TEST_F(EditDecodeTest, SurfacesOutliveTheirLoader) {
    Panel listener;
    const auto panel = open(kTwoButtons, &listener);
    KXUIEditDecode::destoryInstance();
    // Discards what the end of the loader itself has told. The tap after it reaches the surface,
    // which is still there, but nobody is told, not even its own listener.
    told();
    tap({50, 20});
    EXPECT_EQ(told(), "");
}

// ---- Mistakes of callers ----

TEST_F(EditDecodeTest, MistakesOfCallersAreShown) {
    // Takes a pointer of any type and expects it to be null, so that calls with different results
    // fit in one table.
    const auto lost = [](const auto* answer) { EXPECT_FALSE(answer); };
    const XMLNode element("a");
    // No surface with the number 7 or the name "a" is open, so these calls must give nothing and
    // put up a box. The text is compared whole, with function and line number. It names the place
    // that noticed the mistake, which may lie deeper than the call: copyWithSurfaceName is
    // reported by findUEXmlNode.
    const struct {
        const char* text;
        std::function<void()> mistake;
    } kMistakes[] = {
        {"findUEXmlNode line:158", [&] { lost(loader_.findUEXmlNode(7, "a")); }},
        {"findUEXmlNode line:174", [&] { lost(loader_.copyWithSurfaceName("a", "b", 0)); }},
        {"setTouchListener line:364", [&] { loader_.setTouchListener(nullptr); }},
        {"getIsEnableUiAnchor line:563", [&] { EXPECT_FALSE(loader_.getIsEnableUiAnchor(7)); }},
        {"getIsEnableUiAnchor line:575", [&] { EXPECT_FALSE(loader_.getIsEnableUiAnchor("a")); }},
        {"copyWithXmlAndSurfaceId line:731", [&] { lost(loader_.copyWithXmlAndSurfaceId(&element, 7, 0)); }},
        {"copyWithXmlAndSurfaceName line:738", [&] { lost(loader_.copyWithXmlAndSurfaceName(&element, "a", 0)); }},
        {"closeSurface line:775", [&] { loader_.closeSurface("a"); }},
        {"createUIBaseRectFormSprite line:1442",
         [&] { lost(loader_.createUIBaseRectFormSprite("a", "b", "c", 0).get()); }},
    };
    for (const auto& c : kMistakes) {
        c.mistake();
        // The box appears with the work of the next frame, not during the call.
        frames(1);
        ASSERT_EQ(engine::openMessageBoxes().size(), 1u) << c.text;
        EXPECT_EQ(engine::openMessageBoxes()[0].text,
                  std::string("VarskMobileCom/Ui/ui_edit/UIEditTL function:") + c.text);
        // Closed before the next round, which again expects exactly one box.
        engine::closeMessageBox();
    }
}

}  // namespace
