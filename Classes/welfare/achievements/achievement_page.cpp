/*
 * Shows the achievements of one category at a time and lets the player claim rewards or go to
 * where an achievement is earned. Tapping a category sends a request; the reply is read into the
 * store, and the rows are filled from there, so the store and not the tapped tab says what is
 * listed. A claim's answer changes just its own row when it can be matched to the request, and
 * otherwise the checked category is asked for again.
 */
#include "Classes/welfare/achievements/achievement_page.h"

#include <algorithm>

#include "Classes/app/game_scene.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/user_data.h"
#include "Classes/towers/common/tower_rules.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/welfare/achievements/achievement_reader.h"
#include "Classes/welfare/kx_welfare.h"
#include "Classes/welfare/welfare_codes.h"
#include "Classes/welfare/welfare_looks.h"
#include "Classes/world/functions.h"
#include "Classes/world/game_world.h"
#include "kxtek/layout/component.h"

namespace {

enum AchievementCode : u16 { kCategoryList = 0x5303, kAchievementClaimed = 0x5305 };
enum AchievementState : u8 { kNotReached, kReached, kRewardTaken };
enum AchievementReward : u32 { kMoneyReward = 1, kDiamondReward };
// The second value counts on from the first, so kWarGodPlace is 315.
enum ActivityPlace : u32 { kPagodaPlace = 314, kWarGodPlace };

/// Null when the listed category has none of this id.
sAchievementSubInfo* getAchievementInfo(u32 subId) {
    // The result points into this vector, so it holds only until the next list is read.
    std::vector<sAchievementSubInfo>& listed = store().achievement.subInfos;
    const auto found = std::ranges::find(listed, subId, &sAchievementSubInfo::subId);
    return found == listed.end() ? nullptr : &*found;
}

// The category id is kept in the tab's user tag in the layout; a widget of another kind gives 0.
u32 categoryOf(const Widget& tab) {
    const auto* const widget = tab.as<KXUIEComponent>();
    return widget ? static_cast<u32>(widget->getEditUserTag()) : 0;
}

void goToTowerOfAchievement(const char* opener) {
    if (towers::heroIsInDungeon()) return;
    openPanel(opener, {}, /*closeCurrent=*/true);
}

// The place matters only for activities and welfare, where one function covers several targets. A
// function or place that isn't named here does nothing.
void goToAchievement(u32 function, u32 place) {
    switch (function) {
        case kGuildFunction:
        case kSkillFunction:
        case kMagicCubeFunction:
        case kMarketFunction:
        case kCraftingFunction:
        case kWarSpiritFunction:
            return GameWorld::openFunc(static_cast<int>(function));
        case kEquipGrowthFunction:
            openPanel("KXEquipEnhance", {1}, /*closeCurrent=*/true);
            return;
        case kChatFunction:
            return GameScene::getInstance()->showChatRoom();
        case kActivityFunction:
            if (place == kPagodaPlace) goToTowerOfAchievement("KXLingLongTower");
            if (place == kWarGodPlace) goToTowerOfAchievement("KXWizardUI");
            return;
        case kWelfareFunction:
            if (place == KXWelfare::kDungeonRanking) openPanel("UndercityRankUI", {}, /*closeCurrent=*/true);
            return;
        default:
            return;
    }
}

}  // namespace

AchievementPage::AchievementPage(Widget panel, Widget ui, Requests& requests)
    : panel_(panel), ui_(ui), requests_(requests) {
    ui.makeTabs({"lei1", "lei2", "lei3", "lei4"});
    // Ends at the first number for which the layout has no tab.
    for (int number = 1; const Widget tab = ui.at("lei", number); ++number)
        categories_.push_back(tab.onTap([this, tab] { askForCategory(categoryOf(tab)); }));
    requests.listen(kCategoryList, [this](NetDataPackage* package) {
        // Remembered before reading, because the reply overwrites it. If category 3 is shown and 3
        // arrives again, the list keeps its scroll position; if 5 arrives, it goes back to the
        // top.
        const u32 shown = store().achievement.curTypeId;
        readAchievementList(package, store().achievement);
        updateAchievementList(/*toTop=*/store().achievement.curTypeId != shown);
    });
    requests.listen(kAchievementReached, [this](NetDataPackage*) { renew(); });
    requests.listen(kAchievementClaimed, std::bind_front(&AchievementPage::onClaimed, this));
}

void AchievementPage::askForCategory(u32 id) {
    requests_.requestTab(
        kCategoryList, [id] { KXSenderHandler::reqAchievementSubInfo(id); }, [this] { markShownCategory(); });
}

// The mark follows the stored category, so it agrees with the rows even if a tapped category
// hasn't arrived.
void AchievementPage::markShownCategory() const {
    for (const Widget& tab : categories_) tab.check(categoryOf(tab) == store().achievement.curTypeId);
}

/// Something in the list has changed.
void AchievementPage::renew() {
    if (!ui_["chengjiudi"].isShown()) return;  // the tab that shows it asks
    for (const Widget& tab : categories_)
        if (tab.isChecked()) askForCategory(categoryOf(tab));
}

