#pragma once

#include <vector>

#include "Classes/items/detail/detail_rules.h"
#include "Classes/ui/kit/widget.h"

struct EQUIP_DETAIL;

namespace itemDetail {

/// Head, content and buttons of one item: a whole layout, or a half of the one that compares. Each show replaces the
/// former one.
class Card {
  public:
    enum Place { kPopUp, kStall };

    explicit Card(Widget root = {}, Place place = kPopUp);

    void createItemDetailHead(const YQPropItemDetailInfoReponse& record) const;
    /// Needs the record's equipment section.
    void createEquipDetailHead(const YQPropItemDetailInfoReponse& record, bool locked) const;
    void showWornMark() const;
    void createItemDetailContent(const YQPropItemDetailInfoReponse& record) const;
    /// Needs the record's equipment section.
    void createEquipDetailContent(const YQPropItemDetailInfoReponse& record) const;
    // Without `withButtons` only the way to the item's sources is left.
    void createItemDetailBottom(const YQPropItemDetailInfoReponse& record, const Situation& now,
                                bool withButtons) const;
    void createEquipDetailBottom(const YQPropItemDetailInfoReponse& record, const Situation& now,
                                 bool withButtons) const;
    /// The controls that put goods on the stall, or else those that buy them.
    void createStallDetailBottom(bool forSale) const;
    void showMarketBtn(int marketKind, bool compared) const;

    [[nodiscard]] Widget operator[](const std::string& name) const { return root_[name]; }

  private:
    void showNameAndIcon(const YQPropItemDetailInfoReponse& record, const std::string& grade, bool locked) const;
    void showBinding(int bindState, bool isEquipment) const;
    void showHeadLine(const char* canvas, const Text& line, int size) const;
    void showButtons(const std::vector<Button>& buttons) const;
    [[nodiscard]] float sectionGap() const;

    Widget root_;
    Place place_;
    // The state line as the layout has it.
    std::string stateText_;
    int stateColor_;
    bool stateShown_;
};

enum BindState : s8 { kBindingUntold = -1, kNotBound = 0, kBindsWhenUsed = 2, kIsBound = 4 };

/// The name of the piece's type, or of its part where the type says nothing.
[[nodiscard]] std::string equipKindName(const EQUIP_DETAIL& piece);
[[nodiscard]] std::string partName(int part);
[[nodiscard]] Text itemKindName(int kind);  // empty for equipment and for unknown kinds
/// The score, and by how much it differs from that of the worn piece.
[[nodiscard]] Text scoreLine(const YQPropItemDetailInfoReponse& record, int betterRgb, int worseRgb);
[[nodiscard]] std::string gradeText(const YQPropItemDetailInfoReponse& record);
[[nodiscard]] int heroLevel();

}  // namespace itemDetail
