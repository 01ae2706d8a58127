#pragma once

#include "Classes/equip/equip_judging.h"
#include "Classes/ui/kit/widget.h"

/// An attribute as the train request names it.
struct TrainedAttribute {
    static constexpr u32 kEmptySlot = 255;

    u32 attrType = 0;  // 0: none is chosen
    bool isBase = false;
};

/// One line of a piece: an extra attribute, or an empty slot for one.
struct sEquipRandomAttr {
    u32 attrType = 0;
    Text text{};
    u32 value = 0;
};
/// Its extra attributes, and then empty slots up to the allowance.
[[nodiscard]] std::vector<sEquipRandomAttr> sortRandomAttr(const EquipDetail& piece, int allowance);

/// One side of the train tab: a piece's name, and a radio group of its base attribute and its lines.
class AttributeRows {
  public:
    struct Widgets {
        const char* name;
        const char* canvas;
        const char* base;
        const char* pattern;
        const char* rowName;  // a number follows
    };

    AttributeRows() = default;
    AttributeRows(Widget tab, const Widgets& names);

    /// All lines but the base attribute's are disabled at first. A tap on one is told with its index.
    void show(const EquipDetail& piece, int allowance, const std::function<void(std::size_t)>& onChosen);
    void clear();
    /// Enables these lines and disables the others; nothing is checked then.
    void offer(const std::function<bool(std::size_t)>& mayBeChosen) const;
    void offerNone() const;
    void offerBase(bool mayBeChosen) const;

    [[nodiscard]] const std::vector<sEquipRandomAttr>& lines() const { return lines_; }
    [[nodiscard]] Widget row(std::size_t index) const { return index < rows_.size() ? rows_[index] : Widget(); }
    [[nodiscard]] Widget baseRow() const { return base_; }
    [[nodiscard]] TrainedAttribute baseAttribute() const { return {baseLine_.attrType, /*isBase=*/true}; }

  private:
    Widget name_, canvas_, base_, pattern_;
    std::string rowName_;
    sEquipRandomAttr baseLine_;
    std::vector<sEquipRandomAttr> lines_;
    std::vector<Widget> rows_;
};
