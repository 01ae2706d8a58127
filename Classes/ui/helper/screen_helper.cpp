/*
 * Lays black or a picture behind panels, shifts one board to suit the screen's proportions, and
 * turns frames into the looks of buttons. The backdrops and the mask share one builder, which
 * measures the screen anew on each call, while the board's shift starts from the corner stored at
 * construction. A button gets its size first, then its normal and selected looks through setLook,
 * and last either a text or sprite labels. Frames are handed over by unique_ptr, so a caller's
 * frame is gone after the call, whether it was used or not.
 */
#include "Classes/ui/helper/screen_helper.h"

#include <algorithm>

#include "Classes/ui/list/ui_menu_list.h"
#include "VarskMobileCom/Ui/base_ui/button_control.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "VarskMobileCom/Ui/container/container.h"
#include "VarskMobileCom/Ui/ui_edit/canvas.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/nodes/sprite.h"
#include "kxtek/graphics/image.h"
#include "kxtek/ui/base_rect.h"

namespace {

constexpr int kBlendTag = 1001;

KXUIContainer* blackScreen(int opacity) {
    const engine::Size screen = KXUIEditDecode::getRealUsedScreenSize();
    KXUIContainer* const black = KXUIContainer::containerWithSize(screen.width, screen.height);
    black->setPosition(KXUIEditDecode::getRealZeroPositon());
    black->setColor({0, 0, 0});
    // The cast keeps the low byte: 200 stays 200, but 300 becomes 44.
    black->setOpacity(static_cast<u8>(opacity));
    return black;
}

// Gives the control one look, for its normal or its selected state. A frame of the picture style
// serves only as a source of the file or sprite name and ends here; frames of other styles move
// into the control, which draws them itself.
void setLook(std::unique_ptr<UIBaseRect> frame, UIButtonControl* control, bool fromFrame, bool selected) {
    const UIBaseStyle style = frame->getStyle();
    const std::string name = frame->getImgName();
    // Without a style, or without a name where a picture is needed, the control keeps the look it
    // has. A plain colour needs no name.
    if (style == UIBaseStyle::NONE || (style != UIBaseStyle::COLOR && name.empty())) return;
    if (style == UIBaseStyle::IMAGE_STYLE_BACK_4_CENTER) {
        engine::Sprite* const picture =
            fromFrame ? UIResourcesManage::spriteWithFrameName(name) : UIResourcesManage::spriteWithFile(name);
        // Flipped to stand upright where y points down. A picture that couldn't be loaded goes on
        // to the setter as null.
        if (picture) picture->setScaleY(-1);
        if (selected) return control->setSelectedImage(picture);
        return control->setNormalImage(picture);
    }
    // The frame's name is relative to "pelkui/" here, whereas getUILayerRect loads its path as it
    // stands.
    if (style != UIBaseStyle::COLOR) frame->setImage(KXImage::createFromFile("pelkui/" + name));
    control->setDrawGraphics2D(true);
    if (selected)
        control->setSelectLayerOut(std::move(frame));
    else
        control->setBaseRect(std::move(frame));
}

}  // namespace

ScreenHelper::ScreenHelper()
    : usedSize(KXUIEditDecode::getRealUsedScreenSize()), zeroPos(KXUIEditDecode::getRealZeroPositon()) {}

// ---- What lies behind panels ----

void ScreenHelper::setBlackScreen(engine::Node* target, int opacity) const {
    // The negative order puts the black behind the target's children of order -1 and above.
    target->addChild(blackScreen(opacity), -2);
}

void ScreenHelper::backgroundAdaptation(engine::Node* target) const { setBlackScreen(target, 200); }

engine::Node* ScreenHelper::createMaskLayer(u16 opacity) const { return blackScreen(opacity); }

void ScreenHelper::setBlendBK(engine::Node* target) const {
    // Done before the loading, so repeated calls don't pile up pictures, and a missing file leaves
    // none.
    target->removeChildByTag(kBlendTag);
    engine::Sprite* const picture = UIResourcesManage::spriteWithFile("pelkui/res/picture/gnzhankai/bg.png");
    if (!picture) return;
    const engine::Size screen = KXUIEditDecode::getRealUsedScreenSize();
    const engine::Size& size = picture->getContentSize();
    // The larger ratio covers both directions: a 960x640 picture on a 1136x640 screen is scaled by
    // about 1.18 and juts out above and below.
    picture->setScale(std::max(screen.width / size.width, screen.height / size.height));
    picture->setPosition({screen.width / 2, screen.height / 2});
    picture->setVisible(false);
    target->addChild(picture, 999, kBlendTag);
}

