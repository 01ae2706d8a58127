/*
 * Owns one picture and draws it through a transform, built at each render from the angle and the
 * two scale factors that the layout or copyNode() supplied.
 */
#include "kxtek/layout/image_box.h"

#include "kxtek/graphics/graphics.h"
#include "kxtek/layout/reader.h"
#include "kxtek/ui/base_image.h"

KXImageBox::KXImageBox() = default;
KXImageBox::~KXImageBox() = default;

void KXImageBox::onParseEdit(KXUIEdit& edit, const XMLNode& element) {
    KXUIEComponent::onParseEdit(edit, element);
    const LayoutReader read(edit, element);
    float percentX = 0, percentY = 0;
    read("imageAtlas", "imagePath", image_);
    read("x_rotate", rotation_);
    read("x_scaleX", percentX);
    read("x_scaleY", percentY);
    // The layout gives percent: 150 becomes 1.5.
    scaleX_ = percentX / 100;
    scaleY_ = percentY / 100;
    setEnable(false);
}

void KXImageBox::setImage(std::unique_ptr<UIBaseImage> image) { image_ = std::move(image); }

std::string KXImageBox::getImagePath() const { return image_ ? image_->getName() : std::string(); }

void KXImageBox::copyNode(engine::Node* target) const {
    if (auto* const copy = dynamic_cast<KXImageBox*>(target)) {
        // The picture has a single owner, so the target gets a copy; without one here, the target
        // keeps what it had.
        if (image_) copy->image_ = image_->copy();
        copy->rotation_ = rotation_;
        copy->scaleX_ = scaleX_;
        copy->scaleY_ = scaleY_;
    }
    KXUIEComponent::copyNode(target);
}

void KXImageBox::render(KXGraphics* graphics) {
    KXUIEComponent::render(graphics);
    if (!image_) return;
    const KXRect& clip = image_->getClip();
    graphics->pushTransform();
    // With a widget of 100 x 60 and a clip of 40 x 20, the origin moves to (50, 30) and the
    // picture starts at (-20, -10), so it turns and grows about its own middle.
    graphics->translate(static_cast<float>(getWidth() / 2), static_cast<float>(getHeigh() / 2));
    graphics->setRotate(rotation_);
    graphics->setScale(scaleX_, scaleY_);
    image_->render(graphics, -clip.width / 2, -clip.height / 2);
    graphics->popTransform();
}
