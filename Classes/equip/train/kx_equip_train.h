#pragma once

#include "Classes/equip/growth_tab.h"
#include "Classes/equip/train/attribute_rows.h"
#include "Classes/world/red_points.h"

/// The train tab: a piece of equipment swallows another of its part, and takes over one of its attributes.
class KXEquipTrain : public GrowthTab {
  public:
    /// Built from the store's details of what is worn. In the pool; null without its layout.
    static KXEquipTrain* node() { return initPanel(new KXEquipTrain); }

    // Choose the piece that is trained: a worn one, or one of the bag.
    void touchEquipWithEquipPack(int part);
    void touchEquipWithDataPack(EquipDetail* piece);
    /// A worn one, and what it is to swallow.
    void trainEquipByStreng(int part, const EquipDetail* swallowed);

    using GrowthTab::onTouchInUE;
    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;

  private:
    bool init() override;
    std::vector<Widget> makeCells(const char* list, const char* pattern, std::size_t count);
    ItemShow* fillCell(Widget cell, const char* action, int icon, int quality, std::function<void()> onChosen);
    void setTipsVisible() const;
    void pointAt(Widget cell);
    void removeHeadEffect(engine::Node* scrolled = nullptr);

    // The trained piece.
    void initRoleEquipPartIcon();
    void fillWornCell(Widget cell, u8 part, const EquipDetail& piece);
    void createEquipAttrPanelByPart(int part);
    void createEquipAttrPanelByPack(EquipDetail* piece);
    void takeTrainedOut();

    // The swallowed one.
    void createEquipTrainDataPanelByPart();
    void createMatIcon(u64 id);
    void createEquipTrainAttrPanelByPackEquip(const EquipDetail& piece);  // its rows
    void takeSwallowedOut();
    void countTrainCost() const;

    // The two attributes.
    void chooseSwallowedRow(std::size_t index);
    void updatePartEquipRandomAttrBtnState(u32 type) const;
    void chooseTrainedRow(std::size_t index);
    void chooseTrainedBase();
    void chooseBothBases();

    void train();
    void onTrained(NetDataPackage* reply);

    engine::Ref<EquipDetail> trained_;
    u64 swallowedId_ = 0;
    u64 sentId_ = 0;   // of the piece that the last request offered
    u64 eatenId_ = 0;  // the bag may hear of its end only later
    bool swallowHasBetter_ = false;
    AttributeRows trainAttrRows_, swallowAttrRows_;
    TrainedAttribute partEquipAttrRQ_, swallowEquipAttrRQ_;
    engine::Point flyStart_, flyEnd_;
    std::vector<RedPointHost> redPoints_;
    engine::Ref<engine::Node> pointedAt_;  // by the guide's finger
    engine::Ref<engine::Node> ring_;       // around the chosen candidate
};