// ---- The function board ----

void ScreenHelper::handleUIPanelAction(TopUIEditNode* surface) const {
    KXUICanvasExt* const board = surface ? surface->getUICanvas("gndiban") : nullptr;
    // A missing surface or root gives 0, which the next check turns away before anything is
    // divided by it.
    const float root = surface && surface->getMainRoot() ? surface->getMainRoot()->getContentSize().width : 0;
    if (!board || root <= 0) return;
    const engine::Size screen = KXUIEditDecode::getRealUsedScreenSize();
    float x = 0;
    // On screens of 3:2 or narrower, a root of 1200 and a screen 900 wide give (900 / 1.25 - 900)
    // / 2 = -90, plus half the board. On wider screens only an overhanging root shifts the board:
    // 1200 on 1136 gives 32.
    if (screen.width / screen.height <= 1.5f)
        x = (screen.width / (root / 960) - screen.width) / 2 + board->getContentSize().width / 2;
    else if (screen.width < root)
        x = (root - screen.width) / 2;
    board->setPosition(zeroPos.x + x, 0);
}

// ---- Entries of menus ----

MENU_ITEM ScreenHelper::getMENU_ITEM() { return {}; }

BUTTON_LAYER ScreenHelper::getMENU_ITEM_BUTTONLAYER() { return {}; }

std::unique_ptr<UIBaseRect> ScreenHelper::getUILayerRect(UIBaseStyle style, const std::string& imagePath, u16 clipSize,
                                                         bool loadImage) {
    auto frame = std::make_unique<UIBaseRect>(style);
    frame->setColor({0, 0, 0, 0});
    frame->setBorderColor({0, 0, 0, 0});
    const bool load = loadImage && !imagePath.empty();
    // The path is passed on even when no picture is loaded.
    frame->setImage(imagePath, load ? KXImage::createFromFile(imagePath) : nullptr, clipSize);
    return frame;
}

UIButtonControl* ScreenHelper::getUIButtonControl(const engine::Size& size, std::unique_ptr<UIBaseRect> normal,
                                                  std::unique_ptr<UIBaseRect> selected, const std::string& normalFrame,
                                                  const std::string& selectedFrame, const std::string& text,
                                                  bool fromFrames) {
    UIButtonControl* const control = UIButtonControl::node();
    control->setSize(static_cast<u16>(size.width), static_cast<u16>(size.height));
    if (normal) controlLayerOut(std::move(normal), control, fromFrames);
    if (selected) controlLayerOutDown(std::move(selected), control, fromFrames);
    // A text wins: the sprite frames are then not looked at.
    if (!text.empty()) {
        control->setText(text, {255, 255, 255}, 16, "Helvetica-Bold");
        return control;
    }
    const auto addLabel = [control](const std::string& frame, void (UIButtonControl::*set)(engine::Node*)) {
        engine::Sprite* const label = frame.empty() ? nullptr : UIResourcesManage::spriteWithFrameName(frame);
        if (!label) return;
        (control->*set)(label);
        // The offset is added to the position the label has after the control received it, so the
        // setter must come first.
        label->setPosition({label->getPosition().x + 4, label->getPosition().y + 4});
    };
    addLabel(normalFrame, &UIButtonControl::setLabel);
    addLabel(selectedFrame, &UIButtonControl::setSelectLabel);
    return control;
}

void ScreenHelper::controlLayerOut(std::unique_ptr<UIBaseRect> frame, UIButtonControl* control, bool fromFrame) {
    setLook(std::move(frame), control, fromFrame, false);
}

void ScreenHelper::controlLayerOutDown(std::unique_ptr<UIBaseRect> frame, UIButtonControl* control, bool fromFrame) {
    setLook(std::move(frame), control, fromFrame, true);
}
