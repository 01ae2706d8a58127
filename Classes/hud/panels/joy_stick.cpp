/*
 * Turns gamepad events into what a finger on the HUD would do. Joy_CreateAxis() and
 * Joy_CreateBtn() parse the text and queue it under the mutex; update() takes one entry out and
 * plays it, either as a touch on the TouchWheel or through a row of BUTTONS. Both ways look the
 * MainUI up at that moment, so an event that is played while there is none is dropped.
 */
#include "Classes/hud/panels/joy_stick.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "Classes/app/game_scene.h"
#include "Classes/combat/skill_press.h"
#include "Classes/hud/main_ui.h"
#include "Classes/hud/panels/combat_controls.h"
#include "Classes/hud/panels/hud_panel.h"
#include "Classes/hud/panels/kx_fast_skill_panel.h"
#include "Classes/hud/panels/touch_wheel.h"
#include "Classes/store/entity_id.h"
#include "Classes/store/skill_fast.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "engine/base/log.h"
#include "kxtek/base/strings.h"

namespace {

// The values are the type numbers that Joy_CreateAxis() receives, so their order must stay.
enum StickEvent { kStickPressed, kStickMoved, kStickReleased };
constexpr float kLeastPressure = 0.0001f;

// The direction is a template argument, so that each instance is a plain function that fits into
// BUTTONS. A value under kLeastPressure counts as letting go: 1 moves the wheel, 0 stops it.
template <void (TouchWheel::*move)()>
void MoveDir(MainUI& hud, float value) {
    if (TouchWheel* const wheel = hud.getTouchWheel()) value < kLeastPressure ? wheel->moveStop() : (wheel->*move)();
}

bool showsSkills(const MainUI& hud) { return hud.getFastSkillPanel() && hud.getFastSkillPanel()->isVisible(); }

void attackByPad(MainUI& hud, float) {
    if (showsSkills(hud)) attackNormally();
}

// The slot is looked up at each press, so a changed fast bar needs no notice here.
void UseFastSkill(u8 slot) {
    User* const hero = running::hero();
    if (!hero || !hero->canControl()) return;
    SkillFast* const skill = hero->getSkillFast(slot);
    if (!skill) return;
    engine::logDebug("do skill fast %s", skill->show.name.c_str());
    pressSkill(*running::world(), *skill);
}

// The lock is asked at the press itself, so a skill that the story has just opened works at once.
template <u8 slot, StoryLock lock>
void castByPad(MainUI& hud, float) {
    if (showsSkills(hud) && lock.isOpen()) UseFastSkill(slot);
}

/// Aims at the next enemy of this type; with nobody around it attacks.
template <u8 type>
void UseAttack(MainUI&, float) {
    const GameWorld* const world = running::world();
    if (world && world->getAllSprite().empty())
        attackNormally();
    else
        aimAtNextEnemy(type);
}

// An event carries the index of its row here. Just the four directions read the value; the other
// rows act on each event of their name, whatever its value. BUTTON_L2 does nothing, yet its events
// take their turn in the queue.
constexpr struct PadButton {
    const char* name;
    void (*act)(MainUI&, float value);
} BUTTONS[] = {
    {"BUTTON_LEFT", MoveDir<&TouchWheel::moveLeft>},
    {"BUTTON_RIGHT", MoveDir<&TouchWheel::moveRight>},
    {"BUTTON_UP", MoveDir<&TouchWheel::moveUp>},
    {"BUTTON_DOWN", MoveDir<&TouchWheel::moveDown>},
    {"BUTTON_A", attackByPad},
    {"BUTTON_B", castByPad<0, StoryLock{4, 15}>},
    {"BUTTON_Y", castByPad<1, StoryLock{81, 6}>},
    {"BUTTON_X", castByPad<2, StoryLock{81, 6}>},
    {"BUTTON_L1", castByPad<9, StoryLock{120, 5004}>},
    {"BUTTON_L2", [](MainUI&, float) {}},
    {"BUTTON_R1", UseAttack<EntityId::kPlayer>},
    {"BUTTON_R2", UseAttack<EntityId::kMonster>},
    {"BUTTON_SELECT",
     [](MainUI&, float) {
         if (GameScene* const scene = GameScene::getInstance()) scene->doBackKey();
     }},
};

// Infinity and NaN become 0, the stick's middle, so that the touch computed from them has a real
// place.
float axisOf(const std::string& text) {
    const float value = stringToFloat(text);
    return std::isfinite(value) ? value : 0;
}

}  // namespace

JoyStick* JoyStick::getInstance() {
    static JoyStick gamepad;
    return &gamepad;
}

// The type isn't checked here: one outside 0 to 2 is queued, too, and Joy_TouchWhell() then does
// nothing with it.
void JoyStick::Joy_CreateAxis(int type, const std::string& x, const std::string& y) {
    queue({.isAxis = true, .index = type, .x = axisOf(x), .y = axisOf(y)});
}

// Just names found in the table are queued, which is why Joy_BtnTouch() may use the index
// unchecked.
void JoyStick::Joy_CreateBtn(const std::string& name, const std::string& value) {
    for (int index = 0; index < std::ssize(BUTTONS); ++index)
        if (name == BUTTONS[index].name) return queue({.index = index, .value = stringToFloat(value)});
}

void JoyStick::queue(const JoyBtn& event) {
    // A move replaces the last entry if that is a move as well. Press, move, move, release is kept
    // as press, second move, release; moves with a button between them stay apart.
    const auto isMove = [](const JoyBtn& each) { return each.isAxis && each.index == kStickMoved; };
    const std::lock_guard lock(mutex_);
    // Only where the stick is now counts, and it moves in nearly every frame: its moves would hold up all that follows.
    if (isMove(event) && !events_.empty() && isMove(events_.back()))
        events_.back() = event;
    else
        events_.push_back(event);
}

void JoyStick::Joy_ClearVector() {
    const std::lock_guard lock(mutex_);
    events_.clear();
}

void JoyStick::update() {
    std::unique_lock lock(mutex_);
    if (events_.empty()) return;
    const JoyBtn event = events_.front();
    events_.pop_front();
    // The event is a copy and the lock is released before it is handled, so a handler may queue
    // events without a deadlock, and other threads needn't wait for the game's reaction.
    lock.unlock();
    if (event.isAxis)
        Joy_TouchWhell(event);
    else
        Joy_BtnTouch(event);
}

void JoyStick::Joy_TouchWhell(const JoyBtn& event) {
    TouchWheel* const wheel = MainUI::getInstance() ? MainUI::getInstance()->getTouchWheel() : nullptr;
    if (!wheel) return;
    const UETouchEvent touch = wheel->touchOfStick(event.x, event.y);
    // The wheel must accept the touch before it begins; a press that doCacheTouch() refuses isn't
    // passed on.
    if (event.index == kStickPressed && wheel->doCacheTouch(touch)) wheel->onTouchBegan(&touch);
    if (event.index == kStickMoved) wheel->onTouchMoved(&touch);
    if (event.index == kStickReleased) wheel->onTouchEnded(&touch);
}

void JoyStick::Joy_BtnTouch(const JoyBtn& event) {
    if (MainUI* const hud = MainUI::getInstance()) BUTTONS[event.index].act(*hud, event.value);
}
