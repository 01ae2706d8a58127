/*
 * Decodes numbers, texts and counted arrays from an InputStream, in the byte order that the
 * template argument names. Single values go through getValue, arrays through getCount first, which
 * checks the stored u32 count against the bytes left. Array getters append to `out`. The single
 * getters report no failure themselves; the stream keeps it, and callers ask failed().
 */
#include "kxtek/files/decode_stream.h"

#include <algorithm>
#include <bit>
#include <cstring>

#include "kxtek/files/input_stream.h"

namespace {

// True when the stream's byte order differs from the machine's, so that values must be turned
// after reading.
template <bool kHighByteFirst>
constexpr bool kForeign = kHighByteFirst != (std::endian::native == std::endian::big);

template <class Value>
void turnBytes(Value& value) {
    auto* bytes = reinterpret_cast<unsigned char*>(&value);
    std::reverse(bytes, bytes + sizeof value);
}

template <class Value, bool kHighByteFirst>
Value getValue(InputStream* in) {
    Value value{};
    in->readAll(&value, sizeof value);
    if constexpr (kForeign<kHighByteFirst>) turnBytes(value);
    return value;
}

/// The count of an array whose elements take at least `width` bytes each; false when that can't be.
template <bool kHighByteFirst>
bool getCount(InputStream* in, std::size_t width, std::size_t& count) {
    count = getValue<u32, kHighByteFirst>(in);
    // Checked before any memory is taken for the elements. Dividing avoids the overflow that count
    // * width could have: with 10 bytes left and a width of 4, 2 passes and 3 fails.
    if (count > in->bytesLeft() / width) in->fail();
    return !in->failed();
}

template <bool kHighByteFirst, class Value>
bool getArray(InputStream* in, std::vector<Value>& out) {
    std::size_t count;
    if (!getCount<kHighByteFirst>(in, sizeof(Value), count)) return false;
    // With nothing appended, out[before] below would lie past the end.
    if (count == 0) return true;
    const std::size_t before = out.size();
    out.resize(before + count);
    in->readAll(&out[before], count * sizeof(Value));
    if constexpr (kForeign<kHighByteFirst>) std::for_each(out.begin() + before, out.end(), turnBytes<Value>);
    return true;
}

}  // namespace

#define GETTERS(Value, name)                                                                          \
    template <bool kHighByteFirst>                                                                    \
    Value KXDecodeStream<kHighByteFirst>::get##name(InputStream* in) {                                \
        return getValue<Value, kHighByteFirst>(in);                                                   \
    }                                                                                                 \
    template <bool kHighByteFirst>                                                                    \
    bool KXDecodeStream<kHighByteFirst>::get##name##Array(InputStream* in, std::vector<Value>& out) { \
        return getArray<kHighByteFirst>(in, out);                                                     \
    }

GETTERS(s8, S8)
GETTERS(u8, UB8)
GETTERS(s16, S16)
GETTERS(u16, U16)
GETTERS(s32, S32)
GETTERS(u32, U32)
GETTERS(s64, S64)
GETTERS(float, Float)
GETTERS(double, Double)
#undef GETTERS

template <bool kHighByteFirst>
bool KXDecodeStream<kHighByteFirst>::getBool(InputStream* in) {
    return getUB8(in) != 0;
}

template <bool kHighByteFirst>
bool KXDecodeStream<kHighByteFirst>::getBoolArray(InputStream* in, std::vector<bool>& out) {
    // std::vector<bool> packs its elements and offers no bytes to read into, so they take this
    // detour; a failure leaves `out` untouched.
    std::vector<u8> bytes;
    if (!getUB8Array(in, bytes)) return false;
    std::transform(bytes.begin(), bytes.end(), std::back_inserter(out), [](u8 byte) { return byte != 0; });
    return true;
}

template <bool kHighByteFirst>
std::string KXDecodeStream<kHighByteFirst>::getString(InputStream* in) {
    std::string text(getU16(in), '\0');
    if (text.empty() || !in->readAll(text.data(), text.size())) return {};
    // The stream has moved past the whole stored length, even when a zero byte ends the text
    // earlier. Without one, find gives npos and the size stays.
    text.resize(std::min(text.find('\0'), text.size()));
    return text;
}

template <bool kHighByteFirst>
bool KXDecodeStream<kHighByteFirst>::getStringArray(InputStream* in, std::vector<std::string>& out) {
    std::size_t count;
    // Even an empty text takes the two bytes of its length, so 10 bytes left allow 5 texts at
    // most.
    if (!getCount<kHighByteFirst>(in, sizeof(u16), count)) return false;
    const std::size_t before = out.size();
    out.reserve(before + count);
    for (std::size_t i = 0; i < count && !in->failed(); ++i) out.push_back(getString(in));
    // Takes back the texts read before the failure, so `out` gets all of them or none.
    if (in->failed()) out.resize(before);
    return !in->failed();
}

// The members are defined in this source file, so other files can link only to the two forms
// instantiated here.
template class KXDecodeStream<false>;
template class KXDecodeStream<true>;
