#pragma once

#include <optional>

#include "Classes/map/world_map/map_decor.h"
#include "Classes/map/world_map/map_lists.h"
#include "Classes/ui/kit/panel.h"

class WorldMapManager;
class WorldMapPath;
struct WM;

/// The face of the world map that shows one map: its picture with what there is on it, the hero and his way, and the
/// lists beside it. A tap on any of these sends the hero there.
class WorldMap : public PanelPart {
  public:
    /// In the pool; null without its layout. The window outlives it.
    static WorldMap* node(WorldMapManager& window) { return initPanel(new WorldMap(window)); }
    ~WorldMap() override;
    bool init() override;
    void update(float dt) override;

    /// In place of the former map. The size counts tiles; the flag hides the sign of fights between players.
    void Show(const WM& entry, const std::vector<MapinfoElement>& elements, const engine::Size& mapSize, bool pkFlag);
    [[nodiscard]] int getShownMapId() const { return shownMapId_; }  // -1 before the first
    /// How the shown map's dungeons stand now. None leaves them as they are.
    void updateDungeonInfo(const std::vector<MapinfoElement>& dungeons);

    enum class NpcMark { None, Picture, Gate };
    /// By the highest of an NPC's function bits.
    [[nodiscard]] static NpcMark markOfNpc(u32 functions);

  private:
    explicit WorldMap(WorldMapManager& window) : window_(window) {}
    bool showPicture(const engine::Size& tiles);
    [[nodiscard]] engine::Point placeOf(const MapinfoElement& element) const;
    void mark(const MapinfoElement& element);
    void ShowNpc(const MapinfoElement& element);
    void ShowMonster(const MapinfoElement& element);
    void ShowTransfer(const MapinfoElement& element);  // an exit
    void ShowPlayer();
    void CreateButton(const MapinfoElement& element, const char* picture);
    void addName(const MapinfoElement& element, int colour, float above);
    engine::Node* addEffect(const char* name, const engine::Point& place, int order = 0);
    void showDungeon(const MapinfoElement& element);
    void followHero(bool moveCamera);
    void updateDungeonInfoTick(float dt);
    void go(const MapinfoElement& element);

    WorldMapManager& window_;
    std::optional<MapLists> lists_;
    EdgeArrows arrows_;
    KXUIScrollNode* scroll_ = nullptr;
    int shownMapId_ = -1;

    // Null without a picture. The others are its children.
    engine::Ref<engine::Node> picture_;
    WorldMapPath* path_ = nullptr;
    engine::Node* hero_ = nullptr;  // null on other maps than his
    bool dragged_ = false;          // the way is shown, and the player looks elsewhere
};
