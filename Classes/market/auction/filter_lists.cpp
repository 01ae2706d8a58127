/*
 * Runs the drop-down filters and writes their choices into the query it shares with its owner. One
 * scroll list serves all three buttons: showMenuType() fills it for the tapped one, and choose()
 * takes the result. Quality and type end in finish(), which starts a search, while a level just
 * changes the bounds. A type with sub-types is provisional: beforeType_ holds the older query
 * until a sub-type is chosen, and confirmSelected() restores it if the lists close before that.
 */
#include "Classes/market/auction/filter_lists.h"

#include <algorithm>

#include "Classes/market/market_kit.h"
#include "Classes/market/market_rules.h"
#include "Classes/ui/kit/controls.h"
#include "Classes/ui/kit/rows.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/nodes/layer.h"
#include "kxtek/ui/scroll_node.h"

namespace {

constexpr u8 kAnyChoice = 1;  // of qualities and types
constexpr int kDimOrder = 1000;

template <class Choices>
auto choiceWithId(const Choices& choices, int id) {
    const auto found = std::ranges::find(choices, id, &MarketSettings::Choice::id);
    return found == choices.end() ? nullptr : &*found;
}

template <class Choose>
void fillChoices(Widget list, Widget pattern, const char* button, const std::vector<MarketSettings::Choice>& choices,
                 Choose choose) {
    fillRows(list.show().enable(), pattern, choices, [&](Widget row, const MarketSettings::Choice& choice) {
        // The capture copies the choice itself, not the reference: the vector it came from may be
        // a temporary of choicesOf().
        withoutPressEffect(row[button]).show().setText(choice.name).check(false).onTap([=] {
            for (const Widget& other : rowsOf(list)) other[button].check(other.node() == row.node());
            choose(choice);
        });
    });
    list.scrollTo(0, 0);
}

}  // namespace

FilterLists::FilterLists(Widget ui, const MarketSettings& settings, MarketQuery& query, Search search)
    : ui_(ui),
      settings_(settings),
      query_(query),
      search_(std::move(search)),
      filterButtons_{ui["pinzhianniu"], ui["leixinganniu"], ui["dengjianniu"]} {
    for (const Kind kind : {kQuality, kType, kLevel}) {
        // The layout's texts are saved before showCaptions() overwrites them, as they are the
        // captions of an unset filter.
        filterButtonTexts_[kind] = filterButtons_[kind].text();
        withoutPressEffect(filterButtons_[kind]).check(false).onTap([this, kind] { onButton(kind); });
    }
    addDimLayer(ui["total"]);
    // One above the dim layer, so that buttons and lists are not darkened with the rest.
    for (const char* const name : {"pinzhianniu", "leixinganniu", "dengjianniu", "list3", "gundong1", "gundong2"})
        ui[name].setOrder(kDimOrder + 1);
    for (const char* const name : {"gundong1", "gundong2"})
        ui[name].scrollVertically().showSideBar(false).bounce(false);
    ui.hideAll({"list2", "kuai"});
    confirmSelected();
}

/// Over the whole screen, which may be wider or higher than the canvas.
void FilterLists::addDimLayer(Widget total) {
    const engine::Size size = total.size();
    if (size.width <= 0 || size.height <= 0) return;
    const engine::Size screen = KXUIEditDecode::getRealUsedScreenSize();
    dimLayer_ = engine::ColorLayer::create({0, 0, 0, 200}, size);
    // One scale serves both axes, so the larger ratio is taken: a screen of 2400 x 1080 over 1920
    // x 1080 gives 1.25 and 1, hence 1.25.
    dimLayer_.node()->setScale(std::max(screen.width / size.width, screen.height / size.height));
    total.add(dimLayer_.node());
    dimLayer_.setOrder(kDimOrder);
}

const MarketSettings::Type* FilterLists::chosenType() const {
    // Category 4 of a query is the type with id 5 in the settings.
    return choiceWithId(settings_.mainTypes, query_.mainTypeId + 1);
}

