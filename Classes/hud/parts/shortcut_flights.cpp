/*
 * Keeps a pending flag for each of the three shortcuts in the player store and turns a set flag
 * into an icon that flies from the middle of the screen to its button. Reaching the level sets the
 * flag; the landing enables the button, clears the flag and writes the three flags to the role's
 * file. loadActionFly has to fill the flags before playPending reads them.
 */
#include "Classes/hud/parts/shortcut_flights.h"

#include "Classes/hud/panels/kx_fast_activity_panel.h"
#include "Classes/hud/parts/hud_panels.h"
#include "Classes/hud/parts/hud_parts.h"
#include "Classes/store/role_file.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "engine/run/action.h"
#include "kxtek/base/strings.h"
#include "kxtek/files/ini.h"

namespace {

constexpr struct ShortcutLook {
    const char* button;
    const char* icon;
    const char* key;  // in the role's file
} kShortcutLooks[] = {
    {"gnFirst", "mainui1/baitabn", "funcID1"},
    {"gnSecond", "mainui1/jiaoyihang", "funcID2"},
    {"gnThird", "mainui1/xiulian", "funcID3"},
};
constexpr int kShortcutNumbers[] = {1, 2, 3};
constexpr const char* kFlightFile = "ActionFly.ini";
constexpr const char* kFlightSection = "flySet";

const ShortcutLook& lookOf(int shortcut) { return kShortcutLooks[shortcut - 1]; }
u32& flightPending(int shortcut) { return store().actionFly[static_cast<std::size_t>(shortcut - 1)]; }

}  // namespace

// Shortcut 2 reads ACTION2 in section OPENLV; a missing entry means level 1. The file stays in
// memory after the first success, and a failed load is tried again at the next call.
int ShortcutFlights::openLevel(int shortcut) {
    static IniSimpleToolA file;
    static bool loaded = false;
    if (!loaded) loaded = file.LoadFile("res://config/actionconfig.ini") == 0;
    return stringToInt(file.GetValue("OPENLV", ("ACTION" + std::to_string(shortcut)).c_str(), "1"));
}

void ShortcutFlights::loadActionFly() {
    const RoleFile file(kFlightFile);
    // A role without an entry gets 1, so a flight he has never seen is pending even below its
    // level; playPending holds it back until then.
    for (const int shortcut : kShortcutNumbers)
        flightPending(shortcut) = file.getInt(kFlightSection, lookOf(shortcut).key, 1) != 0;
}

void ShortcutFlights::saveActionFly() {
    RoleFile file(kFlightFile);
    for (const int shortcut : kShortcutNumbers)
        file.setInt(kFlightSection, lookOf(shortcut).key, flightPending(shortcut) != 0);
}

void ShortcutFlights::playPending() {
    if (!parts().panels.showsShortcuts()) return;
    for (const int shortcut : kShortcutNumbers)
        if (flightPending(shortcut) && store().level >= openLevel(shortcut)) ActionFly(shortcut);
}

void ShortcutFlights::updateActionUnlockState() {
    for (const int shortcut : kShortcutNumbers) {
        // Equality keeps later levels from setting the flag again. A level that was jumped over
        // leaves the flag as it was, and playPending picks it up.
        if (store().level != openLevel(shortcut)) continue;
        flightPending(shortcut) = 1;
        if (parts().panels.showsShortcuts()) ActionFly(shortcut);
    }
}

void ShortcutFlights::ActionFly(int shortcut) {
    // The tag marks a flight under way, so a second call starts no second icon.
    if (hud_.getChildByTag(kShortcutFlightTag + shortcut)) return;
    const engine::Node* const button = widgetOf(surfaceOf(hud_.getFastActivityPanel()), lookOf(shortcut).button);
    engine::Sprite* const icon = UIResourcesManage::spriteWithFile(hudPicture(lookOf(shortcut).icon));
    // With no button or picture there is nothing to fly, but the shortcut must still open.
    if (!button || !icon) return land(shortcut);
    icon->setPosition(screenMiddle());
    hud_.addChild(icon, 99, kShortcutFlightTag + shortcut);
    icon->runAction(engine::sequence({engine::moveTo(kIconFlightSeconds, middleOnHud(hud_, *button)),
                                      engine::callFunction([this, shortcut] { land(shortcut); })}));
}

void ShortcutFlights::land(int shortcut) {
    hud_.removeChildByTag(kShortcutFlightTag + shortcut);
    const Widget panel = surfaceOf(hud_.getFastActivityPanel());
    panel[lookOf(shortcut).button].enable();
    // The third shortcut has a second widget to enable.
    if (shortcut == 3) panel["gnThird2"].enable();
    flightPending(shortcut) = 0;
    saveActionFly();
}
