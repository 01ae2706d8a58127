#pragma once

#include <vector>

#include "Classes/net/records/tasks/mission_detail_com.h"

/// The reward items of a task as they stand in its slots, and which of them the player has chosen.
class RewardChoice {
  public:
    static constexpr std::size_t kSlots = 5;
    struct Slot {
        MissionRewardProp item;
        bool choosable = false;
        bool chosen = false;
    };

    /// Fixed items come first, but give up their slots while the choice is `open`. What was chosen stays so when the
    /// same task offers the same again. The limit never exceeds what there is to choose.
    void offer(u32 taskId, const std::vector<MissionRewardProp>& fixed, const std::vector<MissionRewardProp>& optional,
               int limit, bool open);
    /// Chooses a slot or gives it up. Nothing beyond the limit.
    void selectItem(std::size_t slot);

    [[nodiscard]] const std::vector<Slot>& slots() const { return slots_; }
    [[nodiscard]] int limit() const { return chooseLimit_; }
    [[nodiscard]] int chosenCount() const;
    [[nodiscard]] int remaining() const { return chooseLimit_ - chosenCount(); }
    [[nodiscard]] std::vector<u64> chosenIds() const;  // in the order of the slots

  private:
    u32 taskId_ = 0;
    int chooseLimit_ = 0;
    std::vector<Slot> slots_;
};
