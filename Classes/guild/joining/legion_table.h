#pragma once

#include "Classes/guild/joining/guild_list.h"
#include "Classes/guild/legion_notify_center.h"
#include "Classes/ui/kit/panel.h"

/// Where a player without a guild finds one, or sets out to found his own.
class LegionTable : public Panel, public OneOfAKind<LegionTable>, private ILegionUIHandler {
  public:
    /// The open one, or a new one that shows itself, over the front panel or in its place.
    static LegionTable* node(LegionNotifyCenter* center, bool closeCurrent);
    bool init() override;

    void TablePage(int page) { list_.fetch(page); }
    /// The guild's row offers to withdraw, or to apply.
    void changeStatus(u64 legionId, bool applied) const;
    /// For a beginner who has looked at founding and turned back.
    void pointAtQuickJoin() const { ui["kuaisujiaru"].showFinger(guideDue_); }

  private:
    explicit LegionTable(LegionNotifyCenter* center) : news_(center, this) {}
    void onUIHandler(_LegionUIType type, int value) override;
    void onAdmitted();

    void askForPage(int page);
    void finishRow(Widget row, const TE& guild);
    void sort(int column);
    void showAll();
    void create();
    void quickJoin();

    void HandleTablePage(NetDataPackage* package);
    void HandleJoin(NetDataPackage* package);
    void showAnswered(bool applied);
    void onFounded(NetDataPackage* package);

    LegionSubscription news_;
    GuildList list_;
    u8 sortOrder_ = 0;
    u8 nation_ = 0;
    bool guideDue_ = false;
};
