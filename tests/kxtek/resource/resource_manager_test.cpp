/*
 * Tests the cache of resource units, and the game's manager that decides when units lose their
 * textures. The first group makes a manager for each test and looks at loading, unloading,
 * failures, lookup by name and loading in the background. The second group shares one instance
 * within a test, lets frames pass by calling beginRender and endRender, and sets the free memory
 * by hand, so idle times can be checked to the exact frame.
 */
#include "kxtek/resource/resource_manager.h"

#include "engine/base/gl_thread.h"
#include "engine/java/tasks.h"
#include "kxtek/graphics/brick_forms.h"
#include "kxtek/graphics/sprite_data.h"
#include "kxtek/texture/texture_2d_ext.h"
#include "tests/kxtek/graphics/drawing_test.h"

namespace {

constexpr const char* kLantern = "forms/lantern.xml.bin";

// ---- Units and their cache ----

class ResManagerTest : public DrawingTest {
  protected:
    engine::Ref<engine::Image> drawnLantern(const KXResourceUnit& unit) {
        return drawn([&] {
            graphics_->translate(100, 100);
            unit.getSpriteData("lantern")->render(graphics_, 0, 0);
        });
    }
    /// A copy of the lantern in the writable folder, pictures and all.
    void writeLantern(const std::string& name, std::size_t size = std::string::npos) {
        // A size cuts the file off after that many bytes, and without one the whole is written.
        // The picture goes to the same folder, because the reader looks for it beside the file.
        places_.write(name, places_.packaged(kLantern).substr(0, size));
        places_.write("lantern.png", places_.packaged("forms/lantern.png"));
    }

