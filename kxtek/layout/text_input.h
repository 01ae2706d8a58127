#pragma once

#include "kxtek/graphics/color.h"
#include "kxtek/layout/component.h"

class SimpleTextInput;

/// One line that the player types.
class KXUITextInput : public KXUIEComponent {
  public:
    KXUITextInput();
    ~KXUITextInput() override;

    /// What was typed, also when the field shows asterisks.
    [[nodiscard]] virtual std::string getText() const;
    /// Null before the layout was read.
    [[nodiscard]] SimpleTextInput* getTextField() const { return textField_.get(); }
    /// Whether the field takes touches.
    void setEnable(bool enable, int priority = kTouchPriority, bool swallow = true) override;

    void onParseEdit(KXUIEdit& edit, const XMLNode& element) override;
    bool verifyNode(const engine::Node* node) const override;

    // Only kept: nothing in the game calls this.
    [[nodiscard]] bool isReadonly() const { return isReadonly_; }  // in the layout; the field takes text all the same

  private:
    engine::Ref<SimpleTextInput> textField_;
    bool isReadonly_ = false;
};
