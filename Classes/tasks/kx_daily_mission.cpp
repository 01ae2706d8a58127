/*
 * Shows the score of the day, up to five chests that the score opens, and a list of events with
 * their own rewards. Opening the window asks the server for the day and for the contents of the
 * chests; each reply goes into the store only when it was read completely, and the widgets are
 * drawn from there. A tapped chest is remembered by its score in openedScore_, which ties together
 * the popup, the request to take it and the reply. After a reward is taken the day is asked for
 * again, and that reply redraws the score, chests and events.
 */
#include "Classes/tasks/kx_daily_mission.h"

#include "Classes/items/item_slots.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/user_data.h"
#include "Classes/tasks/task_rewards.h"
#include "Classes/tasks/task_steps.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/units/effects/effect_cartoon.h"
#include "Classes/world/functions.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "engine/nodes/label.h"

namespace {

const PanelLayout kDailyMissionLayout{"pelk_daily/ui_daily_1.gui.xml",
                                      {"hy", "jd", "gd1", "rw", "rw1", "tanchu", "lingq", "a"}};

enum DailyMissionReply : u16 {
    kChestsReply = 0x5401,
    kDayReply = 0x5403,
    kChestTakenReply = 0x5405,
    kEventTakenReply = 0x5407,
};
enum DailyState : u8 { kNotReached = 0, kReached = 1, kRewardTaken = 2 };  // of chests and events

constexpr int kDailyMissionFunction = 41;
constexpr u16 kFullScore = 100;
constexpr std::size_t kChestCount = 5;
constexpr char kChestPictures[] = "pelkui/res/picture/hecheng/";

// Nothing is redrawn here, because the contents are looked up only when a chest is tapped.
void readChests(NetDataPackage* reply) {
    sDailyMissionStageReward read;
    readList<u8>(reply, read.chests, [reply](sDailyMissionStageRewardData& chest) {
        readField(reply, chest.score);
        readList<u8>(reply, chest.items, [reply](sDailyMissionStageRewardItemData& item) {
            readFields(reply, item.itemId, item.icon, item.quality, item.count);
        });
    });
    if (!reply->failed()) store().dailyMissionStageReward = std::move(read);
}

// Answers whether the day was stored; onDay leaves the widgets alone if it was not.
bool readDay(NetDataPackage* reply) {
    sDailyMissionData day;
    readField(reply, day.score);
    readList<u8>(reply, day.stages,
                 [reply](sDailyMissionStageData& stage) { readFields(reply, stage.score, stage.state); });
    readList<u16>(reply, day.events, [reply](sDailyMissionEventData& event) {
        readFields(reply, event.eventId, event.score, event.name, event.done, event.total, event.exp, event.money,
                   event.state, event.funcId, event.subFuncId);
    });
    if (!reply->failed()) store().dailyMission = std::move(day);
    return !reply->failed();
}

void goToEquipGrowthPart(u32 part) {
    // The parts count on from the first: 131, 132, 133. Another part opens the panel without a
    // further request.
    enum { kTrainPart = 131, kStrengthenPart, kInlayPart };
    GameWorld::openFunc(kEquipGrowthFunction);
    if (part == kTrainPart) KXSenderHandler::reqEquipTrainDesc();
    if (part == kStrengthenPart) KXSenderHandler::reqPartStrengthenDesc();
    if (part == kInlayPart) KXSenderHandler::reqPartSetInitData();
}

// Leads from an event to the place where it can be done. Functions with a panel go through
// openFunc, two codes only show a hint, and codes without a case do nothing.
void goToEvent(u32 funcId, u32 subFuncId) {
    enum { kFirstHint = 51, kSecondHint = 52, kSignIn = 53, kTwoDCode = 57 };
    switch (funcId) {
        case kGuildFunction:
        case kMagicCubeFunction:
        case kMarketFunction:
        case kMallFunction:
        case kCraftingFunction:
        case kWarSpiritFunction:
        case kWingFunction:
            return GameWorld::openFunc(static_cast<int>(funcId));
        case kEquipGrowthFunction:
            return goToEquipGrowthPart(subFuncId);
        case kFirstHint:
            return warn(TextId{1, 3100});
        case kSecondHint:
            return warn(TextId{1, 3101});
        case kSignIn:
            return void(openPanel("SignInUI", {false}, /*closeCurrent=*/true));
        case kTwoDCode:
            return void(openPanel("KXTwoDCode", {}, /*closeCurrent=*/true));
    }
}

void onDailyRewardTaken() {
    EffectCartoon::announce(Cartoon::RewardClaimed, EffectCartoon::kUpper);
    // The new state is not guessed here. The reply to this request goes to onDay, which redraws
    // everything.
    KXSenderHandler::reqDailyMissonDetail();
}

engine::Node* chestScoreLabel(u16 score, const engine::Size& chest) {
    engine::Label* const label = engine::Label::create(std::to_string(score), "Helvetica-Bold", 18);
    label->setScaleY(-1);
    label->setColor({224, 216, 199});
    label->setAnchorPoint({0.5f, 0.5f});
    label->setPosition({chest.width / 2, chest.height});
    return label;
}

const PanelOpener kDailyMissionOpener{"KXDailyMission",
                                      [](const OpenerArgs& args) { return KXDailyMission::node(args[0]); }};

}  // namespace

