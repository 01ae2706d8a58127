#pragma once

#include <string>

#include "kxtek/files/ini.h"

/// One section of "res://singleMap.ini". What is missing reads as 0.
class SingleSettings {
  public:
    explicit SingleSettings(std::string section);
    SingleSettings(const std::string& prefix, int number) : SingleSettings(prefix + std::to_string(number)) {}

    [[nodiscard]] float real(const char* key) const { return static_cast<float>(number(key)); }
    [[nodiscard]] int whole(const char* key) const;    // cut toward zero
    [[nodiscard]] u32 natural(const char* key) const;  // the same; 0 for a negative one
    [[nodiscard]] bool flag(const char* key) const { return number(key) == 1; }
    [[nodiscard]] std::string text(const std::string& key) const { return file_.GetString(section_, key); }

  private:
    [[nodiscard]] double number(const char* key) const;

    IniSimpleToolA file_;
    const std::string section_;
};
