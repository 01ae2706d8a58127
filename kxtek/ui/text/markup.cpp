/*
 * Reads forgiving markup into a tree of XMLNode and writes plain text as markup. MarkupReader
 * walks once through the source: text_ is what is left, words_ gathers raw text, and open_ is the
 * path from the root to the innermost open element. A tag that is accepted first flushes the words
 * before it into that element, then changes the path. Whatever can't be read as a tag falls back
 * to words, so reading has no failure to report. Entities are decoded only when words are flushed
 * or an attribute is stored.
 */
#include "kxtek/ui/text/markup.h"

#include <algorithm>
#include <charconv>
#include <iterator>
#include <vector>

#include "kxtek/base/string_convert.h"
#include "kxtek/base/strings.h"
#include "kxtek/files/xml_node.h"

namespace {

using std::string_view;

constexpr auto kNone = string_view::npos;
constexpr string_view kBlanks = " \t\r\n";
constexpr string_view kSection = "<![CDATA[";
constexpr std::size_t kDeepest = 500;
constexpr int kMostAttributes = 500;

constexpr struct {
    char character;
    string_view name;
} kEntities[] = {{'&', "&amp;"}, {'<', "&lt;"}, {'>', "&gt;"}, {'"', "&quot;"}, {'\'', "&apos;"}};

bool isNameStart(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '_'; }
bool isInName(char c) { return isNameStart(c) || (c >= '0' && c <= '9') || c == '-' || c == '.' || c == ':'; }
std::size_t nameLength(string_view text) {
    return static_cast<std::size_t>(std::find_if_not(text.begin(), text.end(), isInName) - text.begin());
}

/// "&#20013;" and "&#x4e2d;", without the "&#" and the ";". Empty when it names no character.
std::string numberedCharacter(string_view number) {
    const int base = number.starts_with('x') ? 16 : 10;
    if (base == 16) number.remove_prefix(1);
    u32 code = 0;
    const auto end = std::from_chars(number.data(), number.data() + number.size(), code, base);
    // The whole text must be digits: "x4e2d" loses its x and gives 0x4E2D, while "12a" is refused.
    // Zero, surrogates, numbers above 0x10FFFF and those that overflow are refused too.
    const bool isCharacter = end.ec == std::errc() && end.ptr == number.data() + number.size() && code > 0 &&
                             code <= 0x10FFFF && (code < 0xD800 || code > 0xDFFF);
    return isCharacter ? StringConvert::kXToUTF8String(KXString(1, static_cast<char32_t>(code))) : "";
}

/// The entity that the text begins with; an "&" that begins none is itself.
std::string takeEntity(string_view& text) {
    // Bounds the search for the semicolon, so a text full of "&" isn't scanned to its end for
    // each. The longest usual form, "&#1114111;", has 10 characters.
    constexpr std::size_t kLongestNumber = 12;
    for (const auto& known : kEntities) {
        if (!text.starts_with(known.name)) continue;
        text.remove_prefix(known.name.size());
        return {known.character};
    }
    const std::size_t end = text.substr(0, kLongestNumber).find(';');
    if (text.starts_with("&#") && end != kNone) {
        if (std::string character = numberedCharacter(text.substr(2, end - 2)); !character.empty()) {
            text.remove_prefix(end + 1);
            return character;
        }
    }
    // Only the "&" is taken. What follows it is read on as ordinary text, so "&lt" without a
    // semicolon comes out unchanged.
    text.remove_prefix(1);
    return "&";
}

std::string decoded(string_view text) {
    std::string plain;
    while (!text.empty()) {
        const std::size_t entity = std::min(text.find('&'), text.size());
        plain += text.substr(0, entity);
        text.remove_prefix(entity);
        if (!text.empty()) plain += takeEntity(text);
    }
    return plain;
}

/// Blanks become one space. Those with a line feed at the ends only lay out the source.
std::string condensed(string_view text) {
    std::string words;
    while (!text.empty()) {
        const std::size_t blanks = std::min(text.find_first_not_of(kBlanks), text.size());
        // For "\n a \n b\n" the first and last blanks vanish and the middle ones become a space:
        // "a b". A plain space at either end stays, since it may part the words from a
        // neighbouring tag.
        const bool isLayout = text.substr(0, blanks).find('\n') != kNone && (words.empty() || blanks == text.size());
        if (blanks > 0 && !isLayout) words += ' ';
        text.remove_prefix(blanks);
        const std::size_t word = std::min(text.find_first_of(kBlanks), text.size());
        words += text.substr(0, word);
        text.remove_prefix(word);
    }
    return words;
}

// Each function that may refuse a tag does so before it changes text_, words_ or open_. The caller
// can then read the same "<" as a character.
class MarkupReader {
  public:
    explicit MarkupReader(string_view text)
        : text_(text),
          commentEnd_(text, "-->"),
          instructionEnd_(text, "?>"),
          sectionEnd_(text, "]]>"),
          breakEnd_(text, "</br"),
          spaceEnd_(text, "</p>") {
        // The root lies at the bottom and is never taken off, so open_.back() is there from start
        // to end.
        open_.push_back(root_.get());
    }

