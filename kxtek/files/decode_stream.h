#pragma once

#include <string>
#include <vector>

#include "kxtek/base/int_types.h"

class InputStream;

/// Typed values from a stream. A value that isn't wholly there is 0 or empty, and the stream has failed.
///
/// Arrays are a u32 count and the elements, which are appended to the vector. False when the data can't
/// hold that many: nothing is appended then. Only kept: nothing in the game uses it.
template <bool kHighByteFirst>
class KXDecodeStream {
  public:
    static bool getBool(InputStream* in);
    static s8 getS8(InputStream* in);
    static u8 getUB8(InputStream* in);
    static s16 getS16(InputStream* in);
    static u16 getU16(InputStream* in);
    static s32 getS32(InputStream* in);
    static u32 getU32(InputStream* in);
    static s64 getS64(InputStream* in);
    static float getFloat(InputStream* in);
    static double getDouble(InputStream* in);
    /// A u16 length and the bytes; the text ends at the first zero byte among them.
    static std::string getString(InputStream* in);

    static bool getBoolArray(InputStream* in, std::vector<bool>& out);
    static bool getS8Array(InputStream* in, std::vector<s8>& out);
    static bool getUB8Array(InputStream* in, std::vector<u8>& out);
    static bool getS16Array(InputStream* in, std::vector<s16>& out);
    static bool getU16Array(InputStream* in, std::vector<u16>& out);
    static bool getS32Array(InputStream* in, std::vector<s32>& out);
    static bool getU32Array(InputStream* in, std::vector<u32>& out);
    static bool getS64Array(InputStream* in, std::vector<s64>& out);
    static bool getFloatArray(InputStream* in, std::vector<float>& out);
    static bool getDoubleArray(InputStream* in, std::vector<double>& out);
    static bool getStringArray(InputStream* in, std::vector<std::string>& out);
};

using KXDecodeStream_SM = KXDecodeStream<false>;  // least significant byte first: all our formats
using KXDecodeStream_DT = KXDecodeStream<true>;
