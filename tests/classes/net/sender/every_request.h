/*
 * Turns the request functions of KXSenderHandler into calls without arguments, so that a test can
 * send them with values known beforehand. REQUEST(name) looks the name up in Requests: if that
 * hides the sender's function, the calls written there by hand are taken, otherwise callsOf()
 * makes the arguments from their positions. The macro adds each call with its name to `all`, a
 * vector that the code around it has to provide.
 */
#pragma once

#include <functional>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/message.h"
#include "kxtek/net/net_data_package.h"

/// A call of a request. The values that don't come from the call are those of a KnownPlayer.
struct RequestCall {
    std::string name;
    std::function<void()> send;
};

namespace every_request {

/// Argument n of a call, as odd_requests.txt explains it.
template <class T>
T make(u64 n) {
    // bool goes first because it is an integral type too. An integer has n in each byte, so
    // make<u32>(1) is 0x01010101; a container gets two elements, from n and n + 1.
    if constexpr (std::is_same_v<T, bool>)
        return true;
    else if constexpr (std::is_integral_v<T>)
        return static_cast<T>(n * 0x0101010101010101);
    else if constexpr (std::is_same_v<T, std::string>)
        return "text " + std::to_string(n);
    else
        return {make<typename T::value_type>(n), make<typename T::value_type>(n + 1)};
}

using Calls = std::vector<std::function<void()>>;

template <class... Parameters>
std::function<void()> call(void (*request)(Parameters...)) {
    return [request] {
        [request]<std::size_t... I>(std::index_sequence<I...>) { request(make<std::decay_t<Parameters>>(I + 1)...); }
        (std::index_sequence_for<Parameters...>());
    };
}

template <class... Parameters>
Calls callsOf(void (*request)(Parameters...)) {
    return {call(request)};
}
// The return type picks the overload: a request returns void and goes to the template, a function
// in Requests returns its Calls.
inline Calls callsOf(Calls (*byHand)()) { return byHand(); }

using Texts = std::vector<std::string>;
// Two entries aren't 0, which fits the count of 2 passed along with it.
inline constexpr u16 kOutfit[6] = {0, 0x0202, 0, 0, 0x0303, 0};

class Record : public Request {
  public:
    Record() : Request(0x7001) {}
    void write(NetDataPackage* package) override {
        package->pushDataToPack(u16(5));
        package->pushString("record");
    }
};

/// The calls of requests that have several forms, or take a pointer, a record or a code. Each hides the request itself.
struct Requests : KXSenderHandler {
    using Sender = KXSenderHandler;

    static Calls sendMessage() {
        return {[] {
            Record record;
            Sender::sendMessage(&record);
        }};
    }
    // The request is overloaded, so the parameter types in call<u16, u32> pick the form.
    static Calls sendCheckCode() {
        return {call<u16, u32>(&Sender::sendCheckCode),
                [] { Sender::sendCheckCode(make<u16>(1), 0x3417, make<u32>(3)); }};
    }
    static Calls reqEquipLock() {
        return {[] { Sender::reqEquipLock({{make<u64>(1), u8(1)}, {make<u64>(2), u8(2)}}); }};
    }
    static Calls bolldsoulSend() {
        return {[] { Sender::bolldsoulSend(0x6101); }};
    }
    static Calls getHuoDongList() {
        return {[] { Sender::getHuoDongList(0x3C04); }};
    }
    static Calls addPlayerList() {
        return {call<s32, u8>(&Sender::addPlayerList), call<const std::string&, u8>(&Sender::addPlayerList),
                call<u8, s32, const std::string&, u8>(&Sender::addPlayerList)};
    }
    // The count 2 matches the two elements that make<Texts>() gives. That temporary lives to the
    // end of the full expression, so data() stays valid during the call.
    static Calls sendSecreteChatMessage() {
        return {[] {
            Sender::sendSecreteChatMessage(make<u32>(1), make<std::string>(2), make<std::string>(3), 2,
                                           make<Texts>(5).data(), 6, true);
        }};
    }
    static Calls sendChatMessage() {
        return {[] { Sender::sendChatMessage(make<u32>(1), make<std::string>(2), 2, make<Texts>(4).data(), 5); }};
    }
    static Calls popInfo() {
        return {[] {
            const u64 id = make<u64>(6);
            Sender::popInfo(make<u16>(1), make<u32>(2), 2, make<std::vector<u32>>(4).data(), 1, &id, 7, 8);
        }};
    }
    static Calls shopDressBuy() {
        return {[] { Sender::shopDressBuy(2, kOutfit); }};
    }
    static Calls shopDressBuyInfo() {
        return {[] { Sender::shopDressBuyInfo(2, kOutfit); }};
    }
};

}  // namespace every_request

/// A call of every request that KXSenderHandler declares, in that order. The build writes it, a REQUEST each.
std::vector<RequestCall> everyRequest();

#define REQUEST(name) \
    for (const auto& send : every_request::callsOf(&every_request::Requests::name)) all.push_back({#name, send});
