#pragma once

#include <gtest/gtest.h>

#include <memory>
#include <string>

#include "Classes/app/main_controller.h"
#include "Classes/device/game_sound_system.h"
#include "Classes/settings/game_set_data.h"
#include "Classes/store/user_data.h"
#include "kxtek/net/net_data_package.h"
#include "kxtek/particles/particle_system.h"
#include "tests/classes/net/records/wire_text.h"
#include "tests/classes/net/sent_requests.h"
#include "tests/kxtek/files/file_places.h"
#include "tests/support/received_package.h"

/// A player store as the main controller holds it, with the sample's files and an empty writable folder.
class PlayerStore : public testing::Test {
  protected:
    PlayerStore() : store_(std::make_unique<UserData>()), player(*store_) {
        MainController::userData = &player;
        takeRequests();
    }
    ~PlayerStore() override {
        MainController::userData = nullptr;
        GameSetData::deleteObject();
        ParticleSystemExt::setEnableParticleSystem(true);  // settings may have switched it
        GameSoundSystem::destroy();
        takeRequests();
    }

    static std::unique_ptr<NetDataPackage> package(u16 code, const WireText& body, u8 result = 0) {
        return receivedPackage(code, result, body.bytes);
    }
    /// Has the store read a message, and says whether it read exactly all of it.
    template <class Read>
    static bool readsAll(const WireText& body, const Read& read) {
        const auto message = package(0, body);
        read(message.get());
        return !message->failed() && message->bytesLeft() == 0;
    }

    FilePlaces places;

  private:
    std::unique_ptr<UserData> store_;  // after the places: it reads files

  protected:
    UserData& player;
};
