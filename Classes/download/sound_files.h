#pragma once

#include <string>

#include "kxtek/base/int_types.h"

// Only kept: nothing in the game calls these. Sounds that come in packs and are played from files: the sound engine of
// this version reads banks and needs none.

/// Copies the sounds that "/sound/soundlist.txt" names out of the patch store, where they are new.
void processSoundFile();
/// Whether the file is missing in this size. One of another size is deleted.
bool isNeedCopySound(const std::string& path, s64 size);
bool copySoundData(const std::string& path);
