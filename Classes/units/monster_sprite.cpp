/*
 * Plays a monster's actions on its sprite sheet. An action and a facing together choose the row;
 * the commands go through setAction, and doing steps the frames and asks kActions what follows
 * when a row has ended. Commands that test canStopAction are dropped during a row that must play
 * out, the others cut in. kDead and kDeadFly hold until reborn.
 */
#include "Classes/units/monster_sprite.h"

#include "Classes/units/frame_effect_node.h"
#include "Classes/units/sheet_name.h"
#include "engine/gl/program.h"
#include "kxtek/base/random.h"
#include "kxtek/files/ini.h"
#include "kxtek/scene/map_sprite.h"

namespace {

enum Action {
    kWait = 0,
    kWalk = 1,
    kBattleWait = 2,
    kOtherWalk = 3,
    kRun = 4,
    kHurt = 5,
    kAttackBack = 6,
    kDeadFly = 7,
    kDead = 8,
    kAttack = 9,  // and the one after it
    kCharge = 11,
    kSkill = 14,  // and the four after it
};

constexpr int kLoop = -1;
constexpr int kStay = -2;  // on the last frame
// Indexed by Action and read without a check in doing and canStopAction, so there must be an entry
// for each number that setAction lets through, here 0 to 18.
constexpr struct {
    int next;  // what follows when the row has ended
    bool canStop;
} kActions[] = {
    {kLoop, true},        {kLoop, true},        {kLoop, true},        {kLoop, true},        {kLoop, true},
    {kWait, false},       {kWait, false},       {kStay, false},       {kStay, false},       {kBattleWait, false},
    {kBattleWait, false}, {kLoop, true},        {kLoop, true},        {kLoop, true},        {kBattleWait, false},
    {kBattleWait, false}, {kBattleWait, false}, {kBattleWait, false}, {kBattleWait, false},
};

/// The sheet shows each action from behind and from the front, looking left and looking right.
int rowOf(int action, int facing) {
    // Facings 0 and 1 share one row, 2 and 3 the next, and the sign parts each pair. Action 9
    // gives -19, 19, -20 and 20. Rows start at 1, because a row 0 could carry no sign.
    const int row = 2 * action + (facing < 2 ? 1 : 2);
    return facing % 2 == 0 ? -row : row;
}

}  // namespace

MonsterSprite::MonsterSprite() {
    master_ = FrameEffectNode::spriteWithNULL(nullptr);
    engine::Node* const holder = engine::Node::create();
    holder->addChild(master_.get(), 0, 2);
    addChild(holder);
}

MonsterSprite* MonsterSprite::initMonsterSprite(int facing) {
    auto* const sprite = engine::autoreleased(new MonsterSprite);
    sprite->facing_ = facing;
    return sprite;
}

// ---- Looks ----

const IniSimpleToolA& MonsterSprite::getMonsterConfig() {
    static IniSimpleToolA config;
    [[maybe_unused]] static const int result = config.LoadFile("config/monster.ini");
    return config;
}

void MonsterSprite::setShow(u16 model, bool pinned, float level) {
    const std::string section = std::to_string(model);
    // Model 7 with id 3 loads sheet 3 but takes its look from section 7; an id of 0 keeps the
    // model's own sheet and look.
    const int replacement = getMonsterConfig().GetLongValue(section.c_str(), "id");
    model_ = replacement ? replacement : model;
    offsetY_ = 0;
    master_->removeAnim();  // a sheet that is shown already would keep the look of the former model
    const std::string name = sheetName(static_cast<u32>(model_));
    master_->loadAnimation("v2q/actor/actor_" + name + "/output/actor.xml.bin", name, false, pinned, level, false);
    // Goes past setAction, which refuses once the monster is dead and would leave the new sheet
    // without its row.
    master_->setAction(rowOf(action_, facing_), true);
    if (replacement) applyLook(section.c_str());
}

void MonsterSprite::applyLook(const char* section) {
    const IniSimpleToolA& config = getMonsterConfig();
    offsetY_ = config.GetLongValue(section, "offsety");
    EMapSprite* const sheet = master_->getSprite();
    if (!sheet) return;
    // A scale of 0 counts as not given.
    if (const double scale = config.GetDoubleValue(section, "scale"); scale != 0)
        sheet->setSpriteScale(static_cast<float>(scale));
    if (!config.GetBoolValue(section, "shader")) return;
    engine::Program* const program = engine::Program::fromFragmentFile("res://shaders/colorAdjustHSL_a.fsh");
    if (!program) return;
    const auto channel = [&](const char* key) { return static_cast<float>(config.GetLongValue(section, key)); };
    program->setUniform("u_iRed", {channel("red")});
    program->setUniform("u_iGreen", {channel("green")});
    program->setUniform("u_iBlue", {channel("blue")});
    sheet->setShaderProgram(program);
}

