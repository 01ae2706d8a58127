#pragma once

#include <cstddef>
#include <utility>

namespace engine {

/// Base of everything that is shared by counting references. A new object has count 1, and that one
/// belongs to whoever called `new`. Counts are plain: objects belong to the GL thread, or to the one
/// thread that works on them. An object that was never shared may simply be deleted.
class Object {
  public:
    Object() = default;
    Object(const Object&) {}  // a copy starts with a count of its own
    Object& operator=(const Object&) { return *this; }

    /// A new object with count 1, or null where the class can't be copied.
    [[nodiscard]] virtual Object* copy() const;
    /// Tells the watchers that know this object.
    virtual ~Object();
    /// Called each frame after Scheduler::scheduleUpdate.
    virtual void update(float dt);

    void retain() { ++references_; }
    void release();
    /// Releases the object when the thread's innermost AutoreleasePool drains. Returns this.
    Object* autorelease();
    [[nodiscard]] unsigned retainCount() const { return references_; }

    /// Parts of the layer that keep pointers to objects without holding them. Each marks the objects it
    /// knows and is told when one of these dies; objects that nobody watches pay nothing.
    enum class Watcher : unsigned char { Scheduler, Lua, Count };
    void watch(Watcher watcher) { watchers_ |= 1u << static_cast<unsigned>(watcher); }
    /// Called with the object in its last destructor: use the address, not the object.
    static void setWatcher(Watcher watcher, void (*objectDies)(Object*));

  private:
    unsigned references_ = 1;
    unsigned char watchers_ = 0;
};

/// Hands a new object to the pool and keeps its type: `return autoreleased(new Sprite);`
template <class T>
T* autoreleased(T* object) {
    if (object) object->autorelease();
    return object;
}

/// Pools nest per thread. The GL thread's outermost pool is drained by the director once a frame,
/// after drawing; any other thread that meets shared objects sets one up on its stack.
class AutoreleasePool {
  public:
    AutoreleasePool();
    ~AutoreleasePool();
    AutoreleasePool(const AutoreleasePool&) = delete;
    AutoreleasePool& operator=(const AutoreleasePool&) = delete;

    void drain();
    /// The thread's innermost pool, if there is one.
    static void drainInnermost();

  private:
    friend class Object;
    struct Entries;
    Entries* entries_;
    AutoreleasePool* outer_;
};

/// Holds a reference for as long as it lives. Assigning a raw pointer takes an additional reference;
/// `Ref<T>::adopt(new T)` takes over the one that `new` gave.
template <class T>
class Ref {
  public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : object_(object) {
        if (object_) object_->retain();
    }
    Ref(const Ref& other) : Ref(other.object_) {}
    Ref(Ref&& other) noexcept : object_(std::exchange(other.object_, nullptr)) {}
    template <class U>
    Ref(const Ref<U>& other) : Ref(other.get()) {}
    ~Ref() {
        if (object_) object_->release();
    }

    /// The old object is released last: its destructor may look at this very member.
    Ref& operator=(Ref other) noexcept {
        std::swap(object_, other.object_);
        return *this;
    }

    [[nodiscard]] static Ref adopt(T* object) {
        Ref ref;
        ref.object_ = object;
        return ref;
    }

    [[nodiscard]] T* get() const { return object_; }
    T* operator->() const { return object_; }
    T& operator*() const { return *object_; }
    explicit operator bool() const { return object_ != nullptr; }
    friend bool operator==(const Ref& a, const Ref& b) { return a.object_ == b.object_; }
    friend bool operator==(const Ref& a, const T* b) { return a.object_ == b; }

  private:
    T* object_ = nullptr;
};

}  // namespace engine
