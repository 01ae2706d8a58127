#pragma once

#include <concepts>
#include <functional>
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

#include "kxtek/base/int_types.h"

class MenuController;

/// What a panel's factory is called with: numbers and texts, in the factory's order.
class OpenerArgs {
  public:
    struct Value {
        template <class Number>
        requires std::integral<Number> || std::is_enum_v<Number> Value(Number value)
            : number(static_cast<s64>(value)) {}
        Value(std::string value) : text(std::move(value)) {}
        Value(const char* value) : text(value) {}

        s64 number = 0;
        std::string text;
    };

    OpenerArgs() = default;
    OpenerArgs(std::initializer_list<Value> values) : values_(values) {}
    explicit OpenerArgs(std::vector<Value> values) : values_(std::move(values)) {}

    // An argument that wasn't given is 0, or empty.
    [[nodiscard]] int operator[](std::size_t index) const { return static_cast<int>(wide(index)); }
    [[nodiscard]] s64 wide(std::size_t index) const { return index < size() ? values_[index].number : 0; }
    [[nodiscard]] std::string text(std::size_t index) const { return index < size() ? values_[index].text : ""; }
    [[nodiscard]] std::size_t size() const { return values_.size(); }

  private:
    std::vector<Value> values_;
};

/// Lets the world, the HUD and links reach a panel without knowing it. A feature has one for each of its ways in:
///
///     const PanelOpener kMailOpener{"MailUI", [](const OpenerArgs& args) { return MailUI::node(args[0]); }};
///
/// The name is the panel's class, or "Class::factory" for a second factory; it is a literal, and taken once. An opener
/// that only asks the server, or that shows its panel itself, answers null.
class PanelOpener {
  public:
    using Factory = std::function<MenuController*(const OpenerArgs&)>;

    PanelOpener(std::string_view name, Factory factory);
    ~PanelOpener();
    PanelOpener(const PanelOpener&) = delete;
    PanelOpener& operator=(const PanelOpener&) = delete;

    [[nodiscard]] static std::vector<std::string_view> names();  // sorted

  private:
    std::string_view name_;
};

/// The panel, in the pool and not yet shown. Null when its factory gives none; also, with a line in the log, when no
/// feature has this name.
[[nodiscard]] MenuController* makePanel(std::string_view name, const OpenerArgs& args = {});
/// Makes the panel and hands it to the UI layer's manager, as setMenuController does. Null as above, and while no game
/// runs.
MenuController* openPanel(std::string_view name, const OpenerArgs& args = {}, bool closeCurrent = false,
                          bool toFront = true);
