#include "Classes/hud/panels/touch_hero_icon.h"

#include "Classes/app/game_scene.h"
#include "Classes/app/main_controller.h"
#include "Classes/device/game_sound_system.h"
#include "Classes/hud/main_ui.h"
#include "Classes/hud/panels/buff_row.h"
#include "Classes/hud/panels/hud_layout.h"
#include "Classes/hud/panels/kx_fast_skill_panel.h"
#include "Classes/hud/panels/kx_main_func_panel.h"
#include "Classes/hud/panels/kx_main_tool_bar.h"
#include "Classes/hud/panels/portrait/buff_lists.h"
#include "Classes/hud/panels/portrait/cast_bars.h"
#include "Classes/hud/panels/portrait/pk_selector.h"
#include "Classes/hud/panels/portrait/vital_bar.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/character/personal_attribute_response.h"
#include "Classes/net/records/items/prop_item_display.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/net/socket_controller.h"
#include "Classes/store/hud_requests.h"
#include "Classes/store/pack.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/popup/yq_pop_up_show.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/units/user.h"
#include "Classes/world/functions.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/ui_edit/panel_layout.h"
#include "VarskMobileCom/Ui/ui_edit/simple_animat.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "engine/nodes/digit_label.h"
#include "engine/run/director.h"
#include "kxtek/base/strings.h"
#include "kxtek/layout/component.h"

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

constexpr TextId kHeroLevel{6, 324};
constexpr TextId kPauseEscortQuestion{6, 354};
constexpr int kLowHpSound = 138;
constexpr float kLowHpSoundSeconds = 5;
constexpr int kPowerAFrame = 50;
constexpr int kGuideMarkTag = 998;

bool hasAutoFightSwitch(const User& hero) {
    constexpr int kTeachingTask = 7;
    constexpr int kLevelAnyway = 10;
    return hero.getLevel() >= kLevelAnyway || running::world()->isTaskFinish(kTeachingTask) ||
           MainUI::loadSoftGuideData("AutoFight") != 0;
}

void onSlotMachine(NetDataPackage* package) {
    sRandomBuffData draw;
    readFields(package, draw.buffType, draw.buffTime, draw.desc1, draw.desc2, draw.costItemCount, draw.showCost,
               draw.costMoney, draw.desc3);
    readList<u16>(package, draw.typeIds);
    readList<u16>(package, draw.timeIds);
    if (package->failed()) return;
    store().randomBuff = std::move(draw);
    openPanel("KXRandomBuff", {true});
}

void onWaysToStrength(NetDataPackage* package) {
    sGoStrength guide;
    readFields(package, guide.fightPower, guide.recommendedFightPower);
    readList<u16>(package, guide.ways, [package](sGoStrengthData& way) {
        readFields(package, way.iconId, way.name, way.value, way.target, way.openLevel, way.functionTag,
                   way.secondFunctionTag);
    });
    if (package->failed()) return;
    guide.fightPower = store().lastCombatPower;  // as the portrait shows it
    store().goStrength = std::move(guide);
    openPanel("KXGoStrength");
}

}  // namespace

TouchHeroIcon* TouchHeroIcon::node() {
    auto* const portrait = engine::autoreleased(new TouchHeroIcon);
    return portrait->init() ? portrait : nullptr;
}

TouchHeroIcon::TouchHeroIcon() : replies_(this, {kRandomBuffs, kSlotMachine, kOtherBuffs, kWaysToStrength}) {}

TouchHeroIcon::~TouchHeroIcon() {
    if (UserData* const player = MainController::userData) player->cancellationListener(this);
    if (YQPopUpShow* const dialogs = YQPopUpShow::getInstance()) dialogs->closeByActionListener(this);
}

bool TouchHeroIcon::init() {
    User* const hero = runningHero();
    if (hero) surface_ = openHudLayout(kPortraitLayout, *this, this, {"js", "jia", "bianqiangbut"});
    if (!surface_) return false;
    hp_ = std::make_unique<VitalBar>(*surface_, "xue", "life_star");
    mp_ = std::make_unique<VitalBar>(*surface_, "lan", "mana_star");
    pk_ = std::make_unique<PkSelector>(*surface_);
    buffs_ = std::make_unique<BuffLists>(*surface_);
    castBars_ = std::make_unique<CastBars>(*this);
    redPoint_ = {kFunctionMenu, surface_->getUINode("touxiang")};
    store().registeredListener(this);

    surface_->getUINode("come_on1")->setBtnTouchEffect(false);
    uiSetText(surface_, "name", hero->getPlayerName());
    uiShowNode(surface_, "guaji", hasAutoFightSwitch(*hero));
    if (store().isInSingleMode())
        for (const char* const name : {"bianqiang", "xuelan"}) uiShowNode(surface_, name, false);
    if (engine::Node* const room = surface_->getUINode("buffs")) room->addChild(BuffRow::node(hero));
    addDigits();
    updateLevel();
    updateHPMP();
    changePkMode();
    updateRoleHeadAnim();
    updateMoneyPanel();
    scheduleUpdate();
    return true;
}

