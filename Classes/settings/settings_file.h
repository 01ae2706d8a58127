#pragma once

#include "kxtek/files/file_control.h"
#include "kxtek/files/ini.h"

/// The player's settings on this device. Several features keep values there: each reads the file, changes its own keys
/// and saves the whole. Let it live for one statement or one short block.
class SettingsFile : public IniSimpleToolA {
  public:
    SettingsFile();
    void save() const;

  private:
    UserLocationScope location_{kWritableLocation};
};
