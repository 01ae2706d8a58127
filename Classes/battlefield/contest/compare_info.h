#pragma once

#include <vector>

#include "Classes/net/records/player_name.h"
#include "Classes/net/records/social/kx_player_info_response.h"

struct CompareAwardItem {
    void read(NetDataPackage* package);

    u32 itemUid = 0;
    u32 count = 0;
    u16 iconId = 0;
};

struct ComparePlayerInfo {
    void read(NetDataPackage* package);
    [[nodiscard]] bool isAhead() const { return outcome == 0; }  // in the end: he is first

    u8 outcome = 0;
    u32 roleId = 0;  // 0: a robot
    PlayerName name;
    // One for each kind of contest.
    u16 value0 = 0;
    u32 value1 = 0;
    u16 value2 = 0;
    engine::Ref<KXPlayerInfoResponse> info;  // his looks; not null after read
};

/// How a contest between two players stands.
struct CompareInfo {
    enum State : u8 { kRunning = 0, kTimeIsOver = 1 };  // any other: ended before its time

    void read(NetDataPackage* package);

    u8 state = kRunning;
    u64 compareId = 0;
    u8 kind = 0;  // which value is compared
    ComparePlayerInfo player1;
    ComparePlayerInfo player2;
    std::vector<CompareAwardItem> firstAwards;
    std::vector<CompareAwardItem> secondAwards;

  private:
    void readRobotLooks(NetDataPackage* package);
};
