// The team window's settings. Every change goes to the server at once; after a refusal the page asks what holds.
#include "Classes/combat/panels/auto_fight_ui.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/social/team/team_ui.h"
#include "Classes/ui/kit/count_chooser.h"

namespace {

const PanelLayout kTeamSettingsLayout{"pelk_zudui/ui_zudushenzhii_1.gui.xml",
                                      {"zhiduishezhi11", "shuru1", "shuru2", "zuiduishezhituichu"}};

enum TeamSettingsReply : u16 {
    kTeamRules = 0x2406,
    kRulesChanged = 0x2408,
    kInvitationSetting = 0xD0B9,
    kInvitationSettingChanged = 0xD0BB,
};

// Ties each rule to its toggle and label. listenToSettings and updateSet both run over this table,
// so a new switch needs just a row here and its widgets in the layout.
constexpr struct {
    TeamRule rule;
    const char* toggle;
    const char* label;
} kRuleSwitches[] = {
    {AUTO_ACCEPT, "zhiduishezhi11", "zhiduishezhi12"},   {DENY_ALL, "zhiduishezhi21", "zhiduishezhi13"},
    {DENY_STRANGER, "zhiduishezhi31", "zhiduishezhi14"}, {LEV_LIMIT, "zhiduishezhi41", "zhiduishezhi15"},
    {POWER_LIMIT, "zhiduishezhi51", "zhiduishezhi16"},
};

constexpr int kRuleOnColour = 0xA1F08A;
constexpr int kRuleOffColour = 0xDED6C7;
constexpr int kRuleRestsColour = 0x808080;
constexpr int kSettingsOrder = 99;
constexpr int kHighestLimit = 100000;
constexpr int kLevelTiers = 10;
constexpr char kTierList[] = "cengjicaidan";

}  // namespace

void TeamUI::listenToSettings() {
    for (const auto& row : kRuleSwitches)
        onTap({{row.toggle, [this, rule = row.rule](Widget toggle) {
                    AutoFightUI::showTickEffect(toggle);
                    changeRules([&](TeamRules& rules) { rules.set(rule, toggle.isChecked()); });
                }}});
    // Both buttons open the list of tiers and close it again.
    const auto foldTiers = [this] { settingsPage_[kTierList].show(!settingsPage_[kTierList].isShown()); };
    onTap({{"duiwushezhi", &TeamUI::openSettings},
           {"zuiduishezhituichu", [this] { settingsPage_.hide(); }},
           {"zuiduiyaoqingkaiguan", &TeamUI::switchInvitations},
           {"shuru1", [this](Widget button) { editLimit(button, &TeamRules::levelLimit); }},
           {"shuru2", [this](Widget button) { editLimit(button, &TeamRules::powerLimit); }},
           {"zhiduishezhi53", [this](Widget button) { editLimit(button, &TeamRules::powerLimit); }},
           {"btnset", foldTiers},
           {"zhiduishezhi43", foldTiers},
           {"cengjicaidan#", &TeamUI::chooseLevelTier}});

    const auto onRules = [this](NetDataPackage* reply) {
        // Read into a local first, so a message cut short leaves rules_ as it was. The redraw
        // happens either way and sets the toggles back to what is known.
        TeamRules rules;
        readFields(reply, rules.flags, rules.levelLimit, rules.powerLimit);
        if (!reply->failed()) rules_ = rules;
        updateSet();
    };
    const auto onInvitationSetting = [this](NetDataPackage* reply) {
        takesInvitations_ = reply->popAnByte() != 0;
        showInvitationSwitches();
    };
    onReply({{kTeamRules, onRules}, {kInvitationSetting, onInvitationSetting}});
    // Asked for at once, because the member page has this switch too. The rules wait until
    // openSettings needs them.
    request(kInvitationSetting, KXSenderHandler::getTeamSet);
}

void TeamUI::openSettings() {
    // The page is built on the first call and afterwards just hidden and shown. If opening fails,
    // the next call tries again.
    if (!settingsPage_) {
        if (!(settingsPage_ = open(kTeamSettingsLayout))) return;
        settingsPage_.node()->setZOrder(kSettingsOrder);
    }
    settingsPage_.show();
    showInvitationSwitches();
    updateSet();
    if (!rules_) askForRules();
}

