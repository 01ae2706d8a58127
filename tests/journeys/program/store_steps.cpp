// What the client has been told, whoever shows it.

#include "Classes/combat/defend_self_ai.h"
#include "Classes/net/records/character/personal_attribute_response.h"
#include "Classes/net/records/fight/kx_auto_fight_set_response.h"
#include "Classes/net/records/items/prop_item_display.h"
#include "Classes/net/records/tasks/task_list_notifify.h"
#include "Classes/store/fast.h"
#include "Classes/store/pack.h"
#include "Classes/store/team_info.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/game.h"
#include "Classes/units/hero/user.h"
#include "tests/journeys/program/step.h"

namespace {

// Puts the values into one list from left to right, as the comma fold guarantees, so journeys can
// rely on positions. The explicit array type makes a row without values [] instead of null.
template <class... Values>
Json::Value row(const Values&... values) {
    Json::Value list(Json::arrayValue);
    (list.append(Json::Value(values)), ...);
    return list;
}

// Lists what describe returns for the elements, in the container's own order. An empty container
// gives [], which a journey can loop over just like a full one.
Json::Value each(const auto& all, const auto& describe) {
    Json::Value list(Json::arrayValue);
    for (const auto& one : all) list.append(describe(one));
    return list;
}

// A pack that isn't there gives null, while an empty one gives a list with just its size. The size
// comes last, after the rows: two items in a pack of 30 make [[...], [...], 30], so a reader has
// to split off the last element before looping.
Json::Value items(const Pack* pack) {
    if (!pack) return {};
    Json::Value list = each(pack->getItems(), [](const auto& entry) {
        return row(entry.first, entry.second->name, entry.second->count, entry.second->refineLevel);
    });
    list.append(pack->getPackSize());
    return list;
}

Json::Value attributes(const PersonalAttributeResponse& hero) {
    return row(hero.maxHp, hero.maxMp, hero.fightPower, hero.power, hero.agility, hero.intelligence, hero.spirit,
               hero.physicalAttackMax, hero.magicAttackMax, hero.physicalDefence, hero.magicDefence);
}

// Describes the slots as [on, proportion, itemId], in the order of the response. The response is
// used unchecked, so it has to be there once the defence is.
Json::Value potions(const DefendSelfAI& defence) {
    return each(defence.getAutoFightSetResponse()->items,
                [](const KXDefendItem& slot) { return row(slot.on, slot.proportion, slot.itemId); });
}

// Collects the facts anew at each call, so a journey sees changes by asking again. Two kinds of
// absence differ here: "life", "attributes", "potions" and "tasks" are left out while their source
// is missing, but "worn", "bag" and "fashion" are there with null.
const JourneyStep kStore{
    "store", [](const Json::Value&) {
        const UserData& known = store();
        // Lets each() take lists of plain values, which need no row of their own.
        const auto number = [](auto value) { return Json::Value(value); };
        Json::Value facts;
        facts["purse"] = row(known.money, known.diamond, known.crystal, known.score, known.coupon);
        facts["hero"] = row(known.name, known.level, known.pkMode, known.playerTitle);
        // These two come from the hero on the map, not from the store, so they are missing while
        // no hero is running even if the "hero" row is filled.
        if (const User* const hero = running::hero()) facts["life"] = row(hero->getMaxHP(), hero->getMaxMP());
        if (known.personalAttribute) facts["attributes"] = attributes(*known.personalAttribute);
        facts["worn"] = items(known.getEquipPack());
        facts["bag"] = items(known.getPacksack());
        facts["fashion"] = items(known.getFashionPacksack());
        facts["quick slots"] = each(known.fastBar, [](const auto& slot) { return row(slot->id, slot->isAvailable()); });
        if (known.protectionAI) facts["potions"] = potions(*known.protectionAI);
        facts["guild"] = row(known.guildName, known.guildPost, known.guildRights, known.getGuildState());
        facts["team"] = each(g_vTeamInfo, [](const TeamInfo& one) { return row(one.name, one.isLeader, one.online); });
        facts["plots"] = each(known.playedPlots, number);
        facts["guides"] = each(known.playedGuides, number);
        facts["waiting"] = each(known.backLogData, number);
        facts["red points"] =
            each(known.funcRedMap, [](const auto& entry) { return row(entry.first, entry.second.count); });
        if (known.taskList)
            facts["tasks"] = each(known.taskList->missions,
                                  [](const auto& task) { return row(task->name, task->state, task->progress); });
        return facts;
    }};

}  // namespace
