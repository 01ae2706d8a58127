/*
 * Records what one frame draws and turns it into JSON for the journey. While a Sight lives it is
 * the present witness: onNode sets the node being drawn and its order, and the texts and quads
 * that follow are booked under these. Boxes are worked out at that moment, from the matrix and
 * scissor then in force, and can't be had later. After the frame, report and missingText read what
 * was gathered. Nodes are kept as bare pointers, so both must be asked while the nodes still live.
 */
#include "tests/journeys/program/sight.h"

#include <cxxabi.h>

#include <cmath>
#include <memory>
#include <typeindex>

#include "Classes/ui/text/cc_label_dynamic.h"
#include "VarskMobileCom/Ui/base_ui/component.h"
#include "engine/gl/matrix.h"
#include "engine/gl/state.h"
#include "engine/run/director.h"
#include "kxtek/layout/component.h"
#include "tests/journeys/program/step.h"

namespace {

// Texts fainter than this are left out, as a player could hardly see them.
constexpr float kLeastOpacity = 0.1f;

/// Of something that is drawn now.
engine::Rect visiblePart(const engine::Rect& local) {
    // The six numbers are the flat part of the matrix: its two axes and, in 12 and 13, the shift.
    // The scissor then cuts the box.
    const engine::Director& director = engine::Director::get();
    const auto& m = engine::modelViewMatrix().m;
    const engine::Rect world = engine::AffineTransform{m[0], m[1], m[4], m[5], m[12], m[13]}.apply(local);
    const engine::Size& screen = director.getUISize();
    const engine::gl::Scissor part = engine::gl::within(engine::gl::scissor(), world);
    // The scissor counts from the bottom, boxes from the top. On a screen 640 high, a part at y
    // 100 with height 50 gets its top at 640 - 100 - 50 = 490.
    const engine::Rect pixels(part.x, screen.height - part.y - part.height, part.width, part.height);
    const engine::Rect seen = pixels.intersection({{}, screen});
    const engine::Point scale = director.getViewScale();
    // From pixels to the layouts' units: at a scale of 2, a width of 200 pixels becomes 100.
    return {placeOfPixel(seen.origin), {seen.size.width / scale.x, seen.size.height / scale.y}};
}

template <class... Values>
Json::Value listOf(Values&&... values) {
    Json::Value list(Json::arrayValue);
    (list.append(Json::Value(std::forward<Values>(values))), ...);
    return list;
}

Json::Value edgesOf(const engine::Rect& box) {
    // Null tells that nothing of the box can be seen. Otherwise fractions are cut off, so 10.7
    // becomes 10.
    if (box.empty()) return {};
    return listOf(int(box.minX()), int(box.minY()), int(box.maxX()), int(box.maxY()));
}

// The address serves as the id. It holds only while the node lives, as a later node may get the
// same one.
Json::UInt64 idOf(const engine::Node* node) { return reinterpret_cast<std::uintptr_t>(node); }

// Each type is demangled once and then kept. The demangler's buffer comes from malloc, hence
// std::free; if it fails, the raw name is used. The returned reference stays good because the map
// doesn't move its elements when it grows.
const std::string& kindOf(const std::type_info& type) {
    static std::unordered_map<std::type_index, std::string> known;
    std::string& kind = known[type];
    if (kind.empty()) {
        const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr),
                                                          std::free);
        kind = name ? name.get() : type.name();
    }
    return kind;
}

}  // namespace

// There is one place for a witness, so a second Sight would take it from the first, and the end of
// either empties it.
Sight::Sight() { present = this; }
Sight::~Sight() { present = nullptr; }

// The first class that fits decides. A KXUIEComponent answers even with an empty name, while a
// UIComponent without one lets the node's own name be tried.
std::string Sight::nameOf(const engine::Node& node) {
    if (const auto* const widget = dynamic_cast<const KXUIEComponent*>(&node)) return widget->getName();
    const auto* const component = dynamic_cast<const UIComponent*>(&node);
    if (component && !component->getName().empty()) return component->getName();
    const auto* const named = dynamic_cast<const KXNode*>(&node);
    return named ? named->getNodeName() : "";
}

