/*
 * Runs the meditation panel, which shows either the stones that fit the hero's level or the bar of
 * a running cycle. The server decides: onSitReply() ends a cycle, begins the next or makes the
 * hero stand up, and onAsked() confirms a sitting before it is requested. The handlers of the
 * world keep the store and the pose right even without the panel. The store's stones, counters and
 * request flag are shared by both sides.
 */
#include "Classes/welfare/meditation/have_sit_ui.h"

#include "Classes/items/detail/item_detail.h"
#include "Classes/items/item_slots.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/pack.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/units/effects/kx_blink_skill.h"
#include "Classes/units/hero/user.h"
#include "Classes/units/unit_tags.h"
#include "Classes/welfare/welfare_codes.h"
#include "Classes/welfare/welfare_looks.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_messages.h"
#include "engine/base/clock.h"

namespace {

const PanelLayout kMeditationLayout{"pelk_dazuo/ui_xiulian2.gui.xml",
                                    {"pan", "xiulian", "di", "jd", "qx", "xl", "back_ground"}};
const PanelOpener kMeditationOpener{"HaveSitUI", [](const OpenerArgs&) { return HaveSitUI::node(); }};

constexpr TextId kReallySit{1, 3024}, kBeforeProgress{1, 3032}, kAfterProgress{1, 3033};
constexpr TextId kNoSittingLeft{1, 3034}, kNoStone{1, 3048};
constexpr int kMeditationPoint = 315;
constexpr int kStoneSlots = 3;
// The time in which the bar fills. It is for the eye only; the cycle itself ends with the server's
// reply.
constexpr s64 kCycleMilliseconds = 3000;
constexpr char kCycleBar[] = "pelkui/res/picture/dazuo/jindutiao2.png";

void addSitGlow(User& hero) {
    // A reply without a gain begins the next cycle without ending the last, so the glow may still
    // be there. The tag keeps it to one.
    if (hero.getChildByTag(unit_tag::kMeditationGlow)) return;
    KXBlinkSkill* const glow = KXBlinkSkill::initBlinkSKill();
    glow->setShowByPath("uieffect/dazuo_self/output/dazuo_self.xml", "dazuo_self");
    glow->setIsBuff(true)->setTag(unit_tag::kMeditationGlow);
    hero.addChild(glow);
}

/// The world hears of a message before its listeners: a panel that opens here gets this very reply, once.
void reopenMeditation(GameWorld& world, NetDataPackage&) {
    // A dead hero gets no panel.
    if (!HaveSitUI::getInstance() && !world.getUser()->getDead()) showPanel(HaveSitUI::node());
}

// While the flag is set a tap beside the panel doesn't close it, so a refusal has to clear it.
void onSittingRefused(GameWorld&, u8) { store().haveSitRequested = false; }

/// A plot, a guide or the back key may have closed the panel before this.
void endSitting(GameWorld& world, NetDataPackage&) { world.getUser()->endMeditation(); }

void onSittingIsFree(GameWorld&, NetDataPackage& package) {
    const bool isFree = package.popAnByte() != 0;
    if (!package.failed()) store().sitFree = isFree;
}

const WorldMessages kMeditationMessages{
    {0x460E, onSittingIsFree},
    {kSitData, +[](GameWorld&, NetDataPackage& package) { store().dazuoSave(&package); }},
    {kSitReply, reopenMeditation, onSittingRefused},
    {kSitEnded, endSitting},
};

}  // namespace

HaveSitUI* HaveSitUI::node() {
    if (auto* const open = getInstance()) return open;
    return initPanel(new HaveSitUI);
}

bool HaveSitUI::init() {
    RedPoints::funcRedClicked(kMeditationPoint);
    if (!openPart(kMeditationLayout)) return false;
    setGrowing();
    onTapBeside("back_ground", [this] {
        if (!store().haveSitRequested) close();
    });
    const auto onCancelled = [this] {
        // The glow and the pose belong to the hero and would outlast the panel, so they end before
        // it closes.
        standUp();
        // A sitting that was broken off can go on without a stone, so a question that still comes
        // is answered with stone 0.
        freeSitting_ = true;
        close();
    };
    onTap({{"xl", &HaveSitUI::close}, {"qx", &KXSenderHandler::cancelHaveSit}});
    onReply({{kSitReply, &HaveSitUI::onSitReply}, {kSitEnded, onCancelled}, {kSitQuestion, &HaveSitUI::onAsked}});
    // The panel starts with the stones; if a reply has opened it, that reply then switches to the
    // cycle.
    showMeditating(false);
    ui["di"].setProgress(1, 2, kCycleBar);
    freeSitting_ = store().sitTimes != 0;
    createStoneData();
    return true;
}

void HaveSitUI::createStoneData() {
    // The warning is given here and not in showStones(), because the bag's watcher calls that one
    // at each change and would repeat it.
    if (const std::optional<TextId> lack = showStones()) warn(*lack);
}

