/*
 * Checks the numbers that three lookups give for the same name, since each of them knows only its
 * own set of names.
 */
#include "kxtek/graphics/codes.h"

#include <gtest/gtest.h>

namespace {

TEST(Codes, NamesOfTransformsAndAnchors) {
    // An unknown name gives 0, 0 and 4. The lower case "mirror" counts as unknown, so case
    // matters.
    const struct {
        const char* name;
        int trans, anchor, uiAnchor;
    } kCases[] = {{"NONE", 0, 0, 4},  {"MIRROR", 4, 0, 4}, {"MR_270", 7, 0, 4},       {"mirror", 0, 0, 4},
                  {"C_C", 0, 4, 4},   {"R_B", 0, 8, 4},    {"TOP_LEFT", 0, 0, 0},     {"", 0, 0, 4},
                  {"R_270", 3, 0, 4}, {"L_B", 0, 6, 4},    {"BOTTOM_RIGHT", 0, 0, 8}, {"CENTER", 0, 0, 4}};
    for (const auto& c : kCases) {
        EXPECT_EQ(stringToTrans(c.name), c.trans) << c.name;
        EXPECT_EQ(stringToAnchor(c.name), c.anchor) << c.name;
        EXPECT_EQ(stringToUiAnchor(c.name), c.uiAnchor) << c.name;
    }
}

}  // namespace
