/*
 * Cuts, trims and replaces text, and turns numbers into text and back, with no state kept between
 * calls. Decimal integers are read by readDigits in unsigned arithmetic, which the signed forms
 * cast afterwards. stringToDouble joins stringToLong for what stands before the point with
 * stringToPoint for what stands behind it. stringToProperties uses stringSplit twice, first for
 * the lines, then for key and value.
 */
#include "kxtek/base/strings.h"

#include <algorithm>
#include <cstdio>

namespace {

// The order counts: stringSplitBlank looks for these one after the other, and the first kind it
// finds decides the cut.
constexpr std::string_view kBlanks = " \t\n\r";

std::string_view trimmed(std::string_view text) {
    const std::size_t first = text.find_first_not_of(kBlanks);
    // Without this, a text of blanks alone would call substr with npos, which throws.
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of(kBlanks) - first + 1);
}

template <class Convert>
std::string converted(std::string_view text, Convert convert) {
    std::string copy(text);
    std::transform(copy.begin(), copy.end(), copy.begin(), convert);
    return copy;
}

/// An empty separator is never found.
std::size_t findSeparator(std::string_view text, std::string_view separator, std::size_t from) {
    return separator.empty() ? std::string_view::npos : text.find(separator, from);
}

/// Digits count from the last to the first; a "-" negates what stands behind it, wherever it is.
template <class Unsigned>
bool readDigits(std::string_view text, bool signs, Unsigned& out) {
    Unsigned value = 0;
    // The weight of the next digit; a "-" leaves it as it is, so "1-2" goes 2, -2, then 10 more,
    // which is 8. Value and place wrap as unsigned numbers, without undefined overflow.
    Unsigned place = 1;
    for (std::size_t i = text.size(); i-- > 0;) {
        if (text[i] >= '0' && text[i] <= '9') {
            value += static_cast<Unsigned>(text[i] - '0') * place;
            place *= 10;
        } else if (signs && text[i] == '-') {
            value = 0 - value;
        } else {
            return false;
        }
    }
    out = value;
    return true;
}

// The parameter type picks the overload with `out` among functions of the same name. A failed read
// leaves the 0 or sets it again, so its answer can be ignored.
template <class Number>
Number readOr0(bool (*read)(std::string_view, Number&), std::string_view text) {
    Number value = 0;
    read(text, value);
    return value;
}

int hexDigit(char c) {
    if (c >= '0' && c <= '9') return c - '0';
    if (c >= 'a' && c <= 'f') return c - 'a' + 10;
    if (c >= 'A' && c <= 'F') return c - 'A' + 10;
    return -1;
}

std::string printed(const char* format, double value) {
    char buffer[352];  // the longest double has 309 digits before its point
    // With "%f" the longest result is a sign, 309 digits, the point and six decimals, 317
    // characters, so the length that snprintf returns stays within the buffer.
    return {buffer, static_cast<std::size_t>(std::snprintf(buffer, sizeof buffer, format, value))};
}

}  // namespace

bool stringEquals(std::string_view a, std::string_view b) { return a == b; }
bool stringStartWith(std::string_view text, std::string_view prefix) { return text.starts_with(prefix); }
bool stringEndWith(std::string_view text, std::string_view ending) { return text.ends_with(ending); }

std::string subString(std::string_view text, int begin, int end) {
    const int size = static_cast<int>(text.size());
    begin = std::clamp(begin, 0, size);
    // Clamped against the new `begin`, so an `end` before it gives an empty text and no negative
    // length: 3 and 1 in "hello" become 3 and 3.
    end = std::clamp(end, begin, size);
    return std::string(text.substr(static_cast<std::size_t>(begin), static_cast<std::size_t>(end - begin)));
}
std::string subString(std::string_view text, int begin) { return subString(text, begin, 2147483647); }

std::string toUpperCase(std::string_view text) {
    return converted(text, [](char c) { return c >= 'a' && c <= 'z' ? static_cast<char>(c - 'a' + 'A') : c; });
}
std::string toLowerCase(std::string_view text) {
    return converted(text, [](char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c; });
}

std::string stringTrim(std::string_view text) { return std::string(trimmed(text)); }

