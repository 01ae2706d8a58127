// On a map of 300 units: the longest frame when 50 players cast at once, beside the longest at peace; a tick of the
// auto-fight, beside one pass over a flat array of places; and an after-image, beside a copy of the whole figure.

#include <vector>

#include "Classes/combat/auto_fight.h"
#include "Classes/store/entity_id.h"
#include "Classes/store/running.h"
#include "Classes/units/actors/monster.h"
#include "Classes/units/effects/incidental_image.h"
#include "Classes/units/figures/monster_sprite.h"
#include "Classes/units/figures/player_sprite.h"
#include "Classes/units/hero/user.h"
#include "Classes/units/things/interact_metiral.h"
#include "Classes/world/game_world.h"
#include "bench/classes/measured_game.h"
#include "kxtek/base/random.h"

namespace {

constexpr int kPlayers = 100;
constexpr int kMonsters = 200;
constexpr int kCasters = 50;
// Odd, so that the median is a round that was really measured.
constexpr int kRounds = 9;
constexpr u32 kSkill = 2001;
constexpr SkillDisplay kDisplay{.skillEffect1 = 2001, .castType = 4, .targetAnim = 2010};

// Plain pointers: the struct frees nothing when it goes.
struct Crowd {
    std::vector<UnitSprite*> players;
    std::vector<UnitSprite*> monsters;
};

/// The casters and their targets stand on the screen, the others all over the map.
UnitSprite* place(UnitSprite* unit, u8 type, int number) {
    GameWorld& world = *running::world();
    // Numbers below 50 land within 440 to either side of the hero, the others within 1,100. This
    // holds for players and monsters alike, so caster and target of the same number are both near
    // him.
    const float spread = number < kCasters ? 1 : 2.5f;
    // The type is part of the id, so player 7 and monster 7 differ although both carry the number
    // 107.
    unit->setUId(EntityId::createFromType(type) | static_cast<u64>(100 + number));
    unit->setPosition(world.getUser()->getPosition() +
                      KXPoint{getRandomFloat(-440, 440), getRandomFloat(-220, 280)} * spread);
    unit->setAddSpriteListner(&world);
    world.addSp(unit, /*listed=*/true, Unit::kUnitLayer);
    unit->setShowName(true);
    return unit;
}

// The remainders mix the figures, so that the crowd isn't one picture drawn many times: player 4
// has gender 0 and weapon 2, and the monsters take turns with 1005, 1006 and 1007.
Crowd gather() {
    Crowd crowd;
    for (int i = 0; i < kPlayers; ++i) {
        Player* const player = Player::initPlayer();
        player->setGender(static_cast<u8>(i % 2));
        player->setWeaponType(static_cast<s16>(i % 3 + 1));
        player->changeEquip(PlayerSprite::kWeapon, static_cast<u32>(i % 3 + 1));
        player->setPlayerAllName("Player " + std::to_string(i));
        player->relation = 1;
        crowd.players.push_back(place(player, EntityId::kPlayer, i));
    }
    for (int i = 0; i < kMonsters; ++i) {
        Monster* const monster = Monster::initMonster();
        monster->getMonsterSprite()->setShow(static_cast<u16>(1005 + i % 3), true, 100);
        monster->setUnitName("Monster");
        crowd.monsters.push_back(place(monster, EntityId::kMonster, i));
    }
    return crowd;
}

/// What the server's three messages about each cast do.
void castAtOnce(const Crowd& crowd) {
    GameWorld& world = *running::world();
    // Player i strikes monster i. Every fifth hit is critical and gets the physical effect, which
    // makes ten of the fifty.
    for (std::size_t i = 0; i < kCasters; ++i) {
        UnitSprite& target = *crowd.monsters[i];
        world.spActAddAttack(ActPack::kAttack, {}, 3, crowd.players[i]->getUnitId(), kSkill, kDisplay,
                             target.getUnitId());
        world.spSkilledAnimi(target.getUnitId(), kSkill, {.effect = kDisplay.targetAnim});
        target.addDamageData({.kind = DamagedData::kHit, .value = 1234, .critical = i % 5 == 0});
        target.toHurt(true);
        target.setPhysicEffect(i % 5 == 0);
    }
}

/// Within the two and a half seconds after `begin`, which is part of the first one. The median of some rounds.
template <class Begin>
double longestFrame(Begin begin) {
    // One value per round, each starting at 0. The rounds follow one another in the same world, so
    // whatever a round leaves behind goes into the next.
    std::vector<double> longest(kRounds);
    for (double& round : longest) {
        // 150 frames make two and a half seconds at 60 frames a second.
        for (int frame = 0; frame < 150; ++frame) {
            const double start = threadMicroseconds();
            if (frame == 0) begin();
            gameFrame();
            round = std::max(round, threadMicroseconds() - start);
        }
    }
    return medianOf(longest);
}

Figures measureBrawl() {
    const Crowd crowd = gather();
    store().addSkillDisplayConfig(kSkill, kDisplay);
    // Peace has to be measured first, while nobody in this crowd has cast yet. Afterwards, remains
    // of the casts could count as peace.
    const double peace = longestFrame([] {});
    const double brawl = longestFrame([&] { castAtOnce(crowd); });
    return {{"peace_us", peace}, {"brawl_us", brawl}, {"ratio", brawl / peace}};
}

/// All of its ticks search, and find nobody whom the hero may take.
Figures measureHunt() {
    gather();
    GameWorld& world = *running::world();
    world.getUser()->setGathering(InteractMetiral::initInteractMetiral());
    store().autoFightActionStart(false);
    // The mean of 100,000 ticks, since a single one is too short to be timed well.
    const double tick = meanMicroseconds(100000, [] { store().getAutoFightkAI()->update(0.3f); });

    // Just what the search needs, side by side in memory, so the pass shows the bare arithmetic
    // without a visit to each unit.
    struct Place {
        float x, y;
        bool enemy;
    };
    std::vector<Place> places;
    for (const auto& unit : world.getAllSprite())
        places.push_back({unit->getPositionX(), unit->getPositionY(), unit->isEnemy()});
    const double pass = meanMicroseconds(100000, [&] {
        // Makes the compiler assume that the places may have changed. Otherwise it could work out
        // the nearest one once and reuse it for all passes.
        benchmark::ClobberMemory();
        const Place* nearest = nullptr;
        // Squares are compared, which saves the root. Only enemies nearer than 768 count: one at
        // 300 and 400 gives 250,000, is below 589,824 and becomes the new limit for those after
        // it.
        float least = 768 * 768;
        for (const Place& other : places) {
            // Measured from the first unit in the list, whichever that is; the work is the same
            // for any centre.
            const float dx = other.x - places[0].x;
            const float dy = other.y - places[0].y;
            if (dx * dx + dy * dy >= least || !other.enemy) continue;
            least = dx * dx + dy * dy;
            nearest = &other;
        }
        benchmark::DoNotOptimize(nearest);
    });
    return {{"tick_us", tick}, {"flat_pass_us", pass}, {"ratio", tick / pass}};
}

Figures measureAfterImage() {
    SpriteBase* const figure = gather().players[0]->getRoleShow();
    const auto costOf = [](auto make) {
        return meanMicroseconds(5000, [&] {
            // A pool for each call, so that autoreleased objects are freed within the measured
            // time and don't pile up over 5,000 calls.
            const engine::AutoreleasePool pool;
            make();
        });
    };
    const double image = costOf([figure] { IncidentalImage::initIncidentalImage(figure, 0.3f); });
    const double copy = costOf([figure] { benchmark::DoNotOptimize(figure->copySpriteSelf()); });
    // A ratio below 1 means that the after-image costs less than a copy of the figure.
    return {{"after_image_us", image}, {"new_figure_us", copy}, {"ratio", image / copy}};
}

const MeasuredGame kBrawl("fiftyCastAtOnce", measureBrawl);
const MeasuredGame kHunt("autoFightTick", measureHunt);
const MeasuredGame kAfterImage("afterImage", measureAfterImage);

}  // namespace
