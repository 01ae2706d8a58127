/*
 * Puts the guild battle's score board into the HUD through three hooks: one makes it, one tells
 * its width and one refreshes it. They look the board up at each call, so without one the width is
 * 0 and a refresh does nothing. The scores stay in the player store.
 */
#include "Classes/guild/battle/kx_legion_battle_score.h"

#include "Classes/store/user_data.h"
#include "Classes/ui/panel/hud_guests.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"

namespace {

const PanelLayout kBattleScoreLayout{"pelk_mainui/ui_zongmenzhan_jifen_1.gui.xml", {"zongmen1", "jifen1"}};

// Null while a board exists, since node() would hand out that same one a second time.
engine::Node* makeScoreBoard() { return KXLegionBattleScore::getInstance() ? nullptr : KXLegionBattleScore::node(); }

float scoreBoardWidth() {
    const KXLegionBattleScore* const board = KXLegionBattleScore::getInstance();
    return board ? board->getLegionBattleScoreContentSize().width : 0;
}

void updateScoreBoard() {
    if (const KXLegionBattleScore* const board = KXLegionBattleScore::getInstance()) board->updateScore();
}

const HookFilling kMakeScoreBoardHook{hudGuests::makeBattleScore, makeScoreBoard};
const HookFilling kScoreBoardWidthHook{hudGuests::battleScoreWidth, scoreBoardWidth};
const HookFilling kUpdateScoreBoardHook{hudGuests::updateBattleScore, updateScoreBoard};

}  // namespace

bool KXLegionBattleScore::init() { return static_cast<bool>(openPart(kBattleScoreLayout).layFromCorner()); }

engine::Size KXLegionBattleScore::getLegionBattleScoreContentSize() const {
    return Widget(getSurface()->getMainRoot()).size();
}

void KXLegionBattleScore::updateScore() const {
    // The number moves on only after its second use, so a guild's name and score land in the same
    // row.
    for (int number = 1; const auto& guild : store().legionBattleScore.guilds) {
        ui.at("zongmen", number).setText(guild.guildName);
        ui.at("jifen", number++).setText(guild.score);
    }
}
