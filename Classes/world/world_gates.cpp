/*
 * Draws the gates of a map and acts when the hero steps on one. Messages of the server add,
 * replace or remove the dungeon gates, which are kept in the store, and create the gate to the
 * next floor. The check methods compare the hero's position with the gates and remember whether he
 * stood on one, so that most reactions come once on entering and not on every call. Depending on
 * the gate he is warned, asked, shown a panel or sent on; requests for the map behind a gate go
 * through askForMapBehind.
 */
#include "Classes/world/world_gates.h"

#include <algorithm>

#include "Classes/map/game_map.h"
#include "Classes/map/teleport.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/settings/colours.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/store/map_kinds.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/asked_about.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/kit/question.h"
#include "Classes/ui/kit/widget.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "Classes/units/figures/frame_effect_node.h"
#include "Classes/units/hero/errands.h"
#include "Classes/units/hero/user.h"
#include "Classes/units/unit_tags.h"
#include "Classes/world/game_world.h"
#include "Classes/world/tower_flags.h"
#include "Classes/world/world_hooks.h"
#include "Classes/world/world_messages.h"
#include "Classes/world/world_texts.h"
#include "Classes/world/world_tools.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "engine/base/clock.h"
#include "engine/nodes/label.h"
#include "kxtek/base/string_format.h"
#include "kxtek/base/strings.h"
#include "kxtek/net/net_data_package.h"
#include "kxtek/scene/map_sprite.h"

namespace {

constexpr TextId kGateOpensIn{5, 130};
constexpr TextId kLeaveWithPrize{5, 131};
constexpr TextId kLeaveSpoilsBehind{5, 213};
constexpr TextId kLeaveDungeon{5, 218};
constexpr TextId kJumpGateX{35, 10};
constexpr TextId kJumpGateY{35, 11};

constexpr int kGatePictureTag = 123;
constexpr int kGateNameTag = 223;
constexpr float kGateSignHeight = 200;

/// The box of a dungeon gate, which isn't centred on it. Edges count.
bool isInGateBox(const engine::Node& gate, const KXPoint& hero) {
    // With the gate at 1000, 1000 the hero is inside from 904 to 1064 across and from 904 to 1032
    // down.
    const KXPoint apart = hero - gate.getPosition();
    return apart.x >= -96 && apart.x <= 64 && apart.y >= -96 && apart.y <= 32;
}

bool isOnExit(const engine::Node& gate, const KXPoint& hero) {
    const KXPoint apart = hero - gate.getPosition();
    return std::abs(apart.x) <= 2 * kTileSize && std::abs(apart.y) <= kTileSize;
}

// The first match in the list's order wins. The result is to be compared with the end of the same
// list.
auto gateUnder(const std::vector<engine::Ref<engine::Node>>& exits, const User& hero) {
    return std::ranges::find_if(exits, [&](const auto& exit) { return isOnExit(*exit, hero.getPosition()); });
}

// Colour 1 is yellow and 0 red. Higher values give a node without a picture, so callers always
// have something to add.
FrameEffectNode* gateGlow(u8 colour) {
    if (colour > 1) return FrameEffectNode::spriteWithNULL(nullptr);
    FrameEffectNode* const glow = worldTools::uiEffect(colour == 1 ? "chuansongmen_yellow" : "chuansongmen_red");
    if (EMapSprite* const sprite = glow->getSprite()) sprite->setChangeToNext(1);
    return glow;
}

void hangOnGate(engine::Node& gate, engine::Node* sign, float height, int tag) {
    if (!sign) return;
    sign->setAnchorPoint({0.5f, 0.5f});
    sign->setScaleY(-1);
    sign->setPosition({0, -height});
    gate.addChild(sign, 1, tag);
}

void placeGate(GameMap& map, engine::Node& gate, int tileX, int tileY) {
    const KXPoint place = tileCentre(tileX, tileY);
    gate.setAnchorPoint({0.5f, 0.5f});
    map.addSprite(&gate, static_cast<int>(place.y), 0);
    map.setSpiritPosition(&gate, place);
}

// Takes the gate's place in pixels but sends its tile, with the direction in which the hero looks.
void askForMapBehind(const KXPoint& gate, const User& hero) {
    worldTools::waitForWay([&] {
        KXSenderHandler::changeMap(tileOfPixel(gate.x), tileOfPixel(gate.y), static_cast<s8>(hero.getDirection()));
    });
}

// Tile and dungeon id must all match, so two gates on one tile with different ids are kept apart.
// A gate that isn't listed is no error. The node leaves the map before the list drops its
// reference.
void removeGate(u16 tileX, u16 tileY, u32 dungeonId) {
    auto& gates = store().teleports;
    const auto found = std::find_if(gates.begin(), gates.end(), [&](const engine::Ref<Teleport>& gate) {
        return gate->tileX == tileX && gate->tileY == tileY && gate->dungeonId == dungeonId;
    });
    if (found == gates.end()) return;
    (*found)->removeFromParent();
    gates.erase(found);
}

void onGateChange(GameWorld& world, NetDataPackage& package) {
    // A first byte of 0 removes the gate that the next three values name; any other is followed by
    // a whole gate.
    if (package.popAnByte() == 0) {
        const u16 tileX = package.popU16();
        const u16 tileY = package.popU16();
        const u32 dungeonId = package.popU32();
        if (!package.failed()) removeGate(tileX, tileY, dungeonId);
        return;
    }
    Teleport* const gate = Teleport::node();
    gate->readPacket(&package);
    // Checked before the list is touched, so a package that is too short leaves the old gate
    // standing.
    if (package.failed()) return;
    // A gate told of again replaces the earlier one; without this both would stand on the tile.
    removeGate(gate->tileX, gate->tileY, gate->dungeonId);
    store().teleports.emplace_back(gate);
    world.updateTeleport(gate);
}

const WorldMessages kGateMessages{{0x901B, onGateChange}};

}  // namespace

