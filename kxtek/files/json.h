#pragma once

#include <json/forwards.h>

#include <string>

/// A text that breaks off gives what was built so far, often null: ask for members with a default.
[[nodiscard]] Json::Value parserJsonToValue(const std::string& text);

// Only kept: nothing in the game calls this.
/// Parses a file, named by any scheme of loadData, into `value`. False when it can't be read or parsed.
bool parserJsonValue(Json::Value& value, const std::string& path);
