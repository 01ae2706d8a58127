#pragma once

#include <map>
#include <string>

#include "kxtek/base/int_types.h"

class XMLNode;

struct MissionItem {
    s32 id = 0;
    std::string name;
    s8 missionType = 0;
    s16 missionLevel = 0;
    s8 missionSerial = 0;
    s32 awardMoney = 0;
    s32 awardExp = 0;
    // What its NPC says before it is taken, while it runs, and when it can be handed in.
    std::string descBefore;
    std::string descRunning;
    std::string descComplete;
    s8 isContinue = 0;
};

/// What the game knows of tasks by itself: an NPC says it while the server's detail is on its way.
class MissionConfig {
  public:
    /// That of "gamedata/mission.xml", which is read once. Empty without the file.
    static const MissionConfig* getInstance();
    explicit MissionConfig(const XMLNode* tasks);

    [[nodiscard]] const MissionItem* getMissionItem(int id) const;  // null for a task that isn't listed

  private:
    static MissionConfig rendConfigFile();

    std::map<s32, MissionItem> items_;
};
