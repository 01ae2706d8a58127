#pragma once

#include <memory>
#include <string>

#include "kxtek/graphics/codes.h"

class KXFont;
class KXUIEdit;
class UIBaseImage;
class UIBaseRect;
class XMLNode;
struct Color;

/// Reads the settings of a layout's element into fields, one a line:
///
///     const LayoutReader read(edit, element);
///     read("gaugeMax", max_);
///     read("custom_layout_up", upLayout_);
class LayoutReader {
  public:
    LayoutReader(KXUIEdit& edit, const XMLNode& element) : edit_(edit), element_(element) {}

    // Attributes.
    void operator()(const char* name, std::string& out) const;
    void operator()(const char* name, bool& out) const;
    void operator()(const char* name, int& out) const;
    void operator()(const char* name, float& out) const;
    void operator()(const char* name, Color& out) const;
    void operator()(const char* name, KXFont& out) const;
    void operator()(const char* name, KXImgAnchor& out) const;
    /// A picture: a brick of an image set or, when that gives none, a file. Each has an attribute.
    void operator()(const char* atlas, const char* file, std::unique_ptr<UIBaseImage>& out) const;
    /// A frame, from a child element.
    void operator()(const char* child, std::unique_ptr<UIBaseRect>& out) const;

    [[nodiscard]] bool has(const char* name) const;
    [[nodiscard]] const std::string& text(const char* name) const;
    [[nodiscard]] float number(const char* name) const;
    /// Font sizes below 10 don't count: `otherwise` stays then.
    [[nodiscard]] int fontSize(const char* name, int otherwise) const;
    /// Where a label stands in its widget: the middle when the layout doesn't say.
    [[nodiscard]] KXImgAnchor labelAnchor() const;

  private:
    KXUIEdit& edit_;
    const XMLNode& element_;
};
