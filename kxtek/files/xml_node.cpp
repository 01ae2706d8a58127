#include "kxtek/files/xml_node.h"

#include <tinyxml.h>

#include <algorithm>

#include "kxtek/base/strings.h"
#include "kxtek/files/load_data.h"
#include "kxtek/files/unzip_archive.h"

namespace {

/// Where the tag that starts here ends: at the first ">" that no quotes hold.
std::size_t endOfTag(std::string_view text, std::size_t start) {
    char quote = 0;
    for (std::size_t i = start; i < text.size(); ++i) {
        const char c = text[i];
        if (quote ? c == quote : c == '"' || c == '\'')
            quote = quote ? 0 : c;
        else if (!quote && c == '>')
            return i;
    }
    return std::string_view::npos;
}

/// The parser calls itself for each level. Layouts have ten; a chat text of nothing but "<a>" has thousands and would
/// exhaust the stack.
bool nestsTooDeep(std::string_view text) {
    constexpr int kDeepest = 500;
    int depth = 0;
    for (std::size_t at = text.find('<'); at < text.size() && depth <= kDeepest; at = text.find('<', at)) {
        const std::string_view rest = text.substr(at);
        if (rest.starts_with("<!--")) {
            at = text.find("-->", at + 4);
        } else if (rest.starts_with("<![CDATA[")) {
            at = text.find("]]>", at);
        } else if (rest.starts_with("</")) {
            --depth;
            ++at;
        } else {
            const std::size_t end = endOfTag(text, at);
            if (end == std::string_view::npos) break;  // the parser gives up there, too
            if (text[end - 1] != '/' && text[at + 1] != '?' && text[at + 1] != '!') ++depth;
            at = end;
        }
    }
    return depth > kDeepest;
}

/// The parser takes "<3 coins>" for a tag that it needn't know. That is no mistake to it.
bool skipsTags(const TiXmlNode& node) {
    if (node.ToUnknown()) return true;
    for (const TiXmlNode* child = node.FirstChild(); child; child = child->NextSibling())
        if (skipsTags(*child)) return true;
    return false;
}

void convert(const TiXmlElement& element, XMLNode& node) {
    for (const TiXmlAttribute* attribute = element.FirstAttribute(); attribute; attribute = attribute->Next())
        node.setAttribute(attribute->NameTStr(), attribute->ValueStr());
    const TiXmlNode* first = element.FirstChild();
    if (first && first->ToText()) node.setValue(first->ValueStr());
    for (const TiXmlElement* child = element.FirstChildElement(); child; child = child->NextSiblingElement())
        convert(*child, *node.addChild(std::make_unique<XMLNode>(child->ValueStr())));
}

}  // namespace

std::unique_ptr<XMLNode> XMLNode::parseFromFile(const std::string& path) {
    if (const LoadedFile packed(stringReplace(path, ".xml", ".yq")); packed)
        return parseFromBuffer(UnzipArchive::unzipTextData(packed.data(), packed.size()));
    const LoadedFile plain(path);
    return plain ? parseFromBuffer({plain.data(), plain.size()}) : nullptr;
}

std::unique_ptr<XMLNode> XMLNode::parseFromBuffer(const std::string& text) { return parseFromText(text, false); }

std::unique_ptr<XMLNode> XMLNode::parseFromText(const std::string& text, bool strict) {
    if (nestsTooDeep(text)) return nullptr;
    TiXmlDocument document;
    document.SetTabSize(0);  // nobody asks for rows and columns
    document.Parse(text.c_str());
    const TiXmlElement* element = document.RootElement();
    if (!element || (strict && (document.Error() || skipsTags(document)))) return nullptr;
    auto root = std::make_unique<XMLNode>(element->ValueStr());
    convert(*element, *root);
    return root;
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