    std::unique_ptr<XMLNode> read() {
        while (!text_.empty()) {
            if (text_.front() != '<' || !takeTag()) takeWords();
        }
        endWords();
        return std::move(root_);
    }

  private:
    /// Whether an end mark still comes: nobody searches a long text again and again for one that it hasn't.
    struct EndMark {
        EndMark(string_view text, string_view sought) : mark(sought) {
            if (const std::size_t place = text.rfind(mark); place != kNone) last = text.data() + place;
        }
        // Compares addresses, so the rest must be a tail of the text that the mark was built from.
        [[nodiscard]] bool isIn(string_view rest) const { return last && rest.data() <= last; }
        string_view mark;
        const char* last = nullptr;
    };

    /// Up to the next "<" that may begin a tag.
    void takeWords() {
        // The search skips the first character, which may be a "<" that was just refused. So at
        // least one character goes each time and read() comes to an end.
        const std::size_t end = std::min(text_.find('<', 1), text_.size());
        words_ += text_.substr(0, end);
        text_.remove_prefix(end);
    }

    void endWords() {
        // Blanks are condensed before entities are decoded, so a blank written as "&#32;" or
        // "&#10;" survives.
        const std::string words = decoded(condensed(words_));
        words_.clear();
        if (words.empty()) return;
        XMLNode& element = *open_.back();
        // Only words that come before every child can be the value; later ones become a "t" child
        // to keep their place. "50 <f>gold</f> more" gives the root the value "50 ", then the
        // children f and t, the latter with " more".
        if (element.getValue().empty() && element.childCount() == 0)
            element.setValue(words);
        else
            element.addChild(std::make_unique<XMLNode>("t"))->setValue(words);
    }

    bool takeTag() {
        string_view inside;
        // Comments and instructions don't end the words: "a<!-- x -->b" is read as "ab".
        if (text_.starts_with("<!--")) return takeUpTo(commentEnd_, inside);
        if (text_.starts_with("<?")) return takeUpTo(instructionEnd_, inside);
        if (text_.starts_with(kSection) && takeUpTo(sectionEnd_, inside)) {
            // Escaped here because endWords() decodes everything in words_. Otherwise an "&lt;"
            // inside the section would turn into "<". Its blanks are still condensed.
            words_ += Markup::escaped(inside.substr(kSection.size()));
            return true;
        }
        if (text_.starts_with("</")) return takeEndTag();
        return text_.size() > 1 && isNameStart(text_[1]) && takeStartTag();
    }

    bool takeUpTo(const EndMark& end, string_view& taken) {
        // After this test the search below can't fail, for the last mark lies at or after the
        // start of text_.
        if (!end.isIn(text_)) return false;
        taken = text_.substr(0, text_.find(end.mark));
        text_.remove_prefix(taken.size() + end.mark.size());
        return true;
    }

    bool takeEndTag() {
        const std::size_t length = nameLength(text_.substr(2));
        const string_view name = text_.substr(2, length);
        const std::size_t end = text_.find_first_not_of(kBlanks, 2 + length);
        if (end == kNone || text_[end] != '>') return false;
        endWords();
        text_.remove_prefix(end + 1);
        // Looks from the innermost element outwards and leaves out the root. In "<a><b>x</a>" the
        // end tag finds a, and erasing from there closes b with it. The base of a reverse iterator
        // lies one further, hence the std::prev.
        const auto element = std::find_if(open_.rbegin(), std::prev(open_.rend()),
                                          [name](const XMLNode* each) { return each->getName() == name; });
        if (element != std::prev(open_.rend())) open_.erase(std::prev(element.base()), open_.end());
        return true;
    }

