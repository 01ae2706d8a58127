/*
 * Answers the server's notice that the hero has died. In the tower that is just an announcement
 * and a scheduled message; elsewhere a popup replaces any former one, reads the notice and shows
 * it in the look of the arena or of the other maps. The player's choice, or the automatic one,
 * goes out through chooseAfterDeath. The popup then waits: what closes it is the reply that this
 * hero has revived.
 */
#include "Classes/combat/panels/kill_popup.h"

#include "Classes/app/game_menu.h"
#include "Classes/combat/defend_self_ai.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/map_kinds.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "Classes/units/effects/effect_cartoon.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_codes.h"
#include "Classes/world/world_messages.h"
#include "Classes/world/world_texts.h"
#include "Classes/world/world_tools.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"

namespace {

const PanelLayout kDeathLayout{"pelk_tongyong/ui_tongyong_death_1.gui.xml",
                               {"death_btn1", "death_btn2", "biaoti3", "djnumber", "no6", "name", "close"}};
const PanelLayout kArenaDeathLayout{"pelk_moba/moba_fuhuo.gui.xml",
                                    {"fuhuobtn", "moba_name", "moba_num1", "moba_num2", "moba_wz4"}};

enum DeathChoice : u8 { kGoHome = 0, kReviveHere = 1, kReviveByAutoFight = 3 };
enum KillKind : u8 { kKilledInDungeon = 1, kKilledByPlayer = 2 };

bool isInArena() { return store().mapSubKind == map_sub_kind::kArena; }

// The choice is captured by value because the sending may be put off until the way is there; the
// answer to that wait comes in through the kLineAcross reply that init registers.
void chooseAfterDeath(DeathChoice choice) {
    worldTools::waitForWay([choice] { KXSenderHandler::deadSelect(choice); });
}

void onHeroDied(GameWorld& world, NetDataPackage& package) {
    if (!running::panels()) return;
    // The tower has no choice to offer, so no popup is made and the world's own schedule carries
    // on from here.
    if (store().mapSubKind == map_sub_kind::kTower) {
        EffectCartoon::announce(Cartoon::Defeat, EffectCartoon::kCentre);
        return world.schedule(&GameWorld::sendDeathNodeAfter3Sec, 1);
    }
    // setClosedEvent does nothing in this class, so a former popup has to be taken away with
    // setClosed. This keeps a second notice from stacking a popup on the first.
    if (KillPopup* const former = KillPopup::getInstance()) former->setClosed(true);
    running::panels()->closeDispensable();
    GameMenu::closeTopMessage();
    KillPopup* const popup = KillPopup::node();
    if (!popup) return;
    popup->read(&package);
    showPanel(popup, /*closeCurrent=*/true);
}

const WorldMessages kDeathMessages{{0x3700, onHeroDied}};

}  // namespace

bool KillPopup::init() {
    // The handlers below cover the buttons of both layouts; death_btn2 and fuhuobtn are the same
    // choice under two names.
    if (!openWindow(isInArena() ? kArenaDeathLayout : kDeathLayout)) return false;
    setHoldsGame(true);
    onTap({{"close", &KillPopup::giveUp},
           {"death_btn1", &KillPopup::reviveAtHome},
           {"death_btn2", &KillPopup::reviveHere},
           {"fuhuobtn", &KillPopup::reviveHere},
           {"b3", [this] { ask({.text = kLeaveWorldBoss}); }}});
    // Revivals of other units arrive here too, so the id in the package must match the hero's
    // before the popup goes.
    const auto onRevived = [this](NetDataPackage* package) {
        const User* const hero = running::hero();
        if (hero && package->popUnitId() == hero->getUnitId()) setClosed(true);
    };
    onReply({{kUnitRevives, onRevived}, {kLineAcross, &worldTools::wayAnswered}});
    return true;
}

void KillPopup::read(NetDataPackage* package) {
    // The order of the arguments is the order of the fields in the package; moving one shifts the
    // meaning of those after it.
    readFields(package, notice_.reviveTime, notice_.costCount, notice_.heldCount, notice_.revivesLeft, notice_.killKind,
               notice_.killerName, notice_.diamondNeed);
    // Each layout names one of these two labels, so the countdown is set for both names.
    for (const char* label : {"biaoti3", "moba_wz4"})
        ui[label].countDown(CoolDown::told(notice_.reviveTime), {},
                            [](int seconds) { return Text(std::to_string(seconds)); });
    // The arena ends here, so a hero is not revived automatically there, whatever his settings
    // say.
    if (isInArena()) return showArenaNotice();
    showNotice();
    if (!revivesByItself()) return;
    chooseAfterDeath(kReviveByAutoFight);
    KXSenderHandler::startAutoFight();
}

void KillPopup::showArenaNotice() {
    ui["moba_name"].setText(notice_.killerName);
    ui["moba_num1"].setText(notice_.heldCount);
    ui["moba_num2"].setText(notice_.costCount);
}

void KillPopup::showNotice() {
    ui.hideAll({"no7", "no8"});
    ui.showAll({"biaoti1", "name", "namekuang"}, notice_.killKind == kKilledByPlayer);
    ui["name"].setText(notice_.killerName);
    ui["djnumber"].setText(notice_.heldCount);
    ui["no6"].setText(notice_.costCount);
    ui["no8"].setText(notice_.revivesLeft);

    const bool usedUp = notice_.revivesLeft == 0 && store().isInDungeon();
    const bool dungeonLook = notice_.killKind == kKilledInDungeon;
    // The button is barred only in a dungeon with no revivals left; elsewhere a count of 0 has no
    // effect on it. The picture follows both conditions: used up with the dungeon look gives
    // 10_1.png, used up without it 10.png, the dungeon look alone 1_1.png. With neither, the
    // layout's own picture stays.
    ui["death_btn2"].enable(!usedUp);
    if (usedUp || dungeonLook)
        ui["death_btn2"].clearFrame().setPicture(std::string("pelkui/res/picture/mijing/") + (usedUp ? "10" : "1") +
                                                 (dungeonLook ? "_1.png" : ".png"));
}

bool KillPopup::revivesByItself() const {
    // The settings can be null, which counts as a no.
    const DefendSelfAI* const settings = store().getProtectionAI();
    return store().isAutoFighting() && settings && settings->getAutoReliveState() && notice_.revivesLeft > 0 &&
           freeBalance() > 0;
}

void KillPopup::reviveHere() {
    // With 3 items held and a cost of 3 the balance is 0 and the choice goes out at once; with 1
    // held it is -2, and the player is first asked to pay diamonds.
    if (freeBalance() >= 0) return chooseAfterDeath(kReviveHere);
    YQPopComponent* const dialog = ask({.text = kPayToRevive, .yes = [] { chooseAfterDeath(kReviveHere); }});
    const Widget price(dialog ? dialog->getSurfaceNode() : nullptr);
    price["xiaohao"].show()["num"].setText(notice_.diamondNeed);
}

void KillPopup::reviveAtHome() {
    ask({.text = kReallyGoHome, .yes = [] { chooseAfterDeath(kGoHome); }});
}

/// It stays until he wakes, unless the notice has come to a living hero: nobody answers him.
void KillPopup::giveUp() {
    const User* const hero = running::hero();
    // A missing hero is treated like a dead one.
    if (!hero || hero->getDead()) return chooseAfterDeath(kGoHome);
    KXSenderHandler::deadSelect(kGoHome);
    setClosed(true);
}
