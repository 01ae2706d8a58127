#pragma once

#include <map>
#include <vector>

#include "Classes/battlefield/hanging_part.h"
#include "Classes/net/records/player_name.h"
#include "Classes/ui/kit/timer.h"

namespace engine {
class DigitLabel;
}
class KXBlinkSkill;
class Monster;
struct Hatred;

/// The hatred of the big world and the monsters that it summons, on the HUD. It also hangs the battlefield's clock on
/// the way out, and hears the battle's notices and its end. It places itself.
class BigWorldHatredUI : public HangingPart, public OneOfAKind<BigWorldHatredUI> {
  public:
    /// The one there is, or a new one in the pool; null without its layout.
    static BigWorldHatredUI* node();
    [[nodiscard]] static BigWorldHatredUI* getinstace() { return getInstance(); }

    bool init() override;
    void onExit() override;

    [[nodiscard]] engine::Size getSize() const { return ui["ddd"].size(); }
    /// Above a monster of a kind that somebody has won.
    void showWinner(Monster& monster) const;

  private:
    void place();
    void onHatred(NetDataPackage* package);
    void setLableText(const Hatred& hatred) const;
    void onCrowd(NetDataPackage* package) const;
    void onWinner(NetDataPackage* package);
    void onBattleEndsSoon(NetDataPackage* package);
    void onBattleSettled(NetDataPackage* package);

    // The slots.
    void showSlot(std::size_t slot, const std::vector<u8>& prevSlotStates);
    [[nodiscard]] Widget slotCanvas(std::size_t slot, const char* suffix = "") const;
    void playSlotEffect(std::size_t slot, const char* effect, KXBlinkSkill* player, int tag = kNoTag) const;
    void addCircleEffect(std::size_t slot) const;
    void updateCircle(engine::Node*, void* slot);

    // The bar and the clock.
    void updateHatred(int percent);
    void updateProgressThread();  // one step of its glide
    void startClock(s32 seconds);
    void hangClock();
    void setCloseTimeText();
    void removeClock();

    std::vector<u8> slotStates_;
    std::map<u32, PlayerName> winnerNames_;  // by the monster's template
    float shownPercent_ = 0;
    float targetPercent_ = 0;
    s64 closesAt_ = 0;  // seconds of the steady clock
    engine::Ref<engine::DigitLabel> closeTimeLabel_;
    engine::Ref<engine::Node> closeIcon_;
    Timer glide_, clock_, refresh_;
};
