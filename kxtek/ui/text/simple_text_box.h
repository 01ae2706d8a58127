#pragma once

#include "kxtek/ui/base_component.h"
#include "kxtek/ui/text/text_holder.h"

/// A box of rich text, wrapped at its width, that a finger drags up and down.
class SimpleTextBox : public UIBaseComponent, public TextHolder {
  public:
    SimpleTextBox(int width, int height);
    static SimpleTextBox* node(int width, int height);  // in the pool

    void setSize(u16 width, u16 height) override;

    /// A touch began on a character; the attribute holds its link. Both arguments live as long as the call.
    virtual void onTextClicked(const UETouchEvent* /*event*/, const TextLayerClickInfo* /*info*/) {}

    void onTouchBegan(const UETouchEvent* event) override;
    void onTouchMoved(const UETouchEvent* event) override;
    void onTouchEnded(const UETouchEvent* event) override;
    void onTouchCancelled(const UETouchEvent* event) override;
    void render(KXGraphics* graphics) override;

    // Only kept: nothing in the game calls these.
    [[nodiscard]] virtual float getTextLayerWidth() { return layer_.getWidth(); }
    [[nodiscard]] virtual float getTextLayerHeigh() { return layer_.getHeight(); }

    // Scrolls this point of the text to the top left of the box, as far as the text goes. Each returns where the text
    // begins then, seen from the box: 0 or less. Sideways nothing scrolls.
    virtual float setViewPosX(float /*x*/) { return 0; }
    virtual float setViewPosY(float y);

  private:
    float viewOffset_ = 0;  // from the top of the box to that of the text
    float offsetAtTouch_ = 0;
    float touchStart_ = 0;
    bool touching_ = false;
};
