/*
 * Drives a non-player figure: its looks, name and task icon, its idle actions and the big-world
 * merchant's shop clock. Idling is a loop between two methods: changeAct starts the special action
 * and ends its own timer, then update plays it out, goes back to standing and schedules changeAct
 * again. getAI and doAI choose action_ in another way, from the rows that the sheet fills, so
 * getAI has to run before doAI can idle. The templateId must be set before setShow, which reads
 * the sounds by it.
 */
#include "Classes/units/actors/npc.h"

#include "Classes/device/game_sound_system.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/settings/text_parse.h"
#include "Classes/store/running.h"
#include "Classes/ui/kit/widget.h"
#include "Classes/units/figures/frame_effect_node.h"
#include "Classes/units/figures/sheet_name.h"
#include "Classes/units/unit_labels.h"
#include "Classes/units/unit_tags.h"
#include "Classes/world/big_world_shop_time.h"
#include "Classes/world/game_world.h"
#include "engine/base/clock.h"
#include "kxtek/base/random.h"
#include "kxtek/base/string_format.h"
#include "kxtek/files/ini.h"
#include "kxtek/graphics/sprite_data.h"
#include "kxtek/scene/map_sprite.h"

namespace {

enum NpcAction { kNpcStands = 0, kNpcSpecial = 1 };

constexpr u32 kBigWorldMerchant = 1 << 20;  // of the function word
constexpr float kShopTimePoll = 40;         // seconds
// Of text table 6.
constexpr int kShopIsOpen = 3006;
constexpr int kShopOpensIn = 3007;
constexpr int kShopIsClosed = 3008;

}  // namespace

Npc* Npc::initNpc() {
    Npc* const npc = engine::autoreleased(new Npc);
    npc->init();
    return npc;
}

bool Npc::init() {
    setRect({-30, -90, 60, 109});
    addShadow();
    // The body is an empty node until setShow loads a sheet, which is why the playing methods
    // check isLoadFinish first.
    body_ = FrameEffectNode::spriteWithNULL(nullptr);
    addChild(body_.get());
    setUnitTouch(/*canTouch=*/true, -7);
    schedule(&Npc::changeAct, static_cast<float>(getNextTime()));
    // Started for everyone. For those who aren't merchants the first tick ends it, and setUse
    // starts it again when the word names a merchant.
    schedule(&Npc::upData_BigWorldShopTime, 1);
    return true;
}

void Npc::onEnter() {
    Unit::onEnter();
    setTouchRect(-25, 0, 50, touchHeight);
}

// ---- Looks ----

const IniSimpleToolA& Npc::getNpcActionSoundConfig() {
    static IniSimpleToolA config;
    // A static local is initialised once, so the file is loaded on the first call and shared by
    // all. The result is there just to hang the loading on.
    [[maybe_unused]] static const int result = config.LoadFile("config/npcactionsound.ini");
    return config;
}

void Npc::setShow(u16 variant, u16 model) {
    model_ = model;
    body_->loadAnimation("v2q/actor/actor_" + sheetName(model) + "/output/actor.xml.bin",
                         sheetName(variant <= 3 ? model + variant * 100000u : model), /*pinned=*/true, 90);
    const std::string section = kxStringFormat("npc_{0%d}", templateId);
    actionSounds_[kNpcStands] = getNpcActionSoundConfig().GetLongValue(section.c_str(), "action0_sound");
    actionSounds_[kNpcSpecial] = getNpcActionSoundConfig().GetLongValue(section.c_str(), "action1_sound");
}

float Npc::headY() const { return body_->getVisibleBounds().y1; }

void Npc::setShowName(bool show) {
    constexpr int kNameHeight = 35;
    // The area that can be touched grows by the name's height while the name shows, so a touch on
    // the name counts too.
    setTouchRect(-25, 0, 50, touchHeight + (show ? kNameHeight : 0));
    if (!show) return removeChildByTag(unit_tag::kName);
    unit_label::show(*this, unit_tag::kName, name_, {16, unit_label::kBlue, {0.5f, 0}}, headY() - 20);
}

int Npc::getNpcQuestShow() const {
    // These are compared as whole words and must come first: their top four bits are 0, which the
    // switch answers with -1. A word such as 0x40000000 has 4 on top and gives 2.
    if (use_ == 0x20000 || use_ == 0x10000 || use_ == 0x4000) return 3;
    switch (use_ >> 28) {
        case 1:
            return 0;
        case 4:
            return 2;
        case 7:
            return 1;
        default:
            return -1;
    }
}

void Npc::setUse(u32 word) {
    use_ = word;
    // Until he was known as a merchant his timer may have ended.
    if (shopTimerActive_ && (word & kBigWorldMerchant)) schedule(&Npc::upData_BigWorldShopTime, 1);
}

void Npc::showIcon(bool show) {
    if (!show) return;
    const int number = getNpcQuestShow();
    if (number < 0) return removeChildByTag(unit_tag::kTaskIcon);
    const std::string path = kxStringFormat("pelkui/res/picture/map/rw_{0%d}.png", number);
    // The picture's height is known after loading, so the icon is placed a second time: with the
    // head at -80 and a height of 40 its position is -100.
    if (engine::Sprite* const icon = unit_label::showPicture(*this, unit_tag::kTaskIcon, path, 1, 0))
        icon->setPosition({0, headY() - icon->getContentSize().height / 2});
}

void Npc::doInGameAnimation() {
    Unit::doInGameAnimation();
    body_->setAlpha(getAlpha());
}

// ---- Playing ----

