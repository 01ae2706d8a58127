#include "kxtek/platform/cc_platform_config_ext.h"

#include "engine/java/java_side.h"

namespace {
constexpr char kHelper[] = "com/pelk/engine/KXHelper";
constexpr char kAssets[] = "com/pelk/engine/KXAssetsHelp";
}  // namespace

std::string CCPlatformConfigExt::getDeviceUUID() {
    const auto address = engine::java::call<std::string>(kHelper, "getLocalMacAddress", "()Ljava/lang/String;");
    return address ? "android-" + *address : "";
}

int CCPlatformConfigExt::getNetworkConnectedType() {
    return engine::java::call<int>(kHelper, "getNetworkConnectedType", "()I").value_or(0);
}

std::int64_t CCPlatformConfigExt::getDirFreeMemory() {
    return engine::java::call<std::int64_t>(kAssets, "getCurrentDirFreeMemKB", "()J").value_or(0);
}

bool CCPlatformConfigExt::RSAEnCrypto(const std::string& text, std::string& out, const char* exponent,
                                      const char* key) {
    constexpr char kSignature[] = "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;)Ljava/lang/String;";
    if (auto result = engine::java::call<std::string>(kHelper, "RSAEnCrypto", kSignature, text, exponent, key))
        out = std::move(*result);
    return !out.empty();
}
