/*
 * Shows one named animation of a sheet as a node. loadAnimation fetches the sheet, onInitRes wraps
 * its data in an EMapSprite child and applies the sheet's extra settings, and loadShader adds
 * scale and colours from the config. The play methods then steer that sprite, whose row and frame
 * are the only record of the state; without a sprite they do nothing or return a neutral value.
 * Each visit keeps the sheet's textures in use and passes on alpha and tint before drawing.
 */
#include "Classes/units/figures/frame_effect_node.h"

#include <cmath>

#include "Classes/settings/public_const.h"
#include "engine/base/message_box.h"
#include "engine/gl/program.h"
#include "engine/run/director.h"
#include "kxtek/base/strings.h"
#include "kxtek/files/ini.h"
#include "kxtek/graphics/sprite_data.h"
#include "kxtek/resource/resource_manager.h"
#include "kxtek/scene/map_sprite.h"
#include "kxtek/texture/late_pictures.h"

namespace {

constexpr const char* kColorShader = "res://shaders/colorAdjustHSL_a.fsh";

}  // namespace

FrameEffectNode::FrameEffectNode(LoadResutlListener* listener) : listener_(listener) {}

FrameEffectNode::~FrameEffectNode() = default;

FrameEffectNode* FrameEffectNode::spriteWithNULL(LoadResutlListener* listener) {
    auto* const node = engine::autoreleased(new FrameEffectNode(listener));
    node->setAnchorPoint({0, 1});
    return node;
}

FrameEffectNode* FrameEffectNode::spriteWithFile(const std::string& /*path*/) {
    return engine::autoreleased(new FrameEffectNode(nullptr));
}

// ---- Loading ----

void FrameEffectNode::loadAnimation(const std::string& path, const std::string& name, bool pinned, float level) {
    const engine::Ref<FrameEffectNode> self(this);  // the listener may drop it
    pinned_ = pinned;
    level_ = level;
    // The same animation again isn't reloaded: it plays on at its present frame, the extra
    // settings are applied anew, and the listener gets no loadResutl.
    if (sprite_ && path == path_ && name == name_) return parserExtData();
    const PicturesAtOnce atOnce(isLoadFinish());  // or there would be nothing until the new one has come
    // Has to come before the two assignments, because it clears path_.
    removeAnim();
    path_ = path;
    name_ = name;
    const bool success = onInitRes(YQResourceManager::getInstance()->addResource(path));
    if (listener_) listener_->loadResutl(success, 0);
    if (success) loadShader(configId_);
}

bool FrameEffectNode::onInitRes(KXResourceUnit* unit) {
    if (!unit) return false;
    const KXSpriteData* const data = unit->getSpriteData(name_);
    if (!data) {
        engine::messageBox(path_ + " " + name_, "Not Find");
        return false;
    }
    setCellResoure(engine::autoreleased(new EMapSprite(data)));
    unit_ = unit;
    // The sprite and the record must both be in place before parserExtData runs, as it reads the
    // one and writes to the other.
    record_ = unit->getSetSprite(name_);
    data->getVisibleBounds(0, 0, bounds_);
    parserExtData();
    return true;
}

void FrameEffectNode::setCellResoure(EMapSprite* sprite) {
    if (sprite_) removeChild(sprite_.get());
    sprite_ = sprite;
    if (!sprite) return;
    sprite->setPosition(0, 0);
    addChild(sprite);
}

FrameEffectNode* FrameEffectNode::copyStill() const {
    if (!sprite_) return nullptr;
    auto* const frame = engine::autoreleased(new EMapSprite(sprite_->getSpriteData()));
    // Row and frame are set once, and the copy stays on them as long as nobody advances it. It has
    // neither listener nor record, so it reports nothing.
    frame->setCurrentFrameIndex(getCurrentAnimate(), getCurentFrame());
    frame->setScaleX(sprite_->getScaleX());
    frame->setSpriteScale(sprite_->getSpriteScale());
    frame->setShaderProgram(sprite_->getShaderProgram());
    FrameEffectNode* const copy = spriteWithNULL(nullptr);
    copy->setCellResoure(frame);
    copy->setScale(getScale());
    // visit works through unit_, so the copy needs it, with the same level and pin, to have its
    // textures looked after as well.
    copy->unit_ = unit_;
    copy->level_ = level_;
    copy->pinned_ = pinned_;
    return copy;
}

