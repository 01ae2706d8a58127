/*
 * Ties five places on the screen to slots of the hero's fast bar. initSkill() fills the canvases,
 * and from then on the hero reports changed slots through fastChanged() and fastNumChanged(). Taps
 * on skills reach the world through itemAction(), while touches of the attack button are sorted
 * into taps and swipes here. buttons_ and canvases_ are both indexed by place, and kPlaces
 * translates between place and slot.
 */
#include "Classes/hud/panels/kx_fast_skill_panel.h"

#include <cmath>

#include "Classes/combat/auto_fight.h"
#include "Classes/hud/main_ui.h"
#include "Classes/hud/panels/combat_controls.h"
#include "Classes/hud/panels/skill_button.h"
#include "Classes/hud/parts/hud_nodes.h"
#include "Classes/store/entity_id.h"
#include "Classes/store/skill_fast.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/units/effects/kx_blink_skill.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "engine/nodes/sprite.h"
#include "engine/run/action.h"
#include "kxtek/graphics/image.h"
#include "kxtek/ui/base_rect.h"

namespace {

const PanelLayout kSkillLayout{
    "pelk_mainui/ui_jineng.gui.xml",
    {"skillbtns", "fastSkillNormal", "fastSkillFirst", "fastSkillSecond", "fastSkillThird", "fastSkillSpecial"}};

// A place indexes kPlaces, buttons_ and canvases_ alike, and getButton() and runAction() take the
// same numbers. A further place needs larger arrays in the header, too.
enum SkillPlace { kAttackPlace = 0, kSpecialPlace = 4, kSkillPlaces };
// Place and slot differ: place 1 shows slot 2, place 3 shows slot 0. The attack's empty lock is
// never asked, as checkSkillUnlock() starts at place 1.
constexpr struct {
    const char* canvas;
    u8 slot;
    StoryLock lock;
} kPlaces[kSkillPlaces] = {
    {"fastSkillNormal", 23, {}},     {"fastSkillFirst", 2, {81, 6}},       {"fastSkillSecond", 1, {81, 6}},
    {"fastSkillThird", 0, {4, 202}}, {"fastSkillSpecial", 9, {120, 3032}},
};

constexpr char kOpenSkillFrame[] = "pelkui/res/picture/skillicon/kuang.png";
// A skill button's tag is this plus its slot, 1009 for slot 9, from which itemAction() finds the
// slot again.
constexpr int kFirstSlotTag = 1000;
constexpr int kAttackTag = 255;
constexpr int kUnlockRingTag = 123;
// Added to the icon's number for the pressed picture: icon 12 uses 12.png and 10012.png.
constexpr int kPressedIconOffset = 10000;
constexpr int kSilent = 1001;
constexpr float kLongestTap = 10;  // up or down
constexpr float kSwipeRoom = 150;

/// -1 for a slot without a button.
int placeOfSlot(int slot) {
    for (int place = 0; place < kSkillPlaces; ++place)
        if (kPlaces[place].slot == slot) return place;
    return -1;
}

// The pointer is borrowed from the store's bar. Don't keep it, since the slot may get another
// entry.
Fast* entryAt(int place) { return store().fastBar[kPlaces[place].slot].get(); }

engine::Sprite* skillPicture(int icon) {
    return UIResourcesManage::spriteWithFile("skillicon/" + std::to_string(icon) + ".png");
}

}  // namespace

KXFastSkillPanel* KXFastSkillPanel::node() { return initPanel(new KXFastSkillPanel); }

KXFastSkillPanel::KXFastSkillPanel() = default;

KXFastSkillPanel::~KXFastSkillPanel() {
    // Another panel may have registered with the same hero since; its registration must stay.
    if (hero_ && hero_->getFastChangeListner() == this) hero_->setFastChangeListner(nullptr);
    if (buttons_[kAttackPlace]) buttons_[kAttackPlace]->removeTouchListener(this);
}

bool KXFastSkillPanel::init() {
    hero_ = running::hero();
    if (!hero_ || !openHudFlipped(kSkillLayout, {"skillbtns"})) return false;
    // The buttons must exist before the panel listens to the hero, because fastChanged() uses them
    // without a check.
    initSkill();
    setSkillVisible(store().weaponType != 0);
    hero_->setFastChangeListner(this);
    return true;
}

