/*
 * Keeps the declared layouts in a linked list and opens them for panels. A constructor puts its
 * object at the head and the destructor unlinks it, so the list holds just the living ones.
 * Opening asks the loader for a surface, checks the needed widgets and only then connects the
 * listener.
 */
#include "VarskMobileCom/Ui/ui_edit/panel_layout.h"

#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/base/log.h"

namespace {
PanelLayout* newest = nullptr;  // set before any constructor runs
}  // namespace

PanelLayout::PanelLayout(const char* file, std::initializer_list<const char*> widgets,
                         std::initializer_list<const char*> needed)
    : file_(file), widgets_(widgets), needed_(needed), next_(std::exchange(newest, this)) {}

PanelLayout::~PanelLayout() {
    // Walks over the links, not the objects, so the head and a later entry are unlinked the same
    // way.
    PanelLayout** place = &newest;
    while (*place != this) place = &(*place)->next_;
    *place = next_;
}

std::vector<const PanelLayout*> PanelLayout::all() {
    std::vector<const PanelLayout*> layouts;
    for (const PanelLayout* layout = newest; layout; layout = layout->next_) layouts.push_back(layout);
    return layouts;
}

TopUIEditNode* PanelLayout::open(UIEditTouchListener* listener) const {
    TopUIEditNode* const surface = KXUIEditDecode::getInstance()->createFromFile(file_);
    if (!surface) {
        engine::logError("%s: can't open this layout", file_);
        return nullptr;
    }
    for (const char* const widget : needed_) {
        if (surface->getUINode(widget)) continue;
        engine::logError("%s has no widget \"%s\"", file_, widget);
        return nullptr;  // nobody adds the surface: it goes at the end of the frame
    }
    // Comes after the check, so a surface that is given up has no listener.
    surface->setTouchListener(listener);
    return surface;
}

std::vector<std::string> PanelLayout::missingIn(const TopUIEditNode& surface) const {
    std::vector<std::string> missing;
    for (const auto* const list : {&widgets_, &needed_})
        for (const char* const widget : *list)
            if (!surface.getUINode(widget)) missing.emplace_back(widget);
    return missing;
}
