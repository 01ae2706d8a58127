#pragma once

#include <cstdint>
#include <string>

/// What the Java side knows about the device and does with it. A method that is missing there is logged and gives the
/// default.
class CCPlatformConfigExt {
  public:
    /// "android-" and the hardware address; empty by default.
    [[nodiscard]] static std::string getDeviceUUID();

    /// Free space of the writable folder in KiB; 0 by default.
    [[nodiscard]] static std::int64_t getDirFreeMemory();

    // From 0 to 255.
    static void setScreenBrightness(int level);
    [[nodiscard]] static int getCurrenBrigthness();  // full by default

    /// 1: Wi-Fi, 2: mobile data, 3: no connection; 0 by default.
    [[nodiscard]] static int getNetworkConnectedType();
    static constexpr int kNoNetwork = 3;
    [[nodiscard]] static bool isWiFi();
    /// Opens the system's page of Wi-Fi settings.
    static void openWIFI();
    /// Shows a web page outside the game.
    static void openURL(const std::string& address);

    /// Encrypts a text with a public key. False, and `out` is empty, when that fails.
    static bool RSAEnCrypto(const std::string& text, std::string& out, const char* exponent, const char* key);

    // Only kept: nothing in the game calls these.
    [[nodiscard]] static std::string getProductName();  // empty by default

    // In bytes; 0 by default.
    [[nodiscard]] static std::int64_t getFreeMemory();
    [[nodiscard]] static std::int64_t getSelfMemory();
};
