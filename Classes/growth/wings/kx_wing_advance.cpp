/*
 * Shows the wing stages held in the store and sends the requests that raise them or exchange
 * material. init() wires taps and replies, makes the experience bar and draws the current stage.
 * updateStageData() is the way into every stage view: it branches on the stage's state, and only a
 * view with progress goes on to showProgress() and showOffer(). Replies are read into copies,
 * written to the store once read without failure, and then drawn from there. starUp_ and
 * raisesSeveral_ carry facts from one reply or request to the next step.
 */
#include "Classes/growth/wings/kx_wing_advance.h"

#include <algorithm>

#include "Classes/growth/growth_looks.h"
#include "Classes/growth/wings/wing_stages.h"
#include "Classes/items/item_slots.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/items/prop_item_display.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/pack.h"
#include "Classes/ui/panel/openers.h"
#include "VarskMobileCom/Ui/ui_edit/switch_button.h"
#include "engine/nodes/progress_timer.h"
#include "engine/nodes/sprite.h"

namespace {

const PanelLayout kWingLayout{"pelk_chibang/ui_chibangzhuye1.gui.xml",
                              {"backBtn", "level1", "jytiao", "shengji1", "shengji10", "jinjie", "exchangePanel"}};
const PanelOpener kWingOpener{"KXWingAdvance", [](const OpenerArgs&) { return KXWingAdvance::node(); }};

enum WingCode : u16 { kWingsRaised = 0x7D03, kWingMaterialExchanged = 0x7D05 };
enum WingState : u32 { kStageCompleted = 1, kStageCurrent = 2 };
enum WingMode : u8 { kOffersLevelUp, kOffersAdvance, kOffersNothing };

constexpr TextId kWingStageWord{1, 3008};  // the stages' names follow it
constexpr TextId kUnlocksNextStage{1, 3013};
constexpr TextId kWingBonuses{1, 3014};
constexpr TextId kExchangesLeft{1, 3015};

constexpr int kWingStages = 12;
constexpr int kWingStars = 10;
constexpr int kWingMaterialQuality = 3;

Text wingStageName(int number) { return TextId{kWingStageWord.table, kWingStageWord.id + number}; }

std::string wingPicture(const std::string& name) { return "pelkui/res/picture/hunyi/" + name + ".png"; }

/// Three stages share a picture.
int wingPictureOf(int stage) {
    // Stage 5 gives (5 - 1) / 3 = 1 and so picture 6; stages 10 to 12 give picture 12. A number
    // outside the range is returned as it came.
    constexpr int kTiers[] = {4, 6, 10, 12};
    return stage >= 1 && stage <= kWingStages ? kTiers[(stage - 1) / 3] : stage;
}

// Null if the current number has no stage, so each caller tests it before use.
sWingAdvanceStageData* currentWingStage() { return getStageData(store().wingAdvance.currentStage); }

/// What raises the wings, and what is exchanged for it. Of that the server tells no more than the icon.
int wingMaterialInBag() {
    const sWingAdvanceStageData* const stage = currentWingStage();
    // The bag is asked only when there is a stage, so the loop may use the stage without testing
    // it again.
    const Pack* const bag = stage ? store().getPacksack() : nullptr;
    int count = 0;
    // An item matches by its template or by the exchange icon, and one that fits both is still
    // counted once. The icon is narrowed to s16 to compare like with like.
    if (bag)
        for (const auto& [slot, item] : bag->getItems())
            if (item->tempId == stage->costItemId || item->iconId == static_cast<s16>(stage->exchangeIcon))
                count += item->count;
    return count;
}

void updateStageFlag(u32 state, Widget button) {
    constexpr int kMarkTag = 100;
    if (!button) return;
    // The old mark goes first. A stage that changes from current to completed would otherwise
    // carry both, and one that is neither must carry none.
    button.node()->removeChildByTag(kMarkTag);
    if (state != kStageCompleted && state != kStageCurrent) return;
    engine::Sprite* const mark = engine::Sprite::create(wingPicture(state == kStageCompleted ? "dacheng" : "dangqian"));
    if (!mark) return;
    mark->setScaleY(-1);
    // Puts the mark's right edge on the button's: a button 100 wide and a mark 30 wide give x =
    // 85.
    mark->setPosition({button.size().width - Widget(mark).middle().x, Widget(mark).middle().y});
    button.node()->addChild(mark, kMarkTag, kMarkTag);
}

}  // namespace

