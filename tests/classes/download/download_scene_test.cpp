/*
 * Checks the texts that the download shows: a number put into a translated format, and the speed.
 */
#include "Classes/download/download_scene.h"

#include <gtest/gtest.h>

#include "Classes/download/download_bar.h"

namespace {

// The first integer place is filled and loses its width; other places and doubled percent signs
// stay as they are.
TEST(DownloadScene, PutsANumberIntoAnyText) {
    const struct {
        const char* text;
        const char* shown;
    } kCases[] = {
        {"free %d MB", "free 2442 MB"},
        {"free %lld MB", "free 2442 MB"},
        {"%5u%%", "2442%%"},
        {"100%% of %i", "100%% of 2442"},
        {"%s and %n", "%s and %n"},
        {"%d and %d", "2442 and %d"},
        {"50%", "50%"},
        {"", ""},
    };
    for (const auto& c : kCases) EXPECT_EQ(DownloadScene::withNumber(c.text, 2442), c.shown);
}

TEST(DownloadBar, TellsSpeeds) {
    EXPECT_EQ(DownloadBar::speedText(0), "0K/S");
    // 1048575 / 1024 is 1023.999, rounded to 1024.
    EXPECT_EQ(DownloadBar::speedText(1'048'575), "1024K/S");
    EXPECT_EQ(DownloadBar::speedText(1'048'576), "1.00M/S");
}

}  // namespace
