/*
 * Runs the character panel, which puts the worn items beside two pages, the bag and the
 * attributes. A Wardrobe made in init owns the pack and the view of the worn items, and the
 * accessors reach through it, so they may be used only after that. Hooks registered at the top let
 * other parts of the game reach the one open panel, and do nothing without it. Figures come from
 * the store's attributes and from the hero on the map. The same class also serves as an item
 * picker for the chat, with fewer buttons and another way to close.
 */
#include "Classes/items/character/role_bag.h"

#include <limits>

#include "Classes/combat/combat_hooks.h"
#include "Classes/items/character/equip_attribute_show.h"
#include "Classes/items/character/kx_fashion_bag.h"
#include "Classes/items/item_hooks.h"
#include "Classes/items/item_show.h"
#include "Classes/items/item_texts.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/character/personal_attribute_response.h"
#include "Classes/net/records/items/packsack_response.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/hud_requests.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/coloured_text.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/text/kx_text_show.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/units/figures/role_show.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_hooks.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/run/action.h"
#include "kxtek/ui/scroll_node.h"

namespace {

const PanelLayout kCharacterLayout{"pelk_jiaose/ui_beibao1.gui.xml",
                                   {"1ceng", "2cenga", "2cengc", "shuxinghuadong", "btn_beibao", "btn_shuxing",
                                    "huadong", "yemian0", "danmu", "backBtn"}};
constexpr u16 kUnlockTime = 0x2518;
constexpr short kSideBySide = 1;  // an axis of pages
constexpr float kPageSwipe = 15;
constexpr float kAttributesAfter = 0.1f;
constexpr float kChestTipSpeed = 50;
const std::initializer_list<const char*> kBagTabs = {"beibao", "zhuangbei", "daoju", "cailiao", "shizhuang"};

const PanelOpener kRoleBagOpener{"RoleBag", [](const OpenerArgs& args) {
                                     // The first argument, if given, is the type of the panel;
                                     // without one it is the hero's own bag.
                                     return RoleBag::node(running::panels(), args.size() ? args[0] : Packsack::kOwnBag);
                                 }};
const HookFilling kLockStateHook{worldHooks::getEquipLockState, []() -> std::optional<int> {
                                     // Without an open panel there is no lock state to report, so
                                     // the hook gives an empty value.
                                     if (!RoleBag::getInstance()) return {};
                                     return RoleBag::getInstance()->getPacksack()->getEquipLockState();
                                 }};
const HookFilling kItemCoolDownHook{worldHooks::updateItemCD, [](u32) {
                                        if (const RoleBag* const panel = RoleBag::getInstance())
                                            panel->getPacksack()->getBagController()->updateItemCD();
                                    }};
const HookFilling kStrengthHook{refreshRoleBagStrength, [] {
                                    if (RoleBag* const panel = RoleBag::getInstance()) panel->updateRoleStrength();
                                }};

// Null while no world runs, so callers have to test it.
const User* heroOnMap() { return running::world() ? running::world()->getUser() : nullptr; }

const HookFilling kAttributesRoseHook{combatHooks::showRoleAttrUpEffect, [] {
                                          if (RoleBag* const panel = RoleBag::getInstance())
                                              panel->showRoleAttrUpEffect();
                                      }};

}  // namespace

// Dividing as a double keeps the decimals; a whole-number division would make 12.00% of 1234.
std::string hundredthsAsPercent(s64 value) { return kxStringFormat("{0%.2f}%", static_cast<double>(value) / 100); }

RoleBag* RoleBag::node(MenuManage* manage, int uiType) {
    return getInstance() ? getInstance() : initPanel(new RoleBag(manage, uiType));
}

