#pragma once

#include <span>

#include "Classes/net/records/guild/legion_records.h"
#include "Classes/ui/kit/item_menu.h"

class IniSimpleToolA;
class LegionGetInfo;

/// What the pages of the skills and of the manor have in common: figures above a list of things to raise. A child of
/// the guild's window, which closes with it.
class LegionUpgradePage : public ItemMenu {
  protected:
    /// How the rows of one kind look, and what their button does.
    struct RowKind {
        const char* button;
        const char* action;  // the name by which scripts know that button
        const char* highestMark;
        std::span<const char* const> captionKeys;  // of the requirements, in "legion.ini"
        std::function<void(u32 id)> raise;
    };
    static constexpr const char* kGuildCostKeys[] = {"206", "207", "208"};

    explicit LegionUpgradePage(LegionGetInfo* window);
    ~LegionUpgradePage() override;
    bool init() override;

    /// Shows the figures, and answers so many rows to fill.
    std::vector<Widget> ShowPage(std::span<const u32> figures, std::size_t rowCount);
    template <std::size_t Requirements>
    void fillRow(Widget row, const LegionUpgrade<Requirements>& entry, const RowKind& kind) const;

  private:
    LegionGetInfo* const window_;
    std::unique_ptr<IniSimpleToolA> captions_;  // null without the file
};
