/*
 * Makes each guild request a type of its own from a message code and the types of its fields, so
 * that an alias is often enough. LegionRequest keeps the values in a tuple, write puts them into
 * the package, and send hands the request to KXSenderHandler. The structs derive from it to offer
 * default values or to build the fields from a record. The template arguments are the wire layout,
 * so their order and types must stay those of the message.
 */
#pragma once

#include <string>
#include <tuple>

#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/message.h"
#include "Classes/net/records/guild/legion_records.h"
#include "Classes/net/records/wire_fields.h"

/// A request of the guild: its code, and its fields as they go on the wire. `LJoinRequest(legionId).send();`
template <u16 Code, class... Fields>
class LegionRequest : public Request {
  public:
    // The reply's code is the one after the request's: 0x3806 gives 0x3807.
    static constexpr u16 kReply = Code + 1;

    // The values are taken by copy and moved into the tuple, so a std::string lives as long as the
    // request and the caller's own may go.
    explicit LegionRequest(Fields... values) : Request(Code), fields(std::move(values)...) {}
    void write(NetDataPackage* package) override {
        // Unpacks the tuple into a single writeFields call in the order of the template arguments.
        // A request without fields makes that call with the package alone.
        std::apply([&](const Fields&... values) { writeFields(package, values...); }, fields);
    }
    void send() { KXSenderHandler::sendMessage(this); }

    std::tuple<Fields...> fields;
};

// ---- Founding, finding and joining ----

using LPreCreateRequest = LegionRequest<0x38FE>;
// Copies the name and payKind out of the element, which needn't outlive the constructor.
struct LCreateRequest : LegionRequest<0x3800, std::string, u8> {
    explicit LCreateRequest(const LCreateRQElement& guild) : LegionRequest(guild.name, guild.payKind) {}
};
// The default page and page size are the highest values of their types, not a first page, so a
// caller who wants a certain page has to give both.
struct LTableRequest : LegionRequest<0x3802, u16, u8, u8, u8> {
    explicit LTableRequest(u16 page = 0xFFFF, u8 pageSize = 0xFF, u8 sortOrder = 0, u8 nation = 0)
        : LegionRequest(page, pageSize, sortOrder, nation) {}
};
// Takes the same highest values as LTableRequest for page and size, but the text goes on the wire
// before them.
struct LSearchTableRequest : LegionRequest<0x3872, std::string, u16, u8> {
    explicit LSearchTableRequest(std::string text = "", u16 page = 0xFFFF, u8 pageSize = 0xFF)
        : LegionRequest(std::move(text), page, pageSize) {}
};
// The guild is the second of the two numbers and the first is fixed at 0: LLookRequest(7) writes
// 0, then 7.
struct LLookRequest : LegionRequest<0x3826, u64, u64> {
    explicit LLookRequest(u64 legionId) : LegionRequest(0, legionId) {}
};
using LJoinRequest = LegionRequest<0x3806, u64 /*guild*/>;
using LCancelJoinRequest = LegionRequest<0x3874, u64 /*guild*/>;
using LInviteJoinRequest = LegionRequest<0x381D, std::string /*the role's name*/>;
// The answer runs against the bool: accepting goes out as 0 and refusing as 1. Both ids are sent
// back as the invitation brought them, so it must have been read first.
struct LInviteJoinCallBackRequest : LegionRequest<0x384C, u64, u32, u32> {
    LInviteJoinCallBackRequest(const _NotifyInviteStu& invite, bool accept)
        : LegionRequest(invite.legionId, invite.inviteId, accept ? 0 : 1) {}
};

// ---- The own guild ----

using GetLegionsRequest = LegionRequest<0x38FC>;
using LGetInfoRequest = LegionRequest<0x3824>;
using LDisbandRequest = LegionRequest<0x3808, u64 /*NPC*/, u64 /*guild*/>;
using LModifyAnnounRequest = LegionRequest<0x3814, std::string>;
using LDeclarRequest = LegionRequest<0x38FA, u64 /*NPC*/>;
using LModifyDeclarRequest = LegionRequest<0x38F8, u64 /*NPC*/, std::string>;

// ---- Growth ----

using LPreAddContributeRequest = LegionRequest<0x382A>;
using LAddContributeRequest = LegionRequest<0x3846, u8>;
using LLegionUpLevelRequest = LegionRequest<0x3828>;
using LLookSkillRequest = LegionRequest<0x3852>;
using LResearchSKillRequest = LegionRequest<0x384E, u32 /*skill*/>;
using LStudySKillRequest = LegionRequest<0x3866, u32 /*skill*/>;
using LLookDemesneRequest = LegionRequest<0x382C>;
using LUpdateDemesneRequest = LegionRequest<0x382E, u32 /*building*/>;
using LMissionListRequest = LegionRequest<0x2733>;

// ---- Those that the protocol has given no code ----

using LDemotionRequest = LegionRequest<0, u32 /*role*/>;
using LResignRequest = LegionRequest<0>;
using LPreLegionUpLevelRequest = LegionRequest<0>;
using LMissionRequest = LegionRequest<0>;
using LPublishMissionRequest = LegionRequest<0, u32 /*mission*/>;
