/*
 * Counts references, puts off releases until a pool drains, and reports deaths to watchers.
 * autorelease doesn't raise the count: the pool takes over a reference that the caller held.
 */
#include "engine/base/object.h"

#include <cassert>
#include <vector>

namespace engine {

namespace {
constexpr auto kWatcherCount = static_cast<std::size_t>(Object::Watcher::Count);
void (*deathWatchers[kWatcherCount])(Object*) = {};

thread_local AutoreleasePool* innermostPool = nullptr;
}  // namespace

struct AutoreleasePool::Entries {
    std::vector<Object*> objects;
};

Object* Object::copy() const { return nullptr; }

Object::~Object() {
    for (std::size_t i = 0; i < kWatcherCount; ++i)
        if (watchers_ >> i & 1) deathWatchers[i](this);
}

void Object::setWatcher(Watcher watcher, void (*objectDies)(Object*)) {
    deathWatchers[static_cast<std::size_t>(watcher)] = objectDies;
}

void Object::update(float) {}

void Object::release() {
    assert(references_ > 0);
    if (--references_ == 0) delete this;
}

Object* Object::autorelease() {
    assert(innermostPool && "this thread has no pool");
    innermostPool->entries_->objects.push_back(this);
    return this;
}

AutoreleasePool::AutoreleasePool() : entries_(new Entries), outer_(innermostPool) { innermostPool = this; }

AutoreleasePool::~AutoreleasePool() {
    drain();
    // Comes after the drain, so that dying objects can still autorelease into this pool. Pools
    // must end in the reverse order of their creation.
    innermostPool = outer_;
    delete entries_;
}

void AutoreleasePool::drainInnermost() {
    if (innermostPool) innermostPool->drain();
}

void AutoreleasePool::drain() {
    // A destructor may hand over more objects: they go in the same drain.
    while (!entries_->objects.empty()) {
        // Swapped out first, because a release may append to the list and would invalidate a loop
        // over it.
        std::vector<Object*> batch;
        batch.swap(entries_->objects);
        for (Object* object : batch) object->release();
    }
}

}  // namespace engine
