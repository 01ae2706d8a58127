#pragma once

#include <string>

#include "kxtek/ui/text/text_layer.h"

/// What all elements that show rich text offer: ways to fill the layer that they hold. Markup is that of
/// AttributedString::createFromXML, in size 22.
class TextHolder {
  public:
    TextLayer* getTextLayer() { return &layer_; }

    void appendText(const AttributedString& text) { layer_.append(text); }
    void appendText(const KXString& text) { layer_.append(text); }
    void appendText(const std::string& utf8);
    void clearText() { layer_.clearString(); }

    // Only kept: nothing in the game calls these.
    /// Replaces the text by a markup file, or by markup. False, and the text gone, when it can't be read.
    bool initFromFile(const std::string& path);
    bool initWithXMLText(const std::string& markup);
    /// Markup that doesn't parse changes nothing.
    void appendXMLText(const std::string& markup);
    void appendEndLine() { layer_.appendEndLine(); }
    void deleteLine(int index) { layer_.removeLine(index); }
    void deleteText(int start, int count) { layer_.deleteString(start, count); }

  protected:
    explicit TextHolder(float width) : layer_(width, TEXT_ANCHOR_LEFT) {}
    ~TextHolder() = default;

    TextLayer layer_;

  private:
    bool appendMarkup(const XMLNode* root);
};
