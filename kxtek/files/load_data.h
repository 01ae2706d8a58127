#pragma once

#include <initializer_list>
#include <string>
#include <vector>

#include "kxtek/base/int_types.h"

class PatchFile;

// Whole files by name, from any thread. "res://" names a file of the app package (without any package, a
// plain path), "save://" one of the writable folder, "patch://" one of the patch store. A name without a
// scheme is looked up in the patch store and then in the app package. No name leads out of these places.

/// A new buffer for the caller to free(), without a terminating zero; null with `size` 0 when there is no
/// such file. Outside the patch store an empty file counts as none.
[[nodiscard]] char* loadData(const char* name, u32& size);

/// The count comes first. Whoever receives it frees the buffer with free().
struct FileData {
    u32 size = 0;
    u8* data = nullptr;
};
[[nodiscard]] FileData loadData(const char* name);

/// The same for everyday use: `if (const LoadedFile file("res://a.bin"); file) parse(file.data(), file.size());`
class LoadedFile {
  public:
    explicit LoadedFile(const std::string& name) : data_(loadData(name.c_str(), size_)) {}
    ~LoadedFile();
    LoadedFile(const LoadedFile&) = delete;
    LoadedFile& operator=(const LoadedFile&) = delete;

    explicit operator bool() const { return data_ != nullptr; }
    [[nodiscard]] const char* data() const { return data_; }
    [[nodiscard]] u32 size() const { return size_; }

  private:
    u32 size_ = 0;
    char* data_;
};

// The places themselves, for names without their scheme.
[[nodiscard]] char* loadFromLocal(const char* name, u32& size);
[[nodiscard]] char* loadFromSave(const char* name, u32& size);
[[nodiscard]] char* loadFrompatch(const char* name, u32& size);

/// Whether loadData would find a file there. Reads nothing.
[[nodiscard]] bool existData(const char* name);

/// The first of several forms of one file that is there, or the last. Without a scheme all forms are looked for in the
/// patch store before the package, so that an update may ship another form than the one that it replaces.
[[nodiscard]] std::string formThatIsThere(std::initializer_list<std::string> forms);

/// "res://", "save://", "patch://" or empty.
[[nodiscard]] std::string getPriFix(const char* name);
[[nodiscard]] std::string getSubFix(const char* name);  // the name behind it

/// Replaces `lines` by those of a text file; names ending in ".yq" or ".xml" are packed texts. A carriage
/// return stays at the end of its line. 1, or -1 with `lines` untouched when there is no such file.
int loadSplitWithLine(const char* name, std::vector<std::string>& lines);

/// The patch store. It lives as long as the process.
[[nodiscard]] PatchFile* getFileSystem();
/// For what is kept of its files: whether any have come since the last call with this variable, which begins at 0.
[[nodiscard]] bool newFilesHaveCome(int& countedFiles);
/// Adds a patch archive of the writable folder to the store. False when it isn't there or is damaged.
bool loadFileSystem(const char* path);

/// Writes every name that loadData was ever asked for to "fileName.txt" in the writable folder.
void writeData2();

/// True for a length of 0 or less.
[[nodiscard]] bool dataEquals(const char* a, const char* b, int length);
