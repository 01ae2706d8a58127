// The platform's invite code as the desktop has it: a pattern that differs with link and icon, and that no camera can
// read. Its gallery is a folder beside the pictures.

#include <SDL.h>

#include <algorithm>
#include <filesystem>
#include <mutex>
#include <random>

#include "engine/base/gl_thread.h"
#include "engine/base/log.h"
#include "engine/base/message_box.h"
#include "engine/gl/image.h"
#include "engine/java/java_side.h"
#include "engine/java/tasks.h"

namespace engine::java {
namespace {

namespace fs = std::filesystem;

constexpr char kInviteSdk[] = "com/pelk4/vRm/pelkRm";
constexpr char kInviteTitle[] = "Invite friends";
constexpr char kLatestCode[] = "pelk2dcode.png";
constexpr int kCodeCells = 25;  // a side
constexpr int kCodeMargin = 2;

// GL thread.
std::string g_inviteLink;
fs::path g_inviteFolder;

struct Invitation {
    std::string link;
    fs::path folder;
    int side;  // pixels
    int icon;
};

/// Three corners hold the squares by which a reader would find its way.
bool isDarkCell(int x, int y, bool chance) {
    if (std::min(x, y) < 0 || std::max(x, y) >= kCodeCells) return false;
    for (const auto& [middleX, middleY] : {std::pair{3, 3}, {kCodeCells - 4, 3}, {3, kCodeCells - 4}}) {
        const int ring = std::max(std::abs(x - middleX), std::abs(y - middleY));
        if (ring <= 4) return ring != 2 && ring != 4;
    }
    return chance;
}

bool saveCode(const Invitation& invitation) {
    constexpr int kAllCells = kCodeCells + 2 * kCodeMargin;
    const auto& [link, folder, side, icon] = invitation;
    std::mt19937 chance(std::hash<std::string>()(link + std::to_string(icon)));
    std::vector<bool> dark;
    for (int cell = 0; cell < kAllCells * kAllCells; ++cell)
        dark.push_back(isDarkCell(cell % kAllCells - kCodeMargin, cell / kAllCells - kCodeMargin, chance() & 1));

    const auto picture = Ref<Image>::adopt(new Image(side, side));
    const std::size_t stride = std::size_t{4} * static_cast<unsigned>(side);
    for (int y = 0; y < side; ++y) {
        std::uint8_t* pixel = picture->pixels() + static_cast<unsigned>(y) * stride;
        const int row = y * kAllCells / side;
        if (y > 0 && row == (y - 1) * kAllCells / side) {
            std::copy_n(pixel - stride, stride, pixel);
            continue;
        }
        for (int x = 0; x < side; ++x) {
            pixel = std::fill_n(pixel, 3, dark[row * kAllCells + x * kAllCells / side] ? 30 : 250);
            *pixel++ = 255;
        }
    }
    const fs::path faces = folder / "face";
    std::error_code ignored;       // the files can't be written then
    static std::mutex oneAtATime;  // all write the latest one
    const std::lock_guard lock(oneAtATime);
    fs::create_directories(faces, ignored);
    return picture->savePng(faces / kLatestCode) &&
           fs::copy_file(faces / kLatestCode, faces / ("pelk2dcode_" + std::to_string(icon) + ".png"),
                         fs::copy_options::overwrite_existing, ignored);
}

/// Beside the frames, as a picture takes its time.
void drawCode(const std::string& folder, int side, int icon) {
    g_inviteFolder = folder;
    runBeside([invitation = Invitation{g_inviteLink, folder, side, icon}] {
        const int drawn = invitation.side > 0 && saveCode(invitation);
        postToGLThread([drawn] {
            if (isDefined(kInviteSdk, "finishgettwodcode", "(I)V"))
                callVoid(kInviteSdk, "finishgettwodcode", "(I)V", drawn);
        });
    });
}

void saveToGallery() {
    if (g_inviteFolder.empty()) return;
    const fs::path kept = g_inviteFolder / "gallery" / kLatestCode;
    std::error_code error;
    fs::create_directories(kept.parent_path(), error);
    if (!fs::copy_file(g_inviteFolder / "face" / kLatestCode, kept, fs::copy_options::overwrite_existing, error))
        return logWarning("the invite code can't be saved: %s", error.message().c_str());
    messageBox("The picture is saved as " + kept.string(), kInviteTitle);
}

void copyLink() {
    if (SDL_SetClipboardText(g_inviteLink.c_str()) != 0)
        return logWarning("the invite link can't be copied: %s", SDL_GetError());
    messageBox("The link is copied.", kInviteTitle);
}

const Methods kInviteCode{
    {kInviteSdk, "setHttpURL", "(Ljava/lang/String;I)V", [](const std::string& link, int) { g_inviteLink = link; }},
    {kInviteSdk, "getshortURL", "()Ljava/lang/String;", [] { return g_inviteLink; }},
    {kInviteSdk, "settwodcode", "(Ljava/lang/String;II)V", drawCode},
    {kInviteSdk, "savetogallery", "()V", saveToGallery},
    {kInviteSdk, "savetomemtory", "()V", copyLink},
};

}  // namespace
}  // namespace engine::java