void GameWorld::updateTeleport(Teleport* gate) {
    const auto picture = [](const char* format, u32 id) {
        return UIResourcesManage::spriteWithFile(kxStringFormat(format, id));
    };
    // Emptying the gate first lets this run again for one that is already drawn, as initTeleport
    // may do with gates from the store.
    gate->removeAllChildren();
    gate->addChild(gateGlow(gate->colour));
    engine::Sprite* const emblem = picture("pelkui/res/picture/mijing/{0%d}.png", gate->pictureId);
    hangOnGate(*gate, emblem, kGateSignHeight, kGatePictureTag);
    if (!gate->hasCountdown) {
        // The name goes beyond the edge of the emblem: one 80 high gives 40 + 5, so the name is at
        // 245. Without an emblem it is at 205. A gate with a countdown has no name picture.
        const float beyondEmblem = (emblem ? emblem->getContentSize().height / 2 : 0) + 5;
        hangOnGate(*gate, picture("pelkui/res/picture/mijing/mj_{0%d}.png", gate->namePictureId),
                   kGateSignHeight + beyondEmblem, kGateNameTag);
    }
    placeGate(*map_, *gate, static_cast<s16>(gate->tileX), static_cast<s16>(gate->tileY));
}

// Where boxes overlap, the gate that comes first in the store is the answer.
Teleport* GameWorld::checkUndercityTeleport() const {
    for (const auto& gate : store().teleports)
        if (isInGateBox(*gate, user_->getPosition())) return gate.get();
    return nullptr;
}

void GameWorld::createDungeonNextTeleport(NetDataPackage* package) {
    package->popU32();
    const u16 tileX = package->popU16();
    const u16 tileY = package->popU16();
    const u32 seconds = package->popU32();
    const u8 kind = package->popAnByte();
    // All fields are read, in the order of the package, before anything is changed; a failed read
    // leaves the present gate and its time alone.
    if (package->failed()) return;
    WorldGates& gates = part<WorldGates>();
    gates.m_dNextTeleportLeftTime = seconds;
    gates.m_cNextTeleportType = kind;
    // This must be in seconds of the steady clock, because WorldCountdowns subtracts it from that
    // clock.
    gates.m_lNextTeleportTick = engine::clock::steadyMilliseconds() / 1000;
    gates.addNextTeleport(tileX, tileY);
}

