#pragma once

#include <functional>
#include <map>
#include <string>

#include "Classes/ui/kit/timer.h"
#include "Classes/ui/kit/widget.h"
#include "kxtek/layout/button.h"

inline constexpr TextId kNoPartnerNamed{6, 20};

/// Buttons that record while they are held. Lifting the finger sends; lifting it above or below the button cancels, and
/// so does a touch that is taken away. It is a member of the panel whose buttons they are.
class HoldToTalk final : private ButtonEditListener {
  public:
    HoldToTalk() = default;
    ~HoldToTalk();
    HoldToTalk(const HoldToTalk&) = delete;
    HoldToTalk& operator=(const HoldToTalk&) = delete;

    /// `channel` is asked at each press, for an index. What is no button is ignored.
    void attach(Widget button, std::function<int()> channel);
    /// Only a recording that one of these buttons has begun.
    void cancel();

  private:
    struct Button {
        engine::Ref<KXUIButton> node;
        std::function<int()> channel;
    };

    void buttonBeginInside(const std::string& name, const UETouchEvent*) override;
    void buttonBeginOutside(const std::string& name, const UETouchEvent*) override;
    void buttonEndOutside(const std::string& name, const UETouchEvent*) override;
    bool begin(int channel);
    void send();
    bool letGo();

    std::map<std::string, Button> buttons_;
    std::string held_;  // the one that records
    Timer watch_;
};