/// Lines of "key=value".
void FrameEffectNode::parserExtData() {
    if (!record_) return;
    for (const std::string& line : record_->Append) {
        const std::vector<std::string> parts = stringSplit(line, "=");
        // Only a line with one key and one value counts: "scale=0.5" gives two parts and sets the
        // sprite's scale, while "scale" alone is passed over.
        if (parts.size() != 2) continue;
        const std::string& key = parts[0];
        const std::string& value = parts[1];
        if (key == "scale" && sprite_) sprite_->setSpriteScale(stringToFloat(value));
        if (key == "UIEFFECT" && sprite_) sprite_->setEffectTag(stringToInt(value));
        if (key == "shield" && listener_) listener_->loadExt(key, value);
    }
}

void FrameEffectNode::removeAnim() {
    record_ = nullptr;
    if (!sprite_) return;
    setCellResoure(nullptr);
    unit_ = nullptr;
    path_.clear();
}

bool FrameEffectNode::loadAnimationByConfig(int id, bool pinned, float level) {
    // Set ahead of loadAnimation, which ends by passing it to loadShader.
    configId_ = id;
    const IniSimpleToolA* const config = PublicConst::getInstance()->getAnimConfig();
    if (!config) return false;
    const std::string section = std::to_string(id);
    const char* const path = config->GetValue(section.c_str(), "path");
    const char* const name = config->GetValue(section.c_str(), "id");
    if (!path || !name) return false;
    loadAnimation(path, name, pinned, level);
    // True says that the section names a path and an id, not that the sheet has loaded;
    // isLoadFinish tells that.
    return true;
}

engine::Program* FrameEffectNode::newColorProgram() { return engine::Program::fromFragmentFile(kColorShader); }

void FrameEffectNode::loadShader(int id) {
    const IniSimpleToolA* const config = PublicConst::getInstance()->getAnimConfig();
    if (!config) return;
    const std::string section = std::to_string(id);
    const auto number = [&](const char* key) {
        return static_cast<float>(config->GetDoubleValue(section.c_str(), key));
    };
    // Taken over even when there is no sprite to adjust.
    needOffsetY_ = config->GetBoolValue(section.c_str(), "isNeedOffsetY");
    if (!sprite_) return;
    // A scale of 0 leaves the node's scale alone. This is the scale of the node, apart from the
    // sprite scale that parserExtData sets.
    if (const float scale = number("scale"); scale != 0) setScale(scale);
    if (id == 0 || !config->GetBoolValue(section.c_str(), "shader")) return;
    engine::Program* const program = newColorProgram();
    if (!program) return;
    for (const char* const shift : {"u_dH", "u_dS", "u_dL"}) program->setUniform(shift, {number(shift)});
    if (const s32 color = config->GetLongValue(section.c_str(), "chg_color"); color != 0) {
        // Red is in the highest of the three bytes: 0xFF8000 gives 1, about 0.5 and 0. As 0 stands
        // for no colour, pure black can't be asked for.
        const auto channel = [color](int shift) { return static_cast<float>(color >> shift & 0xFF) / 255; };
        program->setUniform("_distance", {number("_distance")});
        program->setUniform("chg_color", {channel(16), channel(8), channel(0)});
    }
    sprite_->setShaderProgram(program);
}

// ---- Playing ----

bool FrameEffectNode::setAction(int action, bool restart) {
    if (!sprite_) return false;
    // The sign of an action is its mirroring and the rest its row: -2 is row 2 flipped. Row 0 has
    // no mirrored form, since -0 is 0.
    sprite_->setScaleX(action < 0 ? -1 : 1);
    // Without a restart the frame number carries over to the new row, so that a turning figure
    // doesn't begin its movement again.
    sprite_->setCurrentFrameIndex(std::abs(action), restart ? 0 : sprite_->getCurrentFrameIndex());
    engine::GameSoundListener* const sounds = engine::Director::get().getSoundListener();
    if (sounds && sprite_->getEffectTag() > 0) sounds->playUIEffect(sprite_->getEffectTag(), 1);
    return true;
}

