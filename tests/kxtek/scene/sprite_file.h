#pragma once

#include "kxtek/resource/reader_base.h"
#include "kxtek/resource/resource_unit.h"

/// A resource file that was never on disk: a sprite and its images, whose pictures lie in "save://sheets".
struct SpriteFile : KXReaderBase {
    SpriteFile(KXImageConfig images, KXSpriteConfig sprite) : KXReaderBase("save://sheets/effect.xml") {
        add(std::move(images));
        add(std::move(sprite));
    }
};
