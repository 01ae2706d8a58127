#pragma once

#include <array>
#include <string>
#include <vector>

#include "Classes/net/message.h"
#include "Classes/net/records/guild/legion_records.h"
#include "Classes/net/records/server_text.h"
#include "Classes/net/records/tasks/task_list_notify_mission.h"
#include "Classes/net/records/wire_fields.h"

/// A reply of the guild: its body when the request was granted, else the reason why not.
template <u16 Code>
class LegionResponse : public Response {
  public:
    static constexpr u16 kCode = Code;

    explicit LegionResponse(bool granted) : Response(Code), ok(granted) {}
    void read(NetDataPackage* package) override {
        if (ok)
            readBody(package);
        else
            readField(package, errorText);
    }
    [[nodiscard]] const std::string& GetErrorMsg() const { return errorText; }

    const bool ok;
    ServerText errorText;

  private:
    virtual void readBody(NetDataPackage*) {}
};

/// One whose body is a single value or record.
template <u16 Code, class Body>
struct LegionResponseOf : LegionResponse<Code> {
    using LegionResponse<Code>::LegionResponse;
    void readBody(NetDataPackage* package) override { readField(package, body); }

    Body body{};
};

/// One that has a text whatever its outcome.
template <u16 Code>
struct LegionTextResponse : LegionResponse<Code> {
    using LegionResponse<Code>::LegionResponse;
    void readBody(NetDataPackage* package) override { readField(package, this->errorText); }
    [[nodiscard]] const std::string& GetMsg() const { return this->errorText; }
};

/// The reply in a packet, in the pool.
template <class Reply>
[[nodiscard]] Reply& readLegionReply(NetDataPackage* package) {
    Reply* const reply = engine::autoreleased(new Reply(package->getResult() == 0));
    reply->read(package);
    return *reply;
}

// ---- Bodies ----

struct LegionListPage {
    void read(NetDataPackage* package);

    u16 pageCount = 0;
    u16 page = 0;
    std::vector<TE> guilds;
};

struct LegionMembersPage {
    /// What the player who asked may do.
    enum Right { kApprove = 1, kInvite, kKick, kAppoint, kTransfer };
    void read(NetDataPackage* package);

    u16 pageCount = 0;
    u16 page = 0;
    u16 memberTotal = 0;
    u16 onlineCount = 0;
    std::array<u8, 7> rights{};
    std::vector<ME> members;
};

struct LegionApplicants {
    void read(NetDataPackage* package);

    std::vector<ME> applicants;
};

struct LegionContribution {
    void read(NetDataPackage* package) { readFields(package, counts, figures); }

    std::array<u16, 2> counts{};
    std::array<u32, 6> figures{};
};

struct LegionSkillLists {
    void read(NetDataPackage* package);

    std::array<u32, 4> figures{};
    std::vector<_ResSkillInfo> research;
    std::vector<_StuSkillInfo> study;
};

struct LegionManorList {
    void read(NetDataPackage* package);

    std::array<u32, 3> figures{};
    std::vector<_DemesneInfoStu> buildings;
};

template <class Mission>
struct LegionMissionList {
    void read(NetDataPackage* package) { readList<u16>(package, missions); }

    std::vector<Mission> missions;
};

struct LegionChange {
    void read(NetDataPackage* package) { readFields(package, kind, value); }

    u8 kind = 0;
    u32 value = 0;
};

/// Where the player stands in his guild.
struct LegionMembership {
    static constexpr u8 kLeader = 0;
    static constexpr u8 kOutside = 0xFF;

    u64 legionId = 0;
    PlayerName legionName;
    u8 position = kOutside;
    u8 rights = kOutside;       // masks of LegionRankRight
    u8 rewardPublishCount = 0;  // only the leader is told
};

// ---- Founding, finding and joining ----

using LPreCreateResponse = LegionResponseOf<0x38FF, std::array<u32, 3> /*the two prices, and what he has*/>;
using LCreateResponse = LegionResponse<0x3801>;

