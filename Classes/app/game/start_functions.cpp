// The windows that open by themselves when a game begins. The queue is filled before there is a scene.

#include <algorithm>
#include <deque>

#include "Classes/app/game_scene.h"
#include "Classes/app/main_controller.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/socket_controller.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/world/game_world.h"
#include "engine/base/log.h"
#include "kxtek/base/strings.h"

namespace {

struct ShowFunction {
    enum State { Waiting, Shown, Over };
    int kind = 0;
    State state = Waiting;
};

std::deque<ShowFunction> g_startFunctions;

std::string rechargeSetting(const char* key) {
    return KXUtilExt::getInstance()->getStringByConfig("willback", "SHOUDENGCHONGZHI", key, "");
}

/// False when there is nothing to wait for.
bool createFunction(GameScene& scene, int kind) {
    switch (kind) {
        case GameScene::kAnnouncement:
            return openPanel("AnnouncementUI", {}, /*closeCurrent=*/false, /*toFront=*/false) != nullptr;
        case GameScene::kLoginAward:
            KXSenderHandler::getContinueLoginConfigFirst();
            return true;
        case GameScene::kRechargeOffer:
            return scene.showRechargeLayer(/*closeCurrent=*/false, 0);
        default:
            return false;
    }
}

}  // namespace

void GameScene::initFunction() {
    clearAllFunction();
    m_isAllFunctionOver = false;
    if (rechargeSetting("show") == "true" && MainController::userData->level >= stringToInt(rechargeSetting("lv")))
        g_startFunctions.push_back({kRechargeOffer});
}

void GameScene::clearAllFunction() { g_startFunctions.clear(); }

void GameScene::checkFunction(float dt) {
    if (gameWorld_->getEventFlag() > 0 || !SocketController::canGetPackege || hudFuncPanel::isOpen()) return;
    if (functionDelay_ > 0) {
        functionDelay_ -= dt;
        return;
    }
    if (g_startFunctions.empty()) {
        m_isAllFunctionOver = true;  // also when there were none
        return;
    }
    const auto [kind, state] = g_startFunctions.front();
    if (state == ShowFunction::Over) return g_startFunctions.pop_front();
    if (state == ShowFunction::Shown) return;
    g_startFunctions.front().state = ShowFunction::Shown;
    if (!createFunction(*this, kind)) removeFunction(kind);
}

void GameScene::removeFunction(int kind) {
    if (!g_startFunctions.empty() && g_startFunctions.front().kind == kind)
        g_startFunctions.front().state = ShowFunction::Over;
    const auto isOver = [](const ShowFunction& function) { return function.state == ShowFunction::Over; };
    if (!std::all_of(g_startFunctions.begin(), g_startFunctions.end(), isOver)) return;
    m_isAllFunctionOver = true;
    clearAllFunction();
    engine::logInfo("isAllFunctionOver");
}
