/*
 * Turns packed texture files into GL textures in two stages: reading and decoding first, uploading
 * later. The file's ending selects a container, which is inflated and then searched for an entry
 * that one of the decoders accepts, or a bare PVR file, which goes straight to its decoder.
 * Entries are pointers into the object's own copy of the bytes, so that copy has to be in place
 * before the header is read. Upload fills the colour texture and, where there is separate alpha,
 * the mask.
 */
#include "kxtek/texture/zip_texture_data.h"

#include <bit>
#include <cstring>

#include "engine/gl/state.h"
#include "kxtek/base/strings.h"
#include "kxtek/files/decode_stream.h"
#include "kxtek/files/inflate.h"
#include "kxtek/files/input_stream.h"
#include "kxtek/files/load_data.h"
#include "kxtek/support/texture_atc.h"
#include "kxtek/support/texture_etc.h"
#include "kxtek/support/texture_pvr.h"

namespace {

using Decode = KXDecodeStream_SM;

constexpr u32 kLargestSide = 1 << 16;
// Tag 4, skipped bytes 13 and size 4, as KXTextureHeader::init reads them.
constexpr u32 kEntryHead = 21;

const u8* bytesOf(const std::string& data) { return reinterpret_cast<const u8*>(data.data()); }

/// A decoder that has read its data, or null.
template <class Decoder, class Read>
std::unique_ptr<Decoder> decoded(Read read, const u8* data, u32 size) {
    auto decoder = std::make_unique<Decoder>();
    // A decoder that refuses its data is dropped here, so callers need only test for null.
    if (!((*decoder).*read)(data, size)) return nullptr;
    return decoder;
}

std::unique_ptr<ZipTextureData> openContainer(const LoadedFile& file) {
    auto texture = std::make_unique<KXTextureData>();
    if (!texture->unzipKXRTextureData(file.data(), file.size())) return nullptr;
    return texture;
}

std::unique_ptr<ZipTextureData> openPvr(const LoadedFile& file) {
    auto texture = std::make_unique<TextureData_PVR>();
    // The braces build a string, which copies the bytes; the texture can therefore outlive the
    // loaded file.
    if (!texture->deTextureData({file.data(), file.size()})) return nullptr;
    return texture;
}

}  // namespace

std::unique_ptr<ZipTextureData> ZipTextureData::createZipTextureDataWithFile(const std::string& path) {
    // The ending is checked before anything is read, so any other name costs no file access.
    const bool isContainer = stringEndWith(path, ".kxr");
    if (!isContainer && !stringEndWith(path, ".pvr")) return nullptr;
    const LoadedFile file(path);
    if (!file) return nullptr;
    return isContainer ? openContainer(file) : openPvr(file);
}

bool ZipTextureData::upload(engine::GLTexture& color, engine::GLTexture& mask) {
    // Without a GL context nothing is uploaded, yet the call succeeds and the decoded data stays
    // for a later upload.
    if (!engine::gl::context()) return true;
    return initZipTexture(color) && (!hasZMask() || initZMaskData(mask));
}

bool KXTextureHeader::init(const char* data, int length) {
    constexpr int kShortest = 28;
    // The comparison covers four bytes, the zero after the letters included.
    if (length <= kShortest || std::memcmp(data, "KXR\0", 4) != 0) return false;
    ByteArrayInputStream in(data, length);
    in.skip(8);
    width = Decode::getU32(&in);
    height = Decode::getU32(&in);
    hasAlpha = Decode::getBool(&in);
    const u32 count = Decode::getU32(&in);
    // Subtracting 1 makes a side of 0 wrap to the largest u32, so one test admits just 1 to 65536.
    // The count is held to what the remaining bytes could contain: 100 bytes have room for at most
    // 4 entry heads of 21.
    if (width - 1 >= kLargestSide || height - 1 >= kLargestSide || count > in.bytesLeft() / kEntryHead) return false;
    entries.clear();
    for (u32 i = 0; i < count; ++i) {
        char tag[4];
        in.readAll(tag, sizeof tag);
        in.skip(13);
        const u32 size = Decode::getU32(&in);
        // This must come before the entry is stored: it keeps the entry's bytes inside the data
        // and makes the cast to int below lossless, as the whole length is an int.
        if (in.failed() || size > in.bytesLeft()) return false;
        // The entry refers to the caller's bytes and is valid only as long as they stay where they
        // are.
        entries.push_back({{tag, sizeof tag}, reinterpret_cast<const u8*>(data) + in.position(), size});
        in.skip(static_cast<int>(size));
    }
    return true;
}

KXTextureData::KXTextureData() = default;
KXTextureData::~KXTextureData() = default;