void Npc::setAction(int action) {
    if (!body_->isLoadFinish()) return;
    action_ = action;
    if (body_->getCurrentAction() == action) return;
    body_->setAction(action, /*restart=*/true);
    // The check on the action also guards the array, which has entries for these two alone. A
    // sound of 0 means silence.
    if ((action == kNpcStands || action == kNpcSpecial) && actionSounds_[action] != 0)
        GameSoundSystem::getInstance()->playSkillEffect3D(getUnitId(), actionSounds_[action]);
}

void Npc::changeAct(float) {
    if (body_->isLoadFinish() && body_->getSprite()->getSpriteData()->getAnimateCount() > 1) setAction(kNpcSpecial);
    // Makes the timer a single shot. The next one comes from update, with a new waiting time, when
    // a special action has ended.
    unschedule(&Npc::changeAct);
}

void Npc::update(float) {
    if (!body_->isLoadFinish()) return;
    doAlpha();
    body_->setAlpha(getAlpha());
    if (!body_->isEnd()) return body_->changeToNextFrame();
    // Any action but the special one loops from its first frame.
    if (action_ != kNpcSpecial) return body_->setCurrentFrame(0);
    setAction(kNpcStands);
    schedule(&Npc::changeAct, static_cast<float>(getNextTime()));
}

void Npc::getAI() {
    if (!body_->isLoadFinish()) return;
    const KXSpriteData& sheet = *body_->getSprite()->getSpriteData();
    const auto has = [&sheet](int row) { return sheet.getFrameCount(row) > 0; };
    idleRows_ = IdleRows::None;
    // Idling needs at least four rows, with row 0 empty and rows 1 and 2 filled. Row 3 then
    // decides between two and three kinds.
    if (sheet.getAnimateCount() >= 4 && !has(0) && has(1) && has(2))
        idleRows_ = has(3) ? IdleRows::Three : IdleRows::Two;
}

void Npc::doAI() {
    if (action_ == 4) action_ = 5;
    if (action_ == 6) {
        action_ = idleRows_ == IdleRows::None ? 0 : 1;
        return;
    }
    // Steps run down in action 1 alone. With 3 left, the third call reaches 0 and goes on to pick
    // another action; the call after that returns to action 1 with a new number of steps.
    if (action_ == 1 && idleSteps_ > 0) --idleSteps_;
    const bool idles = idleRows_ == IdleRows::Two || idleRows_ == IdleRows::Three;
    if (action_ > 3 || !idles || idleSteps_ > 0) return;
    if (action_ == 1) {
        action_ = idleRows_ == IdleRows::Three ? getRandomInt(2, 4) : 2;
        return;
    }
    action_ = 1;
    idleSteps_ = getRandomInt(3, 11);
}

// ---- The big world's merchant ----

void Npc::showShopLabel(const std::string& text, int rgb) {
    unit_label::show(*this, unit_tag::kShopTime, text, {20, rgb, {0.5f, 0}}, headY() - 40);
}

// Runs once a second. It reads and updates the shop time that belongs to the world, so the
// countdown isn't the merchant's own.
void Npc::upData_BigWorldShopTime(float dt) {
    GameWorld* const game = running::world();
    if (!shopTimerActive_ || !(use_ & kBigWorldMerchant) || !game) {
        unschedule(&Npc::upData_BigWorldShopTime);
        sinceShopTimeAsked_ = 0;
        return;
    }
    if ((sinceShopTimeAsked_ += dt) > kShopTimePoll) {
        sinceShopTimeAsked_ = 0;
        KXSenderHandler::reqBigWorldShopTime();
    }

    BigWorldShopTime& shop = game->part<BigWorldShopTime>();
    const s64 now = engine::clock::wallSeconds();
    if (shop.state == BigWorldShopTime::kGone) {
        // The label stays, and the next tick sees the flag and ends the timer.
        shopTimerActive_ = false;
        return showShopLabel(TextParse::getString(6, kShopIsClosed), unit_label::kRed);
    }
    if (shop.state == BigWorldShopTime::kPresent) {
        showShopLabel(TextParse::getString(6, kShopIsOpen), unit_label::kYellow);
    } else if (!countDownToArrival(shop, now)) {
        return;
    }
    // Asked once each time: a server that names the next sale leaves him as he is.
    const bool hasJustCome = shop.countedAt == 0;
    // With 30 seconds left as counted at 1000, this turns true at 1030. An untilLeaving of 0 means
    // that no time is known.
    const bool leaves = shop.untilLeaving > 0 && shop.untilLeaving - static_cast<float>(now - shop.countedAt) < 1;
    if (!hasJustCome && !leaves) return;
    // Both writes keep the next tick from asking again: countedAt is no longer 0 and no leaving
    // time is left.
    shop.countedAt = now;
    shop.untilLeaving = 0;
    KXSenderHandler::reqBigWorldShopTime();
}

/// False when he has just arrived.
bool Npc::countDownToArrival(BigWorldShopTime& shop, s64 now) {
    // The exchange moves countedAt to now while its old value gives the time passed, so no second
    // is taken off twice. 10 seconds left at 100 become 7 at 103.
    shop.untilArrival -= static_cast<float>(now - std::exchange(shop.countedAt, now));
    if (shop.untilArrival < 1) {
        // The new value is complete before it is assigned, so untilLeaving can be carried over
        // from the old one. The other fields return to their defaults.
        shop = {.state = BigWorldShopTime::kPresent, .untilLeaving = shop.untilLeaving};
        showShopLabel(TextParse::getString(6, kShopIsOpen), unit_label::kYellow);
        return false;
    }
    // The cap keeps the float within what the conversion to a whole number can hold.
    const std::string left = fullClockText(static_cast<s64>(std::min(shop.untilArrival, 1e9f)));
    showShopLabel(kxStringFormat(TextParse::getString(6, kShopOpensIn).c_str(), left), unit_label::kRed);
    return true;
}
