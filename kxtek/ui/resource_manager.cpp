/*
 * Keeps the one instance in a pointer of its own; after release, getInstance makes a new one.
 */
#include "kxtek/ui/resource_manager.h"

#include <utility>

namespace {
UIResourceManager* instance = nullptr;
}

UIResourceManager* UIResourceManager::getInstance() {
    if (!instance) instance = new UIResourceManager;
    return instance;
}

void UIResourceManager::release() { delete std::exchange(instance, nullptr); }
