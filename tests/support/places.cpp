#include "tests/support/places.h"

#include <cstdlib>
#include <filesystem>
#include <stdexcept>

std::string packagePath() { return PELK_PACKAGE; }

std::string sourceFolder() { return PELK_SOURCE_DIR; }

ScratchFolder::ScratchFolder() {
    std::string pattern = (std::filesystem::temp_directory_path() / "pelk-test-XXXXXX").string();
    if (!mkdtemp(pattern.data())) throw std::runtime_error("no scratch folder");
    path_ = pattern + "/";
}

ScratchFolder::~ScratchFolder() {
    std::error_code ignored;
    std::filesystem::remove_all(path_, ignored);
}
