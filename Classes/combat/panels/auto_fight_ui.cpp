/*
 * Lets the player set up automatic fighting and start or stop it. The widgets write straight into
 * the store's DefendSelfAI, and saveSet() follows on start, stop and exit. The two potions are
 * slots 0 and 1 in code, while their numbered widgets count from 1. A potion is chosen in steps:
 * openSelect() asks the server, initSelectUI() lists the answer, a tapped row opens the item's
 * details, and goBack() puts the item into the slot. All of this needs the DefendSelfAI, so init()
 * refuses without one.
 */
#include "Classes/combat/panels/auto_fight_ui.h"

#include <algorithm>
#include <cmath>

#include "Classes/combat/auto_fight.h"
#include "Classes/combat/defend_self_ai.h"
#include "Classes/combat/panels/pickup_ui.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/fight/kx_auto_fight_set_response.h"
#include "Classes/net/records/fight/kx_hook_select_item_response.h"
#include "Classes/store/tracker_state.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/controls.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/popup/yq_pop_up_show.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/units/effects/kx_blink_skill.h"
#include "Classes/world/game_world.h"
#include "kxtek/ui/text/simple_text_input.h"

namespace {

const PanelLayout kAutoFightLayout{"guaji/ui_fuzhubaohu_1.gui.xml",
                                   {"button1", "button2", "button3", "button4", "button6", "button7", "kuang", "hezi1",
                                    "hezi2", "hpc", "mpc", "xiala1", "xiala2", "kqgj", "sz", "close"}};

constexpr u16 kPotionsOffered = 0x5913;
enum PotionKind : u8 { kBigPotion = 1, kSmallPotion = 2 };
constexpr int kPotionSlots = 2;
constexpr int kLongestAutoReply = 15;
constexpr int kAutoFightBacking = 76;
constexpr int kPotionDetailType = 7;

/// By slot. Its other widgets carry its number from 1: "hezi" takes the finger, "gd" is the knob, "jd" the fill.
constexpr struct {
    const char* bar;
    const char* dropDown;
    const char* big;
    const char* small;
} kPotionWidgets[kPotionSlots] = {
    {"hpc", "cengjicaidan", "hpdayao", "hpxiaoyao"},
    {"mpc", "cengjicaidan2", "mpdayao", "mpxiaoyao"},
};

/// "button1" and "button2" are those of the potions.
constexpr struct {
    int number;
    bool (DefendSelfAI::*get)() const;
    void (DefendSelfAI::*set)(bool);
} kAutoFightSwitches[] = {
    {3, &DefendSelfAI::getCanUseSkill, &DefendSelfAI::setCanUseSkill},
    {4, &DefendSelfAI::getAutoReliveState, &DefendSelfAI::setAutoReliveState},
    {6, &DefendSelfAI::getChatFunction, &DefendSelfAI::setChatFunction},
    {7, &DefendSelfAI::getFightFunction, &DefendSelfAI::setFightFunction},
};

const PanelOpener kAutoFightOpener{"AutoFightUI", [](const OpenerArgs&) { return AutoFightUI::node(); }};

void toggleShown(Widget widget) { widget.show(!widget.isShown()); }

}  // namespace

// Follows the pointer without a test. Code that may run after the settings have gone, such as
// onExit(), asks the store first.
DefendSelfAI& AutoFightUI::settings() { return *store().getProtectionAI(); }

// The text field and the dialogs know this panel as their listener, and must not call it once it
// is destroyed.
AutoFightUI::~AutoFightUI() {
    if (SimpleTextInput* const reply = textFieldOf(ui["kuang"])) reply->removeIMEListener(this);
    if (YQPopUpShow* const dialogs = YQPopUpShow::getInstance()) dialogs->closeByActionListener(this);
}

