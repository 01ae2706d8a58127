#include "engine/java/device.h"

#include <SDL.h>
#include <strings.h>
#include <unistd.h>

#include <atomic>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <set>

#include "engine/base/log.h"
#include "engine/files/package.h"
#include "engine/java/java_side.h"

namespace engine::java {
namespace {

constexpr const char* kHelper = "com/pelk/engine/KXHelper";
constexpr const char* kAssets = "com/pelk/engine/KXAssetsHelp";
constexpr std::int64_t kMeasured = -1;

std::atomic<Network> currentNetwork{Network::Wifi};
std::atomic<std::int64_t> fixedFreeSpace{kMeasured};
std::atomic<int> brightness{255};  // remembered only: the desktop's own screen stays as it is

std::int64_t freeSpace() {
    const std::int64_t fixed = fixedFreeSpace;
    if (fixed != kMeasured) return fixed;
    std::error_code failure;
    const auto space = std::filesystem::space(writableFolder(), failure);
    return failure ? 0 : static_cast<std::int64_t>(space.available / 1024);
}

/// A line such as "VmRSS:  1234 kB" of a process file, in bytes; 0 without that line.
std::int64_t memoryFigure(const char* file, const std::string& key) {
    std::ifstream in(file);
    for (std::string word; in >> word;) {
        std::int64_t kilobytes = 0;
        if (word == key && in >> kilobytes) return kilobytes * 1024;
    }
    return 0;
}

std::string macAddress() {
    std::error_code failure;
    std::set<std::filesystem::path> cards;  // the same card on every start
    for (const auto& entry : std::filesystem::directory_iterator("/sys/class/net", failure)) cards.insert(entry.path());
    for (const auto& card : cards) {
        std::string address;
        if (std::ifstream(card / "address") >> address && address != "00:00:00:00:00:00") return address;
    }
    return "02:00:00:00:00:00";
}

const Methods kMethods{
    {kHelper, "getLocalMacAddress", "()Ljava/lang/String;", macAddress},
    {kHelper, "getSystemAvaialbeMemorySize", "()J", [] { return memoryFigure("/proc/meminfo", "MemAvailable:"); }},
    {kHelper, "getProcessMemoryUsed", "()J", [] { return memoryFigure("/proc/self/status", "VmRSS:"); }},
    {kHelper, "setScreenBrightness", "(I)V", [](int level) { brightness = level; }},
    {kHelper, "getScreenBrightness", "()I", [] { return brightness.load(); }},
    {kHelper, "getNetworkConnectedType", "()I", [] { return currentNetwork.load(); }},
    {kHelper, "isWiFi", "()Z", [] { return currentNetwork == Network::Wifi; }},
    {kHelper, "openWIFI", "()V", [] { logInfo("the desktop has no Wi-Fi page of its own"); }},
    {kHelper, "getProductName", "()Ljava/lang/String;", [] { return std::string(SDL_GetPlatform()); }},
    {kHelper, "openURL", "(Ljava/lang/String;)V", openWebAddress},
    {kAssets, "getCurrentDirFreeMemKB", "()J", freeSpace},
};

}  // namespace

void setNetwork(Network network) { currentNetwork = network; }

void setFreeSpace(std::optional<std::int64_t> kilobytes) { fixedFreeSpace = kilobytes.value_or(kMeasured); }

bool openWebAddress(const std::string& address) {
    if (strncasecmp(address.c_str(), "http://", 7) != 0 && strncasecmp(address.c_str(), "https://", 8) != 0) {
        logWarning("no web address, not opened: %s", address.c_str());
        return false;
    }
    logInfo("web page: %s", address.substr(0, address.find('?')).c_str());  // what follows may be private
    const char* screen = SDL_GetCurrentVideoDriver();
    const bool visible = screen && std::strcmp(screen, "offscreen") != 0;
    return !visible || SDL_OpenURL(address.c_str()) == 0;
}

void reportStorage() {
    constexpr const char* kMethod = "nativeCheckSDCard";
    constexpr const char* kSignature = "(ZLjava/lang/String;Ljava/lang/String;IJ)V";
    if (!isDefined(kAssets, kMethod, kSignature)) return;
    std::string folder = writableFolder();
    folder.pop_back();
    callVoid(kAssets, kMethod, kSignature, false, folder, "", static_cast<int>(getpid()), freeSpace());
}

}  // namespace engine::java
