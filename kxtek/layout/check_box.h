#pragma once

#include <memory>

#include "kxtek/layout/label.h"

class UIBaseImage;

/// A label with a picture for each of two states. A touch changes the state as it begins.
class KXCheckBox : public KXUILabel {
  public:
    KXCheckBox();
    ~KXCheckBox() override;

    [[nodiscard]] virtual bool getIsChecked() const { return isChecked_; }
    virtual void setChecked(bool checked) { isChecked_ = checked; }

    void onParseEdit(KXUIEdit& edit, const XMLNode& element) override;
    void onTouchBegan(const UETouchEvent* event) override;
    void render(KXGraphics* graphics) override;

    // Only kept: nothing in the game calls this.
    virtual void copyTo(engine::Node* /*target*/) const {}  // there is nothing to copy

  private:
    std::unique_ptr<UIBaseImage> checkedImage_;
    std::unique_ptr<UIBaseImage> uncheckedImage_;
    KXImgAnchor imageAnchor_ = L_C;
    int imageOffsetX_ = 6;
    int imageOffsetY_ = 0;
    bool isChecked_ = false;
};
