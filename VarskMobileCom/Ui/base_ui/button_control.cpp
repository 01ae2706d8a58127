/*
 * Switches the visibility of up to three images and two labels as the button is pressed, released,
 * disabled or toggled. The factories hand their nodes to initFromNormalImg, and images and labels
 * become children placed at the button's centre. The touch methods share pressed_, a press that
 * still counts, and selected_, the state shown: a plain button is selected while held, a toggle
 * changes on release. The action fires from onTouchEnded, after the state has changed.
 */
#include "VarskMobileCom/Ui/base_ui/button_control.h"

#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "engine/nodes/label.h"
#include "engine/run/action.h"
#include "kxtek/ui/base_rect.h"

namespace {

constexpr int kLabelTag = 4;  // the images have the tags before
constexpr int kSelectEffectTag = 255;
constexpr int kUnselectEffectTag = 4095;

// The scale is set, not multiplied: turning a node twice leaves it turned, and a former vertical
// scale is lost.
engine::Node* turnedOver(engine::Node* node) {
    if (node) node->setScaleY(-1);
    return node;
}

}  // namespace

// ---- Making one ----

UIButtonControl::UIButtonControl() = default;
UIButtonControl::~UIButtonControl() = default;

UIButtonControl* UIButtonControl::node() {
    auto* const button = engine::autoreleased(new UIButtonControl);
    button->initFromNormalImg(nullptr, nullptr, nullptr);
    return button;
}

UIButtonControl* UIButtonControl::buttonWithSpriteFrameName(const char* normal, const char* selected,
                                                            const char* disabled) {
    // Sprites by frame name are turned over, those by file name below aren't. setUiPosition(false)
    // sets them upright again.
    const auto frame = [](const char* name) {
        return name ? turnedOver(UIResourcesManage::spriteWithFrameName(name)) : nullptr;
    };
    auto* const button = engine::autoreleased(new UIButtonControl);
    button->initFromNormalImg(frame(normal), frame(selected), frame(disabled));
    return button;
}

UIButtonControl* UIButtonControl::buttonWithFileName(const char* normal, const char* selected, const char* disabled) {
    const auto file = [](const char* name) -> engine::Node* {
        return name ? UIResourcesManage::spriteWithFile(name) : nullptr;
    };
    auto* const button = engine::autoreleased(new UIButtonControl);
    button->initFromNormalImg(file(normal), file(selected), file(disabled));
    return button;
}

bool UIButtonControl::initFromNormalImg(engine::Node* normal, engine::Node* selected, engine::Node* disabled) {
    // The normal image goes first: it gives an empty button its size, from which the centre for
    // the other two is taken.
    setNormalImage(normal);
    setSelectedImage(selected);
    setDisabledImage(disabled);
    setEnable(true);
    return true;
}

// ---- Images and labels ----

void UIButtonControl::setNormalImage(engine::Node* image) {
    // Only a button without a width takes the image's size, so a later image of 60 x 60 doesn't
    // resize one of 80 x 30.
    if (image && getContentSize().width == 0) setContentSize(image->getContentSize());
    setImage(Normal, image);
}

void UIButtonControl::setSelectedImage(engine::Node* image) { setImage(Selected, image); }

void UIButtonControl::setDisabledImage(engine::Node* image) { setImage(Disabled, image); }

void UIButtonControl::setImage(Image which, engine::Node* image) {
    engine::Ref<engine::Node>& present = images_[which];
    if (present == image) return;
    if (present) removeChild(present.get());
    present = image;
    if (!image) return;
    image->setVisible(which == Normal);
    // The centre of the present content size: 80 x 30 gives (40, 15).
    image->setPosition({getContentSize().width / 2, getContentSize().height / 2});
    addChild(image, 0, which + 1);
}

void UIButtonControl::showImage(Image which, bool visible) {
    if (images_[which]) images_[which]->setVisible(visible);
}

void UIButtonControl::setLabel(engine::Node* label) { putLabel(label_, label, !selected_); }

void UIButtonControl::setSelectLabel(engine::Node* label) { putLabel(selectLabel_, label, selected_); }

void UIButtonControl::putLabel(engine::Ref<engine::Node>& place, engine::Node* label, bool visible) {
    if (place == label) return;
    if (place) removeChild(place.get());
    place = label;
    if (!label) return;
    label->setAnchorPoint({0.5f, 0.5f});
    label->setPosition({getContentSize().width / 2, getContentSize().height / 2});
    if (uiPosition_) turnedOver(label);
    label->setVisible(visible);
    addChild(label, 1, kLabelTag);
}

void UIButtonControl::setText(const std::string& text, const engine::Color3& color, unsigned size,
                              const std::string& font) {
    auto* const label = engine::Label::create(text, font, static_cast<float>(size));
    label->setColor(color);
    label->getTexture()->setAntiAlias(false);
    text_ = text;
    setLabel(label);
}

// Changes only a text label that is there already; without one even text_ stays as it was, so the
// longer setText has to come first.
void UIButtonControl::setText(const std::string& text) {
    auto* const label = dynamic_cast<engine::Label*>(label_.get());
    if (!label) return;
    label->setString(text);
    text_ = text;
}

