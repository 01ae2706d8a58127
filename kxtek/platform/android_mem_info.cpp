#include "kxtek/platform/android_mem_info.h"

#include <fstream>
#include <limits>
#include <string>

namespace {

/// The figure of a line such as "VmRSS:  1234 kB"; 0 without that line.
s64 figureOf(const std::string& file, const std::string& key) {
    std::ifstream in(file);
    for (std::string word; in >> word; in.ignore(std::numeric_limits<std::streamsize>::max(), '\n')) {
        s64 kilobytes = 0;
        if (word == key && in >> kilobytes) return kilobytes * 1024;
    }
    return 0;
}

s64 deviceFigure(const char* key) { return figureOf("/proc/meminfo", key); }

}  // namespace

AndroidMemInfo* AndroidMemInfo::getAndroidMemInfo() {
    static AndroidMemInfo figures;
    return &figures;
}

s64 AndroidMemInfo::GetTotalPhys() { return deviceFigure("MemTotal:"); }
s64 AndroidMemInfo::GetAvailPhys() { return deviceFigure("MemFree:"); }
s64 AndroidMemInfo::GetInActivePhys() { return deviceFigure("Inactive:"); }

s64 AndroidMemInfo::statusFigure(const char* key) const {
    return figureOf("/proc/" + std::to_string(processId_) + "/status", key);
}

s64 AndroidMemInfo::getProcessMem() const { return statusFigure("VmSize:"); }

s64 AndroidMemInfo::getCurrentMem() const {
    constexpr s64 kUnknown = 100 << 20;
    const s64 resident = statusFigure("VmRSS:");
    return resident != 0 ? resident : kUnknown;
}
