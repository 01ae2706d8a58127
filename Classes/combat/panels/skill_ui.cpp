/*
 * Runs the full-screen skill panel: it asks for the skill list on opening, keeps the reply as one
 * set for each kind of weapon, and draws the sets on the pages of a carousel. When a skill is
 * learned, raised or dropped or a slot is set, onChanged fetches the list again instead of
 * patching the sets, so what is drawn follows the server. A tap on a quick slot starts a choice
 * that the next tapped skill completes, and a drag does the same in one gesture. Without a chosen
 * slot, a tap on a skill opens the pop-up with its detail.
 */
#include "Classes/combat/panels/skill_ui.h"

#include "Classes/combat/auto_fight.h"
#include "Classes/device/game_sound_system.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/units/effects/effect_cartoon.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "engine/nodes/sprite.h"
#include "engine/run/action.h"
#include "kxtek/layout/component.h"

namespace {

const PanelLayout kSkillLayout{"pelk_jineng/ui_jineng_1.gui.xml",
                               {"jinengkuang1", "jinengkuang2", "jinengkuang3", "anniu100", "anniu200", "anniu300",
                                "btnleft", "btnright", "colormask", "backBtn"}};
const PanelLayout kSkillTipLayout{"pelk_jineng/ui_jinengxiangqing_1.gui.xml",
                                  {"jinenglv", "xiaoguowz1", "neirongwz1", "neirongwz2", "xuqiu1", "xuqiu2", "jinqian",
                                   "shengji", "close2", "e", "jiantou"}};

constexpr TextId kSkillOpensAtLevel{1, 10010};
constexpr TextId kSkillLearned{4, 27};
constexpr TextId kSkillDropped{4, 29};
constexpr TextId kSkillOnSlot{4, 30};
constexpr TextId kWeaponOpensAtLevel{5, 132};

enum SkillCode : u16 {
    kSkillList = 0x3301,
    kLearned = 0x3303,
    kUpgraded = 0x3305,
    kDropped = 0x3307,
    kSkillDetail = 0x3309,
    kSlotSet = 0x330B,
};

constexpr int kSkillFunction = 3;
constexpr int kSkillsOnPage = 6;
constexpr int kSideOrder = 10;        // above the pages that slide by
constexpr int kFirstSkillWidget = 7;  // the number in the names of position 0
constexpr int kSkillSlots = 3;
// Skill buttons bear the numbers 7 to 12, so onButton can take a number of 100 or more for a slot.
constexpr int kSlotWidgetStep = 100;  // "anniu100" is slot 0
constexpr int kSkillIconTag = 12;
constexpr int kSlotRingTag = 123;
constexpr int kSkillLevelColour = 0xD4D954;
constexpr float kSwipeDistance = 20;
constexpr int kPageTurnSound = 103;

const PanelOpener kSkillOpener{"SkillUI", [](const OpenerArgs&) { return SkillUI::node(); }};

// Slot 2 gives (2 + 1) * 100, the widget "anniu300"; onButton goes the other way with number / 100
// - 1.
Widget slotButton(Widget ui, int slot) { return ui.at("anniu", (slot + 1) * kSlotWidgetStep); }

// The old icon is removed before the id is looked at, so a call without an id empties the button.
// Returns null when the button is missing or no icon was asked for.
engine::Sprite* addSkillIcon(Widget button, std::optional<u32> iconId) {
    if (!button) return nullptr;
    button.node()->removeChildByTag(kSkillIconTag);
    if (!iconId) return nullptr;
    return updateIcon(button.node(), "skillicon/" + std::to_string(*iconId) + ".png", kSkillIconTag, /*fit=*/false,
                      /*inside=*/true);
}

// A skill counts as locked only while it is unlearned and the hero is below its level. With a
// required level of 30, a hero of level 25 sees the mask and the opening level, and one of level
// 30 sees "LV." instead. Without a skill, both the lock and the level are hidden.
void showSkillLevel(Widget page, int number, const SkillInfo* skill) {
    const bool locked = skill && !skill->isAtTop() && !skill->isLearned() && store().level < skill->requiredLevel;
    page.at("mengban", number).show(locked);
    page.at("suoding", number).show(locked).setText(locked ? kSkillOpensAtLevel(skill->requiredLevel) : Text());
    const Widget level = page.at("zuida", number).show(skill && !locked);
    if (skill && skill->isAtTop())
        level.setText("MAX").setColor(kLeafGreen);
    else if (skill)
        level.setText("LV." + std::to_string(skill->level)).setColor(kSkillLevelColour);
}

void showSkillPosition(Widget page, int position, const SkillInfo* skill) {
    const int number = position + kFirstSkillWidget;
    page.at("mingzi", number).setText(skill ? skill->name : "");
    page.at("k", number).show(!skill);
    page.at("suo", number).show(!skill);
    page.at("x", number).show(skill && skill->canUpgrade);
    showSkillLevel(page, number, skill);
    // The tag carries the position: onStopDragDropInUE reads it back from the dragged button. A
    // position without a skill can be neither tapped nor dragged.
    const Widget button = page.at("anniu", number).setTag(position).enable(skill);
    if (auto* const component = button.as<UIBaseComponent>()) component->setEnableDragDrop(skill);
    engine::Sprite* const icon = addSkillIcon(button, skill ? std::optional(skill->iconId) : std::nullopt);
    // An icon exists only where there is a skill, so the skill can be read here without another
    // test.
    if (icon && !skill->iconLit) icon->setColor({51, 51, 51});
}

/// Swipes are for the ground under all these.
void letSwipesThrough(Widget page) {
    // onTouchBeganInUE starts a swipe only on "2cengb", so a picture or label that took the touch
    // itself would keep the page from turning.
    page.disableAll({"dikuang1", "dikuangtu1", "biaoqian2", "jiesuo"});
    // Goes through the numbers 7 to 12. The "anniu" buttons are left out on purpose, as they must
    // still take taps and drags.
    for (int number = kFirstSkillWidget; number < kFirstSkillWidget + kSkillsOnPage; ++number)
        for (const char* const part : {"jn", "k", "suo", "mengban", "x", "mingzi", "zuida", "suoding"})
            page.at(part, number).disable();
}

/// From the edge of a layout that may be wider or narrower than the screen.
void moveToScreenEdge(Widget column, const TopUIEditNode& surface) {
    // Half of the surplus is taken off: a root 1400 wide on a screen of 1280 moves the column 60
    // to the left. A narrower root makes the surplus negative and moves it to the right.
    const float beyond = surface.getMainRoot()->getContentSize().width - KXUIEditDecode::getRealUsedScreenSize().width;
    column.moveTo(column.position().x - beyond / 2, column.position().y);
}

}  // namespace