std::string stringTrimNumber(std::string_view text) {
    std::string kept;
    for (const char c : text)
        if (c == '-' || c == '.' || (c >= '0' && c <= '9')) kept += c;
    return kept;
}

std::string stringReplace(std::string_view text, std::string_view from, std::string_view to, int limit) {
    std::string result;
    std::size_t position = 0;
    for (int count = 0; count < limit; ++count) {
        const std::size_t match = findSeparator(text, from, position);
        if (match == std::string_view::npos) break;
        result.append(text, position, match - position).append(to);
        // The search goes on behind the match and never sees inserted text: "aaa" with "aa" to "b"
        // gives "ba".
        position = match + from.size();
    }
    return result.append(text, position);
}

bool stringGetKeyValue(std::string_view text, std::string_view key, std::string& out) {
    const std::size_t found = text.find(key);
    if (found == std::string_view::npos) return false;
    out = text.substr(found + key.size());
    return true;
}

int stringGetKeyValue(std::string_view text, std::string_view key, std::string_view separator, std::string& out) {
    const std::size_t found = text.find(key);
    if (found == std::string_view::npos) return -1;
    const std::string_view behindKey = text.substr(found + key.size());
    // Only the first `key` is tried: for "a" and "=", the text "ab=1 a=2" gives -1, as "b" follows
    // the first "a".
    if (!behindKey.starts_with(separator)) return -1;
    const std::string_view value = behindKey.substr(separator.size());
    out = trimmed(value);
    // Counted before trimming: "a= 5" returns 2, where the blank is, though `out` is "5".
    return static_cast<int>(value.data() - text.data());
}

int stringSplit(std::vector<std::string>& out, std::string_view text, std::string_view separator, int limit) {
    int count = 0;
    for (std::size_t position = 0; position < text.size(); ++count) {
        // At the limit the search is left out, so the rest becomes the last piece: "a,b,c,d" with
        // limit 2 gives "a", "b" and "c,d".
        const std::size_t found = count == limit ? std::string_view::npos : findSeparator(text, separator, position);
        if (found == std::string_view::npos) {
            out.emplace_back(text.substr(position));
            return count + 1;
        }
        out.emplace_back(text.substr(position, found - position));
        position = found + separator.size();
    }
    return count;
}
std::vector<std::string> stringSplit(std::string_view text, std::string_view separator, int limit) {
    std::vector<std::string> pieces;
    stringSplit(pieces, text, separator, limit);
    return pieces;
}

std::vector<std::string> stringSplitBlank(std::string_view text, int limit) {
    std::vector<std::string> pieces;
    // Counts the piece about to be made, so the limit includes the rest: "a b c" with 2 gives "a"
    // and "b c".
    int count = 1;
    for (std::size_t position = 0; position < text.size(); ++count) {
        if (count >= limit) {
            pieces.emplace_back(trimmed(text.substr(position)));
            break;
        }
        std::size_t found = std::string_view::npos;
        // A later kind is looked for only when the earlier ones are gone from the rest: "a", tab,
        // "b c" is cut at the space first.
        for (std::size_t kind = 0; kind < kBlanks.size() && found == std::string_view::npos; ++kind)
            found = text.find(kBlanks[kind], position);
        pieces.emplace_back(text.substr(position, found - position));
        if (found == std::string_view::npos) break;
        position = found + 1;
    }
    return pieces;
}

int stringToProperties(std::map<std::string, std::string>& out, std::string_view text, std::string_view separator) {
    const std::vector<std::string> lines = stringSplit(text, "\n");
    for (const std::string& line : lines) {
        // A limit of 2 is enough to tell the lines apart: with "=", "k=a=b" yields three pieces
        // and "k=" one, so both are skipped, while "k=a=" yields two and stores "a".
        const std::vector<std::string> pieces = stringSplit(line, separator, 2);
        if (pieces.size() != 2) continue;
        const std::string key = stringTrim(pieces[0]);
        if (!key.empty()) out[key] = stringTrim(pieces[1]);
    }
    return static_cast<int>(lines.size());
}

