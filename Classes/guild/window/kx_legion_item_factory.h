#pragma once

class LegionNotifyCenter;
class LegionPage;

enum legionContent_Index : int { kLegionInfoTab, kLegionMembersTab, kLegionListTab, kLegionWelfareTab };

struct KXLegionItemFactory {
    /// In the pool; null for any other index.
    [[nodiscard]] static LegionPage* createLegionContentMenu(legionContent_Index index, LegionNotifyCenter* center);
};
