#pragma once

#include <string>
#include <vector>

#include "Classes/ui/kit/text.h"
#include "kxtek/base/int_types.h"

class GameWorld;

// What the world's dialogs ask about, see AskedAbout. A purchase is a _PopInfo, and "changeLine" is about an Errand.

/// What "addPackWithTip" accepts.
struct OfferedCells {
    int offer;  // goes back as the server sent it
};

/// What "slicedDownload" fetches.
struct MissingPacks {
    std::vector<std::string> names;
    bool ahead = false;  // they are for a land that he hasn't entered: with them an exit lets him through
};

/// Offers to fetch the packs that the store has just found missing. What it finds later doesn't change the offer.
void offerDownload(const std::string& cancelAction, const Text& question, bool ahead = false);
