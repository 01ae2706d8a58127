/*
 * Copies, unpacks or loads packs on a worker thread, one step at a time. copy, unpack and load go
 * through start, which ends the previous step, sets the counters and lets run work; end posts the
 * result to the GL thread, where Done is called. The worker reports its bytes in finished_,
 * present_ and the unzip counter, from which percent is worked out. stop raises stopping_, which
 * the steps look at between packs and during unpacking.
 */
#include "Classes/download/pack_installer.h"

#include <algorithm>
#include <utility>

#include "engine/base/gl_thread.h"
#include "engine/base/log.h"
#include "kxtek/base/md5.h"
#include "kxtek/files/file_control.h"
#include "kxtek/files/load_data.h"
#include "kxtek/files/unzip_archive.h"

namespace {

constexpr char kCopy[] = "copying";
constexpr char kUnpack[] = "unzip";
constexpr char kLoad[] = "loading";

std::string digestOf(const std::string& name) {
    return getMd5WithFilePath(FileControl::fullWritePathFromRelative(name.c_str(), /*skipConvert=*/false));
}

}  // namespace

void PackInstaller::copy(std::vector<DownLoadData> packs, Done done) {
    s64 total = 0;
    for (const DownLoadData& pack : packs) total += pack.patchSize;
    start(kCopy, std::move(packs), {0, total}, std::move(done));
}

void PackInstaller::unpack(std::vector<DownLoadData> packs, Done done) {
    // The extra 1024 keeps the total above zero and the finished packs below 100 percent: 1000000
    // of 1001024 bytes give 99.
    Progress progress{0, 1024};
    for (const DownLoadData& pack : packs) {
        progress.total += pack.patchSize;
        if (placeOf(pack) == PackPlace::Disk) progress.finished += pack.patchSize;
    }
    start(kUnpack, std::move(packs), progress, std::move(done));
}

void PackInstaller::load(std::vector<DownLoadData> packs, bool checkDigests, Done done) {
    // The worker reads digestsCount_, so the previous step must have ended before it changes.
    stop();
    digestsCount_ = checkDigests;
    start(kLoad, std::move(packs), {}, std::move(done));
}

void PackInstaller::start(const char* step, std::vector<DownLoadData> packs, const Progress& progress, Done done) {
    stop();
    packs_ = std::move(packs);
    done_ = std::move(done);
    total_ = progress.total;
    finished_ = progress.finished;
    present_ = 0;
    percent_ = 0;
    // Set before the thread starts, since the worker may reach end before run returns.
    runs_ = true;
    task_ = KXThread::getInstance()->run(this, step, /*autoDelete=*/false, 0);
    if (!task_) end(kUnpackError);
}

// On return no worker uses the members any more. If the task can't be cancelled, this blocks until
// end clears runs_. stopping_ may fall only after that, or the worker could miss it.
void PackInstaller::stop() {
    stopping_ = true;
    if (!KXThread::getInstance()->cancelThread(&task_)) {
        std::unique_lock lock(mutex_);
        ended_.wait(lock, [this] { return !runs_; });
    }
    task_ = {};
    runs_ = false;
    stopping_ = false;
    ++step_;  // if it has ended by itself that isn't told any more
}

void PackInstaller::run(const std::string& step) {
    end(step == kCopy ? doCopying() : step == kUnpack ? doUnzip() : loadPacks());
}

void PackInstaller::end(Error error) {
    // Posted while runs_ is still true: afterwards a waiting stop may return and change step_.
    engine::postToGLThread([link = links_.link(), step = step_, error] {
        PackInstaller* const installer = link.get();
        // A result of a step that was stopped carries an old number and is dropped. done_ is
        // emptied before the call, so that the callback can start another step and set its own.
        if (installer && installer->step_ == step) std::exchange(installer->done_, nullptr)(error);
    });
    const std::lock_guard lock(mutex_);  // until it is released the installer can't go
    runs_ = false;
    ended_.notify_all();
}

int PackInstaller::percent() {
    // Read before present_. The worker clears present_ first and then raises finished_, so in this
    // order no pack is counted twice.
    const s64 finished = finished_;
    const s64 written = finished + present_ + UnzipArchive::m_pUnzipSize;
    // The sum dips for a moment between two packs; the maximum keeps the display from going back.
    // With 400 finished and 250 present of 1000 it shows 65. While loading the total is 0 and so
    // is the percentage.
    if (total_ > 0) percent_ = std::max(percent_, static_cast<int>(std::min<s64>(written * 100 / total_, 100)));
    return percent_;
}

