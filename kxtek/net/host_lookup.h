#pragma once

#include <netinet/in.h>

#include <optional>
#include <string>

#include "kxtek/base/int_types.h"

class Socket;

/// The first IPv4 address of a host name. Shutting the socket ends the wait: a resolver without a network takes half a
/// minute to give up, and the caller may have to go at once.
[[nodiscard]] std::optional<sockaddr_in> lookUpHost(const std::string& host, u16 port, const Socket& socket);
