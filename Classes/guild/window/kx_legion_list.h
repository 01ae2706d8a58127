#pragma once

#include "Classes/guild/joining/guild_list.h"
#include "Classes/guild/window/legion_page.h"

/// The other guilds, as a member sees them in his window.
class KXLegionList : public LegionPage {
  public:
    static KXLegionList* node() { return initPanel(new KXLegionList); }
    bool init() override;
    void refresh() override { TablePage(std::max(list_.page(), 1)); }

    void TablePage(int page) { list_.fetch(page); }
    /// As GuildList has it, but the first column begins by falling unless the list is in its first order.
    [[nodiscard]] static u8 orderAfterTap(int column, u8 order);

  private:
    static constexpr u8 kFirstOrder = 1;

    void askForPage(int page);
    void sort(int column);
    void filter(u8 nation);
    void showAll();
    void showFilter() const;
    void HandleTablePage(NetDataPackage* package);
    void keepPage();

    GuildList list_;
    u8 sortMode_ = kFirstOrder;
    u8 filter_ = 0;
    bool resetArrows_ = false;
};
