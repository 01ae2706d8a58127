/*
 * Passes a widget's touches to its loader, or drops them when it has none of that kind, and
 * converts alpha to opacity.
 */
#include "VarskMobileCom/Ui/ui_edit/widget_ext.h"

#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "kxtek/layout/component.h"

void reportTouch(KXUIEComponent* widget, WidgetTouch touch, const UETouchEvent* event) {
    auto* const loader = dynamic_cast<KXUIEditDecode*>(widget->getMyEdit());
    if (!loader) return;
    if (touch == WidgetTouch::Began) loader->onTouchBeganInUE(widget, event);
    if (touch == WidgetTouch::Moved) loader->onTouchMovedInUE(widget, event);
    if (touch == WidgetTouch::Ended) loader->onTouchInUE(widget, event);
}

std::uint8_t opacityOfAlpha(float alpha) {
    // The cast cuts fractions off: 127.99999 would give 127, but with this added gives 128.
    constexpr float kRoundingError = 0.001f;  // or some opacities would come back one less than they were set
    return static_cast<std::uint8_t>(alpha * 255 + kRoundingError);
}
