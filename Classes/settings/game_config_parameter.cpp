/*
 * Reads the strength and damping of the camera's shaking from an ini file once, when getInstance
 * builds the only object; the getters then answer from memory.
 */
#include "Classes/settings/game_config_parameter.h"

#include "kxtek/files/ini.h"

GameConfigParameter* GameConfigParameter::getInstance() {
    static GameConfigParameter parameters;
    return &parameters;
}

void GameConfigParameter::rendConfigFile() {
    IniSimpleToolA file;
    file.LoadFile("res://config/gameconfig.ini");
    vibrateDistance_ = static_cast<u32>(file.GetLongValue("defaultvibrate", "distance"));
    vibrateDamping_ = static_cast<float>(file.GetDoubleValue("defaultvibrate", "damping"));
}

void GameConfigParameter::saveDynamicData() { IniSimpleToolA().SaveFile("kdata.ini", /*addSignature=*/true); }
