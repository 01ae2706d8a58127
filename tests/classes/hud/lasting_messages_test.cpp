// Each map has a new HUD. Whatever a message has told of more than one map, it shows like the last one did.
#include <set>

#include "Classes/store/map_kinds.h"
#include "engine/base/clock.h"
#include "engine/nodes/progress_timer.h"
#include "kxtek/ui/node.h"
#include "tests/classes/hud/hud_test.h"
#include "tests/support/stopped_clock.h"

namespace {

class LastingMessagesTest : public HudTest {
  protected:
    LastingMessagesTest() { engine::clock::stopAt(1'000'000); }
    ~LastingMessagesTest() override { engine::clock::followSystem(); }

    void enterNextMap() {
        controller.changeScene(GAMESTATE_GAME);
        frames(1);
        for (int i = 0; i < 100 && !SocketController::canGetPackege; ++i) frames(1);
        run(1);
    }

    /// Names, texts and gauges of all that can be seen.
    static std::multiset<std::string> shown(const engine::Node& node) {
        std::multiset<std::string> all;
        if (!node.isVisible()) return all;
        if (const auto* const widget = dynamic_cast<const KXNode*>(&node)) all.insert(widget->getNodeName());
        if (const auto* const label = dynamic_cast<const engine::Label*>(&node)) all.insert(label->getString());
        if (const auto* const digits = dynamic_cast<const engine::DigitLabel*>(&node)) all.insert(digits->getString());
        if (const auto* const gauge = dynamic_cast<const engine::ProgressTimer*>(&node))
            all.insert(std::to_string(gauge->getPercentage()));
        node.eachChild([&](const engine::Node* child) { all.merge(shown(*child)); });
        return all;
    }
};

TEST_F(LastingMessagesTest, AreShownOnTheNextMapToo) {
    const struct {
        const char* what;
        u16 code;
        const char* wire;  // the words of a WireText
    } kMessages[] = {
        {"an escort goes on", 0x6A10, "1=0 1=1 1=0 1=1"},
        {"the HP potion cools down", 0x2A07, "2=1 4=300"},
        {"the MP potion cools down", 0x2A07, "2=2 4=600"},
        {"the slot machine calls", 0x2D1A, "1=1"},
        {"an invitation waits", 0xD0A3, "4=8 s=Join? 4=30"},
        {"letters wait", 0x4A04, "2=3"},
        {"an offer ends today", 0x4C63, "1=1"},
        {"an award comes with a level", 0x5329, "1=1 2=12 4=1 4 1 s"},
        {"revenge burns", 0x9118, "2=4 4=1 4=2 4=3 4 4"},
        {"guilds fight", 0x3881, "s=Lotus 4=10 s=Heron 4=20 s=Carp 4=30"},
    };
    store().mapKind = map_kind::kGuildBattle;
    enterNextMap();
    for (const auto& message : kMessages) {
        const auto before = shown(hud());
        hear(message.code, message.wire);
        run(1);
        const auto told = shown(hud());
        EXPECT_NE(told, before) << message.what;
        enterNextMap();
        EXPECT_EQ(shown(hud()), told) << message.what;
    }
}

TEST_F(LastingMessagesTest, AnInvitationTimesOutOnlyOnce) {
    const FrameClock clock;
    hear(0xD0A3, "4=8 s=Join? 4=5");
    run(3);
    enterNextMap();
    run(3);
    EXPECT_EQ(store().teamInvites.size(), 0u);
    enterNextMap();
    EXPECT_EQ(store().teamInvites.size(), 0u);
}

}  // namespace
