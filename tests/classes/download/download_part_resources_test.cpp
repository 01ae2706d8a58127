/*
 * Answers the requests of pack downloads with a local server, both for the download scene at the
 * start and for downloads inside the running game. Since answer() waits for the next request, the
 * answers must stand in the order in which the updater asks. A bare DownloadPartResources has no
 * scene to drive it, so reaches() calls doing() for it; once its packs are fetched, the test
 * itself sets the unpack event and waits for isFileSystemLoaded(). The tests of the scene run
 * frames instead, and press buttons in the boxes that come up.
 */
#include "Classes/download/download_part_resources.h"

#include <algorithm>
#include <cstring>

#include "Classes/download/download_scene.h"
#include "Classes/download/download_tip.h"
#include "Classes/download/part_download.h"
#include "Classes/settings/public_const.h"
#include "Classes/store/resource_data.h"
#include "Classes/store/user_data.h"
#include "VarskMobileCom/Ui/ui_edit/simple_message_box.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "engine/nodes/label.h"
#include "engine/nodes/layer.h"
#include "kxtek/base/strings.h"
#include "kxtek/layout/component.h"
#include "tests/classes/app/launched_game.h"
#include "tests/classes/download/made_packs.h"
#include "tests/classes/own_package.h"
#include "tests/kxtek/files/full_disk.h"

namespace {

struct LateDownloads : LaunchedGame {
    LateDownloads() {
        // The launch has chosen a folder of its own; packs are made in that of the test.
        FileControl::setSDCardData(true, "", "");
        FileControl::setWriteablePathInSD("");
        FileControl::setRootPath("");
        pack = makePack(places, "res", "late", samplePatch());
        PublicConst::getInstance()->resourceAddress = server.address();
        PublicConst::getInstance()->setResourcePort(server.port());
    }
    ~LateDownloads() override {
        // This body runs before the members go, so the updater and the HTTP client are gone while
        // the server still stands. The network is set back because one test leaves it at Mobile if
        // it stops early.
        DownLoadResources::destroyInstance();
        NHttpClient::destroyInstance();
        engine::java::setNetwork(engine::java::Network::Wifi);
    }

    // Compares the event after each doing(), so an event that is entered and left again within one
    // call would not be seen here.
    static bool reaches(DownloadPartResources& updater, kDownloadResEvent event) {
        return workUntil([&] {
            updater.doing();
            return updater.getDownLoadEvent() == event;
        });
    }

    /// The start has this list, and its download scene runs.
    void startWith(const MadePack& listed) {
        // The flag is static and may still be set from an earlier start, so it is cleared before
        // the updater is made.
        DownLoadResources::setIsCheckUpdate(false);
        PublicConst::getInstance()->setSourchCheck(true);
        DownLoadResources& updater = *DownLoadResources::getInstance(true);
        // getNextScene() is polled only after this answer, so the request for the list has to come
        // from making the updater. A failed assertion below leaves just this helper, not the test
        // that called it.
        server.answer(ZipArchive::zipTextData(listed.manifestLines()));
        ASSERT_TRUE(workUntil([&] { return updater.getNextScene() == GAMESTATE_DOWNLOAD; }));
        controller.changeScene(GAMESTATE_DOWNLOAD);
        frames(5);
    }
    /// The one that the node shows; null without one.
    static TopUIEditNode* boxOf(const engine::Node& node) {
        // Closed boxes are passed over, so that one whose button was just pressed is not taken for
        // the next question.
        for (const auto& child : node.getChildren())
            if (auto* const surface = dynamic_cast<TopUIEditNode*>(child.get()); surface && !surface->getClose())
                return surface;
        return nullptr;
    }
    static std::string textOf(const TopUIEditNode& box) {
        for (const auto& child : box.getUINode("neikuang")->getChildren())
            if (const auto* const label = dynamic_cast<const engine::Label*>(child.get())) return label->getString();
        return {};
    }
    /// Waits for a box of the download scene, and presses this button. Gives the box's tag.
    int answerBox(const std::string& button) {
        // Filled by the condition below as it waits; each look runs a frame first, because the
        // scene brings up its boxes in its frames.
        TopUIEditNode* box = nullptr;
        EXPECT_TRUE(workUntil([&] {
            frames(1);
            return (box = boxOf(*DownloadScene::getInstance())) != nullptr;
        }));
        // Read before the press, which may close the box.
        const int tag = box->getTag();
        DownloadScene::getInstance()->onTouchInUE(box, box->getUINode(button));
        frames(2);
        return tag;
    }

    // Here the frames of the scene move the updater on; nothing calls doing() as reaches() does.
    void waitForFetching() {
        EXPECT_TRUE(workUntil([&] {
            frames(1);
            return DownLoadResources::getInstance(false)->getDownLoadEvent() == kDownloadResFetch;
        }));
    }

    // Box tags as answerBox() gives them back: the first is the question after a failed fetch, of
    // a pack or of the list, the second comes when a fetched pack does not match its digest.
    static constexpr int kAsksToRetry = 153;
    static constexpr int kNotInstalled = 41;
    static constexpr char kList[] = "/res_etc/update_Log.yq";

