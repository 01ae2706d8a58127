/*
 * Keeps parsed XML documents by file name, so that each is read once and later calls get the same
 * root until it is removed.
 */
#include "kxtek/files/xml_node_manage.h"

#include <algorithm>

#include "engine/base/message_box.h"
#include "kxtek/files/xml_node.h"

XmlNodeManage::XmlNodeManage() = default;
XmlNodeManage::~XmlNodeManage() = default;

XMLNode* XmlNodeManage::addXmlNode(const char* fileName) {
    if (!fileName) {
        engine::assertionFailed("kxtek/KXXMLParser", "addXmlNode", __LINE__);
        return nullptr;
    }
    if (XMLNode* known = XmlNodeForKey(fileName)) return known;
    // A failed parse isn't stored, so the next call tries the file again.
    auto root = XMLNode::parseFromFile(fileName);
    return root ? documents_.emplace(fileName, std::move(root)).first->second.get() : nullptr;
}

XMLNode* XmlNodeManage::XmlNodeForKey(const std::string& key) const {
    const auto found = documents_.find(key);
    return found == documents_.end() ? nullptr : found->second.get();
}

void XmlNodeManage::removeXmlNodeForKey(const std::string& key) { documents_.erase(key); }

// Compares roots only: a child node removes nothing. The node is just compared, never
// dereferenced, so null is harmless.
void XmlNodeManage::removeXmlNode(XMLNode* node) {
    std::erase_if(documents_, [node](const auto& document) { return document.second.get() == node; });
}

void XmlNodeManage::removeAllXmlNodes() { documents_.clear(); }
