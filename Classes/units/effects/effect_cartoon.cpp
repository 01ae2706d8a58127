/*
 * Plays short animations by kind, and numbers that float away. addEffect looks the kind up in a
 * table and either queues it or plays it at once beside the queue. In the queue, the front entry
 * and the current animation belong together: both go when the animation ends, and checkPlay starts
 * the next. update does the same for animations that have left the stage without reaching their
 * end.
 */
#include "Classes/units/effects/effect_cartoon.h"

#include <algorithm>

#include "Classes/app/game_menu.h"
#include "Classes/app/game_scene.h"
#include "Classes/settings/colours.h"
#include "Classes/settings/text_parse.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/text.h"
#include "Classes/units/figures/frame_effect_node.h"
#include "Classes/units/figures/sprite_base.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/ui_edit/simple_animat.h"
#include "engine/nodes/label.h"
#include "engine/run/action.h"
#include "engine/run/director.h"
#include "kxtek/base/strings.h"
#include "kxtek/resource/resource_manager.h"

namespace {

enum class Play {
    Queued,
    WithGlow,        // at once, over everything else
    ThenExperience,  // at once; then the experience flies to its bar
};

constexpr int kGlow = static_cast<int>(Cartoon::Glow);
constexpr int kLevelUp = static_cast<int>(Cartoon::LevelUp);

/// By kind, from 1 on.
constexpr struct {
    const char* file;  // below "uieffect"
    const char* animation;
    // Rows that name no way to play are queued.
    Play play = Play::Queued;
} kEffects[] = {
    {"hechengchengong/output/hechengchengong.xml", "hechengchengong", Play::WithGlow},  // item composed
    {"jieshourenwu/output/jieshourenwu.xml", "jie"},                                    // task accepted
    {"quest_complete/output/quest_complete.xml", "quest_complete", Play::WithGlow},
    {"levup/output/levup.xml", "levup"},
    {"fubentongguan/fubentongguan.xml", "gif"},      // dungeon cleared
    {"jinglian/jinglian.xml", "chenggong"},          // refined
    {"jinglian/jinglian.xml", "shibai-bubian"},      // not refined, and nothing lost
    {"jinglian/jinglian.xml", "shibai-mosun"},       // damaged
    {"ziyoubianji/ziyoufanpai.xml", "gif"},          // a free card
    {"zhuanzhi/zhuanzhichenggong.xml", "pingmu"},    // new class
    {"zuoqi/zuoqishengji.xml", "gif"},               // better mount
    {"zuoqi/chuanchengchenggong.xml", "gif"},        // mount inherited
    {"zuoqi/jinsheng.xml", "gif"},                   // mount promoted
    {},                                              //
    {"juexing/effect_004072/effect.xml", "004072"},  // awakened
    {"levelup_sucess/output/levelup_sucess.xml", "levelup_sucess", Play::WithGlow},
    {"jointeam/output/jointeam.xml", "jointeam"},
    {"leaveteam/output/leaveteam.xml", "leaveteam"},
    {"lingqu_chenggong/output/lingqu_chenggong.xml", "lingqu_chenggong"},                  // reward claimed
    {"hechengbaoji/output/hechengbaoji.xml", "hechengbaoji"},                              // composed better than hoped
    {"tongyong_guang/output/tongyong_guang.xml", "tongyong_guang"},                        // the glow itself
    {"llttongguan/output/llttongguan.xml", "llttongguan", Play::ThenExperience},           // tower floor cleared
    {"zhandoukaishi/output/zhandoukaishi.xml", "zhandoukaishi"},                           // battle
    {"zhandoushengli/output/zhandoushengli.xml", "zhandoushengli", Play::ThenExperience},  // won
    {"zhandoushibai/output/zhandoushibai.xml", "zhandoushibai"},                           // lost
    {"autobattle_on/output/autobattle_on.xml", "autobattle_on"},
    {"autobattle_off/output/autobattle_off.xml", "autobattle_off"},
};

bool isEffect(int kind) {
    // Kinds count from 1 and the table from 0. The empty row, kind 14, has no file and is refused
    // here, while it keeps the numbers of the rows behind it in place.
    return kind >= 1 && kind <= static_cast<int>(std::size(kEffects)) && kEffects[kind - 1].file;
}

}  // namespace

