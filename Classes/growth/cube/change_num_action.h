#pragma once

#include "engine/run/action.h"
#include "kxtek/base/int_types.h"

/// Lets the number on a label of a layout, or on picture digits, count from one value to another. On any other node it
/// only takes its time.
class ChangeNumAction : public engine::FiniteTimeAction {
  public:
    static ChangeNumAction* create(float duration, s64 from, s64 to);  // in the pool

    [[nodiscard]] ChangeNumAction* copy() const override { return create(getDuration(), from_, to_); }
    void update(float progress) override;

  private:
    ChangeNumAction(float duration, s64 from, s64 to) : FiniteTimeAction(duration), from_(from), to_(to) {}

    const s64 from_;
    const s64 to_;
};
