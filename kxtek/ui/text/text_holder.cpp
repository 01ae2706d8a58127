/*
 * Fills the text layer from markup or plain UTF-8; the markup ways meet in appendMarkup, where a
 * null root means that parsing failed and adds nothing.
 */
#include "kxtek/ui/text/text_holder.h"

#include "kxtek/files/xml_node.h"

bool TextHolder::initFromFile(const std::string& path) {
    clearText();
    // The parse result lasts until this statement ends, so the pointer stays valid during the
    // append.
    return appendMarkup(XMLNode::parseFromFile(path).get());
}

bool TextHolder::initWithXMLText(const std::string& markup) {
    clearText();
    return appendMarkup(XMLNode::parseFromText(markup).get());
}

void TextHolder::appendXMLText(const std::string& markup) { appendMarkup(XMLNode::parseFromText(markup).get()); }

bool TextHolder::appendMarkup(const XMLNode* root) {
    constexpr int kFontSize = 22;
    if (root) layer_.append(AttributedString::createFromXML(*root, kFontSize));
    return root != nullptr;
}

void TextHolder::appendText(const std::string& utf8) { layer_.append(StringConvert::utf8ToKXString(utf8)); }
