// What the war spirit's panel draws.
#include <algorithm>
#include <array>

#include "Classes/growth/growth_looks.h"
#include "Classes/growth/spirit/fight_sprite_ui.h"
#include "Classes/growth/spirit/spirit_looks.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/ui/util/ui_functions.h"
#include "engine/nodes/digit_label.h"
#include "engine/nodes/label.h"
#include "engine/run/action.h"
#include "kxtek/layout/label.h"

namespace {

// The order is shared: index 0 is the first form, the first entry of weaponUnlockStates and the
// first tab.
constexpr std::array<const char*, 3> kWeaponButtons{"qiang", "dao", "zhang"};
constexpr int kWeaponUnlocked = 1;
constexpr int kSpiritStars = 10;
// An empty bar needs 50 frames to fill.
constexpr float kSpiritBarStep = 2;  // percent a frame
constexpr float kFullBarEffectWidth = 414;
constexpr int kAboveSpiritLayout = 50;
constexpr int kAboveResults = 100;

// The values are those of the first byte in the reply to a form upgrade, so their order is fixed
// by the protocol.
enum UpgradeResult : u8 { kFed, kNewStar, kNewStage, kFailed, kFailedWithLoss };

constexpr TextId kBoostOption{5, 154};
constexpr TextId kSkillComesLater{25, 10};
constexpr TextId kSuccessRate{25, 13};
constexpr TextId kBrokeThrough{25, 15};
constexpr TextId kBreakThroughLost{25, 16};
constexpr TextId kBreakThroughFailed{25, 17};
constexpr TextId kSkillLocked{25, 21};

engine::Node* resultWords(const TextId& words, int rgb) {
    engine::Label* const label = engine::Label::create(words.str(), "Helvetica-Bold", 30);
    engine::TextStyle style = label->getStyle();
    style.outline = 1;  // it floats over other texts
    label->setStyle(style);
    label->setColor(KXUtilExt::getInstance()->getColor3B(rgb));
    return label;
}

// A widget that is no KXUILabel passes through unchanged, so callers can go on chaining.
Widget atBottomCentre(Widget label) {
    if (auto* const words = label.as<KXUILabel>()) words->setTextAnchor(C_B);
    return label;
}

// The anchor lies at the middle of the left edge, so x is where the node begins, whatever its
// width.
engine::Node* startingAt(float x, engine::Node* node) {
    if (node) node->setAnchorPoint({0, 0.5f});
    return Widget(node).moveTo(x, 0).node();
}

}  // namespace

void FightSpriteUI::showWeaponLocks() {
    ui.makeTabs({kWeaponButtons[0], kWeaponButtons[1], kWeaponButtons[2]});
    for (std::size_t i = 0; i < kWeaponButtons.size(); ++i) {
        // For each weapon exactly one of the two widgets is visible and takes taps: the tab
        // itself, or the cover whose tap warns that it is locked.
        const bool unlocked = store().weaponUnlockStates[i] == kWeaponUnlocked;
        ui[kWeaponButtons[i]].show(unlocked).enable(unlocked);
        ui[kWeaponButtons[i] + std::string("_suoding")].show(!unlocked).enable(!unlocked);
    }
}

// The order matters. setSkillIcons() clears the icons before the ring is put on one of them.
// setSkillShow() may move selectedSlot_ back to the main slot through curSkill(), and
// setSelectedEffect() must see the slot that results. It also drops any chosen boost.
void FightSpriteUI::resetUI() {
    setWeaponButton();
    setLevelName();
    setLevelStarShow();
    setSkillIcons();
    setSkillShow();
    setSelectedEffect();
    initBBTData();
}

void FightSpriteUI::setWeaponButton() {
    // A form beyond the three buttons has no tab to check.
    if (curForm_ < kWeaponButtons.size()) ui[kWeaponButtons[curForm_]].check();
}

void FightSpriteUI::setLevelName() { ui["zllv"].setText(spiritLooks::createLevelString({form().stage, form().star})); }

void FightSpriteUI::setLevelStarShow() {
    for (int star = 1; star <= kSpiritStars; ++star) {
        // With 4 lit stars and a maxStar of 10, "xing" shows for stars 1 to 4 and "hxing" for all
        // ten.
        ui.at("xing", star).show(star <= form().litStars());
        ui.at("hxing", star).show(star <= form().maxStar);
    }
    ui["expnumber"].setText(growthLooks::fraction(form().exp, form().expMax)).show();
}

// ---- Skills ----

