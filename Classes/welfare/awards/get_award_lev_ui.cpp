/*
 * Shows the next award that the store holds, in one of three layouts chosen by its kind. init()
 * hands over to showFunction() for a function or to showGift() for a gift, with or without lines
 * about winners. Both read the nextAward fields of the store, so these must be filled before the
 * panel is opened. From there the player claims the gift, goes to the first task or closes the
 * panel; the reply to a claim closes it at once.
 */
#include "Classes/welfare/awards/get_award_lev_ui.h"

#include "Classes/hud/main_ui.h"
#include "Classes/items/item_slots.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/tasks/task_list_notifify.h"
#include "Classes/settings/colours.h"
#include "Classes/settings/random_name_config.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/store/role_file.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/welfare/welfare_codes.h"
#include "kxtek/base/random.h"
#include "kxtek/files/file_control.h"

namespace {

const PanelLayout kUnlockLayout{"pelk_jiesuo/ui_gongneng.gui.xml", {"icon_bg", "title", "txt", "wancheng", "qianwang"}};
const PanelLayout kGiftWithWinnersLayout{"pelk_jiesuo/ui_gift.gui.xml",
                                         {"icon", "item", "lingqu", "zhidao", "txt", "txt2"}};
const PanelLayout kGiftLayout{"pelk_jiesuo/ui_gift_1.gui.xml", {"icon", "item", "lingqu", "zhidao"}};
const PanelOpener kLevelAwardOpener{"GetAwardLevUI", [](const OpenerArgs&) { return GetAwardLevUI::node(); }};

constexpr TextId kFirstFixedGift{1, 3017}, kSecondFixedGift{1, 2021}, kHasWon{1, 2034};
/// The kinds after the function are those before it again, in the plainer layout.
enum AwardKind : u32 { kItemGift = 1, kFirstFixedKind, kSecondFixedKind, kFunctionAward };

/// None for the qualities that have no colour in this layout.
std::optional<int> giftColour(int quality, bool withWinners) {
    if (quality == 3) return 0x00B3FF;
    if (quality == 4) return 0xE200FD;
    // Quality 5 is coloured only in the layout without winners. For none, the callers use their
    // own defaults, kSand for the gift's name and kParchment for the winners' lines.
    return quality == 5 && !withWinners ? std::optional(0xFF6E03) : std::nullopt;
}

void saveAwardNumber() {
    IniSimpleToolA file;
    // Loaded first so that whatever else the file holds is written back with the new number.
    file.LoadFile("save://awardData.ini");
    file.SetLongValue("AWARD", "AWARDNUM", getRandomInt(40000, 50000));
    // It has a name so that it lives to the end of the function and covers the save; a temporary
    // would be gone before it.
    const UserLocationScope location(kWritableLocation);
    file.SaveFile("save://awardData.ini");
}

}  // namespace

GetAwardLevUI* GetAwardLevUI::node() {
    if (auto* const open = getInstance()) return open;
    return initPanel(new GetAwardLevUI);
}

bool GetAwardLevUI::init() {
    onTap({
        {"zhidao", &GetAwardLevUI::close},
        {"qianwang", &GetAwardLevUI::goToFirstTask},
        {"lingqu", &GetAwardLevUI::claim},
        {"chongzhi", [] { showRecharge(); }},
    });
    onReply({{kLevelAward, &GetAwardLevUI::closeAtOnce, &GetAwardLevUI::closeAtOnce}});
    const u32 kind = store().nextAwardKind;
    // Kinds below 4 are gifts with winners, 4 is a function, and those above are gifts without
    // winners. The layout is opened inside these calls, so false means that it failed.
    if (!(kind == kFunctionAward ? showFunction() : showGift(/*withWinners=*/kind < kFunctionAward))) return false;
    onTapBeside("bg", &GetAwardLevUI::close);
    return true;
}

bool GetAwardLevUI::showFunction() {
    if (!openWindow(kUnlockLayout)) return false;
    // Bound by position, so the order in which the store keeps the three texts matters.
    const auto& [awardTitle, awardText, awardCondition] = store().nextAwardItems;
    ui["icon_bg"].setPicture(kxStringFormat("pelkui/res/picture/wuqijiesuo/{0%d}_1.png", store().nextAwardValue1),
                             /*stretch=*/false);
    ui["title"].setText(awardTitle);
    ui["txt"].setRichText(markup(awardText), {.color = kGoldYellow});
    ui["wancheng"].setRichText(markup(awardCondition), {.color = kLeafGreen});
    return true;
}

bool GetAwardLevUI::showGift(bool withWinners) {
    if (!openWindow(withWinners ? kGiftWithWinnersLayout : kGiftLayout)) return false;
    UserData& player = store();
    // Brings the later kinds back to the first ones: 5 becomes 1, an item gift, and 6 and 7 become
    // the two fixed gifts.
    const u32 kind = withWinners ? player.nextAwardKind : player.nextAwardKind - kFunctionAward;
    std::optional<int> colour;
    if (kind == kItemGift) {
        colour = giftColour(player.nextAwardType, withWinners);
        showReward(ui["icon"],
                   {0, static_cast<int>(player.nextAwardValue1), 0, player.nextAwardType, Reward::kNoDetail});
        // The reward is shown with kNoDetail, and the tap opens the detail by the second value
        // instead. The id is copied, so a later change in the store doesn't alter what this icon
        // opens.
        ui["icon"].onTap([id = player.nextAwardValue2] { showItemDetail(id); });
    } else if (kind == kFirstFixedKind || kind == kSecondFixedKind) {
        // Written back to the store and not kept in a local, because showWinners() takes the
        // gift's text from there.
        player.nextAwardText = (kind == kFirstFixedKind ? kFirstFixedGift : kSecondFixedGift).str();
        ui["icon"].setPicture("pelkui/res/picture/wuqijiesuo/102_1.png", /*stretch=*/false);
    }
    ui["item"].setText(player.nextAwardText).setColor(colour.value_or(kSand));
    if (withWinners) showWinners(colour.value_or(kParchment));

    // Signed and wide, so that a player above the level gives a negative number and not a huge
    // one. An award for level 30 is 2 levels away at 28 and shows "zhidao"; at 30 the difference
    // is 0 and "lingqu" appears.
    const s64 levelsMissing = s64{player.nextAwardLevel} - player.level;
    ui.showAll({"kelingqu_1", "lingqu"}, levelsMissing <= 0);
    ui.showAll({"zhidao", "kelingqu", "lvl"}, levelsMissing > 0);
    ui["lvl"].setText(levelsMissing);
    return true;
}

void GetAwardLevUI::showWinners(int giftColour) {
    // Without a HUD the text of the layout stays as it is.
    if (const MainUI* const hud = MainUI::getInstance()) ui["num"].setText(hud->getGiftNum());
    for (const char* const line : {"txt", "txt2"})
        ui[line].setRichText(coloured(Text(RandomNameConfig::getInstance()->getRandomName()), kLeafGreen) + kHasWon +
                             coloured(Text(store().nextAwardText), giftColour));
}

void GetAwardLevUI::goToFirstTask() {
    setClosed();
    // Asks for no new list: a missing one is treated like an empty one, and the panel just closes.
    const TaskListNotifify* const tasks = store().getTaskList(/*create=*/false);
    if (tasks && !tasks->missions.empty()) hudTracker::setAutoRunMission(tasks->missions.front().get());
}

void GetAwardLevUI::claim() {
    // The number is saved only when requestQuietly() returns true, and without waiting for the
    // reply.
    if (requestQuietly(kLevelAward, KXSenderHandler::getUpgradeAward)) saveAwardNumber();
}
