// What the hero does with the unit that he aims at: talk, gather, open a player's menu, or attack.
#include <algorithm>

#include "Classes/app/game_scene.h"
#include "Classes/combat/combat_hooks.h"
#include "Classes/combat/get_item_lock.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/social/social_codes.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/entity_id.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/store/map_kinds.h"
#include "Classes/store/skill_fast.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/requests.h"
#include "Classes/ui/message/kx_top_message.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/units/actors/npc.h"
#include "Classes/units/hero/follow_target.h"
#include "Classes/units/hero/user.h"
#include "Classes/units/things/interact_metiral.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_messages.h"
#include "Classes/world/world_texts.h"
#include "Classes/world/world_tools.h"
#include "Classes/world/world_touches.h"

namespace {

constexpr TextId kFriendlyRobot{6, 242};
constexpr TextId kFirstOfItsKind{4, 1002};
constexpr TextId kGatheredItem{4, 1003};

constexpr float kInteractReach = 3 * kTileSize;
constexpr float kPlayerMenuReach = 20 * kTileSize;
constexpr engine::Size kAttackSearchArea{1136, 960};
constexpr u32 kNextEnemyRange = 640;
constexpr int kTeamFunction = 16;
constexpr s16 kGatherValue = 3003;
constexpr int kMostGatherRepeats = 4;
constexpr int kGatheredSound = 131;

// Sending and locking belong together: while the lock is held, gatherFrom() sends no second
// request. The repeat in onGatherResult() comes through here too and so renews the three seconds.
void askToGather(const Unit& thing) {
    KXSenderHandler::gatherItem(thing.getUnitId(), kGatherValue);
    GetItemLock::take();
}

// The scene's automatic gathering is started before the tests, so it runs even when this call
// sends nothing because the hero is already busy or the thing cannot be taken.
void gatherFrom(GameWorld& world, InteractMetiral& thing) {
    User& hero = *world.getUser();
    if (GameScene* const scene = GameScene::getInstance()) scene->startAutoGather();
    if (hero.gather.total > 0 || hero.awaitsYield() || !thing.canGet()) return;
    // A fresh start: onGatherResult() counts its repeats from 0 again.
    world.gatherRepeats = 0;
    // A thing with a script of its own is left to that script. No request goes out, the lock stays
    // as it was and the follow is not cancelled.
    if (const auto scriptId = combatHooks::singleGatherId(&thing))
        return world.excuteFunction("single_gatherItem", static_cast<float>(*scriptId));
    // A held lock holds back only the request; the hero stops following in either case.
    if (!GetItemLock::isHeld()) askToGather(thing);
    hero.cancelFollow();
}

// For a hero without an aim. A unit with a plot id other than 0 counts as nothing to attack, the
// same as an empty search.
void attackWhateverIsNear(GameWorld& world, User& hero) {
    Unit* const unit =
        world.checkTouchUnit(GameWorld::kTargetSearch, hero.getPosition(), kAttackSearchArea, /*allMonsters=*/false);
    if (!unit || unit->getPlotID() != 0) return warn(kNothingToAttack);
    SkillFast* const attack = hero.getSkillFast(User::kPlainAttackSlot);
    if (!attack) return;
    // An area attack goes off without an aim. Any other kind first takes the found unit as the
    // aim, so one that is no enemy ends up aimed at but not attacked.
    if (attack->targetType != SkillFast::kAtArea) {
        hero.setAim(unit);
        if (!unit->isEnemy()) return;
    }
    world.doSkillFast(attack, /*warns=*/true, /*faceAim=*/false);
}

// A dead aim is first exchanged for another enemy within 640; when there is none, nothing happens.
// An aim that is not a UnitSprite skips this test.
void attackAim(GameWorld& world, User& hero) {
    const auto* const sprite = dynamic_cast<const UnitSprite*>(hero.getAim());
    if (sprite && sprite->getDead() && !world.changeTargetToNearEnemy(kNextEnemyRange, GameWorld::kMonstersAndMore))
        return;
    if (world.checkPVP() != 0) return;
    if (SkillFast* const attack = hero.getSkillFast(User::kPlainAttackSlot))
        world.doSkillFast(attack, /*warns=*/true, /*faceAim=*/false);
}

void lookAtPlayer(const Unit& unit) {
    const auto* const player = dynamic_cast<const Player*>(&unit);
    if (!player || worldTools::isInSecretRealm()) return;
    const auto ask = [player] { KXSenderHandler::playerInfo(static_cast<s32>(player->getRoleId())); };
    sendAndWait(kPlayerCard, ask);
}

/// None unless the hero aims at a player.
std::optional<PlayerMenu> menuOfAim(const User& hero, std::vector<int> entries) {
    const auto* const player = dynamic_cast<const Player*>(hero.getAim());
    if (!player) return {};
    // Entries of functions that are still locked are taken out and the others keep their order.
    // With both locked, the five of createPlayerMenu() shrink to kChat, kLookAt and kBlacklist.
    if (!store().isFriendUnlocked()) std::erase(entries, PlayerMenu::kBefriend);
    if (!KXUtilExt::getInstance()->isFuncUnlocked(kTeamFunction)) std::erase(entries, PlayerMenu::kInvite);
    return PlayerMenu{std::move(entries), player->getPlayerName(), player->getRoleId(), {}, {}};
}

// Both subtractions are capped because the counts are unsigned: taking 5 from an entry of 3 must
// give 0, not 65534. The total goes down even when the item is not listed.
void takeFromStock(InteractMetiral& thing, u32 itemId, u16 count) {
    const auto entry = std::ranges::find(thing.entries, itemId, &MetiralInfo::itemId);
    if (entry != thing.entries.end()) entry->count -= std::min(entry->count, count);
    thing.itemCount -= std::min<u32>(thing.itemCount, count);
}

/// These stack up, where inform() would replace the last.
void tellGain(const Text& text) { KXTopMessage::getInstance()->addInfo(text, 2); }

// Handles the answer to askToGather(). The fields must be popped in exactly this order: unit id, a
// u16 that is dropped, the status byte, and the gains, which are read only for kStocked.
void onGatherResult(GameWorld& world, NetDataPackage& package) {
    auto* const thing = dynamic_cast<InteractMetiral*>(world.getSpFromId(package.popUnitId()));
    if (!thing) return;
    package.popU16();
    // Set before the status is looked at, so an answer without a yield marks the thing and the
    // hero as well.
    thing->setHasGet(true);
    User& hero = *world.getUser();
    hero.gatherDone = true;
    if (package.popAnByte() != InteractMetiral::kStocked) return hero.stopCollecting();
    hero.yieldHasCome();

    u8 stillThere = 0, isFirst = 0;
    u32 itemId = 0;
    ServerText name;
    u16 count = 0;
    readFields(&package, stillThere, isFirst, itemId, name, count);
    // Nothing read so far has been applied yet, so a package that is cut short changes no stock
    // and announces no gain.
    if (package.failed()) return hero.stopCollecting();
    thing->setThere(stillThere != 0);
    if (!stillThere) thing->removeAllAimYou();
    world.PlaySoundUIEffect(kGatheredSound);
    if (isFirst) tellGain(kFirstOfItsKind);
    tellGain(kGatheredItem(name, count));
    takeFromStock(*thing, itemId, count);
    // One start brings five yields at most: the first four answers raise the count to 1, 2, 3 and
    // 4 and ask again, the fifth makes it 5 and stops. A thing that can no longer be taken stops
    // at once, without being counted.
    if (!thing->canGet() || ++world.gatherRepeats > kMostGatherRepeats) return hero.stopCollecting();
    askToGather(*thing);
}

const WorldMessages kGatherResultMessages{{0x9010, onGatherResult}};

}  // namespace

