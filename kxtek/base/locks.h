#pragma once

#include <atomic>
#include <mutex>

/// A mutex that its holder may take again. Works with std::lock_guard.
class ReentrantLock {
  public:
    /// Both return how often the lock is held afterwards.
    int lock();
    int unlock();
    /// A look from outside, without taking the lock.
    [[nodiscard]] int lockcount() const { return holds_; }

  private:
    std::recursive_mutex mutex_;
    std::atomic<int> holds_ = 0;
};

/// Two re-entrant mutexes with one common count of holds. A reader shuts out only readers, a writer only
/// writers.
class ReadWriteLock {
  public:
    int read_lock();
    int read_unlock();
    int write_lock();
    int write_unlock();
    [[nodiscard]] int lockcount() const { return holds_; }

  private:
    std::recursive_mutex read_;
    std::recursive_mutex write_;
    std::atomic<int> holds_ = 0;
};

class AtomicInteger {
  public:
    explicit AtomicInteger(int initial) : value_(initial) {}

    [[nodiscard]] int get() const { return value_; }
    int set(int value) { return value_ = value; }

    // Only kept: nothing in the game calls these.
    int getAndAdd(int delta) { return value_.fetch_add(delta); }
    int addAndGet(int delta) { return value_.fetch_add(delta) + delta; }
    int getAndIncrement() { return getAndAdd(1); }
    int incrementAndGet() { return addAndGet(1); }
    int getAndDecrement() { return getAndAdd(-1); }
    int decrementAndGet() { return addAndGet(-1); }

  private:
    std::atomic<int> value_;
};
