/*
 * Keeps a single notice on the game's scene and reuses it for each new first line, restarting its
 * time. The second line is made on the first call of addStr(), which also replaces the strip by a
 * taller one. Positions come from noticePlace(), so they follow the real screen size.
 */
#include "Classes/dungeons/inside/dead_num_ui.h"

#include "Classes/app/game_scene.h"
#include "Classes/settings/colours.h"
#include "Classes/ui/kit/attached.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/nodes/label.h"
#include "engine/nodes/sprite.h"

namespace {

constexpr float kNoticeSeconds = 5;

engine::Point noticePlace(float shareOfHeight) {
    const engine::Size screen = KXUIEditDecode::getRealUsedScreenSize();
    return {screen.width / 2, screen.height * shareOfHeight};
}

}  // namespace

DeadNumUI* DeadNumUI::node(const std::string& text) {
    GameScene* const scene = GameScene::getInstance();
    if (!scene) return nullptr;
    DeadNumUI* notice = childOfClass<DeadNumUI>(scene);
    if (!notice) scene->put(notice = engine::autoreleased(new DeadNumUI), kPassingNoticeLayer);
    // A caller may have hidden the reused notice, as the time limit message does, so it is made
    // visible again.
    notice->setVisible(true);
    notice->first_->setString(text);
    notice->life_.after(kNoticeSeconds, [notice] { notice->removeFromParent(); });
    return notice;
}

DeadNumUI::DeadNumUI() {
    setPosition(KXUIEditDecode::getRealZeroPositon());
    first_ = addLine(24, 0.81f);
    first_->setColor(KXUtilExt::getInstance()->getColor3B(kWarningRed));
    layStrip(0.08f, 0.81f);
}

void DeadNumUI::addStr(const std::string& text) {
    if (!second_) {
        second_ = addLine(32, 0.75f);
        // The strip's centre, 0.78, lies halfway between the lines at 0.81 and 0.75.
        layStrip(0.12f, 0.78f);
    }
    second_->setString(text);
}

engine::Label* DeadNumUI::addLine(float size, float place) {
    engine::Label* const line = engine::Label::create("", {.font = "Helvetica-Bold", .size = size});
    line->setPosition(noticePlace(place));
    // Order 1 keeps the text above the strip, even when the strip is laid again later.
    addChild(line, 1);
    return line;
}

void DeadNumUI::layStrip(float height, float place) {
    if (strip_) strip_->removeFromParent();
    strip_ = UIResourcesManage::spriteWithFile("pelkui/res/picture/map/3j.png");
    if (!strip_) return;
    // Used as a size here: half the screen's width, and the share of its height. On 960 by 640, a
    // height of 0.08 gives 480 by 51.2, and the picture is scaled to that.
    const engine::Point size = noticePlace(height);
    strip_->setScaleX(size.x / strip_->getContentSize().width);
    strip_->setScaleY(size.y / strip_->getContentSize().height);
    strip_->setPosition(noticePlace(place));
    addChild(strip_);
}
