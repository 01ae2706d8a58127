/*
 * Passes work from any thread to the GL thread: posts gather in one list under a mutex, and a run
 * takes the whole list and calls it unlocked.
 */
#include "engine/base/gl_thread.h"

#include <atomic>
#include <mutex>
#include <thread>
#include <vector>

namespace engine {
namespace {

struct Posted {
    std::mutex mutex;
    std::vector<std::function<void()>> work;
    std::atomic<std::thread::id> glThread;
};

Posted& posted() {
    static Posted* const all = new Posted;  // threads may still post while the process ends
    return *all;
}

std::vector<std::function<void()>> takeAll() {
    std::vector<std::function<void()>> work;
    const std::lock_guard lock(posted().mutex);
    // Leaves a fresh list behind. The lock ends before the caller runs or destroys the work, so
    // that work may post again without a deadlock.
    work.swap(posted().work);
    return work;
}

}  // namespace

void postToGLThread(std::function<void()> work) {
    const std::lock_guard lock(posted().mutex);
    posted().work.push_back(std::move(work));
}

void runPostedWork() {
    for (const auto& work : takeAll()) work();
}

void dropPostedWork() { takeAll(); }

bool isGLThread() { return posted().glThread == std::this_thread::get_id(); }

void claimGLThread() { posted().glThread = std::this_thread::get_id(); }

}  // namespace engine
