#pragma once

#include "Classes/store/lasting.h"
#include "Classes/ui/kit/panel.h"
#include "Classes/ui/kit/timer.h"

/// Hears once how the countdown has ended: 0 the hero goes in, 1 he stays.
class CountDownListner {
  public:
    virtual void countDownFinished(int result) = 0;

  protected:
    ~CountDownListner() = default;
};

/// The leader has gone into a dungeon: who follows him goes after him in ten seconds. Touches beside it reach the game.
class EnterUnderCityCountDown : public Panel, public OneOfAKind<EnterUnderCityCountDown> {
  public:
    /// The open one, or a new one in the pool. The listener may be null, and outlives it.
    static EnterUnderCityCountDown* node(CountDownListner* listener, u32 dungeonId, u64 gateId);

    /// Off: he goes after him at once, for as long as he follows.
    [[nodiscard]] static bool isNeedShow() { return m_bNeedShow; }
    static void setNeedShow(bool on) { m_bNeedShow = on; }
    /// Who no longer follows stays, and is asked again at the next gate.
    static void endFollowing();

    bool init() override;
    void dismissed() override;  // he follows no longer

  private:
    enum Result { kEnters = 0, kStays = 1 };

    EnterUnderCityCountDown(CountDownListner* listener, u32 dungeonId, u64 gateId)
        : listener_(listener), dungeonId_(dungeonId), gateId_(gateId) {}
    void finishCountDown(Result result);

    inline static PerLogin<bool> m_bNeedShow = true;
    CountDownListner* const listener_;
    const u32 dungeonId_;
    const u64 gateId_;
    Timer watch_;
};
