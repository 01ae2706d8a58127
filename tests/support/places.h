#pragma once

#include <string>

/// The app package that the build made from the sample folder.
[[nodiscard]] std::string packagePath();
/// The project's own folder, without a "/" at the end: kept pictures and fixtures lie below its tests folder.
[[nodiscard]] std::string sourceFolder();

/// An empty folder of its own, with a "/" at the end of its path; gone with the object.
class ScratchFolder {
  public:
    ScratchFolder();
    ~ScratchFolder();
    ScratchFolder(const ScratchFolder&) = delete;
    ScratchFolder& operator=(const ScratchFolder&) = delete;
    [[nodiscard]] const std::string& path() const { return path_; }

  private:
    std::string path_;
};