bool KXDailyMission::init() {
    GameWorld::funcRedClicked(kDailyMissionFunction);
    if (!openWindow(kDailyMissionLayout)) return false;
    // The widgets are numbered from 1 and the lists from 0, so a tap on gd3 handles index 2.
    onTap({{"gd#", [this](int number) { processStageTouch(static_cast<std::size_t>(number - 1)); }},
           {"lingq", &KXDailyMission::takeChest},
           {"guanbianniu", [this] { ui["tanchu"].hide(); }}});
    onReply({{kDayReply, &KXDailyMission::onDay},
             {kChestsReply, readChests},
             {kChestTakenReply, &KXDailyMission::onChestTaken},
             // The sign stays until the new list: the row would take a second tap.
             {kEventTakenReply, [this] { request(kDayReply, onDailyRewardTaken); }}});
    getSurface()->setTouchEnable(false);
    ui.disableAll({"1ceng", "2cengb", "d1", "hpc", "jd"});
    ui.hideAll({"rw1", "jd", "gd1", "gd2", "gd3", "gd4", "gd5", "tanchu"});
    ui["rw"].scrollVertically();
    // Must be taken before the first reply, since updateScoreStage shrinks this same widget and
    // its full width would be lost.
    progressFullSize_ = ui["jd"].size();
    KXSenderHandler::reqDailyMissonDetail();
    KXSenderHandler::reqDailyMissonRewards();
    return true;
}

void KXDailyMission::onTouchInUE(const std::string& name, UIBaseComponent* widget) {
    // Touches are dropped until the window has appeared.
    if (hasAppeared()) Panel::onTouchInUE(name, widget);
}

void KXDailyMission::onDay(NetDataPackage* reply) {
    if (!readDay(reply)) return;
    updateScoreStage();
    updateMissionEventList();
}

// ---- The score and its chests ----

void KXDailyMission::updateScoreStage() {
    // A reference into the store: the label gets the score as it was sent, then the stored value
    // is capped for the bar. A score of 130 reads 130 with a full bar.
    u16& score = store().dailyMission.score;
    ui["hy"].setText(score);
    score = std::min(score, kFullScore);
    // A share of the full width: with a bar 200 wide, a score of 25 gives 50.
    const float width = progressFullSize_.width * score / kFullScore;
    if (engine::Node* const bar = ui["jd"].show(score != 0).node())
        bar->setContentSize({width, progressFullSize_.height});
    for (std::size_t i = 0; i < kChestCount; ++i) showChest(i);
    // The popup may be open while a new day arrives, so its button follows the new state of the
    // chest with the same score.
    for (const sDailyMissionStageData& stage : store().dailyMission.stages)
        if (stage.score == openedScore_) showTakeButton(stage.state);
}

void KXDailyMission::showChest(std::size_t index) const {
    const std::vector<sDailyMissionStageData>& stages = store().dailyMission.stages;
    // The widget is cleared first because this runs again with every reply and tap, and old
    // effects and labels would pile up. Chests without a stage are hidden.
    const Widget chest = ui.at("gd", static_cast<int>(index) + 1).clear().clearFrame().show(index < stages.size());
    if (!chest.isShown()) return;
    const auto [score, state] = stages[index];
    if (state == kReached) {
        // The last of the five chests glows red, the others blue.
        const std::string glow = index + 1 == kChestCount ? "baoxiang_red" : "baoxiang_blue";
        chest.playUiEffect(glow, /*loop=*/true);
    } else {
        const char* const picture = state == kRewardTaken ? "unlock" : "lock";
        // The picture follows the state and the number: index 2 with its reward taken gives
        // unlock3.png, otherwise lock3.png.
        chest.setPicture(kxStringFormat("{0%s}{1%s}{2%d}.png", kChestPictures, picture, index + 1), /*stretch=*/false);
    }
    // Only a chest that is not reached yet can be highlighted; a highlight score of 0 means there
    // is none.
    if (state == kNotReached && highlightScore_ != 0 && score == highlightScore_)
        chest.playEffect("uieffect/fangkuang_shanshuo/fangkuang_shanshuo.xml", "fangkuang_shanshuo", /*loop=*/true);
    chest.add(chestScoreLabel(score, chest.size()));
}

