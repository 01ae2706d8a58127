#pragma once

#include "kxtek/base/int_types.h"

class AbstractMessage;
class NetDataPackage;

/// Hears the packets of the codes it registered for with KXSenderHandler::addPackageListener, each as a copy that
/// starts at the body and lives for the call. Takes itself out before it dies. What is a refusal, result_means.h says.
class NetPackageListener {
  public:
    virtual void onReceived(NetDataPackage* package) = 0;
    /// In its place for a refusal, which has been told.
    virtual void onRefused(u16 /*code*/, u8 /*result*/) {}

  protected:
    ~NetPackageListener() = default;
};

class NetMessageListener {
  public:
    virtual void onMessage(AbstractMessage* message) = 0;

  protected:
    ~NetMessageListener() = default;
};
