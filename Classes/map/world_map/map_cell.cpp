/*
 * Builds one region from its layout and ties the widgets to maps by their user tags. A walk over
 * the content sets pictures and access for each map and finds the hero's button on the way. Taps
 * are passed on to the window, which changes the face shown or closes.
 */
#include "Classes/map/world_map/map_cell.h"

#include "Classes/map/world_map/world_map_listener.h"
#include "Classes/map/world_map/world_map_manager.h"
#include "Classes/store/user_data.h"
#include "VarskMobileCom/Ui/ui_edit/button.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "kxtek/ui/scroll_node.h"

namespace {

int mapIdOf(Widget widget) {
    const auto* const component = widget.as<KXUIEComponent>();
    // -1 stands for a widget that can carry no tag.
    return component ? component->getEditUserTag() : -1;
}

}  // namespace

bool MapCell::init() {
    TopUIEditNode* const surface = KXUIEditDecode::getInstance()->createFromFile(entry_.regionLayout);
    if (!surface) return false;
    surface->setTouchListener(this);
    addChild(surface);
    ui = surface;
    const Widget content = ui["mapContent"];
    if (!content) return false;

    Widget herosButton;
    content.node()->eachChild([&](Widget widget) {
        const WM* const map = WorldMapListener::GetWorldMapInfo(mapIdOf(widget));
        if (!map) return;
        updateMapPartState(widget, *map);
        // The first button of the hero's map is kept for later: marking him adds a child to the
        // button's parent, which mustn't happen during the walk over its children.
        if (!herosButton && map->mapId == store().mapId && widget.as<KXUIButtonExt>()) herosButton = widget;
    });
    if (entry_.mapId == store().mapId) ShowUser(herosButton);

    onTap({{"levelMap2", &MapCell::openMap},
           {"ditu_detail", &MapCell::openMap},
           {"but", [this] { window_.backToMap(); }},
           {"close", [this] { window_.WMM_Unactive(); }}});
    arrows_ = EdgeArrows(ui, ui["di"]);
    arrows_.update();
    scheduleUpdate();
    return true;
}

void MapCell::updateMapPartState(Widget widget, const WM& map) {
    // The least level itself is enough: a map from level 30 is open at 30. The pictures follow
    // suit, "mapnamea12.png" for an open map 12 and "mapnameb12.png" for a closed one.
    const bool open = store().level >= map.minLevel;
    const auto showPicture = [&](const char* kind) {
        widget.clearFrame().setPicture(
            kxStringFormat("{0%s}{1%s}{2%s}{3%d}.png", kMapPictures, kind, open ? "a" : "b", map.mapId),
            /*stretch=*/false);
    };
    const std::string name = widget.name();
    if (name == "levelMapName") return showPicture("mapname");
    if (name == "levelMapLv") return showPicture("maplevel");
    if (name != "levelMap2") return;
    widget.enable(open);
    if (open && WorldMapListener::Instance()->isMainPart(map.mapId))
        addMapEffect(*widget.node(), "worldcity_effect", widget.middle());
}

void MapCell::ShowUser(Widget button) {
    if (!button) return;
    // One order above the button, so that the button doesn't cover the mark.
    addMapEffect(*button.parent().node(), "minimap_self", button.position() + button.middle(),
                 button.node()->getZOrder() + 1);
    if (KXUIScrollNode* const scroll = ui["di"].scrollNode()) scroll->setCameraAt(button.node(), /*axis=*/1);
}

void MapCell::openMap(Widget button) {
    if (button.as<KXUIButtonExt>()) window_.WMM_ToDetailed(mapIdOf(button));
}