bool RoleBag::init() {
    if (!openFullScreen(kCharacterLayout)) return false;
    setGrowing();
    ui.disableAll({"1ceng", "teshuceng", "2cenga", "3cenga"});
    ui["danmu"].hide();
    ui.makeTabs({"btn_beibao", "btn_shuxing"});
    ui.makeTabs(kBagTabs);
    if (KXUIScrollNode* const pages = ui["shuxinghuadong"].scrollHorizontally().scrollNode()) {
        pages->setViewPortAlignPage(true);
        // A swipe moves the pages without any button, so the buttons are brought into line from
        // here.
        pages->setCompleteFunc(this, &RoleBag::updatePage);
    }
    ui["nvshen"].show(heroOnMap() && heroOnMap()->getCertification() != 0);
    if (uiType_ == Packsack::kChatPicker) {
        ui.hideAll({"equip_lock", "piliangchushou"});
        showChatWindow(false);
    }

    // The wardrobe needs the opened layout, and everything below that asks for the pack or the
    // worn items needs the wardrobe. Outside the picker the attributes stay hidden until
    // appearDone.
    wardrobe_.emplace(ui, manage_, uiType_, kBagPack);
    if (KXUIScrollNode* const cells = ui["huadong"].scrollNode()) cells->setViewPortAlignPage(true);
    if (uiType_ == Packsack::kChatPicker)
        wardrobe_->showFigure();  // it makes no entrance
    else
        ui["2cengc"].hide();
    for (int index = 0; const char* const tab : kBagTabs)
        onTap({{tab, [this, at = index++] { doTabPageWithIndex(at); }}});
    onTap({
        {"backBtn", &RoleBag::goBackOrClose},
        {"btn_beibao", [this] { showPage(0); }},
        {"btn_shuxing", [this] { showPage(1); }},
        {"beibaoanniu", [this] { ui["2cenga"].show(); }},
        {"shizhuangqiehuan", &RoleBag::openFashionPage},
        {"zhandoushuxing", [this] { ShowAttributeInfo(0, "zdsxicon"); }},
        {"jibenshuxing", [this] { ShowAttributeInfo(1, "jbsxicon"); }},
        {"end", [this] { ShowAttributeInfo(2, "zuiexicon"); }},
    });
    // The handler is in place before the request goes out.
    onReply({{kUnlockTime, &RoleBag::onUnlockTime}});
    KXSenderHandler::reqBagUnLockTime();
    updateRolePanelData();
    updatePropPanelData();
    return true;
}

// Null both for a hero without a view of worn items and while that view has no figure yet.
RoleShow* RoleBag::shownFigure() const { return getEquipShow() ? getEquipShow()->getCurrentRoleShow() : nullptr; }

/// Only now come the figure and then the attributes, for these would hold up the first picture.
void RoleBag::appearDone(UIAppear* done) {
    // A reply with a new worn pack may have brought the figure already, so it is made only if it
    // is missing.
    if (!shownFigure()) wardrobe_->showFigure();
    if (RoleShow* const figure = shownFigure()) figure->showFadeIn();
    if (engine::Node* const attributes = ui["2cengc"].node())
        attributes->runAction(engine::sequence({engine::delay(kAttributesAfter), engine::show()}));
    Panel::appearDone(done);
}

bool RoleBag::checkController(MenuController* other) { return isSocialWindowOnBag(other); }

void RoleBag::goBackOrClose() {
    if (uiType_ != Packsack::kChatPicker) return setClosedEvent();
    safeRemoveFromParent();
    auto* const picker = dynamic_cast<MenuController*>(getParent());
    if (!picker) return;
    showChatWindow(true);
    picker->setClosedEvent();
}

// ---- Pages and tabs ----

/// A swipe over the cells changes the tab, and one elsewhere the page.
engine::Node* RoleBag::on_ccTouchBegan(engine::Touch* touch) {
    const auto* const cells = ui["huadong"].as<UIBaseComponent>();
    const engine::Point at = cells ? cells->convertTouchToNodeSpace(*touch) : engine::Point{};
    const bool isOverCells = cells && cells->includeBounds(at.x, at.y);
    // A threshold no finger can reach keeps the pages still while the cells are swiped; elsewhere
    // 15 is enough. It has to be set before the base class handles the touch, and anew for each
    // touch, since the last one may have begun elsewhere.
    if (KXUIScrollNode* const pages = ui["shuxinghuadong"].scrollNode())
        pages->setMoveThreshold(isOverCells ? std::numeric_limits<float>::max() : kPageSwipe);
    return Panel::on_ccTouchBegan(touch);
}

void RoleBag::showPage(short page) {
    KXUIScrollNode* const pages = ui["shuxinghuadong"].scrollNode();
    // Leaving early for the page already shown matters, because the buttons disabled below are
    // enabled again only by updatePage.
    if (!pages || pages->getPageIndex(kSideBySide) == page) return;
    ui.disableAll({"btn_beibao", "btn_shuxing"});
    pages->setPageIndex(kSideBySide, page, /*animate=*/true);
}

