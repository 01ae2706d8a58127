#pragma once

#include <span>
#include <string>
#include <vector>

#include "Classes/net/records/items/yq_prop_item_detail_info_reponse.h"

class PropItemDisplay;

// Whether one piece of equipment has anything to give to another. Nothing is kept in the records: each question is
// answered afresh.

using EquipDetail = YQPropItemDetailInfoReponse;

/// An attribute that the hero's kind of weapon profits from.
struct checkAttr {
    int attrId = -1;
    std::string attrName;
};
/// Empty for a text that is no such list.
[[nodiscard]] std::vector<checkAttr> parseCheckAttrList(const std::string& json);
[[nodiscard]] std::vector<checkAttr> loadCheckAttrList(int weaponType);

enum class BetterState {
    NoRoom = -1,  // the other piece lacks it, and has no free slot
    Better = 0,
    NotBetter = 1,
};

struct EquipVerdict {
    bool offersSomething = false;
    BetterState base = BetterState::NotBetter;
    std::vector<BetterState> extras{};  // one for each extra attribute
};

/// What the train tab was last told to be worn there; null when nothing was.
[[nodiscard]] EquipDetail* wornDetailOf(int part);
// Both look for the first extra attribute of exactly that name: in the piece, or without one in wornDetailOf(part).
[[nodiscard]] bool isExistSameRandomAttrByPartEquip(int part, const ITEM_ATRRIBUTE& attribute,
                                                    const EquipDetail* piece);
/// 0 when there is none.
[[nodiscard]] u32 getEquipAttrVaueByName(int part, const std::string& name, const EquipDetail* piece);

// As its detail has them, which is the newer; while that hasn't come, as the item has.
[[nodiscard]] u32 scoreOf(const PropItemDisplay& item);
[[nodiscard]] s8 qualityOf(const PropItemDisplay& item);

/// How many extra attributes the hero's level allows.
[[nodiscard]] int attributeAllowance();
/// What is no equipment offers nothing, and is offered nothing.
[[nodiscard]] EquipVerdict judgeEquip(const EquipDetail& candidate, const EquipDetail& trained, int allowance);
/// The candidate's first extra attribute that is on the list and would improve the other piece; null without one.
[[nodiscard]] const ITEM_ATRRIBUTE* wantedAttribute(const EquipDetail& candidate, const EquipDetail& trained,
                                                    int allowance, std::span<const checkAttr> wanted);

struct SwallowCandidate {
    const PropItemDisplay* item;  // the bag's own
    EquipVerdict verdict;
};
/// The pieces of the bag that can be trained, by slot. They are the bag's own.
[[nodiscard]] std::vector<const PropItemDisplay*> filterEquipByPack();
/// The unlocked pieces of the bag that fit the part: first those that offer something, and then by quality. One whose
/// detail hasn't come offers nothing.
[[nodiscard]] std::vector<SwallowCandidate> filterEquipByPart(int part, const EquipDetail& trained);
