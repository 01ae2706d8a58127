/*
 * Helpers for effects, picture digits and paged panes that work on a widget handed in and keep no
 * state of their own. For a paged pane, scrollByPages() sets up the scrolling, fillUpPages()
 * widens the content once the number of entries is known, and turnPage() moves by one page.
 */
#include "Classes/welfare/welfare_looks.h"

#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/units/effects/effect_cartoon.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "VarskMobileCom/Ui/ui_edit/simple_animat.h"
#include "engine/nodes/digit_label.h"
#include "kxtek/ui/scroll_node.h"

namespace welfareLooks {

Widget playOnScreen(Widget panel, const std::string& name, Depth depth) {
    const engine::Size screen = KXUIEditDecode::getRealUsedScreenSize();
    return KXUtilExt::getInstance()->addCompentEffect(
        panel.node(), uiEffectFile(name), name, /*loop=*/false,
        {.at = {screen.width / 2, screen.height / 2}, .tag = static_cast<int>(depth)});
}

void playClaimFlash(Widget panel) {
    playOnScreen(panel, "tongyong_guang", Depth::Glow);
    playOnScreen(panel, "lingqu_chenggong", Depth::Gift);
}

void celebrateClaim() { EffectCartoon::announce(Cartoon::RewardClaimed, EffectCartoon::kUpper); }

engine::DigitLabel* addDigits(Widget widget, const std::string& picture, int width, int height, char first) {
    engine::DigitLabel* const digits = engine::DigitLabel::create("", picture, width, height, first);
    // Also null when there is no widget to hold the digits.
    if (!digits || !widget) return nullptr;
    digits->setAnchorPoint({0, 0.5f});
    // Mirrors the digits top to bottom; as the anchor is at half their height, they stay on the
    // widget's middle line.
    digits->setScaleY(-1);
    widget.add(Widget(digits).moveTo(0, widget.middle().y).node());
    return digits;
}

void scrollByPages(Widget pane) {
    KXUIScrollNode* const list = pane.enable().scrollHorizontally().showSideBar(false).bounce(true).scrollNode();
    if (!list) return;
    list->setViewPortAlignPage(true);
    list->setSpeedToChangePage(1);
}

void fillUpPages(Widget pane, int entries, int entriesOnPage) {
    // Rounds up: 7 entries at 3 a page need 3 pages. entriesOnPage must be above 0.
    const int pages = (entries + entriesOnPage - 1) / entriesOnPage;
    engine::Node* const ground = engine::Node::create();
    // An empty node as wide as all pages stretches the content without drawing anything.
    ground->setContentSize({static_cast<float>(pages) * Widget(pane.scrollNode()).size().width, 1});
    pane.add(ground);
}

void turnPage(Widget pane, bool forward) {
    constexpr short kSideways = 1;
    KXUIScrollNode* const list = pane.scrollNode();
    if (!list) return;
    if (forward)
        list->setNextPage(kSideways, /*animate=*/true);
    else
        list->setPrePage(kSideways, /*animate=*/true);
}

}  // namespace welfareLooks
