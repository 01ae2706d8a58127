#pragma once

#include <string>
#include <vector>

#include "Classes/ui/text/multi_text.h"

/// The rich texts that can be seen in a node, in drawing order.
inline std::vector<std::string> shownTexts(const engine::Node* node) {
    std::vector<std::string> texts;
    if (!node->isVisible()) return texts;
    const auto* const block = dynamic_cast<const MultiText*>(node);
    if (block && block->getLayer()->getTextLength() > 0) texts.push_back(block->getLayer()->getText().toString());
    node->eachChild([&](const engine::Node* child) {
        for (std::string& text : shownTexts(child)) texts.push_back(std::move(text));
    });
    return texts;
}
