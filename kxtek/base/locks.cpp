/*
 * Wraps recursive mutexes so that locking and unlocking tell the number of holds.
 */
#include "kxtek/base/locks.h"

namespace {

int take(std::recursive_mutex& mutex, std::atomic<int>& holds) {
    mutex.lock();
    return ++holds;
}

int give(std::recursive_mutex& mutex, std::atomic<int>& holds) {
    // Counted down while the mutex is still held, or the next holder could get a count that
    // includes this hold.
    const int left = --holds;
    mutex.unlock();
    return left;
}

}  // namespace

int ReentrantLock::lock() { return take(mutex_, holds_); }
int ReentrantLock::unlock() { return give(mutex_, holds_); }

int ReadWriteLock::read_lock() { return take(read_, holds_); }
int ReadWriteLock::read_unlock() { return give(read_, holds_); }
int ReadWriteLock::write_lock() { return take(write_, holds_); }
int ReadWriteLock::write_unlock() { return give(write_, holds_); }
