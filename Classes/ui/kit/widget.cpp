/*
 * Does the work of Widget, a handle on a node that may be empty: finding widgets by name, changing
 * their state, place and text, filling them, and running their tap and drag actions. A method asks
 * with as<>() which class the node has and calls what that class offers; setters such as enable()
 * or check() leave other nodes alone and return the handle, so calls can be chained unchecked.
 * Actions hang on the node as Attached children, which clear() and clearAll() spare when they go
 * through the children. Pictures and rich text are replaced by tag.
 */
#include "Classes/ui/kit/widget.h"

#include <algorithm>
#include <cmath>

#include "Classes/ui/helper/coloured_text.h"
#include "Classes/ui/kit/attached.h"
#include "Classes/ui/text/kx_text_show.h"
#include "Classes/ui/util/ui_functions.h"
#include "VarskMobileCom/Ui/base_ui/component.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "VarskMobileCom/Ui/ui_edit/file_node.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "VarskMobileCom/Ui/ui_edit/switch_button.h"
#include "engine/nodes/label.h"
#include "kxtek/base/saturate.h"
#include "kxtek/layout/check_box.h"
#include "kxtek/layout/gauge.h"
#include "kxtek/layout/image_box.h"
#include "kxtek/layout/scroll_pan.h"
#include "kxtek/layout/text_box.h"
#include "kxtek/layout/text_input.h"
#include "kxtek/ui/base_image.h"
#include "kxtek/ui/base_rect.h"
#include "kxtek/ui/scroll_node.h"
#include "kxtek/ui/text/simple_text_input.h"

namespace {

// Of what a widget is given here.
constexpr int kPictureTag = 77001;
constexpr int kBarTag = 77002;
constexpr int kRichTextTag = 77003;

// The name is only for the report in tap(); an empty one means that nothing is reported.
struct TapAction : Attached {
    TapAction(std::function<void()> what, std::string itsName) : action(std::move(what)), name(std::move(itsName)) {}

    const std::function<void()> action;
    const std::string name;
};

struct DragAction : Attached {
    explicit DragAction(std::function<void(engine::Point)> what) : action(std::move(what)) {}

    const std::function<void(engine::Point)> action;
};

// Each call sets both directions, so the last of scrollVertically(), scrollHorizontally() and
// holdStill() counts.
void setScrolling(Widget pane, bool horizontally, bool vertically) {
    KXUIScrollNode* const view = pane.scrollNode();
    if (!view) return;
    view->setHorizontalScroll(horizontally);
    view->setVerticalScroll(vertically);
    view->setViewPortAlignPage(false);
}

}  // namespace

// ---- Finding ----

Widget Widget::operator[](const std::string& name) const {
    if (name.empty()) return {};
    // A surface looks the name up among its own nodes first, and only then is the tree under its
    // main root searched.
    if (const auto* const surface = as<TopUIEditNode>()) {
        KXUIEComponent* const named = surface->getUINode(name);
        return named ? named : Widget(surface->getMainRoot())[name];
    }
    const auto* const nested = as<KXUIFileNodeExt>();
    if (KXUIEComponent* const named = nested ? nested->getUENode(name) : nullptr) return named;
    const auto* const widget = as<KXUIEComponent>();
    return widget ? widget->findChild(name, /*recursive=*/true) : nullptr;
}

// at("item", 3) finds "item3".
Widget Widget::at(const std::string& name, int number) const { return (*this)[name + std::to_string(number)]; }

std::string Widget::name() const { return as<KXUIEComponent>() ? as<KXUIEComponent>()->getName() : ""; }

Widget Widget::rename(const std::string& name) const {
    if (auto* const widget = as<KXUIEComponent>()) widget->changeName(name);
    return *this;
}

// Null means that the widget is no list; add(), clear() and others choose by this between
// components and plain children.
KXUIScrollNode* Widget::scrollNode() const {
    const auto* const pane = as<UIEScrollPan>();
    return pane ? pane->getUIScrollView() : as<KXUIScrollNode>();
}

Widget Widget::copy(int tag) const {
    const auto* const pattern = as<KXUIEComponent>();
    if (!pattern) return {};
    KXUIEditDecode& loader = *KXUIEditDecode::getInstance();
    // The loader finds the pattern by its surface and name, so it has to be a named widget of a
    // loaded surface. show() makes the copy visible even if the pattern is hidden, as makeRows()
    // leaves it.
    return Widget(loader.copyWithSurface(loader.getSurfaceWithId(pattern->getId()), pattern->getName(), tag)).show();
}

// ---- State and place ----

