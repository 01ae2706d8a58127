#pragma once

#include "Classes/ui/kit/steady_panel.h"
#include "Classes/ui/kit/timer.h"

struct player_Info;

/// The search for an opponent in the war-god tower, and the last seconds before the fight. The match is the store's:
/// it goes on when the panel closes.
class KXWizardMatchUI : public SteadyPanel, public OneOfAKind<KXWizardMatchUI> {
  public:
    /// The open one, if there is one.
    static KXWizardMatchUI* node() { return getInstance() ? getInstance() : initPanel(new KXWizardMatchUI); }

    /// Forgets all of the former match and asks the server for an opponent.
    static void beginSearch();
    /// Ends a search or a confirmed match.
    static void wizardMatchCancel();
    static void endFailedSearch();  // the same; tells the player, and closes the panel
    /// What a match has brought, as WizardProgress has it. The opponent is no news any more.
    [[nodiscard]] static Text getCancelResultInfo(bool won, const std::string& itemName, int itemCount);
    [[nodiscard]] static std::string timeToString(s64 seconds);

    bool init() override;
    void showIsInto() const;  // the match is confirmed

  private:
    KXWizardMatchUI() = default;
    void showHero() const;
    void followMatch();
    void showTime();
    void gotCompetitor(const player_Info& opponent) const;
    void closeAtOnce();

    s64 shownSeconds_ = -1;
    bool competitorShown_ = false;
    Timer watch_;
};
