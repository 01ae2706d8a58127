#pragma once

#include <unordered_map>

#include "kxtek/layout/edit.h"

/// What a loader has loaded, by the names that layouts give it. The loader is one holder among others: an entry that
/// nobody else holds isn't shown anywhere.
///
/// For the loaders' own sources. Nearly every panel includes their headers, which stay light without this.
struct KXUIEdit::Cache {
    std::unordered_map<std::string, std::shared_ptr<KXImage>> images;  // null for those that can't be loaded
    std::unordered_map<std::string, std::shared_ptr<KXResourceUnit>> units;
};
