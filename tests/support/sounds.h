#pragma once

#include <vector>

#include "engine/run/director.h"

/// Stands in for the sound system and keeps the numbers of the UI sounds that were asked for.
class HeardSounds : public engine::GameSoundListener {
  public:
    HeardSounds() { engine::Director::get().setSoundListener(this); }
    ~HeardSounds() override { engine::Director::get().setSoundListener(nullptr); }

    std::vector<int> ids;
    /// What came since the last call.
    std::vector<int> take() { return std::exchange(ids, {}); }

    void playUIEffect(int id, int) override { ids.push_back(id); }
    void pauseBackgroundMusic() override {}
    void resumeBackgroundMusic() override {}
    void pauseAllEffects() override {}
    void resumeAllEffect() override {}
    void pauseAmbi() override {}
    void resumeAmbi() override {}
    void resumeAll() override {}
    void pauseAll() override {}
    void reloadSoundConfig() override {}
};
