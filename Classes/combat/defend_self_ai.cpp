/*
 * Asks for potions when the hero's health or mana gets low, and keeps the auto-fight settings.
 * update looks at both potion slots, each with its own switch, threshold and cooldown, and sends
 * the server only the slot number. The setters write into one shared record, which saveSet sends
 * once a change has been marked. The options for skills are also handed straight to the AutoFight,
 * if one exists.
 */
#include "Classes/combat/defend_self_ai.h"

#include <algorithm>

#include "Classes/combat/auto_fight.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/fight/auto_fight_set_request.h"
#include "Classes/net/records/fight/kx_auto_fight_set_response.h"
#include "Classes/store/running.h"
#include "Classes/store/user_data.h"
#include "Classes/units/hero/user.h"
#include "Classes/units/surroundings.h"

namespace {

constexpr int kHpPotion = 0;
constexpr int kMpPotion = 1;

/// In whole percent. A full bar is above every threshold.
u64 fillOf(u32 value, u32 maximum) { return value < maximum ? u64{value} * 100 / maximum : 101; }

/// How full the bar of this slot's potion is.
u64 getDefend(const User& hero, int slot) {
    return slot == kHpPotion ? fillOf(hero.getHP(), hero.getMaxHP()) : fillOf(hero.getMP(), hero.getMaxMP());
}

/// Asks for the potion, once the bag is known.
void doDefend(int slot) {
    if (store().getPacksackResponse()) KXSenderHandler::ohUserItem(static_cast<u8>(slot));
}

}  // namespace

// The record exists from the start, so the getters can read it before the server has sent
// anything.
DefendSelfAI::DefendSelfAI() : settings_(engine::Ref<KXAutoFightSetResponse>::adopt(new KXAutoFightSetResponse)) {}

DefendSelfAI::~DefendSelfAI() = default;

void DefendSelfAI::start() {
    if (!store().getIsSingleMode() && !store().isInSingleMode()) running_ = true;  // the prologue has no bag
}

void DefendSelfAI::update(float dt) {
    if (!running_) return;
    doAI(dt, kHpPotion);
    doAI(dt, kMpPotion);
}

void DefendSelfAI::doAI(float dt, int slot) {
    // Needs no null check, because update passes only the two slots that getItem knows.
    KXDefendItem& potion = *getItem(slot);
    if (!potion.on || potion.proportion == 0) return;
    if (potion.cdNow > 0) {
        potion.cdNow -= dt;
        // The tick in which the wait runs out still ends here; the bar is looked at in the next
        // one.
        return;
    }
    const User* const hero = running::hero();
    if (!hero || hero->getDead()) return;
    // Both sides are whole percent, rounded down: 309 of 1000 points give 30, so a threshold of 30
    // already asks. A full bar counts as 101 and asks for nothing even at a threshold of 100.
    if (getDefend(*hero, slot) > potion.proportion) return;
    // Without this wait a low bar would send a request every tick until the server has answered.
    setItemCD(slot, 1);
    doDefend(slot);
}

void DefendSelfAI::saveSet() {
    if (!changed_) return;
    AutoFightSetRequest request(settings_.get());
    KXSenderHandler::sendMessage(&request);
    // Doesn't wait for an answer: another call sends nothing until something is changed again.
    changed_ = false;
}

KXDefendItem* DefendSelfAI::getItem(int slot) const {
    // Points into the settings record, so writing through it changes the settings themselves. Any
    // other slot gives null, which the setters pass over.
    return slot == 0 || slot == 1 ? &settings_->items[static_cast<std::size_t>(slot)] : nullptr;
}

void DefendSelfAI::setItem(int slot, u32 itemId, u32 iconId, u32 quality) {
    KXDefendItem* const item = getItem(slot);
    if (!item) return;
    item->itemId = itemId;
    item->iconId = iconId;
    item->quality = quality;
    // A newly chosen potion doesn't inherit the wait of the one before.
    item->cdNow = 0;
    changed_ = true;
}

void DefendSelfAI::setItemProportion(int slot, int percent) {
    if (KXDefendItem* const item = getItem(slot)) change(item->proportion, static_cast<u8>(percent));
}

void DefendSelfAI::setItemCD(int slot) {
    if (KXDefendItem* const item = getItem(slot)) item->cdNow = item->cdTotal;
}

void DefendSelfAI::setItemCD(int slot, int seconds) {
    // Only ever lengthens the wait: with 5 seconds left, a call with 1 keeps 5; with 0.3 left it
    // becomes 1.
    if (KXDefendItem* const item = getItem(slot)) item->cdNow = std::max(item->cdNow, static_cast<float>(seconds));
}

void DefendSelfAI::setRepairFunction(bool on) { change(settings_->repair, on); }
bool DefendSelfAI::getWarfreeFunction() const { return settings_->warfree; }
void DefendSelfAI::setWarfreeFunction(bool on) { change(settings_->warfree, on); }
bool DefendSelfAI::getChatFunction() const { return settings_->chat; }
void DefendSelfAI::setChatFunction(bool on) { change(settings_->chat, on); }
const std::string& DefendSelfAI::getChatInfo() const { return settings_->chatInfo; }
void DefendSelfAI::setChatInfo(const std::string& text) { change(settings_->chatInfo, PlayerWords(text)); }
bool DefendSelfAI::getPuWhiteFunction() const { return settings_->puWhite; }
void DefendSelfAI::setPuWhiteFunction(bool on) { change(settings_->puWhite, on); }
bool DefendSelfAI::getpuGreenFunction() const { return settings_->puGreen; }
void DefendSelfAI::setPuGreenFunction(bool on) { change(settings_->puGreen, on); }
bool DefendSelfAI::getPuBuleFunction() const { return settings_->puBule; }
void DefendSelfAI::setPuBuleFunction(bool on) { change(settings_->puBule, on); }
bool DefendSelfAI::getpuPurpleFunction() const { return settings_->puPurple; }
void DefendSelfAI::setPuPurpleFunction(bool on) { change(settings_->puPurple, on); }
bool DefendSelfAI::getAutoReliveState() const { return settings_->autoRelive; }
void DefendSelfAI::setAutoReliveState(bool on) { change(settings_->autoRelive, on); }

bool DefendSelfAI::getFightFunction() const { return settings_->fight; }
void DefendSelfAI::setFightFunction(bool on) {
    change(settings_->fight, on);
    // Takes effect in the running fight at once. setSoulSkill also asks whether the story has got
    // that far, so the setting may be on while the skill stays out.
    if (AutoFight* const fight = surroundings::autoFight()) fight->setSoulSkill(on);
}

bool DefendSelfAI::getCanUseSkill() const { return settings_->canUseSkill; }
void DefendSelfAI::setCanUseSkill(bool on) {
    settings_->canUseSkill = on;
    // Without a running fight the choice is just kept in the record.
    if (AutoFight* const fight = surroundings::autoFight()) fight->setCanUseSkill(on);
}