bool KXWingAdvance::init() {
    if (!openFullScreen(kWingLayout)) return false;
    bringOwnBackdrop();
    ui.disableAll({"totalcontainers"});
    ui["exchangePanel"].hide();
    const auto openExchange = [this] {
        // Filled on each opening, so the panel never appears with the figures of an earlier one.
        updateExchangePanelData();
        ui["exchangePanel"].show();
    };
    onTap({{"level#", [this](int number) { updateStageData(number, /*chosen=*/true); }},
           {"shengji1", [this] { raise(0); }},
           {"shengji10", &KXWingAdvance::raiseSeveralTimes},
           {"jinjie", [this] { raise(0); }},
           {"exchangeBtn", openExchange},
           {"exchangeClose", [this] { ui["exchangePanel"].hide(); }},
           {"duihuan", KXSenderHandler::reqWingUpLevelMat}});
    onReply({{kWingsRaised, &KXWingAdvance::onRaised},
             {kWingMaterialExchanged, &KXWingAdvance::onExchanged},
             {kWingStageList, &KXWingAdvance::showMaterial}});
    // Must come before initUI(), whose first drawing sets the percentage of the cover made here.
    makeExpBar();
    initUI();
    // The starting count for onBagChanged(), so that what is already in the bag does not pass for
    // a gain.
    materialInBag_ = wingMaterialInBag();
    return true;
}

void KXWingAdvance::makeExpBar() {
    const Widget bar = ui["jytiao"].disable();
    if (!bar) return;
    const engine::Point middle = bar.middle();
    // Order -2 puts the glow behind the cover, which is added at -1. The bar is thus shown by
    // uncovering the glow, not by widening it.
    if (const Widget glow = bar.playEffect("uieffect/wing_loading/output/loading.xml", "loading", /*loop=*/true))
        glow.moveTo(middle.x - 19, middle.y).setOrder(-2);
    expCover_ = engine::ProgressTimer::create(engine::Sprite::create("pelkui/res/picture/tongyong/timerdi.png"));
    if (!expCover_) return;
    expCover_->setType(engine::ProgressType::FromRight);
    expCover_->setPosition({middle.x + 2, middle.y + 2});
    bar.node()->addChild(expCover_, -1);
}

void KXWingAdvance::initUI() {
    std::vector<KXUISwitchButtonExt*> buttons;
    for (int number = 1; number <= kWingStages; ++number) {
        const sWingAdvanceStageData* const stage = getStageData(number);
        // A button whose stage is not in the store is hidden, but it still joins the group.
        const Widget button = ui.at("level", number).show(stage != nullptr);
        buttons.push_back(button.as<KXUISwitchButtonExt>());
        if (stage) updateStageFlag(stage->state, button);
    }
    KXUISwitchButtonExt::formGroup(buttons);
    const sWingAdvanceData& wings = store().wingAdvance;
    // Used when there is no current stage: with 7 stages known, the seventh is opened. The cap
    // keeps the number within the twelve buttons.
    const int last = std::min(static_cast<int>(wings.stages.size()), kWingStages);
    updateStageData(currentWingStage() ? wings.currentStage : last, /*chosen=*/true);
}

// ---- Requests and replies ----

void KXWingAdvance::raiseSeveralTimes() {
    if (currentWingStage()) raise(currentWingStage()->multiUpCount);
}

/// Levels and stages have one request. Near the last star, and after several levels at once, a further tap might
/// advance the wings or feed their new stage, so it counts only when the last one has been answered.
void KXWingAdvance::raise(u8 times) {
    const sWingAdvanceStageData* const stage = currentWingStage();
    // At 9 of 10 stars the next level may be the last, so the tap has to wait for the answer. At 4
    // stars, after a single level, each tap is sent. An unknown stage is handled as if it were
    // near the end.
    const bool mayAdvance = raisesSeveral_ || !stage || stage->stars >= kWingStars - 1;
    const auto send = [times] { KXSenderHandler::reqWingUpLevel(times); };
    // The flag follows only requests that were taken; a refused tap must not change what is known
    // of the one still open.
    if (mayAdvance ? requestQuietly(kWingsRaised, send) : requests.requestEach(kWingsRaised, send))
        raisesSeveral_ = times != 0;
}

