#pragma once

#include <functional>
#include <memory>

#include "Classes/download/download_part_resources.h"
#include "VarskMobileCom/Ui/ui_edit/touch_listener.h"

namespace engine {
class Node;
}

/// Leads an updater from step to step, which begins with the store's list of directories, and asks the player about
/// what fails: in boxes on a node whose y counts down from the top of the screen.
class PartDownload final : UIEditTouchListener {
  public:
    /// Both outlive it. An updater that is there goes on; it is replaced when the player begins again. `giveUp` is what
    /// happens when he doesn't want to: without one the game ends.
    PartDownload(engine::Node& host, std::unique_ptr<DownloadPartResources>& updater, std::function<void()> giveUp = {})
        : host_(host), updater_(updater), giveUp_(std::move(giveUp)) {}

    /// Makes an updater unless there is one. False when the disk has too little room: all that is left is to give up.
    bool start();
    void update();  // in each frame
    void askToQuit();

  private:
    [[nodiscard]] std::vector<std::string> directories() const;
    void beginAnew();
    void renew();
    void decline() const;
    void showBox(int tag, const std::string& text);
    using UIEditTouchListener::onTouchInUE;
    void onTouchInUE(TopUIEditNode* box, KXUIEComponent* widget) override;

    engine::Node& host_;
    std::unique_ptr<DownloadPartResources>& updater_;
    const std::function<void()> giveUp_;
};
