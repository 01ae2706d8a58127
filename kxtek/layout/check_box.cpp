/*
 * Draws a label and on top of it the picture of the current state, which the layout sets at first
 * and each new touch flips.
 */
#include "kxtek/layout/check_box.h"

#include "kxtek/layout/reader.h"
#include "kxtek/ui/base_image.h"

KXCheckBox::KXCheckBox() = default;
KXCheckBox::~KXCheckBox() = default;

void KXCheckBox::onParseEdit(KXUIEdit& edit, const XMLNode& element) {
    KXUILabel::onParseEdit(edit, element);
    const LayoutReader read(edit, element);
    read("checked", isChecked_);
    read("imageAnchor", imageAnchor_);
    read("imageOffsetX", imageOffsetX_);
    read("imageOffsetY", imageOffsetY_);
    read("imageAtlasChecked", "imagePathChecked", checkedImage_);
    read("imageAtlasUnchecked", "imagePathUnchecked", uncheckedImage_);
    // Comes after the base class has read the layout, so it overrides the enabled state found
    // there.
    setEnable(true);
}

void KXCheckBox::onTouchBegan(const UETouchEvent*) { isChecked_ = !isChecked_; }

void KXCheckBox::render(KXGraphics* graphics) {
    KXUILabel::render(graphics);
    // A state without a picture shows the label alone.
    const UIBaseImage* const image = (isChecked_ ? checkedImage_ : uncheckedImage_).get();
    if (!image) return;
    image->renderAnchor(graphics, static_cast<float>(imageOffsetX_), static_cast<float>(imageOffsetY_), getWidth(),
                        getHeigh(), imageAnchor_);
}
