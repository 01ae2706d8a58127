/*
 * Puts a PackInstaller through unpacking, loading and copying with real files, and judges it by
 * its error, its percentage and what is left on the disk. Files are laid down under "res/" plus
 * the path in a pack's record, whole, cut short or damaged. The fixture turns the callbacks into
 * return values by running posted work until the result has come, so a test reads as a plain
 * sequence. Tests that care about the time in between call the installer directly.
 */
#include "Classes/download/pack_installer.h"

#include "kxtek/files/load_data.h"
#include "kxtek/files/patch_file.h"
#include "kxtek/files/unzip_archive.h"
#include "tests/classes/download/made_packs.h"
#include "tests/classes/own_package.h"
#include "tests/kxtek/files/full_disk.h"

namespace {

struct Installing : testing::Test {
    Installing() { FileControl::createDirRecursion("res/res_etc/res"); }
    // The callback writes into a local of this call, so the wait has to see it before returning.
    // It may come during begin or out of posted work; the optional covers both.
    [[nodiscard]] PackInstaller::Error resultOf(const std::function<void(PackInstaller::Done)>& begin) const {
        std::optional<PackInstaller::Error> result;
        begin([&](PackInstaller::Error error) { result = error; });
        EXPECT_TRUE(workUntil([&] { return result.has_value(); }));
        return *result;
    }
    PackInstaller::Error unpack(const std::vector<DownLoadData>& packs) {
        return resultOf([&](PackInstaller::Done done) { installer.unpack(packs, std::move(done)); });
    }
    PackInstaller::Error load(const std::vector<DownLoadData>& packs, bool check) {
        return resultOf([&](PackInstaller::Done done) { installer.load(packs, check, std::move(done)); });
    }
    [[nodiscard]] MadePack make(const std::string& name, const std::string& patch) const {
        return makePack(places, "res", name, patch);
    }

