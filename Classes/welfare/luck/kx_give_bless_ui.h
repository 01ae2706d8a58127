#pragma once

#include <utility>

#include "Classes/net/records/server_text.h"
#include "Classes/store/cool_down.h"
#include "Classes/ui/kit/panel.h"
#include "Classes/ui/kit/timer.h"

/// Whom the player may bless, and for how long.
struct BlessingOffer {
    std::pair<u32, u32> ids;  // they go back to the server with the answer
    ServerText sentence;
    CoolDown patience = CoolDown::told(20);
};

/// Asks, above the chat strip, whether the player blesses another. When the offer's time has run out, shown or not, he
/// has given up; so he has when the prompt goes otherwise, as the server waits for an answer.
class KXGiveBlessUI : public Panel, public OneOfAKind<KXGiveBlessUI> {
  public:
    static KXGiveBlessUI* create() { return initPanel(new KXGiveBlessUI); }

    bool init() override;
    void onExit() override;
    void updateUI(const BlessingOffer& offer);
    [[nodiscard]] const BlessingOffer& offer() const { return offer_; }

  private:
    KXGiveBlessUI() = default;
    void standAboveChat() const;
    void bless();
    void giveupBless();

    BlessingOffer offer_;
    bool answered_ = false;
    Timer patience_;
};
