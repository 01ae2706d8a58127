/*
 * Draws what the growth tabs have in common: the part frames with their red points, the highlight,
 * the board of items, flying lights and item icons. Widgets are found by name, with a part's slot
 * as the number in it. Children are reordered by their z-order so that highlight and icons lie
 * behind what they belong to.
 */
#include "Classes/equip/growth_tab.h"

#include "Classes/growth/growth_looks.h"
#include "Classes/items/item_slots.h"
#include "Classes/items/item_texts.h"
#include "Classes/ui/kit/attached.h"
#include "engine/run/action.h"

Widget GrowthTab::Effect::playOn(Widget widget, bool loop) const { return widget.playUiEffect(name, loop); }

Widget GrowthTab::Effect::playAt(Widget layer, const engine::Point& place, bool loop) const {
    return playOn(layer, loop).moveTo(place.x, place.y);
}

bool GrowthTab::openTab(const PanelLayout& layout) {
    if (!openPart(layout)) return false;
    ui.disableAll({"1ceng", "2cengb", "teshuceng", "zudangceng"});
    setBackGound(true);
    return true;
}

void GrowthTab::showPower(u32 power) const { ui["zhandoulizi"].setText(Text(kPowerLabel) + std::to_string(power)); }

void GrowthTab::preparePartFrame(const GrowthPart& part, int redPoints, std::function<void()> onChosen) const {
    // The rename comes last, since the child is looked up by its plain name. For slot 3 it is then
    // called zbkuang3, so a second call for that part wouldn't find it.
    partFrame(part)["zbkuang"].onTap(std::move(onChosen)).rename("zbkuang" + std::to_string(part.slot));
    // With a base of 1330, slot 3 wears red point 1333.
    ui.at("buweidi", part.slot).showRedPoint(redPoints + part.slot);
}

void GrowthTab::highlight(const GrowthPart& part) {
    const Widget layer = ui["2cengb"];
    const Widget frame = partFrame(part);
    if (highlightSelect_) highlightSelect_->removeFromParent();
    highlightSelect_ = Effect{"lt_xuanzhong"}.playAt(layer, growthLooks::middleIn(layer, frame), /*loop=*/true).node();
    // One below the frame's own z-order, so the frame covers the middle of the effect.
    if (highlightSelect_ && frame) layer.node()->reorderChild(highlightSelect_.get(), frame.node()->getZOrder() - 1);
}

void GrowthTab::showItemBoard(bool shown) const {
    ui["wupinban"].show(shown);
    ui["teshuceng"].show(!shown);
}

Widget GrowthTab::throwLight(Widget layer, const engine::Point& from, const engine::Point& to, float seconds,
                             Effect flash, std::function<void()> onArrival) {
    // Without a layer nothing flies, and onArrival isn't called either.
    if (!layer) return {};
    engine::Node* const ball = engine::autoreleased(new engine::Node);
    ball->setPosition(from);
    layer.add(ball);
    Effect{"daojuguangqiu"}.playOn(ball, /*loop=*/true);
    // Everything is captured by value, because the flight ends long after this method has
    // returned. The ball removes itself last.
    const auto arrive = [layer, to, flash, onArrival](engine::Node* arrived) {
        flash.playAt(layer, to);
        if (onArrival) onArrival();
        arrived->removeFromParent();
    };
    ball->runAction(engine::sequence({engine::moveTo(seconds, to), engine::callWithNode(arrive)}));
    return ball;
}

ItemShow* GrowthTab::showIconBehind(Widget canvas, int icon, int quality, int count, u8 advanceTag) {
    ItemShow* const slot = slotIn(canvas);
    if (!slot) return nullptr;
    slot->updateItem(static_cast<s16>(icon), count, static_cast<s8>(quality), 0, advanceTag);
    // A negative z-order puts the icon behind children that have 0 or more.
    canvas.node()->reorderChild(slot, -1);
    return slot;
}

void GrowthTab::removeIcon(Widget canvas) { detach<ItemShow>(canvas.node()); }
