/*
 * Lets the player unlock one of three kinds of weapon and handles the server's answer. The panel
 * draws figures and buttons from the states in the store; a tap on a button fills the confirmation
 * pop-up, whose ok button sends the choice. The answer goes to onWeaponUnlocked, a world message
 * handler that works without the panel: it updates the store first, since the HUD and an open
 * panel then redraw from it. NewWeapon outlives that message and equips the weapon once the bag
 * holds it.
 */
#include "Classes/combat/panels/weapon_unlock_ui.h"

#include <algorithm>

#include "Classes/hud/main_ui.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/net_package_listener.h"
#include "Classes/net/package_subscription.h"
#include "Classes/net/records/items/prop_item_display.h"
#include "Classes/net/records/login_codes.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/pack.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/units/figures/player_show_sprite.h"
#include "Classes/units/figures/role_show.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_messages.h"

namespace {

const PanelLayout kWeaponChoiceLayout{
    "pelk_jiesuo/ui_xuanwuqi_1.gui.xml",
    {"avatar1", "avatar2", "avatar3", "btn1", "btn2", "btn3", "close", "txt2", "txt3"}};
const PanelLayout kWeaponConfirmLayout{"pelk_jiesuo/ui_queren_1.gui.xml",
                                       {"qiang", "dao", "zhang", "lvl", "ok", "cancel"}};

enum WeaponState { kLevelTooLow = -1, kUnlockable = 0, kWeaponUnlocked = 1 };
constexpr u16 kMapRefused = 0x9005;
constexpr int kWeaponKinds = 3;
constexpr const char* kWeaponSigns[kWeaponKinds] = {"qiang", "dao", "zhang"};
constexpr int kWeaponFigureTag = 124;
constexpr int kUnlockGlowTag = 123;

const PanelOpener kWeaponUnlockOpener{"WeaponUnLockUI", [](const OpenerArgs&) { return WeaponUnLockUI::node(); }};

/// The hero puts his new weapon on as soon as it lies in the bag, which may be told of it later than he is.
class NewWeapon final : public NetPackageListener {
  public:
    // Tries at once, and if the bag doesn't hold the item yet, onReceived tries again with each
    // notice of a changed bag. A second call replaces an item that still waits.
    void wear(NetDataPackage& package) {
        readFields(&package, slot_, itemId_);
        wearFromBag();
    }
    void onReceived(NetDataPackage*) override { wearFromBag(); }

  private:
    void wearFromBag() {
        const Pack* const bag = store().getPacksack();
        const PropItemDisplay* const item = bag && itemId_ != 0 ? bag->getItem(slot_) : nullptr;
        // The slot may still hold something else, so the id must match too; until it does, the
        // item goes on waiting.
        if (!item || item->unitId != itemId_) return;
        KXSenderHandler::equipSelf(static_cast<s16>(slot_), itemId_);
        // Without this, each later change of the bag would send the request to equip again.
        itemId_ = 0;
    }

    static constexpr u16 kBagChanged = 0x2504;
    PackageSubscription bagNotices_{this, {kBagChanged}};
    u16 slot_ = 0;
    u64 itemId_ = 0;  // 0: he wears it
};

void onWeaponUnlocked(GameWorld& world, NetDataPackage& package) {
    // Must come first: it takes its fields from the front of the package, and the byte and the
    // item's slot and id are read from what follows.
    store().readWeaponUnlock(&package);
    if (package.failed()) return;
    if (MainUI* const hud = MainUI::getInstance()) hud->updateWeaponUnlockState();
    // A byte other than 0 says that a slot and an item id follow, which wear reads.
    if (package.popAnByte() != 0) world.part<NewWeapon>().wear(package);
    // In single mode neither the script nor an open panel is told; the store, the HUD and the
    // weapon are already done.
    if (store().isInSingleMode()) return;
    world.excuteFunction("unlockWeapon", 1);
    if (WeaponUnLockUI* const panel = WeaponUnLockUI::getInstance()) panel->initUI();
}

const WorldMessages kWeaponUnlockMessages{{0x352B, onWeaponUnlocked}};

}  // namespace

bool WeaponUnLockUI::init() {
    if (!openWindow(kWeaponChoiceLayout)) return false;
    confirmSurface_ = open(kWeaponConfirmLayout).hide();
    // "btn#" catches "btn1" as well as "btn11", and choose brings both down to the same weapon.
    onTap({{"close", [this] { setClosed(true); }},
           {"btn#", &WeaponUnLockUI::choose},
           {"ok", &WeaponUnLockUI::unlockChosen},
           {"cancel", [this] { confirmSurface_.hide(); }}});
    initUI();
    return true;
}

