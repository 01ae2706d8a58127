#pragma once

#include <cstdint>
#include <string>

#include "Classes/store/cool_down.h"
#include "Classes/store/hook.h"
#include "engine/base/geometry.h"
#include "engine/base/object.h"

namespace engine {
class DigitLabel;
class Label;
class Node;
}  // namespace engine
class GameWorld;

/// LingLongCountDown, in the pool.
inline constinit Hook<engine::Node*(int seconds, int floor)> makeTowerCountDown;
constexpr int kTowerCountDownZ = 100;  // in the HUD

/// The countdowns that the server starts in dungeons, and their lines on the screen: `world.part<WorldCountdowns>()`.
/// That of the next floor's gate is kept by WorldGates. Time counts on while the application sleeps.
class WorldCountdowns : public engine::Object {
  public:
    explicit WorldCountdowns(GameWorld& world);
    ~WorldCountdowns() override;

    // The two countdowns of a dungeon, in seconds; below 0 stops one. The HUD's way out shows the first, and the second
    // when that is over. Their last 30 seconds warn.
    void startDungeonLimit(float seconds);     // 0x439B
    void startDungeonLeftTime(float seconds);  // 0x43C8
    /// On: neither shows its digits.
    void setTowerLost(bool lost) { towerLost_ = lost; }

    /// Until the dungeon's door opens. A line that is there takes the new time and keeps its kind, 1 to 4 or another.
    void startDoorOpen(int seconds, int doorKind);
    void stopDoorOpen();

    /// The tower's own countdown for this floor comes in a moment.
    void beginLingLongCountDown(int floor);

    void updateLeftTime(float dt);  // the world calls it each second

  private:
    struct Countdown {
        void start(float seconds);
        /// Takes off the whole seconds since the last time. False, and stopped, when none are left.
        bool tick();
        [[nodiscard]] bool runs() const { return left >= 0; }

        float left = -1;
        std::int64_t stamp = 0;  // seconds of the steady clock
    };

    static void checkPresence(float dt);
    bool tickDungeon();
    void placeIcon();
    void addDigits();
    void showWarning();
    void tickNextTeleport();
    void showGateLines(const std::string& time);
    engine::Label* addLine(const std::string& text, std::uint32_t colour, const engine::Point& place);
    void UpData_DoorOpenTime(float dt);
    void showTowerCountDown(float dt);

    GameWorld& world_;
    Countdown dungeonLimitLeftTime_;
    Countdown dungeonLeftTime_;
    CoolDown doorOpenTime_;
    int doorKind_ = 0;
    int lingLongFloor_ = 0;
    float lingLongDelay_ = 0;
    int lastWarnNumber_ = 0;
    bool towerLost_ = false;

    // On the HUD's way out.
    engine::Ref<engine::DigitLabel> leftTimeAtlas_;
    engine::Ref<engine::Node> leftTimeIcon_;

    engine::Ref<engine::Label> warnLabel_;
    engine::Ref<engine::Label> warnNumLabel_;
    engine::Ref<engine::Label> nextTeleportTimeLabel_;
    engine::Ref<engine::Label> gateHint_;
    engine::Ref<engine::Label> doorOpenLabel_;
};
