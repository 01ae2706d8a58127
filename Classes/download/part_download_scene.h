#pragma once

#include "Classes/download/loading_layer.h"
#include "Classes/download/part_download.h"

class DownloadBar;
class KXTopMessage;

/// Leaves the game server, fetches the store's list of resource directories, and has the login enter the game again.
/// Who comes from a map may also go back there without them.
class PartDownloadScene : public LoadingLayer {
  public:
    static engine::Scene* scene();  // in the pool, with the layer
    ~PartDownloadScene() override;

    void update(float dt) override;
    void onExit() override;
    void keyBackClicked() override { download_.askToQuit(); }

  private:
    PartDownloadScene();

    void addBar();
    void showUpdateEventUI();
    void showUnzipEventUI();
    void waitForUnzip();
    void stopWaiting();
    void returnToGame();
    [[nodiscard]] std::function<void()> wayBack();

    std::unique_ptr<DownloadPartResources> downloadPart_;
    PartDownload download_{*this, downloadPart_, wayBack()};

    engine::Ref<DownloadBar> progressBar_;
    engine::Ref<KXTopMessage> messageNode_;  // null unless packs are unpacked
    engine::Ref<engine::Label> unzipLabel_;  // of that
};
