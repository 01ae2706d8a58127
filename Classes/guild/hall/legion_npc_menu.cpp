#include "Classes/guild/hall/legion_npc_menu.h"

#include "Classes/guild/legion_manager.h"
#include "Classes/tasks/npc/npc_inter_controller.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/units/frame_effect_node.h"
#include "Classes/units/npc.h"

namespace {

const PanelLayout kGuildNpcLayout{"shangdian/ui_npc.gui.xml", {"npcname", "neirong", "gongneng", "1", "close"}};

/// The NPC's figure stands on the box's floor, and is made smaller where it wouldn't fit.
void showFigure(Widget box, const Npc& npc) {
    if (!box) return;
    Npc* const figure = Npc::initNpc();
    figure->setShow(0, static_cast<u16>(npc.getModelId()));
    box.add(figure);
    const CollisionShap& bounds = figure->getBody()->getVisibleBounds();
    const float width = bounds.x2 - bounds.x1, height = bounds.y2 - bounds.y1;
    if (width <= 0 || height <= 0) return;
    figure->setPosition({box.middle().x, box.size().height - 10});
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
    createDialog();
    return true;
}

void LegionNpcMenu::introduce(const Npc& npc) const {
    ui["npcname"].setText(npc.getNpcName());
    showFigure(ui["npc"], npc);
    LegionManager::Intance()->LM_SetNPC(npc.getUnitId());
}

void LegionNpcMenu::onUIHandler(_LegionUIType type, int) {
    if (type <= kLegionChanged || type == kLegionPostChanged) createDialog();
}

void LegionNpcMenu::createDialog() {
    ui["neirong"].clear().setRichText("...............");
    std::vector<int> entries;
    for (int entry = 0; entry < LegionManager::kMenuEntries; ++entry)
        if (!LegionManager::LM_GetLegionMenuTitle(entry).empty()) entries.push_back(entry);
    fillRows(ui["gongneng"], ui["1"], entries, [this](Widget row, int entry) {
        row["b2"].setPicture("pelkui/res/big_picture/npc2.png", /*stretch=*/false);
        row["b3"].setText("").setRichText(markup(LegionManager::LM_GetLegionMenuTitle(entry)), {.middle = true});
        row["b1"].onTap([this, entry] { choose(entry); });
    });
}

void LegionNpcMenu::choose(int entry) {
    LegionManager& guild = *LegionManager::Intance();
    if (entry == LegionManager::kListEntry) return guild.LM_Menu1();
    if (entry == LegionManager::kLeaveEntry) return guild.LM_Menu4();
    entry == LegionManager::kCreateEntry ? guild.createLegion() : guild.LM_Menu3();
    setVisible(false);
}