void FilterLists::showCaptions() const {
    const auto* const quality =
        query_.qualityId > kAnyChoice ? choiceWithId(settings_.qualities, query_.qualityId) : nullptr;
    // A quality that the settings don't name falls back to marketQualityName(), and 0 to the
    // layout's caption.
    filterButtons_[kQuality].setText(quality            ? quality->name
                                     : query_.qualityId ? marketQualityName(query_.qualityId)
                                                        : filterButtonTexts_[kQuality]);

    const MarketSettings::Type* const type = query_.mainTypeId != 0 ? chosenType() : nullptr;
    const auto* const subType = type && query_.subTypeId ? choiceWithId(type->subTypes, query_.subTypeId) : nullptr;
    filterButtons_[kType].setText(subType ? subType->name : type ? type->name : filterButtonTexts_[kType]);

    filterButtons_[kLevel].setText(filterButtonTexts_[kLevel]);
    // The query holds no id of a level, so the chosen one is recognised by its bounds.
    for (const MarketSettings::Choice& level : choicesOf(kLevel))
        if (level.id != 0 && levelBounds(level.name) == std::pair(query_.levelMin, query_.levelMax))
            filterButtons_[kLevel].setText(level.name);
}

void FilterLists::setShown(bool shown) {
    confirmSelected();
    for (const Widget& button : filterButtons_) button.show(shown);
}

FilterLists::Choices FilterLists::choicesOf(Kind kind) const {
    if (kind == kQuality) return settings_.qualities;
    // Copying a Type as a Choice leaves just its id and name, which is what a row needs.
    if (kind == kType) return {settings_.mainTypes.begin(), settings_.mainTypes.end()};
    Choices levels;
    // Levels come as bare names, so their place in the list becomes their id, with 0 for any.
    if (const MarketSettings::Type* const type = chosenType())
        for (const std::string& text : type->levelNames) levels.push_back({static_cast<u8>(levels.size()), text});
    return levels;
}

/// The button that was tapped last stays checked.
void FilterLists::onButton(Kind kind) {
    for (const Kind each : {kQuality, kType, kLevel}) filterButtons_[each].check(each == kind);
    if (openMenu_ == kind)
        confirmSelected();
    else
        showMenuType(kind);
}

void FilterLists::showMenuType(Kind kind) {
    // Must come before openMenu_ is set, since it resets it. It also takes back a type that still
    // waits for its sub-type.
    confirmSelected();
    openMenu_ = kind;
    dimLayer_.show();
    ui_["stopceng"].show();
    const Widget button = filterButtons_[kind];
    const engine::Point corner = button.position() + button.parent().position();
    fillChoices(ui_["gundong1"].moveTo(corner.x + button.size().width, corner.y), ui_["list2"], "2jianniu",
                choicesOf(kind), [this, kind](const MarketSettings::Choice& choice) { choose(kind, choice); });
}

void FilterLists::confirmSelected() {
    openMenu_.reset();
    if (beforeType_) {
        // The exchange empties beforeType_, so a second call can't put the old query over a newer
        // one.
        query_ = *std::exchange(beforeType_, std::nullopt);
        showCaptions();
    }
    ui_.hideAll({"gundong1", "gundong2", "list3", "stopceng"});
    dimLayer_.hide();
}

void FilterLists::choose(Kind kind, const MarketSettings::Choice& choice) {
    if (kind == kType) return chooseType(choice.id);
    if (kind == kQuality) {
        // Any quality is 1 in the list but 0 in the query.
        query_.qualityId = choice.id == kAnyChoice ? 0 : choice.id;
        return finish();
    }
    // The bounds go out with the next search.
    std::tie(query_.levelMin, query_.levelMax) = choice.id == 0 ? std::pair<u8, u8>() : levelBounds(choice.name);
    confirmSelected();
    showCaptions();
}

void FilterLists::chooseType(u8 id) {
    // Taps on several types in a row keep the query from before the first one, and closing the
    // lists brings that back.
    if (!beforeType_) beforeType_ = query_;
    // Quality, levels and sub-type start afresh, while order and text stay. Id 5 gives category 4;
    // id 1, which is any, gives 0.
    query_ = {.mainTypeId = static_cast<u8>(std::max(id - 1, 0)), .sortMode = query_.sortMode, .text = query_.text};
    const MarketSettings::Type* const type = chosenType();
    if (id == kAnyChoice || !type || type->subTypes.empty()) return finish();
    showCaptions();
    ui_["list3"].show();
    fillChoices(ui_["gundong2"], ui_["kuai"], "3jianniu", type->subTypes, [this](const MarketSettings::Choice& choice) {
        query_.subTypeId = choice.id;
        finish(/*byUser=*/true);
    });
}

void FilterLists::finish(bool byUser) {
    // Must come first: confirmSelected() would otherwise put back the query from before the type
    // was chosen.
    keepChoice();
    confirmSelected();
    search_(byUser);
}
