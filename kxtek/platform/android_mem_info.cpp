/*
 * Finds single figures in the text files under /proc, for the device in meminfo and for the
 * process given to setPID() in its status file. The methods differ in file and key only;
 * figureOf() does the work.
 */
#include "kxtek/platform/android_mem_info.h"

#include <fcntl.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <cstring>

namespace {

/// The figure of a line such as "VmRSS:  1234 kB"; 0 without that line. It allocates nothing: the world asks every
/// second.
s64 figureOf(const char* path, const char* key) {
    const int file = ::open(path, O_RDONLY | O_CLOEXEC);
    if (file < 0) return 0;
    char text[8192];
    const ssize_t size = ::read(file, text, sizeof text - 1);
    ::close(file);
    // A failed read gives -1 and is treated as an empty text, so the result is 0.
    text[size > 0 ? size : 0] = '\0';
    // A key counts only at the start of a line. The files count in kB: 1234 becomes 1263616 bytes.
    for (const char* found = text; (found = std::strstr(found, key)); ++found)
        if (found == text || found[-1] == '\n') return std::atoll(found + std::strlen(key)) * 1024;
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
    char path[32];
    std::snprintf(path, sizeof path, "/proc/%d/status", processId_);
    return figureOf(path, key);
}

s64 AndroidMemInfo::getProcessMem() const { return statusFigure("VmSize:"); }

s64 AndroidMemInfo::getCurrentMem() const {
    constexpr s64 kUnknown = 100 << 20;
    const s64 resident = statusFigure("VmRSS:");
    // No figure turns into 104857600 bytes, so callers never see 0.
    return resident != 0 ? resident : kUnknown;
}
