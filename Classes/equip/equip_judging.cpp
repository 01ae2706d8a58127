#include "Classes/equip/equip_judging.h"

#include <json/value.h>

#include <algorithm>

#include "Classes/equip/growth_parts.h"
#include "Classes/items/detail/detail_rules.h"
#include "Classes/net/records/items/prop_item_display.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "kxtek/files/json.h"

namespace {

constexpr TextId kWantedByWeapon[] = {{5, 303}, {5, 304}, {5, 305}};

BetterState comparedWith(const ITEM_ATRRIBUTE& offered, const ITEM_ATRRIBUTE& own) {
    return offered.value > own.value ? BetterState::Better : BetterState::NotBetter;
}

}  // namespace

std::vector<checkAttr> parseCheckAttrList(const std::string& json) {
    const Json::Value root = json.empty() ? Json::Value() : parserJsonToValue(json);
    if (!root.isObject() || !root["arrtList"].isArray()) return {};
    std::vector<checkAttr> list;
    for (const Json::Value& entry : root["arrtList"]) {
        checkAttr& wanted = list.emplace_back();
        if (!entry.isObject()) continue;
        if (entry["attrId"].isInt()) wanted.attrId = entry["attrId"].asInt();
        if (entry["attrName"].isString()) wanted.attrName = entry["attrName"].asString();
    }
    return list;
}

std::vector<checkAttr> loadCheckAttrList(int weaponType) {
    return parseCheckAttrList(kWantedByWeapon[weaponType == 2 || weaponType == 3 ? weaponType - 1 : 0].str());
}

const ITEM_ATRRIBUTE* extraAttributeNamed(const EquipDetail& piece, const std::string& name) {
    if (!piece.equip) return nullptr;
    for (const ITEM_ATRRIBUTE& extra : piece.equip->extraAtrributes)
        if (extra.atrributeName == name) return &extra;
    return nullptr;
}

int attributeAllowance() { return itemDetail::extraSlotsAt(store().level).open(); }

EquipVerdict judgeEquip(const EquipDetail& candidate, const EquipDetail& trained, int allowance) {
    EquipVerdict verdict;
    if (!candidate.equip || !trained.equip) return verdict;
    if (!candidate.atrributes.empty() && !trained.atrributes.empty())
        verdict.base = comparedWith(candidate.atrributes.front(), trained.atrributes.front());
    const bool hasRoom = std::ssize(trained.equip->extraAtrributes) < allowance;
    for (const ITEM_ATRRIBUTE& extra : candidate.equip->extraAtrributes) {
        const ITEM_ATRRIBUTE* const own = extraAttributeNamed(trained, extra.atrributeName);
        verdict.extras.push_back(own ? comparedWith(extra, *own) : hasRoom ? BetterState::Better : BetterState::NoRoom);
    }
    const auto counts = [](BetterState state) { return state != BetterState::NotBetter; };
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
        const auto isIt = [&extra](const checkAttr& entry) { return entry.attrId == s64{extra.atrributeId}; };
        if (verdict.extras[i] == BetterState::Better && std::any_of(wanted.begin(), wanted.end(), isIt)) return &extra;
    }
    return nullptr;
}

std::vector<SwallowCandidate> filterEquipByPart(int part, const EquipDetail& trained) {
    const int allowance = attributeAllowance();
    std::vector<SwallowCandidate> candidates;
    for (const PropItemDisplay* const item : bagItems()) {
        if (item->part != part || item->locked || item->unitId == trained.uid) continue;
        const EquipDetail* const detail = item->getDetailInfo();
        candidates.push_back({item, detail ? judgeEquip(*detail, trained, allowance) : EquipVerdict()});
    }
    const auto rank = [](const SwallowCandidate& one) {
        return std::pair(one.verdict.offersSomething, one.item->quality);
    };
    std::stable_sort(candidates.begin(), candidates.end(),
                     [rank](const auto& a, const auto& b) { return rank(a) > rank(b); });
    return candidates;
}
