#pragma once

#include <cstdint>
#include <string>

/// What the Java side knows about the device. A method that is missing there is logged and gives the default.
class CCPlatformConfigExt {
  public:
    /// "android-" and the hardware address; empty by default.
    [[nodiscard]] static std::string getDeviceUUID();
    /// 1: Wi-Fi, 2: mobile data, 3: no connection; 0 by default.
    [[nodiscard]] static int getNetworkConnectedType();
    static constexpr int kNoNetwork = 3;

    /// Free space of the writable folder in KiB; 0 by default.
    [[nodiscard]] static std::int64_t getDirFreeMemory();

    /// Encrypts a text with a public key. Says whether `out` holds something then.
    static bool RSAEnCrypto(const std::string& text, std::string& out, const char* exponent, const char* key);
};
