/*
 * Reads and changes one INI file in a folder named after the role's id. The constructor loads it
 * once, the getters answer from memory, and each setter writes the whole file back.
 */
#include "Classes/store/role_file.h"

#include "Classes/store/running.h"
#include "engine/base/log.h"
#include "kxtek/files/file_control.h"

RoleFile::RoleFile(const std::string& name, const std::string& packagedName)
    : folder_(std::to_string(ownRoleId())), path_("save://" + folder_ + "/" + name) {
    // If neither file loads, the values stay empty and the getters give their fallbacks.
    if (values_.LoadFile(path_.c_str()) != 0) values_.LoadFile(("res://" + packagedName).c_str());
}

int RoleFile::getInt(const std::string& section, const std::string& key, int fallback) const {
    return values_.GetLongValue(section.c_str(), key.c_str(), fallback);
}

bool RoleFile::getBool(const std::string& section, const std::string& key) const {
    return values_.GetBoolValue(section.c_str(), key.c_str());
}

void RoleFile::setInt(const std::string& section, const std::string& key, int value) {
    values_.SetLongValue(section.c_str(), key.c_str(), value);
    save();
}

void RoleFile::setBool(const std::string& section, const std::string& key, bool value) {
    values_.SetBoolValue(section.c_str(), key.c_str(), value);
    save();
}

void RoleFile::save() const {
    const UserLocationScope location(kWritableLocation);
    // After a failure the new value still stands in memory, but only there.
    if (!FileControl::createDir(folder_) || values_.SaveFile(path_.c_str()) != 0)
        engine::logWarning("%s can't be saved", path_.c_str());
}
