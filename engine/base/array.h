#pragma once

#include <vector>

#include "engine/base/object.h"

namespace engine {

/// An ordered list that is itself shared by reference. It retains its members while they are listed.
class Array : public Object {
  public:
    /// An empty list in the pool.
    static Array* create();

    [[nodiscard]] Object* copy() const override;  // the copy lists the same objects

    void addObject(Object* object);

    [[nodiscard]] std::size_t count() const { return objects_.size(); }
    /// Null outside the list.
    [[nodiscard]] Object* objectAtIndex(std::size_t index) const;

    [[nodiscard]] auto begin() const { return objects_.begin(); }
    [[nodiscard]] auto end() const { return objects_.end(); }

  private:
    std::vector<Ref<Object>> objects_;
};

}  // namespace engine
