/*
 * Shows the dungeons, monsters and exits of a map as three lists under sliding headers, with at
 * most one unfolded. ShowTable() fills all three, while updateDungeons() refreshes just the first.
 * Both go through fill(), which copies hidden template widgets into rows and remembers them in
 * added_ for the next removal. A tapped row is marked first and then handed to the callback.
 */
#include "Classes/map/world_map/map_lists.h"

#include <algorithm>

#include "Classes/map/world_map/map_decor.h"
#include "Classes/map/world_map/world_map_listener.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/kit/soft_guide.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "engine/nodes/label.h"
#include "engine/run/action.h"
#include "kxtek/layout/component.h"
#include "kxtek/ui/scroll_node.h"

namespace {

// Indexed by List, so the order must be that of the lists.
constexpr int kKindOfList[] = {MapinfoElement::kDungeon, MapinfoElement::kMonster, MapinfoElement::kTransfer};
constexpr TextId kTimesADay{1, 3052};
constexpr SoftGuide kDungeonGuide{"SmallMap", 3, "ThreeSet", "ThreeAction.ini"};

constexpr float kRowIndent = 5;
constexpr float kRowOverlap = 2;
constexpr float kHeaderGap = 7;
constexpr float kFoldSeconds = 0.2f;
// The highlight lies below the rows, and a row with the finger above its neighbours.
enum RowOrder { kHighlightOrder = 100, kRowOrder = 101, kGuidedRowOrder = 999, kBadgeOrder = 1002 };

std::vector<MapinfoElement> ofKind(std::vector<MapinfoElement> elements, int kind) {
    std::erase_if(elements, [&](const MapinfoElement& element) { return element.kind != kind; });
    return elements;
}

void addBadge(Widget row) {
    engine::Sprite* const badge = UIResourcesManage::spriteWithFile(kMapPictures + "tuijian.png");
    if (!badge) return;
    badge->setScaleY(-1);
    badge->setAnchorPoint({0, 0.5f});
    badge->setPosition({0, row.middle().y});
    row.node()->addChild(badge, kBadgeOrder, kBadgeOrder);
}

}  // namespace

MapLists::MapLists(Widget layout, OnChosen onChosen) : layout_(layout), onChosen_(std::move(onChosen)) {
    // The row, its separator and the highlight are templates or marks of the layout; they stay
    // hidden until a row needs them.
    for (int list = 0; list < kListCount; ++list) {
        for (const char* const pattern : {"xuanz", "itemHighLight", "zs"}) part(pattern, list).hide();
        part("itemHighLight", list).disable();
        part("gundong", list).scrollVertically();
    }
}

// ---- Rows ----

std::string MapLists::captionOf(const MapinfoElement& element) {
    if (element.kind == MapinfoElement::kMonster) return kxStringFormat("{0%s} Lv.{1%d}", element.name, element.level);
    if (element.kind == MapinfoElement::kDungeon) {
        // An open dungeon shows both counts, as in "Cave(1/3)"; a closed one shows the second
        // count and the text for times a day.
        if (element.isOpen())
            return kxStringFormat("{0%s}({1%d}/{2%d})", element.name, element.firstCount, element.secondCount);
        return kxStringFormat("{0%s}({1%d}{2%s})", element.name, element.secondCount, kTimesADay.str());
    }
    const WM* const map = WorldMapListener::getItemMapDataWithName(element.name);
    // An exit to a known map adds its levels, as in "Harbour(10-20)"; otherwise the bare name has
    // to do.
    return map ? element.name + kxStringFormat("({0%d}-{1%d})", map->minLevel, map->maxLevel)
               : std::string(element.name);
}

int MapLists::colourOf(const MapinfoElement& element) {
    if (element.kind == MapinfoElement::kTransfer) return kGoldYellow;
    if (element.kind != MapinfoElement::kDungeon) return kWarningRed;
    // Being inactive outweighs the highlight.
    return !element.active ? kParchment : element.highlight ? kGoldYellow : kWarningRed;
}

void MapLists::ShowTable(const std::vector<MapinfoElement>& elements) {
    // Cleared for the new map, so that the finger shows again only if recommend() finds it due.
    guideShown_ = false;
    for (const List list : {kDungeons, kMonsters, kExits}) {
        const std::vector<MapinfoElement> listed = ofKind(elements, kKindOfList[list]);
        const std::vector<Widget> rows = fill(list, listed);
        part("itemHighLight", list).hide();
        part("gundong", list).scrollTo(0, 0);
        if (list == kDungeons) recommend(rows, listed, /*countGuide=*/true);
    }
    // Exits open first when there are no dungeons, even if there are monsters.
    unfold(added_[kDungeons].empty() ? kExits : kDungeons, /*slide=*/false);
}

void MapLists::updateDungeons(const std::vector<MapinfoElement>& dungeons) {
    if (dungeons == dungeons_) return;  // a finger may lie on a row
    // A refresh doesn't use up one of the guide's showings. The finger still returns to the new
    // row if it was shown before and no row has been chosen since.
    recommend(fill(kDungeons, dungeons), dungeons, /*countGuide=*/false);
}

