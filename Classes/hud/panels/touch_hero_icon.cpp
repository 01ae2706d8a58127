/*
 * Ties the hero's portrait to the running hero and the player's data, and hands the bars, buff
 * lists, fight mode and cast bars to parts of their own. Some values are pushed in by calls from
 * outside, such as HP, money and the count of potions. Others are polled by update() on every
 * frame: level, cool-downs, the escort's state and the fighting power. init() creates the parts
 * first, since the reply handlers, taps and update() use them without a test for null. Taps are
 * offered to the parts before the panel's own table.
 */
#include "Classes/hud/panels/touch_hero_icon.h"

#include "Classes/app/main_controller.h"
#include "Classes/battlefield/escort/escort.h"
#include "Classes/device/game_sound_system.h"
#include "Classes/hud/main_ui.h"
#include "Classes/hud/panels/buff_row.h"
#include "Classes/hud/panels/kx_fast_skill_panel.h"
#include "Classes/hud/panels/kx_main_func_panel.h"
#include "Classes/hud/panels/kx_main_tool_bar.h"
#include "Classes/hud/panels/portrait/buff_lists.h"
#include "Classes/hud/panels/portrait/cast_bars.h"
#include "Classes/hud/panels/portrait/pk_selector.h"
#include "Classes/hud/panels/portrait/vital_bar.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/character/personal_attribute_response.h"
#include "Classes/net/records/escort/escort_config_list_notify.h"
#include "Classes/net/records/items/prop_item_display.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/net/socket_controller.h"
#include "Classes/store/hud_requests.h"
#include "Classes/store/pack.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/controls.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/functions.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/ui_edit/simple_animat.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "engine/nodes/digit_label.h"
#include "engine/run/director.h"
#include "kxtek/base/strings.h"
#include "kxtek/texture/late_pictures.h"

namespace {

const PanelLayout kPortraitLayout{"pelk_mainui/ui_jstouxiang_1.gui.xml",
                                  {"totalcontainers", "touxiang", "kuang", "zdlnumber", "vipnumber", "xuetiao",
                                   "lantiao", "xue2", "lan2", "pklist", "buff", "buff_ban", "come_on1", "cc"}};

enum PortraitCode : u16 {
    kRandomBuffs = 0x2D16,
    kSlotMachine = 0x2D19,
    kOtherBuffs = 0x2D1C,
    kWaysToStrength = 0x352E,
};

constexpr TextId kPauseEscortQuestion{6, 354};
constexpr int kLowHpSound = 138;
constexpr float kLowHpSoundSeconds = 5;
constexpr s64 kPowerAFrame = 50;     // at least
constexpr s64 kMostPowerSteps = 60;  // of what is left

void offerPotions() {
    // The shop opens only when there are potions of both kinds to buy.
    if (!store().hpBuyItems.empty() && !store().mpBuyItems.empty()) openPanel("KXHMItemBuy");
}

void onSlotMachine(NetDataPackage* package) {
    if (store().randomBuff.read(package)) openPanel("KXRandomBuff", {true});
}

void onWaysToStrength(NetDataPackage* package) {
    sGoStrength guide;
    readFields(package, guide.fightPower, guide.recommendedFightPower);
    readList<u16>(package, guide.ways, [package](sGoStrengthData& way) {
        readFields(package, way.iconId, way.name, way.value, way.target, way.openLevel, way.functionTag,
                   way.secondFunctionTag);
    });
    // The guide is filled as a local and stored only when the whole package could be read, so a
    // broken one leaves the stored guide as it was and opens nothing.
    if (package->failed()) return;
    guide.fightPower = store().fightPower;  // as the portrait shows it
    store().goStrength = std::move(guide);
    openPanel("KXGoStrength");
}

}  // namespace

TouchHeroIcon* TouchHeroIcon::node() { return initPanel(new TouchHeroIcon); }

TouchHeroIcon::TouchHeroIcon() = default;

TouchHeroIcon::~TouchHeroIcon() {
    // Goes by the controller's pointer, since there may be no player data left to sign off from
    // when the panel dies.
    if (UserData* const player = MainController::userData) player->cancellationListener(this);
}

