#pragma once

class ShowOnlyServer;

/// Hears that the films are over. The player has left the platform's slot for such reports by then: whoever had it
/// before registers again.
class ShowOnlyServerListner {
  public:
    virtual void ShowOnlyServerCallBack(ShowOnlyServer* player) = 0;

  protected:
    ~ShowOnlyServerListner() = default;
};