void AchievementPage::updateAchievementMainTypeTip() const {
    ui_.hideAll({"jiaobiao1", "jiaobiao2", "jiaobiao3", "jiaobiao4"});
    // Markers go by position, not by type id: the second category lights jiaobiao2. All were
    // hidden before, so a marker without a category stays dark.
    for (int number = 1; const sAchievementMainTypeData& category : store().achievement.mainTypes)
        ui_.at("jiaobiao", number++).show(category.tipFlag == 1);
}

void AchievementPage::updateAchievementList(bool toTop) {
    const sAchievementData& data = store().achievement;
    updateAchievementMainTypeTip();
    ui_["zongnum"].setText(markup("{0%d}/{1%d}", data.totalCur, data.totalMax));
    const Widget list = ui_["cjgd"], pattern = ui_["gdin"];
    fillRows(list, pattern, data.subInfos, std::bind_front(&AchievementPage::fillRow, this),
             {.origin = pattern.position()});
    if (toTop) list.scrollTo(0, 0);
}

void AchievementPage::fillRow(Widget row, const sAchievementSubInfo& achievement) {
    setRowId(row, achievement.subId);
    // Every optional part is hidden first, and what follows only shows those that apply to this
    // achievement.
    row.hideAll({"jinbi", "jljb", "yuanbao", "jlyb", "jd", "tongguan", "lingqu", "qianwang"});
    if (achievement.rewardType == kMoneyReward) row.showAll({"jinbi", "jljb"});
    if (achievement.rewardType == kDiamondReward) row.showAll({"yuanbao", "jlyb"});
    row["bt"].setText(achievement.subName);
    row["tiaojian"].setText(achievement.conditionText);
    row["jl"].setText(achievement.rewardNum);
    if (achievement.iconId != 0)
        row["icon"].setPicture(kxStringFormat("pelkui/res/picture/chengjiu/{0%d}.png", achievement.iconId),
                               /*stretch=*/false);
    // A goal of 0 or 1 has no steps to show, so it gets no bar.
    if (achievement.maxValue > 1) {
        // Capped so that bar and text never pass the goal: 12 of 10 is shown as 10/10.
        const u32 reached = std::min(achievement.curValue, achievement.maxValue);
        row["jd"].show().setProgress(reached, achievement.maxValue, "pelkui/res/picture/chengjiu/jindudiao1.png");
        row["jdt"].setText(markup("{0%d}/{1%d}", reached, achievement.maxValue));
    }

    // At most one of three parts is shown. A taken reward shows the finished sign. A reached one
    // can be claimed unless it has a jump target that isn't open. One not reached offers the way
    // there, which needs a target that is open; otherwise the row has no button.
    const bool leadsAway = achievement.jumpType != 0, mayGo = achievement.jumpOpen == 1;
    if (achievement.subState == kRewardTaken) {
        row["tongguan"].show();
    } else if (achievement.subState == kReached && (!leadsAway || mayGo)) {
        const Widget button = row["lingqu"].show().onTap([this, id = achievement.subId] { claim(id); });
        button.playUiEffect("lingqu_anniu", /*loop=*/true);
    } else if (achievement.subState == kNotReached && leadsAway && mayGo) {
        row["qianwang"].show().onTap(std::bind_front(goToAchievement, achievement.jumpType, achievement.jumpId));
    }
}

void AchievementPage::claim(u32 subId) {
    // The achievement's id goes along with the request so that onClaimed can tell which row the
    // answer belongs to.
    requests_.requestQuietly(kAchievementClaimed, subId, [subId] {
        KXSenderHandler::reqAchievementGetAward(store().achievement.curTypeId, subId);
    });
}

void AchievementPage::onClaimed(NetDataPackage* package) {
    sAchievementData& data = store().achievement;
    sAchievementMainTypeData changed;
    readFields(package, changed.typeId, changed.tipFlag);
    const auto category = std::ranges::find(data.mainTypes, changed.typeId, &sAchievementMainTypeData::typeId);
    // The reply carries the category's new tip flag; a type that isn't in the store is ignored,
    // not added.
    if (category != data.mainTypes.end()) *category = changed;
    updateAchievementMainTypeTip();
    welfareLooks::playOnScreen(panel_, "lingqu_chenggong", welfareLooks::Depth::Gift);

    // Without a matching request the row isn't known, so the whole list is fetched again.
    if (!requests_.answered()) return renew();
    sAchievementSubInfo* const claimed = getAchievementInfo(static_cast<u32>(*requests_.answered()));
    // The player may have switched to another category since the claim, and then there is no row
    // to change.
    if (!claimed) return;
    // The store is changed along with the row, or the next filling would offer the reward again.
    // Changing the one row in place also keeps the scroll position.
    claimed->subState = kRewardTaken;
    const Widget row = rowWithId(ui_["cjgd"], claimed->subId);
    row["lingqu"].hide().clear();
    row["tongguan"].show();
}
