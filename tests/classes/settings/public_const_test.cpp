/*
 * These tests read the game's fixed tables and small configuration files and check the values that
 * come out: names, the memory budget, camera shake, voices of figures and distances on the globe.
 * FilePlaces is created before anything is read and lives to the end of its test. Several of the
 * objects are shared instances, so what one test changes in them can still be there in the next.
 */
#include "Classes/settings/public_const.h"

#include <gtest/gtest.h>

#include "Classes/settings/game_config_parameter.h"
#include "Classes/settings/gps_config.h"
#include "Classes/settings/npc_voice_config.h"
#include "Classes/settings/text_parse.h"
#include "kxtek/files/ini.h"
#include "kxtek/platform/android_mem_info.h"
#include "tests/kxtek/files/file_places.h"

namespace {

TEST(PublicConst, NamesWhatHasANumber) {
    const FilePlaces places;
    PublicConst& constants = *PublicConst::getInstance();
    constants.init();
    // Names are compared with the text table by number and not by wording, so new wording in the
    // table doesn't break the test.
    const struct {
        std::string name;
        int table, id;
    } kCases[] = {
        {constants.getRecommendProfession(1), 1, 26},   {constants.getRecommendProfession(23), 1, 116},
        {constants.getRecommendProfession(35), 1, 122}, {constants.professionGroupNames[3], 1, 29},
        {constants.chatChannelNames[2], 0, 229},        {constants.partNames[12], 1, 191},
        {constants.equipTypeNames[20], 1, 136},         {PublicConst::getCountry(1), 1, 173},
        {PublicConst::getCountry(2), 1, 174},           {PublicConst::getCountry(0), 1, 175},
    };
    for (const auto& c : kCases) EXPECT_EQ(c.name, TextParse::getString(c.table, c.id));
    // Codes outside the groups and in the gaps between them give an empty name, not a neighbour's.
    for (const int code : {0, 6, 10, 36, 41, -1}) EXPECT_EQ(constants.getRecommendProfession(code), "") << code;

    constants.faceCodes = {};
    constants.faceCodes[0] = "aa";
    // Only the first two characters count as the code; the rest must not disturb the search.
    constants.faceCodes[23] = "b1 and more";
    EXPECT_EQ(constants.getFaceIndex('a', 'a'), 0);
    EXPECT_EQ(constants.getFaceIndex('b', '1'), 23);
    EXPECT_EQ(constants.getFaceIndex('b', '2'), -1);
}

TEST(PublicConst, SharesOutTheDevicesMemory) {
    constexpr s64 kMiB = 1 << 20;
    // The larger budget begins at exactly 1000 MiB. 4096 MiB is 2 to the power of 32, which would
    // become 0 if the size were cut to 32 bits.
    EXPECT_EQ(PublicConst::budgetFor(999 * kMiB), 400);
    EXPECT_EQ(PublicConst::budgetFor(1000 * kMiB), 500);
    EXPECT_EQ(PublicConst::budgetFor(4096 * kMiB), 500) << "more than 32 bits hold";

    PublicConst& constants = *PublicConst::getInstance();
    // The total has to be known first, because the free memory is what remains of it.
    constants.caculateTotalMemory();
    AndroidMemInfo::getAndroidMemInfo()->setPID(0);  // 100 MiB, then
    constants.freshTotalMemory();
    EXPECT_EQ(constants.getFreeMemory(), constants.getTotalMemory() - 100);
    EXPECT_EQ(constants.getOnusedMemory(), 100);
}

TEST(PublicConst, ReadsTheSettingsOfAnimationsOnce) {
    PublicConst& constants = *PublicConst::getInstance();
    const FilePlaces places;
    const IniSimpleToolA* const config = constants.getAnimConfig();
    ASSERT_NE(config, nullptr);
    // The same pointer shows that the second call hands out the loaded file again.
    EXPECT_EQ(constants.getAnimConfig(), config);
}

TEST(GameConfig, TellsHowTheCameraShakes) {
    const FilePlaces places;
    EXPECT_EQ(GameConfigParameter::getInstance()->getVibrateDis(), 6u);
    EXPECT_FLOAT_EQ(GameConfigParameter::getInstance()->getVirateDamping(), 0.9f);
}

TEST(GameConfig, SavesItsDynamicDataAsAnEmptyDocument) {
    const FilePlaces places;
    // The old section must be gone afterwards: saving replaces the file and doesn't merge into it.
    places.write("kdata.ini", "[old]\nkey=1\n");
    GameConfigParameter::saveDynamicData();
    EXPECT_EQ(places.read("kdata.ini").find("old"), std::string::npos);
}

TEST(NpcVoices, AreDrawnFromAllLinesOfTheNpc) {
    const FilePlaces places;
    const NpcVoiceConfig voices;
    std::map<std::string, int> heard;
    // Two lines drawn evenly come about 500 times each. The limit of 300 is so far below that
    // chance won't fail the test, while a line that is clearly preferred will.
    for (int i = 0; i < 1000; ++i) ++heard[voices.getVoiceByNpcID(1001)];
    EXPECT_EQ(heard.size(), 2u);
    EXPECT_GT(heard["elder"], 300);
    EXPECT_GT(heard["elder_low"], 300);
    EXPECT_EQ(voices.getVoiceByNpcID(1002), "102");
    // No number, a known gap or a figure that doesn't exist: each gives an empty name.
    for (const int silent : {0, 1003, 9999}) EXPECT_EQ(voices.getVoiceByNpcID(silent), "") << silent;
}

TEST(Gps, MeasuresTheWayBetweenTwoPlaces) {
    const struct {
        float longitude1, latitude1, longitude2, latitude2, kilometres;
    } kCases[] = {
        {121, 31, 121, 32, 111.32f}, {10, 60, 11, 60, 55.66f}, {121, 31, 121, 31, 0}, {-179.5f, 0, 179.5f, 0, 111.32f}};
    // The result is in metres. One degree of latitude is 111.32 km; at 60 degrees north a degree
    // of longitude is half of that, since cos 60 is 0.5. The last pair lies 359 degrees apart by
    // subtraction but only one degree across the date line.
    for (const auto& c : kCases)
        EXPECT_NEAR(GpsConfig::CalcDistance(c.longitude1, c.latitude1, c.longitude2, c.latitude2) / 1000, c.kilometres,
                    0.01f);
}

}  // namespace
