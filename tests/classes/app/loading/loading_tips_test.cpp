/*
 * Checks which tip the loading screen picks and how it goes on from one start to the next. A small
 * package made here gives each kind of map or level its own list of tip ids, and the number
 * reached in a list is kept in `loadingx.ini`. The tests set the player's place and level and
 * compare the tip with the text of that id.
 */
#include "Classes/app/loading/loading_tips.h"

#include "Classes/settings/text_parse.h"
#include "tests/classes/own_package.h"
#include "tests/classes/world/player_store.h"

namespace {

class LoadingTipsTest : public PlayerStore {
  protected:
    LoadingTipsTest() {
        const std::string texts = places.packaged("txt/loadingstring1.yq");
        openPackageWith(places, {{"txt/loadingstring1.yq", texts},
                                 {"config/showtip1.ini",
                                  "[level0]\nindex = 2,3,4\n[level1]\nindex =\n[level6]\nindex = 5\n"
                                  "[wushenta]\nindex = 6\n[linglong]\nindex = 7\n"
                                  "[shenmeng]\nindex = 8\n[cengjin]\nindex =\n"
                                  "[undercity]\nindex = 9\n"}});
        // The texts may have been read from another package, so they are dropped and read again
        // from this one.
        TextParse::release();
        static_cast<void>(LoadingTips::getShowStringTip());  // the first one of a run greets
        // The greeting may have moved a number on; without the file each list starts at its
        // beginning.
        FileControl::removeFile("loadingx.ini");
    }
    ~LoadingTipsTest() override { TextParse::release(); }

    static std::string tip(int id) { return TextParse::getString(36, id); }
};

TEST_F(LoadingTipsTest, EachKindShowsItsOwnInTurn) {
    const int kOrder[] = {2, 3, 4, 2};
    for (const int id : kOrder) EXPECT_EQ(LoadingTips::getShowStringTip(), tip(id));
    EXPECT_NE(places.read("loadingx.ini").find("index = 0"), std::string::npos) << "the next start goes on here";
}

// On ordinary maps the tens of the level choose the list, with 6 as the highest: 60 and 75 both
// use `level6`. Level 19 finds an empty list and falls back to tip 1. With `mapKind` 1 the dungeon
// decides, and 601 and 602 differ within kind 100. Kind 3 shows the level's tip, and so does
// `mapKind` 2, whatever the dungeon.
TEST_F(LoadingTipsTest, TheyGoByDungeonAndLevel) {
    const struct {
        u8 mapKind;
        u32 dungeonKind, dungeon;
        u16 level;
        int tip;
    } kCases[] = {
        {0, 0, 0, 75, 5},   {0, 0, 0, 60, 5},   {0, 0, 0, 19, 1}, {1, 100, 601, 75, 6}, {1, 100, 602, 75, 7},
        {1, 102, 0, 75, 6}, {1, 103, 0, 75, 8}, {1, 3, 0, 75, 5}, {1, 4, 0, 75, 9},     {2, 100, 601, 75, 5},
    };
    for (const auto& c : kCases) {
        player.mapKind = c.mapKind;
        player.mapSubKind = c.dungeonKind;
        player.mapInstance = c.dungeon;
        player.level = c.level;
        EXPECT_EQ(LoadingTips::getShowStringTip(), tip(c.tip)) << int{c.mapKind} << ' ' << c.dungeonKind;
    }
}

// The kept number comes from a file and may be anything. For a list of three, 7 and -9 are out of
// range, and the largest `int` can't even be counted up by one without overflow; each of them
// gives 0.
TEST_F(LoadingTipsTest, AKeptNumberBeyondTheListBeginsAnew) {
    for (const char* const kept : {"7", "-9", "2147483647"}) {
        places.write("loadingx.ini", std::string("[level0]\nindex = ") + kept + "\n");
        EXPECT_EQ(LoadingTips::loadAndSaveShowTip("level0", 3), 0) << kept;
    }
}

}  // namespace
