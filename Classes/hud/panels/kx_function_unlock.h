#pragma once

#include "Classes/ui/kit/item_menu.h"

struct sUnLockInfo;

/// Announces a function that has opened, for a second and a half.
class KXFunctionUnLock : public ItemMenu {
  public:
    static KXFunctionUnLock* node();  // in the pool; null without its layout
    void createUnLockContent(const sUnLockInfo& info);

  private:
    KXFunctionUnLock() = default;
    bool init() override;
    void closePanelTick(float dt);
};
