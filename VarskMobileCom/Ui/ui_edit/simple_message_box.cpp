/*
 * Shows a message box from a layout file and closes it again, through one shared instance that
 * getInstance() makes. That call and setUEName() must come before showMessageBox(), which loads
 * the surface, lets fill() set its widgets and notes the surface's number and name.
 * cleanMessageBox() later finds the box by these two. The surface itself isn't owned here, so it
 * may be gone by then.
 */
#include "VarskMobileCom/Ui/ui_edit/simple_message_box.h"

#include "VarskMobileCom/Ui/ui_edit/button.h"
#include "VarskMobileCom/Ui/ui_edit/canvas.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "VarskMobileCom/Ui/ui_edit/label.h"
#include "engine/base/log.h"
#include "engine/base/message_box.h"

namespace {
SimpleMessageBox* instance = nullptr;
}  // namespace

SimpleMessageBox* SimpleMessageBox::getInstance() {
    if (!instance) instance = new SimpleMessageBox;
    return instance;
}

// The pointer is null before the destructor runs, so the static functions see no instance from
// then on.
void SimpleMessageBox::destroy() { delete std::exchange(instance, nullptr); }

void SimpleMessageBox::setUEName(const std::string& left, const std::string& right, const std::string& centre,
                                 const std::string& content, const std::string& title) {
    // The first names stay; later calls change nothing. The order has to match the Name values
    // that serve as indexes in fill() and ueName().
    if (ueNames_.empty()) ueNames_ = {left, right, centre, content, title};
}

void SimpleMessageBox::setOkCancelText(const std::string& ok, const std::string& cancel) {
    if (!instance) return;
    instance->okText_ = ok;
    instance->cancelText_ = cancel;
}

void SimpleMessageBox::setContentAlign(engine::HAlign alignment) {
    if (instance) instance->contentAlign_ = alignment;
}

std::string SimpleMessageBox::ueName(Name which) {
    return instance && !instance->ueNames_.empty() ? instance->ueNames_[which] : std::string();
}

TopUIEditNode* SimpleMessageBox::showMessageBox(const std::string& content, const std::string& title, u16 flags,
                                                UIEditTouchListener* listener, KXUIEditDecode* loader) {
    if (!instance) {
        engine::assertionFailed("VarskMobileCom/Ui/ui_edit/UIEditTL", __func__, 3532);
        return nullptr;
    }
    // If loading or filling fails, -1 remains and cleanMessageBox() has nothing to close.
    instance->surfaceId_ = -1;
    instance->loader_ = loader ? loader : KXUIEditDecode::getInstance();
    TopUIEditNode* const box = instance->loader_->createFromFile(instance->configName_);
    if (!box) return nullptr;
    if (!instance->fill(*box, content, title, flags)) {
        engine::logError("%s lacks a widget of the message box", instance->configName_.c_str());
        return nullptr;  // nobody adds the surface: it goes at the end of the frame
    }
    instance->surfaceId_ = box->getId();
    instance->surfaceName_ = box->getConfigXmlName();
    // With a listener from the caller, touches go there and not to onTouchInUE(), so closing the
    // box is up to the caller.
    box->setTouchListener(listener ? listener : instance);
    return box;
}

bool SimpleMessageBox::fill(const TopUIEditNode& box, const std::string& content, const std::string& title,
                            u16 flags) const {
    if (ueNames_.empty()) return false;
    KXUIButtonExt* const left = box.getUIButton(ueNames_[Left]);
    KXUIButtonExt* const right = box.getUIButton(ueNames_[Right]);
    KXUIButtonExt* const centre = box.getUIButton(ueNames_[Centre]);
    KXUICanvasExt* const canvas = box.getUICanvas(ueNames_[Content]);
    KXUIPLabelExt* const label = box.getUILabel(ueNames_[Title]);
    // All five widgets are checked before the first is changed, so a layout that lacks one is left
    // as it was loaded.
    if (!left || !right || !centre || !canvas || !label) return false;

    for (KXUIButtonExt* const button : {left, right, centre}) button->setBtnTouchEffect(false);
    const auto show = [](KXUIButtonExt* button, const std::string& text) {
        button->setText(text);
        button->setVisible(true);
    };
    // Two buttons need both low bits: flags 3 or 7 show left and right, while 0, 1 or 2 show the
    // centre one with the OK text. The other buttons aren't hidden here; they keep the visibility
    // they were loaded with.
    if ((flags & 3) == 3) {
        show(left, okText_);
        show(right, cancelText_);
    } else {
        show(centre, okText_);
    }
    // An empty content or title leaves what the layout has there.
    if (!content.empty())
        canvas->setCanvasAsTextBox(/*replace=*/true, content, {255, 255, 255}, /*coloured=*/true, contentAlign_, 16,
                                   "Helvetica-Bold");
    if (!title.empty()) label->setText(title);
    return true;
}

void SimpleMessageBox::cleanMessageBox() {
    if (!instance || instance->surfaceId_ < 0) return;
    // Taken out before closing, so a second call returns at once.
    const int id = std::exchange(instance->surfaceId_, -1);
    // The box may have gone by itself, and a panel may have its number now.
    const TopUIEditNode* const box = instance->loader_->getSurfaceWithId(id);
    if (box && box->getConfigXmlName() == instance->surfaceName_) instance->loader_->closeSurface(id);
}

// Closes the given box and leaves surfaceId_ alone, so it also serves boxes that the instance no
// longer knows.
void SimpleMessageBox::cleanMessageBox(TopUIEditNode* box) { box->setClose(true); }

// Any touch reported from the box closes it, whichever widget it came from.
void SimpleMessageBox::onTouchInUE(const std::string&, UIBaseComponent*) { cleanMessageBox(); }
