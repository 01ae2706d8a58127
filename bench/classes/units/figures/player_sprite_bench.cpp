// Thirty players who appear at once, each dressed in a way of its own: the longest frame of a busy map. Beside it the
// files that they are made of, read and inflated, and nothing else. When the players have left, their textures go.

#include "Classes/units/figures/player_sprite.h"

#include <benchmark/benchmark.h>

#include <cstring>
#include <set>
#include <string>
#include <vector>

#include "Classes/units/figures/sheet_name.h"
#include "bench/support/inflated.h"
#include "engine/files/package.h"
#include "kxtek/resource/resource_manager.h"
#include "kxtek/texture/texture_2d_manager.h"

namespace {

constexpr int kPlayers = 30;

struct Dress {
    u8 gender;
    u32 weapon, clothes, wings;
};
// Gender, weapon and clothes give 2 * 3 * 4 = 24 combinations, and the wings change after each 24,
// so no two of the 30 players are dressed alike. Player 29 gets gender 1, weapon 29 / 2 % 3 + 1 =
// 3, clothes kClothes[4 % 4] = 1 and wings 29 / 24 + 1 = 2.
Dress dressOf(int player) {
    constexpr u32 kClothes[] = {1, 101, 201, 301};
    const auto number = static_cast<u32>(player);
    return {static_cast<u8>(number % 2), number / 2 % 3 + 1, kClothes[number / 6 % 4], number / 24 + 1};
}

/// All of them, and their first picture.
std::vector<engine::Ref<PlayerSprite>> crowd() {
    std::vector<engine::Ref<PlayerSprite>> players;
    for (int i = 0; i < kPlayers; ++i) {
        const Dress dress = dressOf(i);
        // The braces set every slot to zero, so the slots not named below stay at 0.
        PlayerSprite::Equipment equipment{};
        equipment[PlayerSprite::kWeapon] = dress.weapon;
        equipment[PlayerSprite::kClothes] = dress.clothes;
        equipment[PlayerSprite::kFashionBack] = dress.wings;
        players.emplace_back(PlayerSprite::initPlayerSprite(dress.gender));
        players.back()->setEquipArray(equipment);
        // Rows of ten, 80 apart across and 150 apart down: player 29 stands at (820, 500).
        players.back()->setPosition(static_cast<float>(100 + i % 10 * 80), static_cast<float>(200 + i / 10 * 150));
        // Visited only once dressed and placed, so that the time includes what the first picture
        // needs and not just the making of the sprite.
        players.back()->visit();
    }
    return players;
}

// Drops the Refs first and then drains the innermost pool, which may still hold references from
// the making of the sprites. Only after both can the players be gone.
void leave(std::vector<engine::Ref<PlayerSprite>>& players) {
    players.clear();
    engine::AutoreleasePool::drainInnermost();
}

void BM_PlayersAppear(benchmark::State& state) {
    for (auto _ : state) {
        auto players = crowd();
        // Leaving is kept out of the time. The resource manager is released as well, so that the
        // next round cannot reuse the sheets of this one.
        state.PauseTiming();
        leave(players);
        YQResourceManager::release();
        state.ResumeTiming();
    }
}
BENCHMARK(BM_PlayersAppear)->Unit(benchmark::kMillisecond);

/// In clothes that were seen before.
void BM_PlayersAppearAgain(benchmark::State& state) {
    // This crowd stays through all rounds and keeps its sheets in use. The manager is released
    // only at the end, so the rounds find clothes that are loaded already.
    auto others = crowd();
    for (auto _ : state) {
        auto players = crowd();
        state.PauseTiming();
        leave(players);
        state.ResumeTiming();
    }
    leave(others);
    YQResourceManager::release();
}
BENCHMARK(BM_PlayersAppearAgain)->Unit(benchmark::kMillisecond);

// ---- The yardstick ----

std::set<std::string> files() {
    // A set, because players share parts: players 0 and 24 differ only in their wings. The 30
    // players come down to 8 clothes, 6 weapons and 2 wings, with one more folder added at the
    // end.
    std::set<std::string> names;
    const auto add = [&](u32 number) {
        const std::string folder = "v2q/avatar/item_" + sheetName(number) + "/output/";
        names.insert(folder + "item.xml.bin");
        // A folder may hold pictures under two numbers, and only those in the package are added.
        // For 101101 the candidates are 1101 and 101101.
        for (const u32 images : {number % 100000, number % 100000 + 100000})
            if (const std::string name = folder + sheetName(images) + ".png"; engine::AppPackage::contains(name))
                names.insert(name);
    };
    for (int i = 0; i < kPlayers; ++i) {
        const Dress dress = dressOf(i);
        add(dress.gender * 100000u + 1000 + dress.clothes);
        add(dress.gender * 100000u + 4000 + dress.weapon);
        add(7000 + dress.wings);
    }
    add(8001);
    return names;
}

void BM_ReadAndInflateTheirFiles(benchmark::State& state) {
    const std::set<std::string> names = files();
    // One buffer of 4 MiB, made before the loop, serves every picture, so that allocating it is
    // not measured.
    std::vector<std::uint8_t> pixels(4 << 20);
    for (auto _ : state)
        for (const std::string& name : names) {
            const auto bytes = engine::AppPackage::read(name);
            // Only pictures are inflated here; the other files are just read.
            if (name.ends_with(".png")) benchmark::DoNotOptimize(inflated(*bytes, pixels));
        }
    state.counters["files"] = static_cast<double>(names.size());
}
BENCHMARK(BM_ReadAndInflateTheirFiles)->Unit(benchmark::kMillisecond);

// ---- Afterwards ----

void BM_PlayersComeAndGo(benchmark::State& state) {
    YQResourceManager* const manager = YQResourceManager::getInstance(true);
    manager->setFreeMemory([] { return 10; });  // mebibytes: unused sheets don't stay for long
    const auto textures = [] { return KXTexture2DManager::getInstance()->allTexMemSize(); };
    // Plays one frame with the crowd, notes the texture memory while the players still exist, and
    // then lets them leave. The 400 empty frames give the manager the chance to drop sheets that
    // are no longer used.
    const auto comeAndGo = [&] {
        manager->beginRender();
        auto players = crowd();
        manager->endRender();
        const u64 most = textures();
        leave(players);
        for (int frame = 0; frame < 400; ++frame) {
            manager->beginRender();
            manager->endRender();
        }
        return most;
    };
    comeAndGo();  // the light that weapons leave in the air stays for good
    const u64 before = textures();
    u64 most = 0;
    for (auto _ : state) {
        most = comeAndGo();
        // Compared with the state after the first visit. Any difference, up or down, stops the
        // benchmark with an error.
        if (textures() != before) state.SkipWithError("textures stay behind");
    }
    // The shift by 10 turns bytes into KiB: 2,097,152 bytes give 2048.
    state.counters["KiB before and after"] = static_cast<double>(before >> 10);
    state.counters["KiB meanwhile"] = static_cast<double>(most >> 10);
    YQResourceManager::release();
}
BENCHMARK(BM_PlayersComeAndGo)->Unit(benchmark::kMillisecond);

}  // namespace
