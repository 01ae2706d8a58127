#pragma once

#include "engine/base/geometry.h"
#include "engine/base/object.h"

namespace engine {

/// How a node with its children is seen. Drawing applies it about the node's anchor; the node's place, and with it
/// every conversion of points, stays as it is.
class Camera : public Object {
  public:
    AffineTransform view;
};

}  // namespace engine
