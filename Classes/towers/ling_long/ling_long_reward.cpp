/*
 * Runs a card game in timed steps: a row is dealt face up, covered, and then opened to touches. A
 * pick goes to the server, and its answer decides the prize, which is put under the picked card
 * before that card turns. The other cards follow, and stage_ moves from silver to gold and then to
 * finished. takesTouches_ guards the whole course: it is off while cards are dealt and while an
 * answer is awaited. nextStep_ carries the pauses between the steps.
 */
#include "Classes/towers/ling_long/ling_long_reward.h"

#include <algorithm>

#include "Classes/items/item_slots.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/user_data.h"
#include "Classes/towers/common/tower_art.h"
#include "Classes/towers/common/tower_rewards.h"
#include "Classes/towers/ling_long/card.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/units/effects/kx_blink_skill.h"
#include "Classes/world/game_world.h"
#include "Classes/world/tower_flags.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "engine/nodes/sprite.h"

namespace {

const PanelLayout kChestsLayout{"pelk_pata/ui_patajiangli.gui.xml", {"a1", "e1", "f1", "j1", "m", "y", "qd"}};
const PanelOpener kChestsOpener{"LingLongReward", [](const OpenerArgs&) { return LingLongReward::node(); }};

enum PrizeCode : u16 { kLingLongPrize = 0x436E, kWarGodPrize = 0x4D0D };
constexpr std::size_t kCardsInRow = 5;
constexpr s64 kGoldPickDiamonds = 50;
constexpr TextId kLacksDiamondsForGold{33, 8};
constexpr TextId kPicksLeft{33, 14};
constexpr const char* kChestPictures[] = {"pelkui/res/picture/pata1/xiangzi2.png",
                                          "pelkui/res/picture/pata1/xiangzi.png"};
constexpr engine::Point kCardPosition{43, 43};
constexpr engine::Point kPrizeFramePosition{43, 41};

/// A picture in its frames.
engine::Node* cardFace(const std::string& file) {
    engine::Node* const face = engine::Node::create();
    face->setScaleY(-1);
    Widget(face)
        .add(towers::loadPicture("beibao/zhuangbei_dikuang.png"))
        .add(towers::loadPicture("pata1/neifangg.png"))
        .add(UIResourcesManage::spriteWithFile(file));
    return face;
}

engine::Node* faceOf(const RewardItems& reward) { return cardFace(towers::iconFile(static_cast<int>(reward.iconId))); }

/// The frame around the prize.
void addSelfEquipEffect(Widget canvas) {
    KXBlinkSkill* const frame = KXBlinkSkill::initBlinkSKill();
    frame->setShowByPath("uieffect/zhuangbeikuang/zhuangbeikuang.xml", "zhuangbeikuang");
    frame->setIsBuff(true)->setPosition(kPrizeFramePosition);
    canvas.add(frame);
}

}  // namespace

LingLongReward::LingLongReward() = default;

// Defined here, where Card is a complete type; the header only declares it.
LingLongReward::~LingLongReward() = default;

bool LingLongReward::init() {
    if (!running::world() || !open(kChestsLayout)) return false;
    // Taken out only after the layout has opened, so a failed opening leaves the chests with the
    // world. The exchange empties the world's copy, so the same chests can't be dealt a second
    // time.
    TowerRewards chests = std::exchange(running::world()->part<TowerRewards>(), {});
    ofWarGod_ = running::world()->part<TowerRun>().ofWarGod;
    rows_[kSilver].rewards = std::move(chests.silver);
    rows_[kGold].rewards = std::move(chests.gold);

    onTap({{"qd", &LingLongReward::close}});
    onReply({{kLingLongPrize, &LingLongReward::readPrize}, {kWarGodPrize, &LingLongReward::readPrize}});
    for (const Stage row : {kSilver, kGold}) {
        // A row has five places in the layout, so further rewards are dropped.
        if (rows_[row].rewards.size() > kCardsInRow) rows_[row].rewards.resize(kCardsInRow);
        for (std::size_t place = 0; place < kCardsInRow; ++place)
            canvas(row, place).show(row == kSilver).onTap([this, row, place] { touchCard(row, place); });
    }
    // Both rows must hold something for the game to start. Otherwise no card is dealt, and the
    // close button shows at once instead of after the first pick.
    const bool playable = !rows_[kSilver].rewards.empty() && !rows_[kGold].rewards.empty();
    for (int place = 1; place <= static_cast<int>(kCardsInRow); ++place)
        for (const char* priceTag : {"m", "n"}) ui.at(priceTag, place).hide();
    ui["qd"].show(!playable);
    setHoldsGame(playable);
    showPicksLeft(1);
    if (playable) showRowOpenCard();
    return true;
}

/// They are named by letters, row after row.
Widget LingLongReward::canvas(Stage row, std::size_t place) const {
    // Silver takes a1 to e1 and gold f1 to j1: gold place 2 is 'a' + 1 * 5 + 2, which is h1.
    return ui.at(std::string(1, static_cast<char>('a' + row * kCardsInRow + place)), 1);
}

void LingLongReward::showPicksLeft(int picks) const { ui[stage_ == kSilver ? "m" : "y"].setText(kPicksLeft(picks)); }

// ---- Dealing ----

