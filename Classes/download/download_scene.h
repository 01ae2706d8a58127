#pragma once

#include <string>

#include "Classes/download/loading_layer.h"
#include "VarskMobileCom/Ui/ui_edit/touch_listener.h"
#include "kxtek/files/unzip_listener.h"

class DownloadBar;
class KXTopMessage;

/// Leads the start-up updater from the download to packs that can be used, shows how far that is, and goes on to the
/// login. What fails ends in a box.
class DownloadScene : public LoadingLayer, public UIEditTouchListener, public UnzipListener {
  public:
    static engine::Scene* scene();  // in the pool, with the layer
    /// Null while there is none.
    [[nodiscard]] static DownloadScene* getInstance() { return instance; }
    ~DownloadScene() override;

    void startDownload();

    void update(float dt) override;
    void onEnter() override;
    void onExit() override;
    void keyBackClicked() override;
    using UIEditTouchListener::onTouchInUE;
    void onTouchInUE(TopUIEditNode* box, KXUIEComponent* widget) override;
    void unZipErro(int code) override { unzipError_ = code; }
    void unZipData(tCurUnzipInfo /*info*/) override {}

    /// A text with a number in the place of its first printf mark. The text may come from a download.
    [[nodiscard]] static std::string withNumber(std::string text, s64 number);

  private:
    DownloadScene();
    bool showTip();  // false when there is nothing to ask
    void followUpdater(float dt);
    void showDownLoad(float dt);
    void waitForPacks();
    void showPercent(int percent);
    void showSpaceBox(s64 kibibytes);
    void askToRetry();
    void clearForRetry();
    void createHandNode();
    void doDemoMoveShow();

    inline static DownloadScene* instance = nullptr;

    int unzipError_ = 0;                     // the last one that the player hasn't been told
    engine::Ref<DownloadBar> progressBar_;   // null until the download starts
    engine::Ref<engine::Label> warnLabel_;   // hidden until something had to be done again
    engine::Ref<KXTopMessage> messageNode_;  // null until packs are copied or unpacked
    engine::Ref<engine::Label> percent_;     // of that
    engine::Ref<engine::Node> handNode_;     // null when it has shown that the water moves
    bool demoMoving_ = false;
};