bool TouchHeroIcon::init() {
    User* const hero = running::hero();
    if (!hero || !openOnScreen(kPortraitLayout, {"js", "jia", "bianqiangbut", "kuang", "hongbao", "xue2", "lan2",
                                                 "xuekuang", "lankuang", "zdlnumber", "vipnumber"}))
        return false;
    hp_ = std::make_unique<VitalBar>(ui, "xue", "life_star");
    mp_ = std::make_unique<VitalBar>(ui, "lan", "mana_star");
    pk_ = std::make_unique<PkSelector>(ui);
    buffs_ = std::make_unique<BuffLists>(ui);
    castBars_ = std::make_unique<CastBars>(*this);
    takeTaps();
    onReply({
        {kRandomBuffs, [this](NetDataPackage* package) { buffs_->read(BuffLists::kRandom, package); }},
        {kOtherBuffs, [this](NetDataPackage* package) { buffs_->read(BuffLists::kOther, package); }},
        {kSlotMachine, &onSlotMachine},
        {kWaysToStrength, &onWaysToStrength},
    });
    store().registeredListener(this);

    ui["touxiang"].clearAll().enable().showRedPoint(kFunctionMenu);
    withoutPressEffect(ui["come_on1"]);
    ui["name"].setText(hero->getPlayerName());

    // setPauseEscortVisible() touches the widget only when the state changes, so the starting
    // state is set here, ahead of followStore().
    ui["zhongduan"].hide();
    followStore();
    // Matches takeTaps(), which gives the bars and the portrait no action in this mode.
    if (store().isInSingleMode()) ui.hideAll({"bianqiang", "xuelan"});
    setTeamExitShow(false);
    ui["buffs"].add(BuffRow::node(hero));
    addDigits();
    updateLevel();
    ui["guaji"].show(knowsAutoFight());
    updateHPMP();
    changePkMode();
    updateRoleHeadAnim();
    updateMoneyPanel();
    scheduleUpdate();
    return true;
}

void TouchHeroIcon::addDigits() {
    // Starting at the stored power means no counting up when the panel opens. followStore() may
    // have scheduled the tick already; its first run then finds the target reached and ends
    // itself.
    shownPower_ = store().fightPower;
    powerDigits_ = engine::DigitLabel::create(std::to_string(shownPower_),
                                              "res://pelkui/res/picture/mainui1/number1.png", 13, 18, '0');
    addUpright(ui["zdlnumber"], powerDigits_);
    powerDigits_->setAnchorPoint({0, 0.5f});
    powerDigits_->setPosition({0, powerDigits_->getPosition().y});
    addUpright(ui["vipnumber"], engine::DigitLabel::create("0", "pelkui/res/picture/mainui1/number.png", 26, 30, '0'));
}

void TouchHeroIcon::update(float dt) {
    hp_->update(dt);
    mp_->update(dt);
    buffs_->update(dt);
    if (const User* const hero = running::hero()) castBars_->update(*hero);
    updateLevel();
    followStore();
}

void TouchHeroIcon::followStore() {
    updateHPCD();
    updateMPCD();
    buffs_->updateBuffListEffect(store().buffListGlows);
    setPauseEscortVisible(store().getEscortConfigList()->escortState == kEscortUnderWay);
    // The server doesn't announce what a blessing gives for a while, or a death takes.
    if (shownPower_ != store().fightPower) schedule(&TouchHeroIcon::updateRoleHeadStrengthTick);
}

void TouchHeroIcon::setPauseEscortVisible(bool visible) {
    // followStore() calls this on every frame, so an unchanged state returns early.
    if (visible == pauseEscortShown_) return;
    pauseEscortShown_ = visible;
    ui["zhongduan"].show(visible);
}

engine::Point TouchHeroIcon::getPostStartPosition() const {
    const engine::Size size = ui["totalcontainers"].size();
    return {0.46f * size.width, size.height};
}

engine::Point TouchHeroIcon::frameCentre() const {
    // Without the frame's widget the whole panel serves instead, so callers still get a point.
    const Widget frame = ui["kuang"] ? ui["kuang"] : ui;
    return frame.node()->convertToWorldSpace(frame.middle());
}

// ---- Who he is ----

void TouchHeroIcon::updateLevel() {
    UserData& player = store();
    // A hero whose level is still 0 doesn't overwrite the stored one. Otherwise the hero is the
    // source, and the store is brought up to date before the comparison with the shown level.
    if (const User* const hero = running::hero(); hero && hero->getLevel() != 0) player.level = hero->getLevel();
    if (player.level == shownLevel_) return;
    shownLevel_ = player.level;
    ui["class"].setText(levelText(player.level));
}

