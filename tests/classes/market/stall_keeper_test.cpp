/*
 * Feeds stall replies to the packet handler twice, first with the last byte missing and then
 * whole. The short one must neither open a window nor mark the stall as open; the whole one must
 * bring up a popup or the stall panel.
 */
#include "Classes/market/stall/stall_ui.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/ui/popup/yq_pop_up_show.h"
#include "tests/classes/world/world_test.h"

namespace {

using StallKeeperTest = WorldTest;

TEST_F(StallKeeperTest, RepliesThatAreCutShortAskAndOpenNothing) {
    constexpr u8 kMustBuy = 3;
    const struct {
        u16 code;
        const char* wire;
        u8 result = 0;
    } kReplies[] = {
        {0x1F01, "1=4 4=200 2=10", kMustBuy},  // the price of a stall
        {0x1F01, "s=Orchard 1=5 2=0 4=600"},   // the own one
        {0x1F03, "s=Orchard 1=5 2=0"},         // it is set up
        {0x1F1B, "s=Orchard 4=20 2=0"},        // another's
        {0x1F23, "s=Orchard 1=5 2=0 4=9"},     // the own one again
    };
    for (const auto& reply : kReplies) {
        const std::string whole = WireText(reply.wire).bytes;
        const auto hear = [&](std::size_t size) {
            KXSenderHandler::checkPackages(receivedPackage(reply.code, reply.result, whole.substr(0, size)).get());
            // Some replies ask through a popup and others open the panel, so either counts as a
            // reaction.
            return YQPopUpShow::getInstance() || StallUI::getInstance();
        };
        EXPECT_FALSE(hear(whole.size() - 1)) << std::hex << reply.code;
        EXPECT_FALSE(store().stallOpen) << std::hex << reply.code;
        EXPECT_TRUE(hear(whole.size())) << std::hex << reply.code;
        // Popup, panel and flag outlive the reply, so they are cleared, with one frame to close
        // in, before the next one is judged.
        store().stallOpen = false;
        YQPopUpShow::release();
        if (StallUI* const panel = StallUI::getInstance()) panel->setClosed();
        run(1);
    }
}

}  // namespace