Widget Widget::show(bool visible) const {
    if (node_) node_->setVisible(visible);
    return *this;
}

void Widget::showAll(std::initializer_list<const char*> names, bool visible) const {
    for (const char* const name : names) (*this)[name].show(visible);
}

Widget Widget::enable(bool enabled) const {
    if (auto* const component = as<UIBaseComponent>()) component->setEnable(enabled);
    return *this;
}

void Widget::enableAll(std::initializer_list<const char*> names, bool enabled) const {
    for (const char* const name : names) (*this)[name].enable(enabled);
}

Widget Widget::letTouchesThrough() const {
    auto* const surface = as<TopUIEditNode>();
    if (!surface) return *this;
    surface->setTouchEnable(false);
    Widget(surface->getMainRoot()).disable();
    disableAll({"totalcontainers"});
    return *this;
}

Widget Widget::holdTouches() const {
    auto* const surface = as<TopUIEditNode>();
    if (!surface) return *this;
    surface->setTouchEnable(true);
    Widget(surface->getMainRoot()).enable();
    return *this;
}

Widget Widget::layFromCorner() const {
    auto* const surface = as<TopUIEditNode>();
    if (!surface) return *this;
    surface->resetScreenAdaptPosition();
    Widget(surface->getMainRoot()).moveTo(0, 0);
    return *this;
}

Widget Widget::enableChildren(bool enabled) const {
    if (auto* const component = as<UIBaseComponent>()) component->setEnableChildren(enabled);
    return *this;
}

Widget Widget::ignoreBounds() const {
    if (auto* const component = as<UIBaseComponent>()) component->setIgnoreBounds(true);
    return *this;
}

Widget Widget::clip() const {
    if (auto* const component = as<UIBaseComponent>()) component->setClipBounds(true);
    return *this;
}

Widget Widget::setTag(int tag) const {
    if (node_) node_->setTag(tag);
    return *this;
}

Widget Widget::moveTo(float x, float y) const {
    if (node_) node_->setPosition({x, y});
    return *this;
}

Widget Widget::moveToScreen(const engine::Point& point) const {
    if (!parent()) return *this;
    const engine::Point corner = KXUIEditDecode::getRealZeroPositon();  // the lower left one
    const engine::Size screen = KXUIEditDecode::getRealUsedScreenSize();
    // The point is where the upper left corner goes, pushed back so that the widget stays on the
    // screen. On a screen of 1000 by 600 with its corner at 0, a widget of 200 by 100 meant for
    // (950, 50) lands at (800, 100). If it is larger than the screen, the outer max and min make
    // its left and upper edges win.
    const engine::Point place{std::max(std::min(point.x, corner.x + screen.width - size().width), corner.x),
                              std::min(std::max(point.y, corner.y + size().height), corner.y + screen.height)};
    node_->setPosition(parent().node()->convertToNodeSpace(place));
    return *this;
}

Widget Widget::resize(float width, float height) const {
    if (auto* const component = as<UIBaseComponent>())
        component->setSize(saturated<u16>(width), saturated<u16>(height));
    return *this;
}

Widget Widget::setOrder(int order) const {
    if (node_) node_->setZOrder(order);
    return *this;
}

Widget Widget::check(bool checked) const {
    if (auto* const toggle = as<KXUISwitchButton>()) toggle->setChecked(checked);
    if (auto* const box = as<KXCheckBox>()) box->setChecked(checked);
    return *this;
}

bool Widget::isChecked() const {
    if (const auto* const toggle = as<KXUISwitchButton>()) return toggle->getIsChecked();
    return as<KXCheckBox>() && as<KXCheckBox>()->getIsChecked();
}

void Widget::makeTabs(std::initializer_list<const char*> names, int checked) const {
    std::vector<KXUISwitchButtonExt*> tabs;
    // The number counts down to 0 at the chosen tab: with 1, the comparisons see 1, 0, -1 and the
    // second tab is checked. A negative number, or one past the end, checks none.
    for (const char* const name : names) tabs.push_back((*this)[name].check(checked-- == 0).as<KXUISwitchButtonExt>());
    KXUISwitchButtonExt::formGroup(tabs);
}

// ---- Texts ----

Widget Widget::setText(const std::string& text) const {
    if (auto* const label = as<KXUILabel>())
        label->setText(text);
    else if (auto* const button = as<KXUIButton>())
        button->setText(text);
    else if (auto* const box = as<KXUITextBox>())
        box->setText(text);
    else if (auto* const input = as<KXUITextInput>())
        input->getTextField()->getTextField()->setString(text);
    return *this;
}

