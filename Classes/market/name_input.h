#pragma once

#include <functional>
#include <string>

#include "Classes/ui/kit/widget.h"
#include "kxtek/ui/text/ime_listener.h"

/// A text input with a limit, that calls when it gives up the keyboard.
class NameInput final : private IMEListener {
  public:
    NameInput(Widget input, u16 mostCharacters, std::function<void()> onDone = {});
    ~NameInput();
    [[nodiscard]] std::string text() const { return Widget(input_.get()).text(); }

  private:
    bool attachWithIME(UIBaseComponent*) override { return true; }
    bool detachWithIME(UIBaseComponent*) override;

    const engine::Ref<engine::Node> input_;
    const std::function<void()> onDone_;
};