// Distance is settled first: whoever is too far off only starts to follow, and nothing opens or is
// gathered in this call. Within reach the class of the unit decides, and for players the type in
// the id.
void GameWorld::doInteract(Unit* hero, Unit* unit) {
    if (!hero || !unit || unit->getUnitId() == 0) return;
    const u8 type = EntityId::getType(unit->getUnitId());
    // Players are reached from 20 tiles, everything else from 3. A distance exactly equal to the
    // reach still counts as near enough.
    const float reach = type == EntityId::kPlayer ? kPlayerMenuReach : kInteractReach;
    if (worldTools::distance(hero->getPosition(), unit->getPosition()) > reach) {
        // While a gathering still has time left, a far material does not make the hero walk away
        // from it. The follow goes to his aim and ends at 3 tiles, even for a player.
        if (type != EntityId::kMaterial || user_->gather.left <= 0)
            user_->setFollow(std::make_unique<FollowTarget>(user_->getAim(), kInteractReach));
    } else if (auto* const thing = dynamic_cast<InteractMetiral*>(unit)) {
        gatherFrom(*this, *thing);
    } else if (auto* const npc = dynamic_cast<Npc*>(unit)) {
        if (GameScene* const scene = GameScene::getInstance()) scene->showNpcMenu(npc);
        user_->cancelFollow();
    } else if (type == EntityId::kPlayer) {
        createPlayerMenu();
        user_->cancelFollow();
    }
}

// The order of the tests decides. An enemy is attacked, whatever its type; a player who is none is
// looked at, a robot who is none gives a warning, and the rest goes to doInteract(). A call from
// the portrait skips the test for control.
void GameWorld::doOk(bool fromPortrait) {
    if (!fromPortrait && !user_->canControl()) return;
    user_->cancelAutoRun();
    Unit* const aim = user_->getAim();
    if (!aim) return attackWhateverIsNear(*this, *user_);
    const u8 type = EntityId::getType(aim->getUnitId());
    // Ahead of the enemy test, so that the portrait of a hostile player opens his menu instead of
    // starting an attack.
    if (type == EntityId::kPlayer && fromPortrait) return doInteract(user_, aim);
    if (aim->isEnemy()) return attackAim(*this, *user_);
    if (type == EntityId::kPlayer) return lookAtPlayer(*aim);
    if (type == EntityId::kRobot) return warn(kFriendlyRobot);
    doInteract(user_, aim);
}

// Works on the hero's current aim and not on a parameter, so doInteract() relies on the aim being
// the unit it was given.
void GameWorld::createPlayerMenu() {
    using enum PlayerMenu::Entry;
    auto menu = menuOfAim(*user_, {kChat, kLookAt, kInvite, kBefriend, kBlacklist});
    if (!menu || worldTools::isInSecretRealm()) return;
    menu->touch = part<WorldTouches>().onPlayer;
    combatHooks::openPlayerMenu(*menu);
}

// Unlike createPlayerMenu(), this one opens in the secret realm too. Without a shown target in the
// HUD the centre keeps its default.
void GameWorld::createTeamPlayerMenu() {
    using enum PlayerMenu::Entry;
    auto menu = menuOfAim(*user_, {kChat, kLookAt, kMakeLeader, kDismiss, kBefriend, kFollow});
    if (!menu) return;
    if (hudTarget::isShown()) menu->centre = hudTarget::getTargetUIPosition();
    combatHooks::openPlayerMenu(*menu);
}
