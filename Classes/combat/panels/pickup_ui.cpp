/*
 * Shows one switch for each quality of drop and writes each change straight into the store's
 * DefendSelfAI. A single table ties a switch to its label and to the getter and setter of its
 * setting. Filling the panel, colouring the labels and handling a tap all walk that table. The
 * label colours are taken from the switches, so they have to be refreshed after the switches
 * change.
 */
#include "Classes/combat/panels/pickup_ui.h"

#include "Classes/combat/defend_self_ai.h"
#include "Classes/combat/panels/auto_fight_ui.h"
#include "Classes/settings/colours.h"
#include "Classes/store/user_data.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "kxtek/layout/image_box.h"

namespace {

const PanelLayout kPickupLayout{"guaji/ui_fuzhubaohu_xuan_1.gui.xml",
                                {"button1", "button2", "button3", "button4", "t1", "t2", "t3", "t4", "close"}};

// A row holds member pointers, so the loops below need no case for a single quality. A widget
// added here also has to be in the names of kPickupLayout.
constexpr struct {
    const char* widget;
    const char* label;
    bool (DefendSelfAI::*get)() const;
    void (DefendSelfAI::*set)(bool);
} kPickupSwitches[] = {
    {"button1", "t1", &DefendSelfAI::getPuWhiteFunction, &DefendSelfAI::setPuWhiteFunction},
    {"button2", "t2", &DefendSelfAI::getpuGreenFunction, &DefendSelfAI::setPuGreenFunction},
    {"button3", "t3", &DefendSelfAI::getPuBuleFunction, &DefendSelfAI::setPuBuleFunction},
    {"button4", "t4", &DefendSelfAI::getpuPurpleFunction, &DefendSelfAI::setPuPurpleFunction},
};
constexpr int kPickedUpColour = 0x00FF00;
constexpr int kLeftLyingColour = kSand;

}  // namespace

bool PickupUI::init() {
    // updateUI uses the settings without a test of its own, so the panel must not open when there
    // are none.
    if (!store().getProtectionAI() || !open(kPickupLayout)) return false;
    for (const auto& option : kPickupSwitches) ui[option.label].disable();  // the switch lies under it
    // The switches come first: updateButtonText reads their checked state.
    updateUI();
    updateButtonText();
    return true;
}

void PickupUI::setUIAppearEffect() {
    // The size is set before the animation is made, which is given it as an argument.
    setContentSize(KXUIEditDecode::getRealUsedScreenSize());
    appear = UIAppear::createScaleAnimationByPosition(this, getContentSize(), origin_, this);
    appear->runAppearAnimation();
}

void PickupUI::updateUI() {
    for (const auto& option : kPickupSwitches) ui[option.widget].check((store().getProtectionAI()->*option.get)());
    // A layout may say that the better qualities are still locked, and then has other pictures for them.
    const auto* const purple = ui["button4"].as<KXUIEComponent>();
    const bool locked = purple && purple->getEditUserTag() > 0;
    // The names of three characters are the locked look. When locked, "t31" (3 == 3) is shown and
    // "t3" (2 == 3) hidden; otherwise it is the other way round.
    for (const std::string name : {"t3", "t31", "t32", "t4", "t41", "t42"})
        Widget(ui[name].as<KXImageBox>()).show(locked == (name.size() == 3));
}

void PickupUI::updateButtonText() {
    for (const auto& option : kPickupSwitches)
        ui[option.label].setColor(ui[option.widget].isChecked() ? kPickedUpColour : kLeftLyingColour);
}

void PickupUI::onTouchInUE(const std::string& name, UIBaseComponent* widget) {
    for (const auto& option : kPickupSwitches) {
        if (name != option.widget) continue;
        // The setting takes the state that the switch now shows. If the settings have gone
        // meanwhile, only the looks change.
        if (DefendSelfAI* const settings = store().getProtectionAI())
            (settings->*option.set)(Widget(widget).isChecked());
        AutoFightUI::showTickEffect(widget);
        return updateButtonText();
    }
    if (name != "Z") setClosedEvent();
}