std::string Widget::text() const {
    if (const auto* const label = as<KXUILabel>()) return label->getText();
    if (const auto* const button = as<KXUIButton>()) return button->getText();
    if (const auto* const box = as<KXUITextBox>()) return box->getText();
    return as<KXUITextInput>() ? as<KXUITextInput>()->getText() : "";
}

Widget Widget::setColor(int rgb) const {
    Color color;
    color.setARGB(0xFF000000 | static_cast<u32>(rgb));
    if (auto* const label = as<KXUILabel>()) label->setTextColor(color);
    if (auto* const button = as<KXUIButton>(); button && button->getLabel())
        button->getLabel()->setColor(color.toRGB());
    return *this;
}

// The reverse of setColor() for labels, red in the upper byte: 255, 128, 0 gives 0xFF8000. Other
// widgets give kParchment.
int Widget::color() const {
    const auto* const label = as<KXUILabel>();
    if (!label || !label->getLabel()) return kParchment;
    const engine::Color3 color = label->getLabel()->getColor();
    return color.r << 16 | color.g << 8 | color.b;
}

// The block returned hangs in this widget and is removed by the next setRichText(), so nobody
// should keep it past that.
KXTextShow* Widget::setRichText(const Text& text, const RichTextStyle& style) const {
    if (!node_) return nullptr;
    KXUIScrollNode* const list = scrollNode();
    const engine::Size room = list ? list->getContentSize() : size();
    KXTextShow* const block = KXTextShow::node(static_cast<int>(room.width), 0, {0, 0, 0, 1});
    block->setFontSize(style.size);
    if (!text.empty()) addColouredText(block, text, style.color, style.size, style.anchor);
    if (style.links) block->setTouch(style.links);
    // Comes after the text is in, since it needs the block's height. In a room of 100, a block of
    // 41 goes to 30, rounded from 29.5; a block of 120 stays at 0 instead of -10.
    if (style.middle) block->setPositionY(std::max(0.0f, std::round((room.height - block->getHeigh()) / 2)));
    block->setTag(kRichTextTag);
    if (as<KXUILabel>()) setText("");  // the layout's own is only a sample
    // The new block has the tag already but isn't added yet, so this takes only the earlier one.
    if (list)
        list->removeComponentByTag(kRichTextTag, /*cleanup=*/true);
    else
        node_->removeChildByTag(kRichTextTag);
    add(block).scrollTo(0, 0);
    return block;
}

