#pragma once

namespace engine {

/// As many bytes as one byte of a deflate stream can become. A file that promises more is damaged, and nothing is sized
/// by its word.
inline constexpr unsigned kBestDeflateRatio = 1040;

}  // namespace engine
