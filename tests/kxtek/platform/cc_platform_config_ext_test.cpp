#include "kxtek/platform/cc_platform_config_ext.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include "engine/java/device.h"
#include "engine/java/java_side.h"
#include "kxtek/files/file_control.h"
#include "kxtek/platform/android_mem_info.h"
#include "kxtek/platform/pelk_platform_helper.h"
#include "tests/kxtek/files/file_places.h"
#include "tests/support/expect_log.h"

namespace {

namespace java = engine::java;
constexpr char kHelper[] = "com/pelk/engine/KXHelper";
constexpr char kEncrypt[] = "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;)Ljava/lang/String;";

TEST(PlatformConfig, AsksTheJavaSide) {
    const java::Methods device{
        {kHelper, "getLocalMacAddress", "()Ljava/lang/String;", [] { return std::string("02:00:00:00:00:00"); }}};
    EXPECT_EQ(CCPlatformConfigExt::getDeviceUUID(), "android-02:00:00:00:00:00");

    CCPlatformConfigExt::setScreenBrightness(90);
    EXPECT_EQ(CCPlatformConfigExt::getCurrenBrigthness(), 90);
    CCPlatformConfigExt::setScreenBrightness(255);

    EXPECT_TRUE(CCPlatformConfigExt::isWiFi());
    java::setNetwork(java::Network::Mobile);
    EXPECT_FALSE(CCPlatformConfigExt::isWiFi());
    EXPECT_EQ(CCPlatformConfigExt::getNetworkConnectedType(), 2);
    java::setNetwork(java::Network::Wifi);

    java::setFreeSpace(77);
    EXPECT_EQ(CCPlatformConfigExt::getDirFreeMemory(), 77);
    java::setFreeSpace({});
    EXPECT_GT(CCPlatformConfigExt::getFreeMemory(), 0);
    EXPECT_GT(CCPlatformConfigExt::getSelfMemory(), 0);
}

TEST(PlatformConfig, NeverPassesAnOldTextOffAsACipher) {
    std::string cipher = "an old one";
    expectErrorLine("RSAEnCrypto");
    EXPECT_FALSE(CCPlatformConfigExt::RSAEnCrypto("secret", cipher, "65537", "30"));
    EXPECT_EQ(cipher, "");

    const java::Methods keys{{kHelper, "RSAEnCrypto", kEncrypt,
                              [](const std::string& text, const std::string& exponent, const std::string& key) {
                                  return text.empty() ? text : text + exponent + key;
                              }}};
    EXPECT_TRUE(CCPlatformConfigExt::RSAEnCrypto("secret", cipher, "65537", "30"));
    EXPECT_EQ(cipher, "secret6553730");
    EXPECT_FALSE(CCPlatformConfigExt::RSAEnCrypto("", cipher, "65537", "30"));
    EXPECT_EQ(cipher, "");
}

TEST(PlatformConfig, LearnsWhereToWriteAndWhichProcessThisIs) {
    const FilePlaces places;
    java::reportStorage();
    EXPECT_EQ(std::string(FileControl::getSdCardPath()) + "/", places.path());
    const AndroidMemInfo& memory = *AndroidMemInfo::getAndroidMemInfo();
    const long page = sysconf(_SC_PAGESIZE);
    EXPECT_EQ(memory.GetTotalPhys(), s64{sysconf(_SC_PHYS_PAGES)} * page);
    EXPECT_GT(memory.GetAvailPhys(), 0);
    EXPECT_LT(memory.GetAvailPhys(), memory.GetTotalPhys());
    EXPECT_GT(memory.GetInActivePhys(), 0);
    EXPECT_GT(memory.getCurrentMem(), page);
    EXPECT_GT(memory.getProcessMem(), memory.getCurrentMem());
}

TEST(MemoryInfo, AssumesAHundredMebibytesOfAnUnknownProcess) {
    AndroidMemInfo memory;
    EXPECT_EQ(memory.getCurrentMem(), 104857600);
    EXPECT_EQ(memory.getProcessMem(), 0);
}

TEST(PlatformHelper, SaysWhetherANoteCouldBeSet) {
    expectErrorLine("setNotification");
    EXPECT_FALSE(PelkPlatformHelper::setNotification("a", "b", "c", 1, 2));
    std::string heard;
    const java::Methods notes{
        {"com/pelk/tools/YQNotification", "setNotification",
         "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;II)Z",
         [&](const std::string& a, const std::string& b, const std::string& c, int value1, int value2) {
             heard = a + b + c + std::to_string(value1) + std::to_string(value2);
             return false;  // the system's own answer doesn't count
         }}};
    EXPECT_TRUE(PelkPlatformHelper::setNotification("a", "b", "c", 1, 2));
    EXPECT_EQ(heard, "abc12");
}

}  // namespace
