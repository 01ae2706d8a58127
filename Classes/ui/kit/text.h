#pragma once

#include <concepts>
#include <string>
#include <type_traits>
#include <utility>

#include "Classes/net/records/server_text.h"
#include "Classes/settings/colours.h"
#include "kxtek/base/string_format.h"
#include "kxtek/ui/text/markup.h"

struct TextId;

/// What the player reads, on its way to a label, a warning, a question or a block of rich text. It knows which of its
/// pieces are markup: those from the text tables and from markup(). Whoever has a bare string says what it is: Text(s)
/// shows it as it stands, markup(s) reads its tags. What a player wrote is plain by its type, and so is what fills a
/// format or is added to a text:
///
///     warn(kHasLeftTheTeam(member.name));
///     warn(markup(reply->popString()));
class Text {
  public:
    Text() = default;
    explicit Text(std::string plain) : plain_(std::move(plain)), markup_(Markup::ofPlain(plain_)) {}
    Text(const char* plain) : Text(std::string(plain)) {}
    Text(const PlayerText& plain) : Text(std::string(plain)) {}
    Text(const TextId& id);
    Text(Markup markup) : Text(markup.source(), markup) {}
    Text(std::string plain, Markup markup) : plain_(std::move(plain)), markup_(std::move(markup)) {}

    [[nodiscard]] const std::string& str() const { return plain_; }  // for labels, which know no markup
    [[nodiscard]] const Markup& markup() const { return markup_; }   // for rich text
    [[nodiscard]] bool empty() const { return plain_.empty(); }

    friend Text operator+(const Text& a, const Text& b) {
        return {a.plain_ + b.plain_, Markup(a.markup_.source() + b.markup_.source())};
    }
    friend Text operator+(const Text& a, const std::derived_from<std::string> auto& plain) { return a + Text(plain); }

  private:
    std::string plain_;
    Markup markup_;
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
decltype(auto) plain(const Value& value) {
    if constexpr (std::is_same_v<Value, Text>)
        return value.str();
    else
        return value;
}
template <class Value>
decltype(auto) source(const Value& value) {
    if constexpr (std::is_same_v<Value, Text>)
        return value.markup().source();
    else
        return value;
}

}  // namespace text_detail

/// Markup of our own or of the server, its placeholders filled with numbers and texts: `markup("{0%d}/{1%d}", a, b)`.
template <class... Values>
[[nodiscard]] Text markup(const std::string& format, const Values&... values) {
    const auto fill = [&format](const auto&... fillings) {
        return Text(kxStringFormat(format, text_detail::plain(fillings)...),
                    Markup(kxStringFormat(format, text_detail::source(fillings)...)));
    };
    if constexpr (sizeof...(values) == 0)
        return {format, Markup(format)};
    else
        return fill(text_detail::filling(values)...);
}
/// A text of the server, straight from the packet.
[[nodiscard]] inline Text markup(const PacketText& ofServer) { return markup(ofServer.bytes()); }
/// What a player wrote has no markup.
template <std::derived_from<PlayerText> Written, class... Values>
Text markup(const Written&, const Values&...) = delete;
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
