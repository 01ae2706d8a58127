/*
 * Fills placeholders such as {0%d} in a text with arguments, each formatted by the printf
 * conversion behind the percent sign. fill goes through the text twice: the first pass gives the
 * arguments their conversions, the second copies the text and puts the values in. append picks a
 * conversion that suits the argument's kind, so that an integer isn't printed as a real number or
 * the reverse. Common conversions are done with to_chars and appendPadded, and the others go
 * through snprintf.
 */
#include "kxtek/base/string_format.h"

#include <algorithm>
#include <charconv>
#include <cstdio>

#include "kxtek/base/strings.h"

namespace {

/// A printf conversion taken apart: "-8.3lld" has the options "-8.3" and the letter d.
struct Conversion {
    std::string_view options;
    bool leftAligned = false;
    bool zeroPadded = false;
    bool isCommon = false;  // without the flags that texts hardly use
    std::size_t width = 0;
    std::size_t precision = std::string_view::npos;
    char letter = 0;  // 0: not a conversion that we know
};

// A text table could ask for gigabytes of blanks.
constexpr std::size_t kMostDigits = 3;

// Moves the position behind the digits; no digit gives 0. Very long numbers wrap around, so the
// caller checks how many digits there were and not the value.
constexpr std::size_t takeNumber(std::string_view text, std::size_t& position) {
    std::size_t value = 0;
    for (; position < text.size() && text[position] >= '0' && text[position] <= '9'; ++position)
        value = value * 10 + static_cast<std::size_t>(text[position] - '0');
    return value;
}

// An early return leaves the letter at 0, and append then falls back to a plain form. For example,
// "08.3lld" has the flag 0, width 8, precision 3 and letter d.
constexpr Conversion takeApart(std::string_view text) {
    Conversion result;
    // A 0 in front is a flag, so the width starts with the first other digit. The min covers a
    // text of nothing but flags.
    std::size_t position = std::min(text.find_first_not_of("-+ #0"), text.size());
    const std::string_view flags = text.substr(0, position);
    result.leftAligned = flags.find('-') != std::string_view::npos;
    result.zeroPadded = !result.leftAligned && flags.find('0') != std::string_view::npos;
    result.isCommon = flags.find_first_of("+ #") == std::string_view::npos;
    const std::size_t widthStart = position;
    result.width = takeNumber(text, position);
    if (position - widthStart > kMostDigits) return result;
    if (position < text.size() && text[position] == '.') {
        const std::size_t precisionStart = ++position;
        result.precision = takeNumber(text, position);
        if (position - precisionStart > kMostDigits) return result;
    }
    result.options = text.substr(0, position);
    std::string_view rest = text.substr(position);
    // The longest first, or "ll" would leave an l behind.
    for (const std::string_view length : {"ll", "l", "h"})
        if (rest.starts_with(length)) {
            rest.remove_prefix(length.size());
            break;
        }
    constexpr std::string_view kLetters = "diuxXocsfeg";
    if (rest.size() == 1 && kLetters.find(rest[0]) != std::string_view::npos) result.letter = rest[0];
    return result;
}

// The width counts bytes, not characters.
void appendPadded(std::string& out, const Conversion& conversion, std::string_view text) {
    const std::size_t missing = conversion.width > text.size() ? conversion.width - text.size() : 0;
    if (conversion.zeroPadded) {
        // Zeros go between sign and digits: -42 in width 5 becomes -0042.
        const std::size_t sign = text.starts_with('-') ? 1 : 0;
        out.append(text.substr(0, sign)).append(missing, '0').append(text.substr(sign));
        return;
    }
    if (!conversion.leftAligned) out.append(missing, ' ');
    out += text;
    if (conversion.leftAligned) out.append(missing, ' ');
}

constexpr std::size_t kLongestNumber = 1400;  // a precision of 999 and the longest double

/// For what to_chars can't do.
template <class Value>
void appendPrinted(std::string& out, const Conversion& conversion, const char* length, Value value) {
    // The length is the caller's, matching the C++ type of the value, and not the one written in
    // the text.
    const std::string format = '%' + std::string(conversion.options) + length + conversion.letter;
    char buffer[kLongestNumber];
    // snprintf returns the full length, which equals what the buffer holds as long as nothing is
    // cut; kMostDigits and kLongestNumber see to that.
    out.append(buffer, static_cast<std::size_t>(std::snprintf(buffer, sizeof buffer, format.c_str(), value)));
}

template <class Number>
void appendInteger(std::string& out, const Conversion& conversion, Number value, int base) {
    // For integers a precision means a least number of digits, which to_chars doesn't know.
    if (!conversion.isCommon || conversion.precision != std::string_view::npos)
        return appendPrinted(out, conversion, "ll", value);
    // The longest case is 64 bits in octal, with 22 digits.
    char digits[24];
    char* const end = std::to_chars(digits, digits + sizeof digits, value, base).ptr;
    if (conversion.letter == 'X')
        std::transform(digits, end, digits, [](char c) { return c >= 'a' ? static_cast<char>(c - 'a' + 'A') : c; });
    appendPadded(out, conversion, {digits, static_cast<std::size_t>(end - digits)});
}

void appendReal(std::string& out, const Conversion& conversion, double value) {
    if (!conversion.isCommon || conversion.letter != 'f') return appendPrinted(out, conversion, "", value);
    char digits[kLongestNumber];
    // 6 is printf's default.
    const int precision = conversion.precision == std::string_view::npos ? 6 : static_cast<int>(conversion.precision);
    const char* const end =
        std::to_chars(digits, digits + sizeof digits, value, std::chars_format::fixed, precision).ptr;
    appendPadded(out, conversion, {digits, static_cast<std::size_t>(end - digits)});
}

constexpr Conversion kPlainInteger = takeApart("d");
constexpr Conversion kPlainReal = takeApart("f");

}  // namespace

