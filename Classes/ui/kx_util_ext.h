#pragma once

#include <string>

/// Small things that many panels need.
class KXUtilExt {
  public:
    [[nodiscard]] static KXUtilExt* getInstance() { return instance_; }

    /// A value of "config/FILE.ini". The default stands for a missing file, a missing key and an empty value.
    [[nodiscard]] virtual std::string getStringByConfig(const std::string& file, const std::string& section,
                                                        const std::string& key, const std::string& byDefault) = 0;

  protected:
    ~KXUtilExt() = default;
    inline static KXUtilExt* instance_ = nullptr;
};
