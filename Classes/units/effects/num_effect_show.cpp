/*
 * Turns one DamagedData into pictures or a label that animate and vanish. getNode hands the data
 * to setNumEffect, which picks a show method by kind; that method adds the elements, starts their
 * actions and sets a timer with finishAfter. The timer and not the actions removes the node, so
 * its seconds must match the length of the sequence.
 */
#include "Classes/units/effects/num_effect_show.h"

#include <cstdlib>

#include "Classes/settings/text_parse.h"
#include "Classes/store/damaged_data.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/ui/kit/text.h"
#include "Classes/units/unit_labels.h"
#include "engine/nodes/digit_label.h"
#include "engine/run/action.h"
#include "kxtek/base/random.h"
#include "kxtek/base/string_format.h"
#include "kxtek/texture/late_pictures.h"

namespace {

constexpr engine::Point kLeftMiddle{0, 0.5f};

/// The number of a picture in "num/" with the digits 0 to 9; the one with an "a" has their sign.
enum DigitStrip { kHeroHit = 1, kHpGain = 2, kMpGain = 3, kOtherHit = 4, kOtherCritical = 5, kHeroCritical = 6 };

engine::Node* signOf(DigitStrip strip) {
    return unit_label::picture(kxStringFormat("num/{0%d}a.png", static_cast<int>(strip)), kLeftMiddle, {});
}

engine::Node* digitsOf(DigitStrip strip, u32 value) {
    // The two critical strips, 5 and 6, have cells of 29 by 42, the others of 20 by 28.
    const bool large = strip >= kOtherCritical;
    auto* const digits =
        engine::DigitLabel::create(std::to_string(value), kxStringFormat("num/{0%d}.png", static_cast<int>(strip)),
                                   large ? 29 : 20, large ? 42 : 28, '0');
    digits->setAnchorPoint(kLeftMiddle);
    return digits;
}

/// Word 1 tells of a critical hit, 2 to 5 of the ways to take no damage.
engine::Node* wordOf(const DamagedData& damage, u32 word) {
    return unit_label::picture(kxStringFormat(damage.heroFlag ? "num/t{0%d}.png" : "num/m{0%d}.png", word), kLeftMiddle,
                               {});
}

// The remainder keeps the sign of `side`, hence the abs: the result is 0 to 6, and a side of -9
// gives 2.
int staggerOf(const DamagedData& damage) { return std::abs(damage.side % 7); }

engine::FiniteTimeAction* riseAndFade(float seconds, float height) {
    return engine::spawn({engine::moveBy(seconds, {0, height}), engine::fadeOut(seconds)});
}

}  // namespace

NumEffectShow* NumEffectShow::getNode(const DamagedData* damage) {
    const PicturesAtOnce atOnce;
    NumEffectShow* const node = engine::autoreleased(new NumEffectShow);
    // The node is in the pool already, so one that is turned down here needs no cleaning up.
    // `damage` must not be null.
    return node->setNumEffect(*damage) ? node : nullptr;
}

bool NumEffectShow::setNumEffect(const DamagedData& damage) {
    switch (damage.kind) {
        case DamagedData::kHit:
            showHit(damage);
            return true;
        case DamagedData::kNothing:
            showWord(damage);
            return true;
        case DamagedData::kRecoveryHp:
        case DamagedData::kRecoveryMp:
            showRecovery(damage);
            return true;
        case DamagedData::kGain:
            showGain(damage);
            return true;
        default:
            return false;
    }
}

/// At `x`, which moves on behind it. Null is passed over.
void NumEffectShow::append(engine::Node* element, float& x) {
    if (!element) return;
    element->setPosition({x, 0});
    addChild(element);
    x += element->getContentSize().width;
}

