#pragma once

#include <type_traits>

#include "VarskMobileCom/Ui/base_ui/component.h"

class UIListItem;

/// Hears that an item was selected: a list of its items, and the list's owner of the list. In the call it may close the
/// whole panel. Nobody holds it.
class SelectedListner {
  public:
    virtual void itemSelected(UIListItem* item) = 0;

  protected:
    ~SelectedListner() = default;
};

/// The base of what stands in a UIBaseList. Only kept: nothing in the game uses it.
class UIListItem : public UIComponent {
  public:
    /// The list gives the item its size.
    virtual void setTouchSize(const engine::Size& size) = 0;

    /// Tells the listener of a selection, also when the item was selected already.
    virtual void setSelected(bool selected, bool withEffect);
    [[nodiscard]] bool selected() const { return selected_; }
    virtual void selectAgain() {}  // it was selected already
    /// The list, while it has the item; null for none.
    void addListner(SelectedListner* listener) { listener_ = listener; }

    /// `item->setActiveHandle(this, &Panel::openItem)`: called with the item at each tap on it. The target outlives the
    /// item.
    template <class T>
    void setActiveHandle(T* target, void (std::type_identity_t<T>::*handler)(engine::Object*)) {
        activeTarget_ = target;
        activeHandler_ = static_cast<ActiveHandler>(handler);
    }
    virtual void activate();

    /// Where the last tap was that selected the item, in its own space.
    [[nodiscard]] virtual const engine::Point& getItemTouchPoint() const { return itemTouchPoint_; }
    virtual void setItemTouchPoint(const engine::Point& point) { itemTouchPoint_ = point; }

  private:
    using ActiveHandler = void (engine::Object::*)(engine::Object*);

    SelectedListner* listener_ = nullptr;
    engine::Object* activeTarget_ = nullptr;
    ActiveHandler activeHandler_ = nullptr;
    engine::Point itemTouchPoint_;
    bool selected_ = false;
};
