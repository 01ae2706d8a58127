/*
 * Turns four arena messages into HUD display and player records. Handlers read a whole package and
 * drop it if reading failed; then they update the scores, the head counts, the players of
 * TeamBattle or the queue of kill banners. initMoba hangs the score and count boards, which the
 * later updates write to. Banners take names and heads from the TeamBattle players, so they depend
 * on the player message having come before the kill.
 */
#include "Classes/battlefield/arena_display.h"

#include "Classes/battlefield/hanging_part.h"
#include "Classes/hud/main_ui.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/map_kinds.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/leave_parent.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/world/game_world.h"
#include "Classes/world/team_battle.h"
#include "Classes/world/world_hooks.h"
#include "Classes/world/world_messages.h"
#include "VarskMobileCom/Ui/base_ui/image_button.h"
#include "VarskMobileCom/Ui/ui_edit/simple_animat.h"

namespace {

const PanelLayout kArenaScoreLayout{"pelk_moba/moba_jiemianxianshi.gui.xml", {"mobajishu", "azhengying", "bzhengying"}};
const PanelLayout kArenaCountLayout{"pelk_moba/moba_renshu.gui.xml", {"mobarenshu", "zhongzu103", "zhongzu203"}};
const PanelLayout kArenaBannerLayout{"pelk_moba/moba_tishizi.gui.xml", {"mobabobao", "wenzibofang"}};

constexpr int kCampNames = 302;  // of table 7, plus the camp
// The picture used when a kill's own kind has none.
constexpr int kAnyKillWord = 64;
// Shorter than the gap below, so among kills that queue up one banner is gone before the next
// appears.
constexpr float kBannerSeconds = 1.8f;
constexpr float kSecondsBetweenBanners = 2;
constexpr float kScoreBelowEdge = 88;  // under the portrait of the hero's aim
constexpr float kBannerBelowEdge = 200;

void mobaHelpCallBack() { openPanel("BigWorldAndMoBaHelpUI", {1}); }

/// A layout that hangs on the HUD and lets touches pass.
class ArenaBoard : public HangingPart {
  public:
    /// Its surface; empty without the layout.
    static Widget hang(engine::Node& parent, const PanelLayout& layout) {
        // The pool owns the board until addChild, so one whose layout fails to open needs no
        // clean-up.
        ArenaBoard* const board = engine::autoreleased(new ArenaBoard);
        if (!board->openHanging(layout)) return {};
        board->onTap({{"bangzhu119", &mobaHelpCallBack}});
        parent.addChild(board, 1);
        return board->ui;
    }
};

// Centres the frame across the screen and measures down from the top edge. On a screen 960 wide
// and 640 high that starts at 0, a frame 400 wide with belowEdge 88 hangs at x 280, y 552.
void centreOnHud(Widget surface, const char* frame, float belowEdge) {
    const engine::Rect screen = MainUI::screen();
    hangBy(surface, frame,
           {screen.minX() + (screen.size.width - surface[frame].size().width) / 2, screen.maxY() - belowEdge});
}

// False when the picture could not be set, which lets the caller try another kind.
bool showKillWord(Widget canvas, int kind) {
    const std::string file = kxStringFormat("pelkui/res/picture/moba1/boardWord_{0%d}.png", kind);
    return updateIcon(canvas.node(), file, 1, /*fit=*/false, /*inside=*/true) != nullptr;
}

void onArenaKill(GameWorld& world, NetDataPackage& package) {
    MobaBroadcast kill;
    readFields(&package, kill.leftId, kill.rightId, kill.kind);
    if (!package.failed()) world.part<ArenaDisplay>().broadcast(kill);
}

void onArenaPlayers(GameWorld& world, NetDataPackage& package) {
    u8 campA = 0, countA = 0, campB = 0, countB = 0;
    readFields(&package, campA, countA, campB, countB);
    std::vector<SimplePlayerInfo> players;
    // The pops must keep this order, which is that of the package. Players go into a local list
    // first, so a package that breaks off changes nothing in the world.
    readList<u8>(&package, players, [&package](SimplePlayerInfo& player) {
        player.roleId = package.popU32();
        player.gender = package.popAnByte();
        player.profession = package.popAnByte();
        player.name = package.popString();
        player.side = package.popAnByte();
    });
    if (package.failed()) return;
    // The package pairs each camp with its count, while this call takes both camps first and then
    // both counts.
    world.part<ArenaDisplay>().updatePlayerCount(campA, campB, countA, countB);
    // Replaces the record of a known id and adds a new one; players the package doesn't name stay.
    for (const SimplePlayerInfo& player : players) world.part<TeamBattle>().players[player.roleId] = player;
    world.resetPlayerInfoShow();
}

void onArenaScores(GameWorld& world, NetDataPackage& package) {
    u16 scoreA = 0, scoreB = 0, kills = 0, monsterKills = 0, deaths = 0;
    readFields(&package, scoreA, scoreB, kills, monsterKills, deaths);
    if (!package.failed()) world.part<ArenaDisplay>().updateKDN(scoreA, scoreB, kills, monsterKills, deaths);
}

void onArenaNotice(GameWorld&, NetDataPackage& package) {
    package.popAnByte();
    // The byte before the text is unused but has to be popped to reach it.
    const ServerText text = package.popString();
    if (!package.failed()) warn(markup("fromMoba" + text));  // the top message knows this mark
}

const WorldMessages kArenaMessages{
    {0x43DB, onArenaKill},
    {0x43DC, onArenaPlayers},
    {0x43DD, onArenaScores},
    {0x43DE, onArenaNotice},
};
const HookFilling kArenaHook{worldHooks::initMoba, [](GameWorld& world) { world.part<ArenaDisplay>().initMoba(); }};

}  // namespace

