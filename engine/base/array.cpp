#include "engine/base/array.h"

#include <algorithm>

namespace engine {

Array* Array::create() { return autoreleased(new Array); }

Object* Array::copy() const { return new Array(*this); }

void Array::addObject(Object* object) { objects_.emplace_back(object); }

void Array::insertObject(Object* object, std::size_t index) {
    objects_.insert(objects_.begin() + static_cast<std::ptrdiff_t>(std::min(index, count())), Ref<Object>(object));
}

void Array::removeObject(Object* object) { removeObjectAtIndex(indexOfObject(object)); }

void Array::removeObjectAtIndex(std::size_t index) {
    if (index >= count()) return;
    const Ref<Object> last = objects_[index];  // its destructor may use this list
    objects_.erase(objects_.begin() + static_cast<std::ptrdiff_t>(index));
}

void Array::removeAllObjects() {
    std::vector<Ref<Object>> old;
    old.swap(objects_);
}

void Array::exchangeObjectAtIndex(std::size_t a, std::size_t b) {
    if (a < count() && b < count()) std::swap(objects_[a], objects_[b]);
}

std::size_t Array::indexOfObject(const Object* object) const {
    const auto found = std::find_if(begin(), end(), [object](const auto& entry) { return entry.get() == object; });
    return found == end() ? npos : static_cast<std::size_t>(found - begin());
}

Object* Array::objectAtIndex(std::size_t index) const { return index < count() ? objects_[index].get() : nullptr; }

}  // namespace engine
