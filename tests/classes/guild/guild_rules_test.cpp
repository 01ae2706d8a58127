#include <gtest/gtest.h>

#include <optional>

#include "Classes/guild/guild_widgets.h"
#include "Classes/guild/legion_notify_center.h"
#include "Classes/guild/members/legion_authority.h"
#include "Classes/guild/window/kx_legion_list.h"
#include "VarskMobileCom/Ui/ui_edit/canvas.h"

namespace {

struct GuildNewsHearer final : ILegionUIHandler {
    void onUIHandler(_LegionUIType, int) override {
        ++heard;
        if (then) then();
    }
    int heard = 0;
    std::function<void()> then;
};

TEST(LegionNotifyCenter, OneWhoLeavesDuringTheRoundIsNotTold) {
    LegionNotifyCenter center;
    GuildNewsHearer first, second, third;
    const LegionSubscription firstPlace(&center, &first);
    std::optional<LegionSubscription> secondPlace(std::in_place, &center, &second);
    const LegionSubscription thirdPlace(&center, &third);
    first.then = [&] { secondPlace.reset(); };
    center.Notify(kLegionLeft);
    EXPECT_EQ(std::tuple(first.heard, second.heard, third.heard), std::tuple(1, 0, 1));
}

TEST(GuildList, ATapOnAHeadChangesTheOrder) {
    const struct {
        int column;
        u8 before, whenLooking, inWindow;
    } kCases[] = {{0, 1, 7, 7},   {0, 7, 8, 8},  {0, 8, 7, 7}, {0, 10, 7, 8}, {1, 7, 10, 10},
                  {1, 9, 10, 10}, {1, 10, 9, 9}, {2, 9, 5, 5}, {2, 5, 6, 6},  {2, 6, 5, 5}};
    for (const auto& c : kCases) {
        EXPECT_EQ(GuildList::orderAfterTap(c.column, c.before), c.whenLooking) << c.column << " " << int{c.before};
        EXPECT_EQ(KXLegionList::orderAfterTap(c.column, c.before), c.inWindow) << c.column << " " << int{c.before};
    }
}

TEST(GuildList, AMoreButtonLeadsWhereItsLayoutSays) {
    const auto button = engine::Ref<KXUICanvasExt>::adopt(new KXUICanvasExt);
    const std::tuple<int, int, int> kCases[] = {{1, 3, 2}, {1, 1, 1}, {2, 3, 4}, {0, 3, 3}};
    for (const auto& [userTag, page, wanted] : kCases) {
        button->setUEUserTag(userTag);
        EXPECT_EQ(pageBehind(button.get(), page), wanted) << userTag << " " << page;
    }
}

TEST(LegionAuthority, EmptyPiecesCountButNotALastOne) {
    using Pieces = std::vector<std::string>;
    const std::pair<const char*, Pieces> kCases[] = {
        {"a,b", {"a", "b"}}, {"a,,b", {"a", "", "b"}}, {"a,", {"a"}}, {"", {""}}};
    for (const auto& [text, pieces] : kCases) EXPECT_EQ(LegionAuthority::split(text, ","), pieces) << text;
}

}  // namespace
