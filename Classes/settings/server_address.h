#pragma once

#include <string>

/// Where the servers are: [IP] of the package's "system.ini". Where that names none, the given one counts, and is
/// written into a "system.ini" of the writable folder.
struct ServerAddress {
    static ServerAddress read(const char* defaultHost, int defaultPort);

    std::string host;
    int port;
};
