// A spoiled packet may name any host and any port. These two take the place of the C library's, for the whole program:
// no name is looked up, and no connection is made but to the servers of the journey, on this machine.

#include <dlfcn.h>
#include <netdb.h>
#include <netinet/in.h>
#include <sys/socket.h>

#include <cerrno>
#include <cstdlib>
#include <sstream>

namespace {

/// PELK_PORTS lists them, with blanks between; without it any port will do.
bool isOwnPort(int port) {
    const char* const own = std::getenv("PELK_PORTS");
    std::istringstream ports(own ? own : "");
    for (int listed = 0; ports >> listed;)
        if (listed == port) return true;
    return !own;
}

bool isAllowed(const sockaddr& address) {
    if (address.sa_family != AF_INET) return address.sa_family != AF_INET6;
    const auto& peer = reinterpret_cast<const sockaddr_in&>(address);
    return peer.sin_addr.s_addr == htonl(INADDR_LOOPBACK) && isOwnPort(ntohs(peer.sin_port));
}

}  // namespace

extern "C" int connect(int socket, const sockaddr* address, socklen_t size) {
    static const auto real = reinterpret_cast<decltype(&connect)>(dlsym(RTLD_NEXT, "connect"));
    if (isAllowed(*address)) return real(socket, address, size);
    errno = ECONNREFUSED;
    return -1;
}

extern "C" int getaddrinfo(const char* host, const char* service, const addrinfo* hints, addrinfo** found) {
    static const auto real = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    addrinfo numeric = hints ? *hints : addrinfo{};
    numeric.ai_flags |= AI_NUMERICHOST;
    return real(host, service, &numeric, found);
}
