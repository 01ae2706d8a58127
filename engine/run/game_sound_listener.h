#pragma once

namespace engine {

/// What widgets and the director's owner need of the sound system. The order of the operations is fixed.
class GameSoundListener {
  public:
    virtual ~GameSoundListener() = default;
    virtual void pauseBackgroundMusic() = 0;
    virtual void resumeBackgroundMusic() = 0;
    virtual void pauseAllEffects() = 0;
    virtual void resumeAllEffect() = 0;
    virtual void pauseAmbi() = 0;
    virtual void resumeAmbi() = 0;
    virtual void resumeAll() = 0;
    virtual void pauseAll() = 0;
    virtual void playUIEffect(int id, int flag) = 0;
    virtual void reloadSoundConfig() = 0;
};

}  // namespace engine
