#pragma once

#include <string>

#include "kxtek/base/int_types.h"

// The files of resource packs. Names count from the writable storage, and from the files of the app package: a pack may
// ship with the app. Any thread.

inline constexpr char kResFolder[] = "res/";

/// In bytes; -1 when there is no such file.
[[nodiscard]] s64 sizeOnDisk(const std::string& name);
/// Whether the app package has the file in this size. In another size it is an older one.
[[nodiscard]] bool isPackaged(const std::string& name, s64 size);
/// Whether the file is in one of the two places. A larger one on the disk is deleted: it can't grow to this one.
bool isThere(const std::string& name, s64 size);
/// Writes the packaged file to its name on the disk.
bool copyOutOfPackage(const std::string& name);
