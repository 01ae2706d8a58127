#include "Classes/hud/panels/kx_function_unlock.h"

#include "Classes/hud/panels/unlock_info.h"
#include "Classes/settings/colours.h"
#include "Classes/ui/message/kx_top_message.h"
#include "Classes/ui/text/kx_text_show.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/ui/util/ui_functions.h"
#include "VarskMobileCom/Ui/ui_edit/image_box.h"
#include "VarskMobileCom/Ui/ui_edit/panel_layout.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "kxtek/base/strings.h"
#include "kxtek/ui/base_image.h"

namespace {

const PanelLayout kUnlockLayout{"pelk_gongnengjiesuo/ui_gongnengjiesuo.gui.xml",
                                {"totalcontainers", "bt", "gn", "anniu", "shm"}};

constexpr float kUnlockNoticeSeconds = 1.5f;
constexpr int kUnlockTextColour = kLeafGreen;

}  // namespace

KXFunctionUnLock* KXFunctionUnLock::node() {
    auto* const notice = engine::autoreleased(new KXFunctionUnLock);
    return notice->init() ? notice : nullptr;
}

bool KXFunctionUnLock::init() {
    surface_ = kUnlockLayout.open(nullptr);
    if (!surface_) return false;
    addChild(surface_);
    KXUtilExt::getInstance()->backgroundAdaptation(this);
    surface_->setTouchEnable(false);
    uiEnableBtn(surface_, "totalcontainers", true);
    scheduleOnce(&KXFunctionUnLock::closePanelTick, kUnlockNoticeSeconds);
    return true;
}

void KXFunctionUnLock::createUnLockContent(const sUnLockInfo& info) {
    uiSetText(surface_, "bt", info.title);
    uiSetText(surface_, "gn", info.name);
    if (KXImageBoxExt* const icon = surface_->getUIImageBox("anniu")) {
        const int form = info.iconId == 14 || info.iconId == 15 ? 1 : 0;
        icon->setImage(UIBaseImage::createFromPath(
            kxStringFormat("pelkui/res/picture/ui_icon/icon{0%d}{1%d}.png", info.iconId, form)));
        KXUtilExt::getInstance()->addCompentEffect(icon, "/uieffect/fangkuang_blue/output/fangkuang_blue.xml",
                                                   "fangkuang_blue", true, 0, {}, 0, nullptr, nullptr, false);
    }
    KXUIEComponent* const room = surface_->getUINode("shm");
    KXTextShow* const description = KXTextShow::node(room->getWidth(), 0, Color(0, 0, 0, 1));
    description->setText(info.description, kUnlockTextColour, TEXT_ANCHOR_CENTER);
    room->addChild(description);
    KXTopMessage::getInstance()->setInfo(info.infoLine, {});
}

void KXFunctionUnLock::closePanelTick(float) { setClosed(); }