void TouchHeroIcon::updateRoleHeadAnim() {
    const User* const hero = running::hero();
    if (!hero) return;
    const int weapon = store().weaponType;
    const std::string head = headName(hero->getGender(), weapon);
    // True only when a head is being replaced; it has to be read before head_ changes.
    const PicturesAtOnce atOnce(head_ != nullptr);
    if (head_) head_->removeFromParent();
    // The folder keeps the head's name, but the animation inside goes by one with "cike" in place
    // of "dao".
    head_ = addSimpleAnimat(ui["touxiang"].node(), "uieffect/pelk_touxiang/" + head + "/touxiang.xml",
                            stringReplace(head, "dao", "cike"), /*loop=*/true);
    const MainUI* const hud = MainUI::getInstance();
    // With no weapon, type 0, the skill buttons are hidden.
    if (hud && hud->getFastSkillPanel()) hud->getFastSkillPanel()->setSkillVisible(weapon != 0);
}

void TouchHeroIcon::updateHeroIconStrength(int shown) {
    const PicturesAtOnce atOnce;  // the flash is over soon
    // Sets where the counting starts, not where it ends: the tick runs from this number to the
    // stored power. The flash plays only if the two differ.
    shownPower_ = shown;
    if (shownPower_ != store().fightPower) ui["touxiangdiban"].playUiEffect("zhandouli_shanguang", /*loops=*/false);
    schedule(&TouchHeroIcon::updateRoleHeadStrengthTick);
    refreshRoleBagStrength();
}

void TouchHeroIcon::updateRoleHeadStrengthTick(float) {
    const s64 target = store().fightPower;
    // A sixtieth of what is left, but at least 50, so the count slows towards its end. From 1000
    // to 10000 the first step is 150 and the second 147; once less than 3060 is left, each step is
    // 50. When the power has dropped, the step is 50 too, and the minimum below puts the lower
    // target in place at once.
    const s64 step = std::max(kPowerAFrame, (target - shownPower_) / kMostPowerSteps);
    // A negative shown power means there is nothing to count from and jumps straight to the
    // target.
    shownPower_ = shownPower_ < 0 ? target : std::min(shownPower_ + step, target);
    powerDigits_->setString(std::to_string(shownPower_));
    if (shownPower_ == target) unschedule(&TouchHeroIcon::updateRoleHeadStrengthTick);
}

void TouchHeroIcon::updateMoneyPanel() {
    // The amounts pass through int and are turned back to unsigned for display, so 3000000000
    // travels as -1294967296 and still shows correctly.
    updateMoney(static_cast<int>(store().getMoney()));
    updateDiamond(static_cast<int>(store().getDiamond()));
    updateCrystal(static_cast<int>(store().getCrystal()));
}

void TouchHeroIcon::updateMoney(int amount) { ui["jinbi"].setText(static_cast<u32>(amount)); }
void TouchHeroIcon::updateDiamond(int amount) { ui["yuanbao"].setText(static_cast<u32>(amount)); }
void TouchHeroIcon::updateCrystal(int amount) { ui["bangyuan"].setText(static_cast<u32>(amount)); }

// ---- HP and MP ----

void TouchHeroIcon::updateHPMP() {
    const User* const hero = running::hero();
    if (!hero) return;
    hp_->show(hero->getHP(), hero->getMaxHP());
    mp_->show(hero->getMP(), hero->getMaxMP());
    // Low means under a fifth: 199 of 1000 is, 200 isn't. Either bar is enough to start the
    // warning.
    const bool low =
        VitalBar::isLow(hero->getHP(), hero->getMaxHP()) || VitalBar::isLow(hero->getMP(), hero->getMaxMP());
    // The timer is started or stopped only when the answer changes; repeated calls while HP stays
    // low leave its five seconds running.
    if (low == lowSoundOn_) return;
    lowSoundOn_ = low;
    if (low)
        schedule(&TouchHeroIcon::playHpLessSound, kLowHpSoundSeconds);
    else
        unschedule(&TouchHeroIcon::playHpLessSound);
}

void TouchHeroIcon::playHpLessSound(float) {
    updateHPMP();  // he may have been healed since
    if (lowSoundOn_) GameSoundSystem::getInstance()->playUIEffect(kLowHpSound);
}

