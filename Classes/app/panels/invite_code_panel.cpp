/*
 * Gets the picture of an invite code from the platform and puts it on the panel. openCode() makes
 * the panel the receiver of the answer, so it has to come before requestCode(). The answer arrives
 * in FinishTwoDCodeSdk(), and after a pause showCode() loads the file that requestCode() noted.
 */
#include "Classes/app/panels/invite_code_panel.h"

#include <algorithm>

#include "Classes/device/third_sdk_mgr.h"
#include "VarskMobileCom/Ui/base_ui/image_button.h"
#include "engine/nodes/sprite.h"
#include "kxtek/files/file_control.h"

namespace {

constexpr TextId kCodeNotDrawn{6, 650};
constexpr TextId kInvitation{32, 6};
constexpr int kCodeTag = 225;
constexpr int kCodeSound = 100;

}  // namespace

bool InviteCodePanel::openCode(const PanelLayout& layout) {
    if (!open(layout)) return false;
    ThirdSdkMgr::setSdkTwoDBridge(this);
    const auto close = [this] { setClosed(); };
    onTap({{"guanbianniu", close}, {"totalcontainers", close}});
    return true;
}

void InviteCodePanel::requestCode(int icon, const std::string& file) {
    file_ = "save://face/" + file;
    // A pause left from an earlier request would otherwise end during this one and load the new
    // file too soon.
    settling_.stop();
    drawing_.begin(ServerWait::Sign::Late);
    const engine::Size room = ui["erweima"].size();
    // The code is square, so the shorter side counts: a frame of 240 x 200 asks for 200.
    ThirdSdkMgr::set2DCode(static_cast<int>(std::min(room.width, room.height)), icon,
                           FileControl::fullWritePathFromRelative("", /*skipConvert=*/false));
}

void InviteCodePanel::FinishTwoDCodeSdk(int result) {
    drawing_.end();
    if (result == 1) return settling_.after(settleSeconds_, [this] { showCode(); });
    warn(kCodeNotDrawn);
    setClosed();
}

void InviteCodePanel::showCode() {
    const Widget frame = ui["erweima"];
    if (!frame) return;
    // A second request replaces the picture of the first instead of covering it.
    frame.node()->removeChildByTag(kCodeTag);
    onCodeShown();
    ImageButton* const code = ImageButton::buttonWithFile(file_);
    if (!code) return;
    const engine::Size& size = code->getContentSize();
    // The smaller ratio keeps the whole code inside the frame.
    code->setScale(std::min(frame.size().width / size.width, frame.size().height / size.height));
    code->setAnchorPoint({0.5f, 0.5f});
    code->setPosition(frame.middle());
    code->setSoundIn(kCodeSound);
    code->setButtonLongTouch(true);
    code->setlongTouchTime(1.5f);
    code->setAction("erweima", this);
    frame.node()->addChild(code, 0, kCodeTag);
}

void InviteCodePanel::saveCode() { ThirdSdkMgr::savetogallery(); }

void InviteCodePanel::share(Channel channel) { ThirdSdkMgr::sharegame(kInvitation.str(), "pelk2dcode.png", channel); }
