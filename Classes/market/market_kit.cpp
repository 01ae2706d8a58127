#include "Classes/market/market_kit.h"

#include "Classes/items/item_slots.h"
#include "Classes/net/records/items/prop_item_display.h"
#include "Classes/store/pack.h"
#include "Classes/store/user_data.h"
#include "kxtek/layout/text_input.h"
#include "kxtek/ui/scroll_node.h"
#include "kxtek/ui/text/simple_text_input.h"

namespace {

SimpleTextInput* fieldOf(engine::Node* input) {
    auto* const widget = dynamic_cast<KXUITextInput*>(input);
    return widget ? widget->getTextField() : nullptr;
}

}  // namespace

BagWatch::BagWatch(std::function<void()> onChange) : bag_(store().getPacksack()), onChange_(std::move(onChange)) {
    if (bag_) bag_->setListener(this);
}

BagWatch::~BagWatch() {
    if (bag_) bag_->removeListener(this);
}

NameInput::NameInput(Widget input, u16 mostCharacters, std::function<void()> onDone)
    : input_(input.node()), onDone_(std::move(onDone)) {
    SimpleTextInput* const field = fieldOf(input_.get());
    if (!field) return;
    field->setMaxCharCount(mostCharacters);
    field->addIMEListener(this);
}

NameInput::~NameInput() {
    if (SimpleTextInput* const field = fieldOf(input_.get())) field->removeIMEListener(this);
}

bool NameInput::detachWithIME(UIBaseComponent*) {
    if (onDone_) onDone_();
    return true;
}

void hideSideBar(Widget pane) {
    if (KXUIScrollNode* const list = pane.scrollNode()) list->setShowSideBar(false);
}

std::vector<PropItemDisplay*> sellableItems() {
    std::vector<PropItemDisplay*> items;
    if (const Pack* const bag = store().getPacksack())
        for (const auto& [slot, item] : bag->getItems())
            if (item && item->tradable && !item->locked) items.push_back(item.get());
    return items;
}

void showSellable(Widget canvas, const PropItemDisplay* item, std::function<void(const PropItemDisplay&)> onTap) {
    if (!item) return void(canvas.clear());
    ItemShow* const slot = showItem(canvas, item, [id = item->unitId, onTap = std::move(onTap)] {
        const Pack* const bag = store().getPacksack();
        if (const PropItemDisplay* const present = bag ? bag->getItemByUnitId(id) : nullptr) onTap(*present);
    });
    if (slot) slot->setNewIcon(item->newFlag);
}
