#pragma once

#include <memory>
#include <string>
#include <string_view>

class XMLNode;

/// Words with tags between them, as the server, the tables and the scripts write them:
/// `50 <f color=fff1d955 size=24>gold</f><br/>`. AttributedString::createFromXML tells what elements mean.
///
/// A string becomes markup only where somebody says so; what another player wrote never does.
class Markup {
  public:
    Markup() = default;
    explicit Markup(std::string source) : source_(std::move(source)) {}
    /// Markup that shows a text as it stands, whatever characters and line breaks it has.
    [[nodiscard]] static Markup ofPlain(std::string_view text);
    /// The same for a piece that goes between tags of ours or into an attribute. Line breaks are blanks there.
    [[nodiscard]] static std::string escaped(std::string_view text);

    [[nodiscard]] const std::string& source() const { return source_; }
    [[nodiscard]] bool empty() const { return source_.empty(); }

    /// All of its words, in an element without a name. People write it, so mistakes cost at most a look: an open tag
    /// ends with the element around it, a stray end tag counts for nothing, and a "<" that begins no tag is a
    /// character. Below 500 levels further tags count for nothing.
    [[nodiscard]] std::unique_ptr<XMLNode> read() const;

  private:
    std::string source_;
};
