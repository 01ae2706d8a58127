/*
 * Shows the faces and puts the tapped one into the open chat room's input.
 */
#include "Classes/chat/panels/select_face.h"

#include "Classes/chat/room/chat_room.h"

namespace {

const PanelLayout kFacesLayout{"talking/ui_charubiaoqing-1.gui.xml", {"totalcontainers"}};

}  // namespace

bool SelectFace::init() {
    if (!open(kFacesLayout)) return false;
    onTapBeside("totalcontainers", &SelectFace::setClosedEvent);
    onTap({{"usertag", &SelectFace::pick}});
    return true;
}

void SelectFace::pick(Widget cell) {
    ChatRoom* const room = ChatRoom::current();
    if (!room) return;
    // The cell's user tag in the layout is the face's number. Without a room the tap does nothing
    // and the panel stays open.
    room->input().addFace(cell.as<KXUIEComponent>()->getEditUserTag());
    setClosedEvent();
}
