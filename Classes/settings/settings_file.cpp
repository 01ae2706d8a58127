/*
 * Loads the settings on construction and writes them back on save(), where a failure is merely
 * logged.
 */
#include "Classes/settings/settings_file.h"

#include "engine/base/log.h"

SettingsFile::SettingsFile() { LoadFile("save://pelkset.ini"); }

void SettingsFile::save() const {
    if (SaveFile("save://pelkset.ini", /*addSignature=*/true, /*synced=*/true) != 0)
        engine::logWarning("the settings can't be saved");
}
