#pragma once

#include <memory>
#include <vector>

#include "Classes/growth/fashion/over_detail_panel.h"
#include "Classes/net/records/items/fashion_comp_response.h"

/// Raises a fashion piece by feeding it others. It has no layout until the server has told the piece's state.
class FashionComp : public OverDetailPanel, public OneOfAKind<FashionComp> {
  public:
    /// While one is open it answers that one, as it is.
    static FashionComp* node(u64 fashionUnitId, bool fromBag, u16 part);
    bool init() override;
    void onExit() override;

    /// Where the piece lies, as the requests say it.
    [[nodiscard]] u8 getFashionFrom() const { return fromBag_ ? 3 : 2; }
    // For the selection when it leaves, in this order: its marks become the choice, and that is shown.
    void saveSelectItem();
    void closeSelectUI();

  private:
    FashionComp(u64 fashionUnitId, bool fromBag, u16 part)
        : fashionUnitId_(fashionUnitId), part_(part), fromBag_(fromBag) {}

    void askForInfo();
    void onInfo(NetDataPackage* package);
    void onCandidates(NetDataPackage* package);
    void onComposed(NetDataPackage* package);

    bool openLayout();
    void createUI();
    void udpateGetItem();
    void showObtainable(Widget canvas, const SimpleItem& item, char kind);
    void updateSelectItem();
    void updateAttribute();

    void showCurrentDetail();
    void showDetailOf(u64 unitId, u32 templateId, char kind);
    [[nodiscard]] bool refusesAtTopLevel() const;
    void openSelectUI();
    void addSelectUI();
    void checkSelectItem();
    void doComp(const std::vector<u64>& materials);

    std::shared_ptr<FashionCompResponse> compInfo_;  // shared with the selection
    WeakLink<MenuController> selectPanel_;
    u64 fashionUnitId_;  // each composition may give the piece another
    const u16 part_;
    const bool fromBag_;
    bool changed_ = false;
    bool selectionChanged_ = false;
    bool showTipOnInfo_ = false;
    float expWidth_ = 0;  // of the full bar
};