EffectCartoon::EffectCartoon() { scheduleUpdate(); }

EffectCartoon::~EffectCartoon() {
    // The animations may hang on the carrier or the hero and would stay there, with a callback
    // into a player that is gone.
    if (current_) current_->removeFromParent();
    for (const auto& animation : others_) animation->removeFromParent();
}

EffectCartoon* EffectCartoon::node() { return engine::autoreleased(new EffectCartoon); }

void EffectCartoon::announce(Cartoon kind, Placement placement) {
    const GameScene* const scene = GameScene::getInstance();
    // Without a scene or its menu there is no player, and the announcement is dropped.
    if (scene && scene->getGameMenu())
        scene->getGameMenu()->getEffectCartoon()->addEffect(static_cast<int>(kind), placement);
}

void EffectCartoon::addEffect(int kind, int placement) {
    if (!isEffect(kind)) return;
    switch (kEffects[kind - 1].play) {
        case Play::Queued:
            queue_.push_back({kind, static_cast<u8>(placement)});
            // Starts the effect only if nothing is playing; otherwise it waits for effectEnd.
            return checkPlay();
        case Play::WithGlow:
            // The glow and the effect start together and end independently, each with its own
            // callback.
            doTongYongGuangEffect(kGlow, &EffectCartoon::TongYongGuangeffectEnd);
            return doTongYongGuangEffect(kind, &EffectCartoon::TongYongGuangeffectEnd);
        case Play::ThenExperience:
            return doTongYongGuangEffect(kind, &EffectCartoon::TongYongGuangeffectEnd_Tag2);
    }
}

// ---- Places ----

EffectCartoon::Place EffectCartoon::placeFor(u8 placement) {
    if (placement != kCentre && placement != kUpper) {
        User* const hero = running::hero();
        const SpriteBase* const figure = hero ? hero->getRoleShow() : nullptr;
        // Without a hero or a figure the place has no parent, which show answers with null.
        if (!figure || !figure->getMasterNode()) return {};
        constexpr float kAbove = 51;
        const float top = figure->getMasterNode()->getVisibleBounds().y1;
        return {hero, {0, top - kAbove}, 1, 1123};
    }
    // Without a carrier the player itself is the parent and the window gives the measure. In an
    // area of 480 by 800 the centre is (240, 400) and the upper place (240, 240).
    const engine::Size area = carrier_ ? carrier_->getContentSize() : engine::Director::get().getWinSize();
    const float height = placement == kUpper ? 0.3f : 0.5f;
    return {carrier_ ? carrier_ : this, {area.width / 2, area.height * height}};
}

// Returns null when there is no place or the animation can't be created; callers then go on
// without it. The kind must have passed isEffect, since the table is read unchecked.
SimpleAnimat* EffectCartoon::show(int kind, const Place& place) {
    if (!place.parent) return nullptr;
    SimpleAnimat* const animation = SimpleAnimat::createFromPathAndSrcId(
        YQResourceManager::getInstance(), std::string("uieffect/") + kEffects[kind - 1].file,
        kEffects[kind - 1].animation);
    if (!animation) return nullptr;
    YQResourceManager::setResourceInfo(animation->getCellResource(), /*keep=*/true, 100);
    animation->setPosition(place.position);
    place.parent->addChild(animation, place.zOrder, place.tag);
    animation->play(/*restart=*/false);
    return animation;
}

// ---- The queue ----

void EffectCartoon::checkPlay() {
    // An entry that can't be shown is dropped and the next one tried, so it doesn't block the
    // queue. One that plays stays in front until it ends.
    while (!current_ && !queue_.empty()) {
        current_ = show(queue_.front().kind, placeFor(queue_.front().placement));
        if (current_) return current_->setEndFrameCallback(this, &EffectCartoon::effectEnd);
        queue_.pop_front();
    }
}

