/*
 * Converts stored view points to world points with the design height of the moment.
 */
#include "engine/run/touch.h"

#include "engine/run/director.h"

namespace engine {

Point Touch::getLocation() const { return Director::get().convertToGL(current_); }

Point Touch::getPreviousLocation() const { return Director::get().convertToGL(previous_); }

}  // namespace engine
