#pragma once

#include <concepts>
#include <functional>
#include <string>

#include "Classes/store/cool_down.h"
#include "Classes/ui/kit/text.h"
#include "engine/nodes/node.h"
#include "kxtek/ui/text/text_layer.h"

class KXTextShow;
class KXUIScrollNode;
class TextLinkListener;

/// How rich text stands in its widget.
struct RichTextStyle {
    int size = 20;
    int color = kParchment;  // of what has none of its own
    TextAnchor anchor = TEXT_ANCHOR_LEFT;
    bool middle = false;                // between top and bottom, instead of at the top
    TextLinkListener* links = nullptr;  // outlives the widget
};

/// A handle on a surface, a widget or any other node of a panel. It holds nothing, and it may be empty: then every call
/// does nothing, as does one that the widget's kind has no use for. Calls chain:
///
///     ui["count"].setText(item.count).setColor(kLeafGreen).show(item.count > 1);
class Widget {
  public:
    Widget(engine::Node* node = nullptr) : node_(node) {}

    /// The widget of that name anywhere below this one.
    [[nodiscard]] Widget operator[](const std::string& name) const;
    [[nodiscard]] Widget at(const std::string& name, int number) const;  // "fj", 3: "fj3"
    [[nodiscard]] Widget parent() const { return node_ ? node_->getParent() : nullptr; }
    explicit operator bool() const { return node_; }
    [[nodiscard]] engine::Node* node() const { return node_; }
    /// For all that isn't here; null for another kind.
    template <class T>
    [[nodiscard]] T* as() const {
        return dynamic_cast<T*>(node_);
    }
    [[nodiscard]] std::string name() const;
    Widget rename(const std::string& name) const;      // for those who look it up: scripts, above all
    [[nodiscard]] KXUIScrollNode* scrollNode() const;  // of a scroll pane
    /// Another one like it, built anew from its layout, shown and in the pool. All its widgets have the tag. Empty for
    /// what isn't of a layout.
    [[nodiscard]] Widget copy(int tag = 0) const;

    Widget show(bool visible = true) const;
    Widget hide() const { return show(false); }
    [[nodiscard]] bool isShown() const { return node_ && node_->isVisible(); }
    void showAll(std::initializer_list<const char*> names, bool visible = true) const;
    void hideAll(std::initializer_list<const char*> names) const { showAll(names, false); }
    /// Whether it takes touches; a button shows it.
    Widget enable(bool enabled = true) const;
    Widget disable() const { return enable(false); }
    void enableAll(std::initializer_list<const char*> names, bool enabled = true) const;
    /// For grounds and frames that lie over what is tapped.
    void disableAll(std::initializer_list<const char*> names) const { enableAll(names, false); }
    /// Whether touches reach what lies in it.
    Widget enableChildren(bool enabled = true) const;
    /// Gives it each touch on the screen that nothing above it takes.
    Widget ignoreBounds() const;
    Widget clip() const;  // what sticks out of it isn't drawn
    Widget setTag(int tag) const;
    [[nodiscard]] int tag() const { return node_ ? node_->getTag() : engine::Node::kNoTag; }
    Widget moveTo(float x, float y) const;
    /// Its upper left corner to a world point, but all of it stays on the screen. For one that is on stage.
    Widget moveToScreen(const engine::Point& point) const;
    Widget resize(float width, float height) const;
    /// Its place among its siblings: a higher one lies above, and the layout's all have 0.
    Widget setOrder(int order) const;
    [[nodiscard]] engine::Point position() const { return node_ ? node_->getPosition() : engine::Point{}; }
    [[nodiscard]] engine::Size size() const { return node_ ? node_->getContentSize() : engine::Size{}; }
    [[nodiscard]] engine::Point middle() const { return {size().width / 2, size().height / 2}; }

    // Of a surface: whether touches beside its widgets reach what lies below.
    Widget letTouchesThrough() const;
    Widget holdTouches() const;  // for what hides the game or asks a question
    /// Of a surface, for what the code places: its root lies in the surface's corner, not in the middle of the screen.
    Widget layFromCorner() const;

