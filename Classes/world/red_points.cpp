/*
 * Keeps a count for each function in the player store, along with the nodes that show it, and
 * switches their red pictures on or off. Packets, clicks and linked functions all meet in
 * updateFuncRedWithDetail, which writes the record, refreshes the nodes and passes the change on.
 * A count may raise a linked function; a 0 may clear the parent, and from there climb further.
 * Nodes are kept as plain pointers, so they must be erased before they die, which RedPointHost
 * does for them.
 */
#include "Classes/world/red_points.h"

#include <algorithm>
#include <vector>

#include "Classes/app/main_controller.h"
#include "Classes/device/game_sound_system.h"
#include "Classes/hud/main_ui.h"
#include "Classes/store/running.h"
#include "Classes/store/user_data.h"
#include "Classes/world/functions.h"
#include "Classes/world/world_messages.h"
#include "Classes/world/world_tools.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "engine/nodes/sprite.h"
#include "kxtek/net/net_data_package.h"

namespace {

// A parent can be a child elsewhere, so clearing climbs: when 201 and 202 are both at 0, 20 is
// cleared, and then perhaps 1. The table serves for clearing only; a count above 0 isn't passed up
// through it.
struct RedPointFamily {
    int parent;
    std::vector<int> children;
};
// Each child stands in one family, and the search stops at the first that has it. A loop among the
// families would make clearing recurse without end.
const RedPointFamily kRedPointFamilies[] = {
    {450, {459, 456, 400, 401, 41, 452}},         // welfare
    {310, {311, 313, 314, 312, 316, 317}},        // activities
    {1, {19, 16, 13, 5, 12, 3, 11, 20, 601, 2}},  // the function menu
    {309, {310, 450}},                            // the tool bar
    {20, {201, 202}},                             // achievements and titles
    {13, {132, 133}},                             // equipment growth
    {2041, {204}},                                // the guild's welfare
    {2031, {203}},                                // its members
    {2, {2031, 2041}},                            // the guild
};

/// A count of the first gives the second one too.
constexpr std::pair<int, int> kRaisedRedPoints[] = {{16, 9997}, {601, 6}, {203, 2031}, {204, 2041}};

constexpr int kNewMailSound = 202;

/// The parts of the equipment that can be strengthened or inlaid: looking at them changes nothing.
bool isLastingRedPoint(int funcId) { return (funcId >= 1321 && funcId <= 1326) || (funcId >= 1331 && funcId <= 1336); }

// Looks without creating anything. Null means either that there is no player data yet or that the
// function has no record.
FuncRed* findRedPoint(int funcId) {
    if (!MainController::userData) return nullptr;
    auto& records = store().funcRedMap;
    const auto found = records.find(funcId);
    return found == records.end() ? nullptr : &found->second;
}

// Makes the record on first use, so a node can register before a count has arrived, and a count
// can arrive before any node.
FuncRed& redPointOf(int funcId) {
    FuncRed& record = store().funcRedMap[funcId];
    record.id = funcId;
    return record;
}

/// Of the point's lower left corner, y down.
engine::Point redPointPlace(int funcId, const engine::Node& host, const engine::Size& point) {
    // The order of the tests matters: 315 also lies in the range 311 to 317 and must be caught
    // before it. For a host 100 wide and a point of 20 by 20, function 315 gives {65, 32}, while
    // 312 gives {65, 50}.
    const float right = host.getContentSize().width;
    const auto [width, height] = point;
    const bool onQuickSlot = host.getTag() == 1002 || host.getTag() == 1003;
    if (funcId == 100) return {right - width, 1.5f * height};
    if (funcId == kChatFunction) return {right - 1.2f * width, height};
    if (funcId == 315 || funcId == 9999) return {right - width - 15, height + 12};
    if (funcId >= 311 && funcId <= 317) return {right - width - 15, height + 30};
    if (funcId <= 20) return {right - 1.5f * width, funcId == kMailFunction || onQuickSlot ? height : 1.5f * height};
    return {right - width, height};
}

void showMailButton(bool show) {
    MainUI* const hud = MainUI::getInstance();
    // Leaves before the sound too, so new mail is silent in a dungeon or while the HUD has no mail
    // button.
    if (worldTools::isDungeonMap() || !hud || !hud->getMailBtn()) return;
    hud->setFunctionBtnVisible(hud->getMailBtn(), show);
    if (show) GameSoundSystem::getInstance()->playUIEffect(kNewMailSound);
}

const WorldMessages kRedPointMessages{
    {0x34C7, +[](GameWorld&, NetDataPackage& package) { RedPoints::updateFuncRedFromPacket(&package); }},
};

}  // namespace