    bool takeStartTag() {
        const std::size_t length = nameLength(text_.substr(1));
        auto element = std::make_unique<XMLNode>(std::string(text_.substr(1, length)));
        string_view rest = text_.substr(1 + length);
        // Attributes past the limit are still read, to find the end of the tag, but not stored.
        for (int count = 0; takeAttribute(rest, *element, /*counts=*/count < kMostAttributes);) ++count;
        const bool isWhole = rest.starts_with("/>");
        if (!isWhole && !rest.starts_with('>')) return false;
        endWords();
        // Has to come before isLineBreak(), which asks whether an end tag follows in text_.
        text_ = rest.substr(isWhole ? 2 : 1);
        const bool opens = !isWhole && !isLineBreak(element->getName());
        // At this depth the element is dropped, and the words after its tag go to the innermost
        // element that is open.
        if (open_.size() > kDeepest) return true;
        XMLNode* const added = open_.back()->addChild(std::move(element));
        if (opens) open_.push_back(added);
        return true;
    }

    /// `name="value"`, also with other quotes or none. False at the end of the tag.
    static bool takeAttribute(string_view& tag, XMLNode& element, bool counts) {
        tag.remove_prefix(std::min(tag.find_first_not_of(kBlanks), tag.size()));
        if (tag.empty() || tag.front() == '>' || tag.front() == '<' || tag.starts_with("/>")) return false;
        const std::string name(tag.substr(0, nameLength(tag)));
        // Takes at least one character, even where no name begins, so a stray sign can't keep the
        // caller's loop in place.
        tag.remove_prefix(std::max<std::size_t>(name.size(), 1));
        string_view value = tag.substr(std::min(tag.find_first_not_of(kBlanks), tag.size()));
        // A name without a value is passed over and not stored.
        if (name.empty() || !value.starts_with('=')) return true;
        value.remove_prefix(1);
        value.remove_prefix(std::min(value.find_first_not_of(kBlanks), value.size()));
        const char quote = value.starts_with('"') || value.starts_with('\'') ? value.front() : 0;
        std::size_t end = quote ? value.find(quote, 1) : std::min(value.find_first_of(" \t\r\n<>"), value.size());
        // A quote that never closes leaves the tag before its "=", so takeStartTag() finds no ">"
        // there and refuses the whole tag.
        if (end == kNone) return false;
        // In "<f a=b/>" the bare value first reaches to "b/". Giving the slash back leaves "b" as
        // the value and "/>" as the end of the tag.
        if (!quote && value.substr(0, end).ends_with('/') && value.substr(end).starts_with('>')) --end;
        // Of attributes with the same name the first one counts.
        if (counts && !element.isAttribute(name))
            element.setAttribute(name, decoded(value.substr(quote ? 1 : 0, end - (quote ? 1 : 0))));
        tag = value.substr(end + (quote ? 1 : 0));
        return true;
    }

    /// Whether it is a "<br>" or "<p>" that nothing ends.
    bool isLineBreak(const std::string& name) const {
        // Such a tag isn't opened, or all the words after it would become its content. The end may
        // also come much later and belong to another tag of that name.
        return (name == "br" && !breakEnd_.isIn(text_)) || (name == "p" && !spaceEnd_.isIn(text_));
    }

    string_view text_;  // what is left
    const EndMark commentEnd_, instructionEnd_, sectionEnd_, breakEnd_, spaceEnd_;
    std::string words_;
    std::unique_ptr<XMLNode> root_ = std::make_unique<XMLNode>("");
    std::vector<XMLNode*> open_;  // never empty
};

}  // namespace

std::string Markup::escaped(string_view text) {
    std::string source;
    for (const char c : text) {
        const auto entity = std::find_if(std::begin(kEntities), std::end(kEntities),
                                         [c](const auto& known) { return known.character == c; });
        if (entity == std::end(kEntities))
            source += c;
        else
            source += entity->name;
    }
    return source;
}

// Escaping comes first, or the new tags would be escaped as well: "a<b" and a line feed become
// "a&lt;b<br/>".
Markup Markup::ofPlain(string_view text) { return Markup(stringReplace(escaped(text), "\n", "<br/>")); }

std::unique_ptr<XMLNode> Markup::read() const { return MarkupReader(source_).read(); }
