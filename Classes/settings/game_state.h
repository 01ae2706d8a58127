#pragma once

/// Where the player is on his way through the program. See MainController::changeScene.
enum GAMESTATE {
    GAMESTATE_LOGIN = 1,
    GAMESTATE_LOADING = 2,
    GAMESTATE_GAME = 3,
    GAMESTATE_DOWNLOAD = 4,       // at start-up
    GAMESTATE_UPDATE = 5,         // the check for one
    GAMESTATE_PART_DOWNLOAD = 7,  // from within the game
    GAMESTATE_CG = 8,             // the opening film
    GAMESTATE_VERSION = 9,        // the publication notice
};
