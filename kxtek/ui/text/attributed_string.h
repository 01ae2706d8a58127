#pragma once

#include <string>
#include <vector>

#include "kxtek/base/string_convert.h"
#include "kxtek/ui/text/text_attribute.h"

class XMLNode;

/// A text in which every character has an attribute. Neighbours with the same one share it, so long texts cost little.
/// Indices count characters; what lies outside the text is left alone.
class AttributedString {
  public:
    AttributedString() = default;
    explicit AttributedString(char32_t character) { append(character); }
    explicit AttributedString(const KXString& text) { append(text); }
    AttributedString(const KXString& text, const TextAttribute& attribute) { append(text, attribute); }

    /// Builds the text of a markup document: any elements, with the attributes "color" (eight hexadecimal digits, alpha
    /// first), "size", "face", "img", "spr" and "link"; "br" ends a line and "p" is a space. Of an element's own text
    /// only what stands before its first child counts.
    [[nodiscard]] static AttributedString createFromXML(const XMLNode& root, int fontSize);

    void append(const AttributedString& other);
    /// Plain text continues in the attribute of the last character; into an empty string it comes pale and small.
    void append(const KXString& text);
    void append(char32_t character) { append(KXString(1, character)); }
    void append(const KXString& text, const TextAttribute& attribute);
    void deleteString(int start, int count);

    /// Lays the attribute over those that are there, as TextAttribute::combine does.
    void addAttribute(const TextAttribute& attribute, bool replaceLink);
    void addAttribute(const TextAttribute& attribute, int start, int count, bool replaceLink);

    [[nodiscard]] int length() const { return static_cast<int>(text_.size()); }
    [[nodiscard]] const KXString& toWString() const { return text_; }
    [[nodiscard]] std::string toString() const { return StringConvert::kXToUTF8String(text_); }

    /// Characters in a row that have one attribute. Runs follow each other without gaps.
    struct Run {
        int end;  // the first character behind it
        TextAttribute attribute;
    };
    [[nodiscard]] const std::vector<Run>& runs() const { return runs_; }
    /// The run of a character of this text.
    [[nodiscard]] const Run& runAt(int index) const;

    // Only kept: nothing in the game calls these.
    void clearString();
    /// Replaces them. False, and nothing changed, when the range reaches beyond the text.
    bool setAttribute(int start, int count, const TextAttribute& attribute);

    // False, with `out` unchanged, outside the text.
    bool getAttribute(int index, TextAttribute& out) const;
    bool getTChar(int index, char32_t& out) const;

    /// One for each character. Walking runs() costs less.
    [[nodiscard]] std::vector<TextAttribute> getAttributes() const;

  private:
    using Place = std::vector<Run>::iterator;
    Place splitAt(int index);
    void changeRange(int start, int count, auto change);
    void mergeEqualRuns();

    KXString text_;
    std::vector<Run> runs_;
};
