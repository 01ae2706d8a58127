#pragma once

#include "Classes/ui/kit/panel.h"
#include "Classes/world/tower_flags.h"

namespace engine {
class DigitLabel;
}

/// Plays a skip over floors: the number counts up, and what each floor yields shows and flies off as orbs. It closes by
/// itself, and then lets JumpUI go on.
class JumpToNext : public Panel, public JumpToNextFlags {
  public:
    static JumpToNext* node(int firstSkipped, int reached) { return initPanel(new JumpToNext(firstSkipped, reached)); }
    bool init() override;
    void setClosedEvent() override;

  private:
    JumpToNext(int firstSkipped, int reached) : currentFloor_(firstSkipped), targetFloor_(reached) {}
    void after(float seconds, std::function<void()> step);
    void showText() const;
    void beginFloor();
    void endFloor();
    void updateIcon(std::size_t slot);
    void clearDiaoluo();  // empties the slots
    void addStarEffect(const engine::Point& at);
    void addVanishEffect(const engine::Point& from);
    [[nodiscard]] engine::Point placeOf(Widget slot);

    int currentFloor_;
    const int targetFloor_;
    engine::DigitLabel* floorLabel_ = nullptr;  // in the layout
};
