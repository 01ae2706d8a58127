#pragma once

#include "kxtek/layout/component.h"
#include "kxtek/ui/text/text_attribute.h"

class SimpleTextBox;

/// A text that wraps and scrolls, 3 units inside the widget.
class KXUITextBox : public KXUIEComponent {
  public:
    KXUITextBox();
    ~KXUITextBox() override;

    virtual void setText(const std::string& text);
    [[nodiscard]] virtual std::string getText() const;  // without its colours and the like

    void onParseEdit(KXUIEdit& edit, const XMLNode& element) override;
    bool verifyNode(const engine::Node* node) const override;

    // Only kept: nothing in the game calls this.
    /// Null before the layout was read.
    [[nodiscard]] virtual SimpleTextBox* getTextBox() const { return textBox_.get(); }

  private:
    engine::Ref<SimpleTextBox> textBox_;
    TextAttribute attribute_;
};