bool SkillUI::init() {
    if (AutoFight* const autoFight = store().getAutoFightkAI()) autoFight->setFast(nullptr);
    GameWorld::funcRedClicked(kSkillFunction);
    if (!openFullScreen(kSkillLayout)) return false;
    bringOwnBackdrop();
    setGrowing();
    ui["1ceng"].show();
    const std::array nodes{ui["jinengkuang1"], ui["jinengkuang2"], ui["jinengkuang3"]};
    if (!nodes[0] || !nodes[1] || !nodes[2]) return false;
    for (const Widget page : nodes) letSwipesThrough(page);
    moveToScreenEdge(ui["2cengd"], *getSurface());
    // The carousel calls back with an index whenever it needs a page drawn, and the page is filled
    // from skillSets_ at that moment, so the sets must be in place before pages_.show is told of
    // them.
    pages_.attach(nodes, nodes[1]["dikuang1"].size().width,
                  [this](Widget page, int index) { updateSkillCanvas(page, skillSets_[index]); });
    // No sets are known yet; onList calls this again with the real number.
    pages_.show(0, 0);
    for (const char* const side : {"touchleft", "touchright"}) ui[side].setOrder(kSideOrder);
    // The left side turns forward and the right side back, just as a finger that moves left or
    // right does in onTouchMovedIUE.
    const auto turn = [this](bool back) { return [this, back] { changeDirection(back); }; };
    onTap({{"backBtn", [this] { Panel::setClosedEvent(); }},
           {"anniu#", &SkillUI::onButton},
           {"touchleft", turn(/*back=*/false)},
           {"btnleft", turn(/*back=*/false)},
           {"touchright", turn(/*back=*/true)},
           {"btnright", turn(/*back=*/true)},
           {"shengji", &SkillUI::raiseSkill},
           {"diceng", &SkillUI::closeDetail},
           {"close2", &SkillUI::closeDetail}});
    onReply({{kSkillList, &SkillUI::onList}, {kSkillDetail, &SkillUI::updateSkillTip}});
    // The four confirmations share one handler, which tells them apart by the type of the package.
    for (const u16 code : {kLearned, kUpgraded, kDropped, kSlotSet}) onReply({{code, &SkillUI::onChanged}});
    // The tag is the slot's number. onTouchInUE and onStopDragDropInUE look the slot button up by
    // it and compare, to tell a slot from any other widget.
    for (int slot = 0; slot < kSkillSlots; ++slot)
        if (auto* const button = slotButton(ui, slot).setTag(slot).as<UIBaseComponent>())
            button->setEnableAcceptDragDrop(true);
    showFastSkillMask({});
    // Sent last, when the pages and the reply handlers are in place.
    KXSenderHandler::getSkill();
    return true;
}

