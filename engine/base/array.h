#pragma once

#include <vector>

#include "engine/base/object.h"

namespace engine {

/// An ordered list that is itself shared by reference. It retains its members while they are listed.
class Array : public Object {
  public:
    static constexpr std::size_t npos = static_cast<std::size_t>(-1);

    /// An empty list in the pool.
    static Array* create();

    [[nodiscard]] Object* copy() const override;  // the copy lists the same objects

    void addObject(Object* object);
    /// Positions beyond the end append.
    void insertObject(Object* object, std::size_t index);
    /// Removes the first entry of this object; an object that isn't listed changes nothing.
    void removeObject(Object* object);
    void removeObjectAtIndex(std::size_t index);
    void removeAllObjects();
    void exchangeObjectAtIndex(std::size_t a, std::size_t b);

    [[nodiscard]] std::size_t count() const { return objects_.size(); }
    [[nodiscard]] std::size_t indexOfObject(const Object* object) const;  // npos when missing
    [[nodiscard]] bool containsObject(const Object* object) const { return indexOfObject(object) != npos; }
    /// Null outside the list.
    [[nodiscard]] Object* objectAtIndex(std::size_t index) const;
    [[nodiscard]] Object* lastObject() const { return objectAtIndex(count() - 1); }

    [[nodiscard]] auto begin() const { return objects_.begin(); }
    [[nodiscard]] auto end() const { return objects_.end(); }

  private:
    std::vector<Ref<Object>> objects_;
};

}  // namespace engine
