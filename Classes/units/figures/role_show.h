#pragma once

#include <optional>

#include "Classes/units/figures/change_equip_listener.h"
#include "VarskMobileCom/Ui/base_ui/component.h"

class PlayerSprite;
class SpriteBase;

/// Shows a figure in a panel. It moves by itself, and the player can turn it.
class RoleShow : public UIComponent, public ChangeEquipListener {
  public:
    enum Kind { Live = 0, Still = 1 };

    /// In the pool. Without `copy` it shows the figure itself. A live copy follows every change of what the figure
    /// wears, a still one stays as the figure was.
    static RoleShow* createRoleShowBySprite(SpriteBase* sprite, bool copy, int kind);
    ~RoleShow() override;

    [[nodiscard]] PlayerSprite* getPlayerSprite() const;  // null for other figures

    /// The facings that show a figure's face. 0 and 1 lead up the map: they show its back, with the wings over it.
    enum FrontFacing { kFrontLeft = 2, kFrontRight = 3 };
    virtual void changeDir(int facing);
    [[nodiscard]] virtual int getDir() const;

    void initAlphaShowState(float alpha);
    void showFadeIn();  // ten frames

    // What the figure wears; nothing for other figures than players.
    void changeEquip(int slot, u32 item) override;
    void createParticleEffect(int effect, int slot) override;
    void removeParticleEffect(int effect, int slot) override;
    void setIsShowFashion(bool on) override;
    void setWeaponType(int type) override;
    virtual void changeHorse(u16 horse, s16 offset);
    virtual void onlyHorse();
    virtual void showAll();

    void setContentSize(const engine::Size& size) override;
    void onExit() override;
    void onTouchBegan(const UETouchEvent* event) override;
    void onTouchMoved(const UETouchEvent* event) override;

    // Only kept: nothing in the game calls these.
    [[nodiscard]] virtual SpriteBase* getSprite() const { return sprite_.get(); }  // the one that is shown
    /// On: the figure turns with a finger that moves sideways.
    void setOpenDirTouch(bool on);

  private:
    RoleShow() = default;
    virtual void initSprite(SpriteBase* sprite, bool copy, int kind);
    void updateRoleFadeIn(float dt);
    void leaveSource();

    engine::Ref<SpriteBase> sprite_;
    engine::Ref<PlayerSprite> source_;  // whose changes it follows
    float fade_ = 1;
    bool turns_ = false;
    std::optional<float> dragStart_;
};
