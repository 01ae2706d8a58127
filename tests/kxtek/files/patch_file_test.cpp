/*
 * Checks the store that serves files out of patch archives. Archives are loaded one after another
 * into a PatchFile, which looks entries up by name and serves the one with the greater version.
 * Entries are handed out as plain pointers, so they have to stay usable when a later archive
 * replaces them, even on another thread. A refused archive must leave the store as it was.
 */
#include "kxtek/files/patch_file.h"

#include <gtest/gtest.h>

#include <atomic>
#include <cstdlib>
#include <thread>

#include "tests/kxtek/files/file_places.h"

namespace {

class PatchFileTest : public FileTest {
  protected:
    // Copies both archives out of the package, since the store loads them by their full path.
    PatchFileTest() {
        for (const char* name : {"base", "night"})
            places_.write(std::string(name) + ".patch", FilePlaces::packaged(std::string("res/") + name + ".patch"));
    }
    bool load(PatchFile& store, const char* name) const { return store.load((places_.path() + name).c_str()); }
    // Takes over the buffer from getData and frees it after copying; "none" stands for a null
    // result.
    static std::string read(const PatchFile& store, const char* name) {
        u32 size = 1;
        char* data = store.getData(name, size);
        std::string content = data ? std::string(data, size) : "none";
        std::free(data);
        return content;
    }
};

TEST_F(PatchFileTest, ServesTheGreaterVersionInAnyOrderOfLoading) {
    // The season file is in both archives, so both orders have to end with version 5 from the
    // night one.
    for (const bool nightFirst : {true, false}) {
        PatchFile store;
        ASSERT_TRUE(load(store, nightFirst ? "night.patch" : "base.patch"));
        ASSERT_TRUE(load(store, nightFirst ? "base.patch" : "night.patch"));
        EXPECT_NE(read(store, "/config/season.ini").find("lanterns = 48"), std::string::npos);
        EXPECT_NE(read(store, "/config/greeting.txt").find("Welcome"), std::string::npos);
        EXPECT_EQ(store.findSysFileReadData("/config/season.ini")->version, 5);
        // Replaced entries still count: base brings 7 and night 2, which makes 9, while only 7 are
        // served.
        EXPECT_EQ(store.getSysFileReadDataCount(), 9);
        std::vector<const SysFileReadData*> served;
        store.getSysFileReadData(served);
        ASSERT_EQ(served.size(), 7u);
        // The served list is ordered by key, not by name.
        EXPECT_LT(served[0]->key, served[1]->key);
    }
}

TEST_F(PatchFileTest, OfEqualVersionsTheFirstLoadedStays) {
    PatchFile store;
    ASSERT_TRUE(load(store, "base.patch"));
    const SysFileReadData* first = store.findSysFileReadData("/config/season.ini");
    ASSERT_TRUE(load(store, "base.patch"));
    // The same pointer, not just equal content: an equal version does not replace the entry.
    EXPECT_EQ(store.findSysFileReadData("/config/season.ini"), first);
}

TEST_F(PatchFileTest, ADamagedArchiveChangesNothing) {
    PatchFile store;
    ASSERT_TRUE(load(store, "base.patch"));
    std::string damaged = places_.read("night.patch");
    // One changed byte at the very end is enough for the archive to be refused.
    damaged.back() = 'X';
    places_.write("damaged.patch", damaged);
    EXPECT_FALSE(load(store, "damaged.patch"));
    EXPECT_FALSE(load(store, "none.patch"));
    // Still the 7 entries of the base archive, so nothing from the damaged one was kept.
    EXPECT_EQ(store.getSysFileReadDataCount(), 7);
    EXPECT_NE(read(store, "/config/season.ini").find("lanterns = 12"), std::string::npos);
    EXPECT_FALSE(store.exist("/config/Season.ini"));
    EXPECT_EQ(read(store, "/none"), "none");
}

// A pack that comes in during play replaces entries that a loader may be reading through.
TEST_F(PatchFileTest, ReadersGoOnWhileNewArchivesComeIn) {
    PatchFile store;
    ASSERT_TRUE(load(store, "base.patch"));
    std::atomic<bool> done = false;
    std::thread reader([&] {
        while (!done) {
            const SysFileReadData* entry = store.findSysFileReadData("/config/season.ini");
            std::this_thread::yield();
            // The entry was looked up before the yield and may have been replaced since; it must
            // still lead to its own data.
            char* data = store.getData(entry);
            // The file starts with this line in both archives, so the check holds whichever
            // version is served.
            EXPECT_EQ(std::string(data, 8), "[SEASON]");
            std::free(data);
        }
    });
    for (int i = 0; i < 20; ++i) ASSERT_TRUE(load(store, i % 2 ? "base.patch" : "night.patch"));
    // Has to come before the join, as the reader loops until it sees the flag.
    done = true;
    reader.join();
}

TEST(MurmurHash, IsThePublishedFunction) {
    // The lengths 0, 2, 3, 8, 13 and 15 cover an empty text, a full block of eight bytes, and
    // tails with and without a block before them.
    const struct {
        const char* text;
        u64 hash;
    } kCases[] = {
        {"", 0xd9bd417f52afe537},         {"/a", 0x763add0efec013fa},
        {"/a.", 0x5afb761bc1a5e79e},      {"/config/a.ini", 0x11652645a6192e5f},
        {"12345678", 0xedac71d3b973e598}, {"123456789abcdef", 0xc2d53636762a4146},
    };
    for (const auto& c : kCases) EXPECT_EQ(PatchFile().getHASHString(c.text), c.hash) << c.text;
}

}  // namespace
