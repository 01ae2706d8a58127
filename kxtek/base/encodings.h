#pragma once

#include <string>
#include <string_view>

#include "kxtek/base/int_types.h"

/// RFC 4648 with "=" padding, without line breaks.
[[nodiscard]] std::string base64Encode(std::string_view bytes);
/// Ends at the first "=" or other character outside the alphabet.
[[nodiscard]] std::string base64Decode(std::string_view text);

/// Each byte to the power of `exponent`, modulo `modulus`, as four bytes, lowest first. A scrambling, not
/// encryption: equal bytes give equal results.
[[nodiscard]] std::string rsaEncrypt(u32 exponent, u32 modulus, std::string_view bytes);
