/*
 * Builds a button from a slot entry and redraws its cool-down on every frame. updateFast() swaps
 * the entry and everything that depends on it: the two pictures, the place of the mask and the
 * item count. The cool-down itself is not pushed in; update() asks the entry for it and turns it
 * into a covered share and a number. The pictures and the count are found again by their tags, so
 * those must stay distinct among the button's children.
 */
#include "Classes/hud/panels/skill_button.h"

#include <algorithm>

#include "Classes/hud/panels/hud_panel.h"
#include "Classes/store/skill_fast.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/units/effects/kx_blink_skill.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "engine/nodes/digit_label.h"
#include "engine/nodes/progress_timer.h"
#include "kxtek/base/saturate.h"
#include "kxtek/texture/late_pictures.h"

namespace {

constexpr char kCoolDownMask[] = "pelkui/res/picture/mainui1/bcd.png";
constexpr char kEmptySkillFrame[] = "pelkui/res/picture/skillicon/kuang.png";
constexpr int kNormalImageTag = 12;
constexpr int kPressedImageTag = 13;
constexpr int kItemCountTag = 14;

}  // namespace

SkillButton* SkillButton::createSkillButton(Fast* entry) {
    auto* const button = engine::autoreleased(new SkillButton);
    button->updateFast(entry);
    return button;
}

SkillButton::SkillButton()
    : maskHolder_(engine::Node::create()),
      cdLabel_(engine::DigitLabel::create("", "fonts/fps_images.png", 16, 24, '.')),
      cdMask_(engine::ProgressTimer::create(UIResourcesManage::spriteWithFile(kCoolDownMask))) {
    addChild(maskHolder_, 1);
    addUpright(maskHolder_, cdMask_, 1);
    addUpright(maskHolder_, cdLabel_, 10);
    // The negative scale turns the digits over vertically and 1.2 stretches them. It comes after
    // addUpright(), so this value is the one that stays.
    cdLabel_->setScaleY(-1.2f);
    setIsMultShow(true);
    scheduleUpdate();
}

SkillButton::~SkillButton() = default;

void SkillButton::updateFast(Fast* entry) {
    // Read before the entry is replaced: the flag is true only if the button already showed an
    // entry, not on the first filling from createSkillButton().
    const PicturesAtOnce atOnce(fastEntry_ != nullptr);
    fastEntry_ = entry;
    removeChildByTag(kNormalImageTag);
    removeChildByTag(kPressedImageTag);
    engine::Sprite* normal = entry ? entry->getIcon() : nullptr;
    // Falls back from the entry's icon to the empty frame and then to a blank sprite, so the lines
    // below have a node to tag and to build the button with.
    if (!normal) normal = UIResourcesManage::spriteWithFile(kEmptySkillFrame);
    if (!normal) normal = engine::Sprite::create();
    const auto* const skill = dynamic_cast<const SkillFast*>(entry);
    engine::Sprite* const pressed = skill ? skill->getIcon2() : nullptr;
    normal->setTag(kNormalImageTag);
    if (pressed) pressed->setTag(kPressedImageTag);
    createButtonWithCCNode(normal, pressed);
    maskHolder_->setPosition(Widget(this).middle());
    // updateNum() is skipped for a null entry, so the old item's count has to go here.
    removeNum();
    if (entry) updateNum(entry->getNum());
}

void SkillButton::updateNum(int count) {
    if (!fastEntry_ || !fastEntry_->isItemFast()) return removeNum();
    engine::Node* const digits = updateLabelNum(this, "fonts/itemnum.png", kItemCountTag, count);
    if (!digits) return;
    digits->setAnchorPoint({0.5f, 0});
    digits->setPosition({Widget(this).middle().x, getContentSize().height - 5});
}

void SkillButton::removeNum() { removeChildByTag(kItemCountTag); }

void SkillButton::update(float) {
    maskHolder_->setVisible(fastEntry_ && !fastEntry_->isNull());
    if (!fastEntry_) return;
    const bool usable = fastEntry_->usable && fastEntry_->isAvailable();
    const float left = std::clamp(fastEntry_->getCdNow(), 0.0f, 1e6f);
    const float total = fastEntry_->getTotalCD();
    // An unusable entry is covered completely whatever its cool-down. Otherwise 3 left of 12
    // covers 25 percent, and a total of 0 covers nothing instead of dividing by zero.
    const float covered = !usable ? 100 : total > 0 ? left / total * 100 : 0;
    if (cdMask_) cdMask_->setPercentage(covered);
    // Adding 0.9 rounds up nearly every fraction: 3.2 shows 4, while 0.05 becomes 0 and clears the
    // label.
    showSeconds(usable ? saturated<int>(left + 0.9f) : 0);
    if (getTag() == kSpecialTag && total > 0) showCharged(covered == 0);
}

void SkillButton::showSeconds(int seconds) {
    if (seconds == shownSeconds_) return;
    shownSeconds_ = seconds;
    cdLabel_->setString(seconds ? std::to_string(seconds) : "");
}

void SkillButton::showCharged(bool charged) {
    // The glow is made on first use and afterwards only shown or hidden.
    if (!chargeEffect_) {
        KXBlinkSkill* const glow = KXBlinkSkill::initBlinkSKill();
        glow->setShowByPath("uieffect/zhanlingbutton/zhanlingbutton.xml", "zhanlingbutton");
        chargeEffect_ = glow->setIsBuff(true);
        chargeEffect_->setPosition(Widget(this).middle());
        addChild(chargeEffect_, 1);
    }
    chargeEffect_->setVisible(charged);
}
