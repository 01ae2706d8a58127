#include "Classes/download/download_part_resources.h"

#include <algorithm>

#include "Classes/download/download_scene.h"
#include "Classes/download/download_tip.h"
#include "Classes/settings/public_const.h"
#include "Classes/store/resource_data.h"
#include "kxtek/base/strings.h"
#include "tests/classes/app/launched_game.h"
#include "tests/classes/download/made_packs.h"
#include "tests/classes/own_package.h"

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
        DownLoadResources::destroyInstance();
        NHttpClient::destroyInstance();
        engine::java::setNetwork(engine::java::Network::Wifi);
    }

    static bool reaches(DownloadPartResources& updater, kDownloadResEvent event) {
        return workUntil([&] {
            updater.doing();
            return updater.getDownLoadEvent() == event;
        });
    }

    FileServer server;
    MadePack pack;
};

TEST_F(LateDownloads, OfNothingAreOverAtOnce) {
    DownloadPartResources updater;
    updater.startDownLoad({"unknown"});
    updater.doing();
    EXPECT_TRUE(workUntil([&] { return updater.isFileSystemLoaded(); }));
}

TEST_F(LateDownloads, TakeTheirPacksFromAManifestAndGoOnAfterASecond) {
    DownloadPartResources updater;
    updater.requestConfigFile();
    server.answer(ZipArchive::zipTextData(stringReplace(pack.manifestLines(), "res_etc/", "") +
                                          "0:1:../a.patch\n0:1:../a.patch.zip\n"));
    ASSERT_TRUE(reaches(updater, kDownloadResFetch));
    EXPECT_EQ(server.answer(pack.zip.substr(0, 10), "200 OK", pack.zip.size()), "/res/late.patch.zip");
    ASSERT_TRUE(reaches(updater, kDownloadResFailed));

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
    pack.data.resDir = "shipped";
    ResourceData::getInstnce()->addResourceData(pack.data, false);
    DownloadPartResources updater;
    updater.startDownLoad({"shipped"});
    ASSERT_TRUE(reaches(updater, DownloadPartResources::kFetched));
    updater.setDownLoadEvent(kDownloadResUnpack);
    EXPECT_TRUE(workUntil([&] { return updater.isFileSystemLoaded(); }));
    EXPECT_TRUE(ResourceData::getInstnce()->isFinishDownLoad("shipped"));
}

TEST_F(LateDownloads, TheStartWaitsBehindItsTipUntilThereIsWiFi) {
    DownLoadResources::setIsCheckUpdate(false);
    DownLoadResources& updater = *DownLoadResources::getInstance(true);
    server.answer(ZipArchive::zipTextData(pack.manifestLines()));
    ASSERT_TRUE(workUntil([&] { return updater.getNextScene() == GAMESTATE_DOWNLOAD; }));
    engine::java::setNetwork(engine::java::Network::Mobile);
    controller.changeScene(GAMESTATE_DOWNLOAD);
    frames(5);
    const auto showsTip = [] {
        return std::ranges::any_of(DownloadScene::getInstance()->getChildren(), [](const auto& child) {
            return dynamic_cast<DownloadTip*>(child.get()) && child->isVisible();
        });
    };
    EXPECT_TRUE(showsTip());
    EXPECT_EQ(updater.getDownLoadEvent(), kDownloadResListed);

    engine::java::setNetwork(engine::java::Network::Wifi);
    frames(2);
    EXPECT_FALSE(showsTip());
    EXPECT_EQ(server.answer(pack.zip), "/" + pack.data.zipPath);
}

}  // namespace
