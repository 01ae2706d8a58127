/*
 * Ties a text input to a callback by listening to its inner field from construction to
 * destruction. A node of another kind is tolerated: it gets no limit and no callback.
 */
#include "Classes/market/name_input.h"

#include "kxtek/layout/text_input.h"
#include "kxtek/ui/text/simple_text_input.h"

namespace {

SimpleTextInput* fieldOf(engine::Node* input) {
    auto* const widget = dynamic_cast<KXUITextInput*>(input);
    return widget ? widget->getTextField() : nullptr;
}

}  // namespace

NameInput::NameInput(Widget input, u16 mostCharacters, std::function<void()> onDone)
    : input_(input.node()), onDone_(std::move(onDone)) {
    SimpleTextInput* const field = fieldOf(input_.get());
    if (!field) return;
    field->setMaxCharCount(mostCharacters);
    field->addIMEListener(this);
}

NameInput::~NameInput() {
    // The field may outlive this object and would otherwise go on calling a listener that is gone.
    if (SimpleTextInput* const field = fieldOf(input_.get())) field->removeIMEListener(this);
}

bool NameInput::detachWithIME(UIBaseComponent*) {
    if (onDone_) onDone_();
    return true;
}