void RoleBag::updatePage(engine::Node*) {
    // The button follows the page the node has really reached, so a tap and a swipe end alike.
    ui[ui["shuxinghuadong"].scrollNode()->getPageIndex(kSideBySide) == 0 ? "btn_beibao" : "btn_shuxing"].check();
    ui.enableAll({"btn_beibao", "btn_shuxing"});
}

eBAGFILTERTYPE RoleBag::getCurrentFilterType() const { return getPacksack()->getBagController()->getFilter(); }

void RoleBag::doTabPageWithIndex(int index) {
    Packsack& bag = *getPacksack();
    bag.updateBagTabIndex(index);
    bag.resetBatchSaleState();
    bag.resetEquipLockState();
    // The modes have ended by now even for a number that has no tab; the rest needs a valid one,
    // as it indexes kBagTabs.
    if (!checkRangeV(index, static_cast<int>(kBagTabs.size()))) return;
    ui[kBagTabs.begin()[index]].check();
    ui["equip_lock"].show(index <= BAG_FILTER_EQUIP && uiType_ != Packsack::kChatPicker);
    bag.filterItemsWithType(static_cast<eBAGFILTERTYPE>(index));
    // onUnlockTime drops a reply that comes under another filter, so the countdown is asked for
    // again on each return to this tab.
    if (index == BAG_FILTER_NONE) KXSenderHandler::reqBagUnLockTime();
}

/// The cells before the one that counts down may be opened; after a refusal all may.
void RoleBag::onUnlockTime(NetDataPackage* reply) {
    const PacksackResponse* const bag = getPacksack()->getPacksackResponse();
    if (!bag || getCurrentFilterType() != BAG_FILTER_NONE) return;
    // The number counts from 1 while cells count from 0. With 20 open cells and number 23, cells
    // 20 and 21 may be opened and cell 22 counts down. A refusal leaves the default: with at most
    // 30 cells it is 31, so cells 20 to 29 may all be opened.
    u16 number = bag->maxCells + 1;
    s32 secondsLeft = 0, totalSeconds = 0;
    if (reply->getResult() == 0) readFields(reply, number, secondsLeft, totalSeconds);
    // Tested after the reading and before the first cell changes, so a failed reply leaves the bag
    // as it was.
    if (reply->failed()) return;
    for (int cell = bag->openCells; cell < number; ++cell) {
        ItemShow* const slot = getPacksack()->getItemShow(cell);
        if (!slot) return;
        if (cell + 1 < number)
            slot->setCellState(CELL_OPENABLE);
        else
            slot->updateUnLockTime(totalSeconds, secondsLeft);
    }
}

void RoleBag::openFashionPage() {
    KXFashionBag* const page = KXFashionBag::node(running::panels(), Packsack::kOwnBag);
    if (!page) return;
    const engine::Size screen = KXUIEditDecode::getRealUsedScreenSize();
    const engine::Size root = Widget(page->getSurface()->getMainRoot()).size();
    const engine::Point zero = KXUIEditDecode::getRealZeroPositon();
    // Moves the page back by the zero point and by half of what the screen is larger than the
    // page's root. With a zero point of 0, a screen 1000 wide and a root 900 wide, x becomes -50.
    page->setPosition(-zero.x - (screen.width - root.width) / 2, -zero.y - (screen.height - root.height) / 2);
    ui["1ceng"].add(page);
}

// ---- The hero ----

void RoleBag::updateRolePanelData() {
    ui["zhandoulizi"].playUiEffect("zhandoulizi");
    // The flag is cleared as it is read, so one rise in power plays the effect once, however often
    // the panel is refreshed.
    if (std::exchange(store().fightPowerUp, false)) showRoleAttrUpEffect();
    updateRoleStrength();
    if (store().personalAttribute && heroOnMap())
        ui["mingcheng"].setText(
            markup("Lv.{0%d} {1%s}", store().personalAttribute->level, heroOnMap()->getPlayerName()));
}

void RoleBag::updateRoleStrength() {
    if (store().personalAttribute) ui["zhandoulizi"].setText(markup("{0%s}{1%d}", kPowerLabel, store().fightPower));
}

void RoleBag::showRoleAttrUpEffect() {
    const Widget stage = ui["avatar"];
    stage.playEffect("uieffect/huanzhuang/huanzhuang.xml", "huanzhuang")
        .moveTo(stage.middle().x, stage.size().height)
        .setOrder(1);  // over the figure, which may come later
}

