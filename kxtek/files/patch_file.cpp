/*
 * Loads patch archives and serves the files in them. load() reads and checks the whole index
 * first, then merges its entries under mutex_; a lookup goes from a name to its digest to the
 * entry, and contents are read from disk only when getData asks. index_ points to the entries that
 * are served, entries_ owns them all and archives_ the open files. Nothing leaves the last two
 * before the destructor, so entries can be used after the lock is released.
 */
#include "kxtek/files/patch_file.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <fstream>

#include "engine/base/log.h"
#include "kxtek/base/md5.h"
#include "kxtek/base/strings.h"
#include "kxtek/files/decode_stream.h"
#include "kxtek/files/input_stream.h"
#include "kxtek/files/load_data.h"

namespace {

using Decode = KXDecodeStream_SM;

constexpr int kMagicLength = 4;
// 8 + 4 * 4 + 8 bytes of numbers, as SysFileReadData::load reads them, and 2 for each empty text.
// It must change with the record.
constexpr int kShortestEntry = 38;  // an entry record whose three texts are empty

bool readMagic(InputStream& in, const char* magic) {
    char found[kMagicLength];
    return in.readAll(found, kMagicLength) && dataEquals(found, magic, kMagicLength);
}

struct Archive {
    s64 dataStart = 0;
    std::vector<std::unique_ptr<SysFileReadData>> entries;
};

/// Everything but the files themselves. False when any of it can't be true.
bool readIndex(InputStream& in, Archive& archive) {
    if (!readMagic(in, "KXHD")) return false;
    Decode::getU32(&in);
    // The offset just behind the closing mark, which starts at end - 4.
    const s64 end = Decode::getS64(&in);
    if (!readMagic(in, "KXEN")) return false;
    const s32 count = Decode::getS32(&in);
    // Checked before reserve(), so that a wrong count can't ask for much memory: 3800 bytes left
    // allow at most 100 entries.
    if (count < 0 || static_cast<u32>(count) > in.bytesLeft() / kShortestEntry) return false;
    archive.entries.reserve(static_cast<std::size_t>(count));
    for (s32 i = 0; i < count && !in.failed(); ++i)
        archive.entries.emplace_back(std::make_unique<SysFileReadData>())->load(&in);
    if (!readMagic(in, "KXTR")) return false;

    archive.dataStart = in.position();
    // What lies between the index and the closing mark. With dataStart 1000 and end 5004 that is
    // 4000 bytes; an entry at 3900 with 200 bytes would reach 4100, and the archive is refused.
    const s64 dataSize = end - kMagicLength - archive.dataStart;
    if (dataSize < 0 || end > INT32_MAX) return false;
    for (const auto& entry : archive.entries)
        if (entry->offset < 0 || entry->size < 0 || s64{entry->offset} + entry->size > dataSize) return false;
    // position() takes an int, hence the limit on end above. A file that was cut short has no mark
    // here.
    in.position(static_cast<int>(end - kMagicLength));
    return readMagic(in, "KXED");
}

}  // namespace

bool SysFileStream::open() {
    close();
    file_ = ::open(path_.c_str(), O_RDONLY | O_CLOEXEC);
    return file_ >= 0;
}

void SysFileStream::close() {
    if (file_ >= 0) ::close(file_);
    file_ = -1;
}

bool SysFileStream::readTrunk(char* buffer, s64 offset, s64 size) const {
    for (s64 done = 0; done < size;) {
        // pread leaves the shared file offset alone, so threads can read at once. It may give less
        // than asked: after 60 of 100 bytes the next round asks for 40 at offset + 60.
        const ssize_t got =
            ::pread(file_, buffer + done, static_cast<std::size_t>(size - done), dataStart_ + offset + done);
        if (got <= 0) {
            engine::logWarning("FileSystem : [%s] is cut short", path_.c_str());
            return false;
        }
        done += got;
    }
    return true;
}

void SysFileReadData::load(InputStream* in) {
    Decode::getS64(in);
    valueA = Decode::getS32(in);
    valueB = Decode::getS32(in);
    offset = Decode::getS32(in);
    size = Decode::getS32(in);
    version = Decode::getS64(in);
    name = Decode::getString(in);
    // index_ compares keys byte by byte, so their letter case is settled here.
    key = toLowerCase(Decode::getString(in));
    tailText = Decode::getString(in);
}

PatchFile::~PatchFile() {
    for (const auto& archive : archives_) engine::logDebug("FileSystem : [%s] unload!", archive->path().c_str());
}

