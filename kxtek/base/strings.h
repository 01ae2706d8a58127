#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "kxtek/base/int_types.h"

// Texts are UTF-8; lengths and positions count bytes. The parse rules are those of every data file, odd
// ones included: think before you replace them by a library call.

[[nodiscard]] bool stringEquals(std::string_view a, std::string_view b);
[[nodiscard]] bool stringEndWith(std::string_view text, std::string_view ending);
[[nodiscard]] std::string toLowerCase(std::string_view text);  // A to Z only
/// Without spaces, tabs and line ends at both ends.
[[nodiscard]] std::string stringTrim(std::string_view text);
/// Keeps digits, "-" and "." wherever they stand.
[[nodiscard]] std::string stringTrimNumber(std::string_view text);
[[nodiscard]] std::string stringReplace(std::string_view text, std::string_view from, std::string_view to,
                                        int limit = 65535);

/// An empty text has no pieces, and a separator at the very end adds no empty one. After `limit` pieces the
/// rest comes as one more.
[[nodiscard]] std::vector<std::string> stringSplit(std::string_view text, std::string_view separator,
                                                   int limit = 2147483647);
/// Appends the pieces; returns how many.
int stringSplit(std::vector<std::string>& out, std::string_view text, std::string_view separator, int limit);

[[nodiscard]] std::string intToString(s32 value);
[[nodiscard]] std::string uintToString(u32 value);
[[nodiscard]] std::string floatToString(double value);   // six decimals
[[nodiscard]] std::string floatToString2(double value);  // two decimals

// Text to numbers. The forms with `out` leave it unchanged when they answer false. The empty text is 0, no
// blanks and no "+" are allowed, and what is too large wraps.
bool stringToLong(std::string_view text, s32& out);
[[nodiscard]] s32 stringToLong(std::string_view text);  // 0 when it is no number
bool stringToInt(std::string_view text, s32& out);
[[nodiscard]] s32 stringToInt(std::string_view text);   // -1 when it is no number
[[nodiscard]] s32 stringToInt2(std::string_view text);  // digits only; else -1
bool stringToU32(std::string_view text, u32& out);      // digits only
bool stringToU64(std::string_view text, u64& out);      // digits only
bool stringHexToU64(std::string_view text, u64& out);   // without "0x"
[[nodiscard]] u64 stringHexToU64(std::string_view text);
bool stringHexToU32(std::string_view text, u32& out);  // the low half
[[nodiscard]] u32 stringHexToU32(std::string_view text);
/// Digits after a decimal point: "25" is 0.25.
bool stringToPoint(std::string_view text, double& out);
[[nodiscard]] double stringToPoint(std::string_view text);
/// A number without a "." that is malformed sets `out` to 0.
bool stringToDouble(std::string_view text, double& out);
[[nodiscard]] double stringToDouble(std::string_view text);
bool stringToFloat(std::string_view text, float& out);
[[nodiscard]] float stringToFloat(std::string_view text);
/// True for whatever starts with "T" or "t". The first form always answers true.
bool stringToBool(std::string_view text, bool& out);
[[nodiscard]] bool stringToBool(std::string_view text);

// Only kept: nothing in the game calls these.
[[nodiscard]] bool stringStartWith(std::string_view text, std::string_view prefix);
/// From `begin` up to, not including, `end`. What lies outside the text is left away.
[[nodiscard]] std::string subString(std::string_view text, int begin, int end);
[[nodiscard]] std::string subString(std::string_view text, int begin);
[[nodiscard]] std::string toUpperCase(std::string_view text);  // a to z only
/// Everything after the first `key`. False, and `out` unchanged, when the key doesn't occur.
bool stringGetKeyValue(std::string_view text, std::string_view key, std::string& out);
/// The trimmed rest after the first `key` when `separator` follows it directly. Returns where that rest
/// starts, else -1 with `out` unchanged.
int stringGetKeyValue(std::string_view text, std::string_view key, std::string_view separator, std::string& out);
/// At most `limit` pieces. A space anywhere ahead cuts before a nearer tab does, and so on to line feed and
/// carriage return.
[[nodiscard]] std::vector<std::string> stringSplitBlank(std::string_view text, int limit);
/// Lines of key, separator and value, both trimmed; a line with a second separator doesn't count. Returns the
/// number of lines.
int stringToProperties(std::map<std::string, std::string>& out, std::string_view text, std::string_view separator);
[[nodiscard]] std::string intToHexString(u32 value);  // lower case, no prefix
