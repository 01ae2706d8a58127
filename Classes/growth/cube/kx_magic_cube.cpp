/*
 * Runs the cube's panel: taps and holds become requests, and the replies are read into one record,
 * cubeData_, from which the view is redrawn. The first whole info reply reveals the panel and
 * starts the frame updates, while later ones only refresh it. The same record is consulted before
 * a devouring or a visit to the shop is requested, so that neither is sent without enough material
 * or after the shop has closed. The realms and the shop open above the panel once their own
 * replies have been read.
 */
#include "Classes/growth/cube/kx_magic_cube.h"

#include "Classes/growth/cube/kx_magic_cube_mijin.h"
#include "Classes/growth/cube/kx_magic_cube_shop.h"
#include "Classes/items/item_slots.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/world/functions.h"

namespace {

const PanelLayout kCubeLayout{"pelk-mofang/pelk-zhuye1.gui.xml",
                              {"backBtn", "tunshi", "mfmj", "mfsh", "jxicon", "jyt", "mofang0", "zhandouli"}};
const PanelOpener kCubeOpener{"KXMagicCube", [](const OpenerArgs&) { return KXMagicCube::node(); }};

enum CubeCode : u16 {
    kCubeInfo = 0x7B01,
    kDevoured = 0x7B03,
    kCubeRealms = 0x7B05,
    kAllDevoured = 0x7B0F,
};
enum DevourKind : u8 { kPlainDevour, kDearDevour };

constexpr TextId kLacksCubeMaterial{26, 14};
constexpr TextId kCubeShopIsClosed{26, 15};
constexpr float kSecondsBetweenGains = 0.7f;

}  // namespace

KXMagicCube* KXMagicCube::node() {
    KXMagicCube* const open = getInstance();
    if (!open) return initPanel(new KXMagicCube);
    open->view_->acceptPower();
    return open;
}

std::string KXMagicCube::timeToString(s64 seconds, bool withHours) {
    return withHours ? fullClockText(seconds) : clockText(seconds);
}

bool KXMagicCube::init() {
    if (!openFunction(kCubeLayout, kMagicCubeFunction)) return false;
    // The reply handlers use the view without a check, so it has to exist before the first data is
    // asked for.
    view_.emplace(ui);
    if (auto* const button = ui["tunshi"].as<UIBaseComponent>()) devourButton_.emplace(*button, [this] { doTunShi(); });
    const auto devourOnce = [this] {
        // The release that ends a hold may still count as a tap; without this check it would
        // devour once more than the hold did.
        if (!devourButton_->hasRepeated()) doTunShi();
    };
    onTap({{"tunshi", devourOnce},
           {"yjtunshi", [this] { devour(kAllDevoured, KXSenderHandler::magicOneKeySwallow); }},
           {"gjts", &KXMagicCube::devourDearly},
           {"mfmj", [this] { request(kCubeRealms, KXSenderHandler::getMagicMijing); }},
           {"mfsh", &KXMagicCube::askForShop},
           {"huidi", &KXMagicCube::askForShop},
           {"jxicon", [this] { showItemDetail(cubeData_.itemId, Reward::kByTemplate); }}});
    onReply({{kCubeInfo, &KXMagicCube::onInfo},
             {kDevoured, &KXMagicCube::onDevoured},
             {kAllDevoured, &KXMagicCube::onAllDevoured},
             {kCubeRealms, &KXMagicCube::onRealms},
             {KXMagicCubeShop::kGoods, &KXMagicCube::onShop}});
    awaitFirstData(kCubeInfo, KXSenderHandler::getMagicCubeInfo);
    return true;
}

void KXMagicCube::update(float) { view_->step(cubeData_); }

void KXMagicCube::setMijingCount(std::size_t count) {
    cubeData_.mijingCount = static_cast<u8>(count);
    view_->JudgeisVisibleMiJinCount(cubeData_.mijingCount);
}

// ---- Requests ----

bool KXMagicCube::devour(u16 reply, const std::function<void()>& send) {
    const auto letGo = [this] {
        if (devourButton_) devourButton_->stop();
    };
    if (cubeData_.canDevour()) return request(reply, send, letGo);
    // Stops the repeating before the warning, or a button that is still held would bring the same
    // warning again every half second.
    letGo();
    warn(kLacksCubeMaterial);
    return false;
}

