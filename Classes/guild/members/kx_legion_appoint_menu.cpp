/*
 * Shows the choice of posts on top of a member's menu, sends the chosen one to the server, and
 * closes when the answer comes. Other code opens it through the hook registered here.
 */
#include "Classes/guild/members/kx_legion_appoint_menu.h"

#include "Classes/guild/members/legion_members.h"
#include "Classes/net/records/guild/member_requests.h"
#include "Classes/social/social_hooks.h"

namespace {

const PanelLayout kAppointLayout{"pelk_zongmen/ui_zongmen3-1.gui.xml", {"kuang2", "btn1", "btn2", "btn3"}};

TopUIEditNode* addAppointMenu(engine::Node* parent, u32 memberId) {
    // The open menu already has a parent and stays with its member, so a second call adds nothing
    // and returns null.
    if (KXLegionAppointMenu::getInstance()) return nullptr;
    KXLegionAppointMenu* const menu = KXLegionAppointMenu::node(memberId);
    Widget(parent).add(menu);
    return menu ? menu->getSurfaceNode() : nullptr;
}

const HookFilling kAppointMenuHook{socialHooks::addAppointMenu, addAppointMenu};

}  // namespace

bool KXLegionAppointMenu::init() {
    if (!openPart(kAppointLayout)) return false;
    onTap({{"btn#", [this](int position) { appointPosition(memberId_, static_cast<u8>(position)); }}});
    onReply({{LPromotionResponse::kCode, &KXLegionAppointMenu::onAppointed, &KXLegionAppointMenu::onRefused}});
    return true;
}

void KXLegionAppointMenu::setClosedEvent() {
    setClosed();
    safeRemoveFromParent();  // no manager does
}

void KXLegionAppointMenu::appointPosition(u32 memberId, u8 position) {
    if (memberId == 0) return;
    requests.requestEach(LPromotionResponse::kCode, [=] { LPromotionRequest(memberId, position).send(); });
}

void KXLegionAppointMenu::onAppointed() {
    if (!requests.answered()) return;  // somebody else's appointment
    // The parent is looked up before setClosedEvent takes this panel out of it. Success closes the
    // member's menu as well, whereas onRefused closes this panel alone.
    if (auto* const menu = dynamic_cast<MenuController*>(getParent())) menu->setClosed();
    setClosedEvent();
}

void KXLegionAppointMenu::onRefused() {
    if (requests.answered()) setClosedEvent();
}