void NumEffectShow::showHit(const DamagedData& damage) {
    // The same strip serves the sign and the digits, so that they match in size and colour.
    const DigitStrip strip =
        damage.critical ? (damage.heroFlag ? kHeroCritical : kOtherCritical) : (damage.heroFlag ? kHeroHit : kOtherHit);
    float x = 0;
    if (damage.critical) append(wordOf(damage, 1), x);
    append(signOf(strip), x);
    append(digitsOf(strip, damage.value), x);
    // Each element runs its own copy of the actions, so they grow around their own places and not
    // around the node's origin.
    eachChild([](engine::Node* element) {
        element->runAction(
            engine::sequence({engine::spawn({engine::scaleTo(0.2f, 2), engine::jumpBy(0.2f, {}, 100, 1)}),
                              engine::scaleTo(0.2f, 1), riseAndFade(1.5f, 200)}));
    });
    // 0.2 + 0.2 + 1.5 seconds, as the sequence above.
    finishAfter(1.9f);
}

void NumEffectShow::showWord(const DamagedData& damage) {
    // Set before the picture is looked up, so that the node also goes when there is no word to
    // show.
    finishAfter(0.6f);
    // Values 0 to 3 pick words 2 to 5; anything larger falls back to word 3.
    engine::Node* const word = wordOf(damage, damage.value <= 3 ? damage.value + 2 : 3);
    if (!word) return;
    // Neighbouring sides alternate: side 8 has stagger 1 and goes right, side 9 has stagger 2 and
    // goes left. For 0 and below it is the even stagger that goes right.
    const bool toTheRight = (staggerOf(damage) % 2 == 1) == (damage.side > 0);
    const float away = getRandomFloat(0, 20) + damage.offset.width;
    // Anchored at the edge nearest the unit, so that a long word grows away from it.
    word->setAnchorPoint({toTheRight ? 0.0f : 1.0f, 0.5f});
    word->setPosition({toTheRight ? away : -away, -getRandomFloat(0, damage.offset.height)});
    addChild(word);
    word->runAction(engine::sequence({engine::fadeIn(0.2f), engine::delay(0.2f), engine::fadeOut(0.2f)}));
}

void NumEffectShow::showRecovery(const DamagedData& damage) {
    const bool isHp = damage.isRecoveryHp();
    const float extra = isHp ? 0 : 15;
    const float rise = static_cast<float>(4 * staggerOf(damage) + 30) + extra;
    // The first, short step. With stagger 0, health has a rise of 30 and a step of 2.25 to 4.5;
    // mana has a rise of 45 and a step of about 22.9 to 26.3, which keeps the two apart when both
    // come at once.
    const float first = 0.3f * (getRandomFloat(rise / 4, rise / 2) + extra) + extra;
    float x = 0;
    append(signOf(isHp ? kHpGain : kMpGain), x);
    append(digitsOf(isHp ? kHpGain : kMpGain, damage.value), x);
    eachChild([=](engine::Node* element) {
        element->runAction(engine::sequence({engine::spawn({engine::fadeIn(0.4f), engine::moveBy(0.4f, {0, first})}),
                                             engine::delay(0.5f), riseAndFade(1, 4 * rise)}));
    });
    finishAfter(1.9f);
    (isHp ? hudPortrait::showHPEffect : hudPortrait::showMPEffect)();
}

void NumEffectShow::showGain(const DamagedData& damage) {
    constexpr TextId kExperienceWord{0, 124};
    const std::string text = kxStringFormat("{0%s}+{1%d}", kExperienceWord.str(), damage.value);
    engine::Label* const label = unit_label::make(text, 20, unit_label::kGreen);
    addChild(label, 1);
    // Up to y 15, a pause, then 35 further to 50 while it fades: 0.4 + 0.5 + 0.6 seconds, the 1.5
    // of the timer below.
    label->runAction(engine::sequence({engine::moveTo(0.4f, {0, 15}), engine::delay(0.5f), riseAndFade(0.6f, 35)}));
    finishAfter(1.5f);
}

void NumEffectShow::finishAfter(float seconds) { scheduleOnce(&NumEffectShow::finishShow, seconds); }

void NumEffectShow::finishShow(float) { removeFromParent(); }
