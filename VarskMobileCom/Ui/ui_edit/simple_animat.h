#pragma once

#include <string>
#include <type_traits>

#include "engine/nodes/colored.h"
#include "kxtek/scene/map_sprite.h"

class KXResourceUnit;
class YQResManager;

/// Plays one animated sprite: once at first, a number of times, or without end. A pass ends on its last frame, which
/// stays when there is no other pass.
class SimpleAnimat : public EMapSprite, public engine::Colored {
  public:
    /// In the pool, waiting for play(). Null when the file or its sprite is missing.
    static SimpleAnimat* createFromPathAndSrcId(YQResManager* manager, const std::string& path,
                                                const std::string& sprite);
    /// Both belong to the resource manager and outlive the node's time in the scene.
    SimpleAnimat(const KXSpriteData* data, KXResourceUnit* unit);

    /// With `restart` from the first frame and the first pass on.
    void play(bool restart);
    void stop();
    virtual void setAnimateWithIndex(int index);

    void setEnableCyc(bool on) { loops_ = on; }                         // without end
    void setFrameInterval(float seconds) { frameInterval_ = seconds; }  // 0.05 at start; steps are no shorter than that

    /// It leaves its parent when the last pass has ended.
    void setLifeEndWithPlayEnd(bool on) { lifeEndsWithPlay_ = on; }

    // `animation->setEndFrameCallback(this, &Panel::onShown)`: called with the node, which may be removed in them. The
    // targets aren't held and outlive the node.
    template <class T>
    void setPlayStartCallback(T* target, void (std::type_identity_t<T>::*callback)(engine::Node*)) {
        playStart_ = {target, static_cast<Callback::Member>(callback)};  // a pass leaves frame 0
    }
    template <class T>
    void setEndFrameCallback(T* target, void (std::type_identity_t<T>::*callback)(engine::Node*)) {
        endFrame_ = {target, static_cast<Callback::Member>(callback)};  // a pass ends
    }
    template <class T>
    void setEndLifeCallback(T* target, void (std::type_identity_t<T>::*callback)(engine::Node*)) {
        endLife_ = {target, static_cast<Callback::Member>(callback)};
    }

    /// The file that it comes from; null while it is out of the scene again.
    [[nodiscard]] KXResourceUnit* getCellResource() const { return leftScene_ ? nullptr : unit_; }

    void setAlpha(float opacity) { setSpriteOpacity(opacity); }  // 0 to 1
    void setColor(const engine::Color3&) override {}
    [[nodiscard]] const engine::Color3& getColor() const override;
    [[nodiscard]] std::uint8_t getOpacity() const override;
    void setOpacity(std::uint8_t opacity) override;
    void setOpacityModifyRGB(bool) override {}
    [[nodiscard]] bool isOpacityModifyRGB() const override { return false; }

    void update(float dt) override;  // one step of the playing
    void onEnter() override;
    void onExit() override;
    void visit() override;

    // Only kept: nothing in the game calls these.
    void setPlayNum(int passes) { passes_ = passes; }  // 1 at start
    void setReversePlay(bool on);                      // from the last frame to the first
    /// The last frame waits so long before the next pass.
    void setRestartInterval(float seconds) { restartInterval_ = seconds; }
    /// The same, but for a new whole number of seconds each time, from `min` up to, not including, `max`.
    void setRandRestart(int min, int max);
    /// The node leaves its parent after so long, whatever it plays.
    void setLife(float seconds);

  protected:
    virtual void playNextFrame();
    virtual void lifeEnd();
    [[nodiscard]] virtual bool isLastFrame() const;
    /// Reads what the editor noted beside the sprite: its scale and its sound.
    virtual void parserExtData(const std::string& sprite);

  private:
    struct Callback {
        using Member = void (engine::Object::*)(engine::Node*);
        engine::Object* target = nullptr;
        Member member = nullptr;
    };
    void call(const Callback& callback);
    [[nodiscard]] bool hasPlayedAll() const { return !loops_ && playCount_ >= passes_; }
    void drawRestartInterval();
    bool passesOn(float dt);

    KXResourceUnit* unit_;
    float frameInterval_ = 0.05f;
    float frameElapsed_ = 0;
    float restartInterval_ = 0;
    float restartElapsed_ = 0;
    int restartMin_ = 0;
    int restartMax_ = 0;
    int passes_ = 1;
    int playCount_ = 0;
    float life_ = 0;
    float lifeElapsed_ = 0;
    bool lifeEnabled_ = false;
    bool lifeEnded_ = false;
    bool lifeEndsWithPlay_ = false;
    bool loops_ = false;
    bool endReached_ = false;
    bool reverse_ = false;
    bool leftScene_ = false;
    Callback playStart_;
    Callback endFrame_;
    Callback endLife_;
};
