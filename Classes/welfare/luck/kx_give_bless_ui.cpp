/*
 * Queues the server's offers to bless another player and shows them one prompt at a time.
 * onBlessingOffered() hands an offer to the map's WaitingOffers, whose timer opens a KXGiveBlessUI
 * once none is open. An offer is answered either by the button, through sendBless(), or by giving
 * it up when the prompt leaves, the time runs out or the map goes. The pair of ids names the offer
 * all the way.
 */
#include "Classes/welfare/luck/kx_give_bless_ui.h"

#include <algorithm>
#include <deque>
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

/// Where the strip that is in use has its lines; empty without one.
Widget chatStripLines() {
    const MainUI* const hud = MainUI::getInstance();
    if (!hud) return {};
    const Widget strip =
        GameSetData::getInstance()->isTouchWheel() ? hud->getMiniChatPanel() : hud->getWidgetMiniChat();
    return strip.as<PanelCore>() ? strip.as<PanelCore>()->widgets()["label"] : Widget();
}

void giveUp(const BlessingOffer& offer) { KXSenderHandler::giveupBless(offer.ids.first, offer.ids.second); }

/// What comes while the prompt is open for somebody else waits here, for as long as the map is played.
class WaitingOffers {
  public:
    explicit WaitingOffers(GameWorld& world) : world_(world) {}
    // What was still waiting when the map goes has had no prompt to answer for it, so it is given
    // up here.
    ~WaitingOffers() { std::ranges::for_each(offers_, giveUp); }

    void add(BlessingOffer offer);

  private:
    void showNext();

    GameWorld& world_;
    std::deque<BlessingOffer> offers_;  // the oldest first
    Timer tick_;
};

void WaitingOffers::add(BlessingOffer offer) {
    const KXGiveBlessUI* const prompt = KXGiveBlessUI::getInstance();
    const bool isShown = prompt && prompt->offer().ids == offer.ids;
    // The pair may come again while its prompt is open or while it waits; taking it twice would
    // ask and answer twice.
    if (isShown || std::ranges::count(offers_, offer.ids, &BlessingOffer::ids) > 0) return;
    offers_.push_back(std::move(offer));
    tick_.every(0, [this] { showNext(); });
}

/// Behind the open panels.
void WaitingOffers::showNext() {
    if (offers_.empty()) return tick_.stop();
    const bool mayShow = world_.getEventFlag() == 0 && running::panels();
    // The timer goes on, so a later tick looks again once the prompt is gone.
    if (mayShow && KXGiveBlessUI::getInstance()) return;
    const BlessingOffer offer = std::move(offers_.front());
    offers_.pop_front();
    // While no prompt may be shown the offers aren't kept: each tick turns one down. An offer
    // whose seconds ran out in the queue goes the same way.
    KXGiveBlessUI* const prompt = mayShow && offer.patience.secondsLeft() > 0 ? KXGiveBlessUI::create() : nullptr;
    if (!prompt) return giveUp(offer);
    prompt->updateUI(offer);
    running::panels()->setMenuController(prompt, /*closeCurrent=*/false, /*toFront=*/false);
}

void onBlessingOffered(GameWorld& world, NetDataPackage& package) {
    BlessingOffer offer;
    readFields(&package, offer.ids.first, offer.ids.second, offer.sentence);
    if (!package.failed()) world.part<WaitingOffers>().add(std::move(offer));
}

const WorldMessages kBlessPromptMessages{{0xD080, onBlessingOffered}};

}  // namespace

bool KXGiveBlessUI::init() {
    if (!openPart(kBlessPromptLayout)) return false;
    setStaysAside(true);
    standAboveChat();
    onTap({{"zf", &KXGiveBlessUI::bless}});
    onReply({{kBlessingSent, &KXGiveBlessUI::setClosedEvent, &KXGiveBlessUI::setClosedEvent}});
    return true;
}

void KXGiveBlessUI::standAboveChat() const {
    const Widget lines = chatStripLines(), box = ui["zhufu"];
    // Without a chat strip the box stays where the layout has it.
    if (!lines.parent()) return;
    const float top = lines.parent().node()->convertToWorldSpace(lines.position()).y;
    // Turns a height counted from below into one from above. On a screen 640 high, lines at 100
    // that are 80 high give 640 - 100 - 80 - 20 = 440; with the parent at 50 the box moves to 390.
    const float onScreen = KXUIEditDecode::getRealUsedScreenSize().height - top - lines.size().height - 20;
    box.moveTo(box.position().x, onScreen - box.parent().position().y);  // the layout stands in the screen's middle
}

void KXGiveBlessUI::updateUI(const BlessingOffer& offer) {
    offer_ = offer;
    ui["wenzi"].setRichText(markup(offer.sentence), {.size = 18});
    // The time spent in the queue counts: after 5 of 20 seconds there, 15 are left for the prompt.
    patience_.after(offer.patience.secondsLeft(), [this] { setClosedEvent(); });
}

void KXGiveBlessUI::bless() {
    if (answered_) return;
    // Set before the panel can go, so that onExit() doesn't give up what was just blessed. It also
    // drops a second tap.
    answered_ = true;
    KXSenderHandler::sendBless(offer_.ids.first, offer_.ids.second);
    ui.hide();  // it stays for a refusal
}

void KXGiveBlessUI::onExit() {
    giveupBless();
    Panel::onExit();
}

void KXGiveBlessUI::giveupBless() {
    // The exchange marks the offer as answered, so a second call sends nothing.
    if (!std::exchange(answered_, true)) giveUp(offer_);
}
