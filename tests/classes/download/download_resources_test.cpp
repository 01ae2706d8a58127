/*
 * Leads the updater of the program's start through its whole way: reading the manifest, choosing
 * the next scene, fetching, copying and unpacking. startWith() plays a fresh start by replacing
 * the updater while the files on the disk stay, which is how a test sees what a former run left
 * behind. download() then takes the part of the scene and moves the events on. Where the server
 * has to answer, startDownloadRes() comes first, since answer() waits for a request. The
 * singletons outlive a test, so the fixture sets their switches at its beginning and clears up at
 * its end.
 */
#include "Classes/download/download_resources.h"

#include "Classes/settings/public_const.h"
#include "Classes/store/resource_data.h"
#include "engine/java/device.h"
#include "engine/java/java_side.h"
#include "engine/run/director.h"
#include "tests/classes/download/made_packs.h"
#include "tests/classes/own_package.h"

namespace {

// Values of getNextScene(): nothing to bring, so on to the login, or something to bring, so on to
// the download.
constexpr int kLoginState = 1;
constexpr int kDownload = 4;

/// Plays the scenes: it leads the updater through all its steps.
struct Updating : testing::Test, UnzipListener {
    Updating() {
        PublicConst::getInstance()->resourceAddress = server.address();
        PublicConst::getInstance()->setResourcePort(server.port());
        // Set for each test, because one of them switches the checking of digests off and does not
        // switch it on again.
        PublicConst::getInstance()->setSourchCheck(true);
        ResourceData::getInstnce()->setISDownLoadAll(false);
        DownLoadResources::setIsCheckUpdate(false);
        FileControl::createDirRecursion("res/res_etc/res");
    }
    ~Updating() override {
        DownLoadResources::destroyInstance();
        NHttpClient::destroyInstance();
        // Takes back the free space that the test of the sizes has set.
        engine::java::setFreeSpace({});
        // Other tests want maps that can be entered.
        for (const char* const name : {"res", "res10", "res50"})
            for (DownLoadData* const pack : ResourceData::getInstnce()->getDownLoadRes(name)) pack->loaded = true;
        ResourceData::getInstnce()->refreshData();
    }

    /// What a start of the program finds, when the server answers with this manifest.
    int startWith(const std::string& manifest) {
        // The old updater has to go first, or getInstance() would give it back with the state of
        // the last start. Pointers kept from before are invalid from here on.
        DownLoadResources::destroyInstance();
        updater = DownLoadResources::getInstance(true);
        EXPECT_EQ(server.answer(ZipArchive::zipTextData(manifest)), "/res_etc/update_Log.yq");
        return nextScene();
    }
    int nextScene() {
        int next = DownLoadResources::kNotYet;
        EXPECT_TRUE(workUntil([&] {
            next = updater->getNextScene();
            return next != DownLoadResources::kNotYet;
        }));
        return next;
    }
    /// Until the packs are loaded or something is wrong; gives that event, or 100 + the error.
    int download() {
        // Errors arrive through unZipErro(), which may be called at any time while this waits, so
        // the listener is set and the last error cleared before the loop. The 100 keeps error
        // codes apart from events, so one number can tell both: an error 3 would come out as 103.
        updater->setUnzipListener(this);
        error = 0;
        EXPECT_TRUE(workUntil([&] {
            switch (updater->getDownLoadEvent()) {
                // For tests that need no answer from the server. The others have called
                // startDownloadRes() already, as answer() would wait in vain for a request that
                // only this loop sends off.
                case kDownloadResListed:
                    updater->startDownloadRes();
                    break;
                // After fetching and after copying the updater stands still until it is told to go
                // on.
                case kDownloadResFetched:
                    updater->setDownLoadEvent(kDownloadResCopy);
                    break;
                case kDownloadResCopied:
                    updater->setDownLoadEvent(kDownloadResUnpack);
                    break;
                case kDownloadResFailed:
                    return true;
                default:
                    break;
            }
            // Looked at after the switch, so an error ends the wait whatever the event is.
            return error != 0 || updater->isFileSystemLoaded();
        }));
        return error != 0 ? 100 + error : updater->getDownLoadEvent();
    }
    void unZipData(tCurUnzipInfo) override {}
    void unZipErro(int code) override { error = code; }

    // An empty file counts as there; a negative size means that there is none.
    [[nodiscard]] bool isThere(const std::string& name) const { return sizeOnDisk("res/" + name) >= 0; }
    void put(const std::string& name, const std::string& content) const {
        FileControl::createFileParentsDir("res/" + name);
        places.write("res/" + name, content);
    }

