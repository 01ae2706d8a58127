#include "kxtek/files/xml_node.h"

#include <tinyxml.h>

#include <algorithm>
#include <cstring>
#include <utility>

#include "kxtek/base/strings.h"
#include "kxtek/files/load_data.h"
#include "kxtek/files/unzip_archive.h"

namespace {

/// Builds the tree from what the XML library reads: names, attributes, texts, comments. The library's own elements call
/// themselves for each level without a limit, and a chat text of nothing but "<a>" has thousands; so the levels are
/// followed here, by the same rules. What was read before a mistake stays. Places are null after a mistake.
class TreeReader : private TiXmlDocument {
  public:
    /// The first element; null when there is none, or the text goes beyond the limits.
    std::unique_ptr<XMLNode> read(const char* text) {
        end_ = text + std::strlen(text);
        const bool hasMark = std::string_view(text, end_).starts_with("\xEF\xBB\xBF");
        std::unique_ptr<XMLNode> root;
        for (const char* at = skipBlanks(text); at && *at == '<'; at = skipBlanks(at)) {
            if (std::string_view(at, end_).starts_with("<!DOCTYPE")) {
                at = skipDocumentType(at);
                continue;
            }
            Thing thing = readThing(at, 0);
            if (!thing.encoding.empty() && !hasMark) takeEncoding(thing.encoding);
            if (!root) root = std::move(thing.element);
        }
        return excessive_ ? nullptr : std::move(root);
    }

    /// "<3 coins>" is one here, though to the library it is a tag that it needn't know.
    [[nodiscard]] bool hadMistake() const { return mistake_ || Error(); }

  private:
    // Layouts have ten levels and fifty attributes.
    static constexpr int kDeepest = 500;
    static constexpr int kMostAttributes = 500;

    struct Thing {
        std::unique_ptr<XMLNode> element;
        std::string text;      // of a CDATA section
        std::string encoding;  // that a declaration names
    };

    const char* skipBlanks(const char* at) const { return SkipWhiteSpace(at, encoding_); }
    const char* fail() {
        mistake_ = true;
        return nullptr;
    }
    const char* refuse() {
        excessive_ = true;
        return nullptr;
    }

    /// Whatever begins with the "<" here.
    Thing readThing(const char*& at, int depth) {
        // An element, by the library's own rule. Identify would make one just to tell.
        if (IsAlpha(static_cast<u8>(at[1]), encoding_) || at[1] == '_') {
            std::string name;
            at = ReadName(skipBlanks(at + 1), &name, encoding_);
            auto element = std::make_unique<XMLNode>(name);
            at = depth < kDeepest ? readElement(at, *element, depth) : refuse();
            return {std::move(element), {}, {}};
        }
        const std::unique_ptr<TiXmlNode> kind(Identify(at, encoding_));
        at = kind->Parse(at, nullptr, encoding_);
        if (kind->ToUnknown()) mistake_ = true;
        return {nullptr, kind->ToText() ? kind->ValueStr() : "",
                kind->ToDeclaration() ? kind->ToDeclaration()->Encoding() : ""};
    }

    void takeEncoding(const std::string& name) {
        const std::string lower = toLowerCase(name);
        const bool isUtf8 = lower.starts_with("utf-8") || lower.starts_with("utf8") || lower == "us-ascii";
        encoding_ = isUtf8 ? TIXML_ENCODING_UTF8 : TIXML_ENCODING_LEGACY;
    }

    /// Behind it. It may have rules of its own, in brackets and with tags in them.
    const char* skipDocumentType(const char* at) const {
        std::string_view rest(at, end_);
        bool inRules = false;
        while (!rest.empty() && (inRules || rest.front() != '>')) {
            if (rest.starts_with("<!--")) {
                rest.remove_prefix(std::min(rest.find("-->"), rest.size()));
            } else if (rest.front() == '"' || rest.front() == '\'') {
                rest.remove_prefix(std::min(rest.find(rest.front(), 1), rest.size()));
            } else if (rest.front() == '[' || rest.front() == ']') {
                inRules = rest.front() == '[';
            }
            if (!rest.empty()) rest.remove_prefix(1);
        }
        return rest.data() + !rest.empty();
    }

    /// From behind its name.
    const char* readElement(const char* at, XMLNode& element, int depth) {
        for (int count = 0; count < kMostAttributes; ++count) {
            at = skipBlanks(at);
            if (!at || !*at) return fail();
            if (*at == '/') return at[1] == '>' ? at + 2 : fail();
            if (*at == '>') return readEndTag(readContent(at + 1, element, depth), element.getName());
            std::string name;
            std::string value;
            at = readAttribute(at, name, value);
            if (!at || !*at || !element.addAttribute(std::move(name), std::move(value))) return fail();
        }
        return refuse();
    }

    /// Nearly all are plain: name="value" in ASCII, with nothing to decode. On these the library, which takes each
    /// letter by itself, would spend a good part of a panel's opening.
    const char* readAttribute(const char* at, std::string& name, std::string& value) const {
        const char* const nameEnd = std::find_if_not(at, end_, isPlainInName);
        if (nameEnd != at && end_ - nameEnd > 2 && nameEnd[0] == '=' && nameEnd[1] == '"') {
            const char* const valueEnd = std::find_if_not(nameEnd + 2, end_, isPlainInValue);
            if (*valueEnd == '"') {
                name.assign(at, nameEnd);
                value.assign(nameEnd + 2, valueEnd);
                return valueEnd + 1;
            }
        }
        TiXmlAttribute attribute;
        at = attribute.Parse(at, nullptr, encoding_);
        name = attribute.NameTStr();
        value = attribute.ValueStr();
        return at;
    }
    static bool isPlainInName(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '_'; }
    static bool isPlainInValue(char c) { return static_cast<u8>(c) < 0x80 && c != '"' && c != '&'; }

