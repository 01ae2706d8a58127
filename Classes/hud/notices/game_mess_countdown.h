#pragma once

#include <string>

#include "Classes/store/cool_down.h"
#include "VarskMobileCom/Ui/base_ui/component.h"

namespace engine {
class Label;
}

/// A timed message: a line with the time that is left, over a title. It leaves its parent when the time is up.
class GameMessCountdown : public UIComponent {
  public:
    static GameMessCountdown* node();  // in the pool, empty

    /// The time goes where the format says "{0%s}". While it counts, only format and time change; a title comes when
    /// there was none.
    void showCountdown(const std::string& format, float seconds, const std::string& title);
    [[nodiscard]] bool isAbout(const std::string& format, const std::string& title) const;

    void update(float dt) override;

  private:
    GameMessCountdown() = default;
    engine::Label* addLine(const std::string& text);

    engine::Label* countdown_ = nullptr;
    engine::Label* title_ = nullptr;
    std::string format_;
    CoolDown time_;
};