// Gender 1 gives "nv" and any other "nan"; professions other than 2 and 3 get "qiang". So gender 1
// with profession 3 ends in "nvzhang.png".
std::string getHeroHeadByInfo(const SimplePlayerInfo& player) {
    const char* const weapon = player.profession == 2 ? "dao" : player.profession == 3 ? "zhang" : "qiang";
    return kxStringFormat("pelkui/res/picture/player_touxiang/{0%s}{1%s}.png", player.gender == 1 ? "nv" : "nan",
                          weapon);
}

void ArenaDisplay::initMoba() {
    MainUI* const hud = MainUI::getInstance();
    // The kept score panel also marks the work as done, so a second call adds no further boards
    // and doesn't reset the scores.
    if (store().mapSubKind != map_sub_kind::kArena || !hud || mobaScorePanel_) return;

    const Widget scores = ArenaBoard::hang(*hud, kArenaScoreLayout);
    scores["mobajishu"].disable();
    scores["bangzhu119"].show().enable().clearFrame().setPicture("pelkui/res/picture/beibao1/WENHAO.png",
                                                                 /*stretch=*/false);
    centreOnHud(scores, "mobajishu", kScoreBelowEdge);
    // Has to be set before updateKDN, which writes through it.
    mobaScorePanel_ = scores.node();
    updateKDN(0, 0, 0, 0, 0);

    if (const ImageButton* const wayOut = hud->getQuitDungeonBtn()) {
        // Hidden until the first player message, as no counts are known yet.
        const Widget counts = ArenaBoard::hang(*wayOut->getParent(), kArenaCountLayout).hide();
        counts.disableAll({"mobarenshu", "zhongzu1", "zhongzu2"});
        // Hangs it to the left of the parent's origin with 6 to spare: a frame 120 wide gets x
        // -126.
        hangBy(counts, "mobarenshu", {-counts["mobarenshu"].size().width - 6, -68});
        mobaCountPanel_ = counts.node();
    }

    // The help opens by itself only while the stored mark is "0". Setting it to "1" keeps the help
    // from coming up on the next visit.
    if (store().getMoBaInfo("moba") != "0") return;
    mobaHelpCallBack();
    store().setMoBaInfo("moba", "1");
}

