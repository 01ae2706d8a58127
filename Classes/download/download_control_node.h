#pragma once

#include "kxtek/ui/node.h"

/// Drives the download of further resources while the game runs. The download outlives it: each game scene makes
/// another.
class DownloadControlNode : public KXNode {
  public:
    /// In the pool. Null while the game downloads nothing in the background.
    static DownloadControlNode* create() { return nullptr; }
    /// Whether a download has begun that nobody has ended.
    [[nodiscard]] static bool hasDownload() { return false; }
    // Of that download: bytes, and packs. 0 while there is none.
    [[nodiscard]] static u64 getDownloadTotalSize() { return 0; }
    [[nodiscard]] static u64 getDownloadCurrentSize() { return 0; }
    [[nodiscard]] static int getTotalDownNum() { return 0; }
    [[nodiscard]] static int getCurrentIndex() { return 0; }
    /// Ends a download that has unpacked all it has fetched. False for any other.
    virtual bool endFinishedDownload() = 0;
};