std::vector<Widget> MapLists::fill(List list, const std::vector<MapinfoElement>& elements) {
    if (list == kDungeons) dungeons_ = elements;
    // The separators are in added_ too, so they go along with the rows.
    for (const engine::Ref<engine::Node>& node : std::exchange(added_[list], {})) node->removeFromParent();
    std::vector<Widget> rows;
    if (!part("xuanz", list) || !part("gundong", list)) return rows;
    // Rows keep the order of the elements; recommend() relies on it to find the dungeon of a row
    // by its index.
    for (const MapinfoElement& element : elements)
        rows.push_back(CreateLegionItem(list, element, static_cast<int>(rows.size())));
    // The bounds are taken anew once all rows are in place.
    if (KXUIScrollNode* const scroll = part("gundong", list).scrollNode()) scroll->resetBounds();
    return rows;
}

Widget MapLists::CreateLegionItem(List list, const MapinfoElement& element, int index) {
    const Widget row = part("xuanz", list).copy(index).enable().rename("LegionItem");
    // With a row height of 40 the step is 38, which puts the third row at 76.
    const float y = (row.size().height - kRowOverlap) * static_cast<float>(index);
    const auto add = [&](Widget widget, const char* nodeName) {
        if (auto* const node = widget.as<KXNode>()) node->setNodeName(nodeName);
        part("gundong", list).add(widget.moveTo(kRowIndent, y).node());
        added_[list].emplace_back(widget.node());
    };
    add(row, "Map_ItemName");
    row.setOrder(kRowOrder);
    // A separator lies at the top of its row, so the first row has none.
    if (index > 0 && part("zs", list)) add(part("zs", list).copy(index), "Map_ItemSep");

    const auto colour = static_cast<u32>(colourOf(element));
    engine::Label* const label = engine::Label::create(captionOf(element), {.font = "Helvetica-Bold",
                                                                            .size = 20,
                                                                            .box = row.size(),
                                                                            .vAlign = engine::VAlign::Center,
                                                                            .color = colour,
                                                                            .underline = colour});
    label->setScaleY(-1);
    label->setPosition(row.middle());
    row.add(label);
    // The handler holds copies, because the vector of elements may be gone by the time of the tap.
    return row.onTap([this, list, row, element] {
        choose(list, row);
        onChosen_(element);
    });
}

/// The dungeon that the player looks for, and those that serve the task that he came for. A finger points at the first
/// of the latter, the first three times.
void MapLists::recommend(const std::vector<Widget>& rows, const std::vector<MapinfoElement>& dungeons,
                         bool countGuide) {
    u32 lookedFor = store().autoRunDungeonId;
    guided_ = nullptr;
    for (std::size_t i = 0; i < rows.size(); ++i) {
        const bool forTask = dungeons[i].recommended == 1 && store().worldMapDungeonInfo;
        const bool found = lookedFor != 0 && dungeons[i].dungeonId == lookedFor;
        // Cleared at the first match, so a second row with the same id gets no badge on this
        // account.
        if (found) lookedFor = 0;
        if (forTask || found) addBadge(rows[i]);
        if (!forTask || guided_) continue;
        // Remembered even when no finger is due. From here on later rows of the task get their
        // badge and nothing more.
        guided_ = rows[i].node();
        if (countGuide && kDungeonGuide.isDue()) {
            guideShown_ = true;
            kDungeonGuide.used();
        }
        if (guideShown_) rows[i].showFinger().node()->setZOrder(kGuidedRowOrder);
    }
}

void MapLists::choose(List list, Widget row) {
    // Once the player has chosen, a refresh of the dungeons must not bring the finger back.
    guideShown_ = false;
    Widget(guided_.get()).showFinger(false);
    // The old row is unchecked before the new one is checked; the other way round, a second tap on
    // the same row would leave it unchecked.
    Widget(chosen_.get()).check(false);
    chosen_ = row.check().node();
    for (int each = 0; each < kListCount; ++each) part("itemHighLight", each).show(each == list);
    const Widget light = part("itemHighLight", list);
    light.moveTo(light.position().x, row.position().y - 5).setOrder(kHighlightOrder);
}

// ---- Folding ----

void MapLists::toggle(List list) {
    part("itemHighLight", kDungeons).hide();
    // An empty list doesn't open. For the list already open kListCount is passed, which matches no
    // list and so folds them all.
    if (!added_[list].empty()) unfold(unfolded_ == list ? kListCount : list, /*slide=*/true);
}

/// Folds all others. The list shows once the headers have made room.
void MapLists::unfold(int list, bool slide) {
    unfolded_ = list;
    // The room is taken from the first pane for all three lists.
    const float room = part("gundong", kDungeons).size().height + (slide ? 0 : 5);
    const float step = part("b", kDungeons).size().height + kHeaderGap;
    const float top = part("page_", kDungeons).position().y;
    for (int each = 0; each < kListCount; ++each) {
        layout_[kxStringFormat("b{0%d}a", each + 1)].show(each == list);
        const Widget pane = part("gundong", each).show(each == list && !slide);
        const Widget header = part("page_", each);
        if (!header) continue;
        // Headers below the open list move down by the room. With top 10, step 40 and room 200,
        // opening the second list puts them at 10, 50 and 290. With kListCount none is below, and
        // they close up.
        const engine::Point place{header.position().x,
                                  top + step * static_cast<float>(each) + (each > list ? room : 0)};
        // Ends a slide still under way, whose last step would show or hide its pane by the former
        // choice.
        header.node()->stopAllActions();
        if (!slide) {
            header.moveTo(place.x, place.y);
            continue;
        }
        const auto showPane = [pane, shown = each == list] { pane.show(shown); };
        header.node()->runAction(
            engine::sequence({engine::moveTo(kFoldSeconds, place), engine::callFunction(showPane)}));
    }
}
