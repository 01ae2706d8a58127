#pragma once

#include <string>
#include <vector>

#include "kxtek/base/int_types.h"

namespace engine {
class Node;
}
class GameWorld;
class Player;

struct OpenShopData {
    u32 roleId = 0;
    std::string name;
};

/// The stalls whose boards lay under the finger, for the panel that lists them: `world.part<StallsInReach>()`.
struct StallsInReach {
    std::vector<OpenShopData> stalls;
};

/// The board with a stall's name, above its owner in place of his guild's name.
namespace stallBoard {

constexpr int kNoBoardStyle = 2;

void show(GameWorld& world, Player& owner, const std::string& name, int style);  // in place of one that he has
void rename(Player& owner, const std::string& name);
void remove(Player& owner);
/// The player has pressed it: opens the stall, or the list of those whose boards overlap there.
void open(GameWorld& world, const engine::Node& board);
inline constexpr u16 kOthersStall = 0x1F1B;  // the answer for another's, which doesn't say whose
/// Asks the server for somebody's stall, or for the hero's own. The player waits for another's.
void askForStall(u32 ownerId);
/// The same behind a panel that shows the stall. Once that has closed, the answer is of no use.
void refreshStall(u32 ownerId);
/// Whether the stall that has come answers a refresh, and nobody has asked for one since. It is told once.
[[nodiscard]] bool takeRefresh();

}  // namespace stallBoard