void KXDailyMission::processStageTouch(std::size_t index) {
    const std::vector<sDailyMissionStageData>& stages = store().dailyMission.stages;
    const std::vector<sDailyMissionStageRewardData>& chests = store().dailyMissionStageReward.chests;
    // Stages and contents come in two separate replies, so either list may still be empty or
    // shorter when the tap comes.
    if (index >= stages.size() || index >= chests.size()) return;
    openedScore_ = stages[index].score;
    // A tap on the highlighted chest ends the highlight. This has to precede showChest, which
    // would otherwise start the effect again.
    if (openedScore_ == highlightScore_) highlightScore_ = 0;
    showChest(index);
    std::vector<Reward> items;
    for (const sDailyMissionStageRewardItemData& item : chests[index].items)
        items.push_back({.id = item.itemId,
                         .iconId = static_cast<int>(item.icon),
                         .count = item.count,
                         .quality = item.quality & 0xFF,
                         .action = "rewardItem"});
    showRewards(ui["tanchu"], "gezi", items);
    lineUpSlots(ui["tanchu"], "gezi", items.size());
    showTakeButton(stages[index].state);
    ui["hyd"].setText(openedScore_);
    ui["tanchu"].show();
}

// Picks one of three pictures by state. The button works only for a chest that is reached and not
// yet taken.
void KXDailyMission::showTakeButton(u8 state) const {
    const char* const picture = state == kReached       ? "lingqu.png"
                                : state == kRewardTaken ? "yilinqu.png"
                                                        : "lingqu2.png";
    ui["lingq"].enable(state == kReached);
    ui["a"].clearFrame().setPicture(std::string(kChestPictures) + picture);
}

void KXDailyMission::takeChest() {
    // The score goes along with the request, so that onChestTaken can tell which chest the reply
    // is about.
    requestQuietly(kChestTakenReply, openedScore_,
                   [this] { KXSenderHandler::reqGetDailyMissonStageReward(openedScore_); });
}

void KXDailyMission::onChestTaken() {
    // The player may have opened another chest in the meantime. Its popup then stays as it is, but
    // the reward is still announced and the day asked for again.
    if (requests.answered() == openedScore_) {
        ui["tanchu"].hide();
        showTakeButton(kRewardTaken);
    }
    onDailyRewardTaken();
}

// ---- The events ----

void KXDailyMission::updateMissionEventList() {
    fillRows(ui["rw"], ui["rw1"], store().dailyMission.events, std::bind_front(&KXDailyMission::showEvent, this),
             {.gap = {0, 4}, .origin = {0, ui["rw1"].position().y}});
}

void KXDailyMission::showEvent(Widget row, const sDailyMissionEventData& event) {
    // Tags count from 0 and names from 1, so the first row is missionEvent1.
    row.rename(kxStringFormat("missionEvent{0%d}", row.tag() + 1));
    row["jd1"].setText(event.score);
    row["exp"].setText(event.exp);
    row["money"].setText(event.money);
    row["aim"].setText(event.name);
    row["js"].setText(kxStringFormat("({0%d}/{1%d})", event.done, event.total));
    row["wc"].show(event.state == kRewardTaken);
    row["itemHighLight1"].show(event.state == kReached);
    // The way to the event is offered only while it is unfinished and has a function to go to.
    row["qianwang"].show(event.state == kNotReached && event.funcId != 0);
    // The ids are copied into the handler. The event itself lives in a list that the next reply
    // replaces, so a reference to it would dangle.
    row["qianwang"].onTap([function = event.funcId, part = event.subFuncId] { goToEvent(function, part); });

    // Both the sign and its tap are set for every state, but the effect and the handler below are
    // added only when the reward is ready.
    const Widget take = row["lingqu"].show(event.state == kReached).enable(event.state == kReached);
    if (event.state != kReached) return;
    take.playUiEffect("anniu2_huanrao", /*loop=*/true);
    take.onTap([this, id = event.eventId] {
        request(kEventTakenReply, [id] { KXSenderHandler::reqGetDailyMissonEventReward(id); });
    });
}
