#pragma once

#include <functional>

#include "Classes/guild/guild_widgets.h"
#include "Classes/net/records/guild/legion_responses.h"
#include "Classes/ui/kit/pager.h"
#include "Classes/ui/kit/timer.h"

/// The server's guilds page by page, with the search field and the heads that sort: what the list of those who look for
/// a guild has in common with the one in a guild's window. It is a member of the panel whose widgets it uses.
class GuildList {
  public:
    static constexpr u8 kPageSize = 10;
    static constexpr TextId kJoinsByApproval{1, 244};

    struct Owner {
        std::function<void(int page)> askForPage;  // sends the list's request
        std::function<void(Widget row, const TE&)> finishRow;
        std::function<void(int column)> sort;  // the head of column 0, 1 or 2 was tapped
        int searchColor;
        Grid grid;
    };

    /// It hears the search's replies itself; those of the list are the owner's.
    void attach(Widget ui, Requests& requests, Owner owner);
    /// A page of what shows: of the full list, or of the found guilds.
    void fetch(int page) { pages_.fetch(page); }
    void refresh() { pages_.refresh(); }
    /// A page of the full list in this order, whatever was searched for. False while a page is awaited.
    bool fetch(int page, u8 order, u8 nation, std::function<void()> onFailure = {});
    /// The page that shows, in another order. The arrows tell it at once, and go back with the owner's `order` when no
    /// list comes.
    void sortBy(u8& order, u8 next, u8 nation);
    void ShowPageEx(const LegionListPage& page) { showGuilds(page, ""); }
    /// For a reply that leaves the page as it is.
    void keepPage() { pages_.giveBack(); }

    /// True when a sort must be refused, which the player is told. One that is let through locks the heads for eleven
    /// seconds.
    bool checkSort();
    /// What a tap on a column's head makes of the order.
    [[nodiscard]] static u8 orderAfterTap(int column, u8 order);
    void showArrows(u8 order);

    [[nodiscard]] int page() const { return pages_.page(); }
    [[nodiscard]] Widget rows() const { return pages_.list(); }
    [[nodiscard]] ScrollPageView* view() const { return pages_.view(); }

  private:
    void search();
    void forgetSearch();
    void askForFound(const std::string& text, int page);
    void handleSearchTable(NetDataPackage* package);
    void showGuilds(const LegionListPage& page, const std::string& foundBy);
    void CreateLegionItem(Widget row, const TE& guild);
    void checkSortTick();

    Widget ui_;
    Requests* requests_ = nullptr;
    Owner owner_;
    Pager pages_;
    std::string searchedFor_;  // by the last request; empty when the full list was asked for since
    std::string foundBy_;      // what found the guilds that show; empty while the list is a full one
    KeyboardWatch keyboard_;
    Timer sortLock_;
    int sortCountdown_ = 0;
    u8 shownOrder_ = 0;  // by the arrows
};
