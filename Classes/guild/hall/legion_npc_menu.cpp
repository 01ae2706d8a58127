/*
 * Shows the dialogue of a guild's NPC: its name, its figure and a list of entries that can be
 * tapped. getLegionNpcMenu builds the panel first and introduces the NPC afterwards, since the
 * name and the figure go into widgets that init opens. createDialog rebuilds the whole list from
 * the titles of LegionManager, at the start and again when guild news arrives. A tap ends in
 * choose, which hands the entry to LegionManager.
 */
#include "Classes/guild/hall/legion_npc_menu.h"

#include "Classes/guild/legion_manager.h"
#include "Classes/tasks/npc/npc_inter_controller.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/text/kx_text_show.h"
#include "Classes/units/actors/npc.h"
#include "Classes/units/figures/frame_effect_node.h"
#include "kxtek/ui/scroll_node.h"

namespace {

const PanelLayout kGuildNpcLayout{"shangdian/ui_npc.gui.xml", {"npcname", "neirong", "gongneng", "1", "close"}};

/// The NPC's figure stands on the box's floor, and is made smaller where it wouldn't fit.
void showFigure(Widget box, const Npc& npc) {
    // kGuildNpcLayout doesn't list the box "npc", so a layout without it still opens and merely
    // shows no figure.
    if (!box) return;
    Npc* const figure = Npc::initNpc();
    figure->setShow(0, static_cast<u16>(npc.getModelId()));
    box.add(figure);
    const CollisionShap& bounds = figure->getBody()->getVisibleBounds();
    const float width = bounds.x2 - bounds.x1, height = bounds.y2 - bounds.y1;
    // Empty bounds would divide by zero below.
    if (width <= 0 || height <= 0) return;
    figure->setPosition({box.middle().x, box.size().height - 10});
    // A figure of 400 by 300 in a box of 200 by 300 gets min(1, 0.5, 1) = 0.5; the 1 keeps a small
    // figure from being enlarged.
    figure->setScale(std::min({1.0f, box.size().width / width, box.size().height / height}));
}

}  // namespace

LegionNpcMenu* LegionNpcMenu::getLegionNpcMenu(NpcInterController* controller, Npc* npc, LegionNotifyCenter* center) {
    LegionNpcMenu* const menu = controller && npc ? initPanel(new LegionNpcMenu(controller, center)) : nullptr;
    if (menu) menu->introduce(*npc);
    return menu;
}

bool LegionNpcMenu::init() {
    if (!open(kGuildNpcLayout)) return false;
    onTap({{"close", [this] { controller_->goBack(0, this); }}});
    ui["gongneng"].scrollVertically();
    createDialog();
    return true;
}

void LegionNpcMenu::introduce(const Npc& npc) const {
    ui["npcname"].setText(npc.getNpcName());
    showFigure(ui["npc"], npc);
    LegionManager::Intance()->LM_SetNPC(npc.getUnitId());
}

void LegionNpcMenu::onUIHandler(_LegionUIType type, int) {
    // The comparison rests on the order of _LegionUIType: a value added before kLegionChanged
    // rebuilds the list too.
    if (type <= kLegionChanged || type == kLegionPostChanged) createDialog();
}

void LegionNpcMenu::createDialog() {
    ui["neirong"].clip().clearAll().setRichText("...............");
    std::vector<int> entries;
    // Entries without a title are left out, so a row's place isn't its entry number: with titles
    // for 0 and 3 alone, the second row stands for 3.
    for (int entry = 0; entry < LegionManager::kMenuEntries; ++entry)
        if (!LegionManager::LM_GetLegionMenuTitle(entry).empty()) entries.push_back(entry);
    const Widget list = ui["gongneng"];
    float y = 0;
    // Rows differ in height once fillEntry has run, so each starts where the last one ended:
    // heights of 40 and 60 put them at 0 and 40.
    for (const Widget& row : fillRows(list, ui["1"], entries, std::bind_front(&LegionNpcMenu::fillEntry, this)))
        y += row.moveTo(0, y).size().height;
    if (KXUIScrollNode* const scroll = list.scrollNode()) scroll->resetBounds();
}

/// The entry and its button are as high as the title needs.
void LegionNpcMenu::fillEntry(Widget row, int entry) {
    row["b2"].setPicture("pelkui/res/big_picture/npc2.png", /*stretch=*/false);
    const Widget button = row["b1"].rename("question").enable().onTap([this, entry] { choose(entry); });
    const Widget label = row["b3"].setText("");
    const KXTextShow* const title = label.setRichText(markup(LegionManager::LM_GetLegionMenuTitle(entry)));
    if (!title) return;
    // What the row has beyond its label is kept as a margin: a row of 50 with a label of 30 and a
    // title of 60 becomes 80 high.
    const float height = static_cast<float>(title->getHeigh()) + row.size().height - label.size().height;
    for (const Widget& each : {row, button}) each.resize(each.size().width, height);
}

// The first two entries leave the menu visible. After the others it is hidden, not closed, so that
// showAgain can bring it back, as LegionCreate does when it exits.
void LegionNpcMenu::choose(int entry) {
    LegionManager& guild = *LegionManager::Intance();
    if (entry == LegionManager::kListEntry) return guild.LM_Menu1();
    if (entry == LegionManager::kLeaveEntry) return guild.LM_Menu4();
    if (entry == LegionManager::kCreateEntry) guild.createLegion();
    if (entry == LegionManager::kDeclarationEntry) guild.LM_Menu3();
    setVisible(false);
}
