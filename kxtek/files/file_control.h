#pragma once

#include <cstdio>
#include <memory>
#include <string>
#include <vector>

#include "kxtek/base/int_types.h"

/// Which of the three writable folders relative names belong to.
enum eDirectoryLocation { kRootLocation = 0, kSdCardLocation = 1, kWritableLocation = 2 };

/// An open file, and the process's rules for where files lie. A relative name means the writable folder unless
/// a line says otherwise. Set the places at start; resolving names is safe from any thread.
class FileControl {
  public:
    // Where to look: bits that can be joined.
    static constexpr short kPackage = 1;
    static constexpr short kWritable = 2;

    // An open file.

    /// `mode` is that of fopen. A file of the app package is read whole and answers only getFileSize(),
    /// getFileData() and the line reader; one that the package lacks is opened as a plain path when only
    /// kPackage is asked for. Null when there is nothing to open.
    [[nodiscard]] static std::unique_ptr<FileControl> createFileControl(const std::string& name,
                                                                        const std::string& mode, short location,
                                                                        bool createParents);
    FileControl() = default;
    virtual ~FileControl();
    FileControl(const FileControl&) = delete;
    FileControl& operator=(const FileControl&) = delete;
    virtual bool init(const std::string& name, const std::string& mode, short location, bool createParents);

    [[nodiscard]] bool isWriteable() const { return mode_ != "r" && mode_ != "rb"; }
    [[nodiscard]] bool isReadable() const { return mode_ != "w" && mode_ != "wb"; }
    /// Moves the read position to the start when it has to look.
    u32 getFileSize();
    /// The whole content, which lives with the object; null when it is empty or can't be read.
    char* getFileData();
    int writeData(const void* data, u32 length);  // the count written
    int getData(void* buffer, u32 length);        // the count read
    int refresh();                                // flushes
    [[nodiscard]] std::FILE* getFileHandle() const { return stream_; }

    // Where files lie.

    /// Told once at start: whether there is a card, the inner storage's path and the card's.
    static void setSDCardData(bool hasSDCard, const char* innerPath, const char* sdCardPath);
    [[nodiscard]] static const char* getSdCardPath();
    /// From then on the writable folder is this folder of the card. False, and the platform's own writable
    /// folder again, when it can't be made.
    static bool setWriteablePathInSD(const std::string& folder);
    static void cdUserDirectory(eDirectoryLocation location);
    [[nodiscard]] static eDirectoryLocation getUserLocation();
    static bool addSkipBackupAttribute(const std::string& path);  // not on this platform: false

    [[nodiscard]] static std::string fullWritePathFromRelative(const char* name, bool skipConvert);

    [[nodiscard]] static bool isFileExistInAndroidZip(const std::string& name);  // in the app package
    /// With kPackage in `location` only the package counts.
    [[nodiscard]] static bool isFileOrDirExist(const std::string& name, short location);

    // Work on the writable folder.

    static bool touch(const std::string& name);  // makes or empties the file
    static bool createFileParentsDir(const std::string& name);
    static bool createDir(const std::string& name);  // true also when it exists
    static bool createDirRecursion(const std::string& name);
    // Both return the count written. The first one writes all or nothing: when the disk is full, or the program ends
    // meanwhile, the former file stays. With `synced` that also holds for a power cut: it waits for the disk.
    static u32 saveDataToFile(const std::string& name, const void* data, u32 length, bool createParents,
                              bool synced = false);
    static u32 addDataToFile(const std::string& name, const u8* data, u32 length);
    static bool removeFile(const std::string& name);
    static bool removeDir(const std::string& name);  // an empty one
    /// Also takes a full path. Links are removed, never followed.
    static bool removeDirRecursion(const std::string& name);
    /// Appends the bare names of a folder's entries, unsorted; returns how many. Also takes a full path.
    static int searchAllFile(const std::string& folder, std::vector<std::string>& names);

    // Only kept: nothing in the game calls these.
    int seek(long offset, int whence);
    [[nodiscard]] const std::string& getFullPath() const { return fullPath_; }
    /// The next line that isn't blank; false at the end.
    bool getLineTextWithAllData(std::string& line);
    /// The first line of a buffer. Returns what follows it and its line ends; null when the line is empty.
    static const u8* getLineTextFromBuf(std::string& line, const u8* buffer, u32 length);
    /// Copies the whole content. False for the file itself.
    bool saveToFile(const std::string& name, bool createParents);

    // Little-endian values at the stream's position; 0 or empty past the end. Writes return the count written
    // last.
    bool readBool();  // true for exactly 1
    char readChar();
    short readShort();
    int readInt();
    std::string readString();  // a 4-byte count and the bytes
    int writeBool(bool value);
    int writeChar(char value);
    int writeShort(short value);
    int writeInt(int value);
    int writeString(const std::string& text);  // up to its first zero byte

    [[nodiscard]] static const std::string& getWriteablePathInSD();
    /// A folder below the writable one that all names belong to from now on; empty for none.
    static bool setRootPath(const std::string& folder);
    [[nodiscard]] static const std::string& getRootPath();
    [[nodiscard]] static const std::string& getRootPath(eDirectoryLocation location);
    /// Changes every relative name before it is resolved; null for none.
    static void setPathConvertFunc(void (*convert)(std::string&));
    /// Opens another file as the app package.
    static void setResourcePath(const std::string& path);
    /// `name` in the folder of `relativeFile`.
    [[nodiscard]] static std::string fullWritePathFromRelativeFile(const char* name, const char* relativeFile);

    // The packaged name, else the writable path, else empty.
    [[nodiscard]] static std::string fullPathFromRelativePathIfExist(const char* name);
    [[nodiscard]] static std::string fullPathFromRelativeFileIfExist(const char* name, const char* relativeFile);

    static bool renameFile(const std::string& from, const std::string& to);

  private:
    std::FILE* stream_ = nullptr;  // null for a file of the app package
    std::vector<u8> content_;
    bool contentRead_ = false;
    std::size_t lineCursor_ = 0;
    u32 size_ = 0;  // 0: not known
    std::string fullPath_;
    std::string mode_;
};

/// Switches the user location for as long as it lives.
class UserLocationScope {
  public:
    explicit UserLocationScope(eDirectoryLocation location) : previous_(FileControl::getUserLocation()) {
        FileControl::cdUserDirectory(location);
    }
    ~UserLocationScope() { FileControl::cdUserDirectory(previous_); }
    UserLocationScope(const UserLocationScope&) = delete;
    UserLocationScope& operator=(const UserLocationScope&) = delete;

  private:
    eDirectoryLocation previous_;
};

/// Up to `length` bytes; the count read.
u32 readFileToEnd(void* buffer, u32 length, std::FILE* file);