// Serves one call of fill, as the first pass writes to the caller's arguments and may lower
// count_. The conversions stored there are views into the format text.
class PlaceholderFormat {
  public:
    PlaceholderFormat(std::string_view format, FormatArgument* arguments, std::size_t count)
        : format_(format), arguments_(arguments), count_(count) {}

    std::string fill() {
        // The first placeholder of a number decides how its value looks everywhere.
        forEachPlaceholder([this](std::size_t, std::size_t, s32 number, std::string_view conversion) {
            if (!has(number)) return;
            FormatArgument& argument = arguments_[number];
            // A null pointer marks an argument without a conversion. Testing for empty wouldn't
            // do, as {0%%} gives an empty conversion that isn't null.
            if (!argument.conversion_.data()) argument.conversion_ = conversion;
        });
        // Arguments count up to the first one that the text doesn't use. With three arguments and
        // the placeholders {0%d} and {2%d}, argument 1 has no conversion, so count_ becomes 1 and
        // {2%d} is replaced by nothing.
        std::size_t shown = 0;
        while (shown < count_ && arguments_[shown].conversion_.data()) ++shown;
        count_ = shown;

        std::string result;
        result.reserve(format_.size() + 16 * count_);
        std::size_t copied = 0;
        forEachPlaceholder([&](std::size_t begin, std::size_t end, s32 number, std::string_view) {
            result.append(format_, copied, begin - copied);
            copied = end;
            // A number without an argument still loses its placeholder, since the copying goes on
            // behind it.
            if (has(number)) append(result, arguments_[number]);
        });
        return result.append(format_, copied);
    }

  private:
    [[nodiscard]] bool has(s32 number) const { return number >= 0 && static_cast<std::size_t>(number) < count_; }

    // Visits the well-formed placeholders from left to right, with begin at the opening brace and
    // end behind the closing one. The others aren't visited, so fill copies them as they stand.
    template <class Visit>
    void forEachPlaceholder(Visit visit) const {
        for (std::size_t end = 0;;) {
            const std::size_t begin = format_.find('{', end);
            if (begin == std::string_view::npos) return;
            end = format_.find('}', begin);
            if (end == std::string_view::npos) return;
            const std::string_view body = format_.substr(begin + 1, end - begin - 1);
            ++end;
            // Number and conversion are the two pieces that stringSplit would give.
            const std::size_t percent = body.find('%');
            if (percent == std::string_view::npos || percent + 1 == body.size()) continue;
            std::string_view conversion = body.substr(percent + 1);
            const std::size_t second = conversion.find('%');
            if (second != std::string_view::npos) {
                // {0%d%} still has two pieces and counts as {0%d}; {0%d%s} has three and is left
                // alone.
                if (second + 1 != conversion.size()) continue;
                conversion.remove_suffix(1);
            }
            s32 number;
            if (stringToInt(body.substr(0, percent), number)) visit(begin, end, number, conversion);
        }
    }

    // An unfit or unknown letter drops the whole conversion, width included: 2.5 with "5d" gives
    // 2.500000.
    static void append(std::string& out, const FormatArgument& argument) {
        using Kind = FormatArgument::Kind;
        const Conversion conversion = takeApart(argument.conversion_);
        const char letter = conversion.letter;
        if (argument.kind_ == Kind::Text) {
            if (letter == 's')
                appendPadded(out, conversion, argument.text_.substr(0, conversion.precision));
            else
                out += argument.text_;
        } else if (argument.kind_ == Kind::Real) {
            const bool suits = letter == 'f' || letter == 'e' || letter == 'g';
            appendReal(out, suits ? conversion : kPlainReal, argument.real_);
        } else if (letter == 'u' || letter == 'x' || letter == 'X' || letter == 'o') {
            // printf shows the bits of an int here, not those of a wider type.
            const u64 bits = argument.bytes_ > 4 ? argument.integer_ : static_cast<u32>(argument.integer_);
            // An int of -1 shows as ffffffff with x.
            appendInteger(out, conversion, bits, letter == 'u' ? 10 : letter == 'o' ? 8 : 16);
        } else if (letter == 'c') {
            const char character = static_cast<char>(argument.integer_);
            appendPadded(out, conversion, {&character, 1});
        } else {
            const Conversion& shown = letter == 'd' || letter == 'i' ? conversion : kPlainInteger;
            if (argument.kind_ == Kind::Signed)
                appendInteger(out, shown, static_cast<s64>(argument.integer_), 10);
            else
                appendInteger(out, shown, argument.integer_, 10);
        }
    }

    std::string_view format_;
    FormatArgument* arguments_;
    std::size_t count_;
};

std::string fillPlaceholders(std::string_view format, FormatArgument* arguments, std::size_t count) {
    return PlaceholderFormat(format, arguments, count).fill();
}
