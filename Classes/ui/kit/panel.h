#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "Classes/ui/kit/game.h"
#include "Classes/ui/kit/question.h"
#include "Classes/ui/kit/requests.h"
#include "Classes/ui/kit/widget.h"
#include "Classes/ui/panel/menu_controller.h"
#include "VarskMobileCom/Ui/ui_edit/panel_layout.h"
#include "VarskMobileCom/Ui/ui_edit/touch_listener.h"

class PanelCore;

/// A row of a panel's table of taps. A "#" at the end of the name stands for any number. The action is a member or a
/// lambda, and takes nothing, the Widget, or an int: the number in the name, or else the widget's tag.
struct TapRow {
    template <class Action>
    TapRow(const char* widget, Action action)
        : name(widget),
          run([action](PanelCore& panel, Widget tapped, int number) { call(action, panel, tapped, number); }) {}

    std::string_view name;  // a literal
    std::function<void(PanelCore&, Widget, int)> run;

  private:
    template <class Action>
    static void call(const Action& action, PanelCore&, Widget tapped, int number) {
        if constexpr (std::is_invocable_v<Action>)
            action();
        else if constexpr (std::is_invocable_v<Action, int>)
            action(number);
        else
            action(tapped);
    }
    template <class Owner, class Member>
    static void call(Member Owner::*member, PanelCore& panel, Widget tapped, int number) {
        call(std::bind_front(member, &dynamic_cast<Owner&>(panel)), panel, tapped, number);
    }
};

/// A row of a panel's table of replies. The handler is a member or a lambda, and takes the packet or nothing. Another
/// one, for a refusal that has been told, takes its result or nothing.
struct ReplyRow {
    template <class Handler>
    ReplyRow(u16 replyCode, Handler handler)
        : code(replyCode),
          run([handler](PanelCore& panel, NetDataPackage* package) { call(handler, panel, package); }) {}
    template <class Handler, class RefusalHandler>
    ReplyRow(u16 replyCode, Handler handler, RefusalHandler refused) : ReplyRow(replyCode, handler) {
        onRefused = [refused](PanelCore& panel, u8 result) { call(refused, panel, result); };
    }
    /// Only its refusal is of interest.
    ReplyRow(u16 replyCode) : ReplyRow(replyCode, [] {}) {}

    u16 code;
    std::function<void(PanelCore&, NetDataPackage*)> run;
    std::function<void(PanelCore&, u8 result)> onRefused;

  private:
    template <class Handler, class Argument>
    static void call(const Handler& handler, PanelCore&, Argument argument) {
        if constexpr (std::is_invocable_v<Handler>)
            handler();
        else
            handler(argument);
    }
    template <class Owner, class Member, class Argument>
    static void call(Member Owner::*member, PanelCore& panel, Argument argument) {
        call(std::bind_front(member, &dynamic_cast<Owner&>(panel)), panel, argument);
    }
};

/// What any node with a layout needs: its widgets, what taps and replies do, requests and questions. Panel and
/// PanelPart have it; another kind of node takes it as a second base. ARCHITECTURE.md shows a whole panel.
class PanelCore : public UIEditTouchListener {
  public:
    /// The layout that was opened first; empty before.
    [[nodiscard]] Widget widgets() const { return ui; }
    [[nodiscard]] TopUIEditNode* getSurface() const;

    using UIEditTouchListener::onTouchInUE;
    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;
    void onTouchMovedIUE(TopUIEditNode*, KXUIEComponent* widget, const UETouchEvent* event) override;

  protected:
    PanelCore();
    ~PanelCore() override;

