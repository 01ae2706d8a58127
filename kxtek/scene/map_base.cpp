/*
 * Holds the camera to the map by cutting its size to the map's and clamping its corner. The limits
 * for the corner follow from the size, so a size should be set before the position.
 */
#include "kxtek/scene/map_base.h"

#include <algorithm>

#include "kxtek/graphics/map_data.h"

KXMapBase::KXMapBase(const KXMapData* map, float width, float height) : map_(map) { setCameraSize(width, height); }

void KXMapBase::setCameraSize(float width, float height) {
    camera_.width = std::min(width, static_cast<float>(map_->getWidthPixel()));
    camera_.height = std::min(height, static_cast<float>(map_->getHeighPixel()));
}

void KXMapBase::locateCamera(float x, float y) {
    // With a map 1000 wide and 300 shown, the place stays within 0 to 700. The inner max keeps the
    // upper limit from falling below the lower one, which clamp does not allow.
    const auto within = [](float place, int side, float shown) {
        return std::clamp(place, 0.0f, std::max(0.0f, static_cast<float>(side) - shown));
    };
    camera_.x = within(x, map_->getWidthPixel(), camera_.width);
    camera_.y = within(y, map_->getHeighPixel(), camera_.height);
}
