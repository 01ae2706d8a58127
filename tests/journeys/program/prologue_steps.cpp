/*
 * Plays single steps of the prologue from XML that the journey supplies. Showing a step stores its
 * data with the running prologue's controller, makes the screen that the element's name selects
 * and puts it up under a fixed tag. Following it finds the screen by that tag and ticks the
 * controller, so a step must be shown before it can be followed. Both need a prologue in the scene
 * and throw without one.
 */
#include <map>
#include <stdexcept>

#include "Classes/app/game_scene.h"
#include "Classes/script/prologue/map_screens.h"
#include "Classes/script/prologue/presenting_screens.h"
#include "Classes/script/prologue/single_controller.h"
#include "kxtek/files/xml_node.h"
#include "tests/journeys/program/step.h"

namespace {

// Gives the node() of every screen class the same signature, with the base class as its result, so
// that one table can hold them all.
template <class Screen>
SingleCartoon* makeScreen() {
    return Screen::node();
}

const std::map<std::string, SingleCartoon* (*)()> kStepScreens{
    {"black", makeScreen<BlackScreen>},   {"dialog", makeScreen<DialogScreen>}, {"wheel", makeScreen<TouchWheelScreen>},
    {"info", makeScreen<InfoScreen>},     {"wait", makeScreen<WaitScreen>},     {"over", makeScreen<OverScreen>},
    {"moveTo", makeScreen<MoveToScreen>}, {"auto", makeScreen<AutoMoveScreen>}, {"skill", makeScreen<SkillShowScreen>},
    {"camera", makeScreen<CameraScreen>}};

constexpr int kShownStepTag = 3600;

// The exception reaches the journey as the step's failure, instead of a null pointer being
// followed.
SingleController& prologueController() {
    const GameScene* const scene = GameScene::getInstance();
    if (!scene || !scene->getSingleController()) throw std::runtime_error("the prologue isn't shown");
    return *scene->getSingleController();
}

/// The element's name is that of the screen.
Json::Value showStep(const Json::Value& args) {
    SingleController& controller = prologueController();
    const auto element = XMLNode::parseFromText(args["xml"].asString());
    // The data goes into the controller's own list because the screen is handed its address below.
    // A local would be gone when this step returns.
    SingleCartoonData& step = controller.getSingleData()->steps.emplace_back(SingleCartoonData{
        .waitTime = element->getAttributeAsFloat("time"),
        .fadeStep = element->getAttributeAsInt("fade"),
        .dialogs = element->getName() == "dialog" ? newSingleDialogData(*element) : std::vector<SingleDialog>{},
        .targetAreas = newSingleMoveToPointData(*element),
        .autoMove = newSingleAutoMoveData(*element),
        .skillShow = newSingleSkillData(*element),
        .camera = newSingleCameraData(*element)});
    // For a name that the table lacks, at() throws, and the journey gets a failure.
    SingleCartoon* const screen = kStepScreens.at(element->getName())();
    screen->setTag(kShownStepTag);
    screen->parseCartoonData(&step);
    controller.showScreen(screen, 0);
    return {};
}

/// One tick of the runner, for as long as the step is shown. Answers whether it has ended.
Json::Value followStep(const Json::Value&) {
    SingleController& controller = prologueController();
    engine::Node* const screen = controller.getChildByTag(kShownStepTag);
    // A screen that is no longer there counts as over.
    if (!screen) return true;
    const bool isOver = static_cast<SingleCartoon*>(screen)->isOver();
    // Without its tag the finished screen can't be found again, neither by the next call nor in
    // place of a step shown later. All that is needed of the screen is read before the update,
    // which may remove it.
    if (isOver) screen->setTag(0);
    controller.update(0);
    return isOver;
}

const JourneyStep kShowStep{"show_prologue_step", showStep};
const JourneyStep kFollowStep{"prologue_step_is_over", followStep};

}  // namespace
