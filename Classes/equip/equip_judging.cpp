/*
 * Compares a candidate piece of equipment with the one being trained, and sorts the bag by the
 * result. judgeEquip() is the core: it compares the first base attribute and then each extra
 * attribute, which it looks up by name in the trained piece. wantedAttribute() narrows that
 * verdict to a list parsed from a JSON text, and filterEquipByPart() uses it to rank candidates.
 * Scores and qualities come from an item's detail where there is one.
 */
#include "Classes/equip/equip_judging.h"

#include <json/value.h>

#include <algorithm>

#include "Classes/equip/growth_parts.h"
#include "Classes/items/detail/detail_rules.h"
#include "Classes/items/item_kinds.h"
#include "Classes/net/records/items/prop_item_display.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "kxtek/files/json.h"

namespace {

constexpr TextId kWantedByWeapon[] = {{5, 303}, {5, 304}, {5, 305}};
constexpr u8 kFashionClothes = 15;  // a part

// Equal values are not better: 120 against 120 gives NotBetter.
BetterState compared(u32 offered, u32 own) { return offered > own ? BetterState::Better : BetterState::NotBetter; }

const ITEM_ATRRIBUTE* extraAttributeNamed(int part, const std::string& name, const EquipDetail* piece) {
    // judgeEquip() passes the trained piece itself, so the worn one isn't consulted there.
    if (!piece) piece = wornDetailOf(part);
    if (!piece || !piece->equip) return nullptr;
    for (const ITEM_ATRRIBUTE& extra : piece->equip->extraAtrributes)
        if (extra.atrributeName == name) return &extra;
    return nullptr;
}

}  // namespace

std::vector<checkAttr> parseCheckAttrList(const std::string& json) {
    const Json::Value root = json.empty() ? Json::Value() : parserJsonToValue(json);
    if (!root.isObject() || !root["arrtList"].isArray()) return {};
    std::vector<checkAttr> list;
    for (const Json::Value& entry : root["arrtList"]) {
        // The entry is added before it is checked, so a malformed one stays in the list with the
        // id -1 and an empty name.
        checkAttr& wanted = list.emplace_back();
        if (!entry.isObject()) continue;
        if (entry["attrId"].isInt()) wanted.attrId = entry["attrId"].asInt();
        if (entry["attrName"].isString()) wanted.attrName = entry["attrName"].asString();
    }
    return list;
}

std::vector<checkAttr> loadCheckAttrList(int weaponType) {
    // Type 2 takes the second text, type 3 the third, and any other number the first, so the index
    // can't leave the table.
    return parseCheckAttrList(kWantedByWeapon[weaponType == 2 || weaponType == 3 ? weaponType - 1 : 0].str());
}

EquipDetail* wornDetailOf(int part) {
    const auto found = store().itemDetailCache.find(static_cast<u8>(part));
    return found == store().itemDetailCache.end() ? nullptr : found->second.get();
}

bool isExistSameRandomAttrByPartEquip(int part, const ITEM_ATRRIBUTE& attribute, const EquipDetail* piece) {
    return extraAttributeNamed(part, attribute.atrributeName, piece);
}

u32 getEquipAttrVaueByName(int part, const std::string& name, const EquipDetail* piece) {
    const ITEM_ATRRIBUTE* const found = extraAttributeNamed(part, name, piece);
    return found ? found->value : 0;
}

u32 scoreOf(const PropItemDisplay& item) { return item.getDetailInfo() ? item.getDetailInfo()->score : item.score; }

s8 qualityOf(const PropItemDisplay& item) {
    return item.getDetailInfo() ? item.getDetailInfo()->quality : item.quality;
}

int attributeAllowance() { return itemDetail::extraSlotsAt(store().level).open(); }

