#pragma once

#include <concepts>
#include <string>
#include <string_view>
#include <type_traits>

#include "kxtek/base/int_types.h"

/// One value that kxStringFormat shows: a number, or a text that must live until the call returns.
class FormatArgument {
  public:
    FormatArgument() = default;
    FormatArgument(const char* text) : text_(text ? text : "") {}
    FormatArgument(std::string_view text) : text_(text) {}
    FormatArgument(double value) : kind_(Kind::Real), real_(value) {}
    template <std::integral T>
    FormatArgument(T value)
        : kind_(std::is_signed_v<T> ? Kind::Signed : Kind::Unsigned),
          bytes_(sizeof(T)),
          integer_(static_cast<u64>(value)) {}
    template <class T>
    requires std::is_enum_v<T> FormatArgument(T value)
        : FormatArgument(static_cast<std::underlying_type_t<T>>(value)) {}

  private:
    friend class PlaceholderFormat;
    enum class Kind : u8 { Text, Signed, Unsigned, Real };

    Kind kind_ = Kind::Text;
    u8 bytes_ = 0;  // width of the integer
    union {
        u64 integer_ = 0;
        double real_;
    };
    std::string_view text_;
    std::string_view conversion_;  // of the first placeholder that shows it
};

std::string fillPlaceholders(std::string_view format, FormatArgument* arguments, std::size_t count);

/// Fills indexed placeholders: "{1%d}/{0%02d}" with 3 and 7 gives "7/03". What stands behind the "%" is a
/// printf conversion (d i u x X o c s f e g with flags, width and precision). Formats come from text tables,
/// so nothing in them is trusted: a conversion that doesn't suit its value shows the value plainly. An index
/// without a value shows nothing, and so does every index behind the first one that the format leaves out.
/// Braces that hold no placeholder stay as they are.
template <class... Values>
[[nodiscard]] std::string kxStringFormat(std::string_view format, const Values&... values) {
    FormatArgument arguments[] = {FormatArgument(values)..., FormatArgument()};
    return fillPlaceholders(format, arguments, sizeof...(values));
}
