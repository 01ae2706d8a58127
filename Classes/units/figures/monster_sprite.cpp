/*
 * Plays the figure of a monster from a single sheet. A command such as toHurt chooses an action,
 * setAction checks it and turns action and facing into a signed row for master_, and doing moves
 * one frame on per call and looks up in kMonsterActions what follows an ended row. The action and
 * the facing are kept here, not in the sheet, so a model that setShow loads later begins on the
 * right row.
 */
#include "Classes/units/figures/monster_sprite.h"

#include "Classes/units/figures/frame_effect_node.h"
#include "Classes/units/figures/sheet_name.h"
#include "engine/gl/program.h"
#include "kxtek/base/random.h"
#include "kxtek/files/ini.h"
#include "kxtek/scene/map_sprite.h"
#include "kxtek/texture/late_pictures.h"

namespace {

// The values index kMonsterActions and enter the row number in rowOf, so a changed value shows
// another row. Actions 12 and 13 have no name here but do have an entry in the table.
enum MonsterAction {
    kMonsterWait = 0,
    kMonsterWalk = 1,
    kMonsterBattleWait = 2,
    kMonsterOtherWalk = 3,
    kMonsterRun = 4,
    kMonsterHurt = 5,
    kMonsterAttackBack = 6,
    kMonsterDeadFly = 7,
    kMonsterDead = 8,
    kMonsterAttack = 9,  // and the one after it
    kMonsterCharge = 11,
    kMonsterSkill = 14,  // and the four after it
};

// One entry per action in the order of the numbers, 0 to 18; setAction takes its upper limit from
// the size. With kLoop the row begins again, with kStay its last frame remains.
constexpr struct {
    int next;  // what follows when the row has ended
    bool canStop;
} kMonsterActions[] = {
    {kLoop, true},
    {kLoop, true},
    {kLoop, true},
    {kLoop, true},
    {kLoop, true},
    {kMonsterWait, false},
    {kMonsterWait, false},
    {kStay, false},
    {kStay, false},
    {kMonsterBattleWait, false},
    {kMonsterBattleWait, false},
    {kLoop, true},
    {kLoop, true},
    {kLoop, true},
    {kMonsterBattleWait, false},
    {kMonsterBattleWait, false},
    {kMonsterBattleWait, false},
    {kMonsterBattleWait, false},
    {kMonsterBattleWait, false},
};

/// The sheet shows each action from behind and from the front, looking left and looking right.
int rowOf(int action, int facing) {
    // Action 9 has rows 19 and 20: facing 0 gives -19, 1 gives 19, 2 gives -20 and 3 gives 20.
    // Rows begin at 1, so the sign still tells the two sides apart for action 0.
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
    // Statics in a function are initialised once and in this order, so the first call reads the
    // file and later ones only return the result.
    static IniSimpleToolA config;
    [[maybe_unused]] static const int result = config.LoadFile("config/monster.ini");
    return config;
}

void MonsterSprite::setShow(u16 model, bool pinned, float level) {
    const std::string section = std::to_string(model);
    // An id of 0 counts as no replacement: the model then shows its own sheet and applyLook is
    // left out.
    const int replacement = getMonsterConfig().GetLongValue(section.c_str(), "id");
    model_ = replacement ? replacement : model;
    // applyLook may not run, and the offset of the former model would stay.
    offsetY_ = 0;
    // Must ask before removeAnim, after which no sheet counts as loaded. The object lives to the
    // end of the method and so spans the load.
    const PicturesAtOnce atOnce(master_->isLoadFinish());
    master_->removeAnim();  // a sheet that is shown already would keep the look of the former model
    const std::string name = sheetName(static_cast<u32>(model_));
    master_->loadAnimation("v2q/actor/actor_" + name + "/output/actor.xml.bin", name, pinned, level);
    // Goes to the node directly, because setAction refuses a dead figure, which still needs its
    // row in the new sheet.
    master_->setAction(rowOf(action_, facing_), /*restart=*/true);
    // The look comes from the section of the model that was asked for, not from that of its
    // replacement.
    if (replacement) applyLook(section.c_str());
}

void MonsterSprite::applyLook(const char* section) {
    const IniSimpleToolA& config = getMonsterConfig();
    // Set before the sheet is looked at, so the offset counts even when nothing could be loaded.
    offsetY_ = config.GetLongValue(section, "offsety");
    EMapSprite* const sheet = master_->getSprite();
    if (!sheet) return;
    if (const double scale = config.GetDoubleValue(section, "scale"); scale != 0)
        sheet->setSpriteScale(static_cast<float>(scale));
    if (!config.GetBoolValue(section, "shader")) return;
    engine::Program* const program = FrameEffectNode::newColorProgram();
    if (!program) return;
    const auto channel = [&](const char* key) { return static_cast<float>(config.GetLongValue(section, key)); };
    program->setUniform("u_iRed", {channel("red")});
    program->setUniform("u_iGreen", {channel("green")});
    program->setUniform("u_iBlue", {channel("blue")});
    sheet->setShaderProgram(program);
}

SpriteBase* MonsterSprite::copySpriteSelf() {
    MonsterSprite* const copy = initMonsterSprite(facing_);
    copy->setShow(static_cast<u16>(model_), /*pinned=*/true, 100);
    copy->setAction(action_);
    return copy;
}

// ---- Playing ----

void MonsterSprite::setAction(int action) {
    // Other methods index kMonsterActions with action_ unchecked; this test keeps it in range.
    if (action < 0 || action >= static_cast<int>(std::size(kMonsterActions))) return;
    // Also keeps one kind of death from turning into the other.
    if (action_ == kMonsterDead || action_ == kMonsterDeadFly) return;
    action_ = action;
    const int row = rowOf(action, facing_);
    // A command that is repeated, such as walking on, must not throw the row back to its first
    // frame.
    if (row != master_->getCurrentAction()) master_->setAction(row, /*restart=*/true);
}

void MonsterSprite::changeDir(int facing) {
    if (facing == facing_ || facing < 0 || facing > 3) return;
    facing_ = facing;
    // The frame's number stays, so a step or a blow goes on smoothly while the figure turns.
    master_->setAction(rowOf(action_, facing), /*restart=*/false);
}

void MonsterSprite::doing(float) {
    // The listener may let go of the figure during the call below; this reference keeps it alive
    // to the end.
    const engine::Ref<MonsterSprite> self(this);
    const int frame = master_->getCurentFrame();
    // Each call moves one frame on, so one such action can report up to three times.
    if (action_ == kMonsterAttackBack && frame >= 1 && frame <= 3 && getPlayerSpriteListner())
        getPlayerSpriteListner()->spriteActionEventCall(PlayerSpriteListner::kAttackBack);

    if (!master_->isEnd()) return master_->changeToNextFrame();
    // At once without a sheet: else a blow would never end.
    const int next = kMonsterActions[action_].next;
    // setAction would find the same row and leave the figure on its last frame.
    if (next == kLoop) return master_->setCurrentFrame(0);
    if (next != kStay) setAction(next);
}

void MonsterSprite::setIncidenceUpdate(float interval) { schedule(&MonsterSprite::updateIndicate, interval); }

void MonsterSprite::updateIndicate(float) {
    const bool moves = action_ == kMonsterWalk || action_ == kMonsterOtherWalk || action_ == kMonsterRun;
    if (moves && getMonsterSpriteListner())
        getMonsterSpriteListner()->monsterActionEventCall(MonsterSpriteListner::kMoving);
}

// ---- Commands ----

void MonsterSprite::toWait() {
    if (canStopAction()) setAction(kMonsterWait);
}

void MonsterSprite::setWalk() {
    if (canStopAction()) setAction(kMonsterWalk);
}

// Unlike toWait this doesn't ask canStopAction, so it also cuts a blow short.
void MonsterSprite::setAttackWait() { setAction(kMonsterBattleWait); }

void MonsterSprite::setBattle(bool on) {
    if (action_ != kMonsterWait) return;
    if (on) setAttackWait();
}

void MonsterSprite::setAttackAction() { setAction(kMonsterAttack + getRandomInt(0, 2)); }

u32 MonsterSprite::setSkillFireAction(u8 kind, u32) {
    // Kinds 1 to 5 become actions 14 to 18, for example kind 3 gives 14 + 3 - 1 = 16.
    if (kind >= 1 && kind <= 5) {
        setAction(kMonsterSkill + kind - 1);
    } else {
        setAttackAction();
    }
    return 0;
}

// The row loops until another command comes; it can be stopped, so toWait ends it.
void MonsterSprite::toCharger() { setAction(kMonsterCharge); }
void MonsterSprite::toChannel() { setAction(kMonsterCharge); }
void MonsterSprite::toUseItemAction() { setAction(kMonsterSkill); }

void MonsterSprite::toHurt() {
    // A hurt that is still playing can't be stopped either, so quick hits don't start it over.
    if (canStopAction()) setAction(kMonsterHurt);
}

void MonsterSprite::toAttackBack() { setAction(kMonsterAttackBack); }
void MonsterSprite::toDead() { setAction(kMonsterDead); }
void MonsterSprite::toDeadFly() { setAction(kMonsterDeadFly); }

void MonsterSprite::reborn() {
    // Written directly, since setAction would turn a dead figure away.
    action_ = kMonsterWait;
    setAction(kMonsterWait);
}

bool MonsterSprite::isWaiting() const { return action_ == kMonsterWait || action_ == kMonsterWalk; }
bool MonsterSprite::isMoveAction() const {
    return action_ == kMonsterWalk || action_ == kMonsterHurt || action_ == kMonsterAttackBack;
}
bool MonsterSprite::isFireAction() const { return action_ >= kMonsterAttack; }
bool MonsterSprite::canStopAction() const { return kMonsterActions[action_].canStop; }