SpriteBase* MonsterSprite::copySpriteSelf() {
    MonsterSprite* const copy = initMonsterSprite(facing_);
    copy->setShow(static_cast<u16>(model_), true, 100);
    copy->setAction(action_);
    return copy;
}

// ---- Playing ----

void MonsterSprite::setAction(int action) {
    if (action < 0 || action >= static_cast<int>(std::size(kActions))) return;
    // Death holds: a late hurt or walk command must not raise the monster again.
    if (action_ == kDead || action_ == kDeadFly) return;
    action_ = action;
    const int row = rowOf(action, facing_);
    if (row != master_->getCurrentAction()) master_->setAction(row, true);
}

void MonsterSprite::changeDir(int facing) {
    if (facing == facing_ || facing < 0 || facing > 3) return;
    facing_ = facing;
    // Changes the row without a restart, so that a turn in the middle of a walk keeps the step.
    master_->setAction(rowOf(action_, facing), false);
}

void MonsterSprite::doing(float) {
    // The listener may drop the last reference to this sprite; the extra one keeps it alive until
    // the method returns.
    const engine::Ref<MonsterSprite> self(this);
    const int frame = master_->getCurentFrame();
    if (action_ == kAttackBack && frame >= 1 && frame <= 3 && getPlayerSpriteListner())
        getPlayerSpriteListner()->spriteActionEventCall(PlayerSpriteListner::kAttackBack);

    if (!master_->isLoadFinish()) return;
    if (!master_->isEnd()) return master_->changeToNextFrame();
    // A hurt row (5) ends in waiting, an attack (9) in battle waiting, and the two deaths stay on
    // their last frame.
    const int next = kActions[action_].next;
    if (next == kLoop) return master_->setCurrentFrame(0);
    if (next != kStay) setAction(next);
}

void MonsterSprite::setIncidenceUpdate(float interval) { schedule(&MonsterSprite::updateIndicate, interval); }

void MonsterSprite::updateIndicate(float) {
    const bool moves = action_ == kWalk || action_ == kOtherWalk || action_ == kRun;
    if (moves && getMonsterSpriteListner())
        getMonsterSpriteListner()->monsterActionEventCall(MonsterSpriteListner::kMoving);
}

// ---- Commands ----

void MonsterSprite::toWait() {
    // Refused during a hurt or an attack, for instance; those lead on to a waiting action by
    // themselves when their row ends.
    if (canStopAction()) setAction(kWait);
}

void MonsterSprite::setWalk() {
    if (canStopAction()) setAction(kWalk);
}

void MonsterSprite::setAttackWait() { setAction(kBattleWait); }

void MonsterSprite::setBattle(bool on) {
    if (action_ != kWait) return;
    if (on) setAttackWait();
}

void MonsterSprite::setAttackAction() { setAction(kAttack + getRandomInt(0, 2)); }

u32 MonsterSprite::setSkillFireAction(u8 kind, u32) {
    // Kinds 1 to 5 give actions 14 to 18; 0 and anything above 5 fall back to an ordinary attack.
    if (kind >= 1 && kind <= 5) {
        setAction(kSkill + kind - 1);
    } else {
        setAttackAction();
    }
    return 0;
}

// Loops until another command comes; it can be stopped, so toWait, setWalk and toHurt end it.
void MonsterSprite::toCharger() { setAction(kCharge); }
void MonsterSprite::toChannel() { setAction(kCharge); }
void MonsterSprite::toUseItemAction() { setAction(kSkill); }

void MonsterSprite::toHurt() {
    if (canStopAction()) setAction(kHurt);
}

void MonsterSprite::toAttackBack() { setAction(kAttackBack); }
void MonsterSprite::toDead() { setAction(kDead); }
void MonsterSprite::toDeadFly() { setAction(kDeadFly); }

void MonsterSprite::reborn() {
    // Written directly, since setAction returns early while action_ is a death.
    action_ = kWait;
    setAction(kWait);
}

bool MonsterSprite::isWaiting() const { return action_ == kWait || action_ == kWalk; }
bool MonsterSprite::isMoveAction() const { return action_ == kWalk || action_ == kHurt || action_ == kAttackBack; }
// Charging counts too, as 11 lies above kAttack.
bool MonsterSprite::isFireAction() const { return action_ >= kAttack; }
bool MonsterSprite::canStopAction() const { return kActions[action_].canStop; }
