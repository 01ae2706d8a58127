/*
 * Loads the picture of a widget's frame and tests points against its bounds and its alpha; without
 * a picture each point passes.
 */
#include "VarskMobileCom/Ui/ui_edit/hit_mask.h"

#include "VarskMobileCom/Ui/base_ui/texture_cache.h"
#include "kxtek/files/xml_node.h"

HitMask::HitMask() = default;
HitMask::~HitMask() = default;

bool HitMask::read(const XMLNode& element) {
    const XMLNode* const layout = element.findChild("layout");
    if (!layout) return false;
    const std::string& picture = layout->getAttribute("img");
    if (!image_ && !picture.empty()) image_ = KXTextureCache::createCCImage("pelkui/res/" + picture);
    return true;
}

bool HitMask::TouchInRect(const engine::Point& point) const {
    if (!image_) return true;
    return point.x >= 0 && point.x < static_cast<float>(image_->width()) && point.y >= 0 &&
           point.y < static_cast<float>(image_->height());
}

bool HitMask::isTouched(const engine::Point& point) const {
    if (!image_) return true;
    if (!TouchInRect(point)) return false;
    const auto x = static_cast<int>(point.x), y = static_cast<int>(point.y);
    // Four bytes a pixel, row by row, alpha last: in a picture 10 wide, the point (3, 2) reads
    // byte 4 * (2 * 10 + 3) + 3 = 95.
    return image_->pixels()[4 * (y * image_->width() + x) + 3] != 0;
}
