/*
 * Checks when reference-counted objects die, whether held by a Ref, an autorelease pool or an
 * Array. The tests watch a counter that Counted raises in its constructor and lowers in its
 * destructor, so zero means that nothing is left alive.
 */
#include "engine/base/object.h"

#include <gtest/gtest.h>

#include "engine/base/array.h"

namespace {

using engine::Array;
using engine::AutoreleasePool;
using engine::Object;
using engine::Ref;

struct Counted : Object {
    explicit Counted(int& count) : alive(count) { ++alive; }
    ~Counted() override { --alive; }
    int& alive;
};

TEST(Object, LivesUntilItsLastHolderLetsGo) {
    int alive = 0;
    {
        const AutoreleasePool pool;
        Ref<Counted> held = autoreleased(new Counted(alive));
        // One count belongs to the pool and one to `held`. At the end of the block `held` goes
        // first, being declared last, and the pool then releases the object.
        EXPECT_EQ(held->retainCount(), 2u);
    }
    EXPECT_EQ(alive, 0);
}

TEST(AutoreleasePool, ReleasesWhatADestructorHandsOver) {
    struct Heir : Object {
        explicit Heir(int& count) : alive(count) {}
        // Adds an object to the pool while the pool is being drained, so drain has to go on until
        // nothing new has come in.
        ~Heir() override { (new Counted(alive))->autorelease(); }
        int& alive;
    };
    int alive = 0;
    AutoreleasePool pool;
    (new Heir(alive))->autorelease();
    pool.drain();
    EXPECT_EQ(alive, 0);
}

TEST(Array, HoldsWhatItListsAndKeepsItsOrder) {
    int alive = 0;
    Ref<Array> list = Ref<Array>::adopt(new Array);
    Ref<Counted> a = Ref<Counted>::adopt(new Counted(alive));
    Ref<Counted> b = Ref<Counted>::adopt(new Counted(alive));
    list->addObject(a.get());
    list->addObject(b.get());
    EXPECT_EQ(list->objectAtIndex(1), b.get());
    // An index past the end gives null.
    EXPECT_EQ(list->objectAtIndex(5), nullptr);
    a = b = nullptr;
    EXPECT_EQ(alive, 2);
    list = nullptr;
    EXPECT_EQ(alive, 0);
}

}  // namespace