EquipVerdict judgeEquip(const EquipDetail& candidate, const EquipDetail& trained, int allowance) {
    EquipVerdict verdict;
    if (!candidate.equip || !trained.equip) return verdict;
    // Only the first base attribute of each piece counts. If either has none, the verdict stays
    // NotBetter.
    if (!candidate.atrributes.empty() && !trained.atrributes.empty())
        verdict.base = compared(candidate.atrributes.front().value, trained.atrributes.front().value);
    // Measured once, before the loop: if the trained piece has 2 extras of 3 allowed, each
    // attribute that it lacks is judged as if it were the only newcomer.
    const bool hasRoom = std::ssize(trained.equip->extraAtrributes) < allowance;
    const int part = trained.equip->part;
    // One verdict is added for each extra, in the same order, because wantedAttribute() uses the
    // index for both lists.
    for (const ITEM_ATRRIBUTE& extra : candidate.equip->extraAtrributes) {
        if (isExistSameRandomAttrByPartEquip(part, extra, &trained))
            verdict.extras.push_back(
                compared(extra.value, getEquipAttrVaueByName(part, extra.atrributeName, &trained)));
        else
            verdict.extras.push_back(hasRoom ? BetterState::Better : BetterState::NoRoom);
    }
    // NoRoom counts too, so a piece can offer something although the other has no free slot.
    const auto counts = [](BetterState state) { return state != BetterState::NotBetter; };
    // A different equipType offers nothing, yet base and extras stay filled in.
    verdict.offersSomething =
        candidate.equip->equipType == trained.equip->equipType &&
        (counts(verdict.base) || std::any_of(verdict.extras.begin(), verdict.extras.end(), counts));
    return verdict;
}

const ITEM_ATRRIBUTE* wantedAttribute(const EquipDetail& candidate, const EquipDetail& trained, int allowance,
                                      std::span<const checkAttr> wanted) {
    const EquipVerdict verdict = judgeEquip(candidate, trained, allowance);
    if (!verdict.offersSomething) return nullptr;
    for (std::size_t i = 0; i < verdict.extras.size(); ++i) {
        const ITEM_ATRRIBUTE& extra = candidate.equip->extraAtrributes[i];
        // Compared as signed 64-bit values, so the -1 of an entry without an id stays negative and
        // isn't turned into a large unsigned number.
        const auto isIt = [&extra](const checkAttr& entry) { return entry.attrId == s64{extra.atrributeId}; };
        // NoRoom isn't enough here. The result points into the candidate and lives no longer than
        // that does.
        if (verdict.extras[i] == BetterState::Better && std::any_of(wanted.begin(), wanted.end(), isIt)) return &extra;
    }
    return nullptr;
}

std::vector<const PropItemDisplay*> filterEquipByPack() {
    std::vector<const PropItemDisplay*> pieces = bagItems();
    std::erase_if(pieces, [](auto* item) { return item->itemType != kEquipmentItem || item->part == kFashionClothes; });
    return pieces;
}

std::vector<SwallowCandidate> filterEquipByPart(int part, const EquipDetail& trained) {
    const int allowance = attributeAllowance();
    std::vector<SwallowCandidate> candidates;
    for (const PropItemDisplay* const item : bagItems()) {
        // The trained piece may lie in the bag itself and mustn't be offered to itself.
        if (item->part != part || item->locked || item->unitId == trained.uid) continue;
        const EquipDetail* const detail = item->getDetailInfo();
        candidates.push_back({item, detail ? judgeEquip(*detail, trained, allowance) : EquipVerdict()});
    }
    // Pairs compare their first member first: a piece of quality 2 that offers something comes
    // before one of quality 5 that doesn't.
    const auto rank = [](const SwallowCandidate& one) {
        return std::pair(one.verdict.offersSomething, qualityOf(*one.item));
    };
    // Stable, so pieces of equal rank keep the order of the bag.
    std::stable_sort(candidates.begin(), candidates.end(),
                     [rank](const auto& a, const auto& b) { return rank(a) > rank(b); });
    return candidates;
}
