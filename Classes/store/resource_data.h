#pragma once

#include <map>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "Classes/store/download_data.h"

/// One resource directory: the packs that are needed together.
class PartResourceData {
  public:
    /// Replaces the pack with this zip archive.
    void addDLData(const DownLoadData& record);
    /// It is finished when all its packs are loaded.
    void resetResult();

    std::string name;
    bool finished = false;
    std::vector<std::unique_ptr<DownLoadData>> packs;

    /// Null when there is none.
    [[nodiscard]] DownLoadData* getDLData(const std::string& zipPath) const;

  private:
    std::unordered_map<std::string, DownLoadData*> byZipPath_;
};

/// The register of resource packs: "res" comes with the game, "res10" to "res80" are for higher levels. GL thread.
class ResourceData {
  public:
    /// The game's, made on first use.
    static ResourceData* getInstnce();

    void addResourceData(DownLoadData record, bool loaded);
    /// What a newer manifest says of a pack. Others than those that are still to be loaded stay as they are.
    void renewMissing(const DownLoadData& record);
    /// After the last pack was added: counts anew which directories are finished.
    void refreshData();
    /// Null when the register doesn't know it.
    [[nodiscard]] PartResourceData* getResourceData(const std::string& name) const;
    /// Also true for a directory that the register doesn't know.
    [[nodiscard]] bool isFinishDownLoad(const std::string& name) const;
    /// The packs stay the register's.
    [[nodiscard]] std::vector<DownLoadData*> getDownLoadRes(const std::string& name) const;
    /// In bytes, of all packs in these directories, loaded or not.
    [[nodiscard]] s64 needDownloadFileSize(const std::vector<std::string>& names) const;

    /// Whether the start-up fetches all directories. Off: those for higher levels wait until the game needs them.
    [[nodiscard]] bool IsNeedDownloadAll() const { return downloadAll_; }
    void setISDownLoadAll(bool all) { downloadAll_ = all; }

    // Only kept: nothing in the game calls this.
    void finishDownLoad(const std::string& name);

  private:
    std::map<std::string, std::unique_ptr<PartResourceData>> directories_;
    bool downloadAll_ = true;
};
