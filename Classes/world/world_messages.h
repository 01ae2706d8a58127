#pragma once

#include <initializer_list>
#include <vector>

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
///         {0x4803, onMailSent, onMailRefused},
///         {0x4805},  // of interest for its refusal, if at all
///     };
///
/// A code has one handler. The package stands at the start of its body and lives for the call. A refusal, as
/// result_means.h says what is one, has been told and only reaches the second handler.
class WorldMessages {
  public:
    using Handler = void (*)(GameWorld&, NetDataPackage&);
    using JudgingHandler = bool (*)(GameWorld&, NetDataPackage&);  // false: the message was of no use

    using RefusalHandler = void (*)(GameWorld&, u8 result);

    struct Entry {
        Entry(u16 messageCode, Handler plain, RefusalHandler refused = nullptr)
            : code(messageCode), handler(plain), onRefused(refused) {}
        Entry(u16 messageCode, JudgingHandler judging) : code(messageCode), judgingHandler(judging) {}
        Entry(u16 messageCode) : code(messageCode) {}
        u16 code;
        Handler handler = nullptr;
        JudgingHandler judgingHandler = nullptr;
        RefusalHandler onRefused = nullptr;
    };

    /// For static objects: the handlers stay for the life of the process.
    WorldMessages(std::initializer_list<Entry> entries);

    /// For codes that tell how much waits for the player somewhere: the store reads them.
    static void toBackLog(GameWorld&, NetDataPackage& package);

    /// False, with nothing read, for a code without a handler.
    static bool dispatch(GameWorld& world, NetDataPackage& package);

    [[nodiscard]] static bool knows(u16 code);

    // Only kept: nothing in the game calls this.
    /// Codes that were given a second handler, which never runs. A test holds that there are none.
    [[nodiscard]] static const std::vector<u16>& contestedCodes();
};
