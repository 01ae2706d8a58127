/*
 * Keeps INI text in a SimpleIni document that is loaded from a file or memory, queried and changed
 * by section and key, and saved through FileControl. The template holds what both kinds share; the
 * two concrete classes add how a file is found and what text stands in for a missing value.
 */
#include "kxtek/files/ini.h"

#include <SimpleIni.h>

#include <algorithm>
#include <string_view>

#include "kxtek/base/string_format.h"
#include "kxtek/files/file_control.h"
#include "kxtek/files/load_data.h"

template <class SimpleIni>
IniDocument<SimpleIni>::IniDocument() : ini_(std::make_unique<SimpleIni>()) {
    ini_->SetUnicode(true);
}

// Defined here because unique_ptr needs the complete type to delete it, and the header only
// declares that type.
template <class SimpleIni>
IniDocument<SimpleIni>::~IniDocument() = default;

template <class SimpleIni>
int IniDocument<SimpleIni>::LoadFromData(const char* data, int length) {
    // Refused before the document is touched, so earlier content stays.
    if (!data || length < 0) return SI_FILE;
    return ini_->LoadData(data, static_cast<std::size_t>(length));
}

template <class SimpleIni>
int IniDocument<SimpleIni>::SaveFile(const char* name, bool addSignature, bool synced) const {
    std::string text;
    if (const SI_Error error = ini_->Save(text, addSignature)) return error;
    constexpr std::string_view kScheme = "save://";
    const std::string_view path(name);
    const std::string plain(path.substr(path.starts_with(kScheme) ? kScheme.size() : 0));
    const auto size = static_cast<u32>(text.size());
    // The text is built in memory first, so a failure in Save above leaves the file alone.
    const u32 saved = FileControl::saveDataToFile(plain, text.data(), size, /*createParents=*/false, synced);
    return saved == size ? SI_OK : SI_FILE;
}

template <class SimpleIni>
const char* IniDocument<SimpleIni>::GetValue(const char* section, const char* key, const char* fallback) const {
    return ini_->GetValue(section, key, fallback);
}

template <class SimpleIni>
s32 IniDocument<SimpleIni>::GetLongValue(const char* section, const char* key, s32 fallback) const {
    // A long can be wider than s32; 3000000000 becomes 2147483647 instead of wrapping to a
    // negative number.
    return static_cast<s32>(std::clamp<long>(ini_->GetLongValue(section, key, fallback), INT32_MIN, INT32_MAX));
}

template <class SimpleIni>
double IniDocument<SimpleIni>::GetDoubleValue(const char* section, const char* key, double fallback) const {
    return ini_->GetDoubleValue(section, key, fallback);
}

template <class SimpleIni>
bool IniDocument<SimpleIni>::GetBoolValue(const char* section, const char* key, bool fallback) const {
    return ini_->GetBoolValue(section, key, fallback);
}

template <class SimpleIni>
void IniDocument<SimpleIni>::SetValue(const char* section, const char* key, const char* value) {
    ini_->SetValue(section, key, value);
}

template <class SimpleIni>
void IniDocument<SimpleIni>::SetLongValue(const char* section, const char* key, s32 value) {
    ini_->SetLongValue(section, key, value);
}

template <class SimpleIni>
void IniDocument<SimpleIni>::SetBoolValue(const char* section, const char* key, bool value) {
    ini_->SetBoolValue(section, key, value);
}

template <class SimpleIni>
bool IniDocument<SimpleIni>::Delete(const char* section, const char* key) {
    return ini_->Delete(section, key);
}

// The member bodies are visible only here, so each kind in use has to be instantiated here;
// another one without such a line would fail to link.
template class IniDocument<CSimpleIniTempl<char, SI_GenericNoCase<char>, SI_ConvertA<char>>>;
template class IniDocument<CSimpleIniTempl<char, SI_GenericCase<char>, SI_ConvertA<char>>>;

int IniSimpleToolA::LoadFile(const char* name) {
    const LoadedFile file(name);
    return LoadFromData(file.data(), static_cast<int>(file.size()));
}

std::string IniSimpleToolA::GetString(const std::string& section, const std::string& key) const {
    const char* value = GetValue(section.c_str(), key.c_str());
    return value ? value : kxStringFormat("[{0%s}-{1%s}]", section, key);
}

int IniSimpleToolCaseA::LoadFile(const char* name) {
    const auto file = FileControl::createFileControl(name, "rb", FileControl::kPackage | FileControl::kWritable,
                                                     /*createParents=*/true);
    if (!file) return SI_FILE;
    const char* data = file->getFileData();
    // getFileData() gives null for an empty file. The empty text in its place makes that a
    // successful load of nothing, not the file error a missing file gets.
    return LoadFromData(data ? data : "", static_cast<int>(file->getFileSize()));
}

std::string IniSimpleToolCaseA::GetString(const std::string& section, const std::string& key) const {
    const char* value = GetValue(section.c_str(), key.c_str());
    return value ? value : "{Section: " + section + ", Key: " + key + " Not Find";
}
