#pragma once

#include <cstddef>

/// How often this thread has called operator new. `allocations() - before` says whether a frame is really idle.
[[nodiscard]] std::size_t allocations();
