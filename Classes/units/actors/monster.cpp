/*
 * Builds a monster from a MonsterSprite figure, a name label with an optional side flag, and an HP
 * bar for carts. The figure reports its actions back through the listener interface, and moving
 * leaves an after-image. Labels are children found again by tag, and their heights are measured
 * from headY(). The HP bar is made by setUnitCategory; until then updateBloodTimer does nothing.
 */
#include "Classes/units/actors/monster.h"

#include <algorithm>

#include "Classes/net/records/escort/escort_config_list_notify.h"
#include "Classes/store/map_kinds.h"
#include "Classes/store/running.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/units/figures/frame_effect_node.h"
#include "Classes/units/figures/monster_sprite.h"
#include "Classes/units/hero/user.h"
#include "Classes/units/unit_labels.h"
#include "Classes/units/unit_tags.h"
#include "Classes/world/game_world.h"
#include "Classes/world/team_battle.h"
#include "engine/nodes/progress_timer.h"
#include "kxtek/base/string_format.h"
#include "kxtek/files/ini.h"
#include "kxtek/scene/map_sprite.h"

// The base is built first and takes the new figure, which sprite_ then reads back from it. The
// cast holds because that figure was made as a MonsterSprite.
Monster::Monster()
    : UnitSprite(MonsterSprite::initMonsterSprite(3)), sprite_(static_cast<MonsterSprite*>(getRoleShow())) {
    sprite_->setMonsterSpriteListner(this);
    moveData.setSpeed(150);
}

// Unhooks the listener so that a figure kept elsewhere can't call a monster that is gone. The base
// still exists at this point.
Monster::~Monster() { sprite_->setMonsterSpriteListner(nullptr); }

Monster* Monster::initMonster() {
    Monster* const monster = engine::autoreleased(new Monster);
    monster->init();
    return monster;
}

bool Monster::init() {
    setRect({-30, -90, 60, 109});
    addShadow();
    setUnitTouch(/*canTouch=*/true, -9);
    return true;
}

// ---- Labels ----

float Monster::headY() const {
    const FrameEffectNode& body = *getRoleShow()->getMasterNode();
    // A top edge of -80 at scale 1.5 gives -120. The name, the winner and the cart's bar stand 20,
    // 40 and 60 above this.
    return body.getVisibleBounds().y1 * (body.getSprite() ? body.getSprite()->getSpriteScale() : 1);
}

void Monster::setShowName(bool show) {
    if (!show && !isBoss) {
        if (!keepsName_) removeNameLabel();
        return;
    }
    if (getChildByTag(unit_tag::kName)) return;
    unit_label::show(*this, unit_tag::kName, getUnitName(), {16, 0xFF0000, {0.5f, 0}}, headY() - 20);
    showSideFlag();
}

void Monster::showSideFlag() {
    engine::Node* const name = getChildByTag(unit_tag::kName);
    if (!name) return;
    // The old flag goes first, so calling this again after the sides have changed replaces it or
    // takes it away.
    name->removeChildByTag(unit_tag::kSideFlag);
    const char* const path = sideFlag();
    if (engine::Sprite* const flag = path ? unit_label::picture(path, {1, 0}, {}) : nullptr)
        name->addChild(flag, 0, unit_tag::kSideFlag);
}

/// In the arena some kinds of monsters fight for a side. Null for the others.
const char* Monster::sideFlag() const {
    const User* const hero = running::hero();
    if (store().mapSubKind != map_sub_kind::kArena || !hero) return nullptr;
    const std::string flagged =
        KXUtilExt::getInstance()->getStringByConfig("willback", "MOBASHOWFLAG", "monsterId", "");
    const std::optional<int> herosSide = running::world()->part<TeamBattle>().sideOf(hero->getRoleId());
    if (!herosSide || flagged.find(std::to_string(modeId_)) == std::string::npos) return nullptr;
    // The colour tells the monster's side, not friend from foe. For a hero of side 1, an enemy
    // compares 1 with 1 and is blue, a friend compares 1 with 2 and is red. A hero of side 2 sees
    // the same two monsters in the same colours.
    return herosSide == (isEnemy() ? 1 : 2) ? "face/flagBlue.png" : "face/flagRed.png";
}

