#pragma once

#include <json/value.h>

/// Keeps the frames from running ahead of the other threads and of the server, however busy the machine is. Both
/// throw std::runtime_error when they have waited for two real minutes.

/// Waits until tasks and transfers are done and all requests have left. Returns the link to the game server as
/// {"port": this end's, "sent": bytes}, or null when there is none.
Json::Value finishWork();

/// Waits until the client has queued {"bytes": so many} of that link and, with {"closed": true}, heard of its end.
void receiveAll(const Json::Value& link);
