/*
 * Plays one sheet in a body node and removes itself at its end. A show call loads the sheet and
 * starts its first frame; update then advances it until end() takes the flash off the stage and
 * calls the target, if one was set. The two switches replace that ending with a loop or with a
 * halt on the last frame.
 */
#include "Classes/units/effects/kx_blink_skill.h"

#include "Classes/device/game_sound_system.h"
#include "Classes/units/figures/frame_effect_node.h"
#include "Classes/units/figures/sheet_name.h"
#include "kxtek/graphics/sprite_data.h"
#include "kxtek/scene/map_sprite.h"
#include "kxtek/texture/late_pictures.h"

KXBlinkSkill::KXBlinkSkill(int facing) : facing_(facing) {
    body_ = FrameEffectNode::spriteWithNULL(nullptr);
    addChild(body_.get());
}

KXBlinkSkill* KXBlinkSkill::initBlinkSKill(int facing) { return engine::autoreleased(new KXBlinkSkill(facing)); }

void KXBlinkSkill::setEnd(engine::Object* target, Callback callback, void* data) {
    callbackTarget_ = target;
    callback_ = callback;
    callbackData_ = data;
}

// ---- What it shows ----

void KXBlinkSkill::setShowByPath(const std::string& path, const std::string& animation, bool pinned) {
    body_->loadAnimation(path, animation, pinned, 100);
    body_->setAction(0, /*restart=*/true);
}

void KXBlinkSkill::setShow(const std::string& name, const std::string& animation) {
    const PicturesAtOnce atOnce;
    body_->loadAnimation("v2q/effect/" + name + "/output/effect.xml.bin", animation, /*pinned=*/false, 90);
    body_->setAction(0, /*restart=*/true);
}

void KXBlinkSkill::setShowByConfig(int id) {
    if (body_->loadAnimationByConfig(id, /*pinned=*/true, 100)) body_->setAction(0, /*restart=*/true);
}

void KXBlinkSkill::setShow(u32 sound, u32 effect) {
    if (!effect) return;
    const PicturesAtOnce atOnce;
    const std::string name = sheetName(effect);
    body_->loadAnimation("v2q/effect/effect_" + name + "/output/effect.xml.bin", name, /*pinned=*/true, 100);
    // Indexed by facing. A minus makes setAction mirror the row, so facing 1 shows row 1 flipped
    // and facing 3 shows it as drawn.
    constexpr int kRows[] = {2, -1, 0, 1};  // from behind, from the side, from the front
    const KXSpriteData* const sheet = body_->isLoadFinish() ? body_->getSprite()->getSpriteData() : nullptr;
    // Row 2 is the highest in kRows, so the sheet needs at least three; with fewer, or a facing
    // outside 0 to 3, row 0 plays.
    const bool hasViews = sheet && sheet->getAnimateCount() > 2 && facing_ >= 0 && facing_ < 4;
    body_->setAction(hasViews ? kRows[facing_] : 0, /*restart=*/true);
    GameSoundSystem::getInstance()->playSkillEffect(static_cast<int>(sound));
}

KXBlinkSkill* KXBlinkSkill::setIsBuff(bool on) {
    isBuff_ = on;
    return this;
}

KXBlinkSkill* KXBlinkSkill::setIsShowEnd(bool on) {
    isShowEnd_ = on;
    return this;
}

// ---- Playing ----

void KXBlinkSkill::update(float) {
    // Without a sheet there is no last frame to wait for: a plain flash goes at once, without the
    // callback, while a buff stays for its owner.
    if (!body_->isLoadFinish() || !body_->isDescendantOf(this)) {
        if (!isBuff_) removeFromParent();
        return;
    }
    if (!body_->isEnd()) return body_->changeToNextFrame();
    if (isBuff_) return body_->setCurrentFrame(0);
    if (!isShowEnd_) end();
}

void KXBlinkSkill::end() {
    // Removal may drop the last reference to this flash, and onExit clears callbackTarget_. Both
    // are therefore held here until the call is over.
    const engine::Ref<KXBlinkSkill> self(this);
    const engine::Ref<engine::Object> target = std::exchange(callbackTarget_, nullptr);
    if (world()) {
        world()->removeSp(this);
    } else {
        removeFromParent();
    }
    if (target) (target.get()->*callback_)(this, callbackData_);
}

void KXBlinkSkill::onExit() {
    callbackTarget_ = nullptr;
    Unit::onExit();
}
