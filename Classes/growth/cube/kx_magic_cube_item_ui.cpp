/*
 * Fills a card with the texts and the icon of one good, of which it holds its own copy. A tap on
 * its button orders the good by its slot and takes the card away without waiting for an answer.
 */
#include "Classes/growth/cube/kx_magic_cube_item_ui.h"

#include "Classes/growth/cube/kx_magic_cube_shop.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/settings/colours.h"

namespace {

const PanelLayout kCubeCardLayout{"pelk-mofang/pelk-goumai.gui.xml", {"icon", "text1", "ms", "gm"}};
constexpr int kCubeCardSand = kSand;

}  // namespace

bool KXMagicCubeItemUI::init() {
    if (!open(kCubeCardLayout)) return false;
    ui["icon"].setPicture(kxStringFormat("icons/{0%d}.png", good_.itemIcon), /*stretch=*/false);
    ui["text1"].setText(good_.itemName);
    ui["sl2"].setText(good_.itemNum_Have);
    ui["sl5"].setText(good_.itemNum);
    ui["sl6"].setText(good_.itemPrice);
    ui["ms"].setRichText(markup(good_.itemDis), {.color = kCubeCardSand, .middle = true});
    onTap({{"gm", &KXMagicCubeItemUI::buy}});
    return true;
}

/// The reply is the shop's.
void KXMagicCubeItemUI::buy() {
    // Ordered before the card is removed, because the request reads the slot from the card's own
    // good_.
    sendAndWait(KXMagicCubeShop::kBought, [this] { KXSenderHandler::magicShopBuy(good_.itemIndex); });
    safeRemoveFromParent();
}
