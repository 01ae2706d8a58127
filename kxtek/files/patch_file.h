#pragma once

#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

#include "kxtek/base/int_types.h"

class InputStream;

/// One open patch archive. Reads come from any thread and don't wait for each other.
class SysFileStream {
  public:
    explicit SysFileStream(std::string path) : path_(std::move(path)) {}
    ~SysFileStream() { close(); }
    SysFileStream(const SysFileStream&) = delete;
    SysFileStream& operator=(const SysFileStream&) = delete;

    bool open();
    void close();
    /// `offset` counts from the start of the data area. False, and one log line, when not all of it is there.
    bool readTrunk(char* buffer, s64 offset, s64 size) const;

    [[nodiscard]] const std::string& path() const { return path_; }
    void setDataStart(s64 position) { dataStart_ = position; }

  private:
    std::string path_;
    int file_ = -1;
    s64 dataStart_ = 0;
};

/// The index entry of one file.
struct SysFileReadData {
    /// Reads one entry record; the stream has failed when it is cut off.
    void load(InputStream* in);

    s32 valueA = 0;  // kept for the tools that write archives
    s32 valueB = 0;
    s32 offset = 0;  // in the archive's data area
    s32 size = 0;
    s64 version = 0;
    std::string name;
    std::string key;
    std::string tailText;
    const SysFileStream* archive = nullptr;
};

/// Files of all loaded patch archives, by name: "/config/a.ini", letter case counts. Of two entries for one
/// name the greater version is served, of equal ones the first loaded. Archives and entries live as long as
/// the store, so what it hands out stays good while others load more.
class PatchFile {
  public:
    PatchFile() = default;
    virtual ~PatchFile();
    PatchFile(const PatchFile&) = delete;
    PatchFile& operator=(const PatchFile&) = delete;

    /// A full path. A damaged archive is refused whole.
    virtual bool load(const char* path);
    /// Entries read so far, those that lost to another version too.
    virtual int getSysFileReadDataCount() const;
    /// A new buffer for the caller to free(); null, with `size` 0, when there is no such file.
    virtual char* getData(const SysFileReadData* entry) const;
    virtual char* getData(const std::string& name, u32& size) const;
    virtual const SysFileReadData* findSysFileReadData(const std::string& name) const;
    virtual bool exist(const std::string& name) const;

    // Only kept: nothing in the game calls these.
    virtual bool validate() { return true; }
    /// Appends the entries that are served, in the order of their keys.
    virtual void getSysFileReadData(std::vector<const SysFileReadData*>& out) const;
    virtual void insertSysFileReadData(std::unique_ptr<SysFileReadData> entry);
    virtual u64 getHASHString(const std::string& name) const;

  private:
    void merge(std::unique_ptr<SysFileReadData> entry);

    mutable std::mutex mutex_;
    std::map<std::string, std::vector<const SysFileReadData*>> index_;
    std::vector<std::unique_ptr<SysFileReadData>> entries_;
    std::vector<std::unique_ptr<SysFileStream>> archives_;
};

/// MurmurHash2 with 64 bits, as made for machines of 32.
[[nodiscard]] u64 MurmurHash64B(const void* data, int length, u32 seed);
