#pragma once

#include "VarskMobileCom/Ui/base_ui/image_button.h"

class KXTextShow;

/// A picture button that can have a caption. Only kept: nothing in the game uses it.
class UITextButton : public ImageButton {
  public:
    // In the pool; null when there is no such picture.
    static UITextButton* buttonWithSpriteFrameName(const std::string& frame);
    static UITextButton* buttonWithFile(const std::string& path);
    ~UITextButton() override;

    /// One text in place of the former, wrapped to the button; empty for none. The colour is 0xRRGGBB.
    void setText(const std::string& text, int colour);

  private:
    UITextButton() = default;
    static UITextButton* around(engine::Node* picture);

    engine::Ref<KXTextShow> textNode_;
};
