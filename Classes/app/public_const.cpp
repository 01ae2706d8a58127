/*
 * Holds the one process-wide object and reads the animation settings when they are first asked
 * for.
 */
#include "Classes/app/public_const.h"

#include "kxtek/files/ini.h"

// Defined here because destroying the unique_ptr needs the full IniSimpleToolA, which the header
// only declares.
PublicConst::PublicConst() = default;
PublicConst::~PublicConst() = default;

PublicConst* PublicConst::getInstance() {
    static PublicConst constants;
    return &constants;
}

const IniSimpleToolA* PublicConst::getAnimConfig() {
    if (animConfig_) return animConfig_.get();
    auto config = std::make_unique<IniSimpleToolA>();
    // A failed load is not remembered, so the next call tries the file again.
    if (config->LoadFile("config/animconfig.ini") == 0) animConfig_ = std::move(config);
    return animConfig_.get();
}
