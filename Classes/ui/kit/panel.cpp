/*
 * Gives a node with a layout its behaviour: taps are matched against a table of names, and server
 * replies go to the rows set for them. A touch tries the widget's own action, then the table, then
 * the actions of the widgets around it. A layout has to be open before showBalances(), which hangs
 * on the first one. Panels that hide the world share one count, which hideWorld(), onEnter() and
 * onExit() keep in step.
 */
#include "Classes/ui/kit/panel.h"

#include <charconv>
#include <optional>

#include "Classes/app/main_controller.h"
#include "Classes/store/user_data.h"
#include "Classes/store/user_update_listener.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/attached.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/gl/state.h"
#include "engine/run/director.h"
#include "kxtek/layout/component.h"
#include "kxtek/resource/resource_manager.h"

namespace {

/// What the row's action gets for a widget; nothing when the row is for others.
std::optional<int> numberOfTap(std::string_view pattern, std::string_view name, int tag) {
    // Without a "#" the whole name has to match, and the action gets the tag. With one, what
    // follows the prefix has to be a number to its end: "item#" takes "item12" as 12, but neither
    // "item" nor "item12b".
    if (!pattern.ends_with('#')) return pattern == name ? std::optional(tag) : std::nullopt;
    pattern.remove_suffix(1);
    if (!name.starts_with(pattern)) return {};
    int number = 0;
    const char* const end = name.data() + name.size();
    const auto read = std::from_chars(name.data() + pattern.size(), end, number);
    return read.ec == std::errc() && read.ptr == end ? std::optional(number) : std::nullopt;
}

class Balances : public Attached, private UserUpdateListener {
  public:
    void onEnter() override {
        Attached::onEnter();
        if (!MainController::userData) return;
        // The amounts are written right after registering, so the labels don't wait for the first
        // change.
        store().registeredListener(this);
        updateMoney(static_cast<int>(store().money));
        updateDiamond(static_cast<int>(store().diamond));
        updateCrystal(static_cast<int>(store().crystal));
        updateScore(static_cast<int>(store().score));
    }
    void onExit() override {
        if (MainController::userData) store().cancellationListener(this);
        Attached::onExit();
    }

  private:
    void updateMoney(int amount) override { write("jinqianshuzhi", amount); }
    void updateDiamond(int amount) override { write("yuanbaoshuzhi", amount); }
    void updateCrystal(int amount) override { write("bdyuanbaoshuzhi", amount); }
    void updateScore(int amount) override { write("jifenshuzhi", amount); }
    // The amount turns unsigned again here: -1294967296 is written as 3000000000.
    void write(const char* label, int amount) const { Widget(getParent())[label].setText(static_cast<u32>(amount)); }
};

bool worldShowsBesidePanels() {
    return KXUIEditDecode::isDirectinalViewPt() || engine::Director::get().getWinSize() == engine::Size{800, 480};
}

}  // namespace

// ---- PanelCore ----

PanelCore::PanelCore() = default;

PanelCore::~PanelCore() = default;

engine::Node* PanelCore::self() { return dynamic_cast<engine::Node*>(this); }

TopUIEditNode* PanelCore::getSurface() const { return ui.as<TopUIEditNode>(); }

Widget PanelCore::open(const PanelLayout& layout) {
    TopUIEditNode* const surface = layout.open(this);
    if (!surface) return {};
    self()->addChild(surface);
    if (!ui) ui = surface;
    return surface;
}

// New rows go in front and the first match wins, so a derived panel's "close" beats the one from
// Panel's constructor. Within one list the earlier row wins.
void PanelCore::onTap(std::initializer_list<TapRow> rows) { taps_.insert(taps_.begin(), rows); }

void PanelCore::onTouchInUE(const std::string& name, UIBaseComponent* widget) {
    // An action may take this node off the stage; the reference keeps it until the loop below is
    // done.
    const engine::Ref<engine::Node> held(self());
    const Widget tapped(widget);
    if (tapped.tap() || tapByTable(name, tapped)) return;
    // From the inside out, the widgets around are asked for their own actions, not looked up in
    // the table.
    for (Widget around = tapped.parent(); around && around.node() != held.get(); around = around.parent())
        if (around.tap()) return;
}

