#pragma once

#include <map>
#include <string>

#include "kxtek/particles/effect.h"
#include "kxtek/particles/template_element.h"

/// A layer of an effect template as the content editor writes it. What isn't given is missing in it.
struct LayerText {
    std::map<std::string, std::string> fields;
    std::string appearance = {}, shape = {}, timeline = {}, affects = {};  // elements

    [[nodiscard]] std::string toString() const {
        std::string text =
            "<layer>" + appearance + shape + "<timeline>" + timeline + "</timeline><affects>" + affects + "</affects>";
        for (const auto& [name, value] : fields) text += "<" + name + ">" + value + "</" + name + ">";
        return text + "</layer>";
    }
};

/// Particles that stand still where they are born, ten a tick, and live for four ticks.
inline LayerText stillLayer() {
    return {{{"particle__min__age", "4"},
             {"particle__max__age", "4"},
             {"particles__per__frame", "10"},
             {"particles__capacity", "100"},
             {"particles__continued", "true"},
             {"is__local__coordinate", "true"},
             {"origin__scale__x", "1"},
             {"origin__scale__y", "1"},
             {"spawn__damp", "1"}}};
}

inline std::string effectText(const std::string& layers) {
    return "<root><com.vard.rpg.template.TEffect><id>7</id><name>fire</name><particles><layers>" + layers +
           "</layers></particles></com.vard.rpg.template.TEffect></root>";
}

inline std::unique_ptr<CPEffect> effectOf(const LayerText& layer) {
    const auto root = XMLNode::parseFromText(effectText(layer.toString()));
    return std::make_unique<CPEffect>(TemplateElement(root.get()));
}
