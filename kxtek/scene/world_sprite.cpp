/*
 * Sets a sprite up from its scene record and schedules a looping step, so that it plays without
 * its holder stepping it.
 */
#include "kxtek/scene/world_sprite.h"

#include "kxtek/texture/texture_2d_manager.h"

KXMaplWorldSprite::KXMaplWorldSprite(const KXSpriteData* data, const KXWorldMapSprite& record)
    : EMapSprite(data), record_(record) {
    // Replaces the blend mode that the base constructor took from the sprite data.
    setBlend(KXTexture2DManager::getOpacityBlend());
    setPosition(static_cast<float>(record.x), static_cast<float>(record.y));
    setCurrentFrameIndex(record.animate_id, record.frame_id);
    schedule(&KXMaplWorldSprite::playOn, s_fUpdateTime);
}

void KXMaplWorldSprite::playOn(float) { changeToNextFrameWithLoop(); }
