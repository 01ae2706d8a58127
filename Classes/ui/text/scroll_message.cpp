/*
 * Shows notices that rise through a strip of the screen. getInstance gives the shared node, and
 * addInfo puts a text block into the strip and starts its actions, the last of which calls
 * infoMoveEnd. lineCount_ ties the two together: it places a new line behind those on their way,
 * and at 0 the node removes itself. instance_ owns nothing; the parent holds the node, so the
 * pointer must be cleared whenever the node goes.
 */
#include "Classes/ui/text/scroll_message.h"

#include <algorithm>
#include <cmath>

#include "Classes/ui/helper/coloured_text.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/helper/scene_layers.h"
#include "Classes/ui/kit/widget.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/ui/text/kx_text_show.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "VarskMobileCom/Ui/ui_edit/panel_layout.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "engine/run/action.h"
#include "kxtek/layout/component.h"

namespace {

const PanelLayout kStripLayout{"pelk_mainui/ui_daojudi.gui.xml", {}, {"danmu"}};
constexpr float kLineGap = 3;
constexpr float kSpeed = 50;  // points a second

}  // namespace

ScrollMessage* ScrollMessage::getInstance() {
    MenuManage* const panels = running::panels();
    if (instance_ || !panels) return instance_;
    instance_ = create();
    // The new node is only in the pool, so it needs this parent to live on. If create failed,
    // instance_ stays null and the next call tries again.
    if (instance_) panels->getManageNode()->addChild(instance_, kStripLayer);
    return instance_;
}

ScrollMessage* ScrollMessage::create() {
    auto* const message = engine::autoreleased(new ScrollMessage);
    return message->init() ? message : nullptr;
}

ScrollMessage::~ScrollMessage() {
    // Another node may be the shared one, as create can be called directly.
    if (instance_ == this) instance_ = nullptr;
}

bool ScrollMessage::init() {
    maxWidth_ = 0.7f * KXUIEditDecode::getRealUsedScreenSize().width;
    TopUIEditNode* const surface = kStripLayout.open(nullptr);
    if (!surface) return false;
    surface->setTouchEnable(false);
    danmuCanvas_ = surface->getUINode("danmu");
    for (const Widget area : {Widget(surface->getMainRoot()), Widget(danmuCanvas_)}) area.show().disable();
    addChild(surface);
    return true;
}

void ScrollMessage::addInfo(const Text& text, int fontSize, int textColor, int backgroundColor) {
    KXTextShow* const line = KXTextShow::node(static_cast<int>(maxWidth_), 0, {0, 0, 0, 1});
    line->setBG(getColor(backgroundColor));
    line->setFont(fontSize, "Helvetica-Bold");
    addColouredText(line, text, textColor, 0, TEXT_ANCHOR_LEFT);
    // Wrapped at the full width first, then narrowed so that the background fits the text: of 700
    // allowed, a text of 200 takes 200. The block must be resized after that, as the layer was
    // changed directly.
    line->getLayer()->setWidth(std::min(line->getLayer()->getContentWidth(), maxWidth_));
    line->resetLayer();
    line->setAnchorPoint({0.5f, 0});

    // Each line begins below those on their way, and arrives behind them.
    const engine::Size& strip = danmuCanvas_->getContentSize();
    // With a strip of 200 and lines of 20, a third line has two ahead: it starts 200 + 23 * 2 =
    // 246 down and has a way of 200 + 20 * 2 = 240, which takes 240 / 50 = 4.8 seconds. The first
    // has a way of 200 and takes 4.
    const float height = line->getContentSize().height;
    const auto ahead = static_cast<float>(lineCount_++);
    line->setPosition(strip.width / 2,
                      KXUIEditDecode::getRealZeroPositon().y + strip.height + (height + kLineGap) * ahead);
    const float way = strip.height + height * ahead;
    danmuCanvas_->addChild(line);
    // The line jumps up 30 points while it swells to 1.5, shrinks back, and only then begins its
    // steady rise.
    line->runAction(engine::sequence({engine::spawn({engine::moveBy(0.1f, {0, -30}), engine::scaleTo(0.1f, 1.5f)}),
                                      engine::scaleTo(0.1f, 1), engine::moveBy(way / kSpeed, {0, -way}),
                                      engine::callMember(this, &ScrollMessage::infoMoveEnd)}));
}

void ScrollMessage::infoMoveEnd(engine::Node* line) {
    line->removeFromParent();
    if (--lineCount_ > 0) return;
    // Cleared before the node leaves its parent, so that the next notice gets a new node. The
    // removal may destroy this one and therefore comes last.
    if (instance_ == this) instance_ = nullptr;
    removeFromParent();
}

Color ScrollMessage::getColor(int argb) {
    Color color;
    // With an alpha of 0x80 or more the int is negative; the cast keeps its bits.
    color.setARGB(static_cast<u32>(argb));
    return color;
}
