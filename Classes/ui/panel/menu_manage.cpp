/*
 * Keeps the open panels of one layer in a list and brings the screen, the backdrop and the scripts
 * in line with it. Opening only hangs a panel up hidden and lists it; the next update first lets
 * go of closed panels, then shows the new front. frontShown_ links the two steps: whatever changes
 * the front clears it. The list holds weak links, and a panel counts as open while it hangs on the
 * manage node, so opening and closing begin by dropping those that have left. covered_ remembers
 * what was hidden behind a backdrop.
 */
#include "Classes/ui/panel/menu_manage.h"

#include <cxxabi.h>

#include <algorithm>
#include <cstdlib>
#include <memory>
#include <string>
#include <typeinfo>

#include "Classes/app/main_controller.h"
#include "Classes/hud/main_ui.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/store/store_hooks.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/menu_controller.h"
#include "Classes/ui/panel/win_open.h"
#include "Classes/world/game_world.h"

namespace {

constexpr float kBackdropCheckSeconds = 2;

/// Without its namespace: scripts compare it.
std::string className(const MenuController& panel) {
    const char* const mangled = typeid(panel).name();
    // The demangled name is allocated with malloc, hence std::free. It is null on failure, and
    // then the mangled name serves.
    const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(mangled, nullptr, nullptr, nullptr),
                                                      std::free);
    const std::string whole = name ? name.get() : mangled;
    const std::size_t scope = whole.rfind("::");
    return scope == std::string::npos ? whole : whole.substr(scope + 2);
}

}  // namespace

MenuManage::MenuManage(engine::Node* manageNode) : manageNode_(manageNode) {}

MenuManage::~MenuManage() = default;

bool MenuManage::isHeld(const MenuController* panel) const { return panel && panel->getParent() == manageNode_; }

MenuController* MenuManage::getController() const { return isHeld(controller_.get()) ? controller_.get() : nullptr; }

MenuController* MenuManage::getInTheWay() const {
    const auto found = std::ranges::find_if(
        panels_, [this](const auto& held) { return isHeld(held.get()) && !held.get()->getStaysAside(); });
    return found == panels_.end() ? nullptr : found->get();
}

bool MenuManage::isExistMenuControl(const MenuController* panel) const {
    if (!panel) return false;
    return std::any_of(panels_.begin(), panels_.end(), [&](const auto& link) {
        const MenuController* const held = link.get();
        // The panel itself counts even while it is closing; another of its class counts only while
        // it isn't.
        return isHeld(held) && (held == panel || (!held->isClosing() && typeid(*held) == typeid(*panel)));
    });
}

MenuController* MenuManage::findOpen(std::string_view name) const {
    for (const auto& held : panels_)
        if (isHeld(held.get()) && !held.get()->isClosing() && className(*held.get()) == name) return held.get();
    return nullptr;
}

bool MenuManage::isAnyShown() const {
    return std::any_of(panels_.begin(), panels_.end(), [this](const auto& held) {
        return isHeld(held.get()) && held.get()->isVisible() && !held.get()->getClosed();
    });
}

void MenuManage::setCurrentUnvisible(bool visible) {
    if (getController()) getController()->setVisible(visible);
}

// ---- Opening ----

void MenuManage::setMenuController(MenuController* panel, bool closeCurrent, bool toFront) {
    if (!panel) return;
    dropThoseWhoLeft();
    if (closeCurrent && makeWayFor(panel) && !panel->hasBackGround()) closeBackGound();
    // takeCoveredTwin may take this very panel off the manage node before add hangs it up again;
    // the reference keeps it alive in between.
    const engine::Ref<MenuController> held(panel);
    if (toFront && !closeCurrent && panel->getGivesWay()) takeCoveredTwin(panel);
    if (!isExistMenuControl(panel)) add(panel, toFront);
    if (!panel->getStaysAside()) hooks::cancelVoiceRecording();
}

/// Closes the front panel or, when this one is open, all that lie above it. False when none had to go.
bool MenuManage::makeWayFor(const MenuController* panel) {
    const auto open = std::ranges::find_if(panels_, [panel](const auto& held) { return held.get() == panel; });
    // The number of panels to go, counted from the front. A panel open at index 2 has two above
    // it, one at the front has none; for a panel that isn't open it is 1, or 0 with an empty list.
    auto above = open != panels_.end() ? open - panels_.begin() : std::min<std::ptrdiff_t>(std::ssize(panels_), 1);
    bool closed = false;
    for (auto place = panels_.begin(); above > 0; --above) {
        const bool stays = place->get()->getHoldsGame();
        // takeOpen erases the entry and returns the next one, so place moves on either way, and a
        // panel that holds the game uses up one of the count.
        place = stays ? std::next(place) : takeOpen(place);
        closed |= !stays;
    }
    return closed;
}