    YQResManager manager_;
};

TEST_F(ResManagerTest, UnloadedTexturesComeBackTheSame) {
    KXResourceUnit* const unit = manager_.addResource(kLantern);
    ASSERT_TRUE(unit);
    const u64 size = unit->getMemSize();
    // One texture of 64 by 64 with 4 bytes for each pixel, 16384 in all.
    EXPECT_EQ(size, 64u * 64 * 4);
    const auto before = drawnLantern(*unit);
    // The second round shows that a unit which came back can be unloaded and loaded once more.
    for (int i = 0; i < 2; ++i) {
        unit->unload();
        EXPECT_TRUE(unit->isUnload());
        EXPECT_EQ(manager_.getMemSize(), 0u);
        EXPECT_GT(difference(*before, *drawnLantern(*unit)), 0.5) << "without its textures it draws nothing";
        unit->reload();
        EXPECT_FALSE(unit->isUnload());
        EXPECT_EQ(manager_.getMemSize(), size);
        EXPECT_EQ(difference(*before, *drawnLantern(*unit)), 0);
    }
}

TEST_F(ResManagerTest, AUnitIsNotLoadedWhileATextureIsRead) {
    KXResourceUnit* const unit = manager_.addResource(kLantern);
    ASSERT_TRUE(unit);
    EXPECT_TRUE(unit->isLoaded());
    const std::string& imageSet = unit->getOutputLoader()->getImages().begin()->first;
    // The cast to a reference throws if the image set has another form, so a wrong sample fails
    // here and not later through a null pointer.
    CCTexture2DExt* const texture = dynamic_cast<BricksGroup&>(*unit->getImages(imageSet)).getKXTextuer();
    texture->unload();
    // The unit waits for its texture from here on. The plain reload below finishes the work at
    // once, without a background task having to end first.
    texture->reloadInBackground();
    EXPECT_FALSE(unit->isLoaded());
    texture->reload();
    EXPECT_TRUE(unit->isLoaded());
}

TEST_F(ResManagerTest, KeepsOneUnitForEachFile) {
    EXPECT_EQ(manager_.getResource(kLantern), nullptr);
    // cacheResource makes the unit without textures. getResource before it only looked and made
    // nothing. addResource later hands out this same unit.
    KXResourceUnit* const unit = manager_.cacheResource(kLantern);
    ASSERT_TRUE(unit);
    EXPECT_TRUE(unit->isUnload());
    EXPECT_EQ(unit->getMemSize(), 0u);
    unit->reload();
    EXPECT_GT(unit->getMemSize(), 0u);
    EXPECT_EQ(manager_.addResource(kLantern), unit);
    EXPECT_EQ(manager_.getResource(kLantern), unit);
    EXPECT_NE(manager_.addResource("forms/lantern.xml"), unit) << "another form is another file";
    // The unit is gone after this call and the pointer must not be used again. The second call
    // finds nothing to destroy.
    EXPECT_TRUE(manager_.destoryResource(kLantern));
    EXPECT_FALSE(manager_.destoryResource(kLantern));
    EXPECT_EQ(manager_.getResource(kLantern), nullptr);
}

TEST_F(ResManagerTest, TriesAgainAfterAFailure) {
    // First the file is missing, then it ends after 200 bytes, then it is whole. The last try
    // succeeds only because failures are not remembered.
    EXPECT_EQ(manager_.addResource("save://late.bin"), nullptr);
    writeLantern("late.bin", 200);
    EXPECT_EQ(manager_.addResource("save://late.bin"), nullptr);
    writeLantern("late.bin");
    EXPECT_NE(manager_.addResource("save://late.bin"), nullptr);
    writeLantern("late.txt");
    EXPECT_EQ(manager_.addResource("save://late.txt"), nullptr) << "no form has that ending";
}

TEST_F(ResManagerTest, FindsThingsByTheirNameAlone) {
    // The name s stands in two image sets. Asked for by its name alone, it comes from set a,
    // although b is written first: the sets are searched in the order of their names.
    places_.write(
        "two.xml",
        "<f><resource><sprite name='s' images_name='b' index='1'/><sprite name='s' images_name='a' index='2'/>"
        "<map name='m' images_name='c'/></resource></f>");
    const KXResourceUnit* const unit = manager_.addResource("save://two.xml");
    ASSERT_TRUE(unit);
    EXPECT_EQ(unit->getSetSprite("s")->index, 2);
    EXPECT_EQ(unit->getSetSprite("b", "s")->index, 1);
    EXPECT_EQ(unit->getSpriteData("s"), unit->getSpriteData("a", "s"));
    EXPECT_EQ(unit->getSpriteData("c", "s"), nullptr);
    EXPECT_NE(unit->getMapData("m"), nullptr);
    // Sprites, maps and worlds are looked up apart, so the name of one kind finds nothing in
    // another.
    EXPECT_EQ(unit->getSetMap("s"), nullptr);
    EXPECT_EQ(unit->getSetWorld("m"), nullptr);
    EXPECT_EQ(unit->getImages("a"), nullptr);
    drawn([&] { unit->getSpriteData("s")->render(graphics_, 0, 0); });  // its image set doesn't exist
}

TEST_F(ResManagerTest, LoadsInTheBackground) {
    using Holder = YQResManager::AtomicReference;
    KXResourceUnit* const nobody = nullptr;
    const auto first = std::make_shared<Holder>(nobody);
    const auto second = std::make_shared<Holder>(nobody);
    // Starts with a pointer that is not null, so that the null at the end proves the failure was
    // reported. It must never be followed.
    const auto missing = std::make_shared<Holder>(reinterpret_cast<KXResourceUnit*>(1));
    manager_.loadResourceAsync(kLantern, first);
    // Asks again while the first request may still be running. Both holders have to end up with
    // one and the same unit.
    manager_.loadResourceAsync(kLantern, second);
    manager_.loadResourceAsync("none.bin", missing);
    {
        // This manager is destroyed with its request still open, so the result comes when nobody
        // is left to take it.
        YQResManager gone;
        gone.loadResourceAsync(kLantern, std::make_shared<Holder>(nobody));
    }
    while (manager_.isLoading(kLantern) || manager_.isLoading("none.bin")) engine::runPostedWork();
    // Waits for tasks that still run, and then handles what they posted. Without both steps the
    // orphaned request could finish after the test.
    engine::java::finishTasks();
    engine::runPostedWork();
    ASSERT_NE(first->load(), nullptr);
    EXPECT_EQ(first->load(), manager_.getResource(kLantern));
    EXPECT_EQ(second->load(), first->load());
    EXPECT_EQ(missing->load(), nullptr);
    EXPECT_GT(manager_.getMemSize(), 0u);
}

// ---- The game's manager ----

class ResourceManagerTest : public DrawingTest {
  protected:
    // The function reads freeMemory_ at each call, so a test changes the memory just by setting
    // the member. It holds this, so the manager must not outlive the fixture.
    ResourceManagerTest() {
        manager_->setFreeMemory([this] { return freeMemory_; });
    }
    // The next test gets a new instance without units, levels or frame counts from this one.
    ~ResourceManagerTest() override { YQResourceManager::release(); }

    // One pair of calls is one frame, the only clock that these tests use.
    void passFrames(int count) {
        for (; count > 0; --count) {
            manager_->beginRender();
            manager_->endRender();
        }
    }

