/*
 * Carries unanswered dialogs from one world to the next. take removes them from the old popup
 * holder and notes the time; bring ages them by the time passed and shows those still open, with
 * the new world or the current HUD as the listener.
 */
#include "Classes/world/carried_dialogs.h"

#include "Classes/app/game_scene.h"
#include "Classes/hud/main_ui.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "Classes/ui/popup/yq_pop_up_show.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_tools.h"
#include "engine/base/clock.h"

namespace carriedDialogs {
namespace {

using Dialogs = std::vector<engine::Ref<YQPopComponent>>;

/// By who hears of the answer.
struct OnTheWay {
    Dialogs ofWorld;
    Dialogs ofHud;
    std::int64_t since = 0;  // milliseconds
};
PerLogin<OnTheWay> onTheWay;

void askAgain(const Dialogs& dialogs, ActionListener* heir, float seconds) {
    for (const engine::Ref<YQPopComponent>& dialog : dialogs) {
        if (dialog->getUIEvent() == DialogEvent::EntryVote && worldTools::isDungeonMap()) continue;  // he is inside
        // The missed time is added first, so that a dialog which closes on it is not shown again.
        dialog->update(seconds);
        if (!dialog->getIsClosed()) GameScene::getInstance()->getPopUpNode()->askAgain(dialog.get(), heir);
    }
}

}  // namespace

void take(GameWorld& left) {
    YQPopUpShow* const dialogs = YQPopUpShow::getInstance();
    if (!dialogs) return;
    const MainUI* const hud = MainUI::getInstance();
    // Without a HUD its list stays empty, and the dialogs of the world are still carried.
    onTheWay =
        OnTheWay{dialogs->takeOut(&left), hud ? dialogs->takeOut(hud) : Dialogs(), engine::clock::steadyMilliseconds()};
}

void bring(GameWorld& entered) {
    const OnTheWay carried = onTheWay.take();
    // Subtracted as integers before the conversion to float, which would lose milliseconds on a
    // large clock value.
    const auto seconds = static_cast<float>(engine::clock::steadyMilliseconds() - carried.since) / 1000;
    askAgain(carried.ofWorld, &entered, seconds);
    askAgain(carried.ofHud, MainUI::getInstance(), seconds);
}

}  // namespace carriedDialogs
