#include "tests/support/places.h"

#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <stdexcept>

std::string packagePath() { return PELK_PACKAGE; }

std::string sourceFolder() { return PELK_SOURCE_DIR; }

ScratchFolder::ScratchFolder() {
    // In memory where the system has such a place: some tests write thousands of files.
    const std::filesystem::path memory = "/dev/shm";
    const bool inMemory = access(memory.c_str(), W_OK) == 0;
    std::string pattern = ((inMemory ? memory : std::filesystem::temp_directory_path()) / "pelk-test-XXXXXX").string();
    if (!mkdtemp(pattern.data())) throw std::runtime_error("no scratch folder");
    path_ = pattern + "/";
}

ScratchFolder::~ScratchFolder() {
    std::error_code ignored;
    std::filesystem::remove_all(path_, ignored);
}