void ArenaDisplay::updateKDN(int scoreA, int scoreB, int kills, int monsterKills, int deaths) const {
    const Widget ui(mobaScorePanel_.get());
    ui["azhengying"].setText(scoreA);
    ui["bzhengying"].setText(scoreB);
    ui["gerensharenshu"].setText(kills);
    ui["gerenshaguaishu"].setText(monsterKills);
    ui["gerenbeishashu"].setText(deaths);
}

void ArenaDisplay::updatePlayerCount(int campA, int campB, int countA, int countB) const {
    // The counts can arrive where no board was made, for example without the quit button.
    if (!mobaCountPanel_) return;
    const Widget ui = Widget(mobaCountPanel_.get()).show();
    // Camp 1 reads text 303.
    ui["zhongzu101"].setText(TextId{7, kCampNames + campA});
    ui["zhongzu201"].setText(TextId{7, kCampNames + campB});
    ui["zhongzu103"].setText(countA);
    ui["zhongzu203"].setText(countB);
}

void ArenaDisplay::broadcast(const MobaBroadcast& kill) {
    mobaBroadcasts_.push_back(kill);
    // Only a kill that finds the queue empty starts the timer; showMobaBroadCast carries on with
    // the rest. Three kills at once appear after about 0, 2 and 4 seconds.
    if (mobaBroadcasts_.size() == 1) nextBroadcast_.after(0, [this] { showMobaBroadCast(); });
}

// Needs a kill in the queue: the timer is set only when one is waiting.
void ArenaDisplay::showMobaBroadCast() {
    const MobaBroadcast kill = mobaBroadcasts_.front();
    mobaBroadcasts_.pop_front();
    // Set before the early return below, so that a missing HUD or layout loses one banner but
    // doesn't stall the queue.
    if (!mobaBroadcasts_.empty()) nextBroadcast_.after(kSecondsBetweenBanners, [this] { showMobaBroadCast(); });

    MainUI* const hud = MainUI::getInstance();
    const Widget banner = hud ? ArenaBoard::hang(*hud, kArenaBannerLayout) : Widget();
    if (!banner) return;
    banner.disableAll({"mobabobao", "wenziditu", "wenzibofang", "zuotouxiangtu", "youtouxiangtu"});
    centreOnHud(banner, "mobabobao", kBannerBelowEdge);
    showFighters(banner, kill);
    if (!showKillWord(banner["wenzibofang"], kill.kind)) showKillWord(banner["wenzibofang"], kAnyKillWord);
    // The action runs on the parent of the surface, so the board itself leaves and takes the
    // banner along.
    banner.parent().node()->runAction(engine::sequence({engine::delay(kBannerSeconds), leaveParent()}));
}

void ArenaDisplay::showFighters(Widget banner, const MobaBroadcast& kill) const {
    const auto& players = world_.part<TeamBattle>().players;
    const auto left = players.find(kill.leftId);
    const auto right = players.find(kill.rightId);
    // Unless both players are known, neither is filled in; the banner still shows the word for the
    // kill.
    if (left == players.end() || right == players.end()) return;
    banner["zuobianmingzi"].setText(left->second.name);
    banner["youbianmingzi"].setText(right->second.name);
    banner["zuotouxiangtu"].setPicture(getHeroHeadByInfo(left->second), /*stretch=*/false);
    // The cross goes on the right head, that of the one who fell.
    const Widget cross = banner["youtouxiangtu"]
                             .setPicture(getHeroHeadByInfo(right->second), /*stretch=*/false)
                             .playUiEffect("touxiang_hongcha");
    // Otherwise the cross would vanish when its animation ends, before the banner does.
    if (auto* const stays = cross.as<SimpleAnimat>()) stays->setLifeEndWithPlayEnd(false);
}
