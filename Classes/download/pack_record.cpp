/*
 * Keeps two ini files about resource packs in the writable location: one tells which patch file
 * was verified and with which digest, the other which digest a zip archive was announced with.
 * Entries are found by the pack's path and compared with the digests of the packs passed in, so a
 * changed digest makes an old entry worthless. Each function loads its file afresh;
 * writePackRecord() saves it in any case, the others only after a change.
 */
#include "Classes/download/pack_record.h"

#include <string>

#include "Classes/download/pack_files.h"
#include "kxtek/files/file_control.h"
#include "kxtek/files/ini.h"

namespace {

constexpr char kRecord[] = "save://sourcemdata.ini";
constexpr char kZipRecord[] = "save://zipmdata.ini";
constexpr char kVerified[] = "SOURCE";   // whether the file on the disk has been
constexpr char kDigests[] = "DIGEST";    // which digest it has
constexpr char kOutdated[] = "PACKAGE";  // which digest the archive of the app package hasn't
constexpr char kZipDigests[] = "ZIP";    // which digest the manifest had for the zip archive

struct Record {
    Record() { file.LoadFile(kRecord); }
    void setVerified(const DownLoadData& pack) {
        file.SetBoolValue(kVerified, pack.patchPath.c_str(), pack.md5Checked);
        // Without the flag the old digest stays in the file, but it counts for nothing, as
        // readPackRecord() asks for both.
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
        // The flag can only have dropped from true to false here, because the new value needs the
        // old one. What is written is therefore always a cleared entry.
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

void removeRenewedZips(const std::vector<DownLoadData>& packs) {
    const UserLocationScope location{kWritableLocation};
    IniSimpleToolA record;
    record.LoadFile(kZipRecord);
    bool changed = false;
    for (const DownLoadData& pack : packs) {
        const std::string known = record.GetValue(kZipDigests, pack.zipPath.c_str(), "");
        if (known == pack.zipMd5) continue;
        // With "a1" known and "b2" in the manifest the file goes; with no entry nothing is known
        // against it, so only the digest is noted.
        if (!known.empty()) FileControl::removeFile(zipOf(pack));
        record.SetValue(kZipDigests, pack.zipPath.c_str(), pack.zipMd5.c_str());
        changed = true;
    }
    if (changed) record.SaveFile(kZipRecord);
}

void forgetVerifiedPacks() {
    Record record;
    // The digests stay. Without its flag a file is neither taken as checked nor deleted by
    // readPackRecord().
    if (record.file.Delete(kVerified, nullptr)) record.save();
}
