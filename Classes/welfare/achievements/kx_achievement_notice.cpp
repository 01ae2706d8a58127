/*
 * Fills a banner from the first notice in the store, and fails without a notice or a layout so
 * that no empty banner is made.
 */
#include "Classes/welfare/achievements/kx_achievement_notice.h"

#include "Classes/store/user_data.h"
#include "engine/run/director.h"

namespace {

const PanelLayout kBannerLayout{"pelk_chengjiu/ui_tishixiao.gui.xml", {"bt", "m1", "m2", "jl"}};

}  // namespace

bool KXAchievementNotice::init() {
    if (store().achievementNotices.empty() || !openPart(kBannerLayout)) return false;
    const sAchievementNotice& notice = store().achievementNotices.front();
    ui["bt"].setText(notice.noticeName);
    ui["jl"].setText(notice.noticeNumber);
    // Kind 1 shows m2 and hides m1, kind 2 does the reverse; any other kind leaves both as the
    // layout has them.
    if (notice.iconKind == 1 || notice.iconKind == 2) {
        ui["m2"].show(notice.iconKind == 1);
        ui["m1"].show(notice.iconKind == 2);
    }
    setContentSize(engine::Director::get().getWinSize());
    return true;
}
