/*
 * Offers the things that can be put into a chat line. setXY places the box by the point it is
 * given, and onTouchInUE either replaces the panel with the one chosen or adds the hero's place to
 * the open room's input and closes.
 */
#include "Classes/chat/panels/insertsomething.h"

#include "Classes/chat/panels/channel_setting.h"
#include "Classes/chat/panels/select_face.h"
#include "Classes/chat/panels/select_item.h"
#include "Classes/chat/room/chat_room.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"

namespace {

const PanelLayout kInsertLayout{"talking/ui_charu-1.gui.xml", {"cr", "charu", "zhanshi", "zuobiao", "shezhi"}};

}  // namespace

bool Insertsomething::init() { return static_cast<bool>(open(kInsertLayout)); }

void Insertsomething::setXY(const engine::Point& point) {
    constexpr float kDesignHeight = 640;
    const Widget box = ui["cr"];
    if (!box) return;
    const engine::Size screen = KXUIEditDecode::getRealUsedScreenSize(), size = box.size();
    // The panel isn't on the UI layer yet, so y still points up here.
    const engine::Point at = box.parent().node()->convertToNodeSpace(point);
    // The root stands in the middle of screens that are wider than it.
    const float left = std::min(at.x, screen.width - box.parent().position().x - size.width);
    const float top = std::min(screen.height - at.y, screen.height - size.height);
    // On a screen 640 high, a point at y 200 and a box 100 high give a top of 440 and a final y of
    // 340, so the box ends at the point.
    box.moveTo(left - 0.3f * size.height, top - (screen.height - kDesignHeight) - size.height);
}

void Insertsomething::onTouchInUE(const std::string& name, UIBaseComponent*) {
    // showPanel closes this panel while its own method is still running, so the reference keeps it
    // alive until the return.
    const engine::Ref<Insertsomething> held(this);
    if (name == "charu") return showPanel(SelectFace::node(), /*closeCurrent=*/true);
    if (name == "zhanshi") return showPanel(SelectItem::node(getControllerMenuManage()), /*closeCurrent=*/true);
    if (name == "shezhi") return showPanel(ChannelSetting::node(), /*closeCurrent=*/true);
    if (name == "zuobiao" && ChatRoom::current()) ChatRoom::current()->input().addlocation();
    setClosedEvent();
}