    FileServer server;
    MadePack pack;
};

TEST_F(LateDownloads, OfNothingAreOverAtOnce) {
    DownloadPartResources updater;
    // No pack is listed under this name and no request gets an answer, so the updater must come to
    // its end without the server.
    updater.startDownLoad({"unknown"});
    updater.doing();
    EXPECT_TRUE(workUntil([&] { return updater.isFileSystemLoaded(); }));
}

TEST_F(LateDownloads, TakeTheirPacksFromAManifestAndGoOnAfterASecond) {
    DownloadPartResources updater;
    updater.requestConfigFile();
    // The two added lines would lead out of the folder with "..". The total of 1 further down
    // shows that they do not count as a pack.
    server.answer(ZipArchive::zipTextData(stringReplace(pack.manifestLines(), "res_etc/", "") +
                                          "0:1:../a.patch\n0:1:../a.patch.zip\n"));
    ASSERT_TRUE(reaches(updater, kDownloadResFetch));
    // Ten bytes come where the header promises the whole zip, then the connection closes; this is
    // how the fetch fails halfway.
    EXPECT_EQ(server.answer(pack.zip.substr(0, 10), "200 OK", pack.zip.size()), "/res/late.patch.zip");
    ASSERT_TRUE(reaches(updater, kDownloadResFailed));

    // The waiting time adds up over the calls: after 0.9 the updater still stands at the failure,
    // and with 0.2 more it has passed 1 and asks again, from byte 10 on.
    updater.downloadPercent(0.9f);
    EXPECT_EQ(updater.getDownLoadEvent(), kDownloadResFailed);
    updater.downloadPercent(0.2f);
    EXPECT_EQ(server.answer(pack.zip.substr(10), "206 Partial Content"), "/res/late.patch.zip 10-");
    ASSERT_TRUE(reaches(updater, DownloadPartResources::kFetched));
    EXPECT_TRUE(updater.isNeedUnZip());

    updater.initDownload();
    EXPECT_EQ(updater.getTotalDownNum(), 1);
    updater.setDownLoadEvent(kDownloadResUnpack);
    EXPECT_TRUE(workUntil([&] { return updater.isFileSystemLoaded(); }));
}

TEST_F(LateDownloads, CopyWhatTheAppPackageHas) {
    openPackageWith(places, {{"res/" + pack.data.patchPath, pack.patch}});
    // The pack gets a directory name of its own, while its file paths stay those under which the
    // app package holds it. No request is answered here, so the content can come from the package
    // alone.
    pack.data.resDir = "shipped";
    ResourceData::getInstnce()->addResourceData(pack.data, false);
    DownloadPartResources updater;
    updater.startDownLoad({"shipped"});
    ASSERT_TRUE(reaches(updater, DownloadPartResources::kFetched));
    updater.setDownLoadEvent(kDownloadResUnpack);
    EXPECT_TRUE(workUntil([&] { return updater.isFileSystemLoaded(); }));
    EXPECT_TRUE(ResourceData::getInstnce()->isFinishDownLoad("shipped"));
}

TEST_F(LateDownloads, ARetryAtTheStartFetchesWhatTheServerHasRenewed) {
    startWith(pack);
    // The pack itself is refused first. From then on each press asks for the list again, and not
    // for the pack straight away.
    server.answer("", "404 Not Found");
    EXPECT_EQ(answerBox("msgbox_centerbtn"), kAsksToRetry);
    EXPECT_EQ(server.answer("", "503 Busy"), kList);
    EXPECT_EQ(answerBox("msgbox_centerbtn"), kAsksToRetry) << "without a list the same question comes again";

    MadePack renewed = makePack(places, "res", "late", samplePatch() + " ");
    // The manifest gets a digest that the zip can't fulfil, and the true one is kept for the
    // second round. So the first round fetches the zip in full and fails only when it is
    // installed.
    const std::string digest = std::exchange(renewed.data.patchMd5, getMd5WithString("what the server promised"));
    EXPECT_EQ(server.answer(ZipArchive::zipTextData(renewed.manifestLines())), kList);
    waitForFetching();
    EXPECT_EQ(server.answer(renewed.zip), "/" + renewed.data.zipPath);
    EXPECT_EQ(answerBox("msgbox_leftbtn"), kNotInstalled);
    renewed.data.patchMd5 = digest;
    EXPECT_EQ(server.answer(ZipArchive::zipTextData(renewed.manifestLines())), kList);
    waitForFetching();
    // A plain path without a range: the zip of the failed round is not continued but fetched from
    // its beginning.
    EXPECT_EQ(server.answer(renewed.zip), "/" + renewed.data.zipPath);
    EXPECT_TRUE(workUntil([&] {
        frames(1);
        return controller.getSceneIndex() == GAMESTATE_LOGIN;
    }));
    EXPECT_EQ(places.read("res/" + renewed.data.patchPath), renewed.patch);
}

TEST_F(LateDownloads, ARetryInTheGameRenewsOnlyWhatIsStillToBeLoaded) {
    ResourceData& packs = *ResourceData::getInstnce();
    const MadePack used = makePack(places, "res60", "used", samplePatch());
    const MadePack missing = makePack(places, "res60", "missing", samplePatch());
    // One pack of the directory counts as loaded, the other as still to come. Both get a newer
    // version on the server.
    packs.addResourceData(used.data, true);
    packs.addResourceData(missing.data, false);
    FileControl::createDirRecursion("res/res_etc/res60");
    places.write("res/" + used.data.patchPath, used.patch);

    const MadePack newUsed = makePack(places, "res60", "used", samplePatch() + " ");
    const MadePack newMissing = makePack(places, "res60", "missing", samplePatch() + " ");
    DownloadPartResources updater;
    updater.startRenewed({"res60"});
    // When the list is refused, the updater ends as failed, and a second startRenewed() has to ask
    // for the list anew.
    EXPECT_EQ(server.answer("", "503 Busy"), kList);
    ASSERT_TRUE(reaches(updater, kDownloadResFailed));
    updater.startRenewed({"res60"});
    server.answer(ZipArchive::zipTextData(newUsed.manifestLines() + newMissing.manifestLines()));
    ASSERT_TRUE(reaches(updater, kDownloadResFetch));
    EXPECT_EQ(server.answer(newMissing.zip), "/" + newMissing.data.zipPath);
    ASSERT_TRUE(reaches(updater, DownloadPartResources::kFetched));
    EXPECT_EQ(updater.getTotalDownNum(), 2);
    updater.setDownLoadEvent(kDownloadResUnpack);
    EXPECT_TRUE(workUntil([&] { return updater.isFileSystemLoaded(); }));
    // The loaded pack keeps its old content although the new list names another version; its file
    // may be in use by the game.
    EXPECT_EQ(places.read("res/" + used.data.patchPath), used.patch);
    EXPECT_EQ(places.read("res/" + missing.data.patchPath), newMissing.patch);
}

TEST_F(LateDownloads, ADiskThatFillsUpIsNamedAtTheStartAndInTheGame) {
    const std::string reason = std::strerror(EFBIG);
    std::string noise;
    // 200 digests of 32 hex digits make 6400 characters. They carry about 3200 bytes of
    // information, so no zip of them fits into the 1000 bytes that the disk allows.
    for (int i = 0; i < 200; ++i) noise += getMd5WithString(std::to_string(i));
    const MadePack near = makePack(places, "res", "near", noise);
    const MadePack far = makePack(places, "res70", "far", noise);
    // Stands after the making of both packs, since the limit holds from here to the end of the
    // test.
    const FullDisk disk(1000);
    startWith(near);
    server.answer(near.zip);
    const TopUIEditNode* box = nullptr;
    // Also keeps the box it finds, whose text is compared after the wait.
    const auto shows = [&](const engine::Node& node) { return (box = boxOf(node)) != nullptr; };
    ASSERT_TRUE(workUntil([&] {
        frames(1);
        return shows(*DownloadScene::getInstance());
    }));
    EXPECT_NE(textOf(*box).find(reason), std::string::npos) << textOf(*box);

    ResourceData::getInstnce()->addResourceData(far.data, false);
    MainController::userData->downloadResList = {"res70"};
    const engine::Ref<engine::Layer> host = engine::autoreleased(new engine::Layer);
    // Declared before the download that refers to it, so that it outlives it.
    std::unique_ptr<DownloadPartResources> updater;
    PartDownload download(*host, updater, [] {});
    ASSERT_TRUE(download.start());
    download.update();
    server.answer(far.zip);
    ASSERT_TRUE(workUntil([&] {
        download.update();
        return shows(*host);
    }));
    EXPECT_NE(textOf(*box).find(reason), std::string::npos) << textOf(*box);
}

TEST_F(LateDownloads, TheStartWaitsBehindItsTipUntilThereIsWiFi) {
    // Must come before the start, as the scene already runs its first frames in there.
    engine::java::setNetwork(engine::java::Network::Mobile);
    startWith(pack);
    const DownLoadResources& updater = *DownLoadResources::getInstance(false);
    const auto showsTip = [] {
        // Asks for visibility too, because a tip may stay among the children when it is hidden.
        return std::ranges::any_of(DownloadScene::getInstance()->getChildren(), [](const auto& child) {
            return dynamic_cast<DownloadTip*>(child.get()) && child->isVisible();
        });
    };
    EXPECT_TRUE(showsTip());
    EXPECT_EQ(updater.getDownLoadEvent(), kDownloadResListed);

    engine::java::setNetwork(engine::java::Network::Wifi);
    frames(2);
    EXPECT_FALSE(showsTip());
    // The request comes without a press: the return of Wi-Fi alone starts the fetch.
    EXPECT_EQ(server.answer(pack.zip), "/" + pack.data.zipPath);
}

}  // namespace
