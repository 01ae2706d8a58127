#pragma once

#include <string>

#include "kxtek/base/string_format.h"

/// Sheets of units, and the sprites in them, have numbers of six digits for names.
[[nodiscard]] inline std::string sheetName(u32 number) { return kxStringFormat("{0%06u}", number); }
