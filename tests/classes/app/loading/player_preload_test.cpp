/*
 * Checks that the game reads other players' looks out of packets that are still waiting, and loads
 * their equipment before the scene needs it. The packets come over a loopback connection and stay
 * queued; the preload merges them by player id and leaves them in the queue.
 */
#include "Classes/app/loading/player_preload.h"

#include "kxtek/resource/resource_manager.h"
#include "tests/classes/net/linked_server.h"
#include "tests/classes/net/records/wire_text.h"
#include "tests/classes/units/units_test.h"

namespace {

class PlayerPreloadTest : public UnitsTest {
  protected:
    // The connection is static and would outlive the fixture, so it is closed before the peer and
    // the controller go.
    ~PlayerPreloadTest() override { SocketController::closeCurrentConnect(); }

    /// The game has received these, and nobody has taken them.
    void receive(const std::vector<std::pair<u16, WireText>>& packets) {
        SocketController::reConnect("127.0.0.1", peer.port(), 0);
        peer.accept();
        for (const auto& [code, body] : packets) peer.send(packetOf(code, 0, body.bytes));
        ASSERT_TRUE(comesTrue([&] { return SocketController::getPackByType(packets.back().first).size() > 0; }));
    }

    LoopbackPeer peer;
    SocketController controller;
};

// A slot may be one that nobody wears.
TEST_F(PlayerPreloadTest, LoadsWhatOtherPlayersWear) {
    const std::string item = " 1=0 2=0 2=";
    const std::string rest = " 2=0 2=0 ";
    // Player 7 comes twice and stays one entry with the later name and nation. The equipment list
    // fills slots 4 and 17, and slot 255 must not be written. Player 8 was never introduced and
    // gets no entry. The last two packets end right after a count of 200, so reading must stop at
    // their end.
    receive({{0x900E, "4=7 s=Ann 1=2 1=0 1=1"},
             {0x9011, "8=99 s=Robot 1=1 1=0 1=0"},
             {0x900E, "4=7 s=Anna 1=3 1=0 1=1"},
             {0x9008, "4=7 1=3 1=4" + item + "301" + rest + "1=17" + item + "9" + rest + "1=255" + item + "1" + rest +
                          "2=12 2=3 s s s 4"},
             {0x9008, "4=8 1=200"},
             {0x9008, "4=7 1=200"}});
    PlayerPreload preload;
    preload.loadPlayerRes();
    ASSERT_EQ(preload.getPlayers().size(), 2u);
    const TempPlayerInfo& ann = preload.getPlayers()[0];
    EXPECT_EQ(ann.name, "Anna");
    EXPECT_EQ(ann.nation, 3);
    EXPECT_EQ(ann.equipment[4], 301);
    EXPECT_EQ(ann.equipment[17], 9);
    EXPECT_EQ(preload.getPlayers()[1].unitId, 99u);
    EXPECT_TRUE(YQResourceManager::getInstance(true)->getResource("v2q/avatar/item_101301/output/item.xml.bin"));
    EXPECT_EQ(SocketController::getPackByType(0x900E).size(), 2u) << "the game scene gets them too";
}

}  // namespace
