/*
 * Starts the background download, after a question where needed, and writes its progress into the
 * panel. The running timer doubles as the mark that show() has already begun, so repeated calls
 * neither start nor ask again until it is stopped.
 */
#include "Classes/tasks/panel/task_download.h"

#include "Classes/app/game_scene.h"
#include "Classes/download/download_control_node.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/kit/question.h"
#include "kxtek/platform/cc_platform_config_ext.h"

namespace {

constexpr TextId kDownloadWithoutWiFiQuestion{6, 1003};
constexpr int kAllResourceLevels = 50;

void startBackDownload() {
    if (GameScene* const scene = GameScene::getInstance()) scene->doBackDownload();
}

void writeDownloadCounters(Widget ui) {
    using Download = DownloadControlNode;
    if (!Download::hasDownload()) return;
    // Both numbers are raised to at least 1, so the label never reads 0/0.
    ui["wenjian"].setText(kxStringFormat("{0%d}/{1%d}", std::max<int>(Download::getCurrentIndex(), 1),
                                         std::max<int>(Download::getTotalDownNum(), 1)));
    ui["jindu"].setText(TaskDownload::sizeText(Download::getDownloadCurrentSize(), Download::getDownloadTotalSize()));
}

}  // namespace

void TaskDownload::doDownLoad() {
    if (DownloadControlNode::hasDownload()) return;
    if (!store().getSlicedDownloadScene(kAllResourceLevels) || CCPlatformConfigExt::isWiFi())
        return startBackDownload();
    askPlayer({.text = kDownloadWithoutWiFiQuestion,
               .yes =
                   [packs = store().downloadResList] {
                       store().downloadResList = packs;
                       startBackDownload();
                   },
               .priority = 1});
}

std::string TaskDownload::sizeText(u64 fetched, u64 total) {
    // The total picks the unit for both numbers, and shifting rounds down: 1536K of 3M reads
    // 1M/3M. A total of exactly one megabyte still reads 1024K.
    if (total > 1 << 20) return kxStringFormat("{0%d}M/{1%d}M", fetched >> 20, total >> 20);
    return kxStringFormat("{0%d}K/{1%d}K", fetched >> 10, total >> 10);
}

void TaskDownload::show(Widget ui, bool shown) {
    ui.showAll({"xiazaiwenjian", "wenjian", "xiazaijindu", "jindu"}, shown);
    if (!shown) return frames_.stop();
    if (frames_.isRunning()) return;
    doDownLoad();
    frames_.every(0, [ui] { writeDownloadCounters(ui); });
}
