#include "Classes/world/carried_dialogs.h"

#include "Classes/app/game_scene.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "Classes/ui/popup/yq_pop_up_show.h"
#include "Classes/world/game_world.h"
#include "engine/base/clock.h"

namespace carriedDialogs {
namespace {

struct OnTheWay {
    std::vector<engine::Ref<YQPopComponent>> dialogs;
    std::int64_t since = 0;  // milliseconds
};
PerLogin<OnTheWay> onTheWay;

}  // namespace

void take(GameWorld& left) {
    if (YQPopUpShow* const dialogs = YQPopUpShow::getInstance())
        onTheWay = OnTheWay{dialogs->takeOut(&left), engine::clock::steadyMilliseconds()};
}

void bring(GameWorld& entered) {
    const OnTheWay carried = onTheWay.take();
    const auto seconds = static_cast<float>(engine::clock::steadyMilliseconds() - carried.since) / 1000;
    for (const engine::Ref<YQPopComponent>& dialog : carried.dialogs) {
        dialog->update(seconds);
        if (!dialog->getIsClosed()) GameScene::getInstance()->getPopUpNode()->askAgain(dialog.get(), &entered);
    }
}

}  // namespace carriedDialogs
