/*
 * Sends the requests for what makes the hero grow: tasks, mounts, cards and blood souls, titles,
 * production, the magic cube, the war spirit and wings. A method pairs a fixed code with its
 * arguments and passes them to send in the order of the body, without checking them or keeping any
 * state. Two methods differ: bolldsoulSend takes the code from its caller, and
 * getRroductionCombine chooses between two codes.
 */
#include "Classes/net/sender/send.h"

using namespace sender;

// Tasks
void KXSenderHandler::requestNPCMissionList(u64 npcId) { send(0x2700, npcId); }
void KXSenderHandler::getSelfTaskList() { send(0x270D); }
void KXSenderHandler::isTaskFinished() { send(0x2711); }
void KXSenderHandler::requestChangePro(u8 profession) { send(0x2731, profession); }
// Both arguments are u16, so only their order tells the key from the number.
void KXSenderHandler::reqGetExtraTaskAward(u16 key, u16 number) { send(0x2735, key, number); }
void KXSenderHandler::reqCompletedDownload() { send(0x2738); }

// Mounts
void KXSenderHandler::getMountsInfo() { send(0x6001); }
void KXSenderHandler::getMountsMoreInfo() { send(0x6003); }
void KXSenderHandler::UpMounts(u64 mountId) { send(0x6005, mountId); }
void KXSenderHandler::getMountsFoster(u64 mountId) { send(0x6007, mountId); }
// The kind goes before the mount id here, while the neighbouring mount requests start with the id
// or carry nothing else.
void KXSenderHandler::MountsFosterSend(u8 kind, u64 mountId) { send(0x6009, kind, mountId); }
// Saving is a request of its own and carries no kind, only the mount that MountsFosterSend also
// names.
void KXSenderHandler::MountsFosterSave(u64 mountId) { send(0x600B, mountId); }
void KXSenderHandler::MountsTrainSend(u64 mountId) { send(0x600D, mountId); }
void KXSenderHandler::MountsTrainAffirm(u64 mountId) { send(0x600F, mountId); }
void KXSenderHandler::deleteMountsNewIcon(u64 mountId) { send(0x6013, mountId); }
// Both mounts are plain u64 ids, so swapping them compiles but exchanges their roles.
// getInheritMountsInfo takes the pair in the same order, without the kind.
void KXSenderHandler::MountsInherit(u8 kind, u64 mountId, u64 secondMountId) {
    send(0x6015, kind, mountId, secondMountId);
}
void KXSenderHandler::getInheritMountsInfo(u64 mountId, u64 secondMountId) { send(0x6017, mountId, secondMountId); }
void KXSenderHandler::MountsEvolveInfo(u64 mountId) { send(0x6019, mountId); }
void KXSenderHandler::MountsEvolve(u64 mountId) { send(0x601B, mountId); }
void KXSenderHandler::MountsSuperTrain(u64 mountId) { send(0x601D, mountId); }
void KXSenderHandler::MountsSuperTrainAffirm(u64 mountId) { send(0x601F, mountId); }

// Cards and blood souls
void KXSenderHandler::getCardInfo(u8 kind) { send(0x6100, kind); }
// The caller chooses the code, and no values go with it, so this suits only requests that have an
// empty body.
void KXSenderHandler::bolldsoulSend(u16 code) { send(code); }
void KXSenderHandler::getAllCardInfo() { send(0x6102); }
void KXSenderHandler::AdornEqu(u8 slot, u64 cardId) { send(0x6104, slot, cardId); }
void KXSenderHandler::sellCard(u64 cardId) { send(0x6108, cardId); }
void KXSenderHandler::getMoreCardInfo(u64 cardId) { send(0x610A, cardId); }
void KXSenderHandler::getBloodsoulSwallowList(u64 soulId) { send(0x610C, soulId); }
// The soul named first is the one that the other requests here call soulId; the swallowed one
// follows. Both are u64, so the compiler won't catch a swap.
void KXSenderHandler::BolldsoulSwalloObj(u64 soulId, u64 swallowedId) { send(0x610E, soulId, swallowedId); }
void KXSenderHandler::getPackUpdate() { send(0x6110); }
// The cast keeps the constant a single byte; a bare 5 would be handed on as an int.
void KXSenderHandler::bolldsoulGuide() { send(0x6112, u8(5)); }
// One code serves both directions: the byte says which state is wanted, so this isn't a toggle.
void KXSenderHandler::bolldsouLock(u64 soulId, u8 locked) { send(0x6113, soulId, locked); }
void KXSenderHandler::getAutoSwallowTime(u64 soulId, u32 value) { send(0x6115, soulId, value); }
// Has the same body as getAutoSwallowTime, a soul and a value; only the code sets the two apart.
void KXSenderHandler::AutoSwallow(u64 soulId, u32 value) { send(0x6117, soulId, value); }
void KXSenderHandler::getAutoSwallowExp(u64 soulId) { send(0x6119, soulId); }
void KXSenderHandler::quickenUpgarde(u64 soulId) { send(0x611B, soulId); }

// Titles
void KXSenderHandler::titleList() { send(0x6400); }
// Sends the same request as titleList; keep the two alike.
void KXSenderHandler::reqTitleInfo() { send(0x6400); }
void KXSenderHandler::changeTitle(u32 titleId) { send(0x6402, titleId); }
// A second name for what changeTitle sends, down to the code and the body.
void KXSenderHandler::reqChangeTitle(u32 titleId) { send(0x6402, titleId); }
void KXSenderHandler::titleClicked(u32 titleId) { send(0x6407, titleId); }

// Production
void KXSenderHandler::getProductionSkill() { send(0x7A0B); }
// The flag isn't sent: it picks 0x7A0F when true and 0x7A0D when false, with the recipe id as the
// body either way.
void KXSenderHandler::getRroductionCombine(u32 recipeId, bool all) { send(all ? 0x7A0F : 0x7A0D, recipeId); }

// Magic cube
void KXSenderHandler::getMagicCubeInfo() { send(0x7B00); }
void KXSenderHandler::magicSwallow(u8 kind) { send(0x7B02, kind); }
void KXSenderHandler::getMagicMijing() { send(0x7B04); }
void KXSenderHandler::wakeupMagicMijing() { send(0x7B06); }
void KXSenderHandler::getMagicCubeShop() { send(0x7B08); }
void KXSenderHandler::magicShopBuy(u8 goodsIndex) { send(0x7B0A, goodsIndex); }
void KXSenderHandler::refreshShop() { send(0x7B0C); }
void KXSenderHandler::magicOneKeySwallow() { send(0x7B0E); }

// War spirit
void KXSenderHandler::getFightSpriteDataUI() { send(0x7C00); }
// The form and the boost are both bytes, the form first; upGradeSkill likewise starts with the
// form.
void KXSenderHandler::upGradeFightSprite(u8 formId, u8 boostId) { send(0x7C02, formId, boostId); }
void KXSenderHandler::upGradeSkill(u8 formId, u8 skillIndex) { send(0x7C04, formId, skillIndex); }

// Wings
void KXSenderHandler::getWingAdvanceData() { send(0x7D00); }
void KXSenderHandler::reqWingUpLevel(u8 count) { send(0x7D02, count); }
void KXSenderHandler::reqWingUpLevelMat() { send(0x7D04); }
