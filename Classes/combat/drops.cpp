/*
 * Shows on the map what two server messages tell of drops. One lists items that fall at a tile it
 * names; the other tells of a single item, for which landingPoint draws a tile near the hero, and
 * which also joins the world's TempBag. Both read an item whole and check the package before they
 * show it. In the first dungeon the second message moves the guide on as well, as long as
 * haveItems finds something on the map.
 */
#include "Classes/combat/drops.h"

#include <algorithm>

#include "Classes/combat/kx_drop_item_node.h"
#include "Classes/map/game_map.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/map_kinds.h"
#include "Classes/store/user_data.h"
#include "Classes/units/figures/frame_effect_node.h"
#include "Classes/units/hero/user.h"
#include "Classes/units/things/interact_metiral.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_gates.h"
#include "Classes/world/world_messages.h"
#include "Classes/world/world_tools.h"
#include "kxtek/base/random.h"

namespace {

constexpr int kDropGroup = 2;  // of the map: below the units
constexpr int kPurpleDrop = 4;
constexpr int kGoldenDrop = 5;
constexpr int kPlainDropSound = 123;
constexpr int kFineDropSound = 124;
constexpr int kLandingReach = 4;  // tiles
constexpr int kLandingRetries = 10;

KXDropItemNode* putDropOnMap(GameWorld& world, u32 icon, const std::string& name, u16 quality,
                             const engine::Point& at) {
    KXDropItemNode* const drop = KXDropItemNode::createDropItemWithCCSpriteToTempBag(
        "mini_icons/" + std::to_string(icon) + ".png", name, quality);
    drop->setPosition(at);
    world.getGameMap()->addSprite(drop, kDropGroup);
    return drop;
}

void addDropGlow(KXDropItemNode& drop, u16 quality) {
    if (quality != kPurpleDrop && quality != kGoldenDrop) return;
    FrameEffectNode* const glow = worldTools::uiEffect(quality == kPurpleDrop ? "drop_purple" : "drop_golden");
    glow->setPosition({0, -30});
    glow->setScale(-1);
    drop.addChild(glow, 11);
}

void playItemDrop(GameWorld& world, NetDataPackage& package) {
    u16 x = 0, y = 0, count = 0;
    readFields(&package, x, y, count);
    while (count-- > 0) {
        u32 icon = 0;
        ServerText name;
        // The third field has no use here but has to be read, since quality comes after it.
        u16 unused = 0, quality = 0;
        readFields(&package, icon, name, unused, quality);
        // Checked for each item: the drops before a broken record stay on the map, and a count
        // larger than the package ends here.
        if (package.failed()) return;
        KXDropItemNode* const drop = putDropOnMap(world, icon, name, quality, tileCentre(x, y));
        drop->playDropItemAction(tileCentre(x, y));
        addDropGlow(*drop, quality);
    }
}

/// A free tile near the hero, if a few draws find one.
engine::Point landingPoint(const GameWorld& world) {
    const engine::Point hero = world.getUser()->getPosition();
    for (int retries = 0;; ++retries) {
        const int x = tileOfPixel(hero.x) + getRandomInt(-kLandingReach, kLandingReach + 1);
        const int y = tileOfPixel(hero.y) + getRandomInt(-kLandingReach, kLandingReach + 1);
        // With retries at 10 the eleventh draw is taken even if it is blocked, so the loop ends
        // when the hero stands among walls.
        if (retries == kLandingRetries || !world.getGameMap()->isBlock(x, y)) return tileCorner(x, y);
    }
}

/// In the first dungeon a finger shows what is still to be opened, and after that the way out is shown.
void guideAfterDrop(GameWorld& world) {
    // One finger for each call: the first thing without one gets it, and the flag makes the next
    // call pass it over. The way out is shown once no thing is left without.
    for (const auto& unit : world.getAllSprite()) {
        auto* const thing = dynamic_cast<InteractMetiral*>(unit.get());
        if (!thing || thing->getIsShowShouZhi()) continue;
        thing->addChild(worldTools::uiEffect("shouzhi"), 1000);
        return thing->setIsShowShouZhi(true);
    }
    world.part<WorldGates>().showLeaveGates();
    store().guideArrowEnabled = true;
    world.getUser()->showGuide();
}

void playItemDropToTempBag(GameWorld& world, NetDataPackage& package) {
    u32 icon = 0;
    DropItem item;
    readFields(&package, icon, item.name, item.quality, item.dropId, item.count, item.itemId);
    item.special = package.popAnByte() != 0;
    if (package.failed()) return;
    const engine::Point at = landingPoint(world);
    // The lower 16 bits alone name the picture: 0x00020015 gives 0x15, so mini_icons/21.png.
    putDropOnMap(world, icon & 0xFFFF, item.name, item.quality, at)->playDropItemActionToTempBag(at);
    world.PlaySoundUIEffect(item.quality > 2 ? kFineDropSound : kPlainDropSound);
    // Moved from, so the uses of its name and quality stay above.
    world.part<TempBag>().items.push_back(std::move(item));
    if (store().mapInstance == map_instance::kFirstDungeon && world.haveItems()) guideAfterDrop(world);
}

const WorldMessages kDropMessages{
    {0x251D, playItemDrop},
    {0x43B0, playItemDropToTempBag},
};

}  // namespace

bool GameWorld::haveItems() const {
    // Looks at the units of the map, not at TempBag; with no such thing among them the answer is
    // false.
    return std::ranges::any_of(getAllSprite(), [](const auto& unit) {
        const auto* const thing = dynamic_cast<const InteractMetiral*>(unit.get());
        return thing && thing->getAniType() != InteractMetiral::kPlain &&
               thing->getAniType() != InteractMetiral::kStocked;
    });
}
