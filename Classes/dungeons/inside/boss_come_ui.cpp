/*
 * Moves a picture of a word in from the right, holds it in the middle and takes it off again, with
 * a sound when the boss comes. Everything starts in the constructor: the sweep, the request for
 * the number of players and the delay after which the node leaves its parent.
 */
#include "Classes/dungeons/inside/boss_come_ui.h"

#include "Classes/app/game_scene.h"
#include "Classes/device/game_sound_system.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/ui/helper/leave_parent.h"
#include "Classes/world/yq_event_manager.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/nodes/sprite.h"

namespace {

constexpr const char* kSweepingWords[] = {"pelkui/res/picture/mijing/wen.png", "pelkui/res/picture/pata1/chenggong.png",
                                          "pelkui/res/picture/pata1/shibai.png"};
constexpr int kBossComesSound = 216;
constexpr float kSweepLifeSeconds = 3;

void showBossComing() {
    // Without a scene no node is made, and so no player count is requested either.
    if (GameScene* const scene = GameScene::getInstance())
        scene->put(BossComeUI::node(BossComeUI::kBossComes), kPassingNoticeLayer);
}

const HookFilling kBossComesHook{showBossComeUI, showBossComing};

}  // namespace

BossComeUI* BossComeUI::node(int kind) { return engine::autoreleased(new BossComeUI(kind)); }

BossComeUI::BossComeUI(int kind) {
    // Kinds 1 to 3 become indexes 0 to 2. Another kind shows no word, yet still sends the request
    // and lives its three seconds.
    if (kind >= kBossComes && kind <= kFailure) sweep(kSweepingWords[kind - kBossComes]);
    if (kind == kBossComes) GameSoundSystem::getInstance()->playUIEffect(kBossComesSound);
    KXSenderHandler::getDungeonPlayerNum();
    runAction(engine::sequence({engine::delay(kSweepLifeSeconds), leaveParent()}));
}

void BossComeUI::sweep(const char* picture) {
    engine::Sprite* const word = UIResourcesManage::spriteWithFile(picture);
    if (!word) return;
    const auto [width, height] = KXUIEditDecode::getRealUsedScreenSize();
    const engine::Point middle{width / 2, height / 2};
    const float length = word->getContentSize().width;
    // On a screen 960 wide, a word 200 wide starts at x 1160, halts at 480 and leaves at 680. That
    // takes 0.5 + 1 + 0.5 = 2 seconds, within the node's three.
    word->setPosition({width + length, middle.y});
    word->runAction(engine::sequence({engine::moveTo(0.5f, middle), engine::delay(1),
                                      engine::moveTo(0.5f, {middle.x + length, middle.y}), leaveParent()}));
    addChild(word, 1);
}
