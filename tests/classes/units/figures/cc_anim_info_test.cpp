/*
 * Writes a small animation file, reads it back as modules, frames and acts, and checks that a file
 * cut off in any of the three parts gives null.
 */
#include "Classes/units/figures/cc_anim_info.h"

#include "tests/classes/units/units_test.h"

namespace {

struct CCAnimInfoTest : UnitsTest {
    CCAnimInfo* read(std::size_t size = std::string::npos) {
        // The size is passed along because the data starts with zeros, at which a plain C string
        // would end.
        const std::string bytes(reinterpret_cast<const char*>(kFile), sizeof kFile);
        places_.write("info.bin", bytes.substr(0, size));
        return CCAnimInfo::animInfoWithFile("save://info.bin");
    }
    static constexpr s16 kFile[] = {0, 0, 2, 1, 2, 30, 40, 5, 6, 7, 8,                    // two modules
                                    0, 0, 2, 1, 0, -4, -5, 4, 2, 1, 3, 3, 9, 0, 1, 1, 7,  // two frames
                                    0, 0, 1, 3, 0, 1,  0};                                // an act
};

TEST_F(CCAnimInfoTest, ReadsModulesFramesAndActs) {
    const CCAnimInfo* const info = read();
    ASSERT_TRUE(info);
    EXPECT_EQ(info->modules, (std::vector<engine::Rect>{{1, 2, 30, 40}, {5, 6, 7, 8}}));
    ASSERT_EQ(info->frames.size(), 2u);
    EXPECT_EQ(info->frames[0][0].y, -5);
    // Transforms are translated while reading: 4 in the file becomes 5, 7 becomes 4, and 9, which
    // has no counterpart, becomes 0.
    EXPECT_EQ(info->frames[0][0].transform, 5);
    EXPECT_EQ(info->frames[1][0].transform, 0) << "9 is none";
    EXPECT_EQ(info->frames[1][1].transform, 4);
    EXPECT_EQ(info->acts, (std::vector<CCAnimInfo::Act>{{0, 1, 0}}));
}

// The whole file has 35 values, or 70 bytes. The modules fill the first 22 and the frames end at
// 56, so 21 cuts the modules, 40 the frames and 69 the very last value.
TEST_F(CCAnimInfoTest, AFileThatEndsTooEarlyIsNone) {
    for (const std::size_t size : {std::size_t{0}, std::size_t{21}, std::size_t{40}, sizeof kFile - 1})
        EXPECT_EQ(read(size), nullptr) << size;
    EXPECT_EQ(CCAnimInfo::animInfoWithFile("save://none.bin"), nullptr);
}

}  // namespace
