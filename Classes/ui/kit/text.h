#pragma once

#include <string>
#include <string_view>
#include <type_traits>

#include "Classes/settings/colours.h"
#include "kxtek/base/string_format.h"

struct TextId;

/// What the player reads, on its way to a label, a warning, a question or a block of rich text. It knows which of its
/// pieces are markup: those from the text tables and from markup(). Any other string shows as it stands, so a name or a
/// sentence of another player can be put anywhere:
///
///     warn(kHasLeftTheTeam(member.name));
class Text {
  public:
    Text() = default;
    Text(std::string plain);
    Text(const char* plain) : Text(std::string(plain)) {}
    Text(const TextId& id);
    Text(std::string plain, std::string markup) : plain_(std::move(plain)), markup_(std::move(markup)) {}

    [[nodiscard]] const std::string& str() const { return plain_; }  // for labels, which know no markup
    operator const std::string&() const { return plain_; }
    [[nodiscard]] const std::string& markup() const { return markup_; }  // for whatever parses it
    [[nodiscard]] bool empty() const { return plain_.empty(); }

    friend Text operator+(const Text& a, const Text& b) { return {a.plain_ + b.plain_, a.markup_ + b.markup_}; }

  private:
    std::string plain_;
    std::string markup_;
};

namespace text_detail {

template <class Value>
auto filling(const Value& value) {
    if constexpr (std::is_arithmetic_v<Value> || std::is_enum_v<Value>)
        return value;
    else
        return Text(value);
}
template <class Value>
decltype(auto) form(const Value& value, const std::string& (Text::*which)() const) {
    if constexpr (std::is_same_v<Value, Text>)
        return (value.*which)();
    else
        return value;
}

}  // namespace text_detail

/// Markup of our own or of the server, its placeholders filled with numbers and texts: `markup("{0%d}/{1%d}", a, b)`.
template <class... Values>
[[nodiscard]] Text markup(const std::string& format, const Values&... values) {
    const auto fill = [&format](const auto&... fillings) {
        return Text(kxStringFormat(format, text_detail::form(fillings, &Text::str)...),
                    kxStringFormat(format, text_detail::form(fillings, &Text::markup)...));
    };
    if constexpr (sizeof...(values) == 0)
        return {format, format};
    else
        return fill(text_detail::filling(values)...);
}
/// In a colour, 0xRRGGBB, wherever markup counts.
[[nodiscard]] Text coloured(const Text& text, int rgb);

/// A text of the numbered tables: `constexpr TextId kBagIsFull{6, 81};`, then `warn(kBagIsFull)` or `kPrice(total)`.
struct TextId {
    int table;
    int id;

    [[nodiscard]] std::string str() const;
    template <class... Values>
    [[nodiscard]] Text operator()(const Values&... values) const {
        return markup(str(), values...);
    }
};
