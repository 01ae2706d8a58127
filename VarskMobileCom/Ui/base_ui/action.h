#pragma once

#include <string>

#include "engine/base/object.h"

class UIComponent;

/// What a tap on a component means: a name, and a value that only its owner understands.
class Action : public engine::Object {
  public:
    explicit Action(std::string name) : name_(std::move(name)) {}

    [[nodiscard]] const std::string& toString() const { return name_; }
    void setActionData(void* data) { data_ = data; }  // not owned; null at start
    [[nodiscard]] void* getActionData() const { return data_; }

    // Only kept: nothing in the game calls this.
    [[nodiscard]] bool equals(const Action* other) const { return other && other->name_ == name_; }

  private:
    std::string name_;
    void* data_ = nullptr;
};

/// An action that happens now. It lives as long as the call that it comes with.
struct ActionEvent {
    UIComponent* source = nullptr;  // null when no component fired it
    Action* action = nullptr;       // null when the component has none
};

/// Hears of the actions of the components it is given to. They don't hold it: it outlives them or takes itself out.
class ActionListener {
  public:
    virtual void itemAction(UIComponent* source, ActionEvent* event) = 0;
    /// A pop-up that it listens to has left the scene.
    virtual void imClosed() {}

  protected:
    ~ActionListener() = default;
};
