#pragma once

#include <string>
#include <vector>

#include "Classes/map/kx_cell_world_layer.h"
#include "Classes/map/tiles.h"
#include "kxtek/resource/world_records.h"

class KXDynMap;
class KXResourceUnit;
class XMLNode;

/// A part of the map with a sound of its own.
struct MapMusicInfo {
    engine::Rect area;
    s32 music = 0;
    s32 id = 0;
    float interval = 0;
    float randomNum = 0;
    bool loops = false;
};

/// One world of a scene file: its tile maps, the background that passes more slowly, what the editor placed, and what
/// the game adds. It also knows where one can walk.
class KXMapWorld : public KXNode {
  public:
    /// Whether a map loads its pictures only where the hero is. For devices with little memory.
    inline static bool IS_TILE_DYNAMIC = true;

    /// The resource is not owned and outlives the world. Without one the world shows only what the game adds. What the
    /// resource lacks is left out.
    KXMapWorld(KXResourceUnit* resource, const KXWorldConfig& config);
    ~KXMapWorld() override;
    /// Adds the particle effects of the scene, by its six digits.
    void loadParticalPosition(const std::string& scene);

    [[nodiscard]] const KXWorldConfig& getConfig() const { return config_; }
    [[nodiscard]] KXCellWorldLayer* getCurrentLayer() const { return layer_.get(); }  // never null
    [[nodiscard]] engine::Node* getLayerNode(int group) const { return layer_->getChildByProp(group); }

    // The camera: its size and upper left corner, in pixels of the map.
    void setCameraSize(float width, float height);
    void locateCamera(float x, float y);
    void moveCamera(float dx, float dy);
    void doScaleFront(float scale) { front_->setScale(scale); }  // all but the background

    // Null is ignored.
    void addWorldChild(engine::Node* node);  // to the group that its tag names, by its y
    void addWorldChild(engine::Node* node, int z, int group) { layer_->addWorldChild(node, z, group); }
    void removeWorldChild(engine::Node* node) { layer_->removeWorldChild(node); }
    void moveWorldChild(engine::Node* node, const engine::Point& point) { layer_->moveWorldChild(node, point); }
    /// The first one in drawing order, or null.
    [[nodiscard]] KXNode* getNodeByName(const std::string& name) const;

    // Tiles. Outside the map they are -1, which is blocked, and stay so.
    [[nodiscard]] s32 getGridType(int x, int y) const { return config_.getBlockCell(x, y); }
    [[nodiscard]] bool isBlock(int x, int y) const { return isBlockedCell(getGridType(x, y)); }
    void setGridType(int x, int y, s32 value);

    void visit() override;

    // Only kept: nothing in the game calls these.
    [[nodiscard]] KXResourceUnit* getCellResource() const { return resource_; }
    /// The first region around the point, or null.
    [[nodiscard]] const MapMusicInfo* getSoundInfo(const engine::Point& point) const;

  private:
    [[nodiscard]] const KXMapData* dataOf(const KXWorldObjectMap& record) const;
    enum class Plane { Ground, Background };
    [[nodiscard]] static Plane planeOf(const KXWorldObjectMap& record);
    [[nodiscard]] const KXMapData* lastMapData(Plane plane) const;
    void addMap(const KXWorldObjectMap& record);
    void addImage(const KXWorldMaptImage& record);
    void addSprite(const KXWorldMapSprite& record);
    void addEffect(const XMLNode& record);
    void followCamera();

    KXWorldConfig config_;
    KXResourceUnit* resource_;
    const engine::Ref<KXNode> back_ = KXNode::node();
    const engine::Ref<KXNode> drifting_ = KXNode::node();
    const engine::Ref<KXNode> front_ = KXNode::node();
    engine::Ref<KXCellWorldLayer> layer_;
    engine::Ref<KXCellWorldLayer> backLayer_;
    engine::Ref<KXDynMap> ground_;         // the last of the ordinary tile maps; may be null
    engine::Ref<KXDynMap> background_;     // may be null
    engine::Point backgroundShare_{1, 1};  // its size against the world's
    std::vector<MapMusicInfo> music_;
};
