#pragma once

#include <json/value.h>

#include <string>
#include <unordered_map>
#include <vector>

#include "engine/gl/witness.h"
#include "tests/journeys/program/covers.h"

/// What a player sees of one frame: the widgets and texts that were drawn, where, and in which order. Boxes are
/// [left, top, right, bottom] in the layouts' units (see step.h), cut to what clips and the screen leave of them.
class Sight final : public engine::DrawWitness {
  public:
    /// Watches until it dies, and holds no node: it is asked before anything else happens.
    Sight();
    ~Sight();
    Sight(const Sight&) = delete;
    Sight& operator=(const Sight&) = delete;

    /// {"nodes": [[id, parent, name, kind, order, box, enabled]], "texts": [[node, [[text, box]]]]}. The nodes are the
    /// widgets, the owners of texts, and all above these.
    [[nodiscard]] Json::Value report() const;
    /// The text that stands for one that a table lacks; empty when none was drawn.
    [[nodiscard]] std::string missingText() const;

    [[nodiscard]] Covers takeCovers() { return std::move(covers_); }

    /// The node and all above it as [id, name, kind], for nodes that may not have been drawn.
    [[nodiscard]] static Json::Value lineageOf(const engine::Node* node);
    [[nodiscard]] static std::string nameOf(const engine::Node& node);

    void onNode(engine::Node& node) override;
    void onText(std::span<const Piece> pieces, float opacity) override;
    void onQuads(const engine::Batch::Material& material, std::span<const engine::Quad> quads) override;

  private:
    struct Drawn {
        const engine::Node* parent = nullptr;
        std::string name;
        const std::type_info* type = nullptr;
        int order = -1;  // of drawing; -1 for one that only holds others
        engine::Rect box;
        bool enabled = false;
    };
    struct Text {
        const engine::Node* owner;
        std::vector<Piece> pieces;
    };
    Drawn& note(const engine::Node& node);

    std::unordered_map<const engine::Node*, Drawn> nodes_;
    std::vector<Text> texts_;
    Covers covers_;
    const engine::Node* drawing_ = nullptr;
    bool drawsWidget_ = false;
    int order_ = 0;
};