void RoleBag::updatePropPanelData() {
    const User* const hero = heroOnMap();
    // Both sources are needed: current life and mana come from the hero on the map, while the
    // maxima and the other figures come from the store.
    if (!store().personalAttribute || !hero) return;
    const PersonalAttributeResponse& own = *store().personalAttribute;
    const auto number = [](u32 value) { return std::to_string(value); };
    const auto pair = [&](u32 a, const char* between, u32 b) { return number(a) + between + number(b); };
    const std::pair<const char*, std::string> lines[] = {
        {"legionshow", store().guildName},
        {"rolehp", pair(hero->getHP(), "/", own.maxHp)},
        {"rolesp", pair(hero->getMP(), "/", own.maxMp)},
        {"physicalattacksshow", pair(own.physicalAttackMin, "-", own.physicalAttackMax)},
        {"physicaldefenseshow", number(own.physicalDefence)},
        {"magicalattacksshow", pair(own.magicAttackMin, "-", own.magicAttackMax)},
        {"magicdefenseshow", number(own.magicDefence)},
        {"powershow", number(own.power)},
        {"agilityshow", number(own.agility)},
        {"intelligenceshow", number(own.intelligence)},
        {"spiritshow", number(own.spirit)},
        {"physicalpenetrationshow", hundredthsAsPercent(own.physicalPenetration)},
        {"physicalcritshow", hundredthsAsPercent(own.physicalCrit)},
        {"magicpenetrationshow", hundredthsAsPercent(own.magicPenetration)},
        {"magiccritshow", hundredthsAsPercent(own.magicCrit)},
        {"critdamageshow", hundredthsAsPercent(own.critDamage)},
        {"critimmunityshow", hundredthsAsPercent(own.critImmunity)},
        {"moraleshow", hundredthsAsPercent(own.morale)},
        {"toughnessshow", hundredthsAsPercent(own.toughness)},
        {"speedshow", number(own.speed)},
        {"treatmenteffctshow", hundredthsAsPercent(own.treatmentEffect)},
        {"sinshow", number(own.sinValue)},
    };
    const Widget page = ui["2cengc"];
    // The labels are looked up below the attribute page, not in the whole layout.
    for (const auto& [label, text] : lines) page[label].setText(text);
    // A hero without a title, number 0, leaves the picture as it is.
    if (const u32 title = hero->getPlayerTitle())
        page["ch"].clearFrame().setPicture(kxStringFormat("pelkui/res/picture/chengjiu/{0%d}.png", title),
                                           /*stretch=*/false);
}

void RoleBag::ShowAttributeInfo(int page, const char* icon) {
    ui["2cengc"][icon].playUiEffect("wenhao_shanguang");
    showPanel(EquipAttributeShow::node(page));
}

// ---- What a chest held ----

void RoleBag::addChestItemTipWithBag(const Text& text) {
    const Widget sky = ui["danmu"].show();
    // Without the layer the line is dropped before it is counted, so it takes no place.
    if (!sky) return;
    KXTextShow* const tip = KXTextShow::node(static_cast<int>(KXUIEditDecode::getRealUsedScreenSize().width * 0.7f),
                                             /*borderWidth=*/4, {0, 0, 0, 1});
    addColouredText(tip, text, kLeafGreen, 20, TEXT_ANCHOR_CENTER);
    const auto place = static_cast<float>(store().chestTipCount++);
    const float height = tip->getContentSize().height;
    const float way = sky.size().height + height * place;
    tip->setAnchorPoint({0.5f, 0});
    tip->setPosition(sky.middle().x, KXUIEditDecode::getRealZeroPositon().y + sky.size().height + (height + 3) * place);
    sky.add(tip);
    tip->runAction(
        engine::sequence({engine::spawn({engine::moveBy(0.1f, {0, -30}), engine::scaleBy(0.1f, 1.5f, 1.5f)}),
                          engine::scaleTo(0.1f, 1), engine::moveBy(way / kChestTipSpeed, {0, -way}),
                          engine::callWithNode([this](engine::Node* node) { callbackChestItemTip(node); })}));
}

void RoleBag::callbackChestItemTip(engine::Node* tip) {
    // The line goes before the children are counted, so that the last one leaves none and hides
    // the layer.
    tip->removeFromParent();
    if (const engine::Node* const sky = ui["danmu"].node()) ui["danmu"].show(sky->getChildrenCount() > 0);
}
