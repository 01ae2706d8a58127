#pragma once

class NetDataPackage;
struct PelkHttpResponsetPacket;

/// The packet pump, for scenes that talk to the server: they call processAllData from their update. Each packet goes to
/// the scene first, then to everybody who has registered for its code.
class DataProcess {
  public:
    void processAllData();
    /// All that have come, unless the scene has had enough, or a handler changes it: then the rest waits for the next
    /// call, or the next scene's finishChange().
    void processAllSocketData();
    void processAllHTTPData();  // also during a change of scene
    /// One packet. The text of a refusal is shown before anybody hears of it.
    void receive(NetDataPackage& packet);

    // The packets live for the call.
    virtual void processPacket(NetDataPackage* /*packet*/) {}
    [[nodiscard]] virtual bool hasEnoughPackets() const { return false; }
    virtual void processHttpPacket(const PelkHttpResponsetPacket& /*packet*/) {}

  protected:
    ~DataProcess() = default;
};