void Monster::setBigWorldWinnerName(const std::string& name) {
    if (store().mapSubKind != map_sub_kind::kBigWorld) return;
    // Must be set before names are hidden again: setShowName(false) then leaves the name standing
    // under the winner's label.
    keepsName_ = true;
    setShowName(true);
    unit_label::show(*this, unit_tag::kWinner, name, {20, unit_label::kYellow, {0.5f, 0}, 0}, headY() - 40);
}

// ---- Carts ----

void Monster::setUnitCategory(u8 category) {
    category_ = category;
    // The bar is made once. Later calls just store the category, and going back to 0 leaves the
    // bar there.
    if (category == 0 || bloodBar_) return;
    engine::Sprite* const frame =
        unit_label::showPicture(*this, kNoTag, "pelkui/res/picture/yunbiao/1.png", unit_label::kZOrder, headY() - 60);
    if (!frame) return;
    const KXPoint middle{frame->getContentSize().width / 2, frame->getContentSize().height / 2};
    const auto layer = [&middle](const char* path) { return unit_label::picture(path, {0.5f, 0.5f}, middle); };
    // The overlay lies at 2 and the bar at 1, so the overlay covers the bar whatever the order of
    // adding.
    if (engine::Sprite* const overlay = layer("pelkui/res/picture/yunbiao/3.png")) frame->addChild(overlay, 2);
    bloodBar_ = engine::ProgressTimer::create(layer("pelkui/res/picture/yunbiao/2.png"));
    if (!bloodBar_) return;
    bloodBar_->setType(engine::ProgressType::FromLeft);
    bloodBar_->setPosition(middle);
    frame->addChild(bloodBar_.get(), 1);
    updateBloodTimer(/*quiet=*/true, /*isHerosCart=*/false);
}

float Monster::bloodPercent(u32 hp, u32 maxHp, int segments) {
    // Signed 64 bits, because the loop's remainder may drop below zero, where a u32 would wrap. A
    // step of 0, from no segments or fewer HP than segments, leaves just full or empty.
    const s64 step = segments > 0 ? s64{maxHp} / segments : 0;
    if (step == 0) return hp > 0 ? 100 : 0;
    int filled = 0;
    // A begun segment counts as filled unless fewer HP than the number of segments are left in it.
    // With 1000 HP in 10 segments the step is 100: 250 HP fill 3 and give 30, while 205 HP fill 2,
    // as the last 5 are below 10.
    for (s64 left = hp; left >= segments && filled < segments; left -= step) ++filled;
    return static_cast<float>(filled * 100) / static_cast<float>(segments);
}

void Monster::updateBloodTimer(bool quiet, bool isHerosCart) {
    if (!bloodBar_) return;
    const int segments = store().getEscortConfigList()->getBloodCount();
    bloodBar_->setPercentage(bloodPercent(getHP(), getMaxHP(), segments));
    User* const hero = running::hero();
    if (quiet || !isHerosCart || getHP() >= getMaxHP() || !hero) return;
    hero->showGuideToBiaoche(true);
    hero->resetTimeGuideToBiaoche();
}

// ---- After-images ----

void Monster::setIncidence(int templateId) {
    setIndidence(getDeadConfig().GetBoolValue(kxStringFormat("MONSTER-{0%d}", templateId).c_str(), "needincidence"));
}

void Monster::setIndidence(bool on) {
    if (on) sprite_->setIncidenceUpdate(0.1f);
}

void Monster::monsterActionEventCall(int event) {
    if (event == kMoving) leaveAfterImage();
}
