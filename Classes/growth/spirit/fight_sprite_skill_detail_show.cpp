/*
 * Builds a pop-up from one skill and its form and animates it out of a point of the screen. node()
 * loads the layout and fills it through resetUI() before the caller adds the panel to the stage.
 * onEnter() then creates the animation and starts it, and the close button runs the removal on
 * that same object. The texts are set once, so a later change of the skill does not show here.
 */
#include "Classes/growth/spirit/fight_sprite_skill_detail_show.h"

#include "Classes/growth/spirit/spirit_looks.h"
#include "Classes/items/item_slots.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/ui/panel/close_child.h"
#include "engine/run/director.h"

namespace {

const PanelLayout kSkillPopupLayout{"pelk_zhanling/ui_jinenkuang1.gui.xml", {"kuang", "describe1", "upgrade", "close"}};

constexpr TextId kPassiveSkill{25, 6};
constexpr TextId kFinishingSkill{25, 7};
constexpr TextId kSkillLevel{25, 9};

}  // namespace

FightSpriteSkillDetailShow* FightSpriteSkillDetailShow::node(const FightSpriteSkill& skill,
                                                             const FightSpriteUIData& form, CloseChildListner* listener,
                                                             const engine::Point& from) {
    auto* const popup = engine::autoreleased(new FightSpriteSkillDetailShow(listener, from));
    // The popup is already in the pool here, so returning null leaves its release to the pool.
    if (!popup->open(kSkillPopupLayout)) return nullptr;
    popup->resetUI(skill, form);
    return popup;
}

void FightSpriteSkillDetailShow::resetUI(const FightSpriteSkill& skill, const FightSpriteUIData& form) {
    spiritLooks::showSkillIcon(ui["kuang"], skill);
    ui["jnname1"].setText(skill.name);
    ui["jnlv1"].setText(kSkillLevel(skill.level));
    ui["type1"].setText(skill.isMain ? kFinishingSkill : kPassiveSkill);
    // The red requirement replaces the description just when there is a description, the level is
    // 0 and the form has not reached the skill. A skill at level 1 shows its description whatever
    // the form's progress.
    if (skill.desc.empty() || skill.level != 0 || form.hasReached(skill))
        spiritLooks::showProse(ui["describe1"], markup(skill.desc));
    else
        spiritLooks::showProse(ui["describe1"], spiritLooks::requirement({skill.needStage, skill.needStar}),
                               {.color = kWarningRed});
    spiritLooks::showSkillCost(ui, skill, /*neededFirst=*/true);
    ui["upgrade"].show(form.canUpgrade(skill));

    // The reply is the panel's.
    const auto upgrade = [formId = form.formId, index = skill.index] {
        // The id and the index were copied into the closure, because the references to skill and
        // form may be gone by the time of the tap.
        sendAndWait(spiritLooks::kSkillUpgraded, [=] { KXSenderHandler::upGradeSkill(formId, index); });
    };
    onTap({{"upgrade", upgrade},
           {"close", [this] { appear_->runRemoveAnimation(); }},
           {"jinbiicons", [id = skill.costItemId] { showItemDetail(id, Reward::kByTemplate); }}});
}

void FightSpriteSkillDetailShow::onEnter() {
    PanelPart::onEnter();
    setContentSize(engine::Director::get().getWinSize());
    // The animation gets the size of the layout, not the content size set above, which is the
    // whole window. appear_ stays null until here, and the close button relies on it.
    appear_ = UIAppear::createScaleAnimationByPosition(this, ui.size(), from_, this);
    appear_->runAppearAnimation();
}

void FightSpriteSkillDetailShow::onExit() {
    PanelPart::onExit();
    closeListener_ = nullptr;
}

void FightSpriteSkillDetailShow::uiRemoved(UIAppear*) {
    safeRemoveFromParent();
    if (closeListener_) closeListener_->closed(this);
}
