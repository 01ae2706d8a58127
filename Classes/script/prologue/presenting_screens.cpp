/*
 * Shows the parts of a scripted scene that lie over the game: cinema bars, typed dialogue, a
 * lesson for the joystick, pauses and a fade. The steps build their nodes in init as children of
 * the screen and then advance in update, by frames or by seconds, or look for a touch in visit.
 * They report their end with setCartoonFinish; the bars and the fade override doRelease to do
 * nothing, so that they stay in sight. Pictures may be missing, and most nodes made from them are
 * checked for null before use.
 */
#include "Classes/script/prologue/presenting_screens.h"

#include <algorithm>
#include <bit>

#include "Classes/app/game_menu.h"
#include "Classes/app/game_scene.h"
#include "Classes/hud/main_ui.h"
#include "Classes/hud/panels/touch_wheel.h"
#include "Classes/settings/colours.h"
#include "Classes/ui/text/kx_text_show.h"
#include "Classes/units/hero/user.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "VarskMobileCom/Ui/container/container.h"
#include "VarskMobileCom/Ui/ui_edit/simple_animat.h"
#include "engine/nodes/sprite.h"
#include "engine/run/action.h"
#include "engine/run/director.h"
#include "kxtek/base/string_format.h"
#include "kxtek/resource/resource_manager.h"

namespace {

constexpr float kCinemaBarShare = 0.15f;  // of the screen's height
constexpr int kWholeBar = 10;
constexpr float kSecondsACharacter = 0.1f;
constexpr float kSecondsToRead = 5;
constexpr int kDialogColour = kSand;
constexpr engine::Point kHandStroke{50, 50};

// Also runs from a destructor, when the scene or its menu may no longer exist.
void showGameMenu(bool shown) {
    const GameScene* const scene = GameScene::getInstance();
    if (scene && scene->getGameMenu()) scene->getGameMenu()->setVisible(shown);
}

TouchWheel* hudJoystick() { return MainUI::getInstance() ? MainUI::getInstance()->getTouchWheel() : nullptr; }

// In UTF-8 the leading one bits of the first byte give the length: 0xE4 is 11100100, so three
// bytes. ASCII has none and is raised to 1. The clamp keeps a malformed byte between 1 and 4, so
// typing moves on in any case.
std::size_t bytesOfCharacter(char lead) {
    return static_cast<std::size_t>(std::clamp(std::countl_one(static_cast<u8>(lead)), 1, 4));
}

std::string portraitOf(const SingleDialog& line, const User& hero) {
    // Icon 3 has a picture of its own; other numbers share picture 2.
    if (!line.heroSpeaks) return kxStringFormat("pelkui/res/big_picture/djdh{0%d}.png", line.icon == 3 ? 3 : 2);
    return kxStringFormat("pelkui/res/big_picture/dialog/djdh{0%d}{1%d}_{2%d}.png", int{hero.getGender()},
                          int{hero.getNation()}, 1);
}

/// For a flipped screen. Null without its file.
engine::Sprite* uprightPicture(const std::string& path) {
    engine::Sprite* const picture = UIResourcesManage::spriteWithFile(path);
    if (picture) picture->setScaleY(-1);
    return picture;
}

}  // namespace

KXUIContainer* colouredSheet(const engine::Size& size, const engine::Color3& colour, u8 opacity) {
    KXUIContainer* const sheet = KXUIContainer::containerWithSize(size.width, size.height);
    // Positions given to the sheet are those of its corner, which placeBars relies on.
    sheet->setAnchorPoint({0, 0});
    sheet->setColor(colour);
    sheet->setOpacity(opacity);
    return sheet;
}

// ---- BlackScreen ----

BlackScreen::BlackScreen() { showGameMenu(false); }

BlackScreen::~BlackScreen() { showGameMenu(true); }

bool BlackScreen::init() {
    SingleCartoon::init();
    for (KXUIContainer** const bar : {&top_, &bottom_})
        addChild(*bar = colouredSheet({screen().width, screen().height * kCinemaBarShare}, {0, 0, 0}, 255));
    // With tenths_ at 0 both bars lie just outside the screen.
    placeBars();
    hero().cancelFollow();
    hero().removeActList();
    return true;
}

void BlackScreen::update(float) {
    // Tested before counting, so the full bars stand for one update before the step ends. The pace
    // depends on updates, not on seconds.
    if (tenths_ == kWholeBar) return setCartoonFinish();
    ++tenths_;
    placeBars();
}

