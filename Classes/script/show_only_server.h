#pragma once

#include "Classes/device/sdk_bridges.h"
#include "Classes/world/show_only_server_listener.h"
#include "VarskMobileCom/Ui/base_ui/component.h"

/// Plays a numbered film of the running game as soon as it is on stage. The platform reports each of these twice; what
/// follows waits for the second time. Its owner removes it, and a film that still plays ends with it.
class ShowOnlyServer : public UIComponent, public Sdk2GameBridge_KeyAction {
  public:
    /// In the pool. A number below 1 plays all films from there up to number 1. The listener may be null; it outlives
    /// the player.
    static ShowOnlyServer* create(ShowOnlyServerListner* listener, int number);
    ~ShowOnlyServer() override;

    void playCGByIndex(int number);

    void onEnter() override;
    void actionOK() override;
    void actionSkill(int /*value*/) override {}

  private:
    ShowOnlyServer(ShowOnlyServerListner* listener, int number) : number_(number), listener_(listener) {}
    void goOnWithoutFilm(float dt);

    static constexpr int kLastNumber = 1;

    bool armed_ = false;  // it was reported once
    int number_;
    ShowOnlyServerListner* listener_;
};
