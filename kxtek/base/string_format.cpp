#include "kxtek/base/string_format.h"

#include <charconv>
#include <cstdio>

#include "kxtek/base/strings.h"

namespace {

/// A printf conversion taken apart: "-08.3lld" has the options "-08.3" and the letter d.
struct Conversion {
    std::string_view options;
    bool leftAligned = false;
    std::size_t width = 0;
    std::size_t precision = std::string_view::npos;
    char letter = 0;  // 0: not a conversion that we know
};

// A text table could ask for gigabytes of blanks.
constexpr std::size_t kMostDigits = 3;

std::size_t takeNumber(std::string_view text, std::size_t& position) {
    std::size_t value = 0;
    for (; position < text.size() && text[position] >= '0' && text[position] <= '9'; ++position)
        value = value * 10 + static_cast<std::size_t>(text[position] - '0');
    return value;
}

Conversion takeApart(std::string_view text) {
    Conversion result;
    std::size_t position = std::min(text.find_first_not_of("-+ #0"), text.size());
    result.leftAligned = text.substr(0, position).find('-') != std::string_view::npos;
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
    for (const std::string_view length : {"ll", "l", "h"})
        if (rest.starts_with(length)) {
            rest.remove_prefix(length.size());
            break;
        }
    constexpr std::string_view kLetters = "diuxXocsfeg";
    if (rest.size() == 1 && kLetters.find(rest[0]) != std::string_view::npos) result.letter = rest[0];
    return result;
}

template <class Number>
void appendPlain(std::string& out, Number value) {
    char digits[24];
    out.append(digits, std::to_chars(digits, digits + sizeof digits, value).ptr);
}

template <class Value>
void appendPrinted(std::string& out, const Conversion& conversion, const char* length, Value value) {
    const std::string format = '%' + std::string(conversion.options) + length + conversion.letter;
    char buffer[1400];  // a width or precision of 999 and the longest double
    out.append(buffer, static_cast<std::size_t>(std::snprintf(buffer, sizeof buffer, format.c_str(), value)));
}

void appendPadded(std::string& out, const Conversion& conversion, std::string_view text) {
    text = text.substr(0, conversion.precision);
    const std::size_t blanks = conversion.width > text.size() ? conversion.width - text.size() : 0;
    if (!conversion.leftAligned) out.append(blanks, ' ');
    out += text;
    if (conversion.leftAligned) out.append(blanks, ' ');
}

}  // namespace

class PlaceholderFormat {
  public:
    PlaceholderFormat(std::string_view format, FormatArgument* arguments, std::size_t count)
        : format_(format), arguments_(arguments), count_(count) {}

    std::string fill() {
        // The first placeholder of a number decides how its value looks everywhere.
        forEachPlaceholder([this](std::size_t, std::size_t, s32 number, std::string_view conversion) {
            if (!has(number)) return;
            FormatArgument& argument = arguments_[number];
            if (!argument.conversion_.data()) argument.conversion_ = conversion;
        });
        std::size_t shown = 0;
        while (shown < count_ && arguments_[shown].conversion_.data()) ++shown;
        count_ = shown;

        std::string result;
        result.reserve(format_.size() + 16 * count_);
        std::size_t copied = 0;
        forEachPlaceholder([&](std::size_t begin, std::size_t end, s32 number, std::string_view) {
            result.append(format_, copied, begin - copied);
            copied = end;
            if (has(number)) append(result, arguments_[number]);
        });
        return result.append(format_, copied);
    }

  private:
    [[nodiscard]] bool has(s32 number) const { return number >= 0 && static_cast<std::size_t>(number) < count_; }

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
                if (second + 1 != conversion.size()) continue;
                conversion.remove_suffix(1);
            }
            s32 number;
            if (stringToInt(body.substr(0, percent), number)) visit(begin, end, number, conversion);
        }
    }

    static void append(std::string& out, const FormatArgument& argument) {
        const Conversion conversion = takeApart(argument.conversion_);
        switch (argument.kind_) {
            case FormatArgument::Kind::Text:
                if (conversion.letter == 's')
                    appendPadded(out, conversion, argument.text_);
                else
                    out += argument.text_;
                break;
            case FormatArgument::Kind::Real:
                if (conversion.letter == 'f' || conversion.letter == 'e' || conversion.letter == 'g')
                    appendPrinted(out, conversion, "", argument.real_);
                else
                    out += floatToString(argument.real_);
                break;
            default:
                appendInteger(out, conversion, argument);
        }
    }

    static void appendInteger(std::string& out, const Conversion& conversion, const FormatArgument& argument) {
        const bool plain = conversion.options.empty();
        // printf shows the bits of an int under "%u" and "%x", not those of a wider type.
        const u64 bits = argument.bytes_ > 4 ? argument.integer_ : static_cast<u32>(argument.integer_);
        const char character = static_cast<char>(bits);
        switch (conversion.letter) {
            case 'c':
                return appendPadded(out, conversion, {&character, 1});
            case 'u':
                if (plain) return appendPlain(out, bits);
                [[fallthrough]];
            case 'x':
            case 'X':
            case 'o':
                return appendPrinted(out, conversion, "ll", bits);
            case 'd':
            case 'i':
                if (!plain) return appendPrinted(out, conversion, "ll", argument.integer_);
                break;
            default:
                break;
        }
        if (argument.kind_ == FormatArgument::Kind::Signed)
            appendPlain(out, static_cast<s64>(argument.integer_));
        else
            appendPlain(out, argument.integer_);
    }

    std::string_view format_;
    FormatArgument* arguments_;
    std::size_t count_;
};

std::string fillPlaceholders(std::string_view format, FormatArgument* arguments, std::size_t count) {
    return PlaceholderFormat(format, arguments, count).fill();
}