void TouchHeroIcon::updateHPEffect(s64 before, s64 now) {
    // Moves the bar only. The low warning is judged in updateHPMP(), so that has to be called as
    // well for the sound to follow.
    if (const User* const hero = running::hero()) hp_->change(before, now, hero->getMaxHP());
}

void TouchHeroIcon::updateMPEffect(s64 before, s64 now) {
    if (const User* const hero = running::hero()) mp_->change(before, now, hero->getMaxMP());
}

void TouchHeroIcon::showHPEffect() { hp_->showStars(); }
void TouchHeroIcon::showMPEffect() { mp_->showStars(); }

void TouchHeroIcon::updateHPCD() { hp_->showCoolDown(store().hpPotion.shareLeft()); }
void TouchHeroIcon::updateMPCD() { mp_->showCoolDown(store().mpPotion.shareLeft()); }

void TouchHeroIcon::updateHPMPNums() {
    enum { kUsableItem = 2, kHpPotion = 19, kMpPotion = 20 };
    const Pack* const bag = store().getPacksack();
    // Without a bag the numbers stay as they were rather than falling to 0.
    if (!bag) return;
    // Adds up the stacks in all slots: two of 20 and one of 5 show as 45. The item type is tested
    // too, as the sub-type is compared only among usable items.
    const auto count = [bag](int subType) {
        int sum = 0;
        for (const auto& [slot, item] : bag->getItems())
            if (item->itemType == kUsableItem && item->subType == subType) sum += item->count;
        return sum;
    };
    hp_->showPotions(count(kHpPotion));
    mp_->showPotions(count(kMpPotion));
}

// ---- Buttons ----

void TouchHeroIcon::changePkMode() { pk_->enterMap(); }
void TouchHeroIcon::showPkMode() { pk_->showStoredMode(); }
void TouchHeroIcon::resetBuffListBtnState() { buffs_->resetBuffListBtnState(); }
void TouchHeroIcon::setTeamExitShow(bool visible) { ui["tuizu"].show(visible); }
void TouchHeroIcon::sendOpenRoleBag() { KXSenderHandler::reqOpenRoleBag(); }

void TouchHeroIcon::updateFirstChargeState() {
    // Any state but 0 counts as paid, and one of the two recharge buttons is always the visible
    // one.
    const bool hasPaid = store().firstCharge.state != 0;
    ui["shouchong"].show(!hasPaid);
    ui["chongzhi"].show(hasPaid);
}

void TouchHeroIcon::takeTaps() {
    onTap({
        {"come_on1", [] { KXSenderHandler::reqOpenLaBa(); }},
        {"guaji", &TouchHeroIcon::switchAutoFight},
        {"chongzhi", [] { showRecharge(); }},
        {"sq", [] { running::hud()->checkTeamInvite(); }},
    });
    // In single mode only the four taps above work; the function panel, the potion shop and the
    // escort question get no handler.
    if (store().isInSingleMode()) return;
    onTap({
        {"touxiang", &TouchHeroIcon::openFuncPanel},
        {"xuelan", &offerPotions},
        {"xue3", &offerPotions},
        {"lan3", &offerPotions},
        {"zhongduan", [this] { ask({.text = kPauseEscortQuestion, .yes = KXSenderHandler::pauseEscort}); }},
    });
}

void TouchHeroIcon::onTouchInUE(const std::string& name, UIBaseComponent* widget) {
    // Drops taps while packages can't be taken or there is no HUD. The handlers for "sq" and
    // "guaji" use running::hud() without a test and depend on this.
    if (!SocketController::canGetPackege || !running::hud()) return;
    engine::Director::get().touches().skipTouchEffect();
    // The first part that claims the name ends the search, so a widget of the fight mode or the
    // buff lists never reaches the table from takeTaps().
    if (!pk_->touched(name) && !buffs_->touched(name)) HudPanel::onTouchInUE(name, widget);
}

void TouchHeroIcon::switchAutoFight(Widget button) {
    MainUI::goOnHook();
    running::hud()->doHookButton();
    button.showFinger(false);
}

void TouchHeroIcon::openFuncPanel() {
    if (KXMainToolBar* const toolBar = KXMainToolBar::getInstance()) toolBar->closeGroup();
    // Read and cleared in one step, so the hint is given for one opening only. It is used up even
    // if the panel turns out to be open already.
    const bool showHint = std::exchange(fromQuickSlot_, false);
    if (!KXMainFuncPanel::getInstance()) showPanel(KXMainFuncPanel::node(showHint));
}
