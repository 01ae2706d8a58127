/*
 * Lays out a column of title buttons, with a pane of sub-titles under the open one. A tap on a
 * title changes the choice and slides the buttons; finishShow() brings the pane back and reports
 * the choice once the slide is over, while a tap on a sub-title reports at once. placeTitles()
 * positions everything from titleIndex_, childIndex_ and titleOpen_, so these must be set before
 * it is called. It takes from bindChild() the height by which the later titles move down.
 */
#include "Classes/welfare/rankings/rank_title_column.h"

#include "Classes/ui/kit/controls.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/welfare/welfare_looks.h"
#include "VarskMobileCom/Ui/ui_edit/switch_button.h"
#include "engine/base/log.h"
#include "engine/run/action.h"
#include "kxtek/ui/scroll_node.h"

namespace {

constexpr float kTitleMoveSeconds = 0.2f;

KXUISwitchButtonExt* captionToggle(Widget button, const std::string& caption) {
    return withoutPressEffect(button).setText(caption).as<KXUISwitchButtonExt>();
}

}  // namespace

RankTitleColumn::RankTitleColumn(Widget ui, std::vector<sRankTitle> titles, std::function<void()> onChoice)
    : ui_(ui), titles_(std::move(titles)), onChoice_(std::move(onChoice)) {
    if (titles_.empty()) engine::logWarning("the rankings have no titles");
    ui["xialakuang"].show(!titles_.empty()).enable().scrollVertically().showSideBar(false).bounce(false);
    ui["gggg"].hideSamples();
    loadTitle();
}

void RankTitleColumn::loadTitle() {
    buttons_ = makeRows(ui_["zceng"], ui_["title"], titles_.size());
    for (std::size_t i = 0; i < buttons_.size(); ++i)
        captionToggle(buttons_[i].rename("title_" + std::to_string(i)).onTap([this, i] { onTitleTouched(i); }),
                      titles_[i].title);
    placeTitles(0);
}

const sRankTitle* RankTitleColumn::title() const {
    return titleIndex_ < titles_.size() ? &titles_[titleIndex_] : nullptr;
}

const sRankTitleChild* RankTitleColumn::child() const {
    // The bounds checks also answer null for an empty tree and for kNoChild.
    return title() && childIndex_ < title()->childTitle.size() ? &title()->childTitle[childIndex_] : nullptr;
}

void RankTitleColumn::choose(std::size_t titleIndex, std::size_t childIndex) {
    titleIndex_ = titleIndex;
    childIndex_ = childIndex;
    titleOpen_ = true;
    placeTitles(0);
    finishShow();
}

void RankTitleColumn::onTitleTouched(std::size_t index) {
    // The checked state tells whether the tap opened the title or folded it.
    titleOpen_ = buttons_[index].isChecked();
    // The flag is added to, not overwritten: a second tap on a new title during the slide changes
    // nothing more, but the first still has to be reported. Folding the open title while its first
    // sub-title is chosen reports nothing.
    requestAfterMove_ |= index != titleIndex_ || childIndex_ != 0;
    titleIndex_ = index;
    childIndex_ = 0;
    ui_["xialakuang"].hide();
    placeTitles(kTitleMoveSeconds);
    move_.after(kTitleMoveSeconds, [this] { finishShow(); });
}

void RankTitleColumn::finishShow() {
    ui_["xialakuang"].show(titleOpen_);
    // Cleared before the call, so one change is reported once.
    if (std::exchange(requestAfterMove_, false)) onChoice_();
}

void RankTitleColumn::placeTitles(float seconds) {
    float y = 0;
    for (std::size_t i = 0; i < buttons_.size(); ++i) {
        const bool open = titleOpen_ && i == titleIndex_;
        const Widget button = buttons_[i].check(open);
        if (seconds > 0)
            button.node()->runAction(engine::moveTo(seconds, {0, y}));
        else
            button.moveTo(0, y);
        // With buttons 40 high and title 0 open over three sub-titles of 30, title 1 lands at 40 +
        // 90 = 130.
        y += button.size().height;
        if (!open) continue;
        ui_["xialakuang"].moveTo(ui_["xialakuang"].position().x, y);
        y += bindChild();
    }
}

/// Answers the height of all sub-titles.
float RankTitleColumn::bindChild() {
    const Widget holder = ui_["gggg"], pane = ui_["xialakuang"];
    std::vector<KXUISwitchButtonExt*> group;
    // title() isn't null here, because placeTitles() calls this only for a button whose index is
    // titleIndex_.
    fillRows(holder, ui_["taskPos"], title()->childTitle, [&](Widget button, const sRankTitleChild& child) {
        // The group's size is the index of the row being filled, as each row adds one button to
        // it; the tap keeps that number by value.
        button.check(group.size() == childIndex_).onTap([this, index = group.size()] {
            if (index == childIndex_) return;
            childIndex_ = index;
            onChoice_();
        });
        group.push_back(captionToggle(button, child.title));
    });
    KXUISwitchButtonExt::formGroup(group);
    const float height = static_cast<float>(group.size()) * ui_["taskPos"].size().height;
    // The holder gets its new height before the list resets its bounds, and only then does the
    // pane scroll to its start.
    if (holder) holder.node()->setContentSize({holder.size().width, height});
    if (KXUIScrollNode* const list = pane.scrollNode()) list->resetBounds();
    pane.scrollTo(0, 0);
    return height;
}
