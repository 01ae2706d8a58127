#pragma once

#include "kxtek/graphics/shapes.h"

namespace engine {
class Touch;
}  // namespace engine
class UIBaseComponent;

/// A touch as one component sees it. The screen points count from the top left of the view.
struct UETouchEvent {
    KXPoint screenPoint;
    KXPoint prevScreenPoint;
    KXPoint localPoint;  // in the component's own space
    KXPoint prevLocalPoint;

    [[nodiscard]] static UETouchEvent fromTouchEvent(const UIBaseComponent* component, const engine::Touch* touch);
};

/// Hears the touches of the components it is added to. The event lives as long as the call. The component may be
/// removed in any of these.
class ITouchListener {
  public:
    virtual void onTouchBegan(UIBaseComponent* source, const UETouchEvent* event) = 0;
    virtual void onTouchMoved(UIBaseComponent* source, const UETouchEvent* event) = 0;
    virtual void onTouchEnded(UIBaseComponent* source, const UETouchEvent* event) = 0;

  protected:
    ~ITouchListener() = default;
};