PackInstaller::Error PackInstaller::doCopying() {
    for (const DownLoadData& pack : packs_) {
        if (stopping_ || !copyAssetFile(patchOf(pack))) return kUnpackError;
        UnzipArchive::m_pUnzipSize = 0;
        finished_ += pack.patchSize;
    }
    return kNoError;
}

PackInstaller::Error PackInstaller::doUnzip() {
    for (const DownLoadData& pack : packs_) {
        const PackPlace place = placeOf(pack);
        if (place == PackPlace::Disk) FileControl::removeFile(zipOf(pack));  // of a download that wasn't needed
        // A pack that is only on the server is passed over without an error.
        if (place == PackPlace::Disk || place == PackPlace::Server) continue;
        if (stopping_ || !bring(pack, place)) return kUnpackError;
        present_ = 0;
        finished_ += pack.patchSize;
    }
    return kNoError;
}

bool PackInstaller::bring(const DownLoadData& pack, PackPlace place) {
    if (place == PackPlace::Zip) return unpackPack(pack);
    const bool copied = copyAssetFile(patchOf(pack));
    UnzipArchive::m_pUnzipSize = 0;
    return copied;
}

bool PackInstaller::unpackPack(const DownLoadData& pack) {
    const std::string zip = zipOf(pack);
    const std::string patch = patchOf(pack);
    // When the zip isn't whole on the disk it is in the app package, and has to be copied out
    // before it can be opened.
    if (sizeOnDisk(zip) != pack.zipSize && !copyAssetFile(zip)) return false;
    bool unpacked = false;
    {
        // The block closes the archive before its file is hashed or deleted.
        UnzipArchive archive;
        unzipArchive_ = &archive;
        archive.setUnzipListener(this);
        // The entry in the zip is named without folders: for "res/a/b.x" it is "b.x".
        unpacked = archive.openZipArchive(zip.c_str(), nullptr) &&
                   archive.unzipFileOfSize(patch.substr(patch.rfind('/') + 1), static_cast<u64>(pack.patchSize), patch);
    }
    // Where the archive is good the disk was full, or the program ends: nothing has to be fetched again.
    if (unpacked || (!stopping_ && digestOf(zip) != pack.zipMd5)) FileControl::removeFile(zip);
    return unpacked;
}

// Called during unpacking, so a stop takes effect inside a large archive too and not only after
// it.
void PackInstaller::unZipData(tCurUnzipInfo info) {
    present_ = static_cast<s64>(info.unzipSize);
    if (stopping_) unzipArchive_->stop();
}

PackInstaller::Error PackInstaller::loadPacks() {
    // A bad digest ends the step before any pack is loaded.
    if (const Error error = checkSourceByMD5()) return error;
    for (DownLoadData& pack : packs_) {
        pack.loaded = !stopping_ && loadFileSystem(patchOf(pack).c_str());
        // Clearing the mark makes the second check hash just the packs that didn't open. If such a
        // digest is right there is no error, and only loaded stays false.
        pack.md5Checked &= pack.loaded;
    }
    return checkSourceByMD5();  // of those that couldn't be opened
}

PackInstaller::Error PackInstaller::checkSourceByMD5() {
    if (!digestsCount_) return kNoError;
    engine::logInfo("Start checking md5");
    Error error = kNoError;
    for (DownLoadData& pack : packs_) {
        const std::string patch = patchOf(pack);
        if (stopping_ || pack.md5Checked || sizeOnDisk(patch) < 0) continue;
        pack.md5Checked = digestOf(patch) == pack.patchMd5;
        engine::logInfo(pack.md5Checked ? "check md5 successed:%s" : "check md5 failed:%s", patch.c_str());
        if (pack.md5Checked) continue;
        FileControl::removeFile(patch);
        // Once that is known the package isn't asked any more: what is wrong then has come from the server.
        const bool wasPackaged =
            !pack.packageOutdated && (isPackaged(patch, pack.patchSize) || isPackaged(zipOf(pack), pack.zipSize));
        // The mark sticks: from now on placeOf passes over the package for this pack.
        pack.packageOutdated |= wasPackaged;
        // kDigestError outweighs kOutdatedPackage, whichever pack comes first.
        if (error != kDigestError) error = wasPackaged ? kOutdatedPackage : kDigestError;
    }
    return error;
}
