#pragma once

/// What lies over what in the running game, from the back to the front. Of two in one layer the newer lies above.
enum SceneLayer {
    kWorldLayer,  // the map, and what has no look of its own
    kUiLayer,     // see MenuLayer
    kPrologueLayer,
    kAttackWarningLayer,
    kPassingNoticeLayer,
    kSecondPlotLayer,  // of guides and plots, with the second mask
    kTopMessageLayer,  // warnings, and the sign that the game waits for the server
    kRequestLayer,     // a slip that goes by itself
    // What asks the player lies above all that could keep his taps from it.
    kDownloadBoxLayer,
    kExitQuestionLayer,
    kDialogLayer,
    // These take no touches.
    kBannerLayer,
    kTouchGlowLayer,
    kFightingPowerLayer,
};

/// The same within the UI layer.
enum MenuLayer {
    kPanelLayer,  // the HUD, and the panels above it
    kCountDownLayer,
    kShownItemLayer,
    kEffectLayer,
    kStripLayer,  // chat and voice over open panels
    kNoticeLayer,
    kFirstPlotLayer,  // of guides and plots, with the first mask
    kBattleNoticeLayer,
    kWinningsLayer,
};