std::string intToString(s32 value) { return std::to_string(value); }
std::string uintToString(u32 value) { return std::to_string(value); }
std::string intToHexString(u32 value) {
    char buffer[12];
    return {buffer, static_cast<std::size_t>(std::snprintf(buffer, sizeof buffer, "%x", value))};
}
std::string floatToString(double value) { return printed("%f", value); }
std::string floatToString2(double value) { return printed("%.2f", value); }

bool stringToLong(std::string_view text, s32& out) {
    u32 value;
    if (!readDigits(text, /*signs=*/true, value)) return false;
    // The cast keeps the 32 bits: "4294967295" becomes -1.
    out = static_cast<s32>(value);
    return true;
}
s32 stringToLong(std::string_view text) { return readOr0<s32>(stringToLong, text); }

bool stringToInt(std::string_view text, s32& out) { return stringToLong(text, out); }
s32 stringToInt(std::string_view text) {
    // Stays when the parse fails; the text "-1" gives the same answer.
    s32 value = -1;
    stringToLong(text, value);
    return value;
}
s32 stringToInt2(std::string_view text) {
    u32 value;
    return readDigits(text, /*signs=*/false, value) ? static_cast<s32>(value) : -1;
}

bool stringToU32(std::string_view text, u32& out) { return readDigits(text, /*signs=*/false, out); }
bool stringToU64(std::string_view text, u64& out) { return readDigits(text, /*signs=*/false, out); }

bool stringHexToU64(std::string_view text, u64& out) {
    u64 value = 0;
    for (const char c : text) {
        const int digit = hexDigit(c);
        if (digit < 0) return false;
        // "1F" goes 1, then 1 * 16 + 15 = 31. Beyond 16 digits the first ones fall out at the top.
        value = value * 16 + static_cast<u64>(digit);
    }
    out = value;
    return true;
}
u64 stringHexToU64(std::string_view text) { return readOr0<u64>(stringHexToU64, text); }
bool stringHexToU32(std::string_view text, u32& out) {
    u64 value;
    if (!stringHexToU64(text, value)) return false;
    out = static_cast<u32>(value);
    return true;
}
u32 stringHexToU32(std::string_view text) { return static_cast<u32>(stringHexToU64(text)); }

bool stringToPoint(std::string_view text, double& out) {
    double value = 0;
    double place = 0.1;
    for (const char c : text) {
        if (c >= '0' && c <= '9') {
            value += (c - '0') * place;
            place /= 10;
        } else if (c == '-') {
            // Digits run forward here, so this turns only what has been added so far: "5-" is
            // -0.5, but "-5" is 0.5.
            value = -value;
        } else {
            return false;
        }
    }
    out = value;
    return true;
}
double stringToPoint(std::string_view text) { return readOr0<double>(stringToPoint, text); }

bool stringToDouble(std::string_view text, double& out) {
    const std::size_t point = text.find('.');
    if (point == std::string_view::npos) {
        s32 whole = 0;
        const bool valid = stringToLong(text, whole);
        out = whole;
        return valid;
    }
    const std::string_view behind = text.substr(point + 1);
    s32 whole;
    double fraction;
    // "1." is refused, but ".5" passes, as the empty text before the point reads as 0. A second
    // point ends the fraction: "1.2.3" is 1.2.
    if (behind.empty() || !stringToLong(text.substr(0, point), whole) ||
        !stringToPoint(behind.substr(0, behind.find('.')), fraction))
        return false;
    // An s32 has no -0, so for "-0.5" the sign must come from the text. A negative number takes
    // its fraction away: "-1.5" is -1 - 0.5.
    const bool negative = whole < 0 || (whole == 0 && text.front() == '-');
    out = negative ? whole - fraction : whole + fraction;
    return true;
}
double stringToDouble(std::string_view text) { return readOr0<double>(stringToDouble, text); }
bool stringToFloat(std::string_view text, float& out) {
    // Starts from `out`, so a failure that leaves the double alone writes the old number back.
    double value = out;
    const bool valid = stringToDouble(text, value);
    out = static_cast<float>(value);
    return valid;
}
float stringToFloat(std::string_view text) { return static_cast<float>(stringToDouble(text)); }

bool stringToBool(std::string_view text, bool& out) {
    out = stringToBool(text);
    return true;
}
bool stringToBool(std::string_view text) { return text.starts_with('T') || text.starts_with('t'); }
