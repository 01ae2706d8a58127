/*
 * Shows the amount a blessing has brought when the server announces it. The handler creates the
 * panel, fills it and then shows it; the timer set in init or a touch closes it.
 */
#include "Classes/welfare/luck/give_bless_award.h"

#include "Classes/welfare/welfare_looks.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_messages.h"
#include "engine/nodes/digit_label.h"
#include "kxtek/net/net_data_package.h"

namespace {

const PanelLayout kBlessGainLayout{"pelk_zhufu/ui_tanchu.gui.xml", {"wz", "shuzi"}};
constexpr TextId kBlessingBrings{1, 258};
constexpr float kBlessGainSeconds = 5;

void onBlessingReceived(GameWorld& world, NetDataPackage& package) {
    // Read before the test below, since failed() can only tell of a read that has been tried.
    const u32 amount = package.popU32();
    // No panel is made while the world's event flag is set.
    GiveBlessAward* const gain = world.getEventFlag() != 0 || package.failed() ? nullptr : GiveBlessAward::create();
    if (!gain) return;
    gain->updateUI(amount);
    showPanel(gain);
}

const WorldMessages kBlessGainMessages{{0x5334, onBlessingReceived}};

}  // namespace

bool GiveBlessAward::init() {
    if (!openPart(kBlessGainLayout)) return false;
    setStaysAside(true);
    stay_.after(kBlessGainSeconds, [this] { closeBlessAward(); });
    return true;
}

void GiveBlessAward::updateUI(u32 amount) {
    ui["wz"].setText(kBlessingBrings);
    // Clearing the node first keeps a second call from laying new digits over the old.
    if (engine::DigitLabel* const digits = welfareLooks::addDigits(ui["shuzi"].clear(), "num/5b.png", 30, 34, '.'))
        digits->setString(std::to_string(amount));
}
