#pragma once

#include <optional>

#include "Classes/growth/cube/cube_view.h"
#include "Classes/growth/cube/held_button.h"
#include "Classes/growth/growth_panel.h"
#include "Classes/items/bag/bag_watch.h"

/// The magic cube, which devours material and grows by it. Its secret realms and its shop open from here.
class KXMagicCube : public GrowthPanel, public OneOfAKind<KXMagicCube> {
  public:
    /// The open one, if there is one; then the combat power of now counts as shown.
    static KXMagicCube* node();
    bool init() override;
    void update(float dt) override;

    void setMijingCount(std::size_t count);  // of the realms that are awake

    // Only kept: nothing in the game calls this.
    /// "02:05", or with hours "00:02:05". From an hour on they are shown in any case.
    [[nodiscard]] static std::string timeToString(s64 seconds, bool withHours);

  private:
    KXMagicCube() = default;
    /// False when nothing was sent.
    bool devour(u16 reply, const std::function<void()>& send);
    void doTunShi();
    void devourDearly();
    void askForShop();

    void onBagChanged();
    void onInfo(NetDataPackage* package);
    void onDevoured(NetDataPackage* package);
    void onAllDevoured(NetDataPackage* package);
    void onRealms(NetDataPackage* package);
    void onShop(NetDataPackage* package);

    MagicCubeData cubeData_;
    int materialInBag_ = 0;                   // when it last changed
    std::optional<CubeView> view_;            // from init() on
    std::optional<HeldButton> devourButton_;  // if the layout has one
    const BagWatch bagWatch_{[this] { onBagChanged(); }};
};
