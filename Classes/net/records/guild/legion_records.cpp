/*
 * Decodes the records of the guild's messages, field after field. Many records have a read method
 * of their own, while the readLegion functions at the end build the store's types and return them
 * by value, with lambdas for the rows. The order of the fields in the calls is the wire format:
 * one that is moved or left out puts those after it out of step.
 */
#include "Classes/net/records/guild/legion_records.h"

#include "Classes/net/records/player_name.h"
#include "Classes/net/records/wire_fields.h"

void sLegionInfo::read(NetDataPackage* package) {
    readFields(package, legionId, name, infoByte, secondText, thirdText, firstCount, secondCount, firstValue,
               announcement, secondValue, canLevelUp, canEditAnnouncement, iconId, thirdValue, fourthValue, description,
               secondDescription, hasReward);
}

void TE::read(NetDataPackage* package) {
    readFields(package, legionId, name, secondText, thirdText, memberCount, memberLimit, joinState, conditionValue,
               hasCondition);
}

void sLegionUpLevelInfo::read(NetDataPackage* package) {
    readFields(package, firstValue, levelNumber, currentIconId, currentText, currentNumber, nextIconId, nextText,
               nextNumber, lastValue);
}

void _NotifyInviteStu::read(NetDataPackage* package) {
    // Not on the wire: it tells a record that went through read from a fresh one, where it is 0.
    valid = 1;
    readFields(package, legionId, inviteId, text, seconds);
}

// The number of requirements comes from the template argument, not from the package.
// LegionUpgrade<1> takes one pair of value and met byte and LegionUpgrade<3> takes three, whatever
// hasRequirements says.
template <std::size_t Requirements>
void LegionUpgrade<Requirements>::read(NetDataPackage* package) {
    readFields(package, id, iconId, name, secondText, thirdText, state, hasRequirements);
    for (Requirement& each : requirements) readFields(package, each.requirementValue, each.requirementMet);
}
// The body of read is in this source file only, so each size in use has to be instantiated here; a
// new size without its line would fail to link.
template struct LegionUpgrade<1>;
template struct LegionUpgrade<3>;

// Replaces the zero defaults of the base, so that an unread building can be told from one whose
// fields were read as zero. A state of 0xFF is neither 1 nor 2, so it counts neither as one to
// raise nor as one at its highest.
_DemesneInfoStu::_DemesneInfoStu() {
    id = iconId = 0xFFFFFFFF;
    state = hasRequirements = 0xFF;
    requirements.fill({0xFFFFFFFF, 0xFF});
}

void _LMissionInfo::read(NetDataPackage* package) { readFields(package, id, name, count, state); }

void sLegionVitalityRankItem::read(NetDataPackage* package) { readFields(package, id, texts, vitality, side); }

void sLegionVitalityRank::read(NetDataPackage* package) {
    readFields(package, title, figures, pageCount, page);
    readList<u8>(package, rows);
    // Pages count from 1 and ranks from 0: page 3 starts at (3 - 1) * 5 = 10, and its five rows
    // get 10 to 14. The page must therefore be read before the rows are numbered, and kPageSize
    // must match the number of rows in a full page.
    int index = (page - 1) * kPageSize;
    for (sLegionVitalityRankItem& row : rows) row.rankIndex = index++;
}

void sLegionBattleCityData::Attacker::read(NetDataPackage* package) { readFields(package, name, marked); }

void sLegionBattleCityData::read(NetDataPackage* package) {
    readFields(package, listImageId, cityImageId, defender, leftAttackers, rightAttackers, status);
}

void sLegionBattleInfo::read(NetDataPackage* package) {
    readFields(package, rulesText, rewardsText, canEnter, battleCityIndex);
    readList<u16>(package, cities);
}

void sLegionManagerItem::read(NetDataPackage* package) {
    readFields(package, buildingId, imageId, levelText, upgradeState, cost, currentValue, nextValue);
}

void sLegionManagerData::read(NetDataPackage* package) {
    readField(package, resources);
    readList<u16>(package, items);
}

void sLegionRedpack::read(NetDataPackage* package) { readFields(package, id, text, firstNumber, secondNumber); }

// The store's facility type is filled from outside by the lambda, so its wire order is kept here.
// The caller gets a new list on each call, and nothing of an earlier one is merged in.
std::vector<sLegionWelfareData> readLegionWelfare(NetDataPackage* package) {
    std::vector<sLegionWelfareData> facilities;
    readList<u16>(package, facilities,
                  [package](sLegionWelfareData& f) { readFields(package, f.kind, f.level, f.open, f.lockText); });
    return facilities;
}

sLegionShopData readLegionShop(NetDataPackage* package, eShopType list) {
    sLegionShopData shop;
    readField(package, shop.balance);
    readList<u16>(package, shop.items, [&](sLegionShopItem& i) {
        readFields(package, i.itemUid, i.itemId, i.name, i.quality, i.price, i.isOpen, i.openHint, i.count, i.goodsId);
        // The rows of the buying list carry one field more than those of the stock. Nothing in the
        // package is consulted for this, so `list` must name the list that was asked for; with the
        // wrong one, each row after the first would start at the wrong place.
        if (list == eShopBuy) readField(package, i.cornerMark);
    });
    return shop;
}

sLegionSkillData readLegionSkills(NetDataPackage* package) {
    sLegionSkillData data;
    readField(package, data.balance);
    readList<u16>(package, data.skills, [package](sLegionSkillItem& s) {
        readFields(package, s.skillId, s.iconId, s.name, s.level, s.cost, s.descText, s.levelText);
    });
    return data;
}

sLegionContributeInfo readLegionDonation(NetDataPackage* package) {
    sLegionContributeInfo info;
    readFields(package, info.coins, info.diamonds, info.merit);
    // Popped by hand because the plain number from the package has to go through CoolDown::told to
    // become the kept cooldown. It must stay between merit and cooldownState, where the number
    // stands in the package.
    info.cooldown = CoolDown::told(package->popU32());
    readField(package, info.cooldownState);
    readList<u16>(package, info.options, [package](sLegionContributeData& o) {
        readFields(package, o.kind, o.unlocked, o.cost, o.firstGain, o.secondGain, o.newlyUnlocked);
    });
    readFields(package, info.bonusValue, info.bonusExtra, info.tipMode, info.tipValues, info.donorCount,
               info.donorTarget);
    readList<u16>(package, info.boxes, [package](sLegionContributeBox& box) {
        readFields(package, box.boxId, box.donorThreshold, box.claimed, box.reached);
        // The items of a box follow its own four fields directly, before the next box begins, so
        // they have to be read inside the row and not in a pass afterwards.
        readList<u8>(package, box.items, [package](sLegionContributeItem& i) {
            readFields(package, i.itemId, i.count, i.iconId, i.quality);
        });
    });
    return info;
}
