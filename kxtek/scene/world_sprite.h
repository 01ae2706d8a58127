#pragma once

#include "kxtek/resource/world_records.h"
#include "kxtek/scene/map_sprite.h"

/// A sprite that a scene file placed on the map. It plays its animation by itself, over and over.
class KXMaplWorldSprite : public EMapSprite {
  public:
    KXMaplWorldSprite(const KXSpriteData* data, const KXWorldMapSprite& record);
    [[nodiscard]] const KXWorldMapSprite& getRecord() const { return record_; }

  private:
    void playOn(float dt);

    KXWorldMapSprite record_;
};