bool PatchFile::load(const char* path) {
    engine::logDebug("FileSystem : [%s] init...", path);
    auto stream = std::make_unique<SysFileStream>(path);
    std::ifstream file(path, std::ios::binary);
    if (!file || !stream->open()) return false;
    FileInputStream in(&file);
    Archive archive;
    if (!readIndex(in, archive)) {
        engine::logWarning("FileSystem : [%s] is no patch archive or damaged", path);
        return false;
    }
    // Set before any entry is merged, as readTrunk uses it without a lock.
    stream->setDataStart(archive.dataStart);
    {
        const std::lock_guard lock(mutex_);
        for (auto& entry : archive.entries) {
            // The raw pointer holds: moving the unique_ptr into archives_ doesn't move the stream
            // itself.
            entry->archive = stream.get();
            merge(std::move(entry));
        }
        archives_.push_back(std::move(stream));
    }
    engine::logInfo("FileSystem : [%s] (%d files) loaded!", path, static_cast<int>(archive.entries.size()));
    return true;
}

int PatchFile::getSysFileReadDataCount() const {
    const std::lock_guard lock(mutex_);
    return static_cast<int>(entries_.size());
}

void PatchFile::getSysFileReadData(std::vector<const SysFileReadData*>& out) const {
    const std::lock_guard lock(mutex_);
    for (const auto& group : index_) out.insert(out.end(), group.second.begin(), group.second.end());
}

char* PatchFile::getData(const SysFileReadData* entry) const {
    auto* buffer = static_cast<char*>(std::malloc(static_cast<std::size_t>(entry->size)));
    // Entries inserted without an archive give null, as does a read that falls short.
    if (buffer && entry->archive && entry->archive->readTrunk(buffer, entry->offset, entry->size)) return buffer;
    std::free(buffer);
    return nullptr;
}

char* PatchFile::getData(const std::string& name, u32& size) const {
    const SysFileReadData* entry = findSysFileReadData(name);
    char* data = entry ? getData(entry) : nullptr;
    size = data ? static_cast<u32>(entry->size) : 0;
    return data;
}

const SysFileReadData* PatchFile::findSysFileReadData(const std::string& name) const {
    if (getSysFileReadDataCount() == 0) return nullptr;  // digests cost time, the first one most
    // Worked out before locking, so that no other thread waits for it.
    const std::string key = getMd5WithString(name);
    const std::lock_guard lock(mutex_);
    const auto group = index_.find(key);
    // merge leaves no group empty, so front() exists.
    return group == index_.end() ? nullptr : group->second.front();
}

bool PatchFile::exist(const std::string& name) const { return findSysFileReadData(name) != nullptr; }

void PatchFile::insertSysFileReadData(std::unique_ptr<SysFileReadData> entry) {
    const std::lock_guard lock(mutex_);
    merge(std::move(entry));
}

void PatchFile::merge(std::unique_ptr<SysFileReadData> entry) {
    // The caller holds mutex_, which can't be locked twice; load() therefore calls this and not
    // insertSysFileReadData. With version 3 in place, 5 takes over, and then a second 5 or a 4
    // changes nothing in the index.
    std::vector<const SysFileReadData*>& group = index_[entry->key];
    const auto rival = std::find_if(group.begin(), group.end(),
                                    [&](const SysFileReadData* other) { return other->name == entry->name; });
    if (rival == group.end()) {
        group.push_back(entry.get());
    } else if ((*rival)->version < entry->version) {
        engine::logDebug("FileSystem update version : %s - %lld -> %lld", entry->name.c_str(),
                         static_cast<long long>((*rival)->version), static_cast<long long>(entry->version));
        group.erase(rival);
        group.push_back(entry.get());
    }
    entries_.push_back(std::move(entry));  // also the loser: another thread may be reading through it
}

u64 PatchFile::getHASHString(const std::string& name) const {
    return MurmurHash64B(name.data(), static_cast<int>(name.size()), 0xEE6B27EE);
}

u64 MurmurHash64B(const void* data, int length, u32 seed) {
    constexpr u32 kFactor = 0x5bd1e995;
    const auto* bytes = static_cast<const u8*>(data);
    u32 high = seed ^ static_cast<u32>(length);
    u32 low = 0;
    const auto take = [&](u32& half) {
        u32 word;
        std::memcpy(&word, bytes, sizeof word);
        bytes += sizeof word;
        length -= 4;
        word *= kFactor;
        word ^= word >> 24;
        half = half * kFactor ^ word * kFactor;
    };
    while (length >= 8) {
        take(high);
        take(low);
    }
    // Of 15 bytes the loop takes 8; 4 more go into high, and the last 3 into low, shifted by 0, 8
    // and 16 bits.
    if (length >= 4) take(high);
    if (length > 0) {
        for (int i = length; i-- > 0;) low ^= static_cast<u32>(bytes[i]) << (8 * i);
        low *= kFactor;
    }
    // Shifts bind tighter than ^. Each line uses the half that the line before has changed, so
    // their order is part of the result.
    high = (high ^ low >> 18) * kFactor;
    low = (low ^ high >> 22) * kFactor;
    high = (high ^ low >> 17) * kFactor;
    low = (low ^ high >> 19) * kFactor;
    return u64{high} << 32 | low;
}
