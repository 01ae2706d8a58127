#pragma once

#include <string>

#include "kxtek/files/xml_node.h"

/// An element of a template that the content editor saved, or none. Every value is the text of a child element; what is
/// missing reads as 0, false or empty.
class TemplateElement {
  public:
    explicit TemplateElement(const XMLNode* node) : node_(node) {}

    explicit operator bool() const { return node_ != nullptr; }
    [[nodiscard]] TemplateElement child(const std::string& name) const {
        return TemplateElement(node_ ? node_->findChild(name) : nullptr);
    }
    [[nodiscard]] std::string name() const { return node_ ? node_->getName() : ""; }
    /// The kind of an element that can be one of several.
    [[nodiscard]] std::string kind() const { return node_ ? node_->getAttribute("class") : ""; }
    /// It repeats another element and says nothing of its own.
    [[nodiscard]] bool isReference() const { return node_ && node_->isAttribute("reference"); }

    [[nodiscard]] std::string text(const std::string& field) const { return valueOf(field, &XMLNode::getValue); }
    [[nodiscard]] int integer(const std::string& field) const { return valueOf(field, &XMLNode::getValueAsInt); }
    [[nodiscard]] float number(const std::string& field) const { return valueOf(field, &XMLNode::getValueAsFloat); }
    [[nodiscard]] bool flag(const std::string& field) const { return valueOf(field, &XMLNode::getValueAsBool); }

    /// Calls use(TemplateElement) for each child in the order of the document.
    template <class Use>
    void eachChild(Use use) const {
        if (!node_) return;
        for (const XMLNode* const element : *node_) use(TemplateElement(element));
    }

  private:
    template <class Value>
    [[nodiscard]] std::decay_t<Value> valueOf(const std::string& field, Value (XMLNode::*read)() const) const {
        const XMLNode* const element = node_ ? node_->findChild(field) : nullptr;
        return element ? (element->*read)() : std::decay_t<Value>();
    }

    const XMLNode* node_;
};
