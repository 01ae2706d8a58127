/*
 * Shows another player's name, power, figure and worn things, and offers to whisper, write,
 * befriend, block or invite him. Everything rests on player_, which onPlayer fills from the
 * server's answer before it draws the equipment and the figure. Only then is the role id known
 * with which the guild's name can be asked for, and that arrives in a second answer. The canvases
 * are shared out between two tabs, while the figure stays the same on both.
 */
#include "Classes/chat/panels/kx_show_player_info.h"

#include "Classes/chat/room/chat_room.h"
#include "Classes/items/detail/item_detail.h"
#include "Classes/items/item_slots.h"
#include "Classes/items/item_texts.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/social/social_codes.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/units/figures/figure_stage.h"
#include "Classes/units/figures/player_show_sprite.h"
#include "Classes/units/figures/role_show.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "kxtek/net/net_data_package.h"

namespace {

const PanelLayout kPlayerCardLayout{"pelk_jiaose/ui_chakan1.gui.xml",
                                    {"avatar", "mingcheng", "zhandoulizi", "joblv", "itemshow1", "uitabview", "close"}};
const PanelOpener kPlayerCardOpener{"KXShowPlayerInfo", [](const OpenerArgs&) { return KXShowPlayerInfo::node(); }};

constexpr u16 kGuildOfPlayer = 0xD067;
enum CardListKind : u8 { kAsFriend, kAsBlocked };
constexpr u8 kCardWeaponPart = 1;

// The canvases "itemshowN".
constexpr int kLastEquipmentCanvas = 6;
constexpr int kLastCardCanvas = 10;
// Pairs the server's equipment position with the number of a canvas: position 3 goes to
// "itemshow2", position 13 to "itemshow7". The first six canvases belong to the equipment tab, the
// others to the appearance tab.
constexpr struct {
    u16 position;
    int canvas;
} kCardCanvases[] = {{1, 1}, {3, 2}, {4, 3}, {8, 4}, {5, 5}, {7, 6}, {13, 7}, {15, 8}, {16, 9}, {17, 10}};

int cardCanvasOf(u16 position) {
    for (const auto& known : kCardCanvases)
        if (known.position == position) return known.canvas;
    // 0 stands for a position that the card has no place for.
    return 0;
}

}  // namespace

bool KXShowPlayerInfo::init() {
    if (!openWindow(kPlayerCardLayout)) return false;
    setGivesWay(true);
    showTab(/*appearance=*/false);
    onTap({
        {"close", &KXShowPlayerInfo::closeAtOnce},
        {"siliao", &KXShowPlayerInfo::whisper},
        {"xiexin", [this] { openPanel("KXMailUI::writeTo", {player_.name}); }},
        {"haoyou", [this] { addToList(kAsFriend); }},
        {"pinbi", [this] { addToList(kAsBlocked); }},
        {"pinbi1", [this] { addToList(kAsBlocked); }},
        {"zudui", [this] { KXSenderHandler::inviteTeam(static_cast<s32>(player_.roleId)); }},
        {"uitabview", [this](Widget toggle) { showTab(toggle.isChecked()); }},
    });
    onReply({{kPlayerCard, &KXShowPlayerInfo::onPlayer}, {kGuildOfPlayer, &KXShowPlayerInfo::onGuildName}});
    return true;
}

void KXShowPlayerInfo::onPlayer(NetDataPackage* reply) {
    player_.read(reply);
    // A card that can't be read in full is closed rather than shown with half of its data.
    if (reply->failed()) return setClosed();
    KXSenderHandler::reqPlayerLegionName(static_cast<s32>(player_.roleId));
    const bool marked = player_.showMark != 0;
    // The layout has two labels for the name. Both get the text, but only the one that fits the
    // mark is visible.
    ui["mingcheng"].setText(player_.name).show(!marked);
    ui["mingcheng1"].setText(player_.name).show(marked);
    ui["nvshen"].show(marked);
    ui["zhandoulizi"].setText(kPowerLabel() + std::to_string(player_.combatPower));
    showEquipment();
    showFigure();
}

void KXShowPlayerInfo::onGuildName(NetDataPackage* reply) {
    const PlayerName guild = reply->popString();
    // A player without a guild has an empty name here, which hides the label.
    ui["joblv"].setText(guild).show(!guild.empty());
}

void KXShowPlayerInfo::showEquipment() {
    // Clearing starts at 0 because cardCanvasOf returns that number for unknown positions. Without
    // it a second answer could leave old items behind.
    for (int canvas = 0; canvas <= kLastCardCanvas; ++canvas) ui.at("itemshow", canvas).clearAll();
    for (const KXPlayerInfoResponse::Worn& worn : player_.equipment) {
        const Widget canvas = ui.at("itemshow", cardCanvasOf(worn.position));
        // Only a filled slot gets a tap, since inspect reads the item. The handler copies worn, so
        // it doesn't depend on player_.equipment, which another answer may refill.
        if (ItemShow* const slot = showItem(canvas, worn.item.get()); slot && worn.item)
            slot->setOnTap([this, worn] { inspect(worn); }, canvas.name());
    }
}

void KXShowPlayerInfo::showFigure() const {
    PlayerShowSprite* const figure = PlayerShowSprite::initPlayerSprite(player_.gender);
    // The weapon decides how the clothes are held.
    figure->setWeaponType(0);
    // The weapon can stand anywhere in the list, so a pass of its own looks for it before the
    // first changeEquip. Without a weapon the type stays 0.
    for (const auto& [position, item] : player_.equipment)
        if (item->part == kCardWeaponPart) figure->setWeaponType(item->subType);
    for (const auto& [position, item] : player_.equipment) figure->changeEquip(item->part, item->appearanceId);
    figure->changeDir(RoleShow::kFrontLeft);

    // The stage is emptied first, or the figure of an earlier answer would stay beside the new
    // one.
    const Widget stage = ui["avatar"].clear();
    RoleShow* const show = RoleShow::createRoleShowBySprite(figure, /*copy=*/false, RoleShow::Live);
    putOnStageInHalo(stage, show);
}

// Canvases 1 to 6 show when appearance is false, 7 to 10 when it is true. For canvas 7 and false
// the comparison is true == false, so it is hidden.
void KXShowPlayerInfo::showTab(bool appearance) const {
    for (int canvas = 1; canvas <= kLastCardCanvas; ++canvas)
        ui.at("itemshow", canvas).show((canvas > kLastEquipmentCanvas) == appearance);
}

void KXShowPlayerInfo::inspect(const KXPlayerInfoResponse::Worn& worn) const {
    ItemDetail* const detail = ItemDetail::otherPlayerNode(static_cast<int>(player_.roleId), worn.item->unitId, 0,
                                                           worn.item->tempId, worn.position);
    const Widget stage = ui["avatar"];
    // The right edge of the avatar's stage: a root at 100 and a stage at 50 that is 300 wide give
    // 450. It is held at 0 or above because converting a negative float to an unsigned number is
    // undefined.
    detail->setParaInt(static_cast<u32>(
        std::max(0.0f, Widget(getSurface()->getMainRoot()).position().x + stage.position().x + stage.size().width)));
    showAbove(detail);
}

void KXShowPlayerInfo::addToList(u8 listKind) const {
    KXSenderHandler::addPlayerList(static_cast<s32>(player_.roleId), listKind);
}

void KXShowPlayerInfo::whisper() {
    if (ChatRoom::current()) setClosed();  // it lies below the card
    ChatRoom::whisperTo(player_.name);
}
