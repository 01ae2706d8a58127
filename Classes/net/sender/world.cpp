/*
 * Turns game actions into numbered requests to the server: a request code followed by the values
 * for its body. Apart from gatherItem, which may report a move first, each method makes exactly
 * one request and keeps no state here. The methods return nothing, so a caller can't learn from
 * them whether a request was accepted. The types and the order of the arguments are part of the
 * agreement with the server, which is why some values are cast or reordered before they are handed
 * on.
 */
#include "Classes/net/sender/player.h"
#include "Classes/net/sender/send.h"
#include "Classes/units/hero/user.h"

using namespace sender;

// Maps
void KXSenderHandler::changeMap(s32 tileX, s32 tileY, s8 direction) { send(0x9004, u16(tileX), u16(tileY), direction); }
// The whole list goes into one request, with u32 as the element type although the ids are kept as
// s32.
void KXSenderHandler::notifyCurrentRes(const std::vector<s32>& resourceIds) { send(0x9012, all<u32>(resourceIds)); }
void KXSenderHandler::noticeEnterFlyPoint(u16 flyPointId) { send(0x9015, flyPointId); }
void KXSenderHandler::noticeCompleteFly(u16 flyPointId) { send(0x9017, flyPointId); }

// Movement, attack and gathering
void KXSenderHandler::userMove(u16 mapId, u16 x, u16 y, u8 direction, s8 moveState, u16 speed, s16 degree) {
    // moveState travels apart from the body, as the first argument of sendWithResult. The other
    // values keep the parameter order, so direction is followed directly by speed.
    sendWithResult(u8(moveState), 0x9100, mapId, x, y, direction, speed, degree);
}
// The target goes before the skill, the reverse of the parameter order.
void KXSenderHandler::userAttack(u32 skillId, u64 targetId) { send(0x9102, targetId, skillId); }
void KXSenderHandler::gatherItem(u64 unitId, s16 value) {
    constexpr s8 kStanding = 2;
    // The hero's place is reported as standing before the gather request, so the server gets the
    // position first. Without a hero that report is left out and only the gather request goes.
    if (const User* user = running::hero()) {
        // The coordinates are floats and go through s32, which cuts off the fraction: 103.7
        // becomes 103. Converting a negative float straight to u16 would be undefined, while
        // through s32 it wraps: -1.0 becomes 65535.
        const engine::Point place = user->getPosition();
        userMove(user->mapId, u16(s32(place.x)), u16(s32(place.y)), u8(user->sentDirection), kStanding, user->sentSpeed,
                 s16(user->getMoveData().getDegree()));
    }
    send(0x910E, unitId, value);
}
void KXSenderHandler::breakSkill() { send(0x9113); }
// The byte before the coordinates tells whether either of them is positive: (12, 0) gives 1, (0,
// 0) gives 0. The coordinates follow in both cases.
void KXSenderHandler::getRoots(s16 mapId, s16 x, s16 y) { send(0x9300, mapId, u8(x > 0 || y > 0), x, y); }

// Death and PK
void KXSenderHandler::deadSelect(u8 choice) { send(0x3701, choice); }
// Widened to u32, so passing the byte as it is would change the type handed to send.
void KXSenderHandler::killReq(u8 on) { send(0x5200, u32(on)); }
void KXSenderHandler::removePvpProtect() { send(0xAC01); }
void KXSenderHandler::lowMonsterDead(s32 value, u64 unitId) { send(0xAD04, value, unitId); }
void KXSenderHandler::lowUserDead() { send(0xAD05); }

// Skills
void KXSenderHandler::getSkillList() { send(0x3300); }
// The same request as getSkillList.
void KXSenderHandler::getSkill() { send(0x3300); }
// The codes 0x3302, 0x3304 and 0x3306 have two senders each: one passes a lone skillId, the other
// puts a kind byte before it. The code doesn't tell them apart, so choose by the body and not by
// the method name.
void KXSenderHandler::skillLearn(s32 skillId) { send(0x3302, skillId); }
void KXSenderHandler::learnSkill(u8 kind, u32 skillId) { send(0x3302, kind, skillId); }
void KXSenderHandler::skillDown(s32 skillId) { send(0x3304, skillId); }
void KXSenderHandler::upgradeSkill(u8 kind, u32 skillId) { send(0x3304, kind, skillId); }
void KXSenderHandler::skillUp(s32 skillId) { send(0x3306, skillId); }
void KXSenderHandler::dropSkill(u8 kind, u32 skillId) { send(0x3306, kind, skillId); }
void KXSenderHandler::getSkillDetail(u8 kind, u32 skillId) { send(0x3308, kind, skillId); }
void KXSenderHandler::setFastSkill(u8 kind, u8 slot, u32 skillId) { send(0x330A, kind, slot, skillId); }
void KXSenderHandler::skillReset() { send(0x330E); }
void KXSenderHandler::getSkillInfo(s32 skillId) { send(0x3310, skillId); }
// Skill first, then slot; setFastSkill has them the other way round.
void KXSenderHandler::skillEquip(s32 skillId, u8 slot) { send(0x3312, skillId, slot); }
void KXSenderHandler::getFightSpritePack() { send(0x3350); }
void KXSenderHandler::setSoulFast(s32 skillId) { send(0x3352, skillId); }
// Names the entry by its skill, whereas delFast names it by its slot.
void KXSenderHandler::delSoulFast(s32 skillId) { send(0x3354, skillId); }
void KXSenderHandler::unlockSoulPackFee() { send(0x3359); }
void KXSenderHandler::addSoulPack(u8 value) { send(0x335B, value); }
void KXSenderHandler::getFightSpriteTTree() { send(0x3380); }
void KXSenderHandler::learnSpriteSkill(s32 skillId) { send(0x3382, skillId); }
void KXSenderHandler::fightTreeDetail(s32 skillId) { send(0x3384, skillId); }