// Until this is called, onTouchInUE drops every tap, even the one on the back button.
void SkillUI::appearDone(UIAppear* done) {
    Panel::appearDone(done);
    appeared_ = true;
}

// The pointer leads into skillSets_, which onList refills, so it must not be kept until a later
// reply.
const SkillSetInfo* SkillUI::currentSet() const {
    return skillSets_.empty() ? nullptr : &skillSets_[pages_.currentPage()];
}

const SkillInfo* SkillUI::skillAt(int position) const {
    return currentSet() ? currentSet()->skillAt(position) : nullptr;
}

void SkillUI::onTouchInUE(const std::string& name, UIBaseComponent* widget) {
    // While the pages aren't ready, for instance because no list has come, only the back button
    // works.
    if (!appeared_ || (!pages_.isReady() && name != "backBtn")) return;
    // While a slot waits for its skill, a tap beside the buttons ends the waiting and does nothing
    // else. That holds for the back button too, which then needs a second tap to close the panel.
    if (chosenSlot_ && !name.starts_with("anniu")) return showFastSkillMask({});
    // Skill buttons on a page beside the centre are ignored, because skillAt would look their
    // number up in the set of the centre page. Slot buttons lie outside the pages and are let
    // through: a skill button of tag 0 is not the node of "anniu100", but slot 0 is.
    if (name.starts_with("anniu") && Widget(widget).node() != slotButton(ui, Widget(widget).tag()).node() &&
        !pages_.isOnCentre(widget))
        return;
    Panel::onTouchInUE(name, widget);
}

// Number 200 is slot 200 / 100 - 1 = 1, and number 9 is position 9 - 7 = 2. A tap on another slot
// while one is chosen simply moves the choice there.
void SkillUI::onButton(int number) {
    if (number >= kSlotWidgetStep) return showFastSkillMask(number / kSlotWidgetStep - 1);
    if (!chosenSlot_) return openDetail(number - kFirstSkillWidget);
    putOnSlot(*chosenSlot_, number - kFirstSkillWidget);
    showFastSkillMask({});
}

// ---- The pages ----

void SkillUI::onList(NetDataPackage* package) {
    // The first list opens at the weapon in hand: type 2 gives page 1, and type 0 is raised to 1
    // and gives page 0. Later lists keep the page the player is on. It must be worked out before
    // the sets are refilled, as it depends on whether they were empty.
    const int page = skillSets_.empty() ? std::max<int>(store().weaponType, 1) - 1 : pages_.currentPage();
    readList<u8>(package, skillSets_, [package](auto& row) { row.read(package); });
    // openDetail compares this with the hero's experience then, to see whether the list may be out
    // of date.
    if (const User* const hero = running::hero()) experienceOfList_ = hero->getExp();
    pages_.show(static_cast<int>(skillSets_.size()), page);
    updateFastSkill();
}