void EffectCartoon::stopCurrent() {
    // The member is cleared before the removal, and the local reference holds the animation until
    // that is done.
    if (const auto animation = std::exchange(current_, nullptr)) animation->removeFromParent();
}

// The argument isn't used, which lets update call this with null.
void EffectCartoon::effectEnd(engine::Node*) {
    delData(/*playing=*/true);
    checkPlay();
}

void EffectCartoon::update(float) {
    // Who leaves the stage takes the effects along that hang on it.
    std::erase_if(others_, [](const auto& animation) {
        if (animation->isRunning()) return false;
        // Being off the stage doesn't mean having no parent: the animation may still hang on a
        // node that has left, so it is detached before it is let go.
        animation->removeFromParent();
        return true;
    });
    // An animation that is off the stage won't play to its end, so it is treated as finished.
    // Otherwise the queue would stand still.
    if (current_ && !current_->isRunning()) effectEnd(nullptr);
}

bool EffectCartoon::delData(bool playing) {
    if (queue_.empty()) return false;
    // With `playing` false the animation runs on, so that is meant for entries that are still
    // waiting.
    queue_.pop_front();
    if (playing) stopCurrent();
    return true;
}

bool EffectCartoon::checkList(int kind) {
    if (kind == kLevelUp)
        return std::none_of(queue_.begin(), queue_.end(), [](const auto& entry) { return entry.kind == kLevelUp; });
    // Only the first entry can be playing, so only the first round stops an animation. The rest
    // are just taken out, until delData finds the queue empty.
    for (bool playing = true; delData(playing);) playing = false;
    return true;
}

// ---- Outside the queue ----

void EffectCartoon::doTongYongGuangEffect(int kind, void (EffectCartoon::*atEnd)(engine::Node*)) {
    // These effects stand at the upper place, whatever placement addEffect was given.
    SimpleAnimat* const animation = show(kind, placeFor(kUpper));
    if (!animation) return;
    animation->setEndFrameCallback(this, atEnd);
    // The reference keeps the animation past its own end callback; the next update sees that it no
    // longer runs and drops it.
    others_.emplace_back(animation);
}

void EffectCartoon::TongYongGuangeffectEnd(engine::Node* animation) { animation->removeFromParent(); }

void EffectCartoon::TongYongGuangeffectEnd_Tag2(engine::Node* animation) {
    // The animation is removed first, and this happens even when there is no world to show the
    // experience in.
    TongYongGuangeffectEnd(animation);
    if (GameWorld* const world = running::world()) world->showMissionExpEffect();
}

void EffectCartoon::doNumEffect(int value, int kind) {
    if (value == 0) return;
    constexpr TextId kHonourWord{0, 113}, kCharmWord{3, 89};
    const bool gain = value > 0;
    // Only a gain needs its sign added, since a negative number brings its own minus.
    const std::string text = (kind == 1 ? kHonourWord : kCharmWord).str() + (gain ? "+" : "") + intToString(value);
    engine::TextStyle style;
    style.font = "Arial";
    style.size = 22;
    style.outline = 8;
    style.color = gain ? kLeafGreen : kWarningRed;

    const engine::Size window = engine::Director::get().getWinSize();
    const float side = gain ? -1 : 1;
    // The cast cuts off half points. In a window 800 high the base is 320: a gain goes from 315 to
    // 235, a loss from 325 to 405.
    const float base = static_cast<float>(static_cast<int>(window.height / 2 - 80));
    const engine::Point start{window.width / 2, base + 5 * side};
    const engine::Point end{start.x, start.y + 80 * side};
    engine::Label* const label = engine::Label::create(text, style);
    label->setScaleY(-1);
    label->setPosition(start);
    addChild(label, 1);
    // The first move leads to where the label already stands, so it only waits. The label rests
    // for 0.55 seconds, then drifts for 1.1 and has faded after the first 0.6 of them. At the end
    // it removes itself.
    label->runAction(engine::sequence({engine::moveTo(0.4f, start), engine::delay(0.15f),
                                       engine::spawn({engine::fadeOut(0.6f), engine::moveTo(1.1f, end)}),
                                       engine::callWithNode([](engine::Node* shown) { shown->removeFromParent(); })}));
}
