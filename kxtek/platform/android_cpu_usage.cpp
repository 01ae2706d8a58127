/*
 * Reads the processor time and memory use of a process from its stat file under /proc.
 * GetUsedCpu() keeps the last sample of its own process and divides the growth since then by the
 * seconds between.
 */
#include "kxtek/platform/android_cpu_usage.h"

#include <unistd.h>

#include <ctime>
#include <fstream>
#include <sstream>
#include <utility>

AndroidCpuUsage* AndroidCpuUsage::getAndroidCpuUsage() {
    static AndroidCpuUsage usage;
    return &usage;
}

bool AndroidCpuUsage::getProcCPUStat(systemCPUdata* data, int processId) {
    std::string line;
    if (!std::getline(std::ifstream("/proc/" + std::to_string(processId) + "/stat"), line)) return false;
    // "12 (a name) S 1 ...": the name may hold blanks and brackets.
    const std::size_t open = line.find('(');
    const std::size_t close = line.rfind(')');
    if (open == std::string::npos || close < open) return false;

    systemCPUdata read;
    read.name = line.substr(open + 1, close - open - 1);
    std::istringstream fields(line.substr(close + 1));
    std::string dropped;
    const auto drop = [&](int count) {
        while (count-- > 0) fields >> dropped;
    };
    // The state, which is field 3 of the line, up to field 13; utime is field 14.
    drop(11);
    fields >> read.utime >> read.stime >> read.cutime >> read.cstime;
    // Fields 18 to 22; vsize is field 23.
    drop(5);
    fields >> read.vsize >> read.rss;
    if (!fields) return false;
    *data = std::move(read);
    return true;
}

u32 AndroidCpuUsage::GetUsedCpu() {
    const s64 now = std::time(nullptr);
    if (now == sampleTime_) return used_;
    systemCPUdata current;
    if (!getProcCPUStat(&current, getpid())) return used_;
    // A time of 0 means that there is no earlier sample to compare with.
    if (sampleTime_ != 0) {
        const u32 ticks = current.utime + current.stime - sample_.utime - sample_.stime;
        // 150 ticks in 3 seconds give 50. The early return above keeps the divisor from being 0.
        used_ = ticks / static_cast<u32>(now - sampleTime_);
    }
    sample_ = std::move(current);
    sampleTime_ = now;
    return used_;
}
