/*
 * Fills the detail view of a skill and plays the dots that fly from the experience bar to the
 * arrow when a level is bought. show takes the skill's record and its detail and sets the texts,
 * the two columns of levels, the requirements with their marks, and the upgrade button. The
 * experience panel is made once, in the constructor, and its figures come from the running hero.
 * They are refreshed by showExperience and again by each dot that lands.
 */
#include "Classes/combat/panels/skill_tip.h"

#include "Classes/combat/panels/skill_records.h"
#include "Classes/device/game_sound_system.h"
#include "Classes/hud/main_ui.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/game.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "engine/nodes/particle_node.h"
#include "engine/nodes/progress_timer.h"
#include "engine/run/action.h"
#include "kxtek/base/strings.h"
#include "kxtek/layout/component.h"

namespace {

constexpr TextId kLevelSuffix{4, 26};
constexpr TextId kManaSuffix{4, 37};
constexpr TextId kSecondsSuffix{4, 38};
constexpr TextId kNoSuchValue{4, 39};
constexpr TextId kNothingNeeded{5, 105};

constexpr int kTipTextSize = 18;
constexpr int kExpBarTag = 123;
constexpr int kSpentDots = 3;
constexpr int kSpentDotSound = 132;

struct Experience {
    s64 has = 0;
    s64 needs = 0;
    [[nodiscard]] float share() const {
        // The division is done in double, as large s64 amounts would lose digits in a float. A
        // need of 0 gives 0 instead of a division by zero.
        return needs > 0 ? static_cast<float>(static_cast<double>(has) / static_cast<double>(needs)) : 0;
    }
};

Experience heroExperience() {
    const User* const hero = running::hero();
    // Without a hero both amounts are 0, and so is the share.
    return hero ? Experience{hero->getExp(), hero->getMaxExp()} : Experience{};
}

void showHeroExperience(Widget panel) {
    const Experience experience = heroExperience();
    panel["namber1"].setText(markup("{0%lld}/{1%lld}", experience.has, experience.needs));
    const engine::Node* const trough = panel["bottom"].node();
    // The bar is found by its tag under "bottom"; if it isn't there, only the figures change. 250
    // of 1000 gives a share of 0.25 and so 25 percent.
    if (auto* const bar = dynamic_cast<engine::ProgressTimer*>(trough ? trough->getChildByTag(kExpBarTag) : nullptr))
        bar->setPercentage(experience.share() * 100);
}

/// A dot has arrived: the bar shows what the hero has left.
void callbackSkillEffectCompleted(engine::Node* dot, Widget panel) {
    dot->removeFromParent();
    showHeroExperience(panel);
}

// Goes by way of world coordinates, because the two widgets need not have the same parent. Both
// must have a node.
engine::Point pointOfIn(Widget widget, const engine::Point& point, Widget space) {
    return space.node()->convertToNodeSpace(widget.node()->convertToWorldSpace(point));
}

}  // namespace

SkillTip::SkillTip(Widget surface) : detailSurface_(surface.hide()) {
    // A surface without the place "e" gets no experience panel; expPanel_ then stays empty, and
    // showSkillUp does nothing.
    if (!detailSurface_["e"]) return;
    expPanel_ = MainUI::createExpPanel();
    if (expPanel_) detailSurface_["e"].add(expPanel_.node());
}

void SkillTip::show(const SkillInfo& skill, const SkillDetailInfo& detail) const {
    const bool open = !skill.isAtTop();
    detailSurface_.show();
    detailSurface_["jinenglv"].setText(skill.name + " LV" + std::to_string(skill.level));
    detailSurface_["xiaoguowz1"].setRichText(markup(detail.description), {.size = kTipTextSize});
    showLevels(skill, detail);
    showRequirements(open, detail);
    // canUpgrade decides whether the button can be pressed, a separate rule whether it is seen.
    // For a learned skill it shows until the top level; for an unlearned one it shows once the
    // role's level reaches needLevel, so level 30 with a need of 35 hides it.
    detailSurface_["shengji"]
        .enable(skill.canUpgrade)
        .show(skill.isLearned() ? open : store().level >= detail.needLevel);
    detailSurface_["yimanji"].show(!open);
}

void SkillTip::showExperience() const { showHeroExperience(expPanel_); }

