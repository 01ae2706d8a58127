/*
 * Fills one cart's card and shows whether it is chosen. The constructor sets the picture and both
 * values; setSelected then switches the check mark and, unless quiet, the flash.
 */
#include "Classes/battlefield/escort/biao_che_item.h"

#include "Classes/battlefield/escort/escort.h"
#include "Classes/net/records/escort/escort_list_reponse.h"
#include "Classes/units/effects/kx_blink_skill.h"

namespace {

// setSelected finds the flash on the card by this tag.
constexpr int kCartFlashTag = 9;
constexpr int kCartFlashZ = 10;

}  // namespace

BiaoCheItem::BiaoCheItem(Widget card, const YQ_BIAOCHE_INFO& cart) : card_(card), level_(cart.level) {
    card["b"].disable();
    showCart(card, "bt", cart.level);
    card["w1"].setText(cart.value1);
    card["w2"].setText(cart.value2);
}

void BiaoCheItem::setSelected(bool selected, bool quiet) const {
    card_["b"].check(selected);
    if (quiet) return;
    // An earlier flash goes first, so repeated choices do not pile them up; when the card is
    // deselected, none is added.
    card_.node()->removeChildByTag(kCartFlashTag);
    if (selected) createEffect();
}

void BiaoCheItem::createEffect() const {
    KXBlinkSkill* const flash = KXBlinkSkill::initBlinkSKill();
    flash->setShowByPath("uieffect/yunbiao_shuaxin/output/yunbiao_shuaxin.xml", "yunbiao_shuaxin");
    flash->setPosition(card_.middle() - engine::Point{0, 15});
    card_.node()->addChild(flash, kCartFlashZ, kCartFlashTag);
}
