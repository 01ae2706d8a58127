#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "Classes/social/team/team_rules.h"
#include "Classes/store/team_info.h"
#include "Classes/ui/kit/panel.h"

/// The team window: the members, three lists and the settings, a source file each. It draws from g_vTeamInfo and never
/// changes it.
class TeamUI : public Panel, public OneOfAKind<TeamUI> {
  public:
    enum Step { kMembers, kRequests, kNearTeams, kNearPlayers };

    /// On the requests when these are asked for; else on the members, or without a team on the nearby players.
    static TeamUI* node(int step);

    bool init() override;
    void showStep(int step);
    /// Redraws what the step shows of the hero's team.
    void updateTeamList();

    using Panel::onTouchBeganInUE;
    void onTouchBeganInUE(TopUIEditNode* surface, KXUIEComponent* widget, const UETouchEvent* event) override;
    void onTouchMovedIUE(TopUIEditNode* surface, KXUIEComponent* widget, const UETouchEvent* event) override;

  private:
    static constexpr int kCardCount = 5;
    /// A member's card, or one of a list.
    struct Card {
        void showFace(Widget holder, const std::string& file);  // loads it only when it is another
        void showPower(const char* holder, u32 power) const;

        Widget canvas;
        std::string portraitFile;
    };
    using Cards = std::array<Card, kCardCount>;
    struct List {
        std::vector<TeamInfo> entries;
        int page = 0;
    };

    TeamUI() = default;
    /// The layout's own card, and four copies to its right.
    static Cards makeCards(Widget page, const std::string& first, Widget holder);

    // The members.
    void listenToMembers();
    void updateGrid(std::size_t index);
    void drawValues(Card& card, const TeamInfo& member, const std::string& portraitFile) const;
    void updateSelect();
    [[nodiscard]] const TeamInfo* selectedMember() const;
    void act(void (TeamUI::*action)(const TeamInfo&));
    void handOver(const TeamInfo& member);
    void dismiss(const TeamInfo& member);
    void befriend(const TeamInfo& member);
    void lookAt(const TeamInfo& player);
    void chatWith(const TeamInfo& member);
    void follow(const TeamInfo& leader);
    void confirm(const Text& question, std::function<void()> yes);

    // The lists.
    void listenToLists();
    void openListPage();
    void askForList(Step step);
    void takeList(Step step, std::vector<TeamInfo> entries);
    void forgetRequests();
    void drawList();
    void updateGrid(Card& row, const TeamInfo& entry);
    void answer(u32 roleId, bool accept);
    void refuseAll();

    // The settings.
    void listenToSettings();
    void openSettings();
    void askForRules();
    void updateSet();
    void changeRules(const std::function<void(TeamRules&)>& change);
    void switchInvitations(Widget toggle);
    void showInvitationSwitches() const;
    void editLimit(Widget button, u32 TeamRules::*limit);
    void chooseLevelTier(int tier);

    int step_ = kMembers;
    bool inTeam_ = false;
    Widget memberPage_, listPage_, settingsPage_;
    Cards cards_, rows_;
    u32 selectedRoleId_ = 0;
    std::array<List, 4> lists_;  // by step
    float swipeStartX_ = 0;
    bool swipeArmed_ = true;          // the present touch hasn't turned a page
    std::optional<TeamRules> rules_;  // none until the server has told them
    bool takesInvitations_ = false;
};
