#include "Classes/app/public_const.h"

PublicConst* PublicConst::getInstance() {
    static PublicConst constants;
    return &constants;
}
