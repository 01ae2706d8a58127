#pragma once

#include <array>
#include <string>

#include "engine/base/object.h"
#include "kxtek/graphics/collision_shape.h"
#include "kxtek/ui/node.h"

namespace engine {
class Program;
}  // namespace engine

class EMapSprite;
class KXResourceUnit;
struct KXSpriteConfig;

class LoadResutlListener {
  public:
    virtual ~LoadResutlListener() = default;
    /// Once after each load, before loadAnimation returns; the number is always 0.
    virtual void loadResutl(bool success, int) = 0;
    /// An entry of the sheet that is meant for the listener: "shield" and its value.
    virtual void loadExt(const std::string& key, const std::string& value) = 0;
};

/// Shows one row of a sprite sheet of the content editor, and stays on a frame until its owner takes it on. Without a
/// sheet it draws nothing, and every call does no harm.
///
/// An action is the number of a row; a negative one shows the row mirrored.
class FrameEffectNode : public KXNode {
  public:
    // Both are in the pool, and empty. The listener is not owned; null for none.
    static FrameEffectNode* spriteWithNULL(LoadResutlListener* listener);
    static FrameEffectNode* spriteWithFile(const std::string& path);
    /// For figures whose colours are shifted. Null when its file can't be read.
    [[nodiscard]] static engine::Program* newColorProgram();
    ~FrameEffectNode() override;

    /// Shows the sprite `name` of a resource file from its first row on; what is shown already stays as it is. A sheet
    /// that is pinned keeps its textures; others may lose them while nobody draws them, unless they are of level 100 in
    /// that frame: see YQResourceManager::setResourceInfo.
    void loadAnimation(const std::string& path, const std::string& name, bool pinned, float level);
    /// What a section of the animation settings names, in its colours and size. False when it names nothing.
    bool loadAnimationByConfig(int id, bool pinned, float level);
    /// Size and colours alone.
    void loadShader(int id);
    void removeAnim();
    [[nodiscard]] bool isLoadFinish() const { return sprite_.get() != nullptr; }
    void setLoadListener(LoadResutlListener* listener) { listener_ = listener; }
    /// Shows a sprite that was made elsewhere.
    virtual void setCellResoure(EMapSprite* sprite);

    /// What it shows now, as a node of its own in the pool. Null without a sheet.
    [[nodiscard]] FrameEffectNode* copyStill() const;

    /// False without a sheet. `restart` begins with the first frame; else the frame's number stays.
    bool setAction(int action, bool restart);
    /// Hides the node while the sheet doesn't have the row.
    void setActionAndFrame(int action, int frame);
    void setCurrentFrame(int frame);
    void changeToNextFrame();  // stays on the last one
    /// One frame on, over and over. A sprite that goes when it has ended takes the node with it.
    virtual void updateFrame(float dt);
    [[nodiscard]] bool isEnd() const;
    [[nodiscard]] int getCurentFrame() const;
    [[nodiscard]] int getCurrentAnimate() const;
    [[nodiscard]] int getCurrentAction() const;
    [[nodiscard]] int getMaxFrame() const;  // frames of the row

    /// For the drawables that are made of several nodes; null without a sheet.
    [[nodiscard]] EMapSprite* getSprite() const { return sprite_.get(); }
    [[nodiscard]] float getNodeScaleX() const;  // -1 when mirrored
    /// As EMapSprite::setSpriteColor.
    void setColor(float r, float g, float b, float a) { tint_ = {r, g, b, a}; }
    void setAlpha(float alpha) { alpha_ = alpha; }
    [[nodiscard]] float getAlpha() const { return alpha_; }
    // The node can be seen while both are on.
    void setCanVisible(bool on);
    void setNeedVisible(bool on);
    [[nodiscard]] bool isNeedOffsetY() const { return needOffsetY_; }
    /// Of the first frame of the first row; zero until a sheet was loaded.
    [[nodiscard]] const CollisionShap& getVisibleBounds() const { return bounds_; }

    void visit() override;
    void onExit() override;

    // Only kept: nothing in the game calls these. The flags without a name have no meaning.
    void setOffsetY(int y) { setPositionY(static_cast<float>(y)); }
    void loadAnimation(const std::string& path, const std::string& name, bool, bool pinned, float level, bool) {
        loadAnimation(path, name, pinned, level);
    }
    bool loadAnimationByConfig(int id, bool, bool pinned, float level) {
        return loadAnimationByConfig(id, pinned, level);
    }

  private:
    explicit FrameEffectNode(LoadResutlListener* listener);
    bool onInitRes(KXResourceUnit* unit);
    void parserExtData();

    KXResourceUnit* unit_ = nullptr;
    LoadResutlListener* listener_;
    const KXSpriteConfig* record_ = nullptr;
    engine::Ref<EMapSprite> sprite_;
    std::string path_;
    std::string name_;
    std::array<float, 4> tint_{1, 1, 1, 0};
    float alpha_ = 1;
    int configId_ = 0;
    bool needOffsetY_ = false;
    CollisionShap bounds_;
    float level_ = 100;
    bool pinned_ = true;
    bool canVisible_ = true;
    bool needVisible_ = true;
};
