/*
 * Shows the guild's text with a count of its characters and sends a changed one to the server
 * under the NPC's id. The panel listens to its own text area, so that typing and deleting refresh
 * the count, and to guild news, which can close it. The text last sent is remembered, and the
 * reply is compared with it before it may replace what stands in the area.
 */
#include "Classes/guild/hall/legion_declaration.h"

#include "Classes/guild/guild_widgets.h"
#include "Classes/guild/hall/legion_npc_menu.h"
#include "Classes/net/records/guild/legion_requests.h"
#include "Classes/net/records/guild/legion_responses.h"
#include "Classes/ui/text/combox_text_input_area.h"

namespace {

const PanelLayout kDeclarationLayout{"juntuan/ui_juntuan5.gui.xml", {"nrk", "2", "shuoming", "qd", "close"}, {"nrk"}};
constexpr TextId kDeclarationChanged{24, 119};

}  // namespace

LegionDeclaration* LegionDeclaration::node(bool editable, const std::string& text, u64 npcId,
                                           LegionNotifyCenter* center) {
    LegionDeclaration* const panel = initPanel(new LegionDeclaration(npcId, center));
    if (!panel) return nullptr;
    // area_ is there by now: initPanel gave a panel, and init succeeds just when the area could be
    // made.
    panel->area_->setEnable(editable);
    panel->showText(text);
    showPanel(panel);
    return panel;
}

LegionDeclaration::~LegionDeclaration() {
    // The area holds a plain pointer to this panel and must not call it once it is gone. area_ is
    // null if init gave up early.
    if (area_) area_->inputListener = nullptr;
}

bool LegionDeclaration::init() {
    if (!open(kDeclarationLayout) || !(area_ = addTextArea(ui["nrk"], kWarningRed))) return false;
    onTap({{"qd", &LegionDeclaration::ModifyDecla}});
    onReply({{LModifyDeclarResponse::kCode, &LegionDeclaration::HandleModifyDecla}});
    ui["srwz"].disable().enableChildren(false);  // its own field lies over the area
    area_->inputListener = this;
    return true;
}

void LegionDeclaration::setClosedEvent() {
    setClosed();
    LegionNpcMenu::showAgain();
}

void LegionDeclaration::onUIHandler(_LegionUIType type, int) {
    // Once the user no longer belongs to the guild, the panel closes the usual way, which also
    // brings the NPC's menu back.
    if (endsMembership(type)) setClosedEvent();
}

void LegionDeclaration::showText(const std::string& text) {
    area_->setString(text);
    UpdatePageInfo();
}

void LegionDeclaration::UpdatePageInfo() {
    // Twelve characters with room for 200 read "12/200". The widget below shows while the area is
    // empty.
    ui["2"].setText(markup("{0%d}/{1%d}", area_->getTextSize(), area_->getMaxCount())).setColor(0xFFFFFF);
    ui["shuoming"].show(area_->getTextSize() == 0);
}

void LegionDeclaration::ModifyDecla() {
    // A copy is kept because the user can type on before the reply comes.
    sent_ = area_->getString();
    LModifyDeclarRequest(npcId_, sent_).send();
}

void LegionDeclaration::HandleModifyDecla(NetDataPackage* package) {
    const std::string& stored = readLegionReply<LModifyDeclarResponse>(package).body;
    // If "abc" was sent and the area holds "abcd" by now, the stored text would wipe out the new
    // letter, so it isn't shown.
    if (!package->failed() && area_->getString() == sent_) showText(stored);  // else he writes on
    warn(kDeclarationChanged);
}
