#pragma once

#include <map>
#include <string>

#include "kxtek/files/zip_archive.h"
#include "tests/kxtek/files/file_places.h"

/// From now on the app package has these files, by name, and nothing else. It lies in the test's places.
inline void openPackageWith(const FilePlaces& /*places*/, const std::map<std::string, std::string>& files) {
    ZipArchive package;
    ASSERT_TRUE(package.openZipArchive("package.zip", false, nullptr));
    for (const auto& [name, content] : files) {
        FileControl::saveDataToFile("file", content.data(), static_cast<u32>(content.size()), false);
        ASSERT_TRUE(package.addFileToZipArchive("file", ("assets/" + name).c_str()));
    }
    ASSERT_TRUE(package.closeZipArchive());
    ASSERT_TRUE(engine::AppPackage::open(FileControl::fullWritePathFromRelative("package.zip", true)));
}