bool AutoFightUI::init() {
    if (!store().getProtectionAI()) return false;
    KXUtilExt::getInstance()->setBlackScreen(this, kAutoFightBacking);
    if (!openWindow(kAutoFightLayout)) return false;
    // Makes one handler per slot, so that the arrow and the text beside it open and close the same
    // list.
    const auto dropDown = [this](int slot) { return [this, slot] { toggleShown(ui[kPotionWidgets[slot].dropDown]); }; };
    onTap({{"button#", &AutoFightUI::takeSwitch},
           {"kqgj", &AutoFightUI::startOrStop},
           {"sz",
            [this](Widget button) { showAbove(PickupUI::node(button.node()->convertToWorldSpace(button.middle()))); }},
           {"xiala1", dropDown(0)},
           {"text3", dropDown(0)},
           {"xiala2", dropDown(1)},
           {"text4", dropDown(1)},
           {"kw1", &AutoFightUI::closeSelectUI}});
    // Closes without saving, because startOrStop() saved before it sent the request.
    onReply({{kAutoFightStarted, [this] { closeAndSave(/*close=*/true, /*save=*/false); }},
             {kPotionsOffered, &AutoFightUI::initSelectUI}});

    // This also marks the settings as changed, so that the switches of the potions are saved.
    settings().setRepairFunction(false);
    settings().setWarfreeFunction(false);
    showSwitches();
    for (int slot = 0; slot < kPotionSlots; ++slot) {
        // The full size has to be remembered before showThreshold() shrinks the fill; later calls
        // scale from it.
        fullBars_[slot] = ui.at("jd", slot + 1).size();
        ui.at("hezi", slot + 1).onDrag([this, slot](engine::Point at) {
            // The exchange returns the old value: the first report of a drag only sets hasHold_,
            // and those after it move the knob.
            if (std::exchange(hasHold_, true)) moveButton(slot, at.x);
        });
        ui[kPotionWidgets[slot].dropDown].hide();
        showThreshold(slot);
        updateItem(slot);
    }
    ui.hideAll({"kw1", "xia1"});
    ui["xia"].scrollHorizontally();
    ui.enableAll({"textbox1", "textbox2"});
    ui.disableAll({"gd1", "gd2", "G1", "G2", "hpc", "mpc"});  // only the boxes around them take a finger
    if (SimpleTextInput* const reply = textFieldOf(ui["kuang"])) {
        reply->setMaxCharCount(kLongestAutoReply);
        reply->addIMEListener(this);
    }
    ui["kuang"].setText(settings().getChatInfo());
    // The pointing finger appears only while a world exists and its guide to automatic fighting is
    // on.
    ui["kqgj"].showFinger(running::world() && running::world()->autoFightGuided);
    return true;
}

// An option of a list is handled first, before the touch could count as one outside. After that, a
// touch with a list open only closes the list and does not reach Panel. With both closed, Panel
// gets it.
void AutoFightUI::onTouchInUE(const std::string& name, UIBaseComponent* widget) {
    for (int slot = 0; slot < kPotionSlots; ++slot) {
        const auto& names = kPotionWidgets[slot];
        if (name == names.big || name == names.small)
            return choosePotionKind(slot, name == names.big ? kBigPotion : kSmallPotion);
    }
    for (const auto& names : kPotionWidgets) {
        if (!ui[names.dropDown].isShown()) continue;
        ui[names.dropDown].hide();
        return showSwitches();  // one that was pressed has flipped by itself
    }
    Panel::onTouchInUE(name, widget);
}

// Saving comes before closing, while the text can still be read from its widget. Without settings
// the saving is skipped, but the panel still closes.
void AutoFightUI::closeAndSave(bool close, bool save) {
    if (save && store().getProtectionAI()) {
        settings().setChatInfo(ui["kuang"].text());
        settings().saveSet();
    }
    if (close) Panel::setClosedEvent();
}

/// It may have been taken from the player.
void AutoFightUI::onExit() {
    Panel::onExit();
    if (!store().getProtectionAI()) return;
    // Leaving saves in any case, whichever way the panel was closed, so a reply that was just
    // typed is picked up first.
    keepReply();
    settings().saveSet();
}

// A reply that has not changed is not set again.
void AutoFightUI::keepReply() const {
    const std::string reply = ui["kuang"].text();
    if (store().getProtectionAI() && reply != settings().getChatInfo()) settings().setChatInfo(reply);
}

void AutoFightUI::startOrStop() {
    // Stopping closes the panel at once. Starting only saves and asks, and the panel stays open
    // until the server's answer closes it.
    if (store().isAutoFighting()) {
        store().autoFightActionStop(/*tellServer=*/true);
        ui["kqgj"].showFinger(false);
        if (GameWorld* const world = running::world()) world->autoFightGuided = false;
        return closeAndSave(/*close=*/true, /*save=*/true);
    }
    closeAndSave(/*close=*/false, /*save=*/true);
    request(kAutoFightStarted, KXSenderHandler::startAutoFight);
    g_bAutoFight = false;
}

// ---- Switches ----

void AutoFightUI::showSwitches() {
    // The potions' states come from their items and the others through the table's getters. Slots
    // 0 and 1 are expected to have an item, as the pointer is not tested.
    for (int slot = 0; slot < kPotionSlots; ++slot) ui.at("button", slot + 1).check(settings().getItem(slot)->on);
    for (const auto& option : kAutoFightSwitches) ui.at("button", option.number).check((settings().*option.get)());
}

// Takes over the state that the pressed button already shows. "button1" is number 1 and therefore
// item 0.
void AutoFightUI::takeSwitch(int number) {
    const Widget toggle = ui.at("button", number);
    const auto* const option = std::ranges::find_if(kAutoFightSwitches, [=](auto row) { return row.number == number; });
    // Where there is no item for the number, the table decides: number 3 finds setCanUseSkill. A
    // number found in neither changes nothing and shows no flash.
    if (KXDefendItem* const potion = settings().getItem(number - 1))
        potion->on = toggle.isChecked();
    else if (option != std::end(kAutoFightSwitches))
        (settings().*option->set)(toggle.isChecked());
    else
        return;
    showTickEffect(toggle);
}

