#pragma once

#include "VarskMobileCom/Ui/base_ui/image_button.h"

namespace engine {
class DigitLabel;
class ProgressTimer;
}  // namespace engine
class Fast;

/// Shows one quick slot: its icon, its cool-down and, of an item, how many are left. It holds the entry.
class SkillButton : public ImageButton {
  public:
    /// With this tag it glows whenever its cool-down is over.
    static constexpr int kSpecialTag = 1009;

    /// In the pool. The entry may be null.
    static SkillButton* createSkillButton(Fast* entry);
    ~SkillButton() override;

    void updateFast(Fast* entry);
    void updateNum(int count);
    void removeNum();

    void update(float dt) override;
    void showTouchSound() override {}

  private:
    SkillButton();
    void showSeconds(int seconds);
    void showCharged(bool charged);

    engine::Ref<Fast> fastEntry_;
    // Its own nodes; each but the first two may be null.
    engine::Node* maskHolder_ = nullptr;
    engine::DigitLabel* cdLabel_ = nullptr;
    engine::ProgressTimer* cdMask_ = nullptr;
    engine::Node* chargeEffect_ = nullptr;
    int shownSeconds_ = 0;
};