    int freeMemory_ = 1000;
    YQResourceManager* const manager_ = YQResourceManager::getInstance(true);
};

TEST_F(ResourceManagerTest, UnloadsIdleUnitsTheSoonerTheLessMemoryIsFree) {
    const struct {
        int freeMemory;
        int frames;
    } kLimits[] = {{50, 180000}, {49, 1800}, {36, 1800}, {35, 900}, {21, 900}, {20, 300}, {0, 300}};
    // The table holds both ends of each step: from 50 on a unit may idle for 180000 frames, from
    // 36 to 49 for 1800, from 21 to 35 for 900, and from 20 down for 300.
    passFrames(1000);  // a unit made late in a session is no older for that
    KXResourceUnit* const unit = manager_->addResource(kLantern);
    for (const auto& limit : kLimits) {
        freeMemory_ = limit.freeMemory;
        unit->renderResouce();
        EXPECT_FALSE(unit->isUnload()) << "a draw brings it back";
        // With a limit of 900 the textures are still there after 901 frames and gone after 902.
        passFrames(limit.frames + 1);
        EXPECT_FALSE(unit->isUnload()) << limit.freeMemory;
        passFrames(1);
        EXPECT_TRUE(unit->isUnload()) << limit.freeMemory;
    }
}

TEST_F(ResourceManagerTest, ProtectsWhatIsImportant) {
    freeMemory_ = 0;
    KXResourceUnit* const unit = manager_->addResource(kLantern);
    passFrames(400);
    // The reload starts the idle time anew. After 301 more frames the unit is at the very last one
    // it may live, so only the level set in the next frame saves it.
    unit->reload();
    EXPECT_FALSE(unit->isUnload());
    passFrames(301);
    manager_->beginRender();
    YQResourceManager::setResourceInfo(unit, false, 100);
    // A lower level does not replace the higher one, as the release up to 99 shows.
    YQResourceManager::setResourceInfo(unit, false, 50);
    manager_->endRender();
    EXPECT_FALSE(unit->isUnload()) << "level 100 holds for this frame";
    manager_->releaseRes(99);
    EXPECT_FALSE(unit->isUnload());
    // Takes the levels away, so that even a release at 0 now reaches the unit.
    manager_->doCleanAllResInfo();
    manager_->releaseRes(0);
    EXPECT_TRUE(unit->isUnload());

    YQResourceManager::setResourceInfo(manager_->getResource(kLantern), true, 0);
    // The later false does not undo the true before it.
    YQResourceManager::setResourceInfo(unit, false, 0);
    passFrames(400);
    manager_->releaseRes(100);
    EXPECT_FALSE(unit->isUnload()) << "kept for good";
    // Even a unit that is kept for good loses its textures here.
    manager_->reloadAll();
    EXPECT_TRUE(unit->isUnload());
}

TEST_F(ResourceManagerTest, FindsResourcesByKindAndName) {
    KXResInfoT* const effect = manager_->getEffectResource("effect_000001");
    KXResInfoT* const actor = manager_->getActorResource("actor_000001");
    ASSERT_TRUE(effect && actor && manager_->getAvatarResource("item_001001"));
    // The name is put into a path by kind, and the unit is the one that the cache keeps for that
    // path.
    EXPECT_EQ(actor, manager_->getResource("v2q/actor/actor_000001/output/actor.xml.bin"));
    EXPECT_EQ(manager_->getActorResource("nobody"), nullptr);
    EXPECT_TRUE(effect->pinned);

    freeMemory_ = 0;
    // Just enough for the limit of 300 at no free memory. The actor goes, while the pinned effect
    // stays.
    passFrames(302);
    EXPECT_TRUE(actor->isUnload());
    EXPECT_FALSE(effect->isUnload());
}

TEST_F(ResourceManagerTest, ClearsFilesOfOneKind) {
    const char* const kActor = "v2q/actor/actor_000001/output/actor.xml.bin";
    KXResInfoT* const actor = manager_->getActorResource("actor_000001");
    manager_->getEffectResource("effect_000001");
    KXResourceUnit* const other = manager_->addResource(kLantern);
    passFrames(31);
    // With true the units of the kind leave the cache altogether. With false the actor below only
    // loses its textures, and its pointer stays good to the end of the test.
    manager_->ClearByResType(YQResourceManager::Effect, true);
    EXPECT_EQ(manager_->getResource("v2q/effect/effect_000001/output/effect.xml.bin"), nullptr);
    manager_->ClearByResType(YQResourceManager::Actor, false);
    EXPECT_TRUE(actor->isUnload());
    // The lantern belongs to none of the named kinds. This call passes it over as long as it is
    // not pinned, and the same call removes it once it is.
    manager_->ClearByResType(YQResourceManager::Particle, false);
    EXPECT_EQ(manager_->getResource(kLantern), other);
    static_cast<KXResInfoT*>(other)->pinned = true;
    manager_->ClearByResType(YQResourceManager::Particle, false);
    EXPECT_EQ(manager_->getResource(kLantern), nullptr);
    EXPECT_EQ(manager_->getResource(kActor), actor);
}

TEST_F(ResourceManagerTest, ReadsTheEditorsLists) {
    // Before the list is loaded every number is unknown, and an unknown one gives an empty name
    // and no failure.
    EXPECT_EQ(manager_->getParticleFile("000001"), "");
    manager_->loadSceneList();
    EXPECT_EQ(manager_->getParticleFile("000001"), "000001.xml");
    EXPECT_EQ(manager_->getParticleFile("2"), "");
    manager_->initCaches();
    EXPECT_EQ(manager_->getMemSize(), 0u) << "units without their textures";
    // The caches hold the unit already. Asking for it here is what brings its textures, so its
    // size is no longer 0.
    KXResourceUnit* const effect = manager_->getResource("v2q/effect/effect_000001/output/effect.xml");
    ASSERT_TRUE(effect);
    EXPECT_GT(effect->getMemSize(), 0u);
}

}  // namespace