// Runs again on an open panel after each unlock, so showFigure and showState remove what they
// added before.
void WeaponUnLockUI::initUI() {
    const UserData& player = store();
    for (int weapon = 1; weapon <= kWeaponKinds; ++weapon) {
        showFigure(weapon);
        showState(weapon, player.weaponUnlockStates[weapon - 1]);
    }
    // With one weapon unlocked, "txt3" reads 2, the count that the next choice would make. With
    // none, the close button is hidden.
    const auto unlocked = std::ranges::count(player.weaponUnlockStates, kWeaponUnlocked);
    ui["close"].show(unlocked > 0);
    ui["txt2"].setText(player.weaponUnlockLevel);
    ui["txt3"].setText(unlocked + 1);
    // A next level of -1 means there is none, and the line about it is hidden, so the -1 written
    // below is not seen.
    confirmSurface_.showAll({"txt3", "lvl"}, player.weaponUnlockNextLevel != -1);
    confirmSurface_["lvl"].setText(player.weaponUnlockNextLevel);
}

void WeaponUnLockUI::showFigure(int weapon) {
    engine::Node* const stage = ui.at("avatar", weapon).node();
    if (!stage) return;
    stage->removeChildByTag(kWeaponFigureTag);
    PlayerShowSprite* const figure = PlayerShowSprite::initPlayerSprite(store().gender);
    RoleShow* const preview = RoleShow::createRoleShowBySprite(figure, /*copy=*/false, RoleShow::Live);
    preview->setAnchorPoint({0.5f, 0.5f});
    preview->setPosition({stage->getContentSize().width / 2, stage->getContentSize().height});
    stage->addChild(preview, 0, kWeaponFigureTag);
    // Weapon 2 gives the number 201.
    figure->addWeapon(static_cast<u16>(100 * weapon + 1));
    preview->setWeaponType(weapon);
    preview->showAll();  // a figure in a panel hides its weapon otherwise
}

// Exactly one of the three "jiesuo" labels is shown for each of the states -1, 0 and 1. For weapon
// 1 they are number 1 when unlocked, 7 when it can be unlocked and 12 when the level is too low;
// for weapon 3 they are 3, 9 and 10, as the last row runs backwards.
void WeaponUnLockUI::showState(int weapon, int state) {
    const Widget button = ui.at("btn", weapon).show().enable(state == kUnlockable);
    if (button) button.node()->removeChildByTag(kUnlockGlowTag);
    if (button && state == kUnlockable)
        addSimpleAnimat(button.node(), "uieffect/saleall/saleall.xml", "saleall", /*loop=*/true);
    // The second button of weapon 2 is "btn22".
    ui.at("btn", 11 * weapon).show(state == kUnlockable);
    ui.at("btnhui", weapon).show(state == kLevelTooLow).disable();
    ui.at("jiesuo", weapon).show(state == kWeaponUnlocked);
    ui.at("jiesuo", weapon + 6).show(state == kUnlockable);
    ui.at("jiesuo", 13 - weapon).show(state == kLevelTooLow);
}

void WeaponUnLockUI::choose(int buttonNumber) {
    const int weapon = buttonNumber % 10;  // "btn2" and "btn22" mean the same
    // Numbers that end in 0 or in 4 to 9 belong to no weapon and leave the earlier choice as it
    // was.
    if (weapon < 1 || weapon > kWeaponKinds) return;
    chosenWeapon_ = weapon;
    confirmSurface_.show();
    for (int kind = 1; kind <= kWeaponKinds; ++kind) confirmSurface_[kWeaponSigns[kind - 1]].show(kind == weapon);
}

void WeaponUnLockUI::unlockChosen() {
    const auto unlock = [this] { KXSenderHandler::unLockWeapon(static_cast<u8>(chosenWeapon_)); };
    GameWorld* const world = running::world();
    // Outside the prologue the request is sent and the panel closes at once; onWeaponUnlocked does
    // the rest when the answer comes.
    if (!world || !store().isInSingleMode()) {
        unlock();
        return setClosed(true);
    }
    // In the prologue the choice counts at once, and the question stays until the map goes.
    const auto beginLife = [&] {
        unlock();
        world->excuteFunction("single_gatherItem", static_cast<float>(chosenWeapon_));
        KXSenderHandler::changeMap(0, 0, 0);
    };
    // Either code ends the wait: the map was entered, or it was refused. If the request isn't
    // made, the hero and the store keep their weapon type.
    if (!requestQuietly({KXDATA_RP_ENTERMAP, kMapRefused}, beginLife)) return;
    // The hero and the store each hold the weapon type, so both are set together.
    world->getUser()->setWeaponType(static_cast<s16>(chosenWeapon_));
    store().weaponType = static_cast<u8>(chosenWeapon_);
}
