#pragma once

#include "Classes/equip/growth_tab.h"
#include "Classes/store/growth_records.h"
#include "Classes/ui/kit/unanswered.h"

/// The inlay tab: runes go into the holes of six parts, and come out again.
class KXEquipSet : public GrowthTab {
  public:
    /// Built from the store's inlay records. In the pool; null without its layout.
    static KXEquipSet* node() { return initPanel(new KXEquipSet); }
    void setUIAppearEffect() override;

  private:
    bool init() override;
    void listen();

    [[nodiscard]] const sPartSetData& current() const;
    /// The player has chosen the part.
    void setUIKuangEffect(u8 part);
    void createSetPartData(const GrowthPart& part);
    /// Makes it the current part. Unless `quiet`, the rows that have got a rune light up.
    void updateSetPartData(u8 part, bool quiet);
    void showHoleRow(int number, const sPartSetDetailData* hole, bool quiet) const;

    void createSetMaterialDataByPack();
    void closeRuneBoard();
    void tickRune(Widget box, u64 id);
    void resetRunePackSelect();

    void inlayTicked();
    void inlayAll();
    void unSetSelectRune(int number);
    void unSetAll();
    void askForHole(int number) const;

    bool onPartChanged(NetDataPackage* reply, bool quiet);
    void onInlaid(NetDataPackage* reply);
    void onRuneDetail(NetDataPackage* reply) const;

    u8 currentPart_ = 1;
    u64 selectedRuneId_ = 0;
    std::string selectedRuneAttr_;      // of the rune that was ticked last
    Unanswered<std::string> inlaying_;  // the same of those that the tab's own button sets
};
