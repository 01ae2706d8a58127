/*
 * Measures how a list of lines is filled, paged and drawn. Filling is set beside the same work
 * done by hand on a plain node, and drawing 1000 lines beside drawing 10. The items are made
 * before the timed loops, so what counts is the handling and not the construction. An autorelease
 * pool is opened first in each benchmark and so outlives the lists and items made after it.
 */
#include "Classes/ui/list/ui_base_list.h"

#include <benchmark/benchmark.h>

#include "Classes/ui/list/ui_list_base_item.h"
#include "engine/gl/batch.h"
#include "kxtek/ui/base_rect.h"
#include "kxtek/ui/scroll_node.h"

namespace {

using engine::Ref;

constexpr int kLineHeight = 40;
constexpr int kSizeInPage = 25;

// The Refs keep the items alive when a round empties the list or the parent, so the same ones can
// be added again in the next round.
std::vector<Ref<UIListBaseItem>> items(int count) {
    std::vector<Ref<UIListBaseItem>> all;
    for (int i = 0; i < count; ++i) all.emplace_back(UIListBaseItem::getListItem(nullptr, {}, false));
    return all;
}

void BM_ListIsFilledAndEmptied(benchmark::State& state) {
    const engine::AutoreleasePool pool;
    const auto all = items(static_cast<int>(state.range(0)));
    const Ref<UIBaseList> list = UIBaseList::node();
    list->initList(400, kLineHeight);
    for (auto _ : state) {
        for (const auto& item : all) list->addLineNode(item.get());
        list->removeAll();
    }
    state.SetItemsProcessed(state.iterations() * state.range(0));
}
BENCHMARK(BM_ListIsFilledAndEmptied)->Arg(25)->Arg(1000)->Unit(benchmark::kMicrosecond);

/// The yardstick: the same nodes put into their places by hand.
void BM_NodeIsFilledAndEmptied(benchmark::State& state) {
    const engine::AutoreleasePool pool;
    const auto all = items(static_cast<int>(state.range(0)));
    const Ref<engine::Node> parent = engine::Node::create();
    for (auto _ : state) {
        float y = 0;
        int place = 0;
        for (const auto& item : all) {
            item->setPosition(0, y);
            // Does by hand what a line of the list needs: the place, the touch size of 400 by 40
            // and the order. The third line, for example, lies at y = 80.
            item->setTouchSize({400, kLineHeight});
            parent->addChild(item.get(), place, place);
            y += kLineHeight;
            ++place;
        }
        parent->removeAllChildren();
    }
    state.SetItemsProcessed(state.iterations() * state.range(0));
}
BENCHMARK(BM_NodeIsFilledAndEmptied)->Arg(25)->Arg(1000)->Unit(benchmark::kMicrosecond);

/// Of a thousand items, a page of 25 gives way to another. The yardstick is the first one of BM_NodeIsFilledAndEmptied.
void BM_PageTurns(benchmark::State& state) {
    const engine::AutoreleasePool pool;
    const Ref<UIBaseList> list = UIBaseList::node();
    // The page is 40 * 25 = 1000 high, room for 25 lines. The vector of items is a temporary that
    // lives until the loop has ended.
    list->initListWithPageMode({400, kLineHeight * kSizeInPage}, kLineHeight);
    for (const auto& item : items(1000)) list->addLineNode(item.get());
    int page = 0;
    // The first round asks for page 1, and after the last page it goes back to 0. With more than
    // one page, no round asks for the page of the round before.
    for (auto _ : state) list->setPageIndex(page = (page + 1) % list->getPageMax());
}
BENCHMARK(BM_PageTurns)->Unit(benchmark::kMicrosecond);

/// A row with a picture, two fields and a button.
UIListBaseItem* row() {
    // The parts are autoreleased, so the caller needs an open pool, as BM_ListIsDrawn has.
    auto* const content = engine::autoreleased(new UIBaseComponent(400, kLineHeight));
    for (const float x : {0.0f, 40.0f, 160.0f, 300.0f}) {
        auto* const field = engine::autoreleased(new UIBaseComponent(36, 36));
        field->setBaseRect(UIBaseRect::createWithColor({0.2f, 0.4f, 0.6f, 1}, {}));
        // A field of 36 with 2 above it leaves 2 below in a line of 40.
        field->setPosition(x, 2);
        content->addChild(field);
    }
    return UIListBaseItem::getListItemByComponent(content, {});
}

/// A frame of a scroll pane with ten lines in its window, after an item of 10 (the yardstick) and of 1000.
void BM_ListIsDrawn(benchmark::State& state) {
    const engine::AutoreleasePool pool;
    // The window is 400 high, ten lines of 40. With 1000 lines all but a few lie outside it.
    const auto scroll = Ref<KXUIScrollNode>::adopt(new KXUIScrollNode(400, 10 * kLineHeight));
    const Ref<UIBaseList> list = UIBaseList::node();
    list->initList(400, kLineHeight);
    for (int i = 0; i < state.range(0); ++i) list->addLineNode(row());
    scroll->addComponent(list.get());
    // Looks at the middle of the list rather than its start, so that in the long one there are
    // lines both above and below the window.
    scroll->setCameraAt(0, list->getContentSize().height / 2, false);
    for (auto _ : state) {
        scroll->visit();
        // The visit may leave drawing in the batch, so it is flushed; glFinish then waits until GL
        // has carried it out. Real time is used because a wait need not show up as processor time.
        engine::Batch::flush();
        glFinish();
    }
}
BENCHMARK(BM_ListIsDrawn)->Arg(10)->Arg(1000)->Unit(benchmark::kMicrosecond)->UseRealTime();

}  // namespace
