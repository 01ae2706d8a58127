// Where the game scene is missing: it says where the player has arrived, and keeps him connected.

#include "Classes/app/data_process.h"
#include "Classes/app/main_controller.h"
#include "Classes/app/scene_of_state.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/store/user_data.h"
#include "engine/base/log.h"
#include "engine/nodes/label.h"
#include "engine/nodes/layer.h"
#include "engine/run/director.h"
#include "kxtek/net/net_data_package.h"

namespace {

constexpr float kPingSeconds = 4;

// Registered below for GAMESTATE_GAME, so it is the scene that LoadingScene::load brings up after
// its last step.
class EmptyMapScene : public engine::Scene, public DataProcess {
  public:
    static engine::Scene* scene() { return engine::autoreleased(new EmptyMapScene); }

    void onEnterTransitionDidFinish() override {
        Scene::onEnterTransitionDidFinish();
        // Told only here, once the base class has had its turn and the transition is over.
        MainController::getInstance()->finishChange();
    }
    // Runs in each frame because of scheduleUpdate in the constructor. What processAllData takes
    // from the connection ends in processPacket, which only logs type and result, so nothing here
    // acts on a packet.
    void update(float) override { processAllData(); }
    void processPacket(NetDataPackage* packet) override {
        engine::logInfo("map scene receive %x %d", packet->getType(), packet->getResult());
    }

  private:
    EmptyMapScene() {
        const std::string& map = MainController::userData->mapName;
        engine::logInfo("the player is on the map %s", map.c_str());
        engine::Label* const label = engine::Label::create(map, "Helvetica-Bold", 40);
        const engine::Size& window = engine::Director::get().getWinSize();
        label->setPosition({window.width / 2, window.height / 2});
        addChild(label);
        scheduleUpdate();
        // A second timer beside the frame update: the server hears a ping every four seconds
        // however little else happens.
        schedule(&EmptyMapScene::ping, kPingSeconds);
    }
    void ping(float) { KXSenderHandler::pingServer(); }
};

const SceneOfState kGame(GAMESTATE_GAME, &EmptyMapScene::scene);

}  // namespace
