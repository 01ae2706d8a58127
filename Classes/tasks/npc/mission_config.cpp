/*
 * Reads the task table into a map by id on the first call of getInstance, and answers lookups from
 * memory from then on.
 */
#include "Classes/tasks/npc/mission_config.h"

#include "kxtek/files/xml_node.h"

namespace {

MissionItem readMissionItem(const XMLNode& task) {
    MissionItem item;
    for (const XMLNode* const field : task) {
        // Tried with each name on each field, so the order in the file is free, and a missing
        // field leaves the member's default. Numbers are cast to the member's own width, so one
        // for an s8 has to stay within -128 to 127.
        const auto read = [field]<class Value>(const char* name, Value& value) {
            if (field->getName() != name) return;
            if constexpr (std::is_integral_v<Value>)
                value = static_cast<Value>(field->getValueAsInt());
            else
                value = field->getValue();
        };
        read("id", item.id);
        read("name", item.name);
        read("mission_type", item.missionType);
        read("mission_level", item.missionLevel);
        read("mission_serial", item.missionSerial);
        read("award_money", item.awardMoney);
        read("award_exp", item.awardExp);
        read("desc_before", item.descBefore);
        read("desc_runing", item.descRunning);
        read("desc_complate", item.descComplete);
        read("is_continue", item.isContinue);
    }
    return item;
}

}  // namespace

MissionConfig MissionConfig::rendConfigFile() {
    return MissionConfig(XMLNode::parseFromFile("gamedata/mission.xml").get());
}

const MissionConfig* MissionConfig::getInstance() {
    static const MissionConfig config = rendConfigFile();
    return &config;
}

MissionConfig::MissionConfig(const XMLNode* tasks) {
    if (!tasks) return;
    for (const XMLNode* const task : *tasks) {
        const MissionItem item = readMissionItem(*task);
        // Of two tasks with the same id the later one stays, and one without an id is kept under
        // 0.
        items_[item.id] = item;
    }
}

const MissionItem* MissionConfig::getMissionItem(int id) const {
    const auto found = items_.find(id);
    return found == items_.end() ? nullptr : &found->second;
}
