/*
 * Checks that guild replies consume their wire text to the last byte, including replies whose
 * length depends on a value read earlier, and that ranks run on from page to page.
 */
#include <gtest/gtest.h>

#include "Classes/net/records/guild/legion_responses.h"
#include "tests/classes/net/records/wire_text.h"
#include "tests/support/received_package.h"

namespace {

/// Whether the reply takes exactly these bytes.
template <class Reply>
bool readsWhole(u8 result, const WireText& body) {
    const auto package = receivedPackage(Reply::kCode, result, body.bytes);
    // A reply that can be built from a bool is told whether the result code was 0; if constexpr
    // keeps the other branch from being compiled for it.
    if constexpr (std::is_constructible_v<Reply, bool>)
        Reply(result == 0).read(package.get());
    else
        Reply().read(package.get());
    // Reading too much shows as a failure, reading too little as bytes left over.
    return !package->failed() && package->bytesLeft() == 0;
}

TEST(LegionRecords, RepliesThatDepartFromTheRuleTakeTheirOwnBytes) {
    EXPECT_TRUE(readsWhole<LTableResponse>(0, "2 2 1=0 1"));
    EXPECT_TRUE(readsWhole<LSearchTableResponse>(0, "2 2 1=2 2x( 8 s s s 2 2 1 4 1 )"));
    for (const u8 result : {0, 1}) EXPECT_TRUE(readsWhole<LPromotionResponse>(result, "s"));
    EXPECT_TRUE(readsWhole<LCheckResponse>(0, "2=2 2x( 4 s s 2 4 4 1 4 )"));
    EXPECT_TRUE(readsWhole<LMissionResponse>(0, "2=1 4 s 2 1"));
}

// A zero id ends the reply at once. Behind the name, the value 0 calls for one byte more than 1 or
// 3 does.
TEST(LegionRecords, OnlyALeaderIsToldWhatHeMayPublish) {
    EXPECT_TRUE(readsWhole<GetLegionsResponse>(0, "8=0"));
    EXPECT_TRUE(readsWhole<GetLegionsResponse>(0, "8 s 1=1 2"));
    EXPECT_TRUE(readsWhole<GetLegionsResponse>(0, "8 s 1=0 2 1"));
    EXPECT_TRUE(readsWhole<LGetLegionUpdateResponse>(0, "8 s 1=3 2 1"));
    EXPECT_TRUE(readsWhole<LGetLegionUpdateResponse>(0, "8 s 1=0 2 1 1"));
}

TEST(LegionRecords, RanksCountOverAllPages) {
    sLegionVitalityRank rank;
    rank.read(receivedPackage(0x387A, 0, WireText("s 4 4 2 2=4 1=3 3x( 8 s s s 4 1 )").bytes).get());
    ASSERT_EQ(rank.rows.size(), 3u);
    // Fits five rows a page: on page 4 the third row has index 3 * 5 + 2 = 17, so place 18.
    EXPECT_EQ(rank.rows[2].rankIndex + 1, 18);
}

}  // namespace
