/*
 * Fills a small board with the first three places by damage and the hero's own line, all from the
 * store. The HUD makes it, closes it and asks for it through three hooks. Each update blanks the
 * board first, so no row keeps text from a longer ranking.
 */
#include "Classes/towers/kx_dungeon_rank.h"

#include "Classes/store/user_data.h"
#include "Classes/ui/kit/common_texts.h"
#include "Classes/ui/panel/hud_guests.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"

namespace {

const PanelLayout kDamageRankLayout{"pelk_mainui/ui_shanghaipaihang.gui.xml", {"jifendi", "mc1", "wdph1", "wdsh1"}};

constexpr int kRankedRows = 3;
constexpr TextId kHundredMillions{5, 153};

engine::Node* makeDamageRank(const engine::Point& button) { return KXDungeonRank::node(button); }

void closeDamageRank() {
    if (KXDungeonRank* const shown = KXDungeonRank::getInstance()) shown->setClosedEvent();
}

const HookFilling kCloseDamageRankHook{hudGuests::closeDungeonRank, closeDamageRank};
const HookFilling kMakeDamageRankHook{hudGuests::makeDungeonRank, makeDamageRank};
const HookFilling kHasDamageRankHook{hudGuests::hasDungeonRank, [] { return KXDungeonRank::getInstance() != nullptr; }};

}  // namespace

// 99,999 is written in full, 100,000 gives 10.0 with the word for ten thousands, and 250,000,000
// gives 2.5 with the word for hundred millions. The larger unit has to be tested first, since its
// numbers would pass the other test too.
std::string KXDungeonRank::damageText(u32 damage) {
    const auto inUnits = [damage](float unit, const TextId& word) {
        return kxStringFormat("{0%.1f}{1%s}", static_cast<float>(damage) / unit, word.str());
    };
    if (damage >= 100'000'000) return inUnits(1e8f, kHundredMillions);
    return damage >= 100'000 ? inUnits(1e4f, kTenThousands) : std::to_string(damage);
}

bool KXDungeonRank::init() {
    if (!openPart(kDamageRankLayout)) return false;
    const engine::Size screen = KXUIEditDecode::getRealUsedScreenSize();
    const engine::Size board = ui["jifendi"].size();
    // x counts from the screen's centre, less half a board: with a screen 1000 wide, a board of
    // 200 and the button at 900, it is 900 - 500 - 100 = 300.
    ui.moveTo(button_.x - screen.width / 2 - board.width / 2, -screen.height / 2 - button_.y + board.height - 10);
    updateRankData();
    return true;
}

void KXDungeonRank::resetUIData() {
    for (int row = 1; row <= kRankedRows; ++row)
        for (const char* column : {"ph", "mc", "sh"}) ui.at(column, row).setText("");
    ui["wdph1"].setText("");
    ui["wdsh1"].setText("");
    ui["yssq"].hide();
}

void KXDungeonRank::updateRankData() {
    resetUIData();
    const sDungeonRank& ranking = store().dungeonRank;
    if (ranking.entries.empty()) return;

    ui["yssq"].show(!ranking.entries.front().name.empty());
    int place = 0;
    for (const sDungeonRankData& entry : ranking.entries) {
        if (++place > kRankedRows) break;
        // An entry without a name still uses up its place, but its row stays hidden.
        const bool taken = !entry.name.empty();
        ui.at("ph", place).setText(place).show(taken);
        ui.at("mc", place).setText(entry.name).show(taken);
        ui.at("sh", place).setText(damageText(entry.value)).show(taken);
    }
    ui["wdph1"].setText(ranking.ownRank).show(ranking.ownValue != 0);
    ui["wdsh1"].setText(damageText(ranking.ownValue)).show(ranking.ownValue != 0);
}