void LingLongReward::showRowOpenCard() {
    Row& row = rows_[stage_];
    for (const RewardItems& reward : row.rewards) {
        Card* const card = Card::create(faceOf(reward), cardFace(kChestPictures[stage_]));
        card->setPosition(kCardPosition);
        // The number of cards dealt so far is the place of the next one, so this must come before
        // the card joins the list.
        canvas(stage_, row.cards.size()).add(card);
        row.cards.emplace_back(card);
        card->opencard(/*open=*/true);
    }
    // The faces stay in view for 2.5 seconds. Touches are let in a second after the covering
    // starts, so no card can be picked while it still lies open.
    nextStep_.after(2.5f, [this] { coverAll(); });
}

void LingLongReward::coverAll() {
    for (const auto& card : rows_[stage_].cards) card->opencard(/*open=*/false);
    nextStep_.after(1, [this] { takesTouches_ = true; });
}

// ---- Picking ----

void LingLongReward::touchCard(Stage row, std::size_t place) {
    // The second check covers places without a card, and also the whole gold row while silver is
    // in play, as its cards are not dealt yet.
    if (!takesTouches_ || place >= rows_[row].cards.size()) return;
    // A row already played only shows what its cards hold. Once the stage is finished, this goes
    // for both rows.
    if (row < stage_) return showItemDetail(rows_[row].rewards[place].itemId, Reward::kByTemplate);
    // Checked before anything is sent: 30 diamonds and 20 crystals are enough for a gold pick, 30
    // and 19 are not.
    if (row == kGold && s64{store().diamond} + store().crystal < kGoldPickDiamonds)
        return void(ask({.text = kLacksDiamondsForGold, .okOnly = true}));
    pick(place);
}

void LingLongReward::pick(std::size_t place) {
    // The war god has a request and a reply code of his own for the silver row only; the gold row
    // goes through the ling-long request in both towers.
    const bool fromWarGod = ofWarGod_ && stage_ == kSilver;
    const auto send = [fromWarGod] {
        if (fromWarGod)
            KXSenderHandler::reqGetWizardReward();
        else
            KXSenderHandler::reqGetLingLongTowerReward(0);
    };
    // From the first attempt on the player may leave, even if no prize ever comes.
    ui["qd"].show();
    setHoldsGame(false);
    // If the request isn't made, the pick is not spent: touches stay on and no place is noted.
    if (!request(fromWarGod ? kWarGodPrize : kLingLongPrize, send, [this] { givePickBack(); })) return;
    takesTouches_ = false;
    pickedIndex_ = place;
    showPicksLeft(0);
    // showPicksLeft() writes to the label of the row in play, so the gold row's label is set by
    // hand while silver is still the stage.
    if (stage_ == kSilver) ui["y"].setText(kPicksLeft(1));
}

// Restores the state from before the pick, so the player can choose again in the same row. The
// close button stays, as pick() has already shown it.
void LingLongReward::givePickBack() {
    pickedIndex_.reset();
    takesTouches_ = true;
    showPicksLeft(1);
}

void LingLongReward::readPrize(NetDataPackage* package) {
    // Without a pending pick there is no card to put the prize under, so a late or repeated answer
    // is dropped.
    if (!pickedIndex_) return;
    u8 status = 0;
    bool won = false;
    RewardItems prize;
    // The fields are read in the order they are sent, so the order of these arguments must not
    // change.
    readFields(package, status, won, prize.itemId, prize.iconId, prize.count, prize.quality);
    if (status != 0 || !won || package->failed()) return givePickBack();
    showChoose(prize);
}

/// The prize changes places with what lay under the picked card.
void LingLongReward::showChoose(const RewardItems& prize) {
    // Clearing the pick here makes readPrize() ignore a second answer.
    const std::size_t picked = *std::exchange(pickedIndex_, std::nullopt);
    Row& row = rows_[stage_];
    const auto isPrize = [&prize](const RewardItems& reward) { return reward.iconId == prize.iconId; };
    const auto dealt = std::find_if(row.rewards.begin(), row.rewards.end(), isPrize);
    // With icons A, B, C dealt, the first card picked and C won, the row becomes C, B, A, so no
    // prize shows twice. If the picked card has the prize's icon already, nothing moves; if no
    // card has it, the prize just replaces the picked reward.
    if (dealt != row.rewards.end() && !isPrize(row.rewards[picked])) *dealt = row.rewards[picked];
    row.rewards[picked] = prize;
    // Every front is renewed while the cards are still covered, so the exchange can't be seen.
    // Rewards and cards share their index.
    for (std::size_t place = 0; place < row.cards.size(); ++place)
        row.cards[place]->setFront(faceOf(row.rewards[place]));

    row.cards[picked]->opencard(/*open=*/true);
    addSelfEquipEffect(canvas(stage_, picked));
    nextStep_.after(1, [this, picked] { showOther(picked); });
}

void LingLongReward::showOther(std::size_t picked) {
    // Bound before stage_ changes, so it stays the row just played.
    const auto& cards = rows_[stage_].cards;
    for (const auto& card : cards)
        if (card != cards[picked]) card->opencard(/*open=*/true);
    stage_ = stage_ == kSilver ? kGold : kFinished;
    // After silver, touches stay off until coverAll() has covered the gold row. After gold they
    // come back at once, for looking at the items.
    takesTouches_ = stage_ == kFinished;
    if (stage_ == kGold) nextStep_.after(2, [this] { showLine(); });
}

// Shows all five gold places and their price tags, even where fewer cards are dealt. The tags are
// numbered from 1, the places from 0.
void LingLongReward::showLine() {
    for (std::size_t place = 0; place < kCardsInRow; ++place) {
        canvas(kGold, place).show();
        for (const char* priceTag : {"m", "n"}) ui.at(priceTag, static_cast<int>(place) + 1).show();
    }
    showRowOpenCard();
}
