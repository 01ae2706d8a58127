#pragma once

#include <optional>
#include <span>
#include <string>
#include <vector>

#include "Classes/net/records/social/role_info.h"
#include "Classes/ui/kit/panel.h"

// What the lists of friends, foes and nearby players share.

enum PlayerListKind : u8 { kFriendList = 0, kBlackList = 1, kNearbyList = 3 };

[[nodiscard]] std::string playerPortrait(int gender, int weaponType = 1);

/// In metres. None when either longitude is 0, which stands for unknown, or the texts are no place on earth.
[[nodiscard]] std::optional<float> distanceBetween(float ownLongitude, float ownLatitude, const std::string& longitude,
                                                   const std::string& latitude);
[[nodiscard]] std::optional<float> distanceFromHero(const std::string& longitude, const std::string& latitude);
[[nodiscard]] std::string distanceText(std::optional<float> metres);

void showGender(Widget around, bool female);
/// Name, level, age, portrait and gender mark.
void showPlayer(Widget row, const std::string& name, int level, u32 age, u8 gender);
/// All of a friend or a foe; the status stands in the label "5".
void showListedPlayer(Widget row, const ROLE_INFO& player, const std::string& status);
/// "12/200", red when the list is full.
void showListCount(Widget label, std::size_t count, std::size_t most);

/// Of a list whose reply isn't told by its result: whether there was none to read. Then a refusal's text has been
/// shown.
[[nodiscard]] bool isNoList(NetDataPackage* reply);

[[nodiscard]] constexpr int pagesFor(std::size_t entries, std::size_t perPage) {
    return static_cast<int>((entries + perPage - 1) / perPage);
}

/// Pages count from 0 here; one beyond the end is empty.
template <class Entry>
[[nodiscard]] std::span<const Entry> entriesOfPage(const std::vector<Entry>& entries, int page, std::size_t perPage) {
    const std::size_t first = std::min(static_cast<std::size_t>(page) * perPage, entries.size());
    return std::span(entries).subspan(first, std::min(perPage, entries.size() - first));
}
