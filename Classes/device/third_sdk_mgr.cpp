#include "Classes/device/third_sdk_mgr.h"

#include "Classes/app/main_controller.h"
#include "engine/base/log.h"

namespace {

template <class Bridge>
void leave(Bridge*& place, const Bridge* owner) {
    if (place == owner) place = nullptr;
}

}  // namespace

Sdk2GameBridge_Login::~Sdk2GameBridge_Login() { leave(ThirdSdkMgr::s2gb_login, this); }
Sdk2GameBridge_KeyAction::~Sdk2GameBridge_KeyAction() { leave(ThirdSdkMgr::s2gab_keyAction, this); }
Sdk2GameBridge_Recharge::~Sdk2GameBridge_Recharge() { leave(ThirdSdkMgr::s2gb_recharge, this); }
Sdk2GameBridge_TwoDCode::~Sdk2GameBridge_TwoDCode() { leave(ThirdSdkMgr::s2gb_2d, this); }

void ThirdSdkMgr::logOut() {
    engine::logInfo("the player has logged out of the platform");
    MainController::m_bIsLogOut = true;
}