void FightSpriteUI::setSkillIcons() {
    for (int slot = 1; slot <= FightSpriteUIData::kSkillSlots; ++slot) showSkillSlot(slot);
    const FightSpriteSkill& skill = form().mainSkill;
    spiritLooks::showSkillIcon(ui["skill0"], skill);
    atBottomCentre(ui["bishaji"]).setText(skill.name);
    atBottomCentre(ui["bishajilv"]).setText(kxStringFormat("Lv{0%d}", skill.level));
}

void FightSpriteUI::showSkillSlot(int slot) {
    // Everything in the slot is reset before the skill is looked up. Each way out below then
    // leaves a covered, empty slot rather than the remains of the form shown before.
    const Widget icon = ui.at("skill", slot).clearAll();
    const Widget cover = ui.at("noskill", slot).show();
    const Widget name = ui.at("name", slot).setText("").setColor(kParchment);
    const Widget level = atBottomCentre(ui.at("lv", slot)).setText("").setColor(kParchment);
    const FightSpriteSkill* const skill = form().skillAt(slot);
    if (!skill) return;
    // Tested before the general lock: a locked skill without a material keeps its name and is
    // announced for later, while one with a material tells the level that opens it.
    if (form().isLocked(*skill) && skill->costItemId == 0) {
        name.setText(skill->name);
        level.setText(kSkillComesLater).setColor(kWarningRed);
    } else if (form().isLocked(*skill)) {
        name.setText(kSkillLocked).setColor(kWarningRed);
        level.setText(spiritLooks::requirement(SpiritLevel::ofProgress(skill->needProgress))).setColor(kWarningRed);
    } else if (skill->skillId != 0) {
        // Only an open slot with a real skill loses its cover; an id of 0 leaves the slot as it
        // was reset.
        spiritLooks::showSkillIcon(icon, *skill);
        name.setText(skill->name);
        level.setText(kxStringFormat("LV{0%d}", skill->level));
        cover.hide();
    }
}

void FightSpriteUI::setSkillShow() {
    const FightSpriteSkill& skill = curSkill();
    ui["jn_name"].setText(kxStringFormat("{0%s} LV{1%d}", skill.name, skill.level));
    spiritLooks::showProse(ui["jn_miaoshu"], markup(skill.desc));
    spiritLooks::showProse(ui["jn_xiangqing1"], markup(skill.curEffect), {.size = 18});
    spiritLooks::showProse(ui["jn_xiangqing2"], markup(skill.nextEffect), {.size = 18, .color = kLeafGreen});
    ui.showAll({"xingkuang", "exp"}, skill.isMain);
    ui["bd_lv"].show(form().canUpgrade(skill) && skill.costItemId != 0);
    // Has to precede showCost(). It empties and hides "cgl2", which setUpdateData() shows again at
    // a break-through; the other way round it would stay hidden.
    dropBoost();
    showCost();
}

void FightSpriteUI::showCost() {
    if (curSkill().isMain)
        setUpdateData();
    else
        setNagtiveUpdateShow();
}

void FightSpriteUI::setUpdateData() {
    const FightSpriteUIData& shown = form();
    // The rate is held in hundredths of the number shown: 7500 reads as 75.
    ui["cgl1"].setText(kSuccessRate(shown.successRate / 100));
    // At a break-through "yuanbao" takes the place of "jinbi". Both lead to upgradeForm(), so
    // exactly one is visible at a time.
    ui.showAll({"cgl1", "cgl2", "jia", "yuanbao"}, shown.isAtBreakThrough());
    ui["jinbi"].show(!shown.isAtBreakThrough());
    ui["jinbixiaohao"].setText(growthLooks::fraction(spiritLooks::allItemNum(shown.costItemId), shown.costItemCount));
    // Uses the same test as upgradeForm(), so red means that a tap would be refused.
    ui["jinbixiaohao"].setColor(lacksFormMaterial() ? kWarningRed : kParchment);
    ui["jinbiicons"].clearAll().setPicture(kxStringFormat("icons/{0%d}.png", shown.costItemIcon));
}

void FightSpriteUI::setNagtiveUpdateShow() {
    // These belong to the form's upgrade. The icon and the counts are shared by both kinds of
    // cost, so they are filled anew instead of hidden.
    ui.hideAll({"jinbi", "yuanbao", "cgl1", "jia"});
    spiritLooks::showSkillCost(ui, curSkill(), /*neededFirst=*/false);
}

void FightSpriteUI::setSelectedEffect() {
    const Widget canvas = ui.at("skill", selectedSlot_ == FightSpriteUIData::kMainSlot ? 0 : selectedSlot_);
    // A ring already on this icon is left alone, so redrawing the panel does not restart its
    // turning.
    if (!canvas || (selectRing_ && selectRing_->getParent() == canvas.node())) return;
    if (selectRing_) selectRing_->removeFromParent();
    selectRing_ = canvas.playUiEffect("ring_xuanzhuan", /*loop=*/true).node();
}

