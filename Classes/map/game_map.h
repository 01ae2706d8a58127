#pragma once

#include <memory>
#include <string>

#include "Classes/map/tiles.h"
#include "engine/nodes/node.h"
#include "kxtek/base/int_types.h"

class KXAStar;
class KXMapWorld;

/// The map that the hero is on, with its path-finder, its camera and the marks of its fly points and exits. Points are
/// pixels of the map, y down.
class GameMap : public engine::Node {
  public:
    /// In the pool. Empty, and blocked everywhere, until it is loaded.
    static GameMap* node();
    ~GameMap() override;

    /// Once: the scene file and the world in it. False when one of them is missing: the map stays empty, the player is
    /// told, and the login follows.
    bool loading(u32 scene, u32 world, u32 minimap);

    [[nodiscard]] KXMapWorld* getMap() const { return world_.get(); }  // never null
    /// The picture for the minimap.
    [[nodiscard]] const std::string& getScaleMapPath() const { return minimapPath_; }

    // ---- Measures ----

    [[nodiscard]] float getMapTileWidthNum() const;
    [[nodiscard]] float getMapTileHeightNum() const;
    [[nodiscard]] float getMapWidth() const;
    [[nodiscard]] float getMapHeight() const;

    // From and to the camera's corner; the scale doesn't count.
    [[nodiscard]] engine::Point screenToMapCoordinate(const engine::Point& point) const;
    [[nodiscard]] engine::Point mapToScreenCoordinate(const engine::Point& point) const;

    // ---- Where one can walk ----

    [[nodiscard]] bool isBlock(int tileX, int tileY) const;  // true outside the map
    /// For walkers and for the path-finder alike. Nothing happens outside the map.
    void setBlocked(int tileX, int tileY, bool blocked);
    /// How far a move gets, first sideways and then up or down: so it slides along walls.
    [[nodiscard]] engine::Point moveTo(const engine::Point& from, const engine::Point& to) const;

    // ---- What stands on it ----

    /// Layers count from that of the units, -3 to 3.
    void addSprite(engine::Node* node, int z, int layer);
    /// By its y. Groups count from 0 to 6; that of the units is 3.
    void addSprite(engine::Node* node, int group);
    void setSpiritPosition(engine::Node* node, const engine::Point& point);

    // ---- The camera ----

    /// Looks at the point as well as it can without leaving the map.
    void setCamera(const engine::Point& centre);
    using Node::setCamera;
    /// Where its upper left corner would be then.
    [[nodiscard]] engine::Point getWillCamera(const engine::Point& centre) const;
    [[nodiscard]] engine::Point getCameraMiddle() const;
    /// How many pixels of the map it covers for each of the screen.
    void changeCameraPercentage(float x, float y) { cameraShare_ = {x, y}; }

    [[nodiscard]] float getMapScale() const { return scale_; }
    /// Looks at `centre` in another scale; the background keeps its own. The present scale changes nothing.
    void scaleMap(float scale, const engine::Point& centre);
    void scaleMapWithOutBg(float scale, const engine::Point& centre) { scaleMap(scale, centre); }

    // ---- Only kept: nothing in the game calls these ----

    void mapRelease() {}  // all goes with the node
    [[nodiscard]] static constexpr int getMapTileWidth() { return kTileSize; }
    [[nodiscard]] static constexpr int getMapTileHeight() { return kTileSize; }
    [[nodiscard]] static int coordinateToTileWidth(float x) { return tileOfPixel(x); }
    [[nodiscard]] static int coordinateToTileHeight(float y) { return tileOfPixel(y); }

    // The lower left corner of a tile.
    [[nodiscard]] static float tileToCoordinateWidth(int x) { return tileCorner(x, 0).x; }
    [[nodiscard]] static float tileToCoordinateHeight(int y) { return tileCorner(0, y + 1).y; }
    [[nodiscard]] static engine::Point getTileXY(const engine::Point& tile);
    [[nodiscard]] static float getScreenY(float y) { return y; }

    void setMapScale(float scale) { scale_ = scale; }                 // only the number
    void doMapEffect(const engine::Point& /*hero*/, float /*dt*/) {}  // places are silent
    [[nodiscard]] static std::string getEffectPath(int id);

  private:
    GameMap();
    void show(KXMapWorld* world);
    [[nodiscard]] engine::Size viewSize() const;

    engine::Ref<KXMapWorld> world_;
    std::unique_ptr<KXAStar> pathFinder_;
    engine::Point cameraShare_{1, 1};
    float scale_ = 1;
    std::string minimapPath_;
};
