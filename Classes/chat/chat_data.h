#pragma once

#include <string>

#include "kxtek/base/int_types.h"

/// The chat model: every message of every channel.
class ChatData {
  public:
    [[nodiscard]] static ChatData* getInstance() { return instance_; }

    /// Keeps a private message that the player has sent, and tells the listeners.
    virtual void addSendSecreteMessage(int ownRoleId, const std::string& targetName, const std::string& text,
                                       u8 profession, u8 nation) = 0;
    /// For a new game.
    virtual void removeAllMessage() = 0;
    /// None of the voice messages that wait is played any more.
    virtual void cleanVoicePlayList() = 0;
    /// Forgets the voice messages of the map that the hero leaves.
    virtual void cleanMapVoice() = 0;

  protected:
    ~ChatData() = default;
    inline static ChatData* instance_ = nullptr;
};
