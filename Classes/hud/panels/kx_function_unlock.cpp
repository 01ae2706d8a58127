/*
 * Shows a notice about an opened function that closes itself. init() opens the layout and starts
 * the timer, so the time runs from node() on; createUnLockContent() then fills in the texts and
 * the picture and passes the extra text to inform().
 */
#include "Classes/hud/panels/kx_function_unlock.h"

#include "Classes/hud/panels/hud_panel.h"
#include "Classes/hud/panels/unlock_info.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "kxtek/base/strings.h"

namespace {

const PanelLayout kUnlockLayout{"pelk_gongnengjiesuo/ui_gongnengjiesuo.gui.xml",
                                {"totalcontainers", "bt", "gn", "anniu", "shm"}};

constexpr float kUnlockNoticeSeconds = 1.5f;

}  // namespace

KXFunctionUnLock* KXFunctionUnLock::node() { return initPanel(new KXFunctionUnLock); }

bool KXFunctionUnLock::init() {
    if (!open(kUnlockLayout)) return false;
    KXUtilExt::getInstance()->backgroundAdaptation(this);
    getSurface()->setTouchEnable(false);
    ui["totalcontainers"].enable();
    scheduleOnce(&KXFunctionUnLock::closePanelTick, kUnlockNoticeSeconds);
    return true;
}

void KXFunctionUnLock::createUnLockContent(const sUnLockInfo& info) {
    ui["bt"].setText(info.title);
    ui["gn"].setText(info.funcName);
    // The picture's name is the icon's number followed by the form: 14 and 15 have form 1 and give
    // icon141.png and icon151.png, while 3 gives icon30.png.
    const int form = info.iconId == 14 || info.iconId == 15 ? 1 : 0;
    ui["anniu"].setPicture(kxStringFormat("pelkui/res/picture/ui_icon/icon{0%d}{1%d}.png", info.iconId, form),
                           /*stretch=*/false);
    ui["anniu"].playUiEffect("fangkuang_blue", /*loops=*/true);
    ui["shm"].setRichText(markup(info.desc), {.color = kLeafGreen, .anchor = TEXT_ANCHOR_CENTER});
    inform(markup(info.extraText));
}

void KXFunctionUnLock::closePanelTick(float) { setClosed(); }