struct LTableResponse : LegionResponseOf<0x3803, LegionListPage> {
    using LegionResponseOf::LegionResponseOf;
    void readBody(NetDataPackage* package) override { readFields(package, body, nation); }

    u8 nation = 0;  // the filter in effect
};

using LSearchTableResponse = LegionResponseOf<0x3873, LegionListPage>;

using LLookResponse = LegionResponse<0x3827>;
using LJoinResponse = LegionResponseOf<0x3807, u8 /*0: he waits for approval*/>;
using LCancelJoinResponse = LegionResponse<0x3875>;
using LInviteJoinResponse = LegionResponse<0x381E>;
using LNotifyInviteResponse = LegionResponseOf<0x38F7, _NotifyInviteStu>;
using LInviteJoinCallBackResponse = LegionResponse<0x384D>;

// ---- The own guild. The first three are read only when their result is 0. ----

struct GetLegionsResponse : Response, LegionMembership {
    static constexpr u16 kCode = 0x38FD;
    GetLegionsResponse() : Response(kCode) {}
    void read(NetDataPackage* package) override;
};

struct LGetLegionUpdateResponse : Response, LegionMembership {
    static constexpr u16 kCode = 0x38F6;
    LGetLegionUpdateResponse() : Response(kCode) {}
    void read(NetDataPackage* package) override;

    u8 kind = 0;  // 0: he has joined; 1 to 3: he is out
};

struct LDeclarResponse : Response {
    static constexpr u16 kCode = 0x38FB;
    LDeclarResponse() : Response(kCode) {}
    void read(NetDataPackage* package) override;

    PlayerWords text;
    bool editable = false;
};

using LLegionUpdateResponse = LegionResponseOf<0xD060, LegionChange>;
using LGetInfoResponse = LegionResponseOf<0x3825, sLegionInfo>;
using LQuitResponse = LegionResponse<0x380D>;
using LDisbandResponse = LegionResponse<0x3809>;
using LModifyAnnounResponse = LegionResponseOf<0x3815, PlayerWords /*as it was stored*/>;
using LModifyDeclarResponse = LegionResponseOf<0x38F9, PlayerWords /*as it was stored*/>;

// ---- Members and applicants ----

using LMembersResponse = LegionResponseOf<0x380B, LegionMembersPage>;
using LPromotionResponse = LegionTextResponse<0x380F>;
using LDemotionResponse = LegionResponse<0x3811>;
using LTransferResponse = LegionResponse<0x3813>;
using LKickOutResponse = LegionResponse<0x3817>;
using LResignResponse = LegionResponse<0x384B>;
using LCheckResponse = LegionResponseOf<0x3820, LegionApplicants>;
using LJoinApproveResponse = LegionResponseOf<0x3822, u8 /*whether to say so*/>;
using LJoinAllApproveResponse = LegionTextResponse<0x3869>;
using LJoinAllRefuseResponse = LegionTextResponse<0x386B>;

// ---- Growth ----

using LPreAddContributeResponse = LegionResponseOf<0x382B, LegionContribution>;
using LAddContributeResponse = LegionResponseOf<0x3847, LegionContribution>;
using LPreLegionUpLevelResponse = LegionResponseOf<0x3877, sLegionUpLevelInfo>;
using LLegionUpLevelResponse = LegionResponseOf<0x3829, sLegionUpLevelInfo>;
using LLookSKillResponse = LegionResponseOf<0x3853, LegionSkillLists>;
using LResearchSKillResponse = LegionResponse<0x384F>;
using LStudySKillResponse = LegionResponse<0x3867>;
using LLookDemesneResponse = LegionResponseOf<0x382D, LegionManorList>;
using LUpdateDemesneResponse = LegionResponseOf<0x382F, u8 /*reward missions that he may publish*/>;
using LMissionListResponse = LegionResponseOf<0x2734, LegionMissionList<engine::Ref<TaskListNotifyMission>>>;

// ---- Those that the protocol has given no code ----

using LMissionResponse = LegionResponseOf<0, LegionMissionList<_LMissionInfo>>;
using LPublishMissionResponse = LegionResponse<0>;
