/*
 * Checks that a process's figures are read correctly although its name holds spaces, brackets and
 * digits, and that processor use can be polled rapidly.
 */
#include "kxtek/platform/android_cpu_usage.h"

#include <gtest/gtest.h>
#include <sys/prctl.h>
#include <unistd.h>

namespace {

TEST(CpuUsage, ReadsAProcessWhateverItsNameIs) {
    // PR_GET_NAME fills up to 16 bytes, the closing zero included.
    char name[16];
    prctl(PR_GET_NAME, name);
    prctl(PR_SET_NAME, "a (b) 7 8");
    systemCPUdata data;
    EXPECT_TRUE(AndroidCpuUsage::getProcCPUStat(&data, getpid()));
    prctl(PR_SET_NAME, name);
    EXPECT_EQ(data.name, "a (b) 7 8");
    EXPECT_GT(data.vsize, 1u << 20);
    EXPECT_GT(data.rss, 0);

    // A failed read leaves the earlier data as it was.
    EXPECT_FALSE(AndroidCpuUsage::getProcCPUStat(&data, -1));
    EXPECT_EQ(data.name, "a (b) 7 8");
}

TEST(CpuUsage, CanBeAskedTwiceWithinASecond) {
    AndroidCpuUsage usage;
    EXPECT_EQ(usage.GetUsedCpu(), 0u);
    for (int i = 0; i < 10; ++i) EXPECT_LT(usage.GetUsedCpu(), 100'000u);
}

}  // namespace