    // Declared before the installer, so it is built first and destroyed last, and the installer's
    // files have their place as long as it lives.
    FilePlaces places;
    PackInstaller installer;
};

// Three states side by side: a finished patch, a whole zip and the first 20 bytes of a zip. By
// patch size the finished one is 600,000 of 1,205,000 bytes, 49.8 percent, and both whole ones are
// 99.6, which cut down gives the 49 and 99 expected here. An incomplete zip is no error and is
// left as it is.
TEST_F(Installing, UnpacksWhatIsComplete) {
    const MadePack done = make("done", std::string(600'000, 'd'));
    const MadePack waits = make("waits", std::string(600'000, 'w'));
    const MadePack half = make("half", std::string(5000, 'h'));
    places.write("res/" + done.data.patchPath, done.patch);
    places.write("res/" + waits.data.zipPath, waits.zip);
    places.write("res/" + half.data.zipPath, half.zip.substr(0, 20));
    std::optional<PackInstaller::Error> result;
    installer.unpack({done.data, waits.data, half.data}, [&](PackInstaller::Error error) { result = error; });
    // Asked before any posted work is run, so what is on the disk already has to count from the
    // start. It is a lower bound, as the unpacking may have moved on.
    EXPECT_GE(installer.percent(), 49) << "one of two was there";
    ASSERT_TRUE(workUntil([&] { return result.has_value(); }));
    EXPECT_EQ(*result, PackInstaller::kNoError);
    EXPECT_EQ(installer.percent(), 99) << "the half one doesn't come";
    EXPECT_EQ(places.read("res/" + waits.data.patchPath), waits.patch);
    EXPECT_FALSE(existData(("save://res/" + waits.data.zipPath).c_str()));
    EXPECT_EQ(places.read("res/" + half.data.zipPath).size(), 20u) << "it can go on from there";
}

// A bad archive is deleted, so that it can be fetched anew, while a good one that met a full disk
// stays for another try. In no case may a part of the patch remain.
TEST_F(Installing, TellsOfArchivesThatCantBeUnpacked) {
    const MadePack good = make("good", samplePatch());
    std::string damaged = good.zip;
    // Flipping one bit keeps the length equal to the recorded zipSize, so the size can't give the
    // damage away.
    damaged[damaged.size() / 3] ^= 1;
    const struct {
        const char* what;
        std::string content;
        rlim_t disk;
        bool stays;
    } kCases[] = {
        {"damaged", damaged, RLIM_INFINITY, false},
        {"no archive at all", std::string(good.zip.size(), 'x'), RLIM_INFINITY, false},
        {"a full disk", good.zip, 100, true},
    };
    // The full disk has to be the last case: its zip is the one that the unpacking after the loop
    // finds.
    for (const auto& c : kCases) {
        places.write("res/" + good.data.zipPath, c.content);
        {
            // The archive is laid down before the limit takes hold, and the block ends the limit
            // before the next file is written.
            const FullDisk disk(c.disk);
            EXPECT_EQ(unpack({good.data}), PackInstaller::kUnpackError) << c.what;
        }
        EXPECT_EQ(sizeOnDisk("res/" + good.data.zipPath) > 0, c.stays) << c.what;
        EXPECT_EQ(sizeOnDisk("res/" + good.data.patchPath), -1) << c.what;
    }
    EXPECT_EQ(unpack({good.data}), PackInstaller::kNoError) << "there is room again";
}

// The archive holds a stranger in front of the promised patch. The stranger must not reach the
// disk, nor keep the patch from being found.
TEST_F(Installing, TakesOnlyThePromisedFile) {
    MadePack pack = make("pond", samplePatch());
    places.write("pond.patch", pack.patch);
    places.write("large", std::string(1 << 20, '0'));
    ZipArchive zip;
    ASSERT_TRUE(zip.openZipArchive("made.zip", false, nullptr));
    ASSERT_TRUE(zip.addFileToZipArchive("large", "large") && zip.addFileToZipArchive("pond.patch", "pond.patch"));
    ASSERT_TRUE(zip.closeZipArchive());
    const std::string content = places.read("made.zip");
    // The size has to match the new archive, or it would pass for one that is still incomplete.
    // zipMd5 stays that of the first archive, and unpacking succeeds all the same.
    pack.data.zipSize = static_cast<s64>(content.size());
    places.write("res/" + pack.data.zipPath, content);
    EXPECT_EQ(unpack({pack.data}), PackInstaller::kNoError);
    EXPECT_EQ(places.read("res/" + pack.data.patchPath), pack.patch);
    EXPECT_EQ(sizeOnDisk("res/res_etc/res/large"), -1);

    // Both files are put back to the state before unpacking, as a success leaves the patch and
    // takes the zip away. With patchSize lowered by one, the patch is a single byte too long,
    // which must fail and leave nothing behind.
    FileControl::removeFile("res/" + pack.data.patchPath);
    places.write("res/" + pack.data.zipPath, content);
    --pack.data.patchSize;
    EXPECT_EQ(unpack({pack.data}), PackInstaller::kUnpackError) << "it is larger than promised";
    EXPECT_EQ(sizeOnDisk("res/" + pack.data.patchPath), -1);
}

// All digests are settled before the first pack is opened. One wrong pack therefore keeps the good
// one closed too, but the wrong one alone is deleted.
TEST_F(Installing, OpensNothingWhileADigestIsWrong) {
    const MadePack good = make("good", samplePatch());
    MadePack bad = make("bad", samplePatch());
    bad.data.patchMd5 = getMd5WithString("what the server promised");
    // A baseline to compare with, since the count need not start at zero.
    const int before = getFileSystem()->getSysFileReadDataCount();
    const auto write = [&](const MadePack& pack) { places.write("res/" + pack.data.patchPath, pack.patch); };
    write(good);
    write(bad);
    EXPECT_EQ(load({bad.data, good.data}, true), PackInstaller::kDigestError);
    EXPECT_EQ(getFileSystem()->getSysFileReadDataCount(), before);
    EXPECT_EQ(sizeOnDisk("res/" + bad.data.patchPath), -1);
    EXPECT_EQ(sizeOnDisk("res/" + good.data.patchPath), good.data.patchSize);

    // The wrong file went away in the load before, so this time its pack is passed over and stays
    // unloaded, while the good one is opened.
    EXPECT_EQ(load({bad.data, good.data}, true), PackInstaller::kNoError) << "what is missing can't be wrong";
    EXPECT_FALSE(installer.packs()[0].loaded);
    EXPECT_TRUE(installer.packs()[1].loaded && installer.packs()[1].md5Checked);
    EXPECT_GT(getFileSystem()->getSysFileReadDataCount(), before);

    // Two ways around the digest: a load without the check, and a record whose md5Checked is
    // already set.
    write(bad);
    EXPECT_EQ(load({bad.data}, false), PackInstaller::kNoError) << "nobody wants to know";
    bad.data.md5Checked = true;
    EXPECT_EQ(load({bad.data}, true), PackInstaller::kNoError) << "it was good once, and isn't read again";
}

// After a power cut a file may have its length and not its bytes.
TEST_F(Installing, ChecksAPackAgainThatCantBeOpened) {
    // Both records claim to be checked, so the digest is looked at again just because the opening
    // fails. One file has the right length but zeros for bytes; the other matches its digest and
    // still is no archive. The first is deleted and reported, the second stays and is no error.
    MadePack lost = make("lost", samplePatch());
    MadePack strange = make("strange", "no archive");
    for (MadePack* const pack : {&lost, &strange}) pack->data.md5Checked = true;
    places.write("res/" + lost.data.patchPath, std::string(lost.patch.size(), '\0'));
    places.write("res/" + strange.data.patchPath, strange.patch);
    EXPECT_EQ(load({lost.data, strange.data}, false), PackInstaller::kNoError);
    EXPECT_EQ(sizeOnDisk("res/" + lost.data.patchPath), lost.data.patchSize) << "nobody wants to know";

    EXPECT_EQ(load({lost.data, strange.data}, true), PackInstaller::kDigestError);
    EXPECT_EQ(sizeOnDisk("res/" + lost.data.patchPath), -1);
    EXPECT_EQ(sizeOnDisk("res/" + strange.data.patchPath), strange.data.patchSize) << "it is what the server has";
    EXPECT_EQ(load({strange.data}, true), PackInstaller::kNoError);
}

// The patch lies in the app package and not yet on the disk. A copy that fails for lack of room
// must not hinder the next one, and a pack that the package doesn't have gives the same error as a
// full disk.
TEST_F(Installing, CopiesPacksOutOfTheAppPackage) {
    const MadePack shipped = make("shipped", samplePatch());
    openPackageWith(places, {{"res/" + shipped.data.patchPath, shipped.patch}});
    const auto copy = [&](const DownLoadData& pack) {
        return resultOf([&](PackInstaller::Done done) { installer.copy({pack}, std::move(done)); });
    };
    {
        const FullDisk disk(100);
        EXPECT_EQ(copy(shipped.data), PackInstaller::kUnpackError);
    }
    EXPECT_EQ(copy(shipped.data), PackInstaller::kNoError);
    EXPECT_EQ(installer.percent(), 100);
    EXPECT_EQ(places.read("res/" + shipped.data.patchPath), shipped.patch);
    EXPECT_EQ(copy(make("missing", "x").data), PackInstaller::kUnpackError);
}

// An installer destroyed in the middle of its work has to stop, call nobody back, remove the
// unfinished patch and keep the zip.
TEST_F(Installing, EndsWithItsOwner) {
    // A buffer of 1 KiB cuts 4 MiB into 4096 pieces, which leaves time between the first progress
    // and the end. The setting is static, so it is changed again at the end for the tests that
    // follow.
    UnzipArchive::setMaxBufSize(1 << 10);
    const MadePack large = make("large", std::string(4 << 20, 'l'));
    places.write("res/" + large.data.zipPath, large.zip);
    auto other = std::make_unique<PackInstaller>();
    other->unpack({large.data}, [](PackInstaller::Error) { ADD_FAILURE() << "nobody is there to be told"; });
    // Waits without running posted work, so that a callback already posted would still be pending
    // when the installer goes. The call after the reset would then deliver it.
    ASSERT_TRUE(waitUntil([&] { return other->percent() > 0; }));
    other.reset();
    engine::runPostedWork();
    EXPECT_EQ(sizeOnDisk("res/" + large.data.patchPath), -1) << "the rest wasn't waited for";
    EXPECT_EQ(sizeOnDisk("res/" + large.data.zipPath), large.data.zipSize);
    UnzipArchive::setMaxBufSize(5 << 20);
}

}  // namespace