void KXFastSkillPanel::initSkill() {
    for (int place = 0; place < kSkillPlaces; ++place) {
        UIBaseComponent* const canvas = canvases_[place] =
            ui[kPlaces[place].canvas].show().disable().as<UIBaseComponent>();
        // The attack button depends on the record in its slot and is made by changeNormalSkill()
        // below.
        if (place == kAttackPlace) continue;
        SkillButton* const button = SkillButton::createSkillButton(entryAt(place));
        button->setAction("fast", this);
        button->changeName(place == kSpecialPlace ? "fightSkill" : kPlaces[place].canvas);
        button->setAnchorPoint({0.5f, 0.5f});
        button->setPosition(Widget(canvas).middle());
        canvas->addChild(button, 0, kFirstSlotTag + kPlaces[place].slot);
        buttons_[place] = button;
    }
    // Hidden first, because the check below does nothing as long as no plot has been played.
    showSpecial(false);
    changeNormalSkill(entryAt(kAttackPlace));
    checkSkillUnlock(!store().playedPlots.empty());
}

void KXFastSkillPanel::setSkillVisible(bool visible) { ui.show(visible); }

// ---- The slots ----

void KXFastSkillPanel::fastChanged(Fast* record, int slot) {
    // A slot without a button gives -1: no button is updated, but the locks are still checked,
    // except for the combo slot. The cast holds because initSkill() puts a SkillButton in each
    // place above 0.
    const int place = placeOfSlot(slot);
    if (place == kAttackPlace) return changeNormalSkill(record);
    if (place > 0) static_cast<SkillButton*>(buttons_[place])->updateFast(record);
    checkSkillUnlock(slot != User::kComboSlot);
}

void KXFastSkillPanel::fastNumChanged(int count, u8 slot) {
    if (const int place = placeOfSlot(slot); place > 0) static_cast<SkillButton*>(buttons_[place])->updateNum(count);
}

// Replaces the whole button. A null record, or one that isn't a SkillFast, leaves the place empty
// and its pointer null.
void KXFastSkillPanel::changeNormalSkill(Fast* record) {
    ImageButton*& button = buttons_[kAttackPlace];
    // The listener goes first: once the child is removed, the old button may be gone, and the
    // pointer must not be used.
    if (button) button->removeTouchListener(this);
    canvases_[kAttackPlace]->removeChildByTag(kAttackTag);
    const auto* const skill = dynamic_cast<const SkillFast*>(record);
    button = skill ? ImageButton::buttonWithCCNode(skillPicture(skill->show.icon),
                                                   skillPicture(skill->show.icon + kPressedIconOffset))
                   : nullptr;
    if (!button) return;
    button->setSoundIn(kSilent);
    button->setAction("ok", this);
    button->changeName(kPlaces[kAttackPlace].canvas);
    button->setAnchorPoint({0, 0});
    button->addTouchListener(this);
    canvases_[kAttackPlace]->addChild(button, 999, kAttackTag);
}

void KXFastSkillPanel::itemAction(UIComponent* source, ActionEvent* event) {
    // The slot may hold another entry than at the last tap.
    const int place = placeOfSlot(source->getTag() - kFirstSlotTag);
    // The Ref keeps the entry alive while the world handles the tap, even if the slot is refilled
    // meanwhile. The attack button's tag 255 gives slot -745 and so place -1; its action goes on
    // without an entry.
    const engine::Ref<Fast> entry = place > 0 ? entryAt(place) : nullptr;
    event->action->setActionData(entry.get());
    if (GameWorld* const world = running::world()) world->itemAction(source, event);
}

// ---- Locks ----

void KXFastSkillPanel::checkSkillUnlock(bool check) {
    if (!check) return;
    // In single mode all three skills show whatever their locks say, but the frame below is still
    // changed by the lock alone.
    const bool prologue = store().isInSingleMode();
    for (int place = kAttackPlace + 1; place < kSpecialPlace; ++place) {
        const bool open = kPlaces[place].lock.isOpen();
        buttons_[place]->setVisible(open || prologue);
        canvases_[place]->setVisible(true);
        canvases_[place]->setEnable(!open && !prologue);  // a tap on a lock does nothing, and isn't one on the ground
        UIBaseRect* const frame = canvases_[place]->getLayerRect();
        // Comparing the name saves loading the picture again at each check.
        if (open && frame && frame->getImgName() != kOpenSkillFrame)
            frame->setImage(kOpenSkillFrame, KXImage::createFromFile(kOpenSkillFrame));
    }
    // The special skill shows no closed lock: until it opens, its canvas is hidden as well.
    showSpecial(prologue || kPlaces[kSpecialPlace].lock.isOpen());
}

