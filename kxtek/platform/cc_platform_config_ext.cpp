/*
 * Asks two Java helper classes about the device and passes a few requests on to them. Each query
 * is one call whose missing answer is replaced by a default, so callers get a plain value and
 * can't tell the two apart. The other direction is kStorageReport, through which Java delivers the
 * storage folders and the process id.
 */
#include "kxtek/platform/cc_platform_config_ext.h"

#include "engine/java/java_side.h"
#include "kxtek/files/file_control.h"
#include "kxtek/platform/android_mem_info.h"

namespace java = engine::java;

namespace {

constexpr char kHelper[] = "com/pelk/engine/KXHelper";
constexpr char kAssets[] = "com/pelk/engine/KXAssetsHelp";
constexpr int kFullBrightness = 255;

// The Java side tells once, before the launch, where files may be written.
const java::Methods kStorageReport{
    {kAssets, "nativeCheckSDCard", "(ZLjava/lang/String;Ljava/lang/String;IJ)V",
     [](bool hasSDCard, const std::string& innerPath, const std::string& sdCardPath, int processId, std::int64_t) {
         FileControl::setSDCardData(hasSDCard, innerPath.c_str(), sdCardPath.c_str());
         // Until this has run, AndroidMemInfo asks about process 0. The last number that Java
         // sends is dropped.
         AndroidMemInfo::getAndroidMemInfo()->setPID(processId);
     }},
};

}  // namespace

std::string CCPlatformConfigExt::getDeviceUUID() {
    const auto address = java::call<std::string>(kHelper, "getLocalMacAddress", "()Ljava/lang/String;");
    // Without an answer the prefix is left out too, so that an empty text can stand for "unknown".
    return address ? "android-" + *address : "";
}

std::string CCPlatformConfigExt::getProductName() {
    return java::call<std::string>(kHelper, "getProductName", "()Ljava/lang/String;").value_or("");
}

std::int64_t CCPlatformConfigExt::getFreeMemory() {
    return java::call<std::int64_t>(kHelper, "getSystemAvaialbeMemorySize", "()J").value_or(0);
}

std::int64_t CCPlatformConfigExt::getSelfMemory() {
    return java::call<std::int64_t>(kHelper, "getProcessMemoryUsed", "()J").value_or(0);
}

std::int64_t CCPlatformConfigExt::getDirFreeMemory() {
    // This figure is in KiB, while the two memory figures above are in bytes.
    return java::call<std::int64_t>(kAssets, "getCurrentDirFreeMemKB", "()J").value_or(0);
}

void CCPlatformConfigExt::setScreenBrightness(int level) {
    java::callVoid(kHelper, "setScreenBrightness", "(I)V", level);
}

int CCPlatformConfigExt::getCurrenBrigthness() {
    return java::call<int>(kHelper, "getScreenBrightness", "()I").value_or(kFullBrightness);
}

int CCPlatformConfigExt::getNetworkConnectedType() {
    // The default differs from kNoNetwork, so a missing answer doesn't count as a lost connection.
    return java::call<int>(kHelper, "getNetworkConnectedType", "()I").value_or(0);
}

bool CCPlatformConfigExt::isWiFi() { return java::call<bool>(kHelper, "isWiFi", "()Z").value_or(false); }

void CCPlatformConfigExt::openWIFI() { java::callVoid(kHelper, "openWIFI", "()V"); }

void CCPlatformConfigExt::openURL(const std::string& address) {
    java::callVoid(kHelper, "openURL", "(Ljava/lang/String;)V", address);
}

bool CCPlatformConfigExt::RSAEnCrypto(const std::string& text, std::string& out, const char* exponent,
                                      const char* key) {
    constexpr char kSignature[] = "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;)Ljava/lang/String;";
    // `out` is overwritten in any case. An empty answer from Java counts as a failure, just like
    // none.
    out = java::call<std::string>(kHelper, "RSAEnCrypto", kSignature, text, exponent, key).value_or("");
    return !out.empty();
}