void KXWingAdvance::onRaised(NetDataPackage* package) {
    // These two numbers are read only to reach the fields behind them.
    std::array<u32, 2> unused{};
    u8 current = 0;
    u8 count = 0;
    readFields(package, unused, current, count);
    if (package->failed()) return;
    store().wingAdvance.currentStage = current;
    for (; count > 0; --count) {
        const int number = package->popAnByte();
        sWingAdvanceStageData* const known = getStageData(number);
        // Starting from the known stage keeps whatever the reply leaves out. An unknown number is
        // still read, into a blank record, because the next entry begins where this one ends.
        sWingAdvanceStageData told = known ? *known : sWingAdvanceStageData();
        readWingStage(package, told);
        if (package->failed()) return;
        if (!known) continue;
        // Compared before the store is overwritten: 4 stars known and 5 told set the flag. An
        // entry without detail leaves it alone. showProgress() uses it up.
        if (told.hasDetail) starUp_ = told.stars > known->stars;
        *known = std::move(told);
        // Every known stage told is drawn in turn, so the last one in the reply stays on view.
        updateStageData(number, /*chosen=*/false);
    }
}

void KXWingAdvance::onExchanged(NetDataPackage* package) {
    if (!currentWingStage()) return;
    // The reply tells only some fields of the current stage; the copy keeps the others and
    // protects the store from a broken package.
    sWingAdvanceStageData told = *currentWingStage();
    readFields(package, told.exchangeTimes, told.exchangeMatNums, told.matCount, told.multiUpCount);
    if (package->failed()) return;
    ui["xhsl"].setText(told.matCount);
    // The same condition as in showOffer(), because an exchange can make raising by several levels
    // possible.
    ui["sjdi1"].show(told.multiUpCount != 0 && told.mode == kOffersLevelUp);
    *currentWingStage() = std::move(told);
    updateExchangePanelData();
}

/// The sources of the material lead away from here, and back.
void KXWingAdvance::onBagChanged() {
    const int count = wingMaterialInBag();
    // The new count is kept in any case, but only a gain renews the stages: from 5 to 8 it does,
    // from 8 to 5 it does not.
    if (count > std::exchange(materialInBag_, count)) renewWingStages();
}

// ---- The view of a stage ----

void KXWingAdvance::updateStageData(int number, bool chosen) {
    const sWingAdvanceStageData* const stage = getStageData(number);
    if (!stage) return;
    // Checks the button too, so the selected tab follows a stage drawn because of a reply.
    updateStageFlag(stage->state, ui.at("level", number).check());
    ui["mingcheng"].setText(wingStageName(number) + kWingStageWord);
    // A stage that is neither completed nor current is a mere preview when the player chose it.
    // Brought by a reply, it is drawn with progress and offer.
    if (stage->state == kStageCompleted)
        updateCompletedStageUI(*stage);
    else
        updateUnCompletedStageUI(*stage, /*current=*/stage->state == kStageCurrent || !chosen, number);
    initAvatar(stage->stage);
}

void KXWingAdvance::updateCompletedStageUI(const sWingAdvanceStageData& stage) {
    ui["name2"].setText(kWingBonuses);
    showAttributes(stage);
    ui.hideAll({"hunpodi", "expPanel", "sjquyu"});
}

void KXWingAdvance::updateUnCompletedStageUI(const sWingAdvanceStageData& stage, bool current, int number) {
    // A preview names the stage before it as the one that unlocks it: stage 5 shows the name of
    // stage 4.
    ui["name2"].setText(current ? Text(kWingBonuses) : wingStageName(number - 1) + kUnlocksNextStage);
    showAttributes(stage);
    ui.showAll({"hunpodi", "expPanel", "sjquyu"}, current);
    // A preview ends here; its progress and offer widgets have just been hidden.
    if (!current) return;
    showProgress(stage);
    showOffer(stage);
}

