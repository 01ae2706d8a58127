#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "kxtek/base/int_types.h"

/// One element of a document: name, attributes, child elements, and the text that it begins with. Whoever
/// holds the root holds the tree.
///
///     const auto root = XMLNode::parseFromFile("gamedata/npc.xml");
///     if (!root) return false;
///     for (const XMLNode* npc : *root) add(npc->getAttributeAsInt("id"), npc->getValue());
class XMLNode {
    using Children = std::vector<std::unique_ptr<XMLNode>>;

  public:
    /// Null without a root element. The packed form (".yq" in place of ".xml") goes first; where it exists, the
    /// plain file of the same place is never read. Texts are UTF-8 unless their declaration names another encoding.
    [[nodiscard]] static std::unique_ptr<XMLNode> parseFromFile(const std::string& path);
    [[nodiscard]] static std::unique_ptr<XMLNode> parseFromBuffer(const std::string& text);
    /// `strict`: null also for a text with mistakes. Else what could be read counts.
    [[nodiscard]] static std::unique_ptr<XMLNode> parseFromText(const std::string& text, bool strict = false);

    explicit XMLNode(std::string name) : name_(std::move(name)) {}
    XMLNode(const XMLNode&) = delete;
    XMLNode& operator=(const XMLNode&) = delete;

    [[nodiscard]] const std::string& getName() const { return name_; }
    /// The text in front of all child elements and comments, white space condensed. Parsed by the rules of
    /// strings.h: -1 for what is no integer, 0 for what is no other number.
    [[nodiscard]] const std::string& getValue() const { return value_; }
    [[nodiscard]] int getValueAsInt() const;
    [[nodiscard]] float getValueAsFloat() const;
    [[nodiscard]] bool getValueAsBool() const;
    void setValue(std::string text) { value_ = std::move(text); }

    /// A missing attribute reads as the empty text.
    [[nodiscard]] const std::string& getAttribute(std::string_view name) const;
    [[nodiscard]] bool isAttribute(std::string_view name) const { return findAttribute(name) != nullptr; }
    [[nodiscard]] int getAttributeAsInt(std::string_view name) const;
    [[nodiscard]] float getAttributeAsFloat(std::string_view name) const;
    [[nodiscard]] u32 getAttributeAsHexU32(std::string_view name) const;
    [[nodiscard]] bool getAttributeAsBool(std::string_view name) const;
    void setAttribute(const std::string& name, std::string value);
    /// False, and nothing changes, when it has one of that name.
    bool addAttribute(std::string name, std::string value);

    [[nodiscard]] XMLNode* getParent() const { return parent_; }  // null for a root
    [[nodiscard]] XMLNode* findChild(const std::string& name) const;
    XMLNode* addChild(std::unique_ptr<XMLNode> node);

    /// Walks the children in the order of the document.
    class ChildIterator {
      public:
        explicit ChildIterator(Children::const_iterator place) : place_(place) {}
        XMLNode* operator*() const { return place_->get(); }
        ChildIterator& operator++() {
            ++place_;
            return *this;
        }
        friend bool operator==(const ChildIterator&, const ChildIterator&) = default;

      private:
        Children::const_iterator place_;
    };
    [[nodiscard]] ChildIterator childBegin() const { return ChildIterator(children_.begin()); }
    [[nodiscard]] ChildIterator childEnd() const { return ChildIterator(children_.end()); }
    [[nodiscard]] ChildIterator begin() const { return childBegin(); }
    [[nodiscard]] ChildIterator end() const { return childEnd(); }
    [[nodiscard]] int childCount() const { return static_cast<int>(children_.size()); }

    // Only kept: nothing in the game calls these.
    [[nodiscard]] u32 getValueAsHexU32() const;
    [[nodiscard]] u64 getValueAsU64() const;
    /// For people to read: attributes in the order of their names, and nothing is escaped.
    [[nodiscard]] std::string toString() const;
    void getString(std::string& out, int level) const;

  private:
    struct Attribute {
        std::string name;
        std::string value;
    };
    [[nodiscard]] const Attribute* findAttribute(std::string_view name) const;

    std::vector<Attribute> attributes_;  // few enough to look through
    std::string value_;
    std::string name_;
    XMLNode* parent_ = nullptr;
    Children children_;
};
