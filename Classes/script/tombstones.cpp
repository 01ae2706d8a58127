// The tombstones that the server puts on the map, each with the time until it goes.
#include <map>

#include "Classes/map/game_map.h"
#include "Classes/map/map_marks.h"
#include "Classes/store/cool_down.h"
#include "Classes/ui/kit/widget.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_hooks.h"
#include "Classes/world/world_messages.h"
#include "Classes/world/world_tools.h"
#include "engine/nodes/label.h"
#include "kxtek/base/saturate.h"
#include "kxtek/net/net_data_package.h"
#include "kxtek/ui/node.h"

namespace {

// An entry begins without a node, which tells onTombstones to put up a mark. The -1 equals no
// count that is shown, so the first countDown always writes the clock.
struct Tombstone {
    engine::Ref<KXNode> node;
    CoolDown time;
    int secondsShown = -1;
};
using Tombstones = std::map<u32, Tombstone>;  // by id

// The label is found again by its tag, so each stone gets one clock, made when it is first needed.
engine::Label& clockOf(KXNode& stone) {
    constexpr int kClockTag = 123;
    if (auto* const clock = dynamic_cast<engine::Label*>(stone.getChildByTag(kClockTag))) return *clock;
    engine::Label* const clock = engine::Label::create("", "Helvetica-Bold", 16);
    clock->setScaleY(-1);
    clock->setPosition({0, -160});
    stone.addChild(clock, 1, kClockTag);
    return *clock;
}

/// False when its time is over.
bool countDown(Tombstone& stone) {
    if (stone.time.secondsLeft() <= 0) return false;
    const int seconds = saturated<int>(stone.time.secondsLeft());
    // The text is set only when the whole second has changed, not at every update.
    if (seconds != stone.secondsShown) clockOf(*stone.node).setString(fullClockText(seconds));
    stone.secondsShown = seconds;
    return true;
}

void updateDeadAnimtion(GameWorld& world, float) {
    Tombstones& stones = world.part<Tombstones>();
    for (auto entry = stones.begin(); entry != stones.end();) {
        if (countDown(entry->second)) {
            ++entry;
        } else {
            // The mark has to leave the map before erase drops the entry that leads to it.
            entry->second.node->removeFromParent();
            entry = stones.erase(entry);
        }
    }
}

void onTombstones(GameWorld& world, NetDataPackage& package) {
    for (u16 count = package.popU16(); count > 0; --count) {
        const u32 id = package.popU32();
        // x is read in a statement of its own, because C++ doesn't fix the order in which
        // arguments are evaluated.
        const u16 x = package.popU16();
        const KXPoint place = tileCentre(x, package.popU16());
        const u16 seconds = package.popU16();
        // A package that ends too early stops here, before its broken values are used; the stones
        // read before it stay.
        if (package.failed()) return;
        // A known id keeps its node: sent twice, it is one stone at the second place with the
        // second time.
        Tombstone& stone = world.part<Tombstones>()[id];
        if (!stone.node) stone.node = addMark(*world.getGameMap(), place, worldTools::uiEffect("mubei"));
        moveMark(*stone.node, place);
        stone.time = CoolDown::told(seconds);
    }
}

const WorldMessages kTombstoneMessages{{0x43A3, onTombstones}};
const HookFilling kTombstoneHook{worldHooks::updateDeadAnimtion, updateDeadAnimtion};

}  // namespace
