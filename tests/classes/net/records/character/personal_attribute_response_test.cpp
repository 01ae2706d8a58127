/*
 * Feeds one attribute record a series of readings and checks that read() passes the combat power
 * on to the player store, together with whether it rose.
 */
#include "Classes/net/records/character/personal_attribute_response.h"

#include <gtest/gtest.h>

#include "Classes/app/main_controller.h"
#include "Classes/store/user_data.h"
#include "tests/classes/net/records/wire_text.h"
#include "tests/support/received_package.h"

namespace {

TEST(PersonalAttributeResponse, TellsThePlayerStoreWhenTheCombatPowerRose) {
    UserData store;
    MainController::userData = &store;
    PersonalAttributeResponse attributes;
    // 100 beats the store's initial value, the same 100 again is no rise, 70000 needs more than 16
    // bits, and 60 must clear the flag.
    const struct {
        int power;
        bool rose;
    } kReadings[] = {{100, true}, {100, false}, {70000, true}, {60, false}};
    for (const auto& reading : kReadings) {
        const std::string wire =
            "s 4 8 8 4 4 2 4=" + std::to_string(reading.power) + " 2 2 2 2 4 4 4 4 4 4 2 2 4 4 4 4 4 4 2 4 4";
        const auto package = receivedPackage(0, 0, WireText(wire).bytes);
        attributes.read(package.get());
        EXPECT_EQ(store.fightPower, static_cast<u32>(reading.power));
        EXPECT_EQ(store.fightPowerUp, reading.rose) << reading.power;
    }
    MainController::userData = nullptr;
}

}  // namespace
