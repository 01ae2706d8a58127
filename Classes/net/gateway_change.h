#pragma once

class NetDataPackage;

/// Whether the game goes where a server sends it; asking counts as going. At most five times in ten seconds: a gateway
/// that names itself would else be called for ever.
[[nodiscard]] bool mayFollowGateway();

/// The game server sends the client on to another gateway, in the login or on a map. The link stays when it may not be
/// followed, and when the notice is damaged.
void changeGateway(NetDataPackage& notice);
