#pragma once

#include <vector>

#include "engine/base/geometry.h"
#include "engine/base/object.h"

namespace engine {

/// One finger from its begin to its end. The mouse is finger 0.
class Touch : public Object {
  public:
    Touch(int id, Point viewPoint) : id_(id), start_(viewPoint), previous_(viewPoint), current_(viewPoint) {}

    [[nodiscard]] int getId() const { return id_; }
    // Design units from the top left of the view.
    [[nodiscard]] Point getLocationInView() const { return current_; }
    [[nodiscard]] Point getPreviousLocationInView() const { return previous_; }
    // The same from the lower left: world points.
    [[nodiscard]] Point getLocation() const;
    [[nodiscard]] Point getPreviousLocation() const;

    void moveTo(Point viewPoint) {
        previous_ = current_;
        current_ = viewPoint;
    }

  private:
    int id_;
    Point start_;
    Point previous_;
    Point current_;
};

using Touches = std::vector<Ref<Touch>>;

/// Hears of single touches, those it accepted at their begin.
class TargetedTouchDelegate {
  public:
    virtual bool ccTouchBegan(Touch*) { return false; }
    virtual void ccTouchMoved(Touch*) {}
    virtual void ccTouchEnded(Touch*) {}
    virtual void ccTouchCancelled(Touch*) {}

  protected:
    ~TargetedTouchDelegate() = default;
};

/// Hears of all touches that no targeted delegate swallowed, in sets.
class StandardTouchDelegate {
  public:
    virtual void ccTouchesBegan(const Touches&) {}
    virtual void ccTouchesMoved(const Touches&) {}
    virtual void ccTouchesEnded(const Touches&) {}
    virtual void ccTouchesCancelled(const Touches&) {}

  protected:
    ~StandardTouchDelegate() = default;
};

}  // namespace engine
