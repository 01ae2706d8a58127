/*
 * Steps that stage downloads of resource packs: packs left for later, a download in the
 * background, mobile data and a full disk. A journey first registers packs with "leave_packs",
 * then starts them with "download_behind" and follows them with "download_state". Network and disk
 * are faked through engine::java, and that setting outlasts the step.
 */
#include "Classes/app/game_scene.h"
#include "Classes/download/download_control_node.h"
#include "Classes/download/download_tip.h"
#include "Classes/download/scene_kit.h"
#include "Classes/settings/public_const.h"
#include "Classes/store/resource_data.h"
#include "Classes/store/user_data.h"
#include "Classes/units/figures/player_sprite.h"
#include "Classes/units/hero/user.h"
#include "engine/java/device.h"
#include "tests/journeys/program/step.h"

namespace {

/// As if the start-up had read these lines of a manifest, and left their packs for later.
Json::Value leavePacks(const Json::Value& args) {
    PublicConst& app = *PublicConst::getInstance();
    // Both the address and the port setting are derived from the one "port" argument, so they
    // can't disagree.
    app.resourceAddress = "http://127.0.0.1:" + args["port"].asString() + "/";
    app.setResourcePort(args["port"].asInt());
    app.setSourchCheck(true);
    std::vector<std::string> lines;
    for (const Json::Value& line : args["lines"]) lines.push_back(line.asString());
    // The lines are parsed together as one manifest, and each pack found is registered on its own.
    for (const DownLoadData& pack : UpdateManifest::parse(lines).packs)
        ResourceData::getInstnce()->addResourceData(pack, false);
    return {};
}

Json::Value downloadBehind(const Json::Value&) {
    // The store is told that the other resources are needed before the scene starts the download.
    store().needToDownloadAllOthersRes();
    GameScene::getInstance()->doBackDownload();
    return {};
}

Json::Value downloadState(const Json::Value&) {
    Json::Value state;
    state["runs"] = DownloadControlNode::hasDownload();
    state["bytes"] = Json::UInt64{DownloadControlNode::getDownloadCurrentSize()};
    // Either one lacking is enough: with 50 there and 80 absent, this is true.
    state["missing"] = !UserData::isResourceExist(50) || !UserData::isResourceExist(80);
    return state;
}

Json::Value useMobileData(const Json::Value&) {
    engine::java::setNetwork(engine::java::Network::Mobile);
    return {};
}

Json::Value showTipOnMobileData(const Json::Value& args) {
    // Comes first, so that the tip is built when the network already counts as mobile.
    useMobileData(args);
    engine::Layer* const layer = engine::autoreleased(new engine::Layer);
    // The layer must fill the screen itself, since the tip is only its child.
    fillScreen(layer);
    layer->addChild(DownloadTip::node("5.00M"));
    GameScene::getInstance()->put(layer, kDownloadBoxLayer);
    return {};
}

Json::Value fillDisk(const Json::Value&) {
    // Nothing here sets the space back, so later downloads of the same run meet the full disk,
    // too.
    engine::java::setFreeSpace(1);
    return {};
}

const JourneyStep kHeroIsDressed{"hero_is_dressed", [](const Json::Value&) {
                                     // Needs a hero on a map; the answer may turn from false to
                                     // true as the equipment finishes loading.
                                     return Json::Value(running::hero()->getPlayerSprite()->checkEquipIsLoadFinish());
                                 }};
// Nothing else here refers to these constants: constructing them ties each name to its function.
const JourneyStep kFillDisk{"fill_disk", fillDisk};
const JourneyStep kLeavePacks{"leave_packs", leavePacks};
const JourneyStep kDownloadBehind{"download_behind", downloadBehind};
const JourneyStep kDownloadState{"download_state", downloadState};
const JourneyStep kMobileData{"mobile_data", useMobileData};
const JourneyStep kDownloadTip{"download_tip", showTipOnMobileData};

}  // namespace