void KXMagicCube::doTunShi() {
    devour(kDevoured, [] { KXSenderHandler::magicSwallow(kPlainDevour); });
}

void KXMagicCube::devourDearly() {
    // The stars fly only if something was sent; with too little material devour() has already
    // warned.
    if (devour(kDevoured, [] { KXSenderHandler::magicSwallow(kDearDevour); })) view_->doTunshiAction();
}

void KXMagicCube::askForShop() {
    // Judged by the countdown of the last reply, so a shop that has run out since then is refused
    // without asking the server.
    if (cubeData_.shopTimeLeft.secondsLeft() == 0) return warn(kCubeShopIsClosed);
    request(KXMagicCubeShop::kGoods, KXSenderHandler::getMagicCubeShop);
}

// ---- Replies ----

/// The cube's own shop sells material, too. Only the server knows what else counts as such.
void KXMagicCube::onBagChanged() {
    const int count = countInBag(cubeData_.itemId);
    // The new count is stored whether it has grown or not, so the next change is measured from it:
    // 5 to 8 asks the server, 8 to 6 doesn't, and 6 to 7 does again.
    if (count > std::exchange(materialInBag_, count) && ui.isShown()) KXSenderHandler::getMagicCubeInfo();
}

void KXMagicCube::onInfo(NetDataPackage* package) {
    if (!readWhole(package, cubeData_)) {
        // Without a first record there is nothing to show, so the panel closes; one that is
        // already shown keeps its old data.
        if (!ui.isShown()) setClosed();
        return;
    }
    view_->resetData(cubeData_);
    if (ui.isShown()) return;
    // Only now is the material's id known, as it comes with this reply. The count is what
    // onBagChanged() compares with.
    materialInBag_ = countInBag(cubeData_.itemId);
    scheduleUpdate();
    reveal();
}

void KXMagicCube::onDevoured(NetDataPackage* package) {
    DevourGain gain;
    std::array<bool, 4> flags{};
    // All four flags are taken from the packet although only the second is used, since the cube's
    // record follows them.
    readFields(package, gain.multiplier, gain.exp, flags);
    if (!readWhole(package, cubeData_)) return;
    if (gain.exp != 0) view_->floatGain(gain, 0, /*counted=*/false);
    view_->doTunshiAction();
    if (const bool shopHasOpened = flags[1]; shopHasOpened) view_->dobuttonEffect();
    view_->resetData(cubeData_);
}

void KXMagicCube::onAllDevoured(NetDataPackage* package) {
    std::array<u8, 2> unused{};
    std::vector<DevourGain> gains;
    // These two bytes lie before the list and have to be taken out to reach it.
    readField(package, unused);
    readList<u16>(package, gains, [package](DevourGain& gain) {
        readFields(package, gain.multiplier, gain.luckyCount);
        // Read by hand because this reply carries the experience in 16 bits, while the field has
        // 32.
        gain.exp = package->popU16();
    });
    if (!readWhole(package, cubeData_)) return;
    // Each line gets the old delay while the next one is stored: three gains rise after 0, 0.7 and
    // 1.4 seconds.
    for (float delay = 0; const DevourGain& gain : gains)
        view_->floatGain(gain, std::exchange(delay, delay + kSecondsBetweenGains), /*counted=*/true);
    if (!gains.empty()) view_->doTunshiAction();
    view_->resetData(cubeData_);
}

void KXMagicCube::onRealms(NetDataPackage* package) {
    MagicCubeMijingUIData realms;
    if (!readWhole(package, realms)) return;
    // Has to stay before the next line, which moves the list away.
    setMijingCount(realms.mijingList.size());
    showAbove(KXMagicCubeMijin::node(std::move(realms)));
}

void KXMagicCube::onShop(NetDataPackage* package) {
    if (KXMagicCubeShop::getInstance()) return;  // it has asked for new goods
    MagicCubeShopData shop;
    if (readWhole(package, shop)) showAbove(KXMagicCubeShop::node(std::move(shop)));
}