    /// Up to the end tag. Only a text that comes first is the element's value.
    const char* readContent(const char* at, XMLNode& element, int depth) {
        bool isFirst = true;
        for (at = skipBlanks(at); at && *at && !(at[0] == '<' && at[1] == '/'); at = skipBlanks(at)) {
            Thing thing;
            if (*at == '<') {
                thing = readThing(at, depth + 1);
            } else {
                TiXmlText text("");
                at = text.Parse(at, nullptr, encoding_);
                thing.text = text.ValueStr();
                if (std::all_of(thing.text.begin(), thing.text.end(), [](char c) { return IsWhiteSpace(c); })) continue;
            }
            if (std::exchange(isFirst, false)) element.setValue(thing.text);
            if (thing.element) element.addChild(std::move(thing.element));
        }
        return at;
    }

    const char* readEndTag(const char* at, const std::string& name) {
        if (!at || !*at || std::strncmp(at + 2, name.c_str(), name.size()) != 0) return fail();
        at = skipBlanks(at + 2 + name.size());
        return at && *at == '>' ? at + 1 : fail();
    }

    const char* end_ = nullptr;                     // of the text
    TiXmlEncoding encoding_ = TIXML_ENCODING_UTF8;  // unless a declaration names another
    bool mistake_ = false;
    bool excessive_ = false;
};

}  // namespace

std::unique_ptr<XMLNode> XMLNode::parseFromFile(const std::string& path) {
    const std::string packed = stringReplace(path, ".xml", ".yq");
    const std::string name = formThatIsThere({packed, path});
    const LoadedFile file(name);
    if (!file) return nullptr;
    return parseFromBuffer(name == packed ? UnzipArchive::unzipTextData(file.data(), file.size())
                                          : std::string(file.data(), file.size()));
}

std::unique_ptr<XMLNode> XMLNode::parseFromBuffer(const std::string& text) {
    return parseFromText(text, /*strict=*/false);
}

std::unique_ptr<XMLNode> XMLNode::parseFromText(const std::string& text, bool strict) {
    // The library takes a letter by the length that its first byte promises, also beyond the text's end.
    const std::string padded = text + std::string(3, '\0');
    TreeReader reader;
    std::unique_ptr<XMLNode> root = reader.read(padded.c_str());
    return strict && reader.hadMistake() ? nullptr : std::move(root);
}

int XMLNode::getValueAsInt() const { return stringToInt(value_); }
float XMLNode::getValueAsFloat() const { return stringToFloat(value_); }
u32 XMLNode::getValueAsHexU32() const { return stringHexToU32(value_); }
bool XMLNode::getValueAsBool() const { return stringToBool(value_); }
u64 XMLNode::getValueAsU64() const {
    u64 value = 0;
    stringToU64(value_, value);
    return value;
}

const XMLNode::Attribute* XMLNode::findAttribute(std::string_view name) const {
    for (const Attribute& attribute : attributes_)
        if (attribute.name == name) return &attribute;
    return nullptr;
}

const std::string& XMLNode::getAttribute(std::string_view name) const {
    static const std::string kNone;
    const Attribute* const found = findAttribute(name);
    return found ? found->value : kNone;
}
int XMLNode::getAttributeAsInt(std::string_view name) const { return stringToInt(getAttribute(name)); }
float XMLNode::getAttributeAsFloat(std::string_view name) const { return stringToFloat(getAttribute(name)); }
u32 XMLNode::getAttributeAsHexU32(std::string_view name) const { return stringHexToU32(getAttribute(name)); }
bool XMLNode::getAttributeAsBool(std::string_view name) const { return stringToBool(getAttribute(name)); }

bool XMLNode::addAttribute(std::string name, std::string value) {
    if (isAttribute(name)) return false;
    attributes_.push_back({std::move(name), std::move(value)});
    return true;
}

void XMLNode::setAttribute(const std::string& name, std::string value) {
    if (const Attribute* const known = findAttribute(name))
        attributes_[static_cast<std::size_t>(known - attributes_.data())].value = std::move(value);
    else
        attributes_.push_back({name, std::move(value)});
}

XMLNode* XMLNode::findChild(const std::string& name) const {
    for (XMLNode* child : *this)
        if (child->name_ == name) return child;
    return nullptr;
}

XMLNode* XMLNode::addChild(std::unique_ptr<XMLNode> node) {
    node->parent_ = this;
    return children_.emplace_back(std::move(node)).get();
}

std::string XMLNode::toString() const {
    std::string text;
    getString(text, 0);
    return text;
}

void XMLNode::getString(std::string& out, int level) const {
    const std::string indent(static_cast<std::size_t>(level), '\t');
    std::vector<Attribute> sorted = attributes_;
    std::sort(sorted.begin(), sorted.end(), [](const Attribute& a, const Attribute& b) { return a.name < b.name; });
    out += indent + "<" + name_;
    for (const Attribute& attribute : sorted) out += " " + attribute.name + "=\"" + attribute.value + "\"";
    out += ">\n";
    if (!value_.empty()) out += indent + "\t" + value_ + "\n";
    for (const XMLNode* child : *this) child->getString(out, level + 1);
    out += indent + "</" + name_ + ">\n";
}