void KXFastSkillPanel::showSpecial(bool shown) {
    // An empty slot keeps it hidden even when its lock is open. With false the entry isn't looked
    // at.
    shown = shown && !entryAt(kSpecialPlace)->isNull();
    buttons_[kSpecialPlace]->setVisible(shown);
    canvases_[kSpecialPlace]->setVisible(shown);
}

void KXFastSkillPanel::runAction(int index, float seconds) {
    constexpr float kAboveMiddle = 100;
    ImageButton* const button = checkRangeV(index, kSkillPlaces) ? buttons_[index] : nullptr;
    if (!button || button->getChildByTag(kUnlockRingTag)) return;  // one that flies is on its way home
    // Must be read before the button is moved, as the flight ends here. A second start in
    // mid-flight would take a point on the way for home, hence the check above.
    const engine::Point home = button->getPosition();
    const engine::Point start = screenMiddle() + engine::Point{0, kAboveMiddle};
    // The start is a point in the parent's space, but the button lies in its canvas, so it goes
    // through world coordinates.
    button->setPosition(
        canvases_[index]->convertToNodeSpace(getParent() ? getParent()->convertToWorldSpace(start) : start));
    addSimpleAnimat(button, "uieffect/ring_xuanzhuan/output/ring_xuanzhuan.xml", "ring_xuanzhuan", /*loop=*/true,
                    /*autoRemove=*/false);
    button->setVisible(true);
    canvases_[index]->setVisible(true);
    // Waits, then flies, each for the given time: with 2 seconds the button is home after 4.
    button->runAction(engine::sequence({engine::delay(seconds), engine::moveTo(seconds, home),
                                        engine::callFunction([this, index] { hideEffect(index); })}));
    if (AutoFight* const fight = store().getAutoFightkAI()) fight->initFast();
}

void KXFastSkillPanel::hideEffect(int index) {
    constexpr float kTickRise = 50;
    buttons_[index]->removeChildByTag(kUnlockRingTag);
    GameWorld* const world = running::world();
    KXBlinkSkill* const tick =
        world ? world->addTickEffect(buttons_[index], "v2q/effect/effect_009024/output/effect.xml.bin", "009024")
              : nullptr;
    if (tick) tick->setPosition(tick->getPosition() + engine::Point{0, kTickRise});
    // Applies the rule of the empty slot again, since runAction() showed the button without asking
    // it.
    showSpecial(buttons_[kSpecialPlace]->isVisible());
}

// ---- The attack button ----

void KXFastSkillPanel::onTouchBegan(UIBaseComponent*, const UETouchEvent* event) {
    pressed_ = true;
    touchStartY_ = event->localPoint.y;
}

void KXFastSkillPanel::onTouchMoved(UIBaseComponent* source, const UETouchEvent* event) {
    const KXPoint& at = event->localPoint;
    // Leaving the button or the room of 150 ends the press at once, without waiting for the finger
    // to lift. Later moves and the real release then find pressed_ false and do nothing.
    if (!source->includeBounds(at.x, at.y) || at.x > kSwipeRoom || at.y > kSwipeRoom) onTouchEnded(source, event);
}

void KXFastSkillPanel::onTouchEnded(UIBaseComponent*, const UETouchEvent* event) {
    if (!std::exchange(pressed_, false)) return;
    // Only the change in y counts, so a sideways swipe is a tap. From a start at 60, an end at 65
    // attacks, one at 20 aims at the next player and one at 100 at the next monster.
    const float down = event->localPoint.y - touchStartY_;
    if (std::abs(down) <= kLongestTap) return attackNormally();
    aimAtNextEnemy(down < 0 ? EntityId::kPlayer : EntityId::kMonster);
}
