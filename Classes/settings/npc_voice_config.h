#pragma once

#include <string>
#include <unordered_map>
#include <vector>

/// Which voice lines an NPC speaks: "gamedata/npc.xml", read on first use.
class NpcVoiceConfig {
  public:
    NpcVoiceConfig() { rendConfigFile(); }
    static NpcVoiceConfig* getInstance();

    /// One of the NPC's lines, any of them, for GameSoundSystem::playVoice; empty when he has none.
    [[nodiscard]] std::string getVoiceByNpcID(int npcId) const;

  private:
    void rendConfigFile();

    std::unordered_map<int, std::vector<std::string>> voices_;
};
