/*
 * Turns an XML file into an effect: its id, name and bounds, and one show layer built from each
 * child of the layers element.
 */
#include "kxtek/particles/effect.h"

#include "kxtek/particles/appearance.h"
#include "kxtek/particles/template_element.h"

std::unique_ptr<CPEffect> CPEffect::createFromFile(const std::string& path) {
    const auto root = XMLNode::parseFromFile(path);
    return root ? std::make_unique<CPEffect>(TemplateElement(root.get())) : nullptr;
}

CPEffect::CPEffect(const TemplateElement& root) {
    const TemplateElement effect = root.child("com.vard.rpg.template.TEffect");
    id_ = effect.integer("id");
    name_ = effect.text("name");
    const TemplateElement particles = effect.child("particles");
    if (const TemplateElement box = particles.child("bounding__box"))
        bounds_ = KXRect(static_cast<float>(box.integer("x")), static_cast<float>(box.integer("y")),
                         static_cast<float>(box.integer("width")), static_cast<float>(box.integer("height")));
    // ParticleSystemExt walks this list from the back, so the layer added last here is the first
    // one drawn and lies under the others.
    particles.child("layers").eachChild(
        [this](const TemplateElement& layer) { layers_.push_back(std::make_unique<ParticleShowLayer>(layer)); });
}
