/*
 * Brings a plot's actors on stage, directs them and takes them away. Looks are first stored under
 * a model id in the world's tables; adding an actor reads them, fills a new unit and hands it to
 * the world. This part remembers just the plot ids and looks the units up in the world when it
 * needs them. Clearing goes through those ids and then drops the named animations.
 */
#include "Classes/script/plot/plot_units.h"

#include <algorithm>

#include "Classes/units/actors/monster.h"
#include "Classes/units/actors/npc.h"
#include "Classes/units/figures/monster_sprite.h"
#include "Classes/world/appearances.h"
#include "Classes/world/game_world.h"
#include "Classes/world/named_animations.h"
#include "Classes/world/world_tools.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/nodes/sprite.h"

namespace {

constexpr int kBlackMaskTag = 99;
constexpr u8 kFriendlyActor = 1;
constexpr float kActorSheetLevel = 90;

}  // namespace

void PlotUnits::addPlotNpcModel(int id, const std::string& name, int variant, int picture, int scale) {
    const NpcInfo looks{.templateId = static_cast<u32>(id),
                        .variant = static_cast<u16>(variant),
                        .modelId = static_cast<u16>(picture),
                        .scale = static_cast<u16>(scale),
                        .name = name,
                        .title = {}};
    // emplace leaves an existing entry alone, and that is how the first model of an id holds.
    world_.part<Appearances>().npcs.emplace(looks.templateId, looks);
}

void PlotUnits::addPlotMonsterModel(int id, const std::string& name, int spare, int picture, int scale) {
    const MonsterInfo looks{.templateId = static_cast<u32>(id),
                            .attribute1 = 1,
                            .attribute2 = 1,
                            .name = name,
                            .value3 = static_cast<u16>(spare),
                            .modelId = static_cast<u16>(picture),
                            .scale = static_cast<u16>(scale),
                            .title = {}};
    world_.part<Appearances>().monsters.emplace(looks.templateId, looks);
}

Unit* PlotUnits::addPlotNpc(int plotId, const KXPoint& place, u16 /*direction*/, u32 model) {
    // A repeated id gives back the unit that is there, and the new place and model are ignored.
    // The id must not be 0: ordinary units carry that, so the search could return one of them.
    if (Unit* const there = getSpFromPlotId(plotId)) return there;
    const NpcInfo* const looks = world_.getNpcMode(model);
    if (!looks) return nullptr;
    Npc* const npc = Npc::initNpc();
    npc->setUId(static_cast<u64>(plotId));
    npc->templateId = model;
    npc->setNpcName(looks->name);
    npc->setTitle(looks->title);
    npc->setShow(looks->variant, looks->modelId);
    return enter(npc, plotId, place, looks->scale);
}

Unit* PlotUnits::addPlotMonster(int plotId, const KXPoint& place, u16 direction, u32 model, bool alwaysShowName) {
    if (Unit* const there = getSpFromPlotId(plotId)) return there;
    const MonsterInfo* const looks = world_.getMonsterMode(model);
    if (!looks) return nullptr;
    Monster* const monster = Monster::initMonster();
    monster->isBoss = alwaysShowName;
    monster->getRoleShow()->changeDir(direction);
    monster->setModeId(model);
    monster->setUnitName(looks->name);
    monster->setTitle(looks->title);
    monster->getMonsterSprite()->setShow(looks->modelId, /*pinned=*/false, kActorSheetLevel);
    // The actor stands still at first; plotUnitMove brings a speed with its target.
    monster->moveData.setSpeed(0);
    monster->setLevel(1);
    monster->setHP(1);
    monster->setMaxHP(1);
    monster->setMP(1);
    monster->setMaxMP(1);
    return enter(monster, plotId, place, looks->scale);
}

// The common last step for NPCs and monsters. The unit gets its plot id, place and listeners
// before it joins the world, so it is complete once others can find it. The id is noted for
// clearPlotUnit.
Unit* PlotUnits::enter(Unit* unit, int plotId, const KXPoint& place, u16 scale) {
    unit->setPlotID(plotId);
    unit->setPosition(place);
    unit->relation = kFriendlyActor;
    unit->setSpriteScale(scale);
    unit->setTouchListner(&world_);
    unit->setAddSpriteListner(&world_);
    world_.addSp(unit, /*listed=*/true, worldTools::kUnitLayer);
    plotIds_.push_back(plotId);
    return unit;
}

// Searches the world's list at every call instead of keeping pointers, so a unit that has left the
// list isn't returned.
Unit* PlotUnits::getSpFromPlotId(int plotId) const {
    for (const auto& unit : world_.getAllSprite())
        if (unit->getPlotID() == plotId) return unit.get();
    return nullptr;
}

void PlotUnits::removePlotUnit(int plotId) {
    // Ordinary units have the plot id 0; without this test the search could pick one of them for
    // removal.
    if (plotId == 0) return;
    if (const auto listed = std::ranges::find(plotIds_, plotId); listed != plotIds_.end()) plotIds_.erase(listed);
    world_.removeSp(getSpFromPlotId(plotId));
}

void PlotUnits::clearPlotUnit() {
    // The loop runs over a list of its own, because removePlotUnit erases from plotIds_. With the
    // ids 5 and 7 the loop holds both, while the member is already empty.
    for (const int plotId : std::exchange(plotIds_, {})) removePlotUnit(plotId);
    world_.part<NamedAnimations>().clear();
}

// A plot id goes before a template id: 12 means the actor 12 if there is one, and otherwise a unit
// of template 12.
Unit* PlotUnits::actor(int id) const {
    Unit* const unit = getSpFromPlotId(id);
    return unit ? unit : world_.getSpFromTemId(static_cast<u32>(id));
}

void PlotUnits::plotUnitMove(int id, u8 type, const KXPoint& target, s16 direction, s16 speed) {
    world_.addMove(actor(id), type, target, direction, speed, static_cast<s16>(GameWorld::dirctionToDegree(direction)));
}

void PlotUnits::showUnit(int id, bool show) {
    if (Unit* const unit = actor(id)) unit->setVisible(show);
}

void PlotUnits::roleDoAction(Unit* unit, s16 action) {
    // Null, or a unit that isn't a UnitSprite, makes the cast null and is passed over.
    if (const auto* const sprite = dynamic_cast<UnitSprite*>(unit)) sprite->getRoleShow()->setAction(action);
}

void PlotUnits::blackMask(Unit* unit) {
    constexpr float kScreens = 5;
    if (!unit || !unit->getParent()) return;
    const engine::Size screen = KXUIEditDecode::getRealUsedScreenSize();
    engine::Sprite* const dark = engine::Sprite::create();
    // Five screens each way leave a wide margin around the view: a screen of 960 by 640 gives 4800
    // by 3200.
    dark->setTextureRect({0, 0, screen.width * kScreens, screen.height * kScreens});
    dark->setColor({0, 0, 0});
    dark->setOpacity(200);
    dark->setPosition(unit->getPosition());
    // The mask becomes a neighbour of the unit, not its child, so it stays where it was put when
    // the unit moves.
    unit->getParent()->addChild(dark, 0, kBlackMaskTag);
}

void PlotUnits::removeBlackMask(Unit* unit) {
    // The mask is found by its tag in the parent, so another unit with the same parent would serve
    // as well.
    if (unit && unit->getParent()) unit->getParent()->removeChildByTag(kBlackMaskTag);
}
