#pragma once

#include "kxtek/base/int_types.h"

/// Memory figures from the system's process files, in bytes. Each call reads its file anew. GL thread.
class AndroidMemInfo {
  public:
    static AndroidMemInfo* getAndroidMemInfo();

    /// The process that getProcessMem() and getCurrentMem() ask about.
    void setPID(int processId) { processId_ = processId; }

    // Of the device; 0 when the system doesn't tell.
    [[nodiscard]] static s64 GetTotalPhys();
    [[nodiscard]] static s64 GetAvailPhys();
    [[nodiscard]] static s64 GetInActivePhys();

    /// Of the process: what lies in physical memory. 100 MiB when the system doesn't tell.
    [[nodiscard]] s64 getCurrentMem() const;

    // Only kept: nothing in the game calls this.
    /// Of the process: all that it has mapped; 0 when the system doesn't tell.
    [[nodiscard]] s64 getProcessMem() const;

  private:
    [[nodiscard]] s64 statusFigure(const char* key) const;

    int processId_ = 0;
};