bool KXTextureData::unzipKXRTextureData(const char* file, u32 length) {
    constexpr u32 kPrefix = 8;
    if (length <= kPrefix) return false;
    u32 inflated;
    // Bytes 4 to 7 hold the inflated size in the machine's own byte order; the packed stream
    // starts at 8. memcpy is used because the address need not be aligned for a u32. If inflating
    // fails, the former content is untouched, as deTextureData is not reached.
    std::memcpy(&inflated, file + 4, sizeof inflated);
    std::string data;
    return inflateExactly(file + kPrefix, length - kPrefix, inflated, data) && deTextureData(std::move(data));
}

bool KXTextureData::deTextureData(std::string data) {
    // Releasing comes first because it also clears data_. The header is then read from data_ and
    // not from the argument, since moving a string may change the address of its bytes.
    releaseAll();
    data_ = std::move(data);
    KXTextureHeader header;
    if (header.init(data_.data(), static_cast<int>(data_.size()))) {
        width_ = header.width;
        height_ = header.height;
        // Sides are rounded up to a power of two: 300 becomes 512, 256 stays. A PVR entry replaces
        // these values with its own.
        piWidth_ = std::bit_ceil(width_);
        piHeight_ = std::bit_ceil(height_);
        hasAlpha_ = header.hasAlpha;
        // The order in the file decides: the first PVR or ATC entry that decodes ends the search,
        // and one that doesn't is passed over for the next.
        for (const KXTextureHeader::Entry& entry : header.entries)
            if (decode(entry)) break;
    }
    if (pvr_ || atc_ || etcColour_ || etcAlpha_) return true;
    releaseAll();
    return false;
}

/// True when the texture is complete. ETC1 goes on: its alpha may follow.
bool KXTextureData::decode(const KXTextureHeader::Entry& entry) {
    if (entry.tag == "PVR2" || entry.tag == "PVR4" || entry.tag == "PVR5") {
        pvr_ = decoded<CCTexturePVREX>(&CCTexturePVREX::decodePVRTexture, entry.data, entry.size);
        if (!pvr_) return false;
        pixelFormat_ = pvr_->getFormat();
        piWidth_ = pvr_->getWidth();
        piHeight_ = pvr_->getHeight();
        return true;
    }
    if (entry.tag == "ATCE" || entry.tag == "ATCI" || entry.tag == "ATC3") {
        atc_ = decoded<CCTextureATC>(&CCTextureATC::initialize, entry.data, entry.size);
        if (atc_) pixelFormat_ = engine::PixelFormat::ATC;
        return atc_ != nullptr;
    }
    if (entry.tag == "ETC1" || entry.tag == "ETCA") {
        auto etc = decoded<CCTextureETC>(&CCTextureETC::decodeKTXData, entry.data, entry.size);
        if (!etc) return false;
        pixelFormat_ = CCTextureETC::getFormat();
        (entry.tag == "ETCA" ? etcAlpha_ : etcColour_) = std::move(etc);
        // Worked out after every ETC entry, so colour and alpha may come in either order.
        hasZMask_ = etcAlpha_ != nullptr;
    }
    // ETC entries and unknown tags end here, which sends the loop on to the next entry.
    return false;
}

bool KXTextureData::initZipTexture(engine::GLTexture& texture) {
    // A decoder that fails to make its texture gives way to the next one present.
    if (pvr_ && pvr_->createTexture(texture)) return true;
    if (atc_ && atc_->createATCTexture(texture)) return true;
    return etcColour_ && etcColour_->createETCTexture(texture);
}

bool KXTextureData::initZMaskData(engine::GLTexture& texture) {
    return etcAlpha_ && etcAlpha_->createETCTexture(texture);
}

void KXTextureData::releaseAll() {
    pvr_.reset();
    atc_.reset();
    etcColour_.reset();
    etcAlpha_.reset();
    hasZMask_ = false;
    data_.clear();
}

TextureData_PVR::TextureData_PVR() = default;
TextureData_PVR::~TextureData_PVR() = default;

bool TextureData_PVR::deTextureData(std::string data) {
    // The bytes are moved into the member before decoding, so that the decoder reads from storage
    // that lives as long as this object.
    data_ = std::move(data);
    pvr_ = decoded<CCTexturePVREX>(&CCTexturePVREX::decodePVRTexture, bytesOf(data_), static_cast<u32>(data_.size()));
    if (!pvr_) {
        data_.clear();
        return false;
    }
    pixelFormat_ = pvr_->getFormat();
    // The sides are taken from the file as they are, with no rounding, so content and texture have
    // the same size.
    width_ = piWidth_ = pvr_->getWidth();
    height_ = piHeight_ = pvr_->getHeight();
    hasAlpha_ = pvr_->getHasAlpha();
    return true;
}

bool TextureData_PVR::initZipTexture(engine::GLTexture& texture) {
    const bool uploaded = pvr_ && pvr_->createTexture(texture);
    // Decoder and bytes are given up whether or not the upload worked. A second call therefore
    // returns false, and the file has to be opened again.
    pvr_.reset();
    data_.clear();
    return uploaded;
}
