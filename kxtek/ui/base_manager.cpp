/*
 * Keeps frames by name behind one current manager. A new manager takes that place in its
 * constructor and gives it up when destroyed; getInstance fills an empty place with a plain one.
 */
#include "kxtek/ui/base_manager.h"

#include "kxtek/ui/base_rect.h"

namespace {
UIBaseManager* current = nullptr;
}

UIBaseManager* UIBaseManager::getInstance() {
    if (!current) {
        static auto* const plain = new UIBaseManager;
        // Needed when a later manager has died: the static one exists already, and its constructor
        // doesn't run again.
        current = plain;
    }
    return current;
}

UIBaseManager::UIBaseManager() { current = this; }

UIBaseManager::~UIBaseManager() {
    // An older manager that dies leaves a newer one in place.
    if (current == this) current = nullptr;
}

void UIBaseManager::addRect(const std::string& name, std::unique_ptr<UIBaseRect> rect) {
    rects_[name] = std::move(rect);
}

UIBaseRect* UIBaseManager::getRect(const std::string& name) {
    const auto found = rects_.find(name);
    return found == rects_.end() ? nullptr : found->second.get();
}

bool UIBaseManager::destoryRect(const std::string& name) { return rects_.erase(name) != 0; }

void UIBaseManager::destoryAll() { rects_.clear(); }

std::unique_ptr<UIBaseRect> UIBaseManager::getDefaultRect(UIBaseComponent*) {
    const UIBaseRect* const standard = getRect("default");
    return standard ? standard->copy() : nullptr;
}