// On a screen 600 high a bar is 90 high. At five tenths 45 of it show: the top bar stands at 555
// and the bottom one at -45. At ten tenths they stand at 510 and 0.
void BlackScreen::placeBars() {
    const float height = top_->getContentSize().height;
    const float shown = height * static_cast<float>(tenths_) / kWholeBar;
    top_->setPosition(0, screen().height - shown);
    bottom_->setPosition(0, shown - height);
}

// ---- DialogScreen ----

bool DialogScreen::init() {
    SingleCartoon::init();
    takeAllTouches();
    flip();
    setDialogIndex(0);
    return true;
}

// An index past the last line ends the dialogue, which is also what happens when there are no
// lines. The state of typing is reset as a whole, before the speaker is shown.
void DialogScreen::setDialogIndex(std::size_t index) {
    if (index >= data_->dialogs.size()) return setCartoonFinish();
    line_ = index;
    shownBytes_ = 0;
    time_ = 0;
    typing_ = true;
    showSpeaker(data_->dialogs[index]);
}

/// The hero speaks from the left, everybody else from the right.
void DialogScreen::showSpeaker(const SingleDialog& line) {
    // The box outlives the line, so the old portrait has to be taken off it before the pointer is
    // replaced.
    if (portrait_) portrait_->removeFromParent();
    portrait_ = uprightPicture(portraitOf(line, hero()));
    const float portraitWidth = portrait_ ? portrait_->getContentSize().width : 0;
    // Box and text are built for the first line and reused. The width of the text is fixed here,
    // with the first portrait taken off.
    if (!box_) {
        box_ = KXUIContainer::containerWithImage("pelkui/res/big_picture/djdh.png");
        if (!box_) return setCartoonFinish();
        addChild(box_);
        text_ = KXTextShow::node(static_cast<int>(box_->getContentSize().width - portraitWidth - 15), 0, {});
        box_->addChild(text_);
    }
    // Serves as a factor and as an anchor. With a screen 960 wide and a box of 700, the box stands
    // at 0 or at 260, and the portrait is flush with the same side of it.
    const float side = line.heroSpeaks ? 0 : 1;
    const engine::Size box = box_->getContentSize();
    box_->setAnchorPoint({0, 0});
    // The far edge of the box lies at 85 percent of the height, where a cinema bar begins.
    box_->setPosition(side * (screen().width - box.width), (1 - kCinemaBarShare) * screen().height - box.height);
    text_->clearText();
    text_->setPosition(line.heroSpeaks ? portraitWidth + 10 : 10, 15);
    if (!portrait_) return;
    portrait_->setAnchorPoint({side, 0});
    portrait_->setPosition({side * box.width, box.height});
    box_->addChild(portrait_);
}

void DialogScreen::update(float dt) {
    time_ += dt;
    const std::string& text = data_->dialogs[line_].text;
    // When the last byte is shown, nextStep ends the typing and sets time_ to zero, so the five
    // seconds for reading start there. An empty line goes straight to that wait.
    if (typing_ ? shownBytes_ == text.size() : time_ >= kSecondsToRead) return nextStep();
    if (typing_ && time_ > kSecondsACharacter) type(bytesOfCharacter(text[shownBytes_]));
}

// substr stops at the end of the text, so npos means the rest. Counting the bytes really taken
// makes shownBytes_ meet the size exactly, which the test in update needs.
void DialogScreen::type(std::size_t bytes) {
    const std::string part = data_->dialogs[line_].text.substr(shownBytes_, bytes);
    if (!part.empty()) text_->addText(part, kDialogColour);
    shownBytes_ += part.size();
    time_ = 0;
}

// Shared by taps and update. The first call during a line clears typing_ and shows the rest; the
// second finds it cleared and goes to the next line. Taps after the end are ignored.
void DialogScreen::nextStep() {
    if (isOver()) return;
    if (!std::exchange(typing_, false)) return setDialogIndex(line_ + 1);
    type(std::string::npos);
}

// ---- TouchWheelScreen ----

