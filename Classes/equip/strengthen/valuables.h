#pragma once

#include <optional>

#include "Classes/equip/equip_judging.h"
#include "Classes/equip/strengthen/materials.h"

/// Why a piece may be too good to be fed, compared with what is worn on its part. They are checked in this order.
enum class Worth { Score, Attribute, Quality };

struct Valuable {
    Worth checkStage = Worth::Score;
    int checkMatIndex = 0;    // the entry of the selection
    std::string attribute{};  // the name of the wanted one
};

/// The first one from this check and this entry on.
[[nodiscard]] std::optional<Valuable> findValuable(const MaterialSelection::Items& items, Worth firstCheck,
                                                   int firstEntry, std::span<const checkAttr> wanted);
