#pragma once

#include "Classes/net/records/server_text.h"
#include "Classes/ui/kit/panel.h"
#include "Classes/ui/kit/timer.h"

/// Asks, above the chat strip, whether the player blesses another. After 20 seconds, shown or not, he has given up; so
/// he has when the prompt goes otherwise, as the server waits for an answer.
class KXGiveBlessUI : public Panel, public OneOfAKind<KXGiveBlessUI> {
  public:
    static KXGiveBlessUI* create() { return initPanel(new KXGiveBlessUI); }

    bool init() override;
    void onExit() override;
    /// The two values go back to the server with the answer.
    void updateUI(u32 first, u32 second, const ServerText& sentence);

  private:
    KXGiveBlessUI() = default;
    void standAboveChat() const;
    void bless();
    void giveupBless();

    u32 firstValue_ = 0;
    u32 secondValue_ = 0;
    bool answered_ = false;
    Timer patience_;
};
