#pragma once

#include "Classes/equip/growth_tab.h"
#include "Classes/equip/strengthen/materials.h"
#include "Classes/equip/strengthen/valuables.h"
#include "Classes/store/growth_records.h"
#include "Classes/ui/kit/timer.h"
#include "VarskMobileCom/Ui/base_ui/action.h"

/// The strengthen tab: a part is fed with items of the bag, and gains experience and levels.
class KXEquipStrengthen : public GrowthTab, public ActionListener {
  public:
    /// Built from the store's records. In the pool; null without its layout.
    static KXEquipStrengthen* node() { return initPanel(new KXEquipStrengthen); }
    ~KXEquipStrengthen() override;

    using GrowthTab::onTouchInUE;
    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;
    /// The "OK" of a dialog that is given this listener strengthens, without the warnings.
    void itemAction(UIComponent* source, ActionEvent* event) override;

  private:
    KXEquipStrengthen();
    bool init() override;
    void prepareWidgets();
    void listen();

    // The part.
    void choosePart(u8 part);
    void updateEquipPartProp(const sPartStrengthInfo& record);
    void showPart(const sPartStrengthInfo& record);
    void writeTips(int tipText, u32 exp, u32 maxExp) const;
    void showPartLevel(const sPartStrengthInfo& record) const;
    void showGain(std::optional<int> level, std::optional<u32> attribute) const;

    // The materials.
    void createStrengthenMaterialList();
    Widget createSelectedItem(Widget cell, const PropItemDisplay& unit);  // answers its tick box
    void closeMaterialList() const;
    void onNewBag();
    void tick(Widget box, u64 id);
    void earseCacheMatItem(u64 id);  // one of its ticks
    void countChosen() const;
    void updateSelectItem();
    void addByItself();
    void deleteSelectMat(int entry);
    void countStrongCost();
    void showPrediction();
    void fillSelectMat() const;

    // The warnings before something valuable is fed.
    void checkEquipAttribute(Worth firstCheck, int firstEntry);
    [[nodiscard]] bool showMessagge();  // builds the pop-up once; false without its layout
    void setMsgContent(const Valuable& valuable);
    [[nodiscard]] const PropItemDisplay* itemUnderCheck() const;
    void wearInstead();
    void trainInstead();

    // The request.
    void strengthen();
    void reqEquipStrengthen();
    void playStrengthEffect() const;
    void undoStrengthen(u8 refused);
    void onStrengthened(NetDataPackage* reply);
    void onPreview(NetDataPackage* reply);

    // The steps of the guide's finger: the weakest part, adding materials, strengthening, and its end.
    void ShowGuideShouZhi() const;
    void ShowGuideShouZhi2() const;
    void ShowGuideShouZhi3() const;
    void ShowGuideShouZhi4() const;
    void pointAt(Widget next) const;
    void hintAtBodyRefining() const;

    sPartStrengthInfo curPartInfo_;
    sPartStrengthInfo prePartInfo_;  // after the chosen materials
    MaterialSelection selection_;
    std::vector<u64> cacheMatItems_;  // in the list, and not yet confirmed
    Widget popUpNode_;                // built at the first warning
    Valuable underCheck_;
    Timer newBag_;
};