// Adds the node and then its ancestors, up to the first that is known already, whose own ancestors
// are then known too. The reference stays good while the recursion inserts more, since an
// unordered_map never moves its elements. Ancestors added here keep order -1 until they are drawn
// themselves.
Sight::Drawn& Sight::note(const engine::Node& node) {
    const auto [entry, isNew] = nodes_.try_emplace(&node);
    Drawn& drawn = entry->second;
    if (!isNew) return drawn;
    drawn.parent = node.getParent();
    drawn.name = nameOf(node);
    drawn.type = &typeid(node);
    if (drawn.parent) note(*drawn.parent);
    return drawn;
}

void Sight::onNode(engine::Node& node) {
    drawing_ = &node;
    // Nodes that are skipped below count as well, so the orders in a report may have gaps but
    // still tell what was drawn later.
    ++order_;
    const auto* const component = dynamic_cast<const UIBaseComponent*>(&node);
    drawsWidget_ = component != nullptr;
    // A nameless leaf that is no widget isn't worth an entry. If it draws a text, onText still
    // adds it.
    if (!component && node.getChildren().empty() && nameOf(node).empty()) return;
    Drawn& drawn = note(node);
    drawn.order = order_;
    drawn.box = visiblePart({{}, node.getContentSize()});
    drawn.enabled = component && component->isEnable();
}

void Sight::onText(std::span<const Piece> pieces, float opacity) {
    if (!drawing_ || opacity < kLeastOpacity) return;
    // Such a label has one of its own for each character.
    const bool isCharacter = dynamic_cast<const CCLabelDynamic*>(drawing_->getParent());
    const engine::Node* const owner = isCharacter ? drawing_->getParent() : drawing_;
    note(*owner).order = order_;
    // Characters drawn in a row for one label become pieces of one text: "abc" from three nodes
    // gives one entry with three pieces. Any other text starts an entry of its own.
    if (!isCharacter || texts_.empty() || texts_.back().owner != owner) texts_.push_back({owner, {}});
    for (const Piece& piece : pieces) texts_.back().pieces.push_back({piece.text, visiblePart(piece.box)});
}

void Sight::onQuads(const engine::Batch::Material& material, std::span<const engine::Quad> quads) {
    // Only what widgets draw is taken as cover, under the order of the widget that drew it.
    if (drawsWidget_) covers_.add(order_, material, quads);
}

std::string Sight::missingText() const {
    for (const Text& text : texts_) {
        // The pieces are joined first, or the marker would be missed in a label that draws each
        // character by itself.
        std::string whole;
        for (const Piece& piece : text.pieces) whole += piece.text;
        if (whole.find("null text") != std::string::npos) return whole;
    }
    return {};
}

Json::Value Sight::report() const {
    Json::Value nodes(Json::arrayValue);
    // The map yields nodes in no set order, so a reader must sort by the order field. A node
    // without a parent has 0 for its parent's id.
    for (const auto& [node, drawn] : nodes_)
        nodes.append(listOf(idOf(node), idOf(drawn.parent), drawn.name, kindOf(*drawn.type), drawn.order,
                            edgesOf(drawn.box), drawn.enabled));
    Json::Value texts(Json::arrayValue);
    for (const Text& text : texts_) {
        Json::Value pieces(Json::arrayValue);
        for (const Piece& piece : text.pieces) pieces.append(listOf(piece.text, edgesOf(piece.box)));
        texts.append(listOf(idOf(text.owner), std::move(pieces)));
    }
    Json::Value all;
    all["nodes"] = std::move(nodes);
    all["texts"] = std::move(texts);
    return all;
}

Json::Value Sight::lineageOf(const engine::Node* node) {
    Json::Value lineage(Json::arrayValue);
    // From the node itself up to the root. A null node gives an empty list, which finger_down uses
    // to say that nothing new took the touch.
    for (; node; node = node->getParent()) lineage.append(listOf(idOf(node), nameOf(*node), kindOf(typeid(*node))));
    return lineage;
}
