#pragma once

#include <string>

#include "kxtek/files/ini.h"

/// An INI file of the role that plays, in the role's folder of the writable storage. It begins as a copy of the file of
/// that name in the app package, if there is one. Let it live for one statement or one short block:
///
///     RoleFile("FirstAction.ini").setBool("FirstSet", "laba", true);
class RoleFile {
  public:
    explicit RoleFile(const std::string& name) : RoleFile(name, name) {}
    /// For a file that the package has under another name.
    RoleFile(const std::string& name, const std::string& packagedName);

    // The fallback, and false, for what isn't there.
    [[nodiscard]] int getInt(const std::string& section, const std::string& key, int fallback = 0) const;
    [[nodiscard]] bool getBool(const std::string& section, const std::string& key) const;
    // Saved at once.
    void setInt(const std::string& section, const std::string& key, int value);
    void setBool(const std::string& section, const std::string& key, bool value);

  private:
    void save() const;

    const std::string folder_;
    const std::string path_;
    IniSimpleToolA values_;
};
