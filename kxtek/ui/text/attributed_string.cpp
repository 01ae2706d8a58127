/*
 * Keeps a text as one string and its attributes as a list of runs that store only where they end.
 * The ends rise strictly and the last one equals the length, so a run starts where the one before
 * it ends and a binary search finds the run of an index. Edits within the text cut runs at both
 * borders with splitAt, treat whole runs, and join equal neighbours again with mergeEqualRuns.
 */
#include "kxtek/ui/text/attributed_string.h"

#include <algorithm>

#include "kxtek/files/xml_node.h"

namespace {

const TextAttribute& plainText() {
    static const TextAttribute attribute({0.87f, 0.84f, 0.78f, 1}, 12, "", "", "", "");
    return attribute;
}

TextAttribute attributeOf(const XMLNode& element) {
    TextAttribute attribute;
    attribute.color.setARGB(element.getAttributeAsHexU32("color"));
    attribute.size = static_cast<float>(element.getAttributeAsInt("size"));
    attribute.face = element.getAttribute("face");
    attribute.img = element.getAttribute("img");
    attribute.spr = element.getAttribute("spr");
    attribute.link = element.getAttribute("link");
    return attribute;
}

// Own text comes first, then the children, then what "br" or "p" adds. A "p" with the text "ab"
// and one child with the text "cd" gives "abcd" and a space, which has the attribute of the "p".
void internalBuildXML(AttributedString& string, const XMLNode& element, const TextAttribute& parent) {
    const TextAttribute attribute = TextAttribute::combine(parent, attributeOf(element));
    string.append(StringConvert::utf8ToKXString(element.getValue()), attribute);
    for (const XMLNode* child : element) internalBuildXML(string, *child, attribute);
    if (element.getName() == "br") string.append(U"\n", attribute);
    if (element.getName() == "p") string.append(U" ", attribute);
}

/// The part of a range that lies in a text.
struct Range {
    // What hangs over either side is cut off, not moved: in a text of 10, start -3 with count 5
    // gives 0 to 2, and start 8 with count 5 gives 8 to 10. The sum is a long long because two
    // large ints would overflow.
    Range(int start, int count, int length) : begin(std::clamp(start, 0, length)) {
        const auto stop = static_cast<long long>(start) + std::max(count, 0);
        end = static_cast<int>(std::clamp<long long>(stop, begin, length));
    }
    int begin;
    int end;
};

}  // namespace

AttributedString AttributedString::createFromXML(const XMLNode& root, int fontSize) {
    AttributedString string;
    internalBuildXML(string, root,
                     {{0.95f, 0.83f, 0.67f, 1}, static_cast<float>(fontSize), "Helvetica-Bold", "", "", ""});
    return string;
}

void AttributedString::append(const AttributedString& other) {
    // Appending grows the very runs_ that the loop below walks, so a string added to itself is
    // copied first.
    if (&other == this) return append(AttributedString(other));
    int start = 0;
    for (const Run& run : other.runs_) {
        append(other.text_.substr(static_cast<std::size_t>(start), static_cast<std::size_t>(run.end - start)),
               run.attribute);
        start = run.end;
    }
}

void AttributedString::append(const KXString& text) {
    // The reference may point into runs_. It then equals the last attribute, so no push_back moves
    // the list under it.
    append(text, runs_.empty() ? plainText() : runs_.back().attribute);
}

void AttributedString::append(const KXString& text, const TextAttribute& attribute) {
    // An empty text must not add a run, for a run without characters would break the rising order
    // of the ends.
    if (text.empty()) return;
    text_ += text;
    if (runs_.empty() || !(runs_.back().attribute == attribute)) runs_.push_back({0, attribute});
    runs_.back().end = length();
}

