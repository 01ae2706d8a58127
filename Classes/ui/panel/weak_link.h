#pragma once

#include <memory>

/// A pointer to an object that somebody else owns. It is null once that has gone.
template <class T>
class WeakLink {
  public:
    WeakLink() = default;
    [[nodiscard]] T* get() const { return place_ ? *place_ : nullptr; }
    friend bool operator==(const WeakLink& link, const T* object) { return link.get() == object; }

  private:
    template <class>
    friend class LinkTarget;
    explicit WeakLink(std::shared_ptr<T*> place) : place_(std::move(place)) {}
    std::shared_ptr<T*> place_;
};

/// What an object has to be linked to: `LinkTarget<Panel> links_{this};`
template <class T>
class LinkTarget {
  public:
    explicit LinkTarget(T* self) : place_(std::make_shared<T*>(self)) {}
    ~LinkTarget() { *place_ = nullptr; }
    LinkTarget(const LinkTarget&) = delete;
    LinkTarget& operator=(const LinkTarget&) = delete;
    [[nodiscard]] WeakLink<T> link() const { return WeakLink<T>(place_); }

  private:
    std::shared_ptr<T*> place_;
};
