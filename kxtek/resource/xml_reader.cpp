/*
 * Adapts an XML tree to the element interface that the base class reads from. The constructor goes
 * through the root's children once, in file order: settings go straight into base class fields,
 * while resources and levels are wrapped in an adapter and handed on to the base class.
 */
#include "kxtek/resource/xml_reader.h"

#include "kxtek/base/strings.h"
#include "kxtek/files/xml_node.h"

namespace {

// Holds only a reference, so it must not outlive its XML node.
class XmlElement : public ResourceElement {
  public:
    explicit XmlElement(const XMLNode& node) : node_(node) {}

    std::string text(const std::string& attribute) const override { return node_.getAttribute(attribute); }
    s32 number(const std::string& attribute) const override { return stringToLong(node_.getAttribute(attribute)); }
    float real(const std::string& attribute) const override { return node_.getAttributeAsFloat(attribute); }
    bool flag(const std::string& attribute) const override { return node_.getAttributeAsBool(attribute); }
    std::string childText(const std::string& name) const override {
        const XMLNode* const child = node_.findChild(name);
        return child ? child->getValue() : std::string();
    }
    // Visits direct children only, in document order. The element that visit gets is a temporary,
    // so a callback must not keep a reference to it.
    void each(const std::string& name, const std::function<void(const ResourceElement&)>& visit) const override {
        for (const XMLNode* child : node_)
            if (child->getName() == name) visit(XmlElement(*child));
    }

  private:
    const XMLNode& node_;
};

}  // namespace

YQXMLReader::YQXMLReader(const XMLNode& root, const std::string& path) : ResourceDocumentReader(path) {
    // Names must match exactly. A setting that occurs again replaces the earlier value, and
    // children with other names are passed over.
    for (const XMLNode* child : root) {
        const std::string& name = child->getName();
        if (name == "IMAGE_TYPE") imageType_ = child->getValue();
        if (name == "IMAGE_TILE") brick_ = child->getValueAsBool();
        if (name == "IMAGE_GROUP") group_ = child->getValueAsBool();
        if (name == "resource") readResource(XmlElement(*child));
        if (name == "level") readLevel(XmlElement(*child));
    }
}
