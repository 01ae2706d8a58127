#pragma once

class NetDataPackage;

/// The game server sends the client on to another gateway, in the login or on a map. At most five times in ten seconds:
/// one that names itself would else be called for ever. Beyond that, and when the notice is damaged, the link stays.
void changeGateway(NetDataPackage& notice);