    FilePlaces places;
    FileServer server;
    // Not owned: destroyInstance() ends its life.
    DownLoadResources* updater = nullptr;
    int error = 0;
};

TEST_F(Updating, BringsWhatIsMissingAndGoesOnAfterAKill) {
    const MadePack pack = makePack(places, "res10", "pond", samplePatch());
    const MadePack shipped = makePack(places, "res", "shipped", samplePatch() + " ");
    const MadePack later = makePack(places, "res50", "later", samplePatch());
    openPackageWith(places, {{"res/" + shipped.data.patchPath, shipped.patch}});
    const std::string manifest = shipped.manifestLines() + pack.manifestLines() + later.manifestLines();
    const auto javaAsks = [] {
        // 0 stands for a failed call, as the states expected below are 1 and -1.
        return engine::java::call<int>("com/pelk/tools/DownLoadResources", "getDownLoadState", "()I").value_or(0);
    };
    EXPECT_EQ(javaAsks(), 1) << "there is no updater";

    ASSERT_EQ(startWith(manifest), kDownload);
    EXPECT_EQ(javaAsks(), -1);
    updater->startDownloadRes();
    // The server sends half of the zip and hangs up. The second startWith() then plays the program
    // being started again after it was killed.
    const std::size_t half = pack.zip.size() / 2;
    EXPECT_EQ(server.answer(pack.zip.substr(0, half), "200 OK", pack.zip.size()), "/" + pack.data.zipPath);
    ASSERT_TRUE(workUntil([&] { return updater->getDownLoadEvent() == kDownloadResFailed; }));

    ASSERT_EQ(startWith(manifest), kDownload);
    // Only two of the three packs count: the one in res50 is for later. The shipped one is in the
    // total and counts as fetched from the outset, so the sum already there is its size plus the
    // half.
    EXPECT_EQ(updater->getTotalFileSize(), static_cast<u64>(shipped.data.zipSize + pack.data.zipSize));
    EXPECT_EQ(updater->getDownLoadFileSize(), static_cast<u64>(shipped.data.zipSize) + half);
    updater->startDownloadRes();
    EXPECT_EQ(server.answer(pack.zip.substr(half), "206 Partial Content"),
              "/" + pack.data.zipPath + " " + std::to_string(half) + "-");
    EXPECT_EQ(download(), kDownloadResLoad);
    EXPECT_EQ(javaAsks(), 1);
    EXPECT_TRUE(ResourceData::getInstnce()->isFinishDownLoad("res10"));
    EXPECT_FALSE(ResourceData::getInstnce()->isFinishDownLoad("res50"));
    EXPECT_EQ(places.read("res/" + pack.data.patchPath), pack.patch);
    EXPECT_EQ(places.read("res/" + shipped.data.patchPath), shipped.patch);

    // The pack in res50 is still missing, yet that does not hold up the login.
    EXPECT_EQ(startWith(manifest), kLoginState) << "all is there on the next start";
}

TEST_F(Updating, FetchesARenewedPackFromItsBeginning) {
    const MadePack old = makePack(places, "res10", "pond", samplePatch());
    const MadePack renewed = makePack(places, "res10", "pond", samplePatch() + " ");
    put(old.data.zipPath, old.zip.substr(0, 10));
    // Twice, because the first start might keep the ten bytes and yet leave behind a state that
    // makes the second one drop them.
    for (int start = 0; start < 2; ++start) {
        ASSERT_EQ(startWith(old.manifestLines()), kDownload);
        EXPECT_EQ(updater->getDownLoadFileSize(), 10u);
    }
    ASSERT_EQ(startWith(renewed.manifestLines()), kDownload);
    updater->startDownloadRes();
    // The path has no range, so the ten bytes of the old zip are not continued with bytes of the
    // new one.
    EXPECT_EQ(server.answer(renewed.zip), "/" + renewed.data.zipPath);
    EXPECT_EQ(download(), kDownloadResLoad);
}

TEST_F(Updating, KeepsAllPacksWhenTheManifestCantBeRead) {
    const MadePack pack = makePack(places, "res", "pond", samplePatch());
    put(pack.data.patchPath, pack.patch);
    updater = DownLoadResources::getInstance(true);
    // Such a page comes with status 200 from a network that wants a login first. It must not pass
    // for an empty manifest, which would name no pack and so have them removed.
    server.answer("<html>Welcome to our hotel</html>");
    EXPECT_EQ(nextScene(), DownLoadResources::kNoManifest);
    EXPECT_TRUE(isThere(pack.data.patchPath));
    updater->requestConfigFile();
    server.answer(ZipArchive::zipTextData(pack.manifestLines()));
    EXPECT_EQ(nextScene(), kLoginState);

    const MadePack other = makePack(places, "res", "other", samplePatch());
    // The last two lines lack the size between digest and path. The list is readable otherwise and
    // does not name the pond, but with broken lines in it nothing may be removed.
    startWith(other.manifestLines() + "a:res.patch\nb:res.patch.zip\n");
    EXPECT_TRUE(isThere(pack.data.patchPath)) << "it may stand behind the broken lines";
}

TEST_F(Updating, RemovesWhatTheManifestNoLongerNames) {
    const MadePack pack = makePack(places, "res", "pond", samplePatch());
    put(pack.data.patchPath, pack.patch);
    // Strays at several depths: in a directory that is still used, in one that is not, directly in
    // res_etc, and in another tree. version.dat is no pack and has to stay.
    for (const char* const name :
         {"res_etc/res/old.patch", "res_etc/res70/old.patch", "res_etc/stray", "res_pvr/res/old.patch", "version.dat"})
        put(name, "old");
    EXPECT_EQ(startWith(pack.manifestLines()), kLoginState);
    EXPECT_TRUE(isThere(pack.data.patchPath) && isThere("version.dat"));
    for (const std::string gone : {"res_etc/res/old.patch", "res_etc/res70", "res_etc/stray", "res_pvr"})
        EXPECT_FALSE(FileControl::isFileOrDirExist("res/" + gone, FileControl::kWritable)) << gone;
}

TEST_F(Updating, ChecksANewPackUnderAnOldName) {
    const MadePack old = makePack(places, "res", "pond", samplePatch());
    put(old.data.patchPath, old.patch);
    ASSERT_EQ(startWith(old.manifestLines()), kLoginState);
    // The result of a check is noted under the path of the pack. The next step shows that this
    // note does not vouch for other content under the same path.
    EXPECT_NE(places.read("sourcemdata.ini").find(old.data.patchPath + " = true"), std::string::npos)
        << places.read("sourcemdata.ini");

    MadePack forged = makePack(places, "res", "pond", samplePatch() + "!");
    // The list names the old digest for content that is one character longer. The size sends it to
    // the download, and the digest then turns it down, leaving no patch behind.
    forged.data.patchMd5 = old.data.patchMd5;
    ASSERT_EQ(startWith(forged.manifestLines()), kDownload);
    updater->startDownloadRes();
    server.answer(forged.zip);
    EXPECT_EQ(download(), 100 + PackInstaller::kDigestError);
    EXPECT_FALSE(isThere(forged.data.patchPath));
}

TEST_F(Updating, FetchesAPackAgainThatWentBadOnTheDisk) {
    const MadePack pack = makePack(places, "res", "pond", samplePatch());
    // The size is right and the content wrong, so that nothing but the digest can tell.
    put(pack.data.patchPath, std::string(pack.patch.size(), '?'));
    EXPECT_EQ(startWith(pack.manifestLines()), kDownload);
    PublicConst::getInstance()->setSourchCheck(false);
    // Written again, so that this start meets a bad file whatever the last one did with it.
    put(pack.data.patchPath, std::string(pack.patch.size(), '?'));
    EXPECT_EQ(startWith(pack.manifestLines()), kLoginState) << "nobody wants it checked";
}

// Another word in a text: the size is the same.
TEST_F(Updating, FetchesWhatTheAppPackageHasInAnotherVersion) {
    std::string renewed = samplePatch();
    // Flips one bit in the middle, which changes the digest but not the size.
    renewed[renewed.size() / 2] ^= 1;
    const MadePack pack = makePack(places, "res", "pond", renewed);
    openPackageWith(places, {{"res/" + pack.data.patchPath, samplePatch()}});
    ASSERT_EQ(startWith(pack.manifestLines()), kDownload);
    updater->startDownloadRes();
    // No request has been answered up to here: the copy from the package was tried first, and its
    // digest told that it is outdated. From the next start on the pack comes from the server.
    EXPECT_EQ(download(), 100 + PackInstaller::kOutdatedPackage);

    ASSERT_EQ(startWith(pack.manifestLines()), kDownload) << "also on the next start";
    updater->startDownloadRes();
    EXPECT_EQ(server.answer(pack.zip), "/" + pack.data.zipPath);
    EXPECT_EQ(download(), kDownloadResLoad);
    EXPECT_EQ(places.read("res/" + pack.data.patchPath), renewed);
}

TEST_F(Updating, AsksThePlayerWhenTheServerHasAnotherVersionToo) {
    MadePack pack = makePack(places, "res", "pond", samplePatch());
    openPackageWith(places, {{"res/" + pack.data.patchPath, pack.patch}});
    // Fits neither the copy in the package nor the zip of the server. So the first start ends with
    // an outdated package, and the second, which fetches, with a digest error instead of another
    // round.
    pack.data.patchMd5 = getMd5WithString("what the server promised");
    ASSERT_EQ(startWith(pack.manifestLines()), kDownload);
    updater->startDownloadRes();
    EXPECT_EQ(download(), 100 + PackInstaller::kOutdatedPackage);

    ASSERT_EQ(startWith(pack.manifestLines()), kDownload);
    updater->startDownloadRes();
    server.answer(pack.zip);
    EXPECT_EQ(download(), 100 + PackInstaller::kDigestError);
}

TEST_F(Updating, ARenewedPackOfALaterDirectoryIsMissingAgain) {
    const MadePack old = makePack(places, "res50", "later", samplePatch());
    put(old.data.patchPath, old.patch);
    ASSERT_EQ(startWith(old.manifestLines()), kLoginState);
    EXPECT_TRUE(ResourceData::getInstnce()->isFinishDownLoad("res50"));

    std::string renewed = samplePatch();
    renewed.back() ^= 1;
    // The first content differs from the old one in a single bit at the same size, the second also
    // in its length, so both ways to notice a renewal are tried.
    for (const std::string& content : {renewed, renewed + "!"}) {
        // The round before has removed the file, so it is laid down anew.
        put(old.data.patchPath, old.patch);
        const MadePack next = makePack(places, "res50", "later", content);
        ASSERT_EQ(startWith(next.manifestLines()), kLoginState);
        EXPECT_FALSE(ResourceData::getInstnce()->isFinishDownLoad("res50"));
        EXPECT_FALSE(isThere(old.data.patchPath));
    }
}

TEST_F(Updating, CopiesAlsoLaterDirectoriesOutOfTheAppPackage) {
    const MadePack later = makePack(places, "res50", "later", samplePatch());
    openPackageWith(places, {{"res/" + later.data.patchPath, later.patch}});
    // Packs of res50 alone do not call for the download scene when they have to be fetched; lying
    // in the app package, this one does, and no server is needed.
    ASSERT_EQ(startWith(later.manifestLines()), kDownload);
    updater->startDownloadRes();
    EXPECT_EQ(download(), kDownloadResLoad);
    EXPECT_TRUE(ResourceData::getInstnce()->isFinishDownLoad("res50"));
}

TEST_F(Updating, AsksARefusingServerOnceASecond) {
    updater = DownLoadResources::getInstance(true);
    server.answer("", "503 Busy");
    std::atomic<bool> asked = false;
    // answer() blocks until the second request comes, so it waits on a thread of its own while
    // this one runs the frames. The flag is atomic because both threads use it.
    std::thread next([&] {
        server.answer(ZipArchive::zipTextData("none"));
        asked = true;
    });
    const auto frames = [&](float seconds) {
        engine::Director::get().mainLoop(seconds);
        // Gives a request up to 50 looks to arrive, and stops as soon as it has.
        for (int i = 0; i < 50 && !asked; ++i) {
            EXPECT_EQ(updater->getNextScene(), DownLoadResources::kNotYet);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    };
    frames(0.01f);
    EXPECT_FALSE(asked);
    frames(0.02f);
    engine::Director::get().mainLoop(0);
    // Returns only when the second request has come and been answered, so this is where the
    // repeated asking is proved.
    next.join();
}

TEST_F(Updating, CountsRoomBeyondFourGigabytes) {
    constexpr s64 kMiB = 1 << 20;
    const auto lines = [](s64 patch, s64 zip) {
        // The patch size is part of the name, so two packs in one manifest do not share a path.
        const std::string name = "res_etc/res10/big" + std::to_string(patch);
        return "a:" + std::to_string(patch) + ":" + name + ".patch\nb:" + std::to_string(zip) + ":" + name +
               ".patch.zip\n";
    };
    const struct {
        std::string manifest;
        s64 free;  // KiB
        NeedDirMem room;
    } kCases[] = {
        {lines(3 * kMiB, 2 * kMiB), 3072, {5120, 2048, 3072}},
        {lines(3 * kMiB, 2 * kMiB), 6000, {5120, 0, 6000}},
        {lines(3000 * kMiB, 1000 * kMiB) + lines(96 * kMiB, 0), 5000, {4096 * 1024, 4096 * 1024 - 5000, 5000}},
    };
    for (const auto& c : kCases) {
        ASSERT_EQ(startWith(c.manifest), kDownload);
        engine::java::setFreeSpace(c.free);
        const NeedDirMem room = updater->getNeedDirMem();
        EXPECT_EQ(room.needed, c.room.needed);
        EXPECT_EQ(room.lacking, c.room.lacking);
        EXPECT_EQ(room.free, c.room.free);
    }
}

}  // namespace
