/*
 * Plays the waiting achievement notices as banners, one at a time. tick looks at the front of the
 * store's list but leaves it there; the banner's own action sequence then slides it in, adds the
 * badge if there is one, waits and calls the delete callback. That callback erases the front entry
 * and lowers showing_, so a later tick can start the next. New notices must therefore join at the
 * back while a banner is up.
 */
#include "Classes/app/game/achievement_notices.h"

#include "Classes/app/game_scene.h"
#include "Classes/store/map_kinds.h"
#include "Classes/store/running.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/widget.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/welfare/achievements/kx_achievement_notice.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "engine/nodes/sprite.h"
#include "engine/run/action.h"
#include "kxtek/ui/base_component.h"

namespace {

constexpr int kBannerTag = 2000;
constexpr float kBannerMoveSeconds = 0.3f;  // for its way in, and for its badge to grow
constexpr float kBannerStaySeconds = 3;
// A badge of 100 x 80 gets its first sparkle at (20, 24).
constexpr engine::Point kSparkles[] = {{0.2f, 0.3f}, {0.5f, 0.7f}, {0.8f, 0.3f}};  // as shares of the badge

engine::Sprite* addBadgePicture(engine::Node& banner, const char* name, const engine::Point& place) {
    engine::Sprite* const picture =
        UIResourcesManage::spriteWithFile(std::string("pelkui/res/picture/chengjiu/") + name);
    if (!picture) return nullptr;
    // The banner is flipped vertically itself, so this second flip sets the picture upright again.
    picture->setScaleY(-1);
    picture->setPosition(place);
    banner.addChild(picture);
    return picture;
}

}  // namespace

void AchievementNotices::tick() {
    const UserData& player = store();
    if (showing_ || player.achievementNotices.empty() || player.mapKind == map_kind::kDungeon) return;
    showing_ = true;
    KXAchievementNotice* const banner = KXAchievementNotice::node();
    // A banner that can't be made still uses up its notice. Otherwise showing_ would stay set and
    // block all that follow.
    if (!banner) return callBackAchievementDeleteAction(nullptr);
    showAchievementNoticeAction(banner, player.achievementNotices.front().showKind == 1);
}

void AchievementNotices::showAchievementNoticeAction(KXAchievementNotice* banner, bool withBadge) {
    const engine::Size screen = KXUIEditDecode::getRealUsedScreenSize();
    banner->setScaleY(-1);
    // Starts half a screen to the left of its goal: on a width of 960 it slides from x = -480 to
    // 0.
    banner->setPosition({-screen.width / 2, screen.height});
    scene_.put(banner, kBannerLayer, kBannerTag);
    // With a badge this takes 0.3 + 3 + 0.3 = 3.6 seconds, without one 3.3, so the full-grown
    // badge also stays for three seconds. The callbacks hold this object, which must live as long
    // as the sequence runs.
    banner->runAction(engine::sequence({
        engine::moveTo(kBannerMoveSeconds, {0, screen.height}),
        engine::callFunction([=, this] {
            if (withBadge) callBackAchievementAction(*banner);
        }),
        engine::delay(kBannerStaySeconds + (withBadge ? kBannerMoveSeconds : 0)),
        engine::callWithNode([this](engine::Node* shown) { callBackAchievementDeleteAction(shown); }),
    }));
}

void AchievementNotices::callBackAchievementAction(KXAchievementNotice& banner) {
    const TopUIEditNode* const surface = banner.getCurrentSurfaceNode();
    if (!surface || !surface->getMainRoot()) return;
    const Widget root(surface->getMainRoot());
    const engine::Point middle = surface->getPosition() + root.position() + root.middle();
    if (engine::Sprite* const light = addBadgePicture(banner, "light.png", middle))
        light->runAction(engine::repeatForever(engine::rotateBy(2, 360)));

    engine::Sprite* const badge = addBadgePicture(banner, "di.png", middle);
    if (!badge) return;
    // Begins at half size and grows to 1; the minus on the height keeps the picture upright all
    // the way.
    badge->setScaleX(0.5f);
    badge->setScaleY(-0.5f);
    badge->runAction(engine::scaleTo(kBannerMoveSeconds, 1, -1));
    const engine::Size& size = badge->getContentSize();
    int tag = 0;
    for (const engine::Point& share : kSparkles) {
        KXUtilExt::getInstance()->addCompentEffect(badge, "uieffect/fangyuta_shifang/output/effect.xml",
                                                   "fangyuta_shifang", /*loop=*/false,
                                                   {.at = {size.width * share.x, size.height * share.y}, .tag = ++tag});
    }
}

void AchievementNotices::callBackAchievementDeleteAction(engine::Node* banner) {
    auto& notices = store().achievementNotices;
    // The list may have been emptied while the banner was up, and erasing from an empty one is
    // undefined.
    if (!notices.empty()) notices.erase(notices.begin());
    showing_ = false;
    if (banner) banner->removeFromParent();
}
