#pragma once

#include <memory>

#include "engine/nodes/layer.h"
#include "kxtek/base/int_types.h"

class PartDownload;

/// Drives the download of further resources while the game runs. The download outlives it: each game scene makes
/// another.
class DownloadControlNode : public engine::Layer {
  public:
    /// In the pool. Without a download it begins one, of the store's list.
    static DownloadControlNode* create();
    ~DownloadControlNode() override;
    void update(float dt) override;

    /// Whether a download has begun that nobody has ended.
    [[nodiscard]] static bool hasDownload();
    static void endDownload();  // what has come stays on the disk
    /// Ends a download that has put all its packs to use. False for any other.
    bool endFinishedDownload();
    /// The player wants to play on without it: what is missing stays so until he asks for it again.
    [[nodiscard]] bool isGivenUp() const { return givenUp_; }

    // Of that download: bytes, and packs. 0 while there is none.
    [[nodiscard]] static u64 getDownloadTotalSize();
    [[nodiscard]] static u64 getDownloadCurrentSize();
    [[nodiscard]] static int getTotalDownNum();
    [[nodiscard]] static int getCurrentIndex();

  private:
    DownloadControlNode();

    void giveUp();

    bool givenUp_ = false;
    const std::unique_ptr<PartDownload> download_;
};
