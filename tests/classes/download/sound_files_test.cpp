/*
 * Checks that processSoundFile copies the files named in the package's sound list out of a loaded
 * pack onto the disk.
 */
#include "Classes/download/sound_files.h"

#include "kxtek/files/load_data.h"
#include "tests/classes/own_package.h"

namespace {

TEST(SoundFiles, ComeOutOfThePacksWhereTheyAreNew) {
    const FilePlaces places;
    places.write("base.patch", FilePlaces::packaged("res/base.patch"));
    ASSERT_TRUE(loadFileSystem("base.patch"));
    const std::string sound = "config/greeting.txt";  // any file of a pack will do
    const LoadedFile content("patch://" + sound);
    ASSERT_TRUE(content);
    const auto copyWith = [&](const std::string& line) {
        openPackageWith(places, {{"sound/soundlist.txt", line + "\n"}});
        processSoundFile();
    };
    // A list line is digest:size:path:extension. The word in front is no real digest, and the copy
    // is made nonetheless.
    const std::string line = "digest:" + std::to_string(content.size()) + ":";
    // Neither a path that climbs out of the folder nor a line without its extension may write
    // anything.
    copyWith(line + "..\\" + sound + ":.mp3");
    copyWith(line + sound);
    EXPECT_EQ(places.read(sound), "");
    // Backslashes in the list count as folder separators.
    copyWith(line + "config\\greeting.txt:.mp3");
    EXPECT_EQ(places.read(sound), std::string(content.data(), content.size()));
    places.write(sound, "an old one");
    copyWith(line + sound + ":.mp3");
    EXPECT_EQ(places.read(sound).size(), content.size());
}

}  // namespace
