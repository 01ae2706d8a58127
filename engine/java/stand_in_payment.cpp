#include "engine/java/stand_in_payment.h"

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cstdlib>
#include <string>

#include "engine/base/log.h"

namespace engine::java {
namespace {

bool isAccepted(int link, std::uint16_t port, const std::string& request) {
    const timeval patience{.tv_sec = 5, .tv_usec = 0};
    setsockopt(link, SOL_SOCKET, SO_SNDTIMEO, &patience, sizeof patience);
    setsockopt(link, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
    sockaddr_in desk{};
    desk.sin_family = AF_INET;
    desk.sin_port = htons(port);
    desk.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    if (connect(link, reinterpret_cast<const sockaddr*>(&desk), sizeof desk) != 0) return false;
    if (send(link, request.data(), request.size(), MSG_NOSIGNAL) != std::ssize(request)) return false;

    const std::string wanted = "HTTP/1.0 204";
    std::string status(wanted.size(), ' ');
    return recv(link, status.data(), status.size(), MSG_WAITALL) > 0 && status == wanted;
}

}  // namespace

PaymentResult payAtStandIn(long role, long product) {
    const char* const port = std::getenv("PELK_PAYMENT_PORT");
    if (!port) {
        logInfo("nothing can be bought here: %ld", product);
        return PaymentResult::Cancelled;
    }
    const int link = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    if (link < 0) return PaymentResult::Failed;
    const bool paid =
        isAccepted(link, static_cast<std::uint16_t>(std::atoi(port)),
                   "POST /pay/" + std::to_string(role) + "/" + std::to_string(product) + " HTTP/1.0\r\n\r\n");
    close(link);
    return paid ? PaymentResult::Paid : PaymentResult::Failed;
}

}  // namespace engine::java
