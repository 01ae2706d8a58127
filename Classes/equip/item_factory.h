#pragma once

class ItemMenu;

/// The tabs of the equipment-growth hub.
enum _INTENSIFY_INDEX : int {
    INTENSIFY_TRAIN,
    INTENSIFY_STRENGTHEN,
    INTENSIFY_SET,
    INTENSIFY_AUTO,  // training if that is unlocked, else strengthening
};

class ItemFactory {
  public:
    /// In the pool. Null for what is no tab, and without its layout.
    [[nodiscard]] static ItemMenu* createItemMenu(_INTENSIFY_INDEX index);
};
