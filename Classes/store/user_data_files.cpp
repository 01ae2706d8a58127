// What the player store keeps on the device or reads from the game's files, and which resource packs a map needs.

#include "Classes/settings/public_const.h"
#include "Classes/settings/settings_file.h"
#include "Classes/settings/text_parse.h"
#include "Classes/store/resource_data.h"
#include "Classes/store/user_data.h"
#include "kxtek/base/string_format.h"
#include "kxtek/base/strings.h"
#include "kxtek/files/xml_node.h"

namespace {

// Pack levels that getCurLocalRes checks, in ascending order, so its result is ascending too.
// Level 0 is absent because packName gives it the same pack as level 10.
constexpr int kPackLevels[] = {10, 30, 50, 80};

// Level 0 stands for the basic pack: 0 and 10 both give "res10", 30 gives "res30".
std::string packName(int packLevel) { return "res" + std::to_string(packLevel == 0 ? 10 : packLevel); }

}  // namespace

// ---- Resource packs ----

bool UserData::isResourceExist(int packLevel) {
    return ResourceData::getInstnce()->isFinishDownLoad(packName(packLevel));
}

std::vector<int> UserData::getCurLocalRes() {
    std::vector<int> there;
    for (const int packLevel : kPackLevels)
        if (isResourceExist(packLevel)) there.push_back(packLevel);
    return there;
}

void UserData::addDownloadResources(const std::vector<int>& packLevels) {
    // Each call replaces the list, so downloadResList holds only the missing packs of the latest
    // question, whichever method asked.
    downloadResList.clear();
    for (const int packLevel : packLevels)
        if (!isResourceExist(packLevel)) downloadResList.push_back(packName(packLevel));
}

bool UserData::getSlicedDownloadScene(int resourceLevel) {
    constexpr int kTipTable = 9, kLandIsMissing = 37, kLandIsMissingAtLevel = 38;
    // The tip with a number is for a player above 29 on a map of at most 29: level 35 and resource
    // level 20 give the text with 35. A low map with a low player keeps a tip that is already set.
    if (resourceLevel <= 29 && level > 29)
        slicedDownTip = kxStringFormat(TextParse::getString(kTipTable, kLandIsMissingAtLevel), level);
    else if (resourceLevel > 29 || slicedDownTip.empty())
        slicedDownTip = TextParse::getString(kTipTable, kLandIsMissing);

    // Levels 0 and 30 are needed by every map. Resource level 29 adds nothing, 30 adds pack 50,
    // and 50 adds pack 80 as well.
    std::vector<int> needed{0, 30};
    if (resourceLevel >= 30) needed.push_back(50);
    if (resourceLevel >= 50) needed.push_back(80);
    addDownloadResources(needed);
    return !downloadResList.empty();
}

s64 UserData::needToDownloadAllOthersRes() {
    addDownloadResources({50, 80});
    return ResourceData::getInstnce()->needDownloadFileSize(downloadResList);
}

IniSimpleToolA* UserData::getResourceDownloadConfig() {
    // The file is loaded at the first call and then kept. The store owns the object, so callers
    // must not delete it.
    if (!resourceConfig_) {
        resourceConfig_ = std::make_unique<IniSimpleToolA>();
        resourceConfig_->LoadFile("config/resourceconfig.ini");
    }
    return resourceConfig_.get();
}

int UserData::getResourceLv(int map) {
    return getResourceDownloadConfig()->GetLongValue("map", std::to_string(map).c_str(), 0);
}

// ---- The settings file ----

void UserData::setMoBaInfo(const std::string& key, const std::string& value) const {
    SettingsFile settings;
    // The section name joins settingsSection and the key with an underscore. getMoBaInfo must
    // build the same name, or it falls back to "0".
    settings.SetValue((settingsSection + "_" + key).c_str(), "num", value.c_str());
    settings.save();
}

std::string UserData::getMoBaInfo(const std::string& key) const {
    return SettingsFile().GetValue((settingsSection + "_" + key).c_str(), "num", "0");
}

void UserData::saveShareGameInfoToIni(int iconType) const {
    SettingsFile settings;
    settings.SetValue(settingsSection.c_str(), "iconType", std::to_string(iconType).c_str());
    settings.save();
}

int UserData::getShareGameInfoToIni() const {
    return stringToInt(SettingsFile().GetValue(settingsSection.c_str(), "iconType", "0"));
}

// ---- The market ----

void UserData::readMarketOrderCheckXML() {
    // Cleared before parsing, so an unreadable file leaves no checks rather than old ones.
    marketOrderChecks.clear();
    const auto root = XMLNode::parseFromFile("gamedata/marketOrder.xml");
    if (!root) return;
    for (const XMLNode* const entry : *root) {
        sOrderItemCheck check;
        for (const XMLNode* const value : *entry) {
            if (value->getName() == "itemId") check.itemId = static_cast<u32>(value->getValueAsInt());
            if (value->getName() == "itemName") check.itemName = value->getValue();
            if (value->getName() == "isSellable") check.isSellable = value->getValueAsInt() != 0;
            if (value->getName() == "isMultiable") check.isMultiable = value->getValueAsInt() != 0;
        }
        // The key is in lower case, so a search must lower its text as well. Entries without a
        // name are dropped.
        if (!check.itemName.empty()) marketOrderChecks.emplace(toLowerCase(check.itemName), check);
    }
}