void FrameEffectNode::setActionAndFrame(int action, int frame) {
    if (!sprite_) return;
    const int row = std::abs(action);
    const KXSpriteData* const data = sprite_->getSpriteData();
    // setAction takes any row as it comes, so a row that the sheet lacks, or one without frames,
    // is caught here. The node is then hidden and keeps its former row.
    const bool exists = data && row < data->getAnimateCount() && data->getFrameCount(row) > 0;
    setCanVisible(exists);
    if (!exists) return;
    // This sets the mirroring and starts at frame 0; the frame asked for must follow it.
    setAction(action, /*restart=*/true);
    sprite_->setCurrentFrameIndex(row, frame);
}

void FrameEffectNode::setCurrentFrame(int frame) {
    if (sprite_) sprite_->setCurrentFrameIndex(sprite_->getCurrentAnimateIndex(), frame);
}

void FrameEffectNode::changeToNextFrame() {
    if (sprite_) sprite_->changeToNextFrame();
}

void FrameEffectNode::updateFrame(float) {
    if (!sprite_) return;
    // The animation goes on looping unless it has ended, is to remove itself and has nothing to
    // change to.
    if (!sprite_->isEnd() || !sprite_->isAutoRemove() || sprite_->getChangeToNext() != 0)
        return sprite_->changeToNextFrameWithLoop();
    sprite_->setAutoRemove(false);
    removeAnim();
    removeAllChildren();
    // Comes last, as leaving the parent may free this node.
    removeFromParent();
}

// Without a sprite it counts as ended, so that whoever waits for the end doesn't wait forever.
bool FrameEffectNode::isEnd() const { return !sprite_ || sprite_->isEnd(); }

int FrameEffectNode::getCurentFrame() const { return sprite_ ? sprite_->getCurrentFrameIndex() : 0; }

int FrameEffectNode::getCurrentAnimate() const { return sprite_ ? sprite_->getCurrentAnimateIndex() : 0; }

int FrameEffectNode::getCurrentAction() const {
    // The reverse of setAction: row 2 with a scale of -1 gives -2 again.
    return static_cast<int>(static_cast<float>(getCurrentAnimate()) * getNodeScaleX());
}

int FrameEffectNode::getMaxFrame() const {
    const KXSpriteData* const data = sprite_ ? sprite_->getSpriteData() : nullptr;
    return data ? data->getFrameCount(sprite_->getCurrentAnimateIndex()) : 0;
}

// ---- Looks ----

float FrameEffectNode::getNodeScaleX() const { return sprite_ ? sprite_->getScaleX() : 1; }

// Two switches for one visibility: this one is also set by setActionAndFrame for rows that don't
// exist, so hiding by setNeedVisible survives a change of action. Calling setVisible directly
// would last only until the next call of either.
void FrameEffectNode::setCanVisible(bool on) {
    canVisible_ = on;
    setVisible(canVisible_ && needVisible_);
}

void FrameEffectNode::setNeedVisible(bool on) {
    needVisible_ = on;
    setVisible(canVisible_ && needVisible_);
}

void FrameEffectNode::visit() {
    if (unit_) {  // ahead of the drawing: a sheet that lost its textures gets them back here
        YQResourceManager::setResourceInfo(unit_, pinned_, static_cast<u32>(level_));
        YQResourceManager::getInstance()->onRenderResource(unit_);
    }
    if (sprite_) {
        // Handed over at each visit, so that a sprite from a later load takes on the same alpha
        // and tint.
        sprite_->setSpriteOpacity(alpha_);
        sprite_->setSpriteColor(tint_[0], tint_[1], tint_[2], tint_[3]);
    }
    KXNode::visit();
}

void FrameEffectNode::onExit() {
    unscheduleUpdate();
    KXNode::onExit();
}
