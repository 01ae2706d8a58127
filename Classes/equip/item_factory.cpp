/*
 * Turns a tab index into a new tab. INTENSIFY_AUTO gives null like an unknown value, so the caller
 * settles on a real tab first.
 */
#include "Classes/equip/item_factory.h"

#include "Classes/equip/inlay/kx_equip_set.h"
#include "Classes/equip/strengthen/kx_equip_strengthen.h"
#include "Classes/equip/train/kx_equip_train.h"

ItemMenu* ItemFactory::createItemMenu(_INTENSIFY_INDEX index) {
    if (index == INTENSIFY_TRAIN) return KXEquipTrain::node();
    if (index == INTENSIFY_STRENGTHEN) return KXEquipStrengthen::node();
    return index == INTENSIFY_SET ? KXEquipSet::node() : nullptr;
}