void RedPoints::updateFuncRedFromPacket(NetDataPackage* package) {
    const auto funcId = static_cast<int>(package->popU32());
    const u16 count = package->popU16();
    package->popAnByte();
    // All fields are read before anything is stored, so a cut-off packet leaves the old count.
    if (!package->failed()) updateFuncRedWithDetail(funcId, count);
}

void RedPoints::updateFuncRedWithDetail(int funcId, int count) {
    FuncRed& record = redPointOf(funcId);
    record.count = static_cast<u16>(count);
    updateRedPoint(funcId);
    if (funcId == kMailFunction) showMailButton(count != 0);

    if (count != 0) {
        // The raised function goes through this same method and gets its own record and refresh.
        // 203 sets 2031 to 1; as 2031 raises nothing itself, it ends there. New pairs must not
        // form a circle.
        for (const auto& [raiser, raised] : kRaisedRedPoints)
            if (raiser == funcId) updateFuncRedWithDetail(raised, 1);
        return;
    }
    for (const RedPointFamily& family : kRedPointFamilies)
        if (std::count(family.children.begin(), family.children.end(), funcId))
            return checkEntryFuncRedWithList(family.parent, family.children);
}

void RedPoints::checkEntryFuncRedWithList(int parentId, std::span<const int> childIds) {
    const auto counts = [](int id) { return findRedPoint(id) && findRedPoint(id)->count != 0; };
    // A child without a record counts as 0. The parent is cleared through funcRedClicked, so a
    // parent without a record stays without one.
    if (std::none_of(childIds.begin(), childIds.end(), counts)) funcRedClicked(parentId);
}

void RedPoints::funcRedClicked(int funcId) {
    // The lookup keeps a click from creating a record for a function that never had one.
    if (!isLastingRedPoint(funcId) && findRedPoint(funcId)) updateFuncRedWithDetail(funcId, 0);
}

void RedPoints::addFuncRedPoint(int funcId, engine::Node* host) {
    if (!host) return;
    FuncRed& record = redPointOf(funcId);
    // A host added twice is listed twice, and eraseFuncRedPoint takes out one entry per call.
    record.nodes.push_back(host);
    createRedPoint(funcId, host, record.count);
}

void RedPoints::eraseFuncRedPoint(int funcId, engine::Node* host) {
    FuncRed* const record = findRedPoint(funcId);
    if (!record) return;
    const auto place = std::find(record->nodes.begin(), record->nodes.end(), host);
    if (place != record->nodes.end()) record->nodes.erase(place);
}

void RedPoints::updateRedPoint(int funcId) {
    if (const FuncRed* const record = findRedPoint(funcId))
        for (engine::Node* const host : record->nodes) updateRedPointExt(host, record->count);
}

void RedPoints::updateRedPointExt(engine::Node* host, int count) {
    // Never makes a point: a host that has none stays as it is.
    if (engine::Node* const point = host ? host->getChildByTag(kRedPointTag) : nullptr) point->setVisible(count > 0);
}

engine::Node* RedPoints::createRedPoint(int funcId, engine::Node* host, int count) {
    // A host has one point, found by its tag. If a second function uses the same host, it gets
    // that same point, and the last call decides place and visibility.
    engine::Node* point = host ? host->getChildByTag(kRedPointTag) : nullptr;
    if (!point) {
        point = UIResourcesManage::spriteWithFile("pelkui/res/picture/mainui1/red.png");
        if (!point) return nullptr;
        // Flipped and anchored at its corner, the picture extends from its position toward smaller
        // y. That makes the position the lower left corner, which is what redPointPlace returns.
        point->setScaleY(-1);
        point->setAnchorPoint({0, 0});
        if (host) host->addChild(point, 1, kRedPointTag);
    }
    if (host) point->setPosition(redPointPlace(funcId, *host, point->getContentSize()));
    point->setVisible(count > 0);
    return point;
}

RedPointHost::RedPointHost(int funcId, engine::Node* host) : funcId_(funcId), host_(host) {
    RedPoints::addFuncRedPoint(funcId, host);
}

// The registration moves along without being renewed. The source is left with a null host, so its
// destructor erases nothing.
RedPointHost::RedPointHost(RedPointHost&& other) noexcept
    : funcId_(other.funcId_), host_(std::exchange(other.host_, nullptr)) {}

// The argument is taken by value and leaves with the old registration, which its destructor then
// erases. The new node is thus added before the old one goes; assigning the same function and host
// again leaves it registered once.
RedPointHost& RedPointHost::operator=(RedPointHost other) noexcept {
    std::swap(funcId_, other.funcId_);
    std::swap(host_, other.host_);
    return *this;
}

RedPointHost::~RedPointHost() {
    if (host_) RedPoints::eraseFuncRedPoint(funcId_, host_);
}
