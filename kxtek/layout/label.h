#pragma once

#include <type_traits>

#include "kxtek/graphics/codes.h"
#include "kxtek/graphics/color.h"
#include "kxtek/layout/component.h"

namespace engine {
class Label;
struct TextStyle;
}  // namespace engine

/// How labels write: in one colour, with an outline of another. A transparent outline is none.
[[nodiscard]] engine::TextStyle twoColourText(const std::string& font, int size, const Color& text,
                                              const Color& outline);

/// One text with an outline, for reading only. It can count down a time.
class KXUILabel : public KXUIEComponent {
  public:
    KXUILabel();
    ~KXUILabel() override;

    virtual void setText(const std::string& text);
    [[nodiscard]] virtual std::string getText() const;
    virtual void setTextColor(const Color& color);  // its alpha doesn't count
    virtual void setTextAnchor(KXImgAnchor anchor);
    /// Null before the layout was read.
    [[nodiscard]] virtual engine::Label* getLabel() const { return label_.get(); }

    void onParseEdit(KXUIEdit& edit, const XMLNode& element) override;
    bool verifyNode(const engine::Node* node) const override;
    void draw() override;

    // Only kept: nothing in the game calls these.
    /// Underlines the text as if it stood in the middle.
    virtual void setUnderLine(const Color& color);

    // The countdown rewrites the text each second: above 30 s whole minutes with the long suffix, then seconds with the
    // short one.
    void setCountdownTime(int seconds) { countdownTime_ = seconds; }
    void setCountdownTxt(const std::string& prefix, const std::string& longSuffix, const std::string& shortSuffix);

    /// When the complete function is called: at 30 s or less, once; after the last second.
    void setNeedCallBack(bool callAt30, bool callAtEnd);
    /// `label->setCompleteFunc(this, &Panel::onTimeOver)`: called with this widget. The target isn't held and outlives
    /// the countdown.
    template <class T>
    void setCompleteFunc(T* target, void (std::type_identity_t<T>::*function)(engine::Node*)) {
        completeTarget_ = target;
        completeFunc_ = static_cast<CompleteFunc>(function);
    }
    /// Begins; the first step comes after a second.
    void setCountdown();
    void Countdown(float dt);  // one step

  private:
    using CompleteFunc = void (engine::Object::*)(engine::Node*);
    void complete();
    void placeUnderLine();

    engine::Ref<engine::Label> label_;
    Color underLineColor_;
    KXPoint underLineStart_;
    KXPoint underLineEnd_;
    std::string countdownPrefix_;
    std::string countdownLongSuffix_;
    std::string countdownShortSuffix_;
    engine::Object* completeTarget_ = nullptr;
    CompleteFunc completeFunc_ = nullptr;
    int countdownTime_ = 0;
    bool underLine_ = false;
    bool callBackAt30_ = false;
    bool callBackAtEnd_ = false;
};