/// The covered one of its class, which may be the panel itself. A front one keeps the new one out, so it stays.
void MenuManage::takeCoveredTwin(const MenuController* panel) {
    const auto twin = std::ranges::find_if(panels_, [panel](const auto& held) {
        return !held.get()->isClosing() && typeid(*held.get()) == typeid(*panel);
    });
    // With the twin left in front, isExistMenuControl finds it afterwards and the new panel isn't
    // added.
    if (twin == panels_.end() || twin == panels_.begin() || twin->get()->getHoldsGame()) return;
    if (twin->get() != panel) {
        takeOpen(twin);
        return;
    }
    unlink(panel);
    // Without cleanup, as the same panel is hung up again: once its entry is erased,
    // setMenuController adds it anew at the front.
    manageNode_->removeChild(twin->get(), /*cleanup=*/false);
    panels_.erase(twin);
}

void MenuManage::add(MenuController* panel, bool toFront) {
    // The front panel becomes the father even when the new one goes to the end of the list.
    panel->setFather(panels_.empty() ? nullptr : panels_.front().get());
    panel->setControllerMenuManage(this);
    // By this showFront tells a new panel, which gets its entrance, from one that could be seen
    // already.
    panel->setVisible(false);
    manageNode_->addChild(panel);
    panels_.insert(toFront ? panels_.begin() : panels_.end(), panel->link());
    // A panel added at the end leaves the front as it is. If the list was empty, the flag is false
    // already and the next update shows it.
    if (toFront) frontShown_ = false;
}

void MenuManage::update(float dt) {
    // Comes first, as a closed front clears frontShown_, and the one below is then shown in the
    // same update.
    checkCloseState();
    if (!frontShown_) return showFront();
    showTimer_ += dt;
    if (showTimer_ <= kBackdropCheckSeconds) return;
    showTimer_ = 0;
    checkBackdrop();
}

void MenuManage::showFront() {
    if (panels_.empty()) return closeBackGound();
    controller_ = panels_.front();
    // Set before the calls below: should one of them open a panel, add clears the flag again, and
    // setting it later would lose that.
    frontShown_ = true;
    const engine::Ref<MenuController> panel(controller_.get());
    const bool wasCovered = std::erase(covered_, panel.get()) > 0;
    const std::string name = className(*panel);
    GameWorld* const world = running::world();
    if (panel->isVisible()) {  // it could be seen below the one that has closed
        // Only a panel that a backdrop had hidden is announced again; one that stayed visible
        // below the other is not.
        if (wasCovered && world) world->excuteFunction("openUI", name);
        return;
    }
    panel->setVisible(true);
    panel->setUIAppearEffect();

    if (!panel->getStaysAside()) {
        hudWheel::stopTouchWheelControl(name == "UnderCityChooseUI");
        hooks::forgetMapFingers();
        hudTracker::showTipAnimation(false);
    }
    if (panel->hasBackGround())
        showBackGound();
    else
        showCovered();
    if (world) world->excuteFunction("openUI", name);
}

/// What lies below the front, down to the first that has a backdrop. They stay in the list: scripts hear of each once
/// it is in front again.
void MenuManage::showCovered() {
    for (const auto& held : panels_) {
        MenuController* const panel = held.get();
        if (!panel) continue;
        // With the front D, then C, then B with a backdrop, then A, the last three covered, C and
        // B are shown and A stays hidden. A panel still waiting for its entrance isn't in covered_
        // and stays hidden too.
        if (std::ranges::find(covered_, panel, &WeakLink<MenuController>::get) != covered_.end())
            panel->setVisible(true);
        if (panel->hasBackGround()) return;
    }
}

// ---- Closing ----

void MenuManage::checkCloseState() {
    dropThoseWhoLeft();
    std::vector<std::pair<WeakLink<MenuController>, const MenuController*>> closed;  // with their fathers
    for (auto place = panels_.begin(); place != panels_.end();) {
        const MenuController* const panel = place->get();
        if (!panel->getClosed()) {
            ++place;
            continue;
        }
        // Noted before takeAway, which unlinks the panel: a father that closes earlier in this
        // loop has already been cleared from its children.
        closed.emplace_back(panel->father_, panel);
        place = takeAway(place);
        // After takeAway, as an entry still in the list would count in wantsBackdrop and keep the
        // backdrop up.
        if (panel->hasBackGround()) closeBackGound();
    }
    // Last, as a father may open and close panels. Those that have closed live until the next tick.
    for (const auto& [father, panel] : closed)
        if (father.get() && (panel->getBackUIType() != 0 || panel->getBackFlag() != 0))
            father.get()->goBack(panel->getBackUIType(), panel->getBackFlag());
}

