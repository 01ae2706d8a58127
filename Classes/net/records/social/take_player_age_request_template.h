#pragma once

#include "Classes/net/message.h"
#include "kxtek/net/net_data_package.h"

/// Tells the age that the player gives for his hero.
class TakePlayerAgeRequestTemplate : public Request {
  public:
    using Request::Request;
    void write(NetDataPackage* package) override { package->pushDataToPack(age); }

    s32 age = 0;
};
