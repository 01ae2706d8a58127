/*
 * Shows a notice read from an ini file and moves on to GAMESTATE_CG at the first touch. The
 * constructor lays the text out through addText, so the scene is complete before it is entered.
 * Touches are listened for from the end of the transition until onExit.
 */
#include "Classes/download/version_scene.h"

#include <cmath>

#include "Classes/app/main_controller.h"
#include "Classes/app/scene_of_state.h"
#include "Classes/ui/kit/text.h"
#include "Classes/ui/text/kx_text_show.h"
#include "engine/base/log.h"
#include "engine/run/director.h"
#include "kxtek/files/ini.h"

namespace {

constexpr char kNoticeFile[] = "res://config/publication.ini";
constexpr int kWidth = 600;
constexpr int kFontSize = 20;
constexpr int kOrder = 10;
constexpr int kVersionTouchPriority = 200;

const SceneOfState kVersion(GAMESTATE_VERSION, &VersionScene::scene);

/// Five lines, with an empty one behind each.
Text noticeText() {
    IniSimpleToolA notice;
    notice.LoadFile(kNoticeFile);
    std::string text = "<f size=20 color=\"ffe0d8c7\">";
    for (const char* const line : {"1", "2", "3", "4", "5"})
        text += "<a>" + notice.GetString("content", line) + "<br/></a><a><br/></a>";
    return markup(text + "</f>");
}

}  // namespace

engine::Scene* VersionScene::scene() {
    engine::Scene* const scene = sceneWith(engine::autoreleased(new VersionScene));
    scene->setScaleY(-1);  // y counts down, as texts want it
    return scene;
}

VersionScene::~VersionScene() { engine::logInfo("DELETE VersionScene"); }

void VersionScene::addText() {
    KXTextShow* const text = KXTextShow::node(kWidth, 0, {0, 0, 0, 1});
    text->setFontSize(kFontSize);
    text->addText(noticeText());
    const engine::Size& window = engine::Director::get().getWinSize();
    // The text node starts with height 0, so its real height can be measured only once the text is
    // in it. Truncating keeps the position on whole units: in a window 1137 wide, (1137 - 600) / 2
    // = 268.5 becomes x = 268.
    const float height = std::trunc(text->getLayer()->getContentHeight());
    text->setPosition(std::trunc((window.width - kWidth) / 2), std::trunc((window.height - height) / 2));
    addChild(text, kOrder);
}

void VersionScene::showOtherScene() { MainController::getInstance()->changeScene(GAMESTATE_CG); }

void VersionScene::onEnterTransitionDidFinish() {
    Layer::onEnterTransitionDidFinish();
    engine::logInfo("onEnterTransitionDidFinish");
    // Registering here and not earlier means that a touch during the transition can't skip the
    // notice. onExit has to undo it.
    engine::Director::get().touches().addTargetedDelegate(this, kVersionTouchPriority, /*swallows=*/true);
}

void VersionScene::onExit() {
    Layer::onExit();
    engine::Director::get().touches().removeDelegate(this);
}

bool VersionScene::ccTouchBegan(engine::Touch* /*touch*/) {
    showOtherScene();
    return true;
}