void TeamUI::askForRules() { request(kTeamRules, KXSenderHandler::getTeamSetDetail); }

void TeamUI::updateSet() {
    // Until the server has told the rules, the page shows the defaults of TeamRules.
    const TeamRules rules = rules_.value_or(TeamRules{});
    for (const auto& [rule, toggle, label] : kRuleSwitches) {
        // Resting wins over being set: such a rule is shown unchecked, grey and disabled, though
        // its flag is still in the rules.
        const bool rests = rules.rests(rule), on = rules.has(rule) && !rests;
        settingsPage_[toggle].check(on).enable(!rests);
        settingsPage_[label].setColor(rests ? kRuleRestsColour : on ? kRuleOnColour : kRuleOffColour);
    }
    for (const char* const button : {"btnset", "zhiduishezhi43", "zhiduishezhi53"})
        settingsPage_[button].enable(!rules.has(DENY_ALL));
    settingsPage_["shuru1"].setText(rules.levelLimit);
    settingsPage_["shuru2"].setText(rules.powerLimit);
    // Each redraw folds the list of tiers, so it closes after a choice, which comes here through
    // changeRules.
    settingsPage_[kTierList].hide();
}

/// Rules that aren't known yet can't be changed: the rest of them would be sent as zero.
void TeamUI::changeRules(const std::function<void(TeamRules&)>& change) {
    if (rules_) {
        // Changed here before the server agrees, so the page shows it at once. All three values
        // are sent together, even if just one is new. After a refusal askForRules brings back what
        // holds.
        change(*rules_);
        request(
            kRulesChanged,
            [this] { KXSenderHandler::changeTeamSetDetail(rules_->flags, rules_->levelLimit, rules_->powerLimit); },
            [this] { askForRules(); });
    } else {
        askForRules();
    }
    // Needed in both cases: while the rules are unknown, the toggle that was just tapped has to go
    // back.
    updateSet();
}

// The member pointer says which limit is edited, so the level and the power share this code. The
// keypad starts with the present value.
void TeamUI::editLimit(Widget button, u32 TeamRules::*limit) {
    openKeypad(button, static_cast<int>(rules_.value_or(TeamRules{}).*limit), kHighestLimit, [this, limit](int typed) {
        // A limit is at least 1, so typing 0 stores 1.
        changeRules([=](TeamRules& rules) { rules.*limit = static_cast<u32>(std::max(typed, 1)); });
    });
}

/// The list begins with the highest.
void TeamUI::chooseLevelTier(int tier) {
    if (tier < 1 || tier > kLevelTiers) return;
    // Tier 1 gives level limit 10, tier 3 gives 8 and tier 10 gives 1.
    changeRules([tier](TeamRules& rules) { rules.levelLimit = static_cast<u32>(kLevelTiers + 1 - tier); });
}

void TeamUI::switchInvitations(Widget toggle) {
    // Set before the server answers, so that both switches follow the tap at once. After a refusal
    // the setting is asked for again, and its reply corrects them.
    takesInvitations_ = toggle.isChecked();
    AutoFightUI::showTickEffect(toggle);
    showInvitationSwitches();
    request(
        kInvitationSettingChanged, [this] { KXSenderHandler::changeTeamSet(takesInvitations_); },
        [this] { request(kInvitationSetting, KXSenderHandler::getTeamSet); });
}

void TeamUI::showInvitationSwitches() const {
    // The same switch is on two pages and has to agree on both. settingsPage_ is still empty if
    // the first reply comes before openSettings, so this relies on an empty Widget taking these
    // calls.
    for (const Widget& page : {memberPage_, settingsPage_}) {
        page["zuiduiyaoqingkaiguan"].check(takesInvitations_);
        page["zuduiyaoqingwenzi"].setColor(takesInvitations_ ? kRuleOnColour : kRuleOffColour);
    }
}
