#pragma once

#include <malloc.h>

#include <cstddef>

// Only programs with the sanitizer have it.
extern "C" std::size_t __sanitizer_get_current_allocated_bytes() __attribute__((weak));

/// What the program has allocated now.
inline std::size_t heapBytes() {
    return __sanitizer_get_current_allocated_bytes ? __sanitizer_get_current_allocated_bytes() : mallinfo2().uordblks;
}
