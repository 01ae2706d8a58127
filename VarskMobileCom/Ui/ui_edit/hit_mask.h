#pragma once

#include <string>

#include "engine/base/geometry.h"
#include "engine/base/object.h"
#include "kxtek/layout/component.h"

namespace engine {
class Image;
}  // namespace engine

/// Says where a picture can be touched: where it shows something.
class HitMask {
  public:
    HitMask();
    ~HitMask();
    /// Reads the picture of the widget's frame. False when the layout gives it no frame.
    bool read(const XMLNode& element);
    /// Whether the point lies on the picture, in its pixels from the top left. Anywhere when it couldn't be loaded.
    [[nodiscard]] bool TouchInRect(const engine::Point& point) const;
    /// The same, and the pixel isn't transparent.
    [[nodiscard]] bool isTouched(const engine::Point& point) const;

  private:
    engine::Ref<engine::Image> image_;
};

/// A widget that takes only touches on its picture: regions of a map lie beside each other like that.
template <class Widget>
class WithHitMask : public Widget {
  public:
    using Widget::Widget;

    void onParseEdit(KXUIEdit& edit, const XMLNode& element) override {
        Widget::onParseEdit(edit, element);
        if (mask_.read(element)) this->setEnable(true);
    }
    bool doCacheTouch(const UETouchEvent& event) override {
        return Widget::doCacheTouch(event) && mask_.isTouched(event.localPoint);
    }

    // Only kept: nothing in the game calls this.
    [[nodiscard]] bool TouchInRect(const engine::Point& point) const { return mask_.TouchInRect(point); }

  private:
    HitMask mask_;
};
