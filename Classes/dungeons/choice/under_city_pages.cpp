// The pages of the choice of dungeons.

#include "Classes/dungeons/choice/dungeon_comment_ui.h"
#include "Classes/dungeons/choice/under_city_choose_ui.h"
#include "Classes/items/item_slots.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/store/team_info.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/text/kx_text_show.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/units/hero/user.h"

namespace {

const PanelLayout kPlainPageLayout{"pelk_guanqiachangjing/ui_inter_1.gui.xml", {"enter", "close", "item2"}};
const PanelLayout kMatchPageLayout{"pelk_duorenmj/ui_tanchukuangpvp_1.gui.xml",
                                   {"kuaisupipei", "baotuanjinru", "close", "item1", "num3"}};
const PanelLayout kGradedPageLayout{"pelk_duorenmj/ui_tanchukuangpve.gui.xml", {"but1", "but4", "close", "item1"}};

// A count of 99 reads "(99)", and 100 reads "(99+)".
constexpr DungeonComments::Look kStripLook{
    .pattern = "pinglun0",
    .line = "neirong11",
    .like = "ding11",
    .dislike = "cai11",
    .likeCount = "D_T1",
    .dislikeCount = "C_T1",
    .pageSize = 4,
    .textSize = 18,
    .gap = 1,
    .countText = [](int count) { return count > 99 ? std::string("(99+)") : "(" + std::to_string(count) + ")"; }};

constexpr int kFirstNationText = 320;  // of table 7
constexpr u32 kFirstDungeon = 107;     // there is no way back from its gate
constexpr u32 kGuidedDungeons[] = {kFirstDungeon, 109, 50};
constexpr u32 kLastBigWorldValue = 100;
constexpr int kRewardSlots = 6;
constexpr int kDifficultyButtons = 3;
constexpr int kTeamSlots = 5;
constexpr int kHeadCountBeige = 0xDED6C7;

std::string bossPictureFile(u32 number) { return kxStringFormat("pelkui/res/picture/boss_pic/{0%d}.png", number); }
std::string outOf(u32 part, u32 whole) { return std::to_string(part) + "/" + std::to_string(whole); }

Text nationCounts(const MatchDungeonPage& page) {
    // Whole division: 30 places give each nation 10, and so do 31. A nation with 9 is drawn in the
    // normal colour, one with 10 in red.
    const u32 places = page.capacity / static_cast<u32>(page.nationCounts.size());
    Text lines;
    // The nations take the texts 320, 321 and 322 in the order of the array.
    for (int text = kFirstNationText; const u16 count : page.nationCounts) {
        const std::string colour = kxStringFormat("ff{0%06x}", count < places ? kParchment : kWarningRed);
        lines = lines + TextId{7, text++}(colour, markup(outOf(count, places) + "<p/><p/>"));
    }
    return lines;
}

}  // namespace

bool UnderCityChooseUI::openPage(int mode) {
    mode_ = mode;
    // The hero is halted for a page at a gate, but not for one opened from a link in the chat.
    if (const User* const hero = mode == kInfo ? nullptr : running::hero()) {
        hero->sendMove(User::kStands);
        hudWheel::stopTouchWheelControl(/*cancelAutoRun=*/true);
    }
    closeQuestion();
    // What refers to the old page goes before the page itself. The cleared match_ reads as a free
    // dungeon outside the big world, which is what quickMatch and isEnterBigWorld rely on if the
    // new page isn't a match page.
    comments_.reset();
    dungeonId_ = 0;
    match_ = {};
    fingerGuide_ = {};
    // `ui` is emptied before the node is removed, so whatever runs during the removal already
    // finds no page.
    if (ui) std::exchange(ui, {}).node()->removeFromParent();

    // The page of a link borrows the match layout; initPVPDropInfo hides the parts that don't
    // belong to it.
    const bool matchLook = mode == kMatch || mode == kInfo;
    if (!open(matchLook ? kMatchPageLayout : mode == kGraded ? kGradedPageLayout : kPlainPageLayout)) {
        setClosed();
        return false;
    }
    ui["help"].hide();
    // Only a layout with this widget has a strip of comments. The board may have been open before
    // this page came, so the strip is told at once.
    if (ui["huadong"]) {
        comments_.emplace(ui, kStripLook).onPageTurn = [this] { hangUp_.stop(); };
        comments_->commentBoardOpen = DungeonCommentUI::getInstance() != nullptr;
    }
    // A plain page stays until the player leaves it; the others close after five idle seconds.
    if (mode == kPlain)
        hangUp_.stop();
    else
        startHangUp();
    updateTeam();
    return true;
}

