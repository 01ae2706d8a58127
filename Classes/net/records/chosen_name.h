#pragma once

#include <string>

class NetDataPackage;

/// What a player has called himself, his guild or his stall, in a call of readFields:
///
///     readFields(package, roleId, ChosenName{name}, level);
///
/// It becomes one line of at most 32 characters, whatever was sent.
struct ChosenName {
    void read(NetDataPackage* package) const;

    std::string& name;
};
