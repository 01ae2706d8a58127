/*
 * Opens one layout that holds three explanations and leaves visible only the one whose index was
 * given at construction, then lets the panel grow from the touch point.
 */
#include "Classes/items/character/equip_attribute_show.h"

#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "engine/run/director.h"
#include "engine/run/touch_dispatcher.h"

namespace {

const PanelLayout kExplanationLayout{"pelk_jiaose/ui_shuxingshuoming.gui.xml",
                                     {"zhandoushuxing", "jichushuxing", "zuiezhi", "close"}};

}  // namespace

bool EquipAttributeShow::init() {
    if (!open(kExplanationLayout)) return false;
    getSurface()->setTouchEnable(false);
    // The order of the names is the page number: page_ 1 leaves jichushuxing visible, and a number
    // outside 0 to 2 hides all three.
    for (int page = 0; const char* const pane : {"zhandoushuxing", "jichushuxing", "zuiezhi"})
        ui[pane].show(page++ == page_);
    return true;
}

void EquipAttributeShow::setUIAppearEffect() {
    engine::Director& director = engine::Director::get();
    // The size is set first because the animation is given it.
    setContentSize(director.getWinSize());
    appear =
        UIAppear::createScaleAnimationByPosition(this, getContentSize(), director.touches().getTouchingPoint(), this);
    appear->runAppearAnimation();
}