void UnderCityChooseUI::initPVE(NetDataPackage* package) {
    PlainDungeonPage page;
    page.read(package);
    dungeonId_ = page.dungeonId;
    // Set anew on each page, since onEntryRefused or onEntryWarning may show it later.
    ui["close"].show(dungeonId_ != kFirstDungeon);
    ui["text9"].setText(outOf(page.runsLeft, page.runsADay));
    ui["num1"].setText(page.level);
    ui["text7"].setText(page.text);
    ui["pic1"].setPicture(bossPictureFile(page.bossPicture), /*stretch=*/false);
    // The slots start at "item2" here, so six of them run to "item7".
    showDrops(ui, page.rewards, /*firstNumber=*/2, kRewardSlots);
    ui.showAll({"w5", "time"}, page.timeLeft > 0);
    startCountdown("time", page.timeLeft);
    CheckUnderCityIDShowShouZhi();
}

void UnderCityChooseUI::initMPVPE(NetDataPackage* package) {
    match_.read(package);
    dungeonId_ = match_.dungeonId;
    ui["title"].setText(match_.title);
    ui["num1"].setText(match_.minLevel);
    ui["num2"].setText(match_.maxLevel);
    showDrops(ui, match_.rewards, /*firstNumber=*/1, kRewardSlots);
    // The order counts: showWaysIn shows the gold sign for a big world even if showPrice has
    // hidden it for a free one, and showHeads writes the final text of "num3".
    showPrice();
    showWaysIn();
    showHeads();
    for (const char* const label : {"time", "shijian"}) startCountdown(label, match_.timeLeft);
    if (comments_) comments_->askForFirstPage(dungeonId_);
    // Comes last, as it needs the dungeon's id and picks among the buttons that showWaysIn left
    // visible.
    CheckUnderCityIDShowShouZhi();
}

void UnderCityChooseUI::showPrice() const {
    const bool costs = match_.costAmount() != 0;
    ui["xh_jinbi"].show(costs && match_.costKind() == MatchDungeonPage::kMoney);
    // No check for a cost is needed: the kind is diamonds only if their price isn't 0.
    ui["xh_yuanbao"].show(match_.costKind() == MatchDungeonPage::kDiamonds);
    ui["number1"].show(costs).setText(match_.costAmount());
}

void UnderCityChooseUI::showWaysIn() const {
    // Starts from the usual two buttons and lets each later case override the earlier ones. A
    // dungeon for one player swaps both for "kuaisupipei_1", a big world brings "kuaisupipei"
    // back, and an arena puts "mobajinru" in place of "baotuanjinru".
    ui.hideAll({"kuaisupipei_1", "mobajinru", "bangzhu", "pic1"});
    if (match_.capacity == 1) {
        ui.hideAll({"kuaisupipei", "baotuanjinru"});
        ui["kuaisupipei_1"].show();
    }
    if (match_.bigWorldValue > 0 && match_.bigWorldValue <= kLastBigWorldValue) {
        // Only the exact text "false", which is also the default, keeps the team button away.
        const bool teams =
            KXUtilExt::getInstance()->getStringByConfig("willback", "BIGTEAM", "use", "false") != "false";
        ui["baotuanjinru"].show(teams);
        ui["kuaisupipei_1"].show(!teams);
        ui.showAll({"xh_jinbi", "kuaisupipei", "bangzhu"});
        ui["num3"].setText(match_.capacity);
    }
    if (match_.isArena) {
        ui["baotuanjinru"].hide();
        ui["mobajinru"].show();
    }
}

void UnderCityChooseUI::showHeads() const {
    const Widget label = ui["num3"];
    if (!match_.hasNations) {
        // An arena shows just its capacity, such as "20", other dungeons "5/20". Either turns red
        // once the players reach the capacity.
        label.setText(match_.isArena ? std::to_string(match_.capacity) : outOf(match_.players, match_.capacity));
        if (match_.players >= match_.capacity) label.setColor(kWarningRed);
        return;
    }
    KXTextShow* const counts = KXTextShow::node(0, 0, {0, 0, 0, 1});
    counts->addText(nationCounts(match_));
    counts->setAnchorPoint({0, 0.5f});
    counts->setPosition(0, label.middle().y);
    // The label can't colour its lines one by one, so it is emptied and carries the rich text as a
    // child.
    label.setText("").add(counts);
}

void UnderCityChooseUI::initMPVE(NetDataPackage* package) {
    GradedDungeonPage page;
    page.read(package);
    ui["biaoti"].setText(page.title);
    ui["str1"].setText(outOf(page.runsLeft, page.runsADay));
    ui["str2"].setText(page.players);
    // Kept for the difficulty buttons, which redraw from this list without asking the server
    // again.
    difficulties_ = std::move(page.difficulties);
    changeDifficulty(0);
    startCountdown("str3", page.timeLeft);
}

void UnderCityChooseUI::changeDifficulty(int index) {
    for (int button = 0; button < kDifficultyButtons; ++button)
        ui.at("but", button + 1).check(button == index).show(button < std::ssize(difficulties_));
    // With an empty list the buttons are hidden and dungeonId_ stays 0, so enterDifficulty sends
    // nothing.
    if (index < 0 || index >= std::ssize(difficulties_)) return;
    const PEVInfo& chosen = difficulties_[index];
    dungeonId_ = chosen.dungeonId;
    ui["bosspic"].setPicture(bossPictureFile(chosen.bossPicture));
    ui["str4"].setText(chosen.name);
    showDrops(ui, chosen.rewards, /*firstNumber=*/1, kRewardSlots);
}

