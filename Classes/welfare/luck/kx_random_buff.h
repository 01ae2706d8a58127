#pragma once

#include <optional>

#include "Classes/ui/kit/panel.h"
#include "Classes/ui/kit/timer.h"
#include "Classes/welfare/luck/reel.h"

/// The slot machine that shows the buff which the server has drawn, and which the store holds: one reel for its kind,
/// one for its time. The player claims it, or pays for another time.
class KXRandomBuff : public Panel, public OneOfAKind<KXRandomBuff>, public ActionListener {
  public:
    /// The open one as it is, or a new one in the pool; null without its layout. With `alreadyDrawn` it opens on the
    /// result.
    static KXRandomBuff* createRandomBuff(bool alreadyDrawn);

    bool init() override;
    /// Begins anew with what the store holds, and waits for the player to start.
    void showOffer();
    void itemAction(UIComponent* source, ActionEvent* event) override;

  private:
    explicit KXRandomBuff(bool alreadyDrawn) : alreadyDrawn_(alreadyDrawn) {}
    void initGundong();
    void revealTypeReel();
    void revealTimeReel();
    void startRandomAction();
    void randomTick();
    void spinTimeReel();
    void randomTimeTick();
    void showResult();
    void hideResult() const;
    void showCost() const;
    void enableChoice(bool enabled) const;
    void claim();
    void onClaimed();
    void change();
    void onChanged(NetDataPackage* package);

    const bool alreadyDrawn_;
    // Both are there once the layout is.
    std::optional<Reel> typeReel_;
    std::optional<Reel> timeReel_;
    Timer spin_;
};
