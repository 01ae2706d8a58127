#pragma once

#include <vector>

#include "Classes/ui/kit/widget.h"
#include "kxtek/base/int_types.h"

class KXUIScrollNode;
struct TeamInfo;

/// The tracker's list of the team's other members. The layout outlives it.
class TeamPage {
  public:
    explicit TeamPage(Widget ui);

    /// As the team is now. Rows are kept while the same members stand in the same order.
    void show(bool shown);
    [[nodiscard]] float rowHeight() const;
    /// The member that a row showed when it was last filled; null when he has left since.
    [[nodiscard]] static const TeamInfo* memberOf(Widget row);
    /// What the player can do with a member: entries of the player menu.
    [[nodiscard]] static std::vector<int> menuEntries(const TeamInfo& member, bool heroLeads);

  private:
    void initTeam();
    static void fill(Widget row, const TeamInfo& member);

    const Widget ui_;
    // In the layout.
    KXUIScrollNode* const list_;
    std::vector<Widget> rows_;
};
