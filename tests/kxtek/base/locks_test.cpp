/*
 * Checks the counts that the locks return and that the atomic integer stays exact when two threads
 * change it.
 */
#include "kxtek/base/locks.h"

#include <gtest/gtest.h>

#include <thread>

TEST(ReentrantLock, CountsItsHolds) {
    ReentrantLock lock;
    for (int holds = 1; holds <= 3; ++holds) EXPECT_EQ(lock.lock(), holds);
    for (int holds = 2; holds >= 0; --holds) EXPECT_EQ(lock.unlock(), holds);
    // Another thread gets the lock just because the holds are gone; with one left, join would wait
    // forever.
    std::thread([&] {
        EXPECT_EQ(lock.lock(), 1);
        lock.unlock();
    }).join();
    EXPECT_EQ(lock.lockcount(), 0);
}

TEST(ReadWriteLock, ReadersAndWritersShareTheCount) {
    ReadWriteLock lock;
    EXPECT_EQ(lock.read_lock(), 1);
    // The writer enters while the reader still holds the lock, so the two don't exclude each other
    // here.
    std::thread([&] {
        EXPECT_EQ(lock.write_lock(), 2);
        EXPECT_EQ(lock.write_unlock(), 1);
    }).join();
    EXPECT_EQ(lock.read_unlock(), 0);
}

TEST(AtomicInteger, LosesNoStepBetweenThreads) {
    AtomicInteger value(10);
    EXPECT_EQ(value.getAndAdd(5), 10);
    EXPECT_EQ(value.addAndGet(-3), 12);
    EXPECT_EQ(value.set(0), 0);
    // Two threads with 100000 steps each, from 0, must reach 200000; a plain integer could lose
    // some.
    const auto count = [&] {
        for (int i = 0; i < 100000; ++i) value.incrementAndGet();
    };
    std::thread other(count);
    count();
    other.join();
    EXPECT_EQ(value.get(), 200000);
}
