#pragma once

#include "engine/nodes/colored.h"

class KXUIEComponent;
struct UETouchEvent;

enum class WidgetTouch { Began, Moved, Ended };
/// Tells the layout front end that made the widget, for those who listen to its surface.
void reportTouch(KXUIEComponent* widget, WidgetTouch touch, const UETouchEvent* event);

/// Opacity as fades set it (0 to 255) and as components keep it (0 to 1).
[[nodiscard]] std::uint8_t opacityOfAlpha(float alpha);

/// A widget of layouts that actions can fade. It has no colour of its own.
template <class Widget>
class Fading : public Widget, public engine::Colored {
  public:
    using Widget::Widget;
    void setColor(const engine::Color3&) override {}
    [[nodiscard]] const engine::Color3& getColor() const override {
        static constexpr engine::Color3 kBlack{0, 0, 0};
        return kBlack;
    }
    [[nodiscard]] std::uint8_t getOpacity() const override { return opacityOfAlpha(this->getAlpha()); }
    void setOpacity(std::uint8_t opacity) override {
        this->setAlpha(static_cast<float>(opacity) / 255);
        this->setEnableTransForm(true);
    }
    void setOpacityModifyRGB(bool) override {}
    [[nodiscard]] bool isOpacityModifyRGB() const override { return false; }

  protected:
    /// For widgets that give a touch up when it leaves them.
    void reportMove(const UETouchEvent* event) {
        const auto touch = this->touchAtRest(*event);
        if (!this->includeBounds(touch.x, touch.y)) this->cancelTouch();
        reportTouch(this, WidgetTouch::Moved, event);
    }
};