void SkillTip::showLevels(const SkillInfo& skill, const SkillDetailInfo& detail) const {
    // Column 1 is the present level and column 2 the next. An unlearned skill has no present level
    // and one at the top no next; all three texts of that column then read kNoSuchValue.
    const auto showColumn = [this](int column, bool exists, const std::string& effect, u32 mana, u32 tenths,
                                   int colour) {
        const auto orNone = [exists](const Text& text) { return exists ? text : Text(kNoSuchValue); };
        // Tenths to seconds: 85 becomes 8.5.
        const std::string seconds = floatToString2(static_cast<float>(tenths) / 10);
        detailSurface_.at("neirongwz", column)
            .setRichText(orNone(markup(effect)), {.size = kTipTextSize, .color = colour});
        detailSurface_.at("shuzhiwz", column).setText(orNone(Text(std::to_string(mana)) + Text(kManaSuffix)));
        detailSurface_.at("shijianwz", column).setText(orNone(Text(seconds) + Text(kSecondsSuffix)));
    };
    showColumn(1, skill.isLearned(), detail.currentEffect, detail.currentValue, detail.currentTime, kParchment);
    showColumn(2, !skill.isAtTop(), detail.nextEffect, detail.nextValue, detail.nextTime, kLeafGreen);
}

void SkillTip::showRequirements(bool open, const SkillDetailInfo& detail) const {
    // The marks skip number 3, which belongs to the skill that must come first and is set at the
    // end.
    const struct {
        const char* label;
        int mark;
        u64 needs;
        u64 has;
    } amounts[] = {
        {"xuqiu1", 1, detail.needValue, detail.haveValue},
        {"xuqiu2", 2, detail.needLevel, detail.haveLevel},
        {"jinqian", 4, detail.moneyCost, store().money},
    };
    for (const auto& [label, mark, needs, has] : amounts) {
        // An amount that is just reached counts as met. At the top level nothing is needed, so the
        // labels say so in a neutral colour and both marks are hidden.
        if (open)
            detailSurface_[label].setText(needs).setColor(has >= needs ? kLeafGreen : kWarningRed);
        else
            detailSurface_[label].setText(kNothingNeeded).setColor(kParchment);
        showMark(mark, open, has >= needs);
    }
    Text first(detail.preSkillText);
    // A level of 0 adds nothing to the name; with 3, the name is followed by a space, the 3 and
    // the suffix.
    if (detail.preSkillLevel != 0)
        first = first + Text(" " + std::to_string(detail.preSkillLevel)) + Text(kLevelSuffix);
    detailSurface_["jinengmingcheng"]
        .setText(first.empty() ? Text(kNoSuchValue) : first)
        .show(!detail.preSkillText.empty());
    detailSurface_["tiaojian"].show(!first.empty());
    showMark(3, open && !first.empty(), detail.preSkillMet);
}

void SkillTip::showMark(int number, bool shown, bool met) const {
    // At most one mark of a pair is seen: the met or the unmet one, and neither when the
    // requirement isn't shown.
    detailSurface_.at("yimanzu", number).show(shown && met);
    detailSurface_.at("weimanzu", number).show(shown && !met);
}

void SkillTip::showSkillUp() const {
    const Widget arrow = detailSurface_["jiantou"];
    if (!expPanel_ || !arrow) return;
    const float width = expPanel_.as<TopUIEditNode>()->getMainRoot()->getContentSize().width;
    // The dots leave from the end of the filled part of the bar: a width of 200 and a share of
    // 0.25 start them at x 50. Both ends are turned into coordinates of the detail surface, since
    // the dots become its children.
    const engine::Point start = pointOfIn(expPanel_, {width * heroExperience().share(), 0}, detailSurface_);
    const engine::Point end = pointOfIn(arrow, arrow.middle(), detailSurface_);
    // The dots set off 0, 0.1 and 0.2 s from now, one behind the other.
    for (int number = 0; number < kSpentDots; ++number)
        showSkillExpEffect(start, end, 0.1f * static_cast<float>(number));
}

void SkillTip::showSkillExpEffect(const engine::Point& start, const engine::Point& end, float delay) const {
    engine::ParticleNode* const sparks = engine::ParticleNode::create("uieffect/plist/greendot/green_dot.plist");
    sparks->setScaleY(-1);
    KXNode* const dot = KXNode::node();
    dot->addChild(sparks);
    dot->setPosition(start);
    detailSurface_.node()->addChild(dot, 2);

    // The path bows out 100 to the right of the midpoint: from (0, 0) to (100, 200) it bends at
    // (150, 100).
    const engine::Point bend{(start.x + end.x) / 2 + 100, (start.y + end.y) / 2};
    // The panel is captured by value, so a landing dot doesn't reach back into this object.
    const auto land = [panel = expPanel_](engine::Node* landed) { callbackSkillEffectCompleted(landed, panel); };
    // A dot is hidden until its delay is over, or the later ones would be seen waiting at the
    // start. The last action removes it from the surface.
    dot->runAction(engine::sequence({engine::hide(), engine::delay(delay), engine::show(),
                                     engine::bezierTo(0.5f, {start, bend, end}), engine::callWithNode(land)}));
    GameSoundSystem::getInstance()->playUIEffect(kSpentDotSound);
}
