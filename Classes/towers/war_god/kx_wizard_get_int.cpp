/*
 * Supplies the generic entry prompt with the war-god tower's texts, and on confirmation checks the
 * diamonds before asking for the fight.
 */
#include "Classes/towers/war_god/kx_wizard_get_int.h"

#include "Classes/dungeons/dungeon_codes.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/store/user_data.h"
#include "Classes/towers/common/tower_rules.h"

namespace {

constexpr towers::Number kLastLevelWithoutDiamonds{{35, 16}};
constexpr towers::Number kFightDiamonds{{35, 18}};

}  // namespace

KXWizardGetInt::KXWizardGetInt(int floor, int money)
    : EntryPrompt({floor, money, kLastLevelWithoutDiamonds.text, kFightDiamonds.text}) {}

void KXWizardGetInt::confirm() {
    // The limit itself is still free: with a limit of 50, level 50 needs no diamonds and level 51
    // does.
    const int diamonds = store().level > kLastLevelWithoutDiamonds() ? kFightDiamonds() : 0;
    if (s64{store().diamond} < diamonds) return warn(towers::kLacksDiamonds);
    request({kEntryWarning, towers::kSidesChosen}, KXSenderHandler::reqWizardFight);  // or the map changes
}
