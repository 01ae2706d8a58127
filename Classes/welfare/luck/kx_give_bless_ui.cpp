#include "Classes/welfare/luck/kx_give_bless_ui.h"

#include <utility>

#include "Classes/hud/main_ui.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/settings/game_set_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/chat_strip.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_messages.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"

namespace {

const PanelLayout kBlessPromptLayout{"pelk_zhufu/ui_zhufu.gui.xml", {"zhufu", "wenzi", "zf"}};
constexpr u16 kBlessingSent = 0xD082;
constexpr float kBlessSeconds = 20;

/// Where the strip that is in use has its lines; empty without one.
Widget chatStripLines() {
    const MainUI* const hud = MainUI::getInstance();
    if (!hud) return {};
    const Widget strip =
        GameSetData::getInstance()->isTouchWheel() ? hud->getMiniChatPanel() : hud->getWidgetMiniChat();
    return strip.as<PanelCore>() ? strip.as<PanelCore>()->widgets()["label"] : Widget();
}

void onBlessingOffered(GameWorld& world, NetDataPackage& package) {
    u32 first = 0, second = 0;
    ServerText sentence;
    readFields(&package, first, second, sentence);
    if (package.failed()) return;
    const bool busy = world.getEventFlag() != 0 || KXGiveBlessUI::getInstance() || !running::panels();
    KXGiveBlessUI* const prompt = busy ? nullptr : KXGiveBlessUI::create();
    if (!prompt) return KXSenderHandler::giveupBless(first, second);
    prompt->updateUI(first, second, sentence);
    running::panels()->setMenuController(prompt, /*closeCurrent=*/false, /*toFront=*/false);
}

const WorldMessages kBlessPromptMessages{{0xD080, onBlessingOffered}};

}  // namespace

bool KXGiveBlessUI::init() {
    if (!openPart(kBlessPromptLayout)) return false;
    standAboveChat();
    onTap({{"zf", &KXGiveBlessUI::bless}});
    onReply({{kBlessingSent, &KXGiveBlessUI::setClosedEvent, &KXGiveBlessUI::setClosedEvent}});
    patience_.after(kBlessSeconds, [this] { setClosedEvent(); });
    return true;
}

void KXGiveBlessUI::standAboveChat() const {
    const Widget lines = chatStripLines(), box = ui["zhufu"];
    if (!lines.parent()) return;
    const float top = lines.parent().node()->convertToWorldSpace(lines.position()).y;
    const float onScreen = KXUIEditDecode::getRealUsedScreenSize().height - top - lines.size().height - 20;
    box.moveTo(box.position().x, onScreen - box.parent().position().y);  // the layout stands in the screen's middle
}

void KXGiveBlessUI::updateUI(u32 first, u32 second, const ServerText& sentence) {
    firstValue_ = first;
    secondValue_ = second;
    ui["wenzi"].setRichText(markup(sentence), {.size = 18});
}

void KXGiveBlessUI::bless() {
    if (answered_) return;
    answered_ = true;
    KXSenderHandler::sendBless(firstValue_, secondValue_);
    ui.hide();  // it stays for a refusal
}

void KXGiveBlessUI::onExit() {
    giveupBless();
    Panel::onExit();
}

void KXGiveBlessUI::giveupBless() {
    if (!std::exchange(answered_, true)) KXSenderHandler::giveupBless(firstValue_, secondValue_);
}
