// The windows that open by themselves when a game begins. The queue is filled before there is a scene.

#include <algorithm>
#include <deque>
#include <functional>

#include "Classes/app/game_scene.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/socket_controller.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/store/running.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/world/game_world.h"
#include "engine/base/log.h"
#include "kxtek/base/strings.h"

namespace {

struct ShowFunction {
    enum State { Waiting, Shown, Over };
    [[nodiscard]] bool isOver() const { return state == Over; }
    void setOver() { state = Over; }

    int kind = 0;
    State state = Waiting;
};

std::deque<ShowFunction> m_vPopFunction;  // the front one is shown, or is next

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
    if (store().firstRechargeOffer && rechargeSetting("show") == "true" &&
        store().level >= stringToInt(rechargeSetting("lv")))
        m_vPopFunction.push_back({kRechargeOffer});
}

void GameScene::clearAllFunction() { m_vPopFunction.clear(); }

void GameScene::checkFunction(float dt) {
    if (gameWorld_->getEventFlag() > 0 || !SocketController::canGetPackege || hudFuncPanel::isOpen()) return;
    if (functionDelay_ > 0) {
        functionDelay_ -= dt;
        return;
    }
    if (m_vPopFunction.empty()) {
        m_isAllFunctionOver = true;  // also when there were none
        return;
    }
    ShowFunction& next = m_vPopFunction.front();
    if (next.isOver()) return m_vPopFunction.pop_front();
    if (next.state == ShowFunction::Shown) return;
    next.state = ShowFunction::Shown;
    const int kind = next.kind;  // a window that closes at once empties the queue
    if (!createFunction(*this, kind)) removeFunction(kind);
}

void GameScene::removeFunction(int kind) {
    if (!m_vPopFunction.empty() && m_vPopFunction.front().kind == kind) m_vPopFunction.front().setOver();
    if (!std::all_of(m_vPopFunction.begin(), m_vPopFunction.end(), std::mem_fn(&ShowFunction::isOver))) return;
    m_isAllFunctionOver = true;
    clearAllFunction();
    engine::logInfo("isAllFunctionOver");
}
