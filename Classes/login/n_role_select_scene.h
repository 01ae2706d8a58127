#pragma once

#include <array>
#include <optional>
#include <string>

#include "Classes/login/login_layer.h"
#include "Classes/net/net_package_listener.h"
#include "Classes/net/package_subscription.h"
#include "Classes/net/records/login_codes.h"
#include "kxtek/ui/text/ime_listener.h"
#include "kxtek/ui/touch_event.h"

namespace engine {
class Sprite;
}  // namespace engine
class KXBlinkSkill;
class SimpleTextInput;

/// Makes a new role: a figure to choose by buttons or by a swipe, a camp, and a name, which the server proposes until
/// the player types one.
class N_RoleSelectScene : public LoginLayer, public NetPackageListener, public IMEListener, public ITouchListener {
  public:
    static N_RoleSelectScene* layer();  // in the pool; null without its layout
    ~N_RoleSelectScene() override;
    bool init() override;
    void SetPreCreateData(const PRE_CREATE_DATA& data);

    void chooseNation(int index);  // 0 to 2
    /// Changes to the figure of a sex, 0 for male; it comes in from a side.
    void select(int sex, bool fromRight);
    /// Asks for a name, but not in place of one that the player has typed, unless he wants it.
    void randomName(bool force);

    void onEnter() override;
    void update(float dt) override;
    void onReceived(NetDataPackage* package) override;
    void onRefused(u16 code, u8 result) override;
    void overTimeResult() override;
    using UIEditTouchListener::onTouchInUE;
    void onTouchInUE(TopUIEditNode* surface, KXUIEComponent* widget) override;
    bool attachWithIME(UIBaseComponent* input) override;
    bool detachWithIME(UIBaseComponent* input) override;
    void onTouchBegan(UIBaseComponent* source, const UETouchEvent* event) override;
    void onTouchMoved(UIBaseComponent* source, const UETouchEvent* event) override;
    void onTouchEnded(UIBaseComponent* source, const UETouchEvent* event) override;

  private:
    void placeWidgets();
    void initName();
    void initFigures();
    void initTexts();
    void initNation();
    KXBlinkSkill* addFigure(const char* effect);
    void enableNations(bool on);
    void callbackFinishMove();
    void showSex() const;
    void showHint(bool visible);
    [[nodiscard]] SimpleTextInput* nameField() const;  // null when the layout has none
    [[nodiscard]] std::string typedName() const;
    void createRole();
    void onName(NetDataPackage* reply);
    void onCreated(NetDataPackage* reply);

    PackageSubscription replies_{this, {kCreateRoleReply, kRoleNameReply}};
    PRE_CREATE_DATA preCreateData_;
    u8 nation_ = 1;  // chosen: 1 to 3

    int sex_ = 1;
    std::array<engine::Ref<KXBlinkSkill>, 2> bodies_;  // by sex
    engine::Ref<KXBlinkSkill> aura_;                   // around the one that is shown
    engine::Ref<engine::Node> figures_;                // holds them
    bool moving_ = false;                              // one figure makes way for the other
    std::optional<float> swipeStart_;

    engine::Ref<engine::Sprite> hint_;  // blinks in the empty name field; null without its picture
    std::string lastRandomName_;
    bool nameIsRandom_ = false;
};
