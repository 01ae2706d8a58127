#pragma once

#include <functional>

#include "Classes/store/pack_listener.h"
#include "Classes/ui/kit/timer.h"
#include "engine/base/object.h"

class Pack;

/// Calls once in the frame after the bag has changed, for as long as it lives.
class BagWatch final : private PackListener {
  public:
    explicit BagWatch(std::function<void()> onChange);
    ~BagWatch();

  private:
    void updateItem(char, PropItemDisplay*, char) override { soon_.after(0, onChange_); }

    const engine::Ref<Pack> bag_;
    const std::function<void()> onChange_;
    Timer soon_;
};
