#pragma once

#include <algorithm>
#include <concepts>
#include <limits>
#include <memory>
#include <string>
#include <utility>

#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/socket_controller.h"
#include "kxtek/net/net_data_package.h"

/// How the requests of this folder are written: `send(code, fields...)` puts each field on the wire in the width of
/// its type, in this order. A field that goes out narrower or wider is converted in place: `u16(tileX)`.
namespace sender {

/// A count in the width of its type, and as many entries.
template <class Count, class Iterator>
struct Group {
    Count count;
    Iterator first;
};
/// The first `count` entries of a list, or all when it has fewer.
template <class Count, class List>
auto upTo(Count count, const List& entries) {
    return Group<Count, decltype(entries.begin())>{static_cast<Count>(std::min<std::size_t>(count, entries.size())),
                                                   entries.begin()};
}
template <class Count, class List>
auto all(const List& entries) {
    return upTo(std::numeric_limits<Count>::max(), entries);
}
template <class Count, class Entry>
Group<Count, const Entry*> array(Count count, const Entry* entries) {
    return {entries ? count : Count(0), entries};
}

template <std::integral Number>
void write(NetDataPackage& package, Number number) {
    package.pushDataToPack(number);
}
inline void write(NetDataPackage& package, const std::string& text) { package.pushString(text); }
template <class Key, class Value>
void write(NetDataPackage& package, const std::pair<const Key, Value>& entry) {
    write(package, entry.first);
    write(package, entry.second);
}
template <class Count, class Iterator>
void write(NetDataPackage& package, Group<Count, Iterator> group) {
    write(package, group.count);
    for (; group.count > 0; --group.count) write(package, *group.first++);
}

template <class... Fields>
void sendWithResult(u8 result, u16 code, const Fields&... fields) {
    std::unique_ptr<NetDataPackage> package = NetDataPackage::packWithAutoSize();
    if (!package) return;
    (write(*package, fields), ...);
    package->setResult(result);
    SocketController::fileHead(code, std::move(package), true);
}
template <class... Fields>
void send(u16 code, const Fields&... fields) {
    sendWithResult(0, code, fields...);
}

}  // namespace sender
