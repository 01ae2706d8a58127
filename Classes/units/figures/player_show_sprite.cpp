/*
 * Dresses a player's figure for panels from a file path of its own, and keeps weapon and shield
 * hidden unless fashion clothes are shown.
 */
#include "Classes/units/figures/player_show_sprite.h"

PlayerShowSprite* PlayerShowSprite::initPlayerSprite(u8 gender) {
    return engine::autoreleased(new PlayerShowSprite(gender));
}

PlayerShowSprite* PlayerShowSprite::copyPlayerSpriteToShow(const PlayerSprite& figure) {
    PlayerShowSprite* const copy = initPlayerSprite(figure.getGender());
    // becomeLike leaves out the horse, so it follows separately.
    copy->becomeLike(figure);
    copy->changeHorse(figure.getHorse(), figure.getHorseOffset());
    return copy;
}

std::string PlayerShowSprite::getEquipFile() const { return "v2q/avatar1/item_%s/output/item.xml.bin"; }

void PlayerShowSprite::changeEquip(int slot, u32 item) {
    PlayerSprite::changeEquip(slot, item);
    // Asked after the base class has stored the item, so new fashion clothes already count.
    const bool inFashion = getShowFashion() && getEquipArray()[kFashionClothes] != 0;
    layer(kWeaponLayer).setNeedVisible(inFashion);
    layer(kShieldLayer).setNeedVisible(inFashion);
}
