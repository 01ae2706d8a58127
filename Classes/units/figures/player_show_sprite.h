#pragma once

#include "Classes/units/figures/player_sprite.h"

/// The figure of a player in panels: larger sheets, and no rules of the map.
class PlayerShowSprite : public PlayerSprite {
  public:
    // In the pool.
    static PlayerShowSprite* initPlayerSprite(u8 gender);
    static PlayerShowSprite* copyPlayerSpriteToShow(const PlayerSprite& figure);

    void setAction(int action) override { play(action); }
    /// The weapon is only shown together with fashion clothes.
    void changeEquip(int slot, u32 item) override;

  protected:
    [[nodiscard]] std::string getEquipFile() const override;

  private:
    using PlayerSprite::PlayerSprite;
};