void SkillUI::updateSkillCanvas(Widget page, const SkillSetInfo& set) const {
    const bool unlocked = set.isUnlocked();
    // Only positions that end up shown are filled, so the page of a locked weapon gets no names or
    // icons, just the text with the level that opens it.
    for (int position = 0; position < kSkillsOnPage; ++position)
        if (page.at("jn", position + kFirstSkillWidget).show(unlocked).isShown())
            showSkillPosition(page, position, set.skillAt(position));
    const std::string ending = std::to_string(set.weaponType) + ".png";
    page["biaoqian2"].show().setPicture("pelkui/res/picture/gongfapelk/biaoqian" + ending);
    page["dikuangtu1"].show(unlocked).setPicture("pelkui/res/picture/gongfapelk/jn_bj" + ending);
    page["jiesuo"].show(!unlocked).setText(kWeaponOpensAtLevel(store().weaponUnlockLevel));
}

// The slots are refreshed through a callback, since updateFastSkill reads the set of the current
// page and the turn changes which one that is.
void SkillUI::changeDirection(bool back) {
    GameSoundSystem::getInstance()->playUIEffect(kPageTurnSound);
    pages_.changeSkill(back, [this] { updateFastSkill(); });
}

// A touch that begins anywhere else clears the start, so an earlier one can't be measured against
// it.
void SkillUI::onTouchBeganInUE(TopUIEditNode*, KXUIEComponent* widget, const UETouchEvent* event) {
    const bool swipes = event && Widget(widget).name() == "2cengb" && pages_.isOnCentre(widget);
    swipeStart_ = swipes ? std::optional(event->localPoint.x) : std::nullopt;
}

// A start at 300 does nothing up to 320 and turns back at 321. Clearing the start then limits one
// touch to one page, however far the finger goes on.
void SkillUI::onTouchMovedIUE(TopUIEditNode*, KXUIEComponent*, const UETouchEvent* event) {
    if (!event || !swipeStart_ || !pages_.isReady() || chosenSlot_ || dragging_) return;
    const float moved = event->localPoint.x - *swipeStart_;
    if (std::abs(moved) <= kSwipeDistance) return;
    swipeStart_.reset();
    changeDirection(/*back=*/moved > 0);
}

// ---- The quick slots ----

void SkillUI::updateFastSkill() {
    const SkillSetInfo* const set = currentSet();
    if (!set) return;
    // All slots are emptied first; one that this set's fastSkills doesn't name would otherwise
    // keep the icon of the page before.
    for (int slot = 0; slot < kSkillSlots; ++slot) addSkillIcon(slotButton(ui, slot).show().enable(), {});
    for (const FastInfo& fast : set->fastSkills)
        addSkillIcon(slotButton(ui, fast.slot).show(set->isUnlocked()), fast.iconId);
    ui.showAll({"btnleft", "btnright", "2cengd"});
}

void SkillUI::showFastSkillMask(std::optional<int> slot) {
    chosenSlot_ = slot;
    ui["colormask"].show(slot.has_value());
    // The upgrade marks are hidden while a slot waits and come back when the choice ends. Before
    // the list has come skillAt gives null, so all of them are hidden.
    for (int position = 0; position < kSkillsOnPage; ++position) {
        const SkillInfo* const skill = skillAt(position);
        pages_.centre().at("x", position + kFirstSkillWidget).show(skill && skill->canUpgrade && !slot);
    }
    for (int each = 0; each < kSkillSlots; ++each) {
        engine::Node* const button = slotButton(ui, each).node();
        if (button) button->removeChildByTag(kSlotRingTag);
        // An empty optional equals no number, so without a slot the loop only removes the old
        // ring.
        if (button && each == slot)
            addSimpleAnimat(button, "uieffect/ring_xuanzhuan/output/ring_xuanzhuan.xml", "ring_xuanzhuan",
                            /*loop=*/true);
    }
}