// Avatar skills
void KXSenderHandler::getAvatarSkillList() { send(0x7400); }
// The avatar codes run parallel to the plain skill codes with 0x74 in place of 0x33: skillEquip is
// 0x3312 and avatarSkillEquip is 0x7412.
void KXSenderHandler::avatarSkillLearn(s32 skillId) { send(0x7402, skillId); }
void KXSenderHandler::avatarSkillDown(s32 skillId) { send(0x7404, skillId); }
void KXSenderHandler::avatarSkillUp(s32 skillId) { send(0x7406, skillId); }
void KXSenderHandler::avatarSkillReset() { send(0x740E); }
void KXSenderHandler::getAvatarSkillInfo(s32 skillId) { send(0x7410, skillId); }
void KXSenderHandler::avatarSkillEquip(s32 skillId, u8 slot) { send(0x7412, skillId, slot); }

// Skill display
void KXSenderHandler::getSkillDisplayConfig(s32 skillId) { send(0xAB02, skillId); }

// Quick bar, client notices, game master
void KXSenderHandler::useItemFast(u8 slot, u64 itemId) { send(0x3402, slot, itemId); }
void KXSenderHandler::setItemFast(u8 slot, u64 itemId) { send(0x3405, slot, itemId); }
void KXSenderHandler::delFast(u8 slot) { send(0x340C, slot); }
void KXSenderHandler::updateFast(u8 from, u8 to) { send(0x340E, from, to); }
void KXSenderHandler::ShowPlayer(s32 value) { send(0x3412, value); }
void KXSenderHandler::sendCheckCode(u16 value, u32 checkCode) { send(0x3416, value, checkCode); }
// Here the caller chooses the request code, as the second argument. With 0x3416 it makes the same
// request as the overload above.
void KXSenderHandler::sendCheckCode(u16 value, u16 code, u32 checkCode) { send(code, value, checkCode); }
void KXSenderHandler::notifyPlotFinish(u32 plotId) { send(0x34C1, plotId); }
void KXSenderHandler::notifyGuideFinish(u32 guideId) { send(0x34C4, guideId); }
void KXSenderHandler::notifyWeaponSelect(u8 weaponType) { send(0x34C6, weaponType); }
void KXSenderHandler::reqSaveStep(u32 step) { send(0x34CA, step); }
void KXSenderHandler::reqSave2DCodeInfo(u16 kind) { send(0x34CB, kind); }
// Goes as a u32 of 1 or 0, not as a single byte.
void KXSenderHandler::sendIsUseTouchWheel(bool on) { send(0x34CD, u32(on)); }
void KXSenderHandler::reqContactGm(const std::string& text) { send(0x34CF, text); }

// Role attributes and weapons
void KXSenderHandler::getRoleAttr() { send(0x3500); }
void KXSenderHandler::getGS() { send(0x3517); }
void KXSenderHandler::attributInfo() { send(0x3521); }
void KXSenderHandler::achieventPoint() { send(0x3523); }
void KXSenderHandler::getAnnouncement(u16 value1, u16 value2) { send(0x3528, value1, value2); }
void KXSenderHandler::unLockWeapon(u8 weapon) { send(0x352A, weapon); }
void KXSenderHandler::reqGoStrength() { send(0x352D); }

// NPCs
void KXSenderHandler::getNpcDialog(u64 npcId) { send(0x3606, npcId); }

// Auto-fight
void KXSenderHandler::loadOHSet() { send(0x5908); }
void KXSenderHandler::getPvPTime() { send(0x590C); }
void KXSenderHandler::startAutoFight() { send(0x590E); }
void KXSenderHandler::stopAutoFight() { send(0x5910); }
void KXSenderHandler::getOHItemList(u8 potionSlot) { send(0x5912, potionSlot); }
void KXSenderHandler::getOHItemDetail(s32 itemId) { send(0x5914, itemId); }