void GameWorld::askToChangeMap(engine::Node* waiting) {
    if (waiting) waiting->removeFromParent();
    JumpToNextFlags::clearJump();
    hudWheel::setMoveStop(/*cancelAutoRun=*/false);
    // The table gives a tile, but askForMapBehind expects pixels and turns them back into a tile.
    askForMapBehind(tileCentre(stringToLong(kJumpGateX.str()), stringToLong(kJumpGateY.str())), *user_);
}

WorldGates::WorldGates(GameWorld& world) : world_(world) {}
WorldGates::~WorldGates() = default;

// The store keeps the gates apart from the world, so a world can draw those that were told of
// before.
void WorldGates::initTeleport() {
    for (const auto& gate : store().teleports) world_.updateTeleport(gate.get());
}

void WorldGates::addNextTeleport(int tileX, int tileY) {
    FrameEffectNode* const gate = gateGlow(1);
    if (m_pNextTeleportLabel) m_pNextTeleportLabel->removeFromParent();
    // The label is also the only handle on the gate: checkNextTeleport takes its parent for the
    // gate. It starts empty, and WorldCountdowns writes the time into it.
    m_pNextTeleportLabel = engine::Label::create("", {.font = "Helvetica-Bold",
                                                      .size = 18,
                                                      .box = {},
                                                      .color = opaqueArgb(kGoldYellow),
                                                      .outline = 8,
                                                      .outlineColor = 0xFF000000});
    hangOnGate(*gate, m_pNextTeleportLabel.get(), kGateSignHeight, kGatePictureTag);
    placeGate(*world_.getGameMap(), *gate, tileX, tileY);
}

void WorldGates::checkExits() {
    checkNextTeleport();
    // The next floor's gate is checked in any case; the other exits do nothing until this is set,
    // as revealLeaveGate does.
    if (!store().guideArrowEnabled) return;
    checkLeaveTeleport();
    checkJumpGates();
}

void WorldGates::checkNextTeleport() {
    const engine::Node* const gate = m_pNextTeleportLabel ? m_pNextTeleportLabel->getParent() : nullptr;
    if (!gate) return;
    const bool inside = isInGateBox(*gate, world_.getUser()->getPosition());
    // Remembered before the time is looked at, so the warning comes once for each entry, and only
    // while the countdown still runs.
    const bool wasInside = std::exchange(m_bInNextTeleport, inside);
    if (wasInside || !inside || m_dNextTeleportLeftTime <= 0) return;
    const std::string line = kxStringFormat(R"(<f size=24 color="fff5dc07"><a>{0%s}</a></f>)", kGateOpensIn.str());
    warn(markup(line, clockText(static_cast<s64>(m_dNextTeleportLeftTime))));
}

void WorldGates::checkLeaveTeleport() {
    if (m_vLeaveTeleports.empty()) return;
    const auto gate = gateUnder(m_vLeaveTeleports, *world_.getUser());
    const bool on = gate != m_vLeaveTeleports.end();
    const bool wasOn = std::exchange(m_bOnLeaveTeleport, on);
    if (on && !wasOn) enterLeaveGate((*gate)->getPosition());
}

void WorldGates::enterLeaveGate(const KXPoint& gate) {
    User& hero = *world_.getUser();
    hudWheel::stopTouchWheelControl(/*cancelAutoRun=*/false);
    // This question comes before all else: even one who follows a leader is asked here, and the
    // rest of the method is skipped.
    if (hero.getChildByTag(unit_tag::kSpecialQuality)) return askToLeave(gate, kLeaveWithPrize);
    // A follower isn't asked; he goes through at once.
    if (store().getIsFollowLeader()) {
        askForMapBehind(gate, hero);
    } else {
        askToLeave(gate, world_.haveItems() ? kLeaveSpoilsBehind : kLeaveDungeon);
        showLeaveHint(false);
    }
    hudWheel::setMoveStop(/*cancelAutoRun=*/false);
    hero.cancelAutoRun();
}

