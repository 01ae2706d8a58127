/*
 * Gives the scenes before the login their shared pieces: message boxes, the screen-filling flipped
 * layer, outlined labels and covering pictures. Boxes go through the static SimpleMessageBox and
 * report touches to the listener passed in. fillScreen() flips the layer and coverArea() undoes
 * that for its picture, while a label from sceneLabel() is left for the caller to flip.
 */
#include "Classes/download/scene_kit.h"

#include <algorithm>
#include <cstring>

#include "Classes/ui/kit/above_masks.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "VarskMobileCom/Ui/ui_edit/simple_message_box.h"
#include "engine/nodes/label.h"
#include "engine/nodes/layer.h"
#include "kxtek/files/file_control.h"
#include "kxtek/platform/cc_platform_config_ext.h"

TopUIEditNode* showSceneBox(engine::Node* layer, UIEditTouchListener* listener, const SceneBox& box) {
    // The words are set first because showMessageBox() takes only the text and the kind of
    // buttons.
    SimpleMessageBox::setOkCancelText(box.ok, box.cancel);
    TopUIEditNode* const surface = SimpleMessageBox::showMessageBox(box.text, box.buttons, listener);
    if (!surface) return nullptr;
    surface->setTag(box.tag);
    attach<AboveMasks>(surface);
    if (layer->getPosition() != engine::Point()) surface->resetScreenAdaptPosition();
    layer->addChild(surface, box.zOrder);
    return surface;
}

std::string folderProblem(int error) {
    return FileControl::fullWritePathFromRelative("", /*skipConvert=*/true) + ": " + std::strerror(error);
}

void fillScreen(engine::Layer* layer) {
    layer->setPosition(KXUIEditDecode::getRealZeroPositon());
    layer->setContentSize(KXUIEditDecode::getRealUsedScreenSize());
    layer->setScaleY(-1);
}

engine::Label* sceneLabel(const std::string& text, const std::string& font, float size, std::uint32_t colour) {
    engine::TextStyle style;
    style.font = font;
    style.size = size;
    style.color = colour;
    style.outline = 8;
    style.outlineColor = 0xFF000000;
    return engine::Label::create(text, style);
}

void coverArea(engine::Sprite* picture, const engine::Size& area) {
    const engine::Size& own = picture->getContentSize();
    // The larger ratio leaves no gap: a picture of 100 x 50 on an area of 200 x 200 gives 2 and 4,
    // so it becomes 400 x 200 and sticks out at the sides. Neither side of the picture may be 0.
    const float scale = std::max(area.width / own.width, area.height / own.height);
    picture->setScaleX(scale);
    picture->setScaleY(-scale);
    picture->setPosition({area.width / 2, area.height / 2});
}

bool isOnMobileData() { return CCPlatformConfigExt::getNetworkConnectedType() == 2; }