bool PanelCore::tapByTable(const std::string& name, Widget widget) {
    for (const TapRow& row : taps_) {
        const std::optional<int> number = numberOfTap(row.name, name, widget.tag());
        if (!number) continue;
        // Added rows can move the vector's storage, and with it the function that is running. So a
        // copy runs, and `row` isn't touched afterwards.
        const auto run = row.run;  // it may add rows
        run(*this, widget, *number);
        return true;
    }
    return false;
}

void PanelCore::onTouchMovedIUE(TopUIEditNode*, KXUIEComponent* widget, const UETouchEvent* event) {
    if (event) Widget(widget).drag(event->localPoint);
}

void PanelCore::onReply(std::initializer_list<ReplyRow> rows) {
    for (const ReplyRow& row : rows) {
        const auto handler = [this, run = row.run](NetDataPackage* package) {
            // The handler may remove the node that `requests` belongs to; this puts off its end
            // until the handler has returned.
            const engine::Ref<engine::Node> held(self());
            run(*this, package);
        };
        const auto onRefused = [this, run = row.onRefused](u8 result) {
            if (!run) return;
            const engine::Ref<engine::Node> held(self());
            run(*this, result);
        };
        requests.listen(row.code, handler, onRefused);
    }
}

void PanelCore::showBalances() {
    attach<Balances>(ui.node());
    // At the end of the table, so a panel's own "chongzhi" row goes first.
    taps_.emplace_back("chongzhi", [] { showRecharge(); });
}

Widget PanelCore::openPart(const PanelLayout& layout) { return open(layout).letTouchesThrough(); }

// ---- Panel ----

Panel::Panel() {
    const auto close = [this] {
        dismissed();
        setClosedEvent();
    };
    onTap({{"close", close}, {"backBtn", close}});
}

Widget Panel::openWindow(const PanelLayout& layout) {
    setGrowing();
    return open(layout);
}

Widget Panel::openFullScreen(const PanelLayout& layout) {
    const Widget opened = open(layout).holdTouches();
    if (!opened) return {};
    // Set once the layout is there: after a failure visit() draws without the clip.
    fullScreen_ = true;
    setBackGound(true);
    showBalances();
    KXUtilExt::getInstance()->handleUIPanelAction(opened.as<TopUIEditNode>());
    return opened;
}

void Panel::bringOwnBackdrop() {
    // Takes back what openFullScreen() has set, so it has to be called after it.
    setBackGound(false);
    KXUtilExt::getInstance()->backgroundAdaptation(this);
}

void Panel::showAbove(MenuController* panel) const {
    MenuManage* const manage = getControllerMenuManage();
    if (!manage) return showPanel(panel);
    manage->setMenuController(panel, /*closeCurrent=*/false, /*toFront=*/true);
}

void Panel::setUIAppearEffect() {
    if (grows_) growFromMiddle();
}

void Panel::setClosedEvent() {
    closeQuestion();
    MenuController::setClosedEvent();
}

void Panel::hideWorld() {
    hidesWorld_ = worldShowsBesidePanels();
    // Before the panel is on stage the flag is enough, as onEnter() reads it.
    if (isRunning()) coverWorld(hidesWorld_);
}

void Panel::coverWorld(bool covered) {
    static int covering = 0;  // panels
    // A panel counts once at most. With two of them covering, the first to leave brings the count
    // from 2 to 1 and the world stays hidden; the second brings it to 0 and shows it.
    if (covered == coversWorld_) return;
    coversWorld_ = covered;
    covering += covered ? 1 : -1;
    Widget(running::world()).show(covering == 0);
}

void Panel::onEnter() {
    MenuController::onEnter();
    coverWorld(hidesWorld_);
}

void Panel::onExit() {
    closeQuestion();
    // The flag hidesWorld_ stays set, so a panel that comes back on stage covers the world again.
    coverWorld(false);
    MenuController::onExit();
}

void Panel::visit() {
    if (!fullScreen_ || !isVisible()) return MenuController::visit();
    const engine::ClipScope clip({KXUIEditDecode::getRealZeroPositon(), KXUIEditDecode::getRealUsedScreenSize()});
    YQResourceManager::getInstance()->beginRender();
    MenuController::visit();
    YQResourceManager::getInstance()->endRender();
}
