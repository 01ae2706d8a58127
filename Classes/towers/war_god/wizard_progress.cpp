/*
 * Splits the server's total experience into floors and walks the former state to the present one
 * point by point. What a floor needs comes from WizardConfig; the state is static, shared by
 * messages and screens, and zeroed with the role.
 */
#include "Classes/towers/war_god/wizard_progress.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "Classes/net/records/wire_fields.h"
#include "Classes/store/lasting.h"
#include "Classes/towers/war_god/wizard_config.h"

namespace {

constexpr towers::Number kTopFloor{{35, 43}};

const ForgottenWith kProgressLifetime{Lifetime::Role, [] {
                                          WizardProgress::nowLevel = WizardProgress::exLevel = 0;
                                          WizardProgress::nowExp = WizardProgress::exExp = 0;
                                          WizardProgress::nowjifen = WizardProgress::exjifen = 0;
                                          WizardProgress::hastoChangeExp = false;
                                      }};

s64 needOfFloors(int first, int end) {
    s64 sum = 0;
    for (int floor = first; floor < end; ++floor) sum += WizardProgress::need(floor);
    return sum;
}

}  // namespace

int WizardProgress::floorAfter(int cleared) { return cleared < kTopFloor() ? cleared + 1 : cleared; }

int WizardProgress::need(int floor) {
    const std::vector<int>& needs = WizardConfig::getInstance(/*clear=*/false)->expList;
    // The list starts at the last guarded floor. A lower floor turns into a huge index, so one
    // comparison covers both ends.
    const auto index = static_cast<std::size_t>(floor - kLastGuardedFloor());
    return index < needs.size() ? needs[index] : 0;
}

int WizardProgress::experienceWithin(int floor, u32 total) {
    // If floors 31 and 32 need 100 and 150, a total of 300 leaves 50 on floor 33. The upper limit
    // leaves room for the point that step() adds.
    return static_cast<int>(
        std::clamp<s64>(total - needOfFloors(kFirstMatchFloor, floor), 0, std::numeric_limits<int>::max() - 1));
}

s64 WizardProgress::experienceChange() {
    // At least one sum is empty. From 80 of 100 on floor 31 to 10 on floor 32 it is 100 - 0 + 10 -
    // 80 = 30.
    return needOfFloors(exLevel, nowLevel) - needOfFloors(nowLevel, exLevel) + nowExp - exExp;
}

bool WizardProgress::step(Direction direction) {
    exExp += direction;
    const std::pair shown{exLevel, exExp};
    const std::pair goal{nowLevel, nowExp};
    // Pairs compare the floor first, then the experience.
    if (direction == kUp ? shown >= goal : shown <= goal) {
        exLevel = nowLevel;
        exExp = nowExp;
        return false;
    }
    if (exLevel < nowLevel && exExp >= need(exLevel)) {
        ++exLevel;
        exExp = 0;
    } else if (exLevel > nowLevel && exExp <= 0) {
        // Going down, an emptied floor 32 becomes a full floor 31.
        exExp = need(--exLevel);
    }
    return true;
}

void WizardStanding::read(NetDataPackage* package) {
    u32 unusedLong = 0;
    u8 unused = 0;
    readFields(package, floorsCleared, unusedLong, unused, experience, dailyRewardTaken, matchCount, points, buyCount,
               unused, buffCoolDown, dailyRewardFloor);
}
