/*
 * Chains the films through actionOK, which starts the next number or, after the last, stops
 * playback and calls the listener. A film that doesn't start takes the same path through
 * goOnWithoutFilm. ThirdSdkMgr holds a single receiver, so this one clears it only while it is
 * still its own.
 */
#include "Classes/script/show_only_server.h"

#include "Classes/device/third_sdk_mgr.h"
#include "Classes/script/play_cg_scene.h"
#include "engine/base/log.h"
#include "kxtek/base/string_format.h"

ShowOnlyServer* ShowOnlyServer::create(ShowOnlyServerListner* listener, int number) {
    return engine::autoreleased(new ShowOnlyServer(listener, number));
}

ShowOnlyServer::~ShowOnlyServer() {
    if (ThirdSdkMgr::s2gab_keyAction == this) ThirdSdkMgr::sdkStopCG();
}

void ShowOnlyServer::onEnter() {
    UIComponent::onEnter();
    playCGByIndex(number_);
}

void ShowOnlyServer::playCGByIndex(int number) {
    const std::string file = kxStringFormat("anim/server/{0%d}", number);
    const bool plays = ThirdSdkMgr::sdkplaycg(file, PlayCGScene::filmPlace(), false, false);
    ThirdSdkMgr::setSdkaction(this);
    armed_ = false;
    // Put off rather than called directly, so the listener isn't called from within onEnter.
    if (!plays) scheduleOnce(&ShowOnlyServer::goOnWithoutFilm, 0);
}

void ShowOnlyServer::goOnWithoutFilm(float) {
    armed_ = true;
    actionOK();
}

void ShowOnlyServer::actionOK() {
    engine::logInfo("player finish");
    if (!armed_) {
        armed_ = true;
        return;
    }
    if (number_ < kLastNumber) return playCGByIndex(++number_);
    if (ThirdSdkMgr::s2gab_keyAction == this) ThirdSdkMgr::setSdkaction(nullptr);
    ThirdSdkMgr::sdkStopCG();
    if (listener_) listener_->ShowOnlyServerCallBack(this);
}