void KXWingAdvance::initAvatar(int stage) {
    ui["zhanshi"].clearAll().setPicture(wingPicture(std::to_string(wingPictureOf(stage))), /*stretch=*/false);
}

void KXWingAdvance::showAttributes(const sWingAdvanceStageData& stage) {
    ui["huodedi"].show();
    // The layout sets the number of rows, as the loop ends at the first missing "attr" widget.
    // With 6 rows and 4 attributes, rows 5 and 6 are emptied so that no text of another stage
    // remains.
    for (int row = 1; const Widget name = ui.at("attr", row); ++row) {
        const auto index = static_cast<std::size_t>(row - 1);
        const bool used = index < stage.attrs.size();
        name.setText(used ? stage.attrs[index].attrName : "");
        ui.at("attrValue", row).setText(used ? std::to_string(stage.attrs[index].attrValue) : "");
    }
}

void KXWingAdvance::showProgress(const sWingAdvanceStageData& stage) {
    // Widened before multiplying: 50,000,000 times 100 no longer fits 32 bits. A maximum of 0
    // counts as no progress, and more than the maximum is capped at 100.
    const u64 percent = stage.expMax ? std::min<u64>(u64{stage.exp} * 100 / stage.expMax, 100) : 0;
    // The cover takes the share still missing, so 30 percent of experience leaves 70 percent
    // covered.
    if (expCover_) expCover_->setPercentage(static_cast<float>(100 - percent));
    ui["jytiao"].show(stage.exp != 0);
    ui["jingyanshuzi"].setText(growthLooks::fraction(stage.exp, stage.expMax));
    for (int star = 1; star <= kWingStars; ++star)
        ui.at("", star).clearAll().setPicture(star <= stage.stars ? wingPicture("zl_7") : "", /*stretch=*/false);
    // The flag is read and cleared only when the experience is 0, because && stops before the
    // exchange otherwise. The effect thus plays once for a gain and not again on later redraws.
    if (stage.exp == 0 && std::exchange(starUp_, false)) ui.at("", stage.stars).playUiEffect("wing_star");
}

void KXWingAdvance::showOffer(const sWingAdvanceStageData& stage) {
    // An unknown mode leaves the buttons and the material as they are.
    if (stage.mode > kOffersNothing) return;
    ui["shengji1"].show(stage.mode == kOffersLevelUp);
    ui["jinjie"].show(stage.mode == kOffersAdvance);
    ui["sjdi1"].show(stage.mode == kOffersLevelUp && stage.multiUpCount != 0);
    // With nothing on offer, both buttons are hidden by now and the material keeps its last
    // values.
    if (stage.mode == kOffersNothing) return;
    if (ItemShow* const slot = showReward(
            ui["xiaohaoicon"], {stage.costItemId, static_cast<int>(stage.costItemIcon), 1, kWingMaterialQuality}))
        slot->setAction("costMatItem");
    ui["zongshuliang"].setText(stage.matTotal);
    ui["xhsl"].setText(stage.matCount);
}

void KXWingAdvance::showMaterial() {
    // A new list of stages refreshes only the offer and the exchange; the chosen stage and its
    // attributes are not drawn again.
    if (currentWingStage()) showOffer(*currentWingStage());
    updateExchangePanelData();
}

void KXWingAdvance::updateExchangePanelData() {
    const sWingAdvanceStageData* const stage = currentWingStage();
    if (!stage) return;
    ui["exchangecosticon"].setPicture(kxStringFormat("icons/{0%d}.png", stage->exchangeIcon));
    ui["exchangeMatNums"].setText(stage->exchangeMatNums);
    // A cost of 10 and a gain of 1 read as 10 and the cost's name, an equals sign, then 1 and the
    // gain's name.
    ui["duihuan1"].setText(kxStringFormat("{0%d}{1%s}={2%d}{3%s}", stage->exchangeCostNum, stage->exchangeCostName,
                                          stage->exchangeGainNum, stage->exchangeGainName));
    ui["duihuan2"].setText(kExchangesLeft(stage->exchangeTimes));
}
