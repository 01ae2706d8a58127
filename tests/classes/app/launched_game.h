#pragma once

#include "Classes/app/app_delegate.h"
#include "Classes/app/main_controller.h"
#include "Classes/net/socket_controller.h"
#include "engine/gl/witness.h"
#include "engine/java/device.h"
#include "engine/run/director.h"
#include "tests/kxtek/files/file_places.h"
#include "tests/support/gl_surface.h"

/// The game from its launch to its end, on a screen of 960 x 640. The test runs the frames, which paint nothing: who
/// wants to see them sets `engine::gl::painting`.
class LaunchedGame : public GLSurface {
  protected:
    LaunchedGame() : GLSurface(960, 640) {
        engine::gl::painting = false;
        engine::java::reportStorage();
        application.applicationDidFinishLaunching();
    }
    ~LaunchedGame() override {
        engine::gl::painting = true;
        if (MainController::userData) end();
        MainController::gameState = 0;
        MainController::clearFlag = false;
        SocketController::canGetPackege = true;
    }

    void frames(int count, float seconds = 1 / 64.0f) {
        for (int i = 0; i < count; ++i) director.mainLoop(seconds);
    }
    /// As the host does it.
    void end() {
        director.releaseScenes();
        application.applicationWillTerminate();
    }

    FilePlaces places;
    AppDelegate application;
    engine::Director& director = engine::Director::get();
    MainController& controller = *MainController::getInstance();
};