void WorldGates::askToLeave(const KXPoint& gate, const TextId& question) {
    YQPopComponent* const dialog = askPlayer(
        {.text = question, .named = {"leaveDungeon", "cancle"}, .priority = 2, .event = DialogEvent::LeaveDungeon});
    if (!dialog) return;
    dialog->setTouchUnable();
    // The exit's position goes with the dialog, so the answer can be applied to the exit that was
    // asked about.
    hangOn(dialog, AskedExit{gate});
}

void WorldGates::checkJumpGates() {
    // Works with one or two gates in the tower; with more it does nothing.
    if (store().mapSubKind != map_sub_kind::kTower || m_vJumpTeleports.empty() || m_vJumpTeleports.size() > 2) return;
    const User& hero = *world_.getUser();
    const auto gate = gateUnder(m_vJumpTeleports, hero);
    const bool on = gate != m_vJumpTeleports.end();
    // The flag is shared with checkLeaveTeleport, which doesn't touch it while there are no leave
    // gates.
    const bool wasOn = std::exchange(m_bOnLeaveTeleport, on);
    if (!on) return;
    // Once the jump is over and nothing has led on, he may leave on foot.
    const bool jumps = JumpToNextFlags::jumpToHigh && !JumpToNextFlags::jumpFinish;
    // This runs on every call while he stands there, not just on entering. isExist keeps the panel
    // from opening twice, and if it couldn't open the next call tries again.
    if (store().mapInstance == map_instance::kGuardedRealm && jumps) {
        if (!JumpToNextFlags::isExist) JumpToNextFlags::isExist = openPanel("JumpUI") != nullptr;
        return;
    }
    // One who was on the gate when the jump ended must step off and on again before he is sent on.
    if (wasOn) return;
    hudWheel::setMoveStop(/*cancelAutoRun=*/false);
    // The position goes out first, so the server is told that he stands at the gate before it gets
    // the request.
    KXSenderHandler::userMove(store().mapId, static_cast<u16>(hero.getPositionX()),
                              static_cast<u16>(hero.getPositionY()), static_cast<u8>(hero.getDirection()), 0, 0, 0);
    askForMapBehind((*gate)->getPosition(), hero);
}

void WorldGates::checkDungeonGates() {
    Teleport* const gate = world_.checkUndercityTeleport();
    const bool on = gate != nullptr;
    // Only a change between no gate and some gate counts; going straight from one box into another
    // does nothing.
    if (on == onDungeonGate_) return;
    onDungeonGate_ = on;
    if (!gate) {
        worldHooks::closeBathHouseEntry();
        worldHooks::closeUnderCityChoice();
    } else if (gate->dungeonId == Teleport::kHotSpring) {
        openPanel("BathHouseEnterUI");
    } else if (world_.getUser()->isAutoRunning()) {
        errands::openGate(world_);
    } else {
        worldHooks::openUnderCityChoice(gate);
    }
}

void WorldGates::revealLeaveGate() {
    const auto hasHint = [](const auto& gate) { return gate->getChildByTag(kHintTag) != nullptr; };
    // Happens once for each WorldGates: some leave gate must have a hint, and no items may be left
    // in the world.
    if (leaveGateShown_ || std::ranges::none_of(m_vLeaveTeleports, hasHint) || world_.haveItems()) return;
    leaveGateShown_ = true;
    showLeaveGates();
    showLeaveHint(true);
    // From here on checkExits looks at the leave gates; before this, standing on one has no
    // effect.
    store().guideArrowEnabled = true;
}

void WorldGates::showLeaveGates() {
    for (const auto& gate : m_vLeaveTeleports) gate->setVisible(true);
}

void WorldGates::showLeaveHint(bool show) {
    for (const auto& gate : m_vLeaveTeleports)
        if (engine::Node* const hint = gate->getChildByTag(kHintTag)) hint->setVisible(show);
}

// Needs only the position, so the gate's node may be gone by the time the answer comes.
void WorldGates::leaveDungeon(const KXPoint& gate) {
    askForMapBehind(gate, *world_.getUser());
    hudWheel::setMoveStop(/*cancelAutoRun=*/false);
}
