/*
 * Empties the pool of random names by drawing from it, and checks that an empty name comes back
 * once the pool has run dry or has no files to draw on.
 */
#include "Classes/settings/random_name_config.h"

#include <memory>

#include "tests/kxtek/files/file_places.h"

namespace {

using RandomNames = FileTest;

TEST_F(RandomNames, GiveEachPossibleNameOnceAndThenNone) {
    // That is 80: as many draws that fill a set of 80 prove that no name came twice.
    constexpr std::size_t kPossible = 8 * (5 + 5);
    const std::unique_ptr<RandomNameConfig> config(RandomNameConfig::getInstance());
    std::set<std::string> names;
    for (std::size_t i = 0; i < kPossible; ++i) names.insert(config->getRandomName());
    EXPECT_EQ(names.size(), kPossible);
    EXPECT_TRUE(names.contains("Frostwolf") && names.contains("Copperbloom"));
    EXPECT_EQ(config->getRandomName(), "");
}

TEST_F(RandomNames, AreNoneWithoutAllThreeFiles) {
    engine::AppPackage::close();
    const std::unique_ptr<RandomNameConfig> config(RandomNameConfig::getInstance());
    EXPECT_EQ(config->getRandomName(), "");
}

}  // namespace
