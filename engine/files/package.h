#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace engine {

using Bytes = std::vector<std::uint8_t>;

/// The app package: one zip that holds its files under "assets/". Names are relative to that folder,
/// with "/" between their parts; a doubled slash counts as one. Reads come from any thread.
class AppPackage {
  public:
    /// Replaces the package of the process and builds the index of its names. False, and no package, when
    /// the file is no readable zip.
    static bool open(const std::string& path);
    static void close();

    /// Where the package file lies; empty without a package. Zip readers open it by this path.
    [[nodiscard]] static std::string path();

    [[nodiscard]] static bool contains(const std::string& name);
    /// In bytes, from the index; 0 also when there is no such file.
    [[nodiscard]] static std::uint64_t size(const std::string& name);
    /// The whole file, or nothing when it is missing or damaged (one log line tells which).
    [[nodiscard]] static std::optional<Bytes> read(const std::string& name);
};

/// The app's own writable folder with a "/" at its end, created on first use. Set it before that use; at
/// start it is the folder "pelk" in the user's data folder.
[[nodiscard]] std::string writableFolder();
void setWritableFolder(const std::string& folder);

/// How this layer reads a file that was asked for by name: pictures, fonts, plists, scripts. At start it
/// reads from the app package; the layer above sets its own rule here.
using FileReader = std::function<std::optional<Bytes>(const std::string& name)>;
void setFileReader(FileReader reader);
[[nodiscard]] std::optional<Bytes> readFile(const std::string& name);

}  // namespace engine
