#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/nodes/layer.h"
#include "engine/run/touch.h"
#include "kxtek/base/int_types.h"

namespace engine {
class ProgressTimer;
class RippleSprite;
}  // namespace engine
class KXBlinkSkill;
class XMLNode;

/// Between two maps: it frees what the last one needed and loads the next one's scene and monsters, a little in each of
/// a hundred frames. Meanwhile somebody runs along a bar, and the picture behind it ripples under the finger. Packets
/// wait for the game scene, which follows.
class LoadingScene : public engine::Layer, public engine::TargetedTouchDelegate {
  public:
    static engine::Scene* scene();  // in the pool, with the layer
    ~LoadingScene() override;

    /// The music of the next map.
    static void playMusic();
    /// A figure of the list that the server gave; nothing beyond its end.
    static void loadMonster(std::size_t index);

    std::map<int, std::vector<std::string>> tipsByMapType;

    void onEnter() override;
    void onEnterTransitionDidFinish() override;
    void onExit() override;
    bool ccTouchBegan(engine::Touch* touch) override;
    void ccTouchMoved(engine::Touch* touch) override;

    // Only kept: nothing in the game calls these.
    /// What a list names: actors, effects and avatars by number, further pictures and files by name.
    static void readMapConfig(const XMLNode& list);

    // Ornaments that the loading itself doesn't use.
    void closeMJCloud();

    /// A tip for the player's kind of map, above this node.
    void drawString(const engine::Node& below);
    void drawVersion();
    [[nodiscard]] std::string randString(int mapType) const;
    [[nodiscard]] static std::string getLoadWordImg();
    /// The number that ends just before this place; 0 when there is none.
    [[nodiscard]] static int getKey(std::string_view text, std::size_t position);
    /// From one place to another, but no further than the end of the line.
    [[nodiscard]] static std::string getString(std::string_view text, std::size_t position, std::size_t end);

  private:
    LoadingScene();
    void addPicture();
    void addProgress();
    void showRunner();
    void setManPosition();
    void load(float dt);
    void act(int step);
    void freeLastMap();
    void loadScenePictures(int step);

    int step_ = 0;  // of the hundred; -1 when the game scene was asked for
    std::size_t nextMonster_ = 0;
    int picturesLeft_ = 0;                       // of the map
    engine::Ref<engine::RippleSprite> picture_;  // null when there is none
    engine::Ref<engine::ProgressTimer> progress_;
    engine::Ref<KXBlinkSkill> runner_;
};