void MenuManage::closeAllMenu() {
    dropThoseWhoLeft();
    while (!panels_.empty()) takeFront();
    closeBackGound();
}

void MenuManage::closeDispensable() { closeAllBut(&MenuController::getHoldsGame); }

void MenuManage::closeInTheWay() { closeAllBut(&MenuController::getStaysAside); }

void MenuManage::closeAllBut(bool (MenuController::*stays)() const) {
    dropThoseWhoLeft();
    // The given getter decides: true keeps the panel, false takes it away.
    for (auto place = panels_.begin(); place != panels_.end();)
        place = (place->get()->*stays)() ? std::next(place) : takeOpen(place);
    closeBackGound();
}

void MenuManage::closeMenuController(MenuController* panel) {
    // The entry stays in the list: takeAway erases it itself, and after a direct call the next
    // checkCloseState finds the panel closed or gone from the node.
    panel->closed_ = true;
    panel->safeRemoveFromParent();
    unlink(panel);
}

/// What is still open doesn't lead to this panel any more.
void MenuManage::unlink(const MenuController* panel) {
    // The father may have got a newer child since; its link is cleared only if it still leads
    // here.
    if (MenuController* const father = panel->getFather(); father && father->getChild() == panel) father->child_ = {};
    for (const auto& held : panels_)
        if (held.get() && held.get()->getFather() == panel) held.get()->setFather(nullptr);
}

MenuManage::Panels::iterator MenuManage::takeOpen(Panels::iterator place) {
    MainUI* const hud = running::hud();
    if (hud && className(*place->get()) == "KXMainFuncPanel") hud->bkFadeAction(/*show=*/false);
    return takeAway(place);
}

MenuManage::Panels::iterator MenuManage::takeAway(Panels::iterator place) {
    closeMenuController(place->get());
    // Compared before the erase, while place still points to the panel that goes.
    if (place == panels_.begin()) frontIsGone();
    place = panels_.erase(place);
    WinOpen::tellOneHasGone();
    return place;
}

void MenuManage::frontIsGone() {
    frontShown_ = false;
    controller_ = {};
}

void MenuManage::dropThoseWhoLeft() {
    const auto left = [this](const auto& held) { return !isHeld(held.get()); };
    // Without this return WinOpen would be told in every update, though no panel had gone.
    if (std::none_of(panels_.begin(), panels_.end(), left)) return;
    if (left(panels_.front())) frontIsGone();
    // A panel can have left the node and still be alive, held elsewhere; its relatives must lose
    // their links to it before its entry goes.
    for (const auto& held : panels_)
        if (held.get() && left(held)) unlink(held.get());
    std::erase_if(panels_, left);
    WinOpen::tellOneHasGone();
    closeBackGound();
}

// ---- The backdrop ----

void MenuManage::showBackGound() {
    hideAll();
    if (MainUI* const hud = running::hud()) hud->moveBKAdaptation(/*show=*/true);
}

void MenuManage::closeBackGound() {
    MainUI* const hud = running::hud();
    const MenuManage* const layer = running::panels();
    // What a panel holds inside mustn't take the backdrop from the panel.
    if (hud && !wantsBackdrop() && !(layer && layer->wantsBackdrop())) hud->moveBKAdaptation(/*show=*/false);
}

void MenuManage::hideAll() {
    std::erase_if(covered_, [this](const auto& held) { return !isHeld(held.get()); });
    for (std::size_t i = 1; i < panels_.size(); ++i) {
        MenuController* const panel = panels_[i].get();
        // A panel that is hidden already is passed over. If it is still waiting for its entrance,
        // noting it as covered would let showCovered reveal it without one.
        if (!panel || !panel->isVisible()) continue;
        // Removed before it is added, so that a panel stands in covered_ once at most.
        std::erase(covered_, panel);
        covered_.push_back(panels_[i]);
        panel->setVisible(false);
    }
}

bool MenuManage::wantsBackdrop() const {
    return std::any_of(panels_.begin(), panels_.end(),
                       [](const auto& held) { return held.get() && held.get()->hasBackGround(); });
}

/// Someone may have taken the backdrop from a panel that is still there.
void MenuManage::checkBackdrop() {
    MainUI* const hud = running::hud();
    if (!hud || hud->backdropShown) return;
    if (std::any_of(panels_.begin(), panels_.end(), [](const auto& held) {
            // Visible ones only, unlike wantsBackdrop, which also counts panels that are covered
            // or waiting: those keep a backdrop up but don't bring it back.
            return held.get() && held.get()->isVisible() && held.get()->hasBackGround();
        }))
        hud->moveBKAdaptation(/*show=*/true);
}
