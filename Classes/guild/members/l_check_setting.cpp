/*
 * Shows the guild's rules for applicants and sends back what the player has changed. The panel
 * asks for the rules as it opens; until they arrive settingValue_ is empty, and both the keypad
 * and saving do nothing. The server's confirmation then closes the panel.
 */
#include "Classes/guild/members/l_check_setting.h"

#include "Classes/combat/panels/auto_fight_ui.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/ui/kit/controls.h"
#include "Classes/ui/kit/count_chooser.h"

namespace {

const PanelLayout kJoinRulesLayout{"pelk_zongmen/ui_zongmen_she-1.gui.xml",
                                   {"button2", "button3", "textbox2", "wanc", "close"}};
enum JoinRulesCode : u16 { kJoinRulesSaved = 0x386D, kJoinRules = 0x386F };
constexpr int kHighestCondition = 9'999'999;

}  // namespace

bool LCheckSetting::init() {
    if (!openWindow(kJoinRulesLayout)) return false;
    onTap({{"button#", [](Widget toggle) { AutoFightUI::showTickEffect(toggle); }},
           {"textbox2", &LCheckSetting::chooseValue},
           {"wanc", &LCheckSetting::save}});
    onReply({{kJoinRules, &LCheckSetting::showInfo}, {kJoinRulesSaved, &LCheckSetting::onSaved}});
    ui.disableAll({"totalcontainers", "wk", "kuang2"});  // they lie over the widgets
    ui["button2"].enable();
    withoutPressEffect(ui["textbox2"]).enable().setColor(kParchment);
    request(kJoinRules, KXSenderHandler::reqLCheckSetInfo);
    return true;
}

void LCheckSetting::showInfo(NetDataPackage* package) {
    u32 value = 0;
    u8 firstSwitch = 0, secondSwitch = 0;
    readFields(package, value, firstSwitch, secondSwitch);
    // A failed answer leaves settingValue_ empty and the cover in place, so the zeros above can't
    // be taken for real rules.
    if (package->failed()) return;
    settingValue_ = value;
    ui["button2"].check(firstSwitch != 0);
    ui["button3"].check(secondSwitch != 0);
    if (value != 0) ui["textbox2"].setText(value);  // else the layout's words for none
    ui["zhezhao"].hide();
}

void LCheckSetting::setValue(u32 value) {
    settingValue_ = value;
    ui["textbox2"].setText(value);
}

void LCheckSetting::chooseValue() {
    // The test asks whether a value is present, not whether it differs from zero: rules with the
    // number 0 can be edited and saved.
    if (settingValue_) openKeypad(ui, 0, kHighestCondition, [this](int value) { setValue(static_cast<u32>(value)); });
}

/// What a former panel has saved leaves this one open.
void LCheckSetting::onSaved() {
    if (requests.answered()) setClosedEvent();
}

void LCheckSetting::save() {
    // Before the rules are known the switches show only the layout's state, and sending them would
    // overwrite what the server keeps.
    if (!settingValue_) return;
    requestQuietly(kJoinRulesSaved, [this] {
        KXSenderHandler::reqLCheckSeting(ui["button2"].isChecked(), *settingValue_, ui["button3"].isChecked());
    });
}