void UnderCityChooseUI::initPVPDropInfo(NetDataPackage* package) {
    // dungeonId_ stays 0 on this page, and the mode itself blocks the ways in.
    if (!openPage(kInfo)) return;
    DungeonInfoPage page;
    page.read(package);
    ui["title"].setText(page.title);
    ui["num1"].setText(page.minLevel);
    ui["num2"].setText(page.maxLevel);
    ui["num3"].setText(outOf(0, page.capacity)).setColor(kHeadCountBeige);
    ui["pic1"].show(page.bossPicture != 0).setPicture(page.bossPicture != 0 ? bossPictureFile(page.bossPicture) : "");
    showDrops(ui, page.rewards, /*firstNumber=*/1, kRewardSlots);
    // Diamonds count first on this page, but costKind looks at gold first. Clearing the gold turns
    // that round: 500 gold with 20 diamonds becomes 0 and 20, and showPrice shows 20 diamonds.
    match_.goldCost = page.diamondPrice == 0 ? page.goldCost : 0;
    match_.diamondPrice = page.diamondPrice;
    showPrice();
    ui.hideAll({"pinglun", "bangzhu", "w5", "w51", "kuaisupipei", "kuaisupipei_1", "baotuanjinru", "mobajinru"});
}

// ---- What the pages share ----

void UnderCityChooseUI::showDrops(Widget around, const std::vector<PEVItem>& drops, int firstNumber, int slots) {
    // Slots without a drop are hidden, and drops beyond the slots are left out: eight drops in six
    // slots lose the last two.
    for (int i = 0; i < slots; ++i) {
        const Widget canvas = around.at("item", firstNumber + i).show(i < std::ssize(drops));
        if (!canvas.isShown()) continue;
        const PEVItem& drop = drops[i];
        // The tap copies the id, as the list of drops may be a local of the caller and gone by
        // then. Looking at a drop also keeps the page from closing itself.
        showReward(canvas, {drop.unitId, static_cast<int>(drop.itemId), 1, drop.quality})
            ->setOnTap([this, id = drop.unitId] {
                hangUp_.stop();
                showItemDetail(id);
            });
    }
}

void UnderCityChooseUI::startCountdown(const char* label, u32 seconds) {
    // At zero only the plain page clears its clock away; the mode is looked up when the countdown
    // ends.
    const auto onEnd = [this] {
        if (mode_ == kPlain) ui.hideAll({"w5", "time"});
    };
    ui[label].countDown(CoolDown::told(seconds), onEnd, [](int left) { return Text(fullClockText(left)); });
}

// The labels belong to different pages, so one call serves whichever page is up.
void UnderCityChooseUI::stopCountdowns() const {
    for (const char* const label : {"time", "shijian", "str3"}) ui[label].stopCountDown();
}

bool UnderCityChooseUI::isGuided() const { return std::ranges::count(kGuidedDungeons, dungeonId_) > 0; }

void UnderCityChooseUI::CheckUnderCityIDShowShouZhi() {
    if (!isGuided()) return;
    // The first visible button in this order gets the finger, and the others are then skipped. The
    // flag in the store is true only if that button is "enter".
    for (const char* const button : {"kuaisupipei", "kuaisupipei_1", "enter"})
        if (!fingerGuide_ && ui[button].isShown()) fingerGuide_ = ui[button].showFinger();
    if (fingerGuide_) store().dungeonFingerFlag = fingerGuide_.name() == "enter";
}

void UnderCityChooseUI::updateTeam() {
    std::vector<std::pair<std::string, u32>> members;  // name and level, the leader first
    for (const TeamInfo& member : g_vTeamInfo) members.emplace_back(member.name, member.level);
    // The player's own entry is added here, in front if he leads and at the end if not. Without a
    // team the list stays empty, so he isn't shown as a team of one.
    if (!members.empty()) members.emplace(g_bIsLeader() ? members.begin() : members.end(), store().name, store().level);

    // Slot 1 carries the leader's sign, and slots 2 to 5 carry "duiyou1" to "duiyou4". Free slots
    // are blanked too, as someone may have left since the last call.
    for (int slot = 1; slot <= kTeamSlots; ++slot) {
        const bool taken = slot <= std::ssize(members);
        ui.at("duiyoukuang", slot).show(taken).enable(taken);
        (slot == 1 ? ui["duizhang"] : ui.at("duiyou", slot - 1)).show(taken);
        ui.at("name", slot).show(taken).setText(taken ? members[slot - 1].first : "");
        ui.at("jingjie", slot).show(taken).setText(taken ? members[slot - 1].second : 0);
    }
    // Someone without a team may invite, and so may a leader with fewer than five members, himself
    // included.
    ui["yaoqingbut"].show(members.empty() || (g_bIsLeader() && std::ssize(members) < kTeamSlots));
}
