/*
 * Puts looping animations on the map where the player can leave it. Every mark goes through
 * addMark, which wraps the effect in a node and gives that to the map; gates build on this with a
 * rectangle and labels. markFlyPoints and markExits take their places from the store, and
 * markExits also writes to it when it passes an exit to the event manager.
 */
#include "Classes/map/map_marks.h"

#include <algorithm>
#include <cmath>

#include "Classes/map/game_map.h"
#include "Classes/settings/colours.h"
#include "Classes/settings/text_parse.h"
#include "Classes/store/map_kinds.h"
#include "Classes/store/running.h"
#include "Classes/store/user_data.h"
#include "Classes/units/figures/frame_effect_node.h"
#include "Classes/world/yq_event_manager.h"
#include "engine/nodes/label.h"

namespace {

constexpr float kExitLabelY = -141;
constexpr int kFirstExitKindText = 189;  // of table 1: safe, dangerous
constexpr engine::Point kUsedExit{-100, -100};

/// A mark lies behind whoever stands on it.
int markOrder(const engine::Point& place) {
    // A mark at y 500 is ordered at 470, so a unit standing up to 30 pixels above its place is
    // still drawn over it.
    constexpr int kSink = 30;
    return static_cast<int>(place.y) - kSink;
}

engine::Size addExitLabel(KXNode& gate, const std::string& text, u32 colour, float y) {
    engine::Label* const label =
        engine::Label::create(text, {.font = "Helvetica-Bold", .size = 22, .box = {}, .color = colour, .outline = 8});
    // The map's y points down, so the label is turned over to read upright. With its anchor on the
    // lower edge the text then grows upward from y.
    label->setScaleY(-1);
    label->setAnchorPoint({0.5f, 0});
    label->setPosition({0, y});
    gate.addChild(label);
    return label->getContentSize();
}

KXNode& addGate(GameMap& map, const engine::Point& place) {
    KXNode& gate = *addMark(map, place, loopingEffect("uieffect/city_dump/output/city_dump.xml", "city_dump"));
    // Centred on the place. Once the camera no longer sees this, the labels vanish with the gate.
    gate.setRect({-340, -283, 680, 566});
    return gate;
}

void addExit(GameMap& map, const NEXT_MAP& next, const engine::Point& place, bool tellKind) {
    KXNode& gate = addGate(map, place);
    const bool dangerous = next.kind != 0;
    engine::Size kind;
    if (tellKind) {
        // Kind 0 takes text 189, kind 1 text 190.
        const std::string text = TextParse::getString(1, kFirstExitKindText + next.kind);
        kind = addExitLabel(gate, text, dangerous ? kWarningRed : kLeafGreen, kExitLabelY);
    }
    // The name stands above the kind: over a label 30 high it is at -171. When no kind is told,
    // the size is zero and the name takes -141 itself.
    const float nameY = kExitLabelY - std::trunc(kind.height);
    const engine::Size name = addExitLabel(gate, next.name, kSkyBlue, nameY);
    if (!dangerous || !tellKind) return;
    if (engine::Sprite* const swords = engine::Sprite::create("pelkui/res/picture/mainui1/pk.png")) {
        swords->setScaleY(-1);
        // Left of the wider label: with widths of 80 and 120 it is at -120 / 2 - 26 = -86.
        swords->setPosition({-std::max(kind.width, name.width) / 2 - 26, nameY});
        gate.addChild(swords);
    }
}

}  // namespace

KXNode* addMark(GameMap& map, const engine::Point& place, FrameEffectNode* effect) {
    KXNode* const mark = KXNode::node();
    mark->setAnchorPoint({0.5f, 0.5f});
    mark->setPosition(place);
    mark->addChild(effect);
    map.addSprite(mark, markOrder(place), 0);
    return mark;
}

void moveMark(KXNode& mark, const engine::Point& place) {
    mark.setPosition(place);
    // Without this the mark would keep the drawing order of its old place.
    mark.setZOrder(markOrder(place));
}

KXNode* addDungeonGate(GameMap& map, const engine::Point& place, const std::string& caption) {
    KXNode& gate = addGate(map, place);
    addExitLabel(gate, caption, kLeafGreen, kExitLabelY);
    return &gate;
}

FrameEffectNode* loopingEffect(const std::string& path, const std::string& animation) {
    FrameEffectNode* const effect = FrameEffectNode::spriteWithNULL(nullptr);
    effect->loadAnimation(path, animation, /*pinned=*/true, 100);
    effect->setAction(0, /*restart=*/true);
    effect->schedule(&FrameEffectNode::updateFrame, 0.05f);
    return effect;
}

/// A wide fly point is a row or column of tiles, and has one mark.
void markFlyPoints(GameMap& map) {
    FlyPoint marked;
    for (const FlyPoint& point : store().flyPoints) {
        // Compared with the last marked point, not the last one seen: of (10, 5), (10, 6) and (10,
        // 7) only the first is marked.
        if (point.x == marked.x || point.y == marked.y) continue;
        addMark(map, tileCorner(point.x, point.y),
                loopingEffect("v2q/tiaozhuandian/output/effect.xml", "tiaozhuandian"));
        marked = point;
    }
}

void markExits(GameMap& map) {
    UserData& player = store();
    const bool tellKind = player.mapKind != map_kind::kDungeon || player.mapSubKind == map_sub_kind::kBigWorld;
    // In these two kinds of dungeon the exits are shown at once as well, but only by name, without
    // kind or swords.
    const bool open =
        tellKind || player.mapSubKind == map_sub_kind::kWarGodTower || player.mapSubKind == map_sub_kind::kCengJin;
    for (NEXT_MAP& next : player.nextMaps) {
        for (engine::Point& exit : next.exits) {
            const int x = static_cast<int>(exit.x);
            const int y = static_cast<int>(exit.y);
            if (open) {
                addExit(map, next, tileCentre(x, y), tellKind);
                continue;
            }
            YQEventManager::getEventManager()->addTelePot(&map, next.name, x, y);
            // The tile has been read by now. Only the first exit of each next map goes to the
            // event manager.
            exit = kUsedExit;
            break;
        }
    }
}