void TouchHeroIcon::addDigits() {
    UserData& player = store();
    if (player.personalAttribute) player.lastCombatPower = player.personalAttribute->fightPower;
    powerDigits_ = engine::DigitLabel::create(player.personalAttribute ? std::to_string(player.lastCombatPower) : "0",
                                              "res://pelkui/res/picture/mainui1/number1.png", 13, 18, '0');
    addUpright(*surface_->getUINode("zdlnumber"), powerDigits_);
    powerDigits_->setAnchorPoint({0, 0.5f});
    powerDigits_->setPosition({0, powerDigits_->getPosition().y});
    addUpright(*surface_->getUINode("vipnumber"),
               engine::DigitLabel::create("0", "pelkui/res/picture/mainui1/number.png", 26, 30, '0'));
}

void TouchHeroIcon::update(float dt) {
    hp_->update(dt);
    mp_->update(dt);
    buffs_->update(dt);
    if (const User* const hero = runningHero()) castBars_->update(*hero);
    updateLevel();
}

engine::Point TouchHeroIcon::getPostStartPosition() const {
    const engine::Size& size = surface_->getUINode("totalcontainers")->getContentSize();
    return {0.46f * size.width, size.height};
}

engine::Point TouchHeroIcon::frameCentre() const {
    const engine::Node* const frame = surface_->getUINode("kuang");
    return frame->convertToWorldSpace({frame->getContentSize().width / 2, frame->getContentSize().height / 2});
}

// ---- Who he is ----

void TouchHeroIcon::updateLevel() {
    UserData& player = store();
    if (const User* const hero = runningHero(); hero && hero->getLevel() != 0) player.level = hero->getLevel();
    if (std::exchange(shownLevel_, player.level) != player.level)
        uiSetText(surface_, "class", kHeroLevel(player.level));
}

void TouchHeroIcon::updateRoleHeadAnim() {
    const User* const hero = runningHero();
    if (!hero) return;
    const int weapon = store().weaponType;
    const std::string head = headName(hero->getGender(), weapon);
    KXUIEComponent* const frame = surface_->getUINode("touxiang");
    frame->setEnable(true, -128, true);
    if (head_) head_->removeFromParent();
    head_ = addSimpleAnimat(frame, "uieffect/pelk_touxiang/" + head + "/touxiang.xml",
                            stringReplace(head, "dao", "cike"), /*loop=*/true, /*autoRemove=*/false);
    const MainUI* const hud = MainUI::getInstance();
    if (hud && hud->getFastSkillPanel()) hud->getFastSkillPanel()->setSkillVisible(weapon != 0);
}

void TouchHeroIcon::updateHeroIconStrength(int shown) {
    UserData& player = store();
    if (!player.personalAttribute) return;
    shownPower_ = shown;
    player.lastCombatPower = player.personalAttribute->fightPower;
    if (shownPower_ != player.lastCombatPower)
        KXUtilExt::getInstance()->addCompentEffect(surface_->getUINode("touxiangdiban"),
                                                   "uieffect/zhandouli_shanguang/output/zhandouli_shanguang.xml",
                                                   "zhandouli_shanguang", false, 0, {}, 0, nullptr, nullptr, false);
    schedule(&TouchHeroIcon::updateRoleHeadStrengthTick);
    refreshRoleBagStrength();
}

void TouchHeroIcon::updateRoleHeadStrengthTick(float) {
    const s64 target = store().lastCombatPower;
    shownPower_ = shownPower_ < 0 ? target : std::min(shownPower_ + kPowerAFrame, target);
    powerDigits_->setString(std::to_string(shownPower_));
    if (shownPower_ == target) unschedule(&TouchHeroIcon::updateRoleHeadStrengthTick);
}

void TouchHeroIcon::updateMoneyPanel() {
    updateMoney(static_cast<int>(store().getMoney()));
    updateDiamond(static_cast<int>(store().getDiamond()));
    updateCrystal(static_cast<int>(store().getCrystal()));
}

void TouchHeroIcon::updateMoney(int amount) { uiSetText(surface_, "jinbi", uintToString(amount)); }
void TouchHeroIcon::updateDiamond(int amount) { uiSetText(surface_, "yuanbao", uintToString(amount)); }
void TouchHeroIcon::updateCrystal(int amount) { uiSetText(surface_, "bangyuan", uintToString(amount)); }

// ---- HP and MP ----

