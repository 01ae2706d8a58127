#include "Classes/download/pack_record.h"

#include <string>

#include "Classes/download/pack_files.h"
#include "kxtek/files/file_control.h"
#include "kxtek/files/ini.h"

namespace {

constexpr char kRecord[] = "save://sourcemdata.ini";
constexpr char kVerified[] = "SOURCE";   // whether the file on the disk has been
constexpr char kDigests[] = "DIGEST";    // which digest it has
constexpr char kOutdated[] = "PACKAGE";  // which digest the archive of the app package hasn't

struct Record {
    Record() { file.LoadFile(kRecord); }
    void setVerified(const DownLoadData& pack) {
        file.SetBoolValue(kVerified, pack.patchPath.c_str(), pack.md5Checked);
        if (pack.md5Checked) file.SetValue(kDigests, pack.patchPath.c_str(), pack.patchMd5.c_str());
    }
    void save() const { file.SaveFile(kRecord); }

    const UserLocationScope location{kWritableLocation};
    IniSimpleToolA file;
};

}  // namespace

void readPackRecord(std::vector<DownLoadData>& packs) {
    Record record;
    bool changed = false;
    for (DownLoadData& pack : packs) {
        const char* const path = pack.patchPath.c_str();
        const bool wasVerified = record.file.GetBoolValue(kVerified, path);
        const std::string digest = record.file.GetValue(kDigests, path, "");
        pack.packageOutdated = record.file.GetValue(kOutdated, path, "") == pack.patchMd5;
        if (wasVerified && !digest.empty() && digest != pack.patchMd5) FileControl::removeFile(patchOf(pack));
        pack.md5Checked = wasVerified && digest == pack.patchMd5 && placeOf(pack) == PackPlace::Disk;
        if (pack.md5Checked == wasVerified) continue;
        record.setVerified(pack);
        changed = true;
    }
    if (changed) record.save();
}

void writePackRecord(const std::vector<DownLoadData>& packs) {
    Record record;
    for (const DownLoadData& pack : packs) {
        record.setVerified(pack);
        if (pack.packageOutdated) record.file.SetValue(kOutdated, pack.patchPath.c_str(), pack.patchMd5.c_str());
    }
    record.save();
}

void forgetVerifiedPacks() {
    Record record;
    if (record.file.Delete(kVerified, nullptr)) record.save();
}