// Turning it on affects only labels put in later. Turning it off sets upright the images whose
// vertical scale is exactly -1, as turnedOver leaves them; labels stay as they are.
void UIButtonControl::setUiPosition(bool on) {
    uiPosition_ = on;
    if (on) return;
    for (const auto& image : images_)
        if (image && image->getScaleY() == -1) image->setScaleY(1);
}

void UIButtonControl::setSelectLayerOut(std::unique_ptr<UIBaseRect> frame) { selectFrame_ = std::move(frame); }

// ---- Colour and opacity ----

void UIButtonControl::setColor(const engine::Color3& color) {
    for (const auto& image : images_)
        if (auto* const colored = dynamic_cast<engine::Colored*>(image.get())) colored->setColor(color);
}

const engine::Color3& UIButtonControl::getColor() const {
    // Static, because the method returns a reference that has to outlive the call.
    static constexpr engine::Color3 kWhite;
    const auto* const colored = dynamic_cast<const engine::Colored*>(images_[Normal].get());
    return colored ? colored->getColor() : kWhite;
}

void UIButtonControl::setOpacity(std::uint8_t opacity) {
    for (const auto& image : images_)
        if (auto* const colored = dynamic_cast<engine::Colored*>(image.get())) colored->setOpacity(opacity);
}

std::uint8_t UIButtonControl::getOpacity() const {
    const auto* const colored = dynamic_cast<const engine::Colored*>(images_[Normal].get());
    return colored ? colored->getOpacity() : 255;
}

// ---- States ----

void UIButtonControl::setSelectEffectAction(engine::Action* action, bool restoreScale) {
    if (action) action->setTag(kSelectEffectTag);
    selectEffect_ = action;
    restoreScale_ = restoreScale;
}

void UIButtonControl::setUnselectEffectAction(engine::Action* action) {
    if (action) action->setTag(kUnselectEffectTag);
    unselectEffect_ = action;
}

void UIButtonControl::colorLabel(const std::optional<engine::Color3>& color) {
    auto* const colored = dynamic_cast<engine::Colored*>(label_.get());
    if (color && colored) colored->setColor(*color);
}

void UIButtonControl::selected() {
    showImage(Disabled, false);
    showImage(Selected, true);
    // The normal image stays when neither a selected image nor a select frame can take its place,
    // or the button would lose its picture. The label likewise gives way only to a select label.
    showImage(Normal, !images_[Selected] && !selectFrame_);
    colorLabel(selectColor_);
    if (selectLabel_) {
        selectLabel_->setVisible(true);
        if (label_) label_->setVisible(false);
    }
    selected_ = true;
    if (!selectEffect_) return;
    // Read before the effect starts, as that may change the scale; unselected() puts it back.
    if (restoreScale_) scaleBefore_ = getScale();
    runAction(selectEffect_.get());
}

void UIButtonControl::unselected() {
    showImage(Normal, true);
    showImage(Selected, false);
    showImage(Disabled, false);
    colorLabel(unselectColor_);
    if (selectLabel_) {
        selectLabel_->setVisible(false);
        if (label_) label_->setVisible(true);
    }
    if (unselectEffect_) runAction(unselectEffect_.get());
    if (restoreScale_) setScale(scaleBefore_);
    selected_ = false;
}

// Changes images only. Without a disabled image the normal one stays for a disabled button, and
// enabling doesn't touch the selected image.
void UIButtonControl::setIsEnabled(bool enabled) {
    if (!enabled) showImage(Selected, false);
    showImage(Normal, enabled || !images_[Disabled]);
    showImage(Disabled, !enabled);
}

// ---- Touches ----

void UIButtonControl::onTouchBegan(const UETouchEvent*) {
    if (!touchEnable_) return;
    if (!toggle_) selected();
    pressed_ = true;
}

void UIButtonControl::onTouchMoved(const UETouchEvent* event) {
    // A finger that leaves a plain button gives up the press: coming back doesn't select it again,
    // and lifting it then fires nothing.
    if (toggle_ || !selected_ || includeBounds(event->localPoint.x, event->localPoint.y)) return;
    unselected();
    pressed_ = false;
}

void UIButtonControl::onTouchEnded(const UETouchEvent*) {
    // Read and cleared at once, so one press acts at most once.
    if (!std::exchange(pressed_, false)) return;
    // Turning a toggle off ends here, without an action. With toggleNoUnselect_ a further tap goes
    // on instead, selects again and fires.
    if (toggle_ && selected_ && !toggleNoUnselect_) return unselected();
    // Has to come before unselected(), which may start an effect of its own that would be stopped
    // otherwise.
    stopAllActions();  // the effect of the press
    if (toggle_)
        selected();
    else
        unselected();
    doAction();
}

void UIButtonControl::onTouchCancelled(const UETouchEvent*) {
    if (!toggle_ && selected_) unselected();
    pressed_ = false;
}

void UIButtonControl::render(KXGraphics* graphics) {
    UIBaseRect* shown = getLayerRect();
    // A pressed toggle that is going to turn off shows so already.
    const bool turnsOff = toggle_ && pressed_ && !toggleNoUnselect_ && shown;
    // A toggle that is turning off shows the layer rect instead; if it has none, the select frame
    // stays, since nothing could replace it.
    if (selected_ && selectFrame_ && !turnsOff) shown = selectFrame_.get();
    if (shown) shown->render(graphics, 0, 0, getWidth(), getHeigh());
}
