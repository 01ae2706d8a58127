#pragma once

#include <string>
#include <vector>

#include "kxtek/base/int_types.h"

/// The register of resource packs: "res" comes with the game, "res10" to "res80" are for higher levels.
class ResourceData {
  public:
    /// Null until the packs are known.
    [[nodiscard]] static ResourceData* getInstnce() { return instance_; }
    /// Also true for a pack that the register doesn't know.
    [[nodiscard]] virtual bool isFinishDownLoad(const std::string& name) const = 0;
    /// In bytes.
    [[nodiscard]] virtual s64 needDownloadFileSize(const std::vector<std::string>& names) const = 0;

  protected:
    ~ResourceData() = default;
    inline static ResourceData* instance_ = nullptr;
};
