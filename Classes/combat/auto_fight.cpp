#include "Classes/combat/auto_fight.h"

#include "Classes/app/main_controller.h"
#include "Classes/store/user_data.h"

void AutoFight::setSoulSkill(bool on) {
    constexpr int kWarSpiritStory = 120;
    soulSkill_ = on && MainController::userData && MainController::userData->isPlotPlayed(kWarSpiritStory);
}