    /// Adds a layout, whose taps go by the table. Empty when it can't be opened. The first one is `ui`.
    Widget open(const PanelLayout& layout);
    /// The same for a page or a piece of the HUD: touches beside its widgets reach what lies below.
    Widget openPart(const PanelLayout& layout);
    /// Adds rows to the table of taps; a later one hides an earlier one of its name.
    void onTap(std::initializer_list<TapRow> rows);
    /// What a tap on the ground does, and on all else of the screen that nothing above it takes.
    template <class Action>
    void onTapBeside(const char* ground, Action action) {
        ui[ground].ignoreBounds();
        onTap({{ground, action}});
    }
    /// Hears these codes from now on.
    void onReply(std::initializer_list<ReplyRow> rows);
    /// As Requests::request: `request(kBought, [&] { KXSenderHandler::buyItem(id, count); });`
    bool request(u16 reply, const std::function<void()>& send, std::function<void()> onFailure = {}) {
        return requests.request(reply, send, std::move(onFailure));
    }
    bool request(std::initializer_list<u16> replies, const std::function<void()>& send,
                 std::function<void()> onFailure = {}) {
        return requests.request(replies, send, std::move(onFailure));
    }
    /// The same without the waiting sign, for what the player may go on tapping beside.
    bool requestQuietly(u16 reply, const std::function<void()>& send, std::function<void()> onFailure = {}) {
        return requests.requestQuietly(reply, send, std::move(onFailure));
    }
    bool requestQuietly(std::initializer_list<u16> replies, const std::function<void()>& send,
                        std::function<void()> onFailure = {}) {
        return requests.requestQuietly(replies, send, std::move(onFailure));
    }
    bool requestQuietly(u16 reply, u64 about, const std::function<void()>& send, std::function<void()> onFailure = {}) {
        return requests.requestQuietly(reply, about, send, std::move(onFailure));
    }
    /// One question at a time: it takes the place of the former one, and closes with its panel. Null when none opened.
    YQPopComponent* ask(Question question) { return question_.ask(std::move(question)); }
    void closeQuestion() { question_.close(); }
    [[nodiscard]] bool isAsking() const { return question_.isOpen(); }
    /// The labels "jinqianshuzhi", "yuanbaoshuzhi", "bdyuanbaoshuzhi" and "jifenshuzhi" follow the store, as far as the
    /// layout has them, and "chongzhi" offers the recharge.
    void showBalances();

    Widget ui;
    Requests requests;

  private:
    [[nodiscard]] engine::Node* self();
    bool tapByTable(const std::string& name, Widget widget);

    std::vector<TapRow> taps_;
    OneQuestion question_;
};

/// A page of a window or a piece of the HUD: a node with a layout that no panel manager holds.
class PanelPart : public UIComponent, public PanelCore {};

/// The base of panels. "close" and "backBtn" dismiss and close them, unless their table says otherwise.
class Panel : public MenuController, public PanelCore {
  public:
    void setClosedEvent() override;
    void setUIAppearEffect() override;
    void onEnter() override;
    void onExit() override;
    void visit() override;

  protected:
    Panel();

    /// As open(), for a window that grows out of the middle of the screen.
    Widget openWindow(const PanelLayout& layout);
    /// As open(), for a panel that fills the screen: over the HUD's backdrop, with its balances, and cut to the screen.
    Widget openFullScreen(const PanelLayout& layout);
    /// For one that fills the screen: it darkens what lies below by itself, in place of the HUD's backdrop, and all
    /// that stays as it is.
    void bringOwnBackdrop();
    /// Lets any panel grow out of the middle.
    void setGrowing() { grows_ = true; }
    /// The world isn't drawn while the panel is on stage, on screens where it would show beside the panel.
    void hideWorld();
    /// Opens another panel over this one, with this one's manager. Null is ignored.
    void showAbove(MenuController* panel) const;

  private:
    void coverWorld(bool covered);

    bool grows_ = false;
    bool fullScreen_ = false;
    bool hidesWorld_ = false;
    bool coversWorld_ = false;
};

/// A panel's factory: `static MailUI* node(int tab) { return initPanel(new MailUI(tab)); }`. In the pool; null when its
/// init() fails.
template <class T>
T* initPanel(T* panel) {
    engine::Node* const node = engine::autoreleased(panel);
    return node->init() ? panel : nullptr;
}

/// Gives a class its getInstance(): `class MailUI : public Panel, public OneOfAKind<MailUI>`. A twin that the panel
/// manager refuses comes and goes without touching it.
template <class T>
class OneOfAKind {
  public:
    /// The oldest one that isn't closing; null when there is none. So a panel that shrinks away makes room for a new
    /// one.
    [[nodiscard]] static T* getInstance() {
        for (OneOfAKind* const one : alive_) {
            if constexpr (std::is_base_of_v<MenuController, T>)
                if (static_cast<T*>(one)->isClosing()) continue;
            return static_cast<T*>(one);
        }
        return nullptr;
    }
    OneOfAKind(const OneOfAKind&) = delete;
    OneOfAKind& operator=(const OneOfAKind&) = delete;

  protected:
    OneOfAKind() { alive_.push_back(this); }
    ~OneOfAKind() { std::erase(alive_, this); }

  private:
    inline static constinit std::vector<OneOfAKind*> alive_{};
};
