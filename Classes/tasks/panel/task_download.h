#pragma once

#include <string>

#include "Classes/ui/kit/timer.h"
#include "Classes/ui/kit/widget.h"

/// The counters of a task whose work is a download.
class TaskDownload {
  public:
    /// Starts the download unless it runs. Without Wi-Fi the player is asked first.
    static void doDownLoad();
    /// "3M/12M", and in K up to one megabyte.
    [[nodiscard]] static std::string sizeText(u64 fetched, u64 total);

    /// Shown, they follow the download, which begins now. The layout outlives this.
    void show(Widget ui, bool shown);
    /// The player has selected a task: the next show() begins the download, or asks, once more.
    void beginAnew() { frames_.stop(); }

  private:
    Timer frames_;
};