bool TouchWheelScreen::init() {
    takeAllTouches();
    flip();
    if (TouchWheel* const wheel = hudJoystick()) {
        // This screen takes the touches, but the joystick must still get its own while the player
        // tries it.
        engine::Director::get().touches().addPriorityTouchNode(wheel);
        // The resting point of the stick is converted from the wheel's space to the world's and
        // then to this screen's. The offset fits the picture of the hand to it.
        const engine::Point centre = wheel->convertToWorldSpace(wheel->touchOfStick(0, 0).localPoint);
        handPoint_ = convertToNodeSpace(centre) + engine::Point{29, -15};
    }
    if ((hand_ = addHand(handPoint_))) hand_->setVisible(false);
    finger_ =
        SimpleAnimat::createFromPathAndSrcId(YQResourceManager::getInstance(), "uieffect/shouzi/shouzhi.xml", "gif");
    if (finger_) {
        finger_->setPosition(handPoint_ + engine::Point{3.5f, -3.5f});
        // Closes the circle: finger animation, doCartoon with the moving hand, doOver, and the
        // finger again.
        finger_->setEndFrameCallback(this, &TouchWheelScreen::simpleEnd);
        addChild(finger_, 1);
    }
    doSimpleAnimat();
    return true;
}

void TouchWheelScreen::onExit() {
    // Undoes the priority given in init, which would otherwise outlast the lesson.
    engine::Director::get().touches().removePriorityTouchNode(hudJoystick());
    SingleCartoon::onExit();
}

engine::Sprite* TouchWheelScreen::addHand(const engine::Point& place) {
    engine::Sprite* const hand = uprightPicture("pelkui/res/big_picture/hand.png");
    if (!hand) return nullptr;
    hand->setPosition(place);
    addChild(hand, 1);
    return hand;
}

void TouchWheelScreen::doSimpleAnimat() {
    // Without the finger a round consists of the hand alone. Each round then takes the second of
    // the hand's move and pause.
    if (!finger_) return doCartoon();
    if (hand_) hand_->setVisible(false);
    finger_->setVisible(true);
    finger_->play(/*restart=*/true);
}

void TouchWheelScreen::doCartoon() {
    if (finger_) finger_->setVisible(false);
    if (!hand_) return;
    hand_->setVisible(true);
    // The last round left the hand at the end of its stroke.
    hand_->setPosition(handPoint_);
    hand_->runAction(engine::sequence({engine::moveTo(0.5f, handPoint_ + kHandStroke), engine::delay(0.5f),
                                       engine::callFunction([this] { doOver(); })}));
}

void TouchWheelScreen::doOver() {
    // Made once, at the end of the first stroke, and left there to mark the goal. 153 of 255 is 60
    // percent.
    if (!faintHand_ && (faintHand_ = addHand(handPoint_ + kHandStroke))) faintHand_->setOpacity(153);
    doSimpleAnimat();
}

void TouchWheelScreen::visit() {
    SingleCartoon::visit();
    // Ends as soon as a finger is down, so the touch that tries the joystick also ends the lesson.
    if (isRunningStep() && engine::Director::get().touches().isCurTouchDown()) setCartoonFinish();
}

// ---- InfoScreen ----

bool InfoScreen::init() {
    takeAllTouches();
    hero().setPower(hero().getMaxPower());
    return true;
}

void InfoScreen::visit() {
    SingleCartoon::visit();
    // Waits for the touch to be lifted, unlike the joystick lesson, which ends on the press.
    if (isRunningStep() && engine::Director::get().touches().isTouchUp()) setCartoonFinish();
}

// ---- WaitScreen ----

bool WaitScreen::init() {
    SingleCartoon::init();
    takeAllTouches();
    left_ = data_->waitTime;
    return true;
}

void WaitScreen::update(float dt) {
    // A time of zero ends the step on the first update.
    if ((left_ -= dt) <= 0) setCartoonFinish();
}

// ---- OverScreen ----

bool OverScreen::init() {
    SingleCartoon::init();
    takeAllTouches();
    addChild(overlay_ = colouredSheet(screen(), {0, 0, 0}, 0));
    return true;
}

void OverScreen::update(float) {
    // The cast keeps the step between 0 and 255. A step of 0 would leave the screen as it is for
    // good, so it finishes at once.
    const int step = static_cast<u8>(data_->fadeStep);
    // Summed as an int: 250 + 10 gives 260 and passes the test below, where a u8 would wrap to 4.
    const int opacity = overlay_->getOpacity() + step;
    if (step == 0 || opacity >= 255) return setCartoonFinish();
    overlay_->setOpacity(static_cast<u8>(opacity));
}
