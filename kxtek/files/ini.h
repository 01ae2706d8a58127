#pragma once

#include <memory>
#include <string>

#include "kxtek/base/int_types.h"

// From <SimpleIni.h>, which is too heavy for a header.
template <class, class, class>
class CSimpleIniTempl;
template <class>
struct SI_GenericCase;
template <class>
struct SI_GenericNoCase;
template <class>
class SI_ConvertA;

/// What both kinds of INI document share. A later line of one section and key wins. A missing key gives the
/// caller's fallback, and after a failed load of a new document all are missing.
///
/// Result codes: 0 success, -1 failure, -2 out of memory, -3 file error.
template <class SimpleIni>
class IniDocument {
  public:
    IniDocument(const IniDocument&) = delete;
    IniDocument& operator=(const IniDocument&) = delete;

    /// Adds what a text in memory holds.
    int LoadFromData(const char* data, int length);
    /// `name` lies in the writable folder, with or without "save://"; its folder must exist. The signature is the
    /// UTF-8 byte-order mark. `synced` as for FileControl::saveDataToFile.
    int SaveFile(const char* name, bool addSignature = true, bool synced = false) const;

    /// The text lives until the document changes.
    [[nodiscard]] const char* GetValue(const char* section, const char* key, const char* fallback = nullptr) const;
    [[nodiscard]] s32 GetLongValue(const char* section, const char* key, s32 fallback = 0) const;
    [[nodiscard]] double GetDoubleValue(const char* section, const char* key, double fallback = 0) const;
    [[nodiscard]] bool GetBoolValue(const char* section, const char* key, bool fallback = false) const;

    void SetValue(const char* section, const char* key, const char* value);
    void SetLongValue(const char* section, const char* key, s32 value);
    void SetBoolValue(const char* section, const char* key, bool value);
    /// A null key stands for the whole section. False when there was nothing to delete.
    bool Delete(const char* section, const char* key);

  protected:
    IniDocument();
    ~IniDocument();

  private:
    std::unique_ptr<SimpleIni> ini_;
};

/// Letter case of sections and keys doesn't matter.
class IniSimpleToolA : public IniDocument<CSimpleIniTempl<char, SI_GenericNoCase<char>, SI_ConvertA<char>>> {
  public:
    /// Any scheme of loadData. -3, and the content as it was, when there is no such file.
    int LoadFile(const char* name);
    /// "[section-key]" stands for a missing value.
    [[nodiscard]] std::string GetString(const std::string& section, const std::string& key) const;
};

/// Letter case matters.
class IniSimpleToolCaseA : public IniDocument<CSimpleIniTempl<char, SI_GenericCase<char>, SI_ConvertA<char>>> {
  public:
    /// A plain name: the app package, then the writable folder.
    int LoadFile(const char* name);
    [[nodiscard]] std::string GetString(const std::string& section, const std::string& key) const;
};
