#pragma once

#include <vector>

#include "Classes/towers/war_god/results/wizard_result_screen.h"
#include "Classes/towers/war_god/wizard_config.h"

/// A won match: points, experience and the first reward. After it comes the news of a new floor, or the way out.
class KXWizardAfterBattle : public WizardResultScreen {
  public:
    static KXWizardAfterBattle* node() { return initPanel(new KXWizardAfterBattle); }
    ~KXWizardAfterBattle() override;
    bool init() override;

    // The last fight, as the server has told it. The next login forgets it.
    inline static std::vector<dropItem> reward_v;
    inline static bool isSuccessful = true;
    inline static bool isFirstWin = false;
    inline static bool isInMijing = false;  // it was fought on a map of the tower
    inline static int fightTime = 0;

  private:
    void showJingyan();
    void showJiangli() const;
    void goOn() override;

    bool floorRaised_ = false;
};
