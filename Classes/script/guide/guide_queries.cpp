/*
 * Answers a guide's questions about surfaces, their components, the HUD and the player's
 * belongings, and carries out a few small orders. Surface questions look up the layout by name,
 * then the component in it, and a miss at either step becomes the empty answer. Positions are
 * found by climbing the parents up to a fixed end. Questions about the player read the shared
 * store, to which a finished guide is also added.
 */
#include "Classes/script/guide/guide_queries.h"

#include <algorithm>

#include "Classes/app/game_menu.h"
#include "Classes/app/game_scene.h"
#include "Classes/hud/main_ui.h"
#include "Classes/items/character/role_bag.h"
#include "Classes/items/offers/fast_equip_ui.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/tasks/task_list_notifify.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/store/pack.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/menu_manage.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "VarskMobileCom/Ui/ui_edit/switch_button.h"
#include "engine/base/log.h"
#include "kxtek/layout/canvas.h"
#include "kxtek/layout/component.h"

namespace guideQueries {
namespace {

constexpr int kAny = -1;

TopUIEditNode* surfaceNamed(const std::string& name) { return KXUIEditDecode::getInstance()->getSurfaceWithName(name); }

KXUIEComponent* componentNamed(const std::string& surface, const std::string& name) {
    const TopUIEditNode* const found = surfaceNamed(surface);
    return found ? found->getUINode(name) : nullptr;
}

// Marks where the climb for a position ends: at the HUD or at the game menu.
bool isHudOrLayer(const engine::Node* node) {
    const GameScene* const scene = GameScene::getInstance();
    return node == MainUI::getInstance() || (scene && node == scene->getGameMenu());
}

/// The plain sum of the positions of all that lies around the node. Scripts reckon with the HUD's turned y themselves.
template <class Test>
engine::Point placeOfParent(const engine::Node* node, Test isEnd) {
    // The climb starts at the parent, and the end node adds nothing. A component whose parent lies
    // at (10, 20) in a panel at (100, 50) on the HUD gives (110, 70). Scale and anchors are not
    // reckoned in.
    engine::Point sum;
    for (const engine::Node* around = node ? node->getParent() : nullptr; around && !isEnd(around);
         around = around->getParent())
        sum = sum + around->getPosition();
    return sum;
}

template <class Test>
bool inEitherBag(Test holds) {
    // The main bag is asked first, and a bag that is null is passed over.
    return std::ranges::any_of(std::array{store().getPacksack(), store().getFashionPacksack()},
                               [&holds](const Pack* bag) { return bag && holds(*bag); });
}

}  // namespace

// ---- Surfaces ----

bool hasSurface(const std::string& surface) { return surfaceNamed(surface); }

bool isSurfaceVisible(const std::string& surface) { return Widget(surfaceNamed(surface)).isShown(); }

std::string getCurrentSurface() {
    const TopUIEditNode* const surface = KXUIEditDecode::getInstance()->getCurSurface();
    return surface ? surface->getConfigXmlName() : "";
}

engine::Node* getComp(const std::string& surface, const std::string& comp) { return componentNamed(surface, comp); }

engine::Node* findChildComp(const std::string& surface, const std::string& comp, const std::string& child) {
    const KXUIEComponent* const around = componentNamed(surface, comp);
    // Searches at any depth below the component, not just among its direct children.
    return around ? around->findChild(child, /*recursive=*/true) : nullptr;
}

bool isCompVisible(const std::string& surface, const std::string& comp) {
    return Widget(getComp(surface, comp)).isShown();
}

bool isCompEnable(const std::string& surface, const std::string& comp) {
    const KXUIEComponent* const widget = componentNamed(surface, comp);
    return widget && widget->isEnable();
}

bool isCompSelected(const std::string& surface, const std::string& comp) {
    // A component of another kind than this switch counts as not selected.
    const auto* const toggle = dynamic_cast<KXUISwitchButtonExt*>(getComp(surface, comp));
    return toggle && toggle->getSelected();
}

engine::Size getCompSize(const std::string& surface, const std::string& comp) {
    return Widget(getComp(surface, comp)).size();
}

engine::Point getCompPosition(const std::string& surface, const std::string& comp) {
    return placeOfParent(getComp(surface, comp), [](const engine::Node* around) { return isHudOrLayer(around); });
}

engine::Point getCompPosition2(engine::Node* node) {
    const MenuManage* const panels = running::panels();
    const engine::Node* const functions = panels ? panels->findOpen("KXMainFuncPanel") : nullptr;
    // Also stops at the open function panel, so for a node inside it the result is relative to
    // that panel. While it is closed the pointer is null and matches no parent, and the climb goes
    // on to the HUD or menu.
    return placeOfParent(node, [=](const engine::Node* around) { return around == functions || isHudOrLayer(around); });
}

engine::Point getCompPosition3(engine::Node* node) {
    const MenuManage* const panels = running::panels();
    const Widget board = Widget(panels ? panels->findOpen("KXMainFuncPanel") : nullptr)["gnban_di"];
    // The node's own position is read in the space of the board, which is right for direct
    // children of the board. Without the node, the panel or its board the answer is the zero
    // point.
    return node && board ? board.node()->convertToWorldSpace(node->getPosition()) : engine::Point{};
}

engine::Node* getBagItemComp(int templateId) {
    const RoleBag* const bag = RoleBag::getInstance();
    // This is no mere question: it changes the page the bag shows. Template 0 is refused before
    // the bag is touched.
    return bag && templateId != 0 ? bag->getPacksack()->setPageByTempId(static_cast<u32>(templateId)).node() : nullptr;
}

void closeCurrentSurface() {
    constexpr int kEquipOfferTag = 1234;
    const MainUI* const hud = MainUI::getInstance();
    const engine::Node* const canvas = hud ? hud->getParentCanvas_() : nullptr;
    // The offer is found by its tag on the canvas around the HUD. The cast leaves any other kind
    // of node with that tag alone.
    if (auto* const offer = dynamic_cast<FastEquipUI*>(canvas ? canvas->getChildByTag(kEquipOfferTag) : nullptr))
        offer->killit();
}

// ---- The HUD ----

bool isShowFunc() { return !running::panels() || running::panels()->menuEmpty(); }

// Without a HUD the answer is true, so a guide doesn't wait for an icon that can't fly.
bool checkFuncIsPlayFlyAction() { return !MainUI::getInstance() || MainUI::getInstance()->getFuncUnLockEndState(); }

void lookAtTask(int taskId) { hudTracker::lookAt(taskId); }

// ---- The player ----

bool hasItem(int templateId) {
    // Looks in the main bag alone, unlike the two questions with a count below.
    const Pack* const bag = store().getPacksack();
    return bag && bag->getItemByTempId(static_cast<u32>(templateId));
}

bool hasItemNum(int templateId, int count) {
    return inEitherBag([=](const Pack& bag) { return bag.getItemByTempId2(static_cast<u32>(templateId), count); });
}

bool hasItemNum2(int templateId, int count) {
    return inEitherBag([=](const Pack& bag) { return bag.getItemByTempId3(static_cast<u32>(templateId), count); });
}

bool hasEquip(int templateId, int slot) {
    const Pack* const worn = store().getEquipPack();
    // Until the answer with the bag's contents is in the store, nothing counts as worn, even if
    // the pack exists.
    if (!worn || !store().getPacksackResponse()) return false;
    // Only one of the two arguments is used: the slot with template -1, otherwise the template, in
    // whatever slot it is worn.
    return templateId == kAny ? worn->getItem(slot) : worn->getItemByTempId(static_cast<u32>(templateId));
}

bool hasTask(int taskId) { return store().taskList && store().taskList->getMissionFromId(static_cast<u32>(taskId)); }

// One state equal to 1 is enough; other values don't count.
bool isOpenWeapon() { return std::ranges::count(store().weaponUnlockStates, 1) > 0; }

void notifyGuideFinish(u32 guideId) {
    engine::logInfo("notifyGuideFinish %d", static_cast<int>(guideId));
    // Sent on each call, even for a guide already noted as played.
    KXSenderHandler::notifyGuideFinish(guideId);
    const int id = static_cast<int>(guideId);
    // Noted locally right away, without waiting for a reply, and only once per guide.
    if (!store().isGuidePlayed(id)) store().playedGuides.push_back(id);
}

}  // namespace guideQueries
