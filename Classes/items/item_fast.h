#pragma once

#include "Classes/store/fast.h"

/// A quick slot with an item; its id is the item's template. Only kept: nothing in the game uses it.
class ItemFast : public Fast {
  public:
    ItemFast() : Fast(kItem) {}

    void readFast(NetDataPackage* package) override;
    void upDateCd(float seconds) override;
    [[nodiscard]] engine::Sprite* getIcon() const override;
    void setNum(int count) override { count_ = count; }
    [[nodiscard]] int getNum() const override { return count_; }

    u64 unitId = 0;
    u16 pictureId = 0;
    u16 coolType = 0;
    float channelTime = 0;

  private:
    int count_ = 0;
};
