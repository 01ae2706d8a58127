#pragma once

#include <string>

#include "Classes/units/unit.h"
#include "engine/base/object.h"

/// An effect that plays once, twenty frames a second, and is gone: flashes of skills, marks on the map, glows in
/// panels. Any node may take it in.
class KXBlinkSkill : public Unit {
  public:
    /// In the pool, and empty until one of the show calls. The facing picks the view of sheets that have several.
    static KXBlinkSkill* initBlinkSKill(int facing = 0);
    /// The same, with a call when it has ended by itself: `initBlinkSKill(0, this, &Panel::onGlowEnded, data)`. The
    /// flash has left its parent then. It holds the target until that call, or until it leaves the stage.
    template <class T>
    static KXBlinkSkill* initBlinkSKill(int facing, T* target,
                                        void (std::type_identity_t<T>::*callback)(engine::Node*, void*), void* data) {
        KXBlinkSkill* const flash = initBlinkSKill(facing);
        if (target && callback) flash->setEnd(target, static_cast<Callback>(callback), data);
        return flash;
    }

    /// For `pinned` see FrameEffectNode::loadAnimation.
    void setShowByPath(const std::string& path, const std::string& animation, bool pinned = false);
    void setShow(const std::string& name, const std::string& animation);  // an effect's folder, and its animation
    void setShow(u32 sound, u32 effect);                                  // by numbers; effect 0 shows nothing

    /// On: it plays over and over until its owner removes it.
    KXBlinkSkill* setIsBuff(bool on);
    /// On: it stays on its last frame until its owner removes it.
    KXBlinkSkill* setIsShowEnd(bool on);

    void update(float dt) override;
    void onExit() override;

    // Only kept: nothing in the game calls this.
    void setShowByConfig(int id);  // see FrameEffectNode::loadAnimationByConfig

  private:
    using Callback = void (engine::Object::*)(engine::Node*, void*);

    explicit KXBlinkSkill(int facing);
    void setEnd(engine::Object* target, Callback callback, void* data);
    void end();

    bool isBuff_ = false;
    bool isShowEnd_ = false;
    int facing_;
    engine::Ref<engine::Object> callbackTarget_;
    Callback callback_ = nullptr;
    void* callbackData_ = nullptr;
};
