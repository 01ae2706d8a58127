#pragma once

#include <string>

/// What the system does for the game while it doesn't run.
class PelkPlatformHelper {
  public:
    /// The downloader answers with its state through a callback of its own.
    static void startCheckDownLoadState();

    // Only kept: nothing in the game calls this.
    /// A note that the system shows later. False when the Java side has no such method.
    static bool setNotification(const std::string& text1, const std::string& text2, const std::string& text3,
                                int value1, int value2);
};
