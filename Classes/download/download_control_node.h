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
    /// Ends a download that has unpacked all it has fetched. False for any other.
    virtual bool endFinishedDownload() = 0;
};
