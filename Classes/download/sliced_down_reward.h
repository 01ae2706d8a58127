#pragma once

#include "Classes/net/records/server_text.h"
#include "Classes/ui/kit/panel.h"

struct SlicedDownItem {
    void read(NetDataPackage* package);

    u32 number1 = 0;
    u32 number2 = 0;
    u8 byte1 = 0;
    u16 number3 = 0;
    u8 byte2 = 0;
    ServerText text;  // all that is shown
};

struct SlicedDownRewardDetail {
    void read(NetDataPackage* package);
    [[nodiscard]] bool isDownloadAccess() const { return accessState == 0; }
    [[nodiscard]] bool isClaimAccess() const { return accessState == 1; }

    u8 accessState = 0;
    std::vector<SlicedDownItem> items;
};

/// The gift for downloading the packs of the later levels: it leads to the download, and afterwards hands it over.
class SlicedDownReward : public Panel {
  public:
    static SlicedDownReward* create() { return initPanel(new SlicedDownReward); }
    bool init() override;
    void setClosedEvent() override { setClosed(true); }

  private:
    void reqRewardDetail();
    void reqClaimReward();
    void onDetail(NetDataPackage* package);
    void onUpdateUI(const SlicedDownRewardDetail& detail);
    void offerDownload();
};
