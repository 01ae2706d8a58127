/*
 * Fills the rows and labels that the lists of friends, foes and nearby players have in common, and
 * works out how far a player is from the hero. showListedPlayer builds on showPlayer and adds
 * place, status and distance. An unknown distance travels as an empty optional up to distanceText,
 * which turns it into dashes.
 */
#include "Classes/social/friends/player_rows.h"

#include <cmath>
#include <cstdlib>

#include "Classes/settings/gps_config.h"
#include "Classes/ui/helper/running.h"
#include "Classes/units/hero/user.h"
#include "kxtek/layout/component.h"
#include "kxtek/net/net_data_package.h"

namespace {

constexpr int kOnlineColour = 0xDED6C7;
constexpr int kOfflineColour = 0x808080;
constexpr int kRoomLeftColour = 0xA1F08A;
constexpr char kUnknown[] = "--";

}  // namespace

// For gender 1 and weapon type 2 the path ends in "1_2.png".
std::string playerPortrait(int gender, int weaponType) {
    return kxStringFormat("pelkui/res/picture/zudui/player_touxiang/{0%d}_{1%d}.png", gender, weaponType);
}

std::optional<float> distanceBetween(float ownLongitude, float ownLatitude, const std::string& longitude,
                                     const std::string& latitude) {
    // strtof gives 0 for a text without a number, so an empty longitude counts as unknown. A
    // latitude of 0 is accepted, as it is the equator. Texts such as "nan" or "inf" do parse and
    // have to be turned away by isfinite.
    const float east = std::strtof(longitude.c_str(), nullptr), north = std::strtof(latitude.c_str(), nullptr);
    if (ownLongitude == 0 || east == 0 || !std::isfinite(east) || !std::isfinite(north)) return {};
    const float metres = GpsConfig::CalcDistance(ownLongitude, ownLatitude, east, north);
    return std::isfinite(metres) && metres >= 0 ? std::optional(metres) : std::nullopt;
}

std::optional<float> distanceFromHero(const std::string& longitude, const std::string& latitude) {
    const User* const hero = running::hero();
    return hero ? distanceBetween(hero->getLongitude(), hero->getLatitude(), longitude, latitude) : std::nullopt;
}

std::string distanceText(std::optional<float> metres) {
    if (!metres) return kUnknown;
    // 999.5 becomes "999.50M" and 1500 becomes "1.50KM".
    return *metres < 1000 ? kxStringFormat("{0%0.2f}M", *metres) : kxStringFormat("{0%0.2f}KM", *metres / 1000);
}

void showGender(Widget around, bool female) {
    around["xb"].show(female);
    around["xb2"].show(!female);
}

void showPlayer(Widget row, const std::string& name, int level, u32 age, u8 gender) {
    row["1"].setText(name);
    row["2"].setText(level);
    row["6"].setText(age);
    row["tx"].setPicture(playerPortrait(gender));
    row.hideAll({"checkbox0", "nvshen"});
    row.disableAll({"tx", "1", "2", "3", "4", "5", "6", "7", "xb", "xb2", "nvshen"});  // they lie on the row's button
    showGender(row, gender != 0);
}

void showListedPlayer(Widget row, const ROLE_INFO& player, const std::string& status) {
    showPlayer(row, player.name, player.level, player.age, player.gender);
    // A player without a place gets dashes for the distance too, even if coordinates came along.
    const bool hasPlace = !player.place.empty();
    row["3"].setText(player.infoText);
    row["4"].setText(hasPlace ? player.place : kUnknown);
    row["5"].setText(status);
    row["7"].setText(distanceText(hasPlace ? distanceFromHero(player.longitude, player.latitude) : std::nullopt));
    // This has to follow showPlayer, which hides the mark in each row.
    row["nvshen"].show(player.goddess != 0);
    for (int label = 1; label <= 7; ++label) row.at("", label).setColor(player.online ? kOnlineColour : kOfflineColour);
}

void showListCount(Widget label, std::size_t count, std::size_t most) {
    label.setText(kxStringFormat("{0%d}/{1%d}", static_cast<int>(count), static_cast<int>(most)));
    // The colour turns red when the count equals the limit, so 199 of 200 still has the colour for
    // room left.
    label.setColor(count == most ? kWarningRed : kRoomLeftColour);
}

// True means that the caller must not use what it read. A failed reply with result 0 gives no
// warning. The callers have already read from the reply by now, so the refusal's text is taken
// from a separate package made from it.
bool isNoList(NetDataPackage* reply) {
    if (!reply->failed()) return false;
    const auto body = NetDataPackage::packWithPackage(reply, NetDataPackage::kBodyCopy);
    if (body && reply->getResult() != 0) warnOf(body.get());
    return true;
}
