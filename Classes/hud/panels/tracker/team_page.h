#pragma once

#include <vector>

#include "kxtek/base/int_types.h"

class KXUIEComponent;
class KXUIScrollNode;
class TopUIEditNode;
struct TeamInfo;

/// The tracker's list of the team's other members. The surface outlives it.
class TeamPage {
  public:
    explicit TeamPage(TopUIEditNode& surface);

    /// As the team is now. Rows are kept while the same members stand in the same order.
    void show(bool shown);
    [[nodiscard]] float rowHeight() const;
    /// The member that a row showed when it was last filled; null when he has left since.
    [[nodiscard]] static const TeamInfo* memberOf(const KXUIEComponent& row);
    /// What the player can do with a member: entries of the player menu.
    [[nodiscard]] static std::vector<int> menuEntries(const TeamInfo& member, bool heroLeads);
    /// Gives the players on the map who have joined or left their name's colour.
    static void colourNames();

  private:
    void initTeam();
    static void fill(KXUIEComponent& row, const TeamInfo& member);

    TopUIEditNode& surface_;
    // In the surface.
    KXUIScrollNode* const list_;
    std::vector<KXUIEComponent*> rows_;
    const float maxHeight_;
};