    // Labels, buttons, bars, check boxes, text boxes and input fields.
    Widget setText(const std::string& text) const;
    Widget setText(const char* text) const { return setText(std::string(text)); }
    Widget setText(const Text& text) const { return setText(text.str()); }
    Widget setText(std::integral auto number) const { return setText(std::to_string(number)); }
    [[nodiscard]] std::string text() const;
    Widget setColor(int rgb) const;
    [[nodiscard]] int color() const;  // of a label's text
    /// Wrapped to the width of a canvas or a scroll pane, in place of the former one. Null without a widget.
    KXTextShow* setRichText(const Text& text, const RichTextStyle& style = {}) const;

    // Toggles and check boxes.
    Widget check(bool checked = true) const;
    [[nodiscard]] bool isChecked() const;
    /// Makes tabs of these toggles: one is checked at a time, at first the one at `checked`.
    void makeTabs(std::initializer_list<const char*> names, int checked = 0) const;

    /// A picture file in the middle, stretched to the widget or in its own size. An empty name takes it away.
    Widget setPicture(const std::string& file, bool stretch = true) const;
    /// How full a gauge is; any other widget gets a bar of the picture. A maximum of 0 is an empty bar.
    Widget setProgress(s64 value, s64 maximum,
                       const std::string& picture = "pelkui/res/picture/tongyong/manxue.png") const;
    /// Takes away the frames and pictures that the layout drew it with, for a setPicture() that replaces them.
    Widget clearFrame() const;
    /// Adds a node: to the content of a scroll pane, else as a child.
    Widget add(engine::Node* child) const;
    /// Takes away what was added: pictures, slots, rich text and rows.
    Widget clear() const;
    /// The same, and what the layout has there as a sample, but for what the code goes on using.
    Widget clearAll(std::initializer_list<std::string_view> spared = {}) const;
    /// Of a canvas that gets rows: hides what its layout has there, which may be their pattern.
    Widget hideSamples() const;
    Widget scrollTo(float x, float y) const;
    // How a scroll pane moves. A layout's pane stands still until something says otherwise.
    Widget scrollVertically() const;
    Widget scrollHorizontally() const;
    Widget holdStill() const;
    Widget showSideBar(bool shown) const;
    Widget bounce(bool bounces) const;

    /// Plays a sprite of an effect file on its middle, once or over and over. Answers the effect; empty without one.
    Widget playEffect(const std::string& file, const std::string& sprite, bool loop = false) const;
    /// The same for an effect in a folder of its own name, "uieffect/NAME/output/NAME.xml".
    Widget playUiEffect(const std::string& name, bool loop = false) const;
    /// The guide's finger on its middle, a child with the tag 998.
    Widget showFinger(bool shown = true) const;
    /// It wears the red point of a function for as long as it is on stage.
    Widget showRedPoint(int functionId) const;
    /// Counts a time down and shows what is left, as `format` or else clockText() says, whenever the second
    /// changes. `onEnd` is called once, at 0. It ends with the widget, and with the next call.
    Widget countDown(const CoolDown& time, std::function<void()> onEnd = {},
                     std::function<Text(int)> format = {}) const;
    Widget stopCountDown() const;

    /// What a tap does, for widgets that no table can name, such as those of a row. Taps on what lies in the widget
    /// count too, unless they mean something themselves. The widget's surface belongs to a Panel or a PanelPart.
    /// Scripts hear of the tap, and of the action if it has a name: "action" and the name.
    Widget onTap(std::function<void()> action, const std::string& name = "") const;
    /// The same for a finger that moves on it, in the widget's own space.
    Widget onDrag(std::function<void(engine::Point)> action) const;

    // For the surface's listener: whether the widget had such an action.
    bool tap() const;
    bool drag(const engine::Point& at) const;

    // Only kept: nothing in the game calls this.
    [[nodiscard]] int secondsLeft() const;  // 0 without a countdown

  private:
    engine::Node* node_;
};

/// "02:05", and from an hour on "01:02:05"; hours go on beyond a day.
[[nodiscard]] std::string clockText(s64 seconds);
/// With the hours in any case: "00:02:05".
[[nodiscard]] std::string fullClockText(s64 seconds);
