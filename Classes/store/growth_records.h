#pragma once

#include <vector>

#include "Classes/net/records/items/equip_detail.h"
#include "Classes/net/records/server_text.h"
#include "kxtek/base/int_types.h"

// What the server tells about the growth of worn equipment. Members stand in the order of the wire, unless a comment
// says that they aren't part of every reply.

/// How far one part is strengthened.
struct sPartStrengthInfo {
    u8 part = 0;
    ServerText text;
    u8 level = 0;
    u32 attrValue = 0;
    u8 flag = 0;
    u32 exp = 0;
    u32 maxExp = 0;
    u32 extraValue = 0;  // this and the next come with a change only
    u32 power = 0;
};

struct sEquipAcupointAttr {
    u8 stage = 0;
    u8 attrType = 0;
    u32 value = 0;
    u8 isPercent = 0;
};

/// The body refining.
struct sEquipAcupoint {
    u8 stage = 0;
    u8 progress = 0;  // points lit, of 12
    std::vector<sEquipAcupointAttr> curAttrs;
    std::vector<sEquipAcupointAttr> nextAttrs;
};

/// The runes of one part.
struct sPartSetData {
    u8 part = 0;
    std::vector<sPartSetDetailData> holes;
    u32 extraValue = 0;  // this and the next come with a change only
    u32 power = 0;
};

/// One way to become stronger.
struct sGoStrengthData {
    u32 iconId = 0;
    ServerText name;
    u32 value = 0;
    u32 target = 0;
    u16 openLevel = 0;  // 0: open
    u16 functionTag = 0;
    u16 secondFunctionTag = 0;  // not 0: in place of the first
};

struct sGoStrength {
    u32 fightPower = 0;
    u32 recommendedFightPower = 0;
    std::vector<sGoStrengthData> ways;
};

/// For how long a fashion piece can be renewed.
struct sFashionReneweal {
    u8 days = 0;  // 0: for ever
    u32 cost = 0;
};
