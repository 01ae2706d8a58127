#pragma once

#include <optional>

#include "Classes/equip/equip_judging.h"
#include "Classes/equip/item_factory.h"
#include "Classes/growth/growth_panel.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/world/red_points.h"

class KXEquipTrain;

/// The hub where equipment grows. It asks the server for the data of a tab, and builds the tab when that has come.
class KXEquipEnhance : public GrowthPanel, public OneOfAKind<KXEquipEnhance> {
  public:
    /// The open one as it is, or a new one in the pool; null without its layout.
    static KXEquipEnhance* node(int tab);

    void askForTab(_INTENSIFY_INDEX index);
    [[nodiscard]] bool showsTab(_INTENSIFY_INDEX index) const { return curTabIndex_ == index; }
    [[nodiscard]] bool isTrainOpen() const { return isTrainOpen_; }

    // What the next train tab opens on: a worn part, or a piece of the bag. When the strengthen tab asks, it is both:
    // the part is trained and the piece swallowed.
    void setTrainEquipPosWithRoleBag(int part) { trainErrand_.part = part; }
    void setTrainEquipDetailWithRoleBag(EquipDetail* piece) { trainErrand_.piece = piece; }
    void setIsTrainEquipBySteng(bool on) { trainErrand_.isOfStrengthening = on; }

    [[nodiscard]] std::span<const checkAttr> getCheckAttrList() const { return checkAttrList_; }
    /// Whether a piece of the bag has a wanted attribute for what is worn there.
    [[nodiscard]] bool isShowRedPoint(int part) const;
    [[nodiscard]] bool isAnyPartWorthTraining() const;

    // The two guides, which a role sees three times each. Saving counts one time and ends the guide.
    [[nodiscard]] bool isQianghuaGuide() const { return isQianghuaGuide_; }
    void saveThird_qianghua();
    void saveThird_peiyang();

    void update(float dt) override { menuManage_.update(dt); }
    void onExit() override;
    using GrowthPanel::onTouchInUE;
    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;

  private:
    struct TrainErrand {
        int part = -1;
        engine::Ref<EquipDetail> piece;
        bool isOfStrengthening = false;
    };

    explicit KXEquipEnhance(int tab) : firstTab_(static_cast<_INTENSIFY_INDEX>(tab)) {}
    bool init() override;
    void updateSubFuncState();
    [[nodiscard]] static bool checkThird_qianghua();
    static void checkThird_peiyang();
    void startGuides();
    void onTabAnswered(_INTENSIFY_INDEX index);
    void createMenu(_INTENSIFY_INDEX index);
    void leadToPiece(KXEquipTrain& tab) const;
    void showFrame();

    const _INTENSIFY_INDEX firstTab_;
    std::optional<_INTENSIFY_INDEX> curTabIndex_;
    MenuManage menuManage_{this};
    std::vector<checkAttr> checkAttrList_;
    std::vector<RedPointHost> redPoints_;
    TrainErrand trainErrand_;  // ends with the last answer for the tab, whatever that is
    bool isTrainOpen_ = false;
    bool isQianghuaGuide_ = false;
};
