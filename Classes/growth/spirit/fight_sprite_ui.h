#pragma once

#include <vector>

#include "Classes/growth/growth_panel.h"
#include "Classes/growth/spirit/fight_sprite_data.h"
#include "Classes/items/bag/bag_watch.h"
#include "Classes/ui/panel/close_child.h"

/// The war spirit: a form for each kind of weapon, which is fed up to a star and then breaks through, and its skills.
class FightSpriteUI : public GrowthPanel, public OneOfAKind<FightSpriteUI>, private CloseChildListner {
  public:
    static FightSpriteUI* node() { return initPanel(new FightSpriteUI); }
    bool init() override;
    void update(float dt) override;

    // Only kept: nothing in the game calls this.
    /// Lets the pop-up of the selected skill grow out of a point of the screen, unless it is open.
    void showSkillPopup(const engine::Point& from);

  private:
    FightSpriteUI() = default;
    [[nodiscard]] FightSpriteUIData& form() { return forms_[curForm_]; }  // once the data has come
    [[nodiscard]] FightSpriteSkill& curSkill();
    /// Null for an unknown form or an empty slot. It lives until the form is told anew.
    [[nodiscard]] FightSpriteSkill* getFightSpriteSkill(std::size_t formIndex, int slot);
    [[nodiscard]] static s64 getCurrentBBTCountByPack();  // the lollipops of all stacks
    [[nodiscard]] bool lacksFormMaterial();

    void onData(NetDataPackage* package);
    void onFormUpgraded(NetDataPackage* package);
    void onSkillUpgraded(NetDataPackage* package);
    void onMainSkillChanged(NetDataPackage* package);
    void onBagChanged();
    void closed(void*) override { skillPopupOpen_ = false; }

    void onAnyTap() override;
    void setWeaponIndex(std::size_t index);
    void showSkill(int slot);
    void itemDetail();
    void upgradeForm();
    void upgradeSkill();
    void chooseBoost(int position);
    void dropBoost();

    // In fight_sprite_view.cpp.
    void showWeaponLocks();
    void setCubeExp();
    void resetUI();
    void setWeaponButton();
    void setLevelName();
    void setLevelStarShow();
    void setSkillIcons();
    void showSkillSlot(int slot);
    void setSkillShow();
    void showCost();  // of the next upgrade of the shown skill
    void setUpdateData();
    void setNagtiveUpdateShow();
    void setSelectedEffect();
    void initBBTData();
    void updateExp();
    void showUpgradeResult(u8 kind, u32 value);
    void setStarEffect(int star);
    void floatResult(std::initializer_list<engine::Node*> parts);

    std::vector<FightSpriteUIData> forms_;
    std::vector<sFightSpriteBBTData> boostOptions_;
    std::size_t curForm_ = 0;
    int selectedSlot_ = FightSpriteUIData::kMainSlot;
    u8 boostId_ = 0;  // 0: none
    bool skillPopupOpen_ = false;
    float expWidth_ = 0;  // of the full bar
    float expShown_ = 0;  // percent
    Widget fullExpEffect_;
    engine::Ref<engine::Node> selectRing_;
    const BagWatch bag_{[this] { onBagChanged(); }};
};
