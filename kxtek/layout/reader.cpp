/*
 * Turns an element's attributes and children into typed values, by string conversions or, for
 * colours, fonts, pictures and frames, through KXUIEdit. Every operator() overload assigns its
 * output whatever the element holds, so a caller that wants to keep a default asks has() first, as
 * UIEScrollPan does. The reader only refers to the edit and the element and mustn't outlive them.
 */
#include "kxtek/layout/reader.h"

#include "kxtek/base/strings.h"
#include "kxtek/files/xml_node.h"
#include "kxtek/graphics/color.h"
#include "kxtek/layout/edit.h"
#include "kxtek/ui/base_image.h"
#include "kxtek/ui/base_rect.h"
#include "kxtek/ui/text/font.h"

bool LayoutReader::has(const char* name) const { return element_.isAttribute(name); }
const std::string& LayoutReader::text(const char* name) const { return element_.getAttribute(name); }

float LayoutReader::number(const char* name) const { return stringToFloat(text(name)); }

void LayoutReader::operator()(const char* name, std::string& out) const { out = text(name); }
void LayoutReader::operator()(const char* name, bool& out) const { out = stringToBool(text(name)); }
void LayoutReader::operator()(const char* name, int& out) const { out = stringToInt(text(name)); }
void LayoutReader::operator()(const char* name, float& out) const { out = number(name); }
void LayoutReader::operator()(const char* name, Color& out) const { out = edit_.toColor(text(name)); }
void LayoutReader::operator()(const char* name, KXFont& out) const { out = edit_.toFont(text(name)); }
void LayoutReader::operator()(const char* name, KXImgAnchor& out) const { out = stringToAnchor(text(name)); }

void LayoutReader::operator()(const char* atlas, const char* file, std::unique_ptr<UIBaseImage>& out) const {
    out = edit_.getUILayerImage(text(atlas));
    if (!out) out = edit_.getUILayerImage(text(file));
}

void LayoutReader::operator()(const char* child, std::unique_ptr<UIBaseRect>& out) const {
    out = edit_.getLayout(element_.findChild(child));
}

// A size that parses as 9, 0 or less gives `otherwise`; 10 is the first that counts.
int LayoutReader::fontSize(const char* name, int otherwise) const {
    const int size = stringToInt(text(name));
    return size > 9 ? size : otherwise;
}

KXImgAnchor LayoutReader::labelAnchor() const {
    const std::string& anchor = text("text_anchor");
    // Empty text is caught here, so that stringToAnchor() doesn't get to choose the anchor for it.
    return anchor.empty() ? C_C : stringToAnchor(anchor);
}