void FightSpriteUI::initBBTData() {
    // Hidden first, since the server may offer fewer options than there are buttons. Option 0 is
    // skipped, as in chooseBoost().
    ui.hideAll({"1", "2", "3"});
    const s64 owned = getCurrentBBTCountByPack();
    for (std::size_t position = 1; position < boostOptions_.size(); ++position) {
        const sFightSpriteBBTData& option = boostOptions_[position];
        const Widget button = ui[std::to_string(position)].show().setText(kBoostOption(option.needCount, option.bonus));
        // An option that asks for 0 is treated as asking for 1 here, so it turns red with an empty
        // bag.
        button.setColor(owned < std::max<s64>(option.needCount, 1) ? kWarningRed : kParchment);
    }
}

// ---- The experience bar ----

void FightSpriteUI::setCubeExp() {
    constexpr int kTroughTag = 1;
    if (auto* const trough = updateIcon(ui["exp"].node(), "pelkui/res/pelk_picture/epx35.png", kTroughTag,
                                        /*fit=*/true, /*inside=*/true))
        trough->setZOrder(-2);
    // The full width has to be taken before updateExp() first resizes the bar, because later
    // widths are shares of it.
    expWidth_ = ui["exptiao"].hide().size().width;
}

void FightSpriteUI::updateExp() {
    // Without a maximum the bar counts as full, which also avoids a division by zero. The factor
    // 100.0 keeps the product out of integer arithmetic.
    const float target = form().expMax ? static_cast<float>(100.0 * form().exp / form().expMax) : 100;
    // The bar climbs in steps but falls at once: from 10 towards 50 it goes to 12, and from 80
    // with a target of 30 straight to 30.
    const float shown = std::min({expShown_ + kSpiritBarStep, target, 100.0f});
    // Once the target is reached, the remaining frames cost no layout work.
    if (expShown_ == shown) return;
    expShown_ = shown;
    const Widget bar = ui["exptiao"].show(shown > 0);
    // At 50 percent a bar 200 wide becomes 100 wide.
    bar.resize(expWidth_ * shown / 100, bar.size().height);
    // The effect is made when the bar first becomes full, and from then on only shown or hidden.
    if (shown >= 100 && !fullExpEffect_) {
        fullExpEffect_ = bar.playEffect("uieffect/wing_loading/output/loading.xml", "loading", /*loop=*/true);
        fullExpEffect_.moveTo(bar.middle().x - 13, bar.middle().y - 1);
        // The effect is stretched to the full bar: a bar 207 wide scales it by 0.5.
        if (fullExpEffect_) fullExpEffect_.node()->setScaleX(expWidth_ / kFullBarEffectWidth);
    }
    fullExpEffect_.show(shown >= 100);
}

// ---- What an upgrade has brought ----

void FightSpriteUI::showUpgradeResult(u8 kind, u32 value) {
    switch (kind) {
        case kFed:
            return floatResult(
                {startingAt(15, engine::DigitLabel::create(std::to_string(value), "num/4.png", 20, 28, '0')),
                 startingAt(-5, engine::Sprite::create("num/2a.png"))});
        case kNewStar:
            floatResult({resultWords(kBrokeThrough, 0x00FFFF)});
            // resetUI() has already run with the new data, so litStars() names the star just
            // gained.
            return setStarEffect(form().litStars());
        case kNewStage:
            if (const Widget effect = Widget(this).playEffect("v2q/effect/getweapon/output/getweapon.xml", "getweapon"))
                effect.setOrder(kAboveResults);
            return;
        case kFailed:
            return floatResult({resultWords(kBreakThroughFailed, kWarningRed)});
        case kFailedWithLoss:
            return floatResult({resultWords(kBreakThroughLost, kWarningRed)});
        default:
            return;
    }
}

void FightSpriteUI::setStarEffect(int star) { ui.at("xing", star).show().playUiEffect("wing_star"); }

void FightSpriteUI::floatResult(std::initializer_list<engine::Node*> parts) {
    engine::Node* const holder = engine::autoreleased(new engine::Node);
    for (engine::Node* const part : parts) Widget(holder).add(part);
    holder->setPosition(Widget(this).middle());
    holder->setScaleY(-1);
    // Floats above the layout, yet below the effect of a new stage, which is ordered at 100.
    addChild(holder, kAboveSpiritLayout);
    growthLooks::floatAway(holder, {0, -30});
}
