#pragma once

#include <cstddef>

namespace engine {

/// How many nodes exist, on the stage or off it: for whoever looks for leaks. GL thread.
[[nodiscard]] std::size_t countNodes();
/// How often a label has drawn the picture of its text so far.
[[nodiscard]] std::size_t countRenderedLabels();

}  // namespace engine
