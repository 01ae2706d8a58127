/*
 * Keeps objects in the order they were added, duplicates included, and answers an index past the
 * end with null.
 */
#include "engine/base/array.h"

namespace engine {

Array* Array::create() { return autoreleased(new Array); }

Object* Array::copy() const { return new Array(*this); }

void Array::addObject(Object* object) { objects_.emplace_back(object); }

Object* Array::objectAtIndex(std::size_t index) const { return index < count() ? objects_[index].get() : nullptr; }

}  // namespace engine
