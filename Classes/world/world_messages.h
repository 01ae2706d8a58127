#pragma once

#include <initializer_list>
#include <vector>

#include "Classes/ui/kit/on_refusal.h"
#include "kxtek/base/int_types.h"

class GameWorld;
class NetDataPackage;

/// Gives the world's dispatcher the handlers of some codes. It stands beside them, in the folder of the feature that
/// they serve:
///
///     void onMailArrived(GameWorld& world, NetDataPackage& package) { ... }
///
///     const WorldMessages kMailMessages{
///         {0x4801, onMailArrived},
///         {0x4803, WorldMessages::ignore},
///         {0x4805, onMailCount, OnRefusal::Handle},  // its result says which mailbox
///     };
///
/// A code has one handler. The package stands at the start of its body and lives for the call. A refusal is shown and
/// goes no further, unless the row says otherwise: its body is a text, not the record that the handler reads.
class WorldMessages {
  public:
    using Handler = void (*)(GameWorld&, NetDataPackage&);
    using JudgingHandler = bool (*)(GameWorld&, NetDataPackage&);  // false: the message was of no use

    struct Ignored {};

    struct Entry {
        Entry(u16 messageCode, Handler plain, OnRefusal onRefusal = OnRefusal::Warn)
            : code(messageCode), handler(plain), refusal(onRefusal) {}
        Entry(u16 messageCode, JudgingHandler judging, OnRefusal onRefusal = OnRefusal::Warn)
            : code(messageCode), judgingHandler(judging), refusal(onRefusal) {}
        /// Only its refusal is of interest.
        Entry(u16 messageCode) : code(messageCode), refusal(OnRefusal::Warn) {}
        Entry(u16 messageCode, Ignored /*unread*/) : code(messageCode), refusal(OnRefusal::Ignore) {}
        u16 code;
        Handler handler = nullptr;
        JudgingHandler judgingHandler = nullptr;
        OnRefusal refusal;
    };

    /// For static objects: the handlers stay for the life of the process.
    WorldMessages(std::initializer_list<Entry> entries);

    /// For codes that are accepted and ignored, refused or not.
    static constexpr Ignored ignore{};
    /// For codes that tell how much waits for the player somewhere: the store reads them.
    static void toBackLog(GameWorld&, NetDataPackage& package);

    /// False, with nothing read, for a code without a handler.
    static bool dispatch(GameWorld& world, NetDataPackage& package);

    // Only kept: nothing in the game calls this.
    /// Codes that were given a second handler, which never runs. A test holds that there are none.
    [[nodiscard]] static const std::vector<u16>& contestedCodes();
};
