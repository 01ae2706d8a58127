#pragma once

#include <string>

#include "VarskMobileCom/Ui/container/container.h"
#include "kxtek/base/int_types.h"

/// The square slot that shows an item, on every panel that has items.
class ItemShow : public KXUIContainer {
  public:
    /// In the pool; null while nobody makes slots. `yDir` is -1 where y points down.
    static ItemShow* node(int yDir, bool atlasFrame, const engine::Size& size, bool fileIcons,
                          const engine::Point& slotPosition, const std::string& backgroundName, int equipPartIndex,
                          bool frameStyle) {
        if (!make_) return nullptr;
        return make_(yDir, atlasFrame, size, fileIcons, slotPosition, backgroundName, equipPartIndex, frameStyle);
    }

    virtual void setEnableTouchEffect(bool on) = 0;
    virtual void updateItem(s16 iconId, int count, s8 quality, s16 refineLevel, u8 advanceTag) = 0;
    virtual void setUnitId(u64 id) = 0;

  protected:
    inline static decltype(&ItemShow::node) make_ = nullptr;
};
