/*
 * Gathers the message handlers of the features into one table by code and passes each package to
 * the entry for its code. Static WorldMessages objects fill the table through their constructor,
 * and dispatch only reads it.
 */
#include "Classes/world/world_messages.h"

#include <unordered_map>

#include "Classes/net/result_means.h"
#include "Classes/store/running.h"
#include "Classes/store/user_data.h"
#include "kxtek/net/net_data_package.h"

namespace {

struct MessageTable {
    std::unordered_map<u16, WorldMessages::Entry> byCode;
    std::vector<u16> contested;
};

// A local static is built at its first use, so objects in other source files can register whatever
// the order of static initialisation.
MessageTable& messageTable() {
    static MessageTable table;
    return table;
}

}  // namespace

WorldMessages::WorldMessages(std::initializer_list<Entry> entries) {
    MessageTable& table = messageTable();
    for (const Entry& entry : entries)
        if (!table.byCode.emplace(entry.code, entry).second) table.contested.push_back(entry.code);
}

void WorldMessages::toBackLog(GameWorld&, NetDataPackage& package) { store().setBackLogData(&package); }

bool WorldMessages::dispatch(GameWorld& world, NetDataPackage& package) {
    const auto& byCode = messageTable().byCode;
    const auto found = byCode.find(package.getType());
    if (found == byCode.end()) return false;
    const Entry& entry = found->second;
    // A refusal counts as handled even without a refusal handler, and its body reaches neither of
    // the other two.
    if (isRefusal(package)) {
        if (entry.onRefused) entry.onRefused(world, package.getResult());
        return true;
    }
    if (entry.judgingHandler) return entry.judgingHandler(world, package);
    if (entry.handler) entry.handler(world, package);
    return true;
}

bool WorldMessages::knows(u16 code) { return messageTable().byCode.contains(code); }

const std::vector<u16>& WorldMessages::contestedCodes() { return messageTable().contested; }
