#pragma once

class NetDataPackage;
struct PelkHttpResponsetPacket;

/// The packet pump, for scenes that talk to the server: they call processAllData from their update. Each packet goes to
/// the scene first, then to everybody who has registered for its code.
class DataProcess {
  public:
    void processAllData();
    /// All that have come, unless a handler changes the scene: the rest then waits for the next scene's finishChange().
    void processAllSocketData();
    void processAllHTTPData();  // also during a change of scene

    // The packets live for the call.
    virtual void processPacket(NetDataPackage* /*packet*/) {}
    virtual void processHttpPacket(const PelkHttpResponsetPacket& /*packet*/) {}

  protected:
    ~DataProcess() = default;
};
