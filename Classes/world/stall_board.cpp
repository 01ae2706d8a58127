/*
 * Hangs a board with a stall's name on a player and turns a press on it into a request to the
 * server. The button is a child of its owner and the label a child of the button, so a press finds
 * the owner as the button's parent, and the name is found through two look-ups by tag. A press
 * goes through open, which gathers the stalls within reach: with several it opens the list,
 * otherwise it goes on to askForStall. A flag that askForStall clears and refreshStall sets tells
 * takeRefresh which kind of request came last.
 */
#include "Classes/world/stall_board.h"

#include <cmath>

#include "Classes/net/kx_sender_handler.h"
#include "Classes/settings/colours.h"
#include "Classes/store/lasting.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/requests.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_tools.h"
#include "VarskMobileCom/Ui/base_ui/image_button.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "engine/nodes/label.h"

namespace stallBoard {
namespace {

constexpr int kTag = 1234;  // of the board, and of the label on it
constexpr float kAboveFeet = 255;

struct Look {
    const char* picture;
    int rgb;
};
constexpr Look kPlain{"pelkui/res/picture/mainui1/pu.png", kParchment};
constexpr Look kGolden{"pelkui/res/picture/mainui1/plus.png", 0xFFC127};

PerMap<bool> isRefreshing = false;

// Null when the player has no board, which is how open passes over those without a stall and
// rename does nothing for them.
engine::Label* labelOf(const Player& owner) {
    const engine::Node* const board = owner.getChildByTag(kTag);
    return board ? dynamic_cast<engine::Label*>(board->getChildByTag(kTag)) : nullptr;
}

void askForGoods(u32 ownerId) {
    // Stored before the request goes out, since the answer can't tell whose goods it brings.
    store().stallTargetId = ownerId;
    KXSenderHandler::AskOpenShop(ownerId);
}

}  // namespace

void show(GameWorld& world, Player& owner, const std::string& name, int style) {
    // The look-ups by tag need a single board on each owner, so the old one goes first. It is gone
    // even when the new button can't be made.
    remove(owner);
    const Look& look = style == 1 ? kGolden : kPlain;
    const auto picture = [&look] { return UIResourcesManage::spriteWithFile(look.picture); };
    ImageButton* const board = ImageButton::buttonWithCCNode(picture(), picture());
    if (!board) return;
    const engine::Size size = board->getContentSize();
    board->setIsMultShow(false);
    board->setPosition({-size.width / 2, -kAboveFeet});
    board->setAction("openStall", &world);

    engine::Label* const label = engine::Label::create(name, "Helvetica-Bold", 20);
    label->setColor(KXUtilExt::getInstance()->getColor3B(look.rgb));
    label->setScaleY(-1);
    label->setPosition({size.width / 2, size.height / 2});
    board->addChild(label, 0, kTag);
    owner.addChild(board, 0, kTag);
    owner.setShowLegionName(false);
}

void rename(Player& owner, const std::string& name) {
    if (engine::Label* const label = labelOf(owner)) label->setString(name);
}

void remove(Player& owner) {
    if (engine::Node* const board = owner.getChildByTag(kTag)) board->removeFromParent();
}

void open(GameWorld& world, const engine::Node& board) {
    const auto* const owner = dynamic_cast<const Player*>(board.getParent());
    if (!owner) return;
    std::vector<OpenShopData>& stalls = world.part<StallsInReach>().stalls;
    stalls.clear();
    for (const auto& unit : world.getAllSprite()) {
        const auto* const player = dynamic_cast<const Player*>(unit.get());
        const engine::Label* const label = player && player != world.getUser() ? labelOf(*player) : nullptr;
        const KXPoint apart = unit->getPosition() - owner->getPosition();
        // The pressed board's size is the measure for both: if it is 100 wide, an owner 60 away
        // counts and one 100 away doesn't. The pressed owner is 0 away from himself, so he is
        // listed too, unless he is the hero.
        if (label && std::abs(apart.x) < board.getContentSize().width &&
            std::abs(apart.y) < board.getContentSize().height)
            stalls.push_back({player->getRoleId(), label->getString()});
    }
    // The hero is left out above, so a press on his board with one other stall in reach still
    // opens his own.
    if (stalls.size() > 1) {
        openPanel("Shop_List", {stalls.size()});
        return;
    }
    askForStall(owner->getRoleId());
}

void askForStall(u32 ownerId) {
    // An ordinary request withdraws an earlier refresh, or its answer would be taken for that of
    // the refresh.
    isRefreshing = false;
    if (ownerId == ownRoleId()) return KXSenderHandler::OpenSkillAgain();
    sendAndWait(kOthersStall, [ownerId] { askForGoods(ownerId); });
}

void refreshStall(u32 ownerId) {
    isRefreshing = true;
    if (ownerId == ownRoleId()) return KXSenderHandler::OpenSkillAgain();
    askForGoods(ownerId);
}

bool takeRefresh() { return isRefreshing.take(); }

}  // namespace stallBoard

void GameWorld::AddShopName(const std::string& stallName, int kind) {
    stallBoard::show(*this, *user_, stallName, kind);
}

void GameWorld::ChangeShopName(const std::string& stallName) { stallBoard::rename(*user_, stallName); }

void GameWorld::RemoveShopName() { stallBoard::remove(*user_); }