std::optional<TextId> HaveSitUI::showStones() {
    const UserData& player = store();
    // Slots count from 1. All are emptied first, as fewer stones may fit than the last time.
    for (int slot = 1; slot <= kStoneSlots; ++slot) {
        ui.at("", slot).clear();
        ui.at("n", slot).hide();
    }
    int slot = 0, lastHeld = 0;
    for (const sitItemData& stone : player.sitItems) {
        // Both ends of the level range belong to it.
        if (player.level < stone.minLevel || player.level > stone.maxLevel) continue;
        if (++slot > kStoneSlots) return {};
        // The last slot with a stone in the bag wins: with stones held for slots 1 and 3, the ring
        // goes to 3.
        if (showStone(slot, stone) > 0) lastHeld = slot;
    }
    // With a sitting left over, neither the limit nor an empty bag is a hindrance. Otherwise the
    // limit is named first, since a stone wouldn't help against it.
    if (player.sitTimes == 0) {
        if (player.sitStoneUsed >= player.sitStoneMax) return kNoSittingLeft;
        if (lastHeld == 0) return kNoStone;
    }
    if (const Widget ring = ui.at("", lastHeld).playUiEffect("ring_xuanzhuan", /*loop=*/true))
        ring.node()->setScale(1.2f);
    return {};
}

int HaveSitUI::showStone(int slot, const sitItemData& stone) {
    const int count = countInBag(stone.templateId);
    ui.at("n", slot).setText(count).setOrder(3).show(count < 2);  // from two on the slot itself tells
    if (ItemShow* const shown = showReward(ui.at("", slot), {0, static_cast<int>(stone.iconId), count, stone.quality}))
        shown->setOnTap([this, id = stone.templateId] { showStoneDetail(id); }, "item1");
    return count;
}

void HaveSitUI::showStoneDetail(u32 templateId) const {
    // A stone in the bag is shown as the item held; one that he lacks, or no bag at all, leaves
    // just the general description.
    PropItemDisplay* const held = store().getPacksack() ? store().getPacksack()->getItemByTempId(templateId) : nullptr;
    if (!held) return showItemDetail(templateId);
    showAbove(ItemDetail::roleBagAndEquipNodeWithCache(held, /*context=*/2, /*isBag=*/true, /*isFashion=*/false, 1));
}

void HaveSitUI::onSitReply(NetDataPackage* package) {
    u8 gained = 0, stillSitting = 0, used = 0;
    u16 progress = 0;
    std::array<u32, 2> unused{};
    readFields(package, gained, stillSitting, unused, progress, used);
    if (package->failed() || !running::hero()) return;

    ui["jd"].setText(markup("{0%s}{1%d}{2%s}", kBeforeProgress, progress, kAfterProgress));
    // A gain closes the running cycle. If he still sits, beginCycle() starts the bar again from
    // zero; if not, standUp() ends the cycle once more, which does no harm.
    if (gained) {
        running::world()->showMissionExpEffect();
        endCycle();
    }
    showMeditating(stillSitting);
    if (stillSitting) return beginCycle();
    standUp();
    freeSitting_ = false;
    // Stored before the stones are shown again, as showStones() compares it with the limit.
    store().sitStoneUsed = used;
    createStoneData();
}

void HaveSitUI::showMeditating(bool meditating) const {
    ui["pan"].show(!meditating);
    ui["xiulian"].show(meditating);
    ui["back_ground"].enable(!meditating);
}

void HaveSitUI::beginCycle() {
    // What the hero was doing has to stop before he takes the pose.
    running::hero()->stopUserAction();
    running::hero()->changeToSitting();
    addSitGlow(*running::hero());
    cycleStart_ = engine::clock::steadyMilliseconds();
    // Drawn at once, so that the full bar of the last cycle doesn't stay until the first tick.
    updataProgressBar();
    barTick_.every(0, [this] { updataProgressBar(); });
}

void HaveSitUI::updataProgressBar() const {
    // 1500 milliseconds after the start the bar is half full.
    ui["di"].setProgress(engine::clock::steadyMilliseconds() - cycleStart_, kCycleMilliseconds, kCycleBar);
}

void HaveSitUI::endCycle() {
    barTick_.stop();
    ui["di"].setProgress(1, 1, kCycleBar);
    // The hero may be gone already when the panel stands him up.
    if (User* const hero = running::hero()) hero->removeChildByTag(unit_tag::kMeditationGlow);
}

void HaveSitUI::standUp() {
    endCycle();
    if (User* const hero = running::hero()) hero->endMeditation();
}

void HaveSitUI::onAsked(NetDataPackage* package) {
    const bool asks = package->popAnByte() == 1;
    if (package->failed()) return;
    // No question is wanted, so the sitting is requested straight away with the stone in the
    // store.
    if (!asks) return KXSenderHandler::reqHaveSit(store().sitItemId);
    // A tick from an earlier question must not count for this one.
    askNoMore_ = false;
    // The stone is settled when the question opens, while the box is read when he agrees.
    const auto sit = [this, stone = freeSitting_ ? 0 : store().sitItemId] {
        KXSenderHandler::reqHaveSit(stone);
        KXSenderHandler::setIsTip(askNoMore_);
    };
    ask({.text = kReallySit, .yes = sit, .checked = false, .onChecked = [this](bool checked) {
             askNoMore_ = checked;
         }});
}