std::string fullClockText(s64 seconds) {
    // A time that has run out shows zeros. 3725 gives 01:02:05; hours aren't cut at a day, so
    // 360000 gives 100:00:00.
    seconds = std::max<s64>(seconds, 0);
    return kxStringFormat("{0%02d}:{1%02d}:{2%02d}", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

std::string clockText(s64 seconds) {
    const std::string text = fullClockText(seconds);
    // Under an hour the leading 00: goes, so 125 gives 02:05; std::size counts the closing zero,
    // hence the -1.
    return seconds < 3600 ? text.substr(std::size("00:") - 1) : text;
}

// ---- What it holds ----

Widget Widget::setPicture(const std::string& file, bool stretch) const {
    if (!node_) return *this;
    node_->removeChildByTag(kPictureTag);
    if (auto* const box = as<KXImageBox>()) box->setImage(nullptr);
    if (as<KXUILabel>()) setText("");
    if (!file.empty()) updateIcon(node_, file, kPictureTag, stretch, /*inside=*/true);
    return *this;
}

Widget Widget::clearFrame() const {
    if (auto* const component = as<UIBaseComponent>()) component->setBaseRect(nullptr);
    if (auto* const button = as<KXUIButton>()) button->setBaseDown(nullptr);
    return *this;
}

Widget Widget::setProgress(s64 value, s64 maximum, const std::string& picture) const {
    // Amounts are s64 and may not fit the int or float of the bars, so the share goes in fixed
    // steps: 1 of 3 gives 3333, more than the maximum gives 10000, and a maximum of 0 or less
    // gives an empty bar.
    constexpr int kSteps = 10000;
    const double share = maximum > 0 ? static_cast<double>(value) / static_cast<double>(maximum) : 0;
    const int filled = static_cast<int>(std::clamp(share, 0.0, 1.0) * kSteps);
    if (auto* const gauge = as<KXGauge>()) {
        gauge->setRange(0, kSteps);
        gauge->setValue(static_cast<float>(filled));
    } else {
        updateProgress(filled, kSteps, node_, picture, kBarTag);
    }
    return *this;
}

Widget Widget::add(engine::Node* child) const {
    if (!node_ || !child) return *this;
    if (KXUIScrollNode* const list = scrollNode()) {
        list->addComponent(child);
        // The bounds follow each child here; makeRows() adds its rows past this method and resets
        // them once at the end.
        list->resetBounds();
    } else {
        node_->addChild(child);
    }
    return *this;
}

Widget Widget::clear() const {
    if (KXUIScrollNode* const list = scrollNode()) {
        list->removeAllComponent(/*cleanup=*/true);
        list->resetBounds();
    } else if (const auto* const widget = as<KXUIEComponent>()) {
        node_->eachChild([widget](engine::Node* child) {
            const auto* const inner = dynamic_cast<KXUIEComponent*>(child);
            // A layout widget with an empty node name, or a part that the widget itself knows,
            // belongs to the layout and stays. makeRows() names its copies, so they go; a copy
            // added in another way goes only if it has a node name.
            const bool ofLayout = inner ? inner->getNodeName().empty() : widget->verifyNode(child);
            if (!ofLayout && !dynamic_cast<Attached*>(child)) child->removeFromParent();
        });
    }
    return *this;
}

Widget Widget::clearAll(std::initializer_list<std::string_view> spared) const {
    // A list is emptied whole; the spared names don't count there.
    if (!node_ || scrollNode()) return clear();
    node_->eachChild([&, widget = as<KXUIEComponent>()](engine::Node* child) {
        const bool isInner = widget && widget->verifyNode(child);
        // Holding a spared widget at any depth is enough, since removing the holder would take it
        // away, too.
        const auto isOrHolds = [child](std::string_view name) {
            return Widget(child).name() == name || Widget(child)[std::string(name)];
        };
        const bool isSpared = std::ranges::any_of(spared, isOrHolds);
        if (!isInner && !isSpared && !dynamic_cast<Attached*>(child)) child->removeFromParent();
    });
    return *this;
}

Widget Widget::hideSamples() const {
    // Hidden, not removed, so the samples can still be found by name.
    if (node_) node_->eachChild([](engine::Node* child) { child->setVisible(false); });
    return *this;
}

Widget Widget::scrollTo(float x, float y) const {
    if (KXUIScrollNode* const list = scrollNode()) list->setCameraAt(x, y, /*center=*/false);
    return *this;
}

Widget Widget::scrollVertically() const {
    setScrolling(*this, /*horizontally=*/false, /*vertically=*/true);
    return *this;
}

Widget Widget::scrollHorizontally() const {
    setScrolling(*this, /*horizontally=*/true, /*vertically=*/false);
    return *this;
}

Widget Widget::holdStill() const {
    setScrolling(*this, /*horizontally=*/false, /*vertically=*/false);
    return *this;
}

Widget Widget::showSideBar(bool shown) const {
    if (KXUIScrollNode* const list = scrollNode()) list->setShowSideBar(shown);
    return *this;
}

Widget Widget::bounce(bool bounces) const {
    if (KXUIScrollNode* const list = scrollNode()) list->setElasticity(bounces);
    return *this;
}

// ---- Touches ----

Widget Widget::onTap(std::function<void()> action, const std::string& name) const {
    attach<TapAction>(node_, std::move(action), name);
    // A button keeps the enabled state it has, so one that was disabled stays so. Other widgets
    // are switched on, which undoes an earlier disable().
    return as<KXUIButton>() ? *this : enable();
}

Widget Widget::onDrag(std::function<void(engine::Point)> action) const {
    attach<DragAction>(node_, std::move(action));
    return enable();
}

bool Widget::tap() const {
    // The action may rebuild or close what it was tapped on, and with it this node; the reference
    // keeps the function alive until it has returned.
    const engine::Ref<TapAction> tapped = childOfClass<TapAction>(node_);
    if (!tapped || !tapped->action) return false;
    // Taken before the action, as the widget may be gone afterwards; from there on node_ isn't
    // touched.
    const std::string itsName = name();
    const std::string surface = as<UIBaseComponent>() ? surfaceFileOf(*as<UIBaseComponent>()) : "";
    tapped->action();
    if (!tapped->name.empty()) reportUIEvent(surface, itsName, "action" + tapped->name);
    return true;
}

bool Widget::drag(const engine::Point& at) const {
    // Held as in tap(), since the action may take this widget away.
    const engine::Ref<DragAction> dragged = childOfClass<DragAction>(node_);
    if (!dragged || !dragged->action) return false;
    dragged->action(at);
    return true;
}
