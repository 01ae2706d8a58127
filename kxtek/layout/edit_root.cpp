/*
 * Adds the entry sound after the base class has entered.
 */
#include "kxtek/layout/edit_root.h"

#include "kxtek/layout/ui_sound.h"

void KXUIEditRoot::onEnter() {
    KXUIEComponent::onEnter();
    playUISound(getSoundIn());
}