void AutoFightUI::showTickEffect(Widget toggle) {
    KXBlinkSkill* const flash = KXBlinkSkill::initBlinkSKill();
    flash->setShowByPath("uieffect/gouxuan_01/output/effect.xml", "gouxuan_01");
    flash->setPosition({toggle.middle().x - 1, toggle.middle().y + 1});
    toggle.add(flash);
}

// ---- Thresholds ----

void AutoFightUI::showThreshold(int slot) {
    const int percent = settings().getItem(slot)->proportion;
    // Caps only the drawing: the text would show a stored 120 as it is, while knob and fill stop
    // at the end of the bar.
    const float share = static_cast<float>(std::min(percent, 100)) / 100;
    const engine::Size bar = ui[kPotionWidgets[slot].bar].size();
    const Widget knob = ui.at("gd", slot + 1);
    ui.at("textbox", slot + 1).setText(percent);
    // Puts the knob's middle, not its corner, on the value. At 50 percent of a bar of 200 by 20, a
    // knob with its middle at (15, 15) moves to (85, -5).
    knob.moveTo(std::trunc(bar.width * share) - knob.middle().x, bar.height / 2 - knob.middle().y);
    // At 0 percent the fill is hidden altogether; otherwise its width is a share of the size kept
    // by init().
    if (engine::Node* const fill = ui.at("jd", slot + 1).show(percent > 0).node())
        fill->setContentSize({fullBars_[slot].width * share, fullBars_[slot].height});
}

// Both the knob and the typed number end here, so the range of 0 to 100 is kept in one place.
void AutoFightUI::setThreshold(int slot, int percent) {
    settings().setItemProportion(slot, std::clamp(percent, 0, 100));
    showThreshold(slot);
}

// The finger's x counts from the box, so it is first turned into an offset on the bar. With the
// box at 40, the finger at 70 and the bar at 60, the offset is 50, which is 25 percent of a width
// of 200. A finger past either end is clamped by setThreshold(), and a bar without width gives 0.
void AutoFightUI::moveButton(int slot, float x) {
    const Widget bar = ui[kPotionWidgets[slot].bar];
    const int offset = static_cast<int>(ui.at("hezi", slot + 1).position().x + x - bar.position().x);
    const int width = static_cast<int>(bar.size().width);
    setThreshold(slot, width > 0 ? offset * 100 / width : 0);
}

// Each slot number other than 0 means the second potion, which keeps the index within the two
// slots.
void AutoFightUI::getInputNum(int percent, unsigned char slot) { setThreshold(slot == 0 ? 0 : 1, percent); }

// ---- Potions ----

void AutoFightUI::updateItem(int slot) {
    const auto& names = kPotionWidgets[slot];
    ui.at("xiala", slot + 1)
        .setText(ui[settings().getItem(slot)->potionKind == kBigPotion ? names.big : names.small].text());
}

void AutoFightUI::choosePotionKind(int slot, u8 kind) {
    settings().getItem(slot)->potionKind = kind;
    ui[kPotionWidgets[slot].dropDown].hide();
    updateItem(slot);
}

// Only the confirmed exchange matters here, and it opens the choice for slot 0.
void AutoFightUI::itemAction(UIComponent*, ActionEvent* event) {
    if (event->action && event->action->toString() == "exchangeConfirm") openSelect(0);
}

void AutoFightUI::openSelect(int slot) {
    // Kept for goBack(), which gets no slot of its own when the choice comes back.
    selectSlot_ = slot;
    request(kPotionsOffered, [slot] { KXSenderHandler::getOHItemList(static_cast<u8>(slot)); });
}

void AutoFightUI::initSelectUI(NetDataPackage* package) {
    KXHookSelectItemResponse reply;
    reply.read(package);
    // The list outlives this call, because goBack() looks the chosen item up in it by row.
    itemList_ = std::move(reply.items);
    ui["kw1"].show();
    const auto fill = [this](Widget row, const SimpleItem& item) {
        // Index and id are captured as values: the reference to the item would not survive the
        // clearing of itemList_.
        row.onTap([this, index = row.tag(), id = item.itemId] {
            selectedRow_ = static_cast<std::size_t>(index);
            showAbove(makePanel("ItemDetail::autoFightNode", {id}));
        });
    };
    fillRows(ui["xia"], ui["xia1"], itemList_, fill, {.columns = 0});
}

// Answers only the item details closed with flag 1. The test of the row also covers a list that
// has been cleared or has become shorter since the tap.
void AutoFightUI::goBack(int uiType, int flag) {
    if (uiType != kPotionDetailType || flag != 1 || selectedRow_ >= itemList_.size()) return;
    const SimpleItem& item = itemList_[selectedRow_];
    settings().setItem(selectSlot_, item.itemId, item.iconId, item.quality);
    updateItem(selectSlot_);
    // Has to come last: it clears itemList_, into which `item` refers.
    closeSelectUI();
}

// With the list empty, goBack() refuses each row, so a late answer from the details changes
// nothing.
void AutoFightUI::closeSelectUI() {
    itemList_.clear();
    ui["kw1"].hide();
    ui["xia"].clear();
}