// An empty position sends nothing. Where skillAt finds a skill, currentSet can't be null. The icon
// on the slot changes only when onChanged has fetched the list anew.
void SkillUI::putOnSlot(int slot, int position) {
    if (const SkillInfo* const skill = skillAt(position))
        request(kSlotSet, [&] {
            KXSenderHandler::setFastSkill(currentSet()->weaponType, static_cast<u8>(slot), skill->skillId);
        });
}

// A drop counts only if a skill from the centre page lands on a real slot button; the receiver is
// null when it lands on nothing. The flag and the mask are reset either way, or swipes would stay
// blocked.
void SkillUI::onStopDragDropInUE(UIBaseComponent* receiver, UIBaseComponent* dragged) {
    dragging_ = false;
    if (receiver && pages_.isOnCentre(dragged) && slotButton(ui, receiver->getTag()).node() == receiver)
        putOnSlot(receiver->getTag(), dragged->getTag());
    showFastSkillMask({});
}

// ---- One skill ----

void SkillUI::openDetail(int position) {
    const SkillInfo* const skill = skillAt(position);
    if (!skill) return;
    // The icon shrinks to 0.8 and grows back within 0.2 seconds; its y scale is negative in both
    // steps and ends at -1.
    if (engine::Node* const icon =
            pages_.centre().at("anniu", position + kFirstSkillWidget).node()->getChildByTag(kSkillIconTag))
        icon->runAction(engine::sequence({engine::scaleTo(0.1f, 0.8f, -0.8f), engine::scaleTo(0.1f, 1, -1)}));
    // The pop-up is opened once and then reused, since closeDetail merely hides it.
    if (!tip_.widgets()) tip_ = SkillTip(open(kSkillTipLayout));
    tip_.showExperience();
    // updateSkillTip, raiseSkill and onChanged all find the skill through this position.
    selectedIndex_ = position;
    awaitingDetail_ = true;
    request(kSkillDetail, [&] {
        // A hero who fights on may be ready for more by now.
        if (running::hero() && running::hero()->getExp() != experienceOfList_) KXSenderHandler::getSkill();
        KXSenderHandler::getSkillDetail(currentSet()->weaponType, skill->skillId);
    });
}

// The flag is used up by the first reply, so a detail nobody waits for, or one that comes after
// closeDetail, doesn't bring the pop-up back.
void SkillUI::updateSkillTip(NetDataPackage* package) {
    const SkillInfo* const skill = skillAt(selectedIndex_);
    if (!skill || !std::exchange(awaitingDetail_, false)) return;
    SkillDetailInfo detail;
    detail.read(package);
    if (!package->failed()) tip_.show(*skill, detail);
}

void SkillUI::closeDetail() {
    tip_.widgets().hide();
    awaitingDetail_ = false;
}

void SkillUI::raiseSkill() {
    const SkillInfo* const skill = skillAt(selectedIndex_);
    if (!skill) return;
    // Meant for the detail that onChanged asks for after the server's confirmation; updateSkillTip
    // would drop that reply without it.
    awaitingDetail_ = true;
    if (skill->isLearned())
        request(kUpgraded, [&] { KXSenderHandler::upgradeSkill(currentSet()->weaponType, skill->skillId); });
    else
        request(kLearned, [&] { KXSenderHandler::learnSkill(currentSet()->weaponType, skill->skillId); });
}

void SkillUI::onChanged(NetDataPackage* package) {
    const u16 code = package->getType();
    // The new list is only asked for here, so the code below still reads the old sets. That is
    // enough, as it takes nothing from them but the weapon type and the skill's id.
    request(kSkillList, KXSenderHandler::getSkill);
    if (code != kUpgraded)
        warn(code == kLearned ? kSkillLearned : code == kDropped ? kSkillDropped : kSkillOnSlot);
    else
        EffectCartoon::announce(Cartoon::Upgraded, EffectCartoon::kUpper);
    if (code == kLearned || code == kUpgraded) tip_.showSkillUp();
    // The detail is asked for again only while the pop-up is open, so that it shows the skill as
    // changed.
    if (const SkillInfo* const skill = skillAt(selectedIndex_); skill && tip_.widgets().isShown())
        KXSenderHandler::getSkillDetail(currentSet()->weaponType, skill->skillId);
}
