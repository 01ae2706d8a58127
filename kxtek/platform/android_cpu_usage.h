#pragma once

#include <string>

#include "kxtek/base/int_types.h"

/// What a process has used so far.
struct systemCPUdata {
    // In clock ticks; the last two are those of children that have ended.
    u32 utime = 0;
    u32 stime = 0;
    u32 cutime = 0;
    u32 cstime = 0;
    u64 vsize = 0;  // bytes
    s64 rss = 0;    // pages
    std::string name;
};

/// Only kept: nothing in the game uses it.
class AndroidCpuUsage {
  public:
    static AndroidCpuUsage* getAndroidCpuUsage();

    /// False, and the data as it was, when there is no such process.
    static bool getProcCPUStat(systemCPUdata* data, int processId);
    /// Clock ticks a second that this process has used since the last call; 0 at the first. Seconds count whole: a
    /// second call within one gives the last result.
    u32 GetUsedCpu();

  private:
    s64 sampleTime_ = 0;  // in seconds
    systemCPUdata sample_;
    u32 used_ = 0;
};
