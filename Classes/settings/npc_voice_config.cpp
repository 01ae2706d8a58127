/*
 * Parses the NPC table once, when the single instance is made, and then answers lookups by picking
 * a random entry from the list kept for an NPC.
 */
#include "Classes/settings/npc_voice_config.h"

#include "kxtek/base/random.h"
#include "kxtek/base/strings.h"
#include "kxtek/files/xml_node.h"

NpcVoiceConfig* NpcVoiceConfig::getInstance() {
    static NpcVoiceConfig config;
    return &config;
}

void NpcVoiceConfig::rendConfigFile() {
    const auto root = XMLNode::parseFromFile("gamedata/npc.xml");
    if (!root) return;
    for (const XMLNode* const npc : *root) {
        int id = 0;
        std::vector<std::string> voices;
        for (const XMLNode* const value : *npc) {
            if (value->getName() == "name") id = value->getValueAsInt();
            // A later "voice" element of the same NPC replaces the list of an earlier one.
            if (value->getName() == "voice") voices = stringSplit(value->getValue(), ",");
        }
        // An NPC without a number or without lines gets no entry, so a list found in
        // getVoiceByNpcID() isn't empty.
        if (id != 0 && !voices.empty()) voices_[id] = std::move(voices);
    }
}

std::string NpcVoiceConfig::getVoiceByNpcID(int npcId) const {
    const auto found = voices_.find(npcId);
    if (found == voices_.end()) return {};
    return found->second[static_cast<std::size_t>(getRandomInt(0, static_cast<int>(found->second.size())))];
}
