#pragma once

class AbstractMessage;
class NetDataPackage;

/// Hears the packets of the codes it registered for with KXSenderHandler::addPackageListener, each as a copy that
/// starts at the body and lives for the call. Takes itself out before it dies.
class NetPackageListener {
  public:
    virtual void onReceived(NetDataPackage* package) = 0;

  protected:
    ~NetPackageListener() = default;
};

class NetMessageListener {
  public:
    virtual void onMessage(AbstractMessage* message) = 0;

  protected:
    ~NetMessageListener() = default;
};
