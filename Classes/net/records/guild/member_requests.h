#pragma once

#include "Classes/net/records/guild/legion_requests.h"

// Who belongs to the guild, and who leads it.

using LQuitRequest = LegionRequest<0x380C>;
using LMembersRequest = LegionRequest<0x380A, u16 /*page*/, u8 /*its size*/>;
using LPromotionRequest = LegionRequest<0x380E, u32 /*role*/, u8 /*position*/>;
using LTransferRequest = LegionRequest<0x3812, u32 /*role*/>;
using LKickOutRequest = LegionRequest<0x3816, u32 /*role*/>;
using LMembersKickProtectRequest = LegionRequest<0x38B6, u32 /*role*/, u32 /*his kickProtectValue*/>;
using LCheckRequest = LegionRequest<0x381F>;
using LJoinApproveRequest = LegionRequest<0x3821, u32 /*role*/, u8 /*1: approved*/>;
using LJoinAllApproveRequest = LegionRequest<0x3868>;
using LJoinAllRefuseRequest = LegionRequest<0x386A>;
