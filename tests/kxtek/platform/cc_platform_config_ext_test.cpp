/*
 * Checks the platform layer against a Java side that the tests fill in: they register methods with
 * the signatures the native code calls, or set the network and storage it reports, and then read
 * the result through the native classes. Encryption is checked from the other end, by a KeyOwner
 * that makes a key pair, hands out the public half as text and decrypts what comes back. Some
 * memory figures are compared with the system's own.
 */
#include "kxtek/platform/cc_platform_config_ext.h"

#include <gtest/gtest.h>
#include <openssl/evp.h>
#include <openssl/rsa.h>
#include <openssl/x509.h>
#include <unistd.h>

#include "engine/java/device.h"
#include "engine/java/java_side.h"
#include "kxtek/base/string_format.h"
#include "kxtek/files/file_control.h"
#include "kxtek/platform/android_mem_info.h"
#include "kxtek/platform/pelk_platform_helper.h"
#include "tests/kxtek/files/file_places.h"
#include "tests/support/expect_log.h"

namespace {

namespace java = engine::java;
constexpr char kHelper[] = "com/pelk/engine/KXHelper";

TEST(PlatformConfig, AsksTheJavaSide) {
    const java::Methods device{
        {kHelper, "getLocalMacAddress", "()Ljava/lang/String;", [] { return std::string("02:00:00:00:00:00"); }}};
    EXPECT_EQ(CCPlatformConfigExt::getDeviceUUID(), "android-02:00:00:00:00:00");

    CCPlatformConfigExt::setScreenBrightness(90);
    EXPECT_EQ(CCPlatformConfigExt::getCurrenBrigthness(), 90);
    CCPlatformConfigExt::setScreenBrightness(255);

    // Wi-Fi is expected from the start, and the test puts it back after trying the mobile network.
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

/// Whoever has both halves of a key.
class KeyOwner {
  public:
    // The modulus of 512 bits fixes the sizes used below: a cipher block is 64 bytes.
    KeyOwner() : key_(EVP_RSA_gen(512)) {}
    ~KeyOwner() { EVP_PKEY_free(key_); }

    [[nodiscard]] std::string publicKey() const {
        // With a null pointer, i2d_PUBKEY allocates the buffer itself, and the caller has to
        // release it with OPENSSL_free.
        unsigned char* der = nullptr;
        const int size = i2d_PUBKEY(key_, &der);
        std::string hexadecimal;
        for (int i = 0; i < size; ++i) hexadecimal += kxStringFormat("{0%02x}", static_cast<int>(der[i]));
        OPENSSL_free(der);
        return hexadecimal;
    }
    [[nodiscard]] std::string decrypt(const std::string& cipher) const {
        // Two hexadecimal digits make one byte, so 128 digits give the 64 bytes of a block.
        std::string bytes(cipher.size() / 2, '\0');
        for (std::size_t i = 0; i < bytes.size(); ++i)
            bytes[i] = static_cast<char>(std::stoi(cipher.substr(2 * i, 2), nullptr, 16));
        std::string text(64, '\0');
        // size goes in as the room available and comes back as the length of the text, which is
        // why the result is cut to it.
        std::size_t size = text.size();
        EVP_PKEY_CTX* const context = EVP_PKEY_CTX_new(key_, nullptr);
        const auto* from = reinterpret_cast<const unsigned char*>(bytes.data());
        EXPECT_EQ(EVP_PKEY_decrypt_init(context), 1);
        EXPECT_EQ(EVP_PKEY_decrypt(context, reinterpret_cast<unsigned char*>(text.data()), &size, from, bytes.size()),
                  1);
        EVP_PKEY_CTX_free(context);
        return text.substr(0, size);
    }

  private:
    EVP_PKEY* const key_;
};

TEST(PlatformConfig, EncryptsForTheOwnerOfAKey) {
    const KeyOwner service;
    const std::string key = service.publicKey();
    std::string cipher, other;
    ASSERT_TRUE(CCPlatformConfigExt::RSAEnCrypto("päss word", cipher, "65537", key.c_str()));
    // The padding contains random bytes, so the same text and key give another cipher.
    ASSERT_TRUE(CCPlatformConfigExt::RSAEnCrypto("päss word", other, "65537", key.c_str()));
    EXPECT_EQ(service.decrypt(cipher), "päss word");
    EXPECT_NE(cipher, other) << "equal passwords would show";
    EXPECT_EQ(cipher.find_first_not_of("0123456789ABCDEFabcdef"), std::string::npos) << "a form takes it as it is";

    const struct {
        // The last text is one byte too long: the padding takes at least 11 of the 64 bytes, which
        // leaves 53.
        std::string text, key;
    } kBad[] = {{"secret", ""}, {"secret", "30"}, {"secret", "no key"}, {std::string(54, 'x'), key}};
    for (const auto& c : kBad) {
        // The old content shows that a failure empties the output instead of leaving it alone.
        cipher = "an old one";
        EXPECT_FALSE(CCPlatformConfigExt::RSAEnCrypto(c.text, cipher, "65537", c.key.c_str()));
        EXPECT_EQ(cipher, "");
    }
}

TEST(PlatformConfig, LearnsWhereToWriteAndWhichProcessThisIs) {
    const FilePlaces places;
    java::reportStorage();
    EXPECT_EQ(std::string(FileControl::getSdCardPath()) + "/", places.path());
    const AndroidMemInfo& memory = *AndroidMemInfo::getAndroidMemInfo();
    const long page = sysconf(_SC_PAGESIZE);
    // One factor is widened before the multiplication, because the product can exceed a 32-bit
    // long: 1048576 pages of 4096 bytes are 4 GiB.
    EXPECT_EQ(memory.GetTotalPhys(), s64{sysconf(_SC_PHYS_PAGES)} * page);
    EXPECT_GT(memory.GetAvailPhys(), 0);
    EXPECT_LT(memory.GetAvailPhys(), memory.GetTotalPhys());
    EXPECT_GT(memory.GetInActivePhys(), 0);
    EXPECT_GT(memory.getCurrentMem(), page);
    EXPECT_GT(memory.getProcessMem(), memory.getCurrentMem());
}

TEST(MemoryInfo, AssumesAHundredMebibytesOfAnUnknownProcess) {
    AndroidMemInfo memory;
    // An object made directly, not through getAndroidMemInfo, answers with 100 * 1024 * 1024
    // bytes.
    EXPECT_EQ(memory.getCurrentMem(), 104857600);
    EXPECT_EQ(memory.getProcessMem(), 0);
}

TEST(PlatformHelper, SaysWhetherANoteCouldBeSet) {
    // No Java method is registered yet, so the call fails and logs an error; the expectation has
    // to be in place before it.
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