// With runs that end at 3 and 6, deleting 2 characters from 2 on cuts them into ends 2, 3, 4 and
// 6. The middle two go and the last end drops to 4.
void AttributedString::deleteString(int start, int count) {
    const Range range(start, count, length());
    const int removed = range.end - range.begin;
    if (removed == 0) return;
    splitAt(range.begin);
    const Place behind = splitAt(range.end);
    // Searched for anew, because the second splitAt may have moved the list and made the first
    // one's result invalid.
    const Place first = std::find_if(runs_.begin(), behind, [&range](const Run& run) { return run.end > range.begin; });
    for (Place run = behind; run != runs_.end(); ++run) run->end -= removed;
    runs_.erase(first, behind);
    text_.erase(static_cast<std::size_t>(range.begin), static_cast<std::size_t>(removed));
    mergeEqualRuns();
}

void AttributedString::clearString() {
    text_.clear();
    runs_.clear();
}

void AttributedString::addAttribute(const TextAttribute& attribute, bool replaceLink) {
    addAttribute(attribute, 0, length(), replaceLink);
}

void AttributedString::addAttribute(const TextAttribute& attribute, int start, int count, bool replaceLink) {
    changeRange(start, count, [&](TextAttribute& present) { present.combine(attribute, replaceLink); });
}

bool AttributedString::setAttribute(int start, int count, const TextAttribute& attribute) {
    // Compared by subtraction, for start + count could overflow. An empty range at the end of the
    // text passes.
    if (start < 0 || count < 0 || start > length() || count > length() - start) return false;
    changeRange(start, count, [&](TextAttribute& present) { present = attribute; });
    return true;
}

bool AttributedString::getAttribute(int index, TextAttribute& out) const {
    if (index < 0 || index >= length()) return false;
    out = runAt(index).attribute;
    return true;
}

bool AttributedString::getTChar(int index, char32_t& out) const {
    if (index < 0 || index >= length()) return false;
    out = text_[static_cast<std::size_t>(index)];
    return true;
}

std::vector<TextAttribute> AttributedString::getAttributes() const {
    std::vector<TextAttribute> all;
    all.reserve(text_.size());
    // resize fills only the new places, so earlier runs keep their attributes.
    for (const Run& run : runs_) all.resize(static_cast<std::size_t>(run.end), run.attribute);
    return all;
}

const AttributedString::Run& AttributedString::runAt(int index) const {
    // The first run that ends behind the index: with ends 3 and 6, index 2 gives the first and 3
    // the second. The index must lie in the text, or this dereferences the end of the list.
    return *std::upper_bound(runs_.begin(), runs_.end(), index, [](int i, const Run& run) { return i < run.end; });
}

/// Makes a run begin at the index and returns it; the end of the list for the end of the text.
AttributedString::Place AttributedString::splitAt(int index) {
    const auto run = std::upper_bound(runs_.begin(), runs_.end(), index, [](int i, const Run& r) { return i < r.end; });
    const int start = run == runs_.begin() ? 0 : std::prev(run)->end;
    if (run == runs_.end() || start == index) return run;
    // The new run takes the front part: cutting a run that ends at 6 at index 4 puts one with end
    // 4 before it and returns the old one. The insertion invalidates earlier iterators.
    return std::next(runs_.insert(run, {index, run->attribute}));
}

void AttributedString::changeRange(int start, int count, auto change) {
    const Range range(start, count, length());
    if (range.begin == range.end) return;
    splitAt(range.begin);
    const Place behind = splitAt(range.end);
    // Walks back from `behind`, the only iterator still valid after both cuts, to the run that
    // begins the range.
    for (Place run = behind; run != runs_.begin() && std::prev(run)->end > range.begin;) change((--run)->attribute);
    mergeEqualRuns();
}

void AttributedString::mergeEqualRuns() {
    // Backwards, for of equal neighbours the last one has the right end.
    const auto kept = std::unique(runs_.rbegin(), runs_.rend(),
                                  [](const Run& a, const Run& b) { return a.attribute == b.attribute; });
    // The kept runs have gathered at the back, so the leftovers to erase are at the front.
    runs_.erase(runs_.begin(), kept.base());
}