void TouchHeroIcon::updateHPMP() {
    const User* const hero = runningHero();
    if (!hero) return;
    hp_->show(hero->getHP(), hero->getMaxHP());
    mp_->show(hero->getMP(), hero->getMaxMP());
    const bool low =
        VitalBar::isLow(hero->getHP(), hero->getMaxHP()) || VitalBar::isLow(hero->getMP(), hero->getMaxMP());
    if (std::exchange(lowSoundOn_, low) == low) return;
    low ? schedule(&TouchHeroIcon::playHpLessSound, kLowHpSoundSeconds) : unschedule(&TouchHeroIcon::playHpLessSound);
}

void TouchHeroIcon::playHpLessSound(float) {
    updateHPMP();  // he may have been healed since
    if (lowSoundOn_) GameSoundSystem::getInstance()->playUIEffect(kLowHpSound);
}

void TouchHeroIcon::updateHPEffect(s64 before, s64 now) {
    if (const User* const hero = runningHero()) hp_->change(before, now, hero->getMaxHP());
}

void TouchHeroIcon::updateMPEffect(s64 before, s64 now) {
    if (const User* const hero = runningHero()) mp_->change(before, now, hero->getMaxMP());
}

void TouchHeroIcon::showHPEffect() { hp_->showStars(); }
void TouchHeroIcon::showMPEffect() { mp_->showStars(); }
void TouchHeroIcon::updateHPCD(float seconds) { hp_->startCoolDown(seconds); }
void TouchHeroIcon::updateMPCD(float seconds) { mp_->startCoolDown(seconds); }

void TouchHeroIcon::updateHPMPNums() {
    enum { kUsableItem = 2, kHpPotion = 19, kMpPotion = 20 };
    const Pack* const bag = store().getPacksack();
    if (!bag) return;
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
void TouchHeroIcon::updateBuffListEffect(bool on) { buffs_->showButtonEffect(on); }
void TouchHeroIcon::resetBuffListBtnState() { buffs_->askAgainIfOpen(); }
void TouchHeroIcon::setPauseEscortVisible(bool visible) { uiShowNode(surface_, "zhongduan", visible); }
void TouchHeroIcon::setTeamExitShow(bool visible) { uiShowNode(surface_, "tuizu", visible); }
void TouchHeroIcon::sendOpenRoleBag() { KXSenderHandler::reqOpenRoleBag(); }

void TouchHeroIcon::updateFirstChargeState() {
    const bool hasPaid = store().firstCharge.state != 0;
    uiShowNode(surface_, "shouchong", !hasPaid);
    uiShowNode(surface_, "chongzhi", hasPaid);
}

void TouchHeroIcon::onTouchInUE(const std::string& name, UIBaseComponent* widget) {
    if (!SocketController::canGetPackege || !running::hud()) return;
    engine::Director::get().touches().skipTouchEffect();
    if (pk_->touched(name) || buffs_->touched(name)) return;
    if (name == "come_on1") return KXSenderHandler::reqOpenLaBa();
    if (name == "chongzhi") showRecharge();
    if (name == "guaji") {
        MainUI::goOnHook();
        running::hud()->doHookButton();
        if (widget) widget->removeChildByTag(kGuideMarkTag);
    }
    if (name == "sq") {
        running::hud()->checkTeamInvite(widget ? widget->getTag() : 0);
        store().teamInvite.reset();
    }
    if (!store().isInSingleMode()) touchedOnline(name);
}

void TouchHeroIcon::touchedOnline(const std::string& name) {
    if (name == "touxiang") {
        openFuncPanel();
    } else if (name == "xuelan" || name == "xue3" || name == "lan3") {
        if (!store().hpBuyItems.empty() && !store().mpBuyItems.empty()) openPanel("KXHMItemBuy");
    } else if (name == "zhongduan") {
        GameScene::getInstance()->getPopUpNode()->createPopUpUI("pauseEscort", "cancelPause",
                                                                kPauseEscortQuestion.str(), this, 0, 0, nullptr,
                                                                nullptr, false, kWarningRed, "", false);
    }
}

void TouchHeroIcon::openFuncPanel() {
    KXMainToolBar* const toolBar = KXMainToolBar::getInstance();
    if (toolBar && toolBar->closeGroup()) running::hud()->isShowActivityEffect(false);
    const bool showHint = std::exchange(fromQuickSlot_, false);
    if (!KXMainFuncPanel::getInstance()) showPanel(KXMainFuncPanel::node(showHint));
}

void TouchHeroIcon::itemAction(UIComponent*, ActionEvent* event) {
    if (event->action && event->action->toString() == "pauseEscort") KXSenderHandler::pauseEscort();
}

void TouchHeroIcon::onReceived(NetDataPackage* package) {
    if (refused(package)) return;
    switch (package->getType()) {
        case kRandomBuffs:
            return buffs_->read(BuffLists::kRandom, package);
        case kOtherBuffs:
            return buffs_->read(BuffLists::kOther, package);
        case kSlotMachine:
            return onSlotMachine(package);
        case kWaysToStrength:
            return onWaysToStrength(package);
    }
}
