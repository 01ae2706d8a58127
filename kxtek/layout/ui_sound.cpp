/*
 * Passes positive sound numbers to the director's listener, if there is one.
 */
#include "kxtek/layout/ui_sound.h"

#include "engine/run/director.h"

void playUISound(int id) {
    engine::GameSoundListener* const sound = engine::Director::get().getSoundListener();
    if (sound && id > 0) sound->playUIEffect(id, 1);
}
