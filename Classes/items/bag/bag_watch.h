#pragma once

#include <functional>

#include "Classes/store/pack_listener.h"
#include "Classes/ui/kit/requests.h"
#include "Classes/ui/kit/timer.h"
#include "engine/base/object.h"

class Pack;

/// How many items of a template the bag holds, in all its stacks.
[[nodiscard]] int countInBag(u32 templateId);

/// Calls once in the frame after the bag has changed, been tidied or come anew, for as long as it lives.
class BagWatch final : private PackListener {
  public:
    explicit BagWatch(std::function<void()> onChange);
    ~BagWatch();

  private:
    void updateItem(char, PropItemDisplay*, char) override { soon_.after(0, onChange_); }
    void follow(Pack* bag);

    engine::Ref<Pack> bag_;
    const std::function<void()> onChange_;
    Requests replies_;
    Timer soon_;
};
