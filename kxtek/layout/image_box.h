#pragma once

#include <memory>

#include "kxtek/layout/component.h"

class UIBaseImage;

/// One picture about the middle of the widget, turned and scaled.
class KXImageBox : public KXUIEComponent {
  public:
    KXImageBox();
    ~KXImageBox() override;

    void setImage(std::unique_ptr<UIBaseImage> image);  // null for none

    void onParseEdit(KXUIEdit& edit, const XMLNode& element) override;
    void copyNode(engine::Node* target) const override;
    void render(KXGraphics* graphics) override;

    // Only kept: nothing in the game calls this.
    /// As the layout names it; empty without a picture.
    [[nodiscard]] std::string getImagePath() const;

  private:
    std::unique_ptr<UIBaseImage> image_;
    float rotation_ = 0;  // degrees
    float scaleX_ = 0;
    float scaleY_ = 0;
};
