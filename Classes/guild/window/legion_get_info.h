#pragma once

#include "Classes/guild/legion_notify_center.h"
#include "Classes/guild/window/kx_legion_item_factory.h"
#include "Classes/net/records/guild/legion_records.h"
#include "Classes/ui/kit/panel.h"
#include "Classes/ui/panel/menu_manage.h"

/// The window of the player's guild: four tabs, and a manager of its own for their pages.
class LegionGetInfo : public Panel, public OneOfAKind<LegionGetInfo>, private ILegionUIHandler {
  public:
    enum GetInfoType { kAsChild, kOnLayer };
    enum tELegionType { kAnnouncementPage, kMembersPage, kSkillsPage, kManorPage, kMissionsPage };

    static LegionGetInfo* node(GetInfoType type, const sLegionInfo& info, LegionNotifyCenter* center) {
        return initPanel(new LegionGetInfo(type, info, center));
    }
    bool init() override;
    void update(float dt) override { contents_.update(dt); }
    void appearDone(UIAppear* done) override;

    /// Shows a tab's page in place of the former one.
    void createLegionMenu(legionContent_Index index);
    void QuitInfo();
    /// Asks for the guild's record anew; the first page shows it.
    static void GetInfo();
    static void ReloadInfo() { GetInfo(); }

    // Only kept: nothing in the game calls this.
    /// Lays one of the pages without a tab over the window, in place of the former one. The button may be empty.
    void setOtherTableUnSelected(tELegionType page, Widget button);

  private:
    LegionGetInfo(GetInfoType type, const sLegionInfo& info, LegionNotifyCenter* center)
        : openType_(type), legionInfo_(info), news_(center, this) {}
    void onUIHandler(_LegionUIType type, int value) override;
    void closeAllAbove();
    void showInfoTab();
    void askForWelfare();
    void onWelfare(NetDataPackage* package);
    void markTab() const;
    [[nodiscard]] engine::Node* makeOtherPage(tELegionType page);

    const GetInfoType openType_;
    const sLegionInfo legionInfo_;  // as it was at the opening
    LegionSubscription news_;
    MenuManage contents_{this};
    WeakLink<MenuController> currentContent_;
    legionContent_Index currentContentIndex_ = kLegionInfoTab;
    Widget selectedTab_;
};
