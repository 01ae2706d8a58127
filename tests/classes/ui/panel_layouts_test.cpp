/*
 * Opens the layouts that panels have declared and looks for widgets they name but their files
 * lack. A PanelLayout enters the list behind all() when it is constructed, so the first test
 * reaches panels it doesn't know by name. The second test shows which missing widgets are merely
 * reported by missingIn() and which make open() fail.
 */
#include "VarskMobileCom/Ui/ui_edit/panel_layout.h"

#include <gmock/gmock.h>

#include "tests/support/expect_log.h"
#include "tests/ui/ui_edit/surface_test.h"

namespace {

/// Stands in the list beside those of the panels.
const PanelLayout kGallery{"pelk_gallery/ui_gallery.gui.xml", {"close", "scroll_v", "fire"}};

using PanelLayoutsTest = SurfaceTest;

/// The panels of the game declare theirs where they are built.
TEST_F(PanelLayoutsTest, EveryPanelHasItsLayoutWithAllItNeeds) {
    struct Listener : UIEditTouchListener {
    } listener;
    const std::vector<const PanelLayout*> layouts = PanelLayout::all();
    // Finding the local one proves that the list is filled, as the loop below would also pass on
    // an empty list.
    EXPECT_NE(std::find(layouts.begin(), layouts.end(), &kGallery), layouts.end());
    for (const PanelLayout* const layout : layouts) {
        const TopUIEditNode* const surface = layout->open(&listener);
        ASSERT_TRUE(surface) << layout->file();
        EXPECT_EQ(surface->getTouchListener(), &listener) << layout->file();
        EXPECT_THAT(layout->missingIn(*surface), testing::IsEmpty()) << layout->file();
    }
}

TEST_F(PanelLayoutsTest, OnlyANeededWidgetKeepsAPanelShut) {
    // "counter" is in the second list, so the panel opens without it and missingIn() names it.
    // "anvil" is in the third, which makes open() log an error and return null.
    const PanelLayout shop("pelk_gallery/ui_gallery.gui.xml", {"close", "counter"});
    const PanelLayout smithy("pelk_gallery/ui_gallery.gui.xml", {"close"}, {"anvil"});
    const PanelLayout missing("pelk_gallery/missing.gui.xml", {});
    const TopUIEditNode* const open = shop.open(nullptr);
    ASSERT_TRUE(open);
    EXPECT_EQ(shop.missingIn(*open), std::vector<std::string>{"counter"});
    expectErrorLine("pelk_gallery/ui_gallery.gui.xml has no widget \"anvil\"");
    EXPECT_FALSE(smithy.open(nullptr));
    expectErrorLine("pelk_gallery/missing.gui.xml: can't open this layout");
    EXPECT_FALSE(missing.open(nullptr));
    // Nobody took the surface that did open, so after a frame the loader may hold none, neither
    // that one nor a leftover of the two failures.
    frames(1);
    EXPECT_TRUE(loader_.getAllSurface().empty());
}

}  // namespace
