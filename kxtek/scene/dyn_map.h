#pragma once

#include <optional>
#include <vector>

#include "kxtek/graphics/map_data.h"
#include "kxtek/scene/map_base.h"

class BricksClips;
class CCTexture2DExt;
class KXGraphics;

/// The tile map of a running scene. What a frame costs goes by the cells it shows. Where bricks have textures of their
/// own it also sees to it that only those near the camera are loaded.
class KXDynMap : public KXMapBase {
  public:
    KXDynMap(const KXMapData* map, float width, float height);

    /// Off: all textures stay as they are.
    void setDynamic(bool on) { dynamic_ = on; }
    void locateCamera(float x, float y) override;

    void draw() override;
    virtual void render(KXGraphics* graphics);

    /// Null for cells whose brick has no texture of its own.
    [[nodiscard]] virtual CCTexture2DExt* getTile(int layer, int col, int row) const;
    // Bring back the textures of the cells under the camera and up to `margin` cells around it; free those that no cell
    // there uses.
    virtual void updateInBounds(unsigned margin);
    virtual void updateOutBounds(unsigned margin);

    // Only kept: nothing in the game calls this.
    [[nodiscard]] int getAllNodesCount() const { return drawnCells_; }  // cells in the last drawing

  private:
    struct Place {
        s32 tile;
        int layer, col, row;
    };
    [[nodiscard]] KXMapData::Region cellsAround(unsigned margin) const;
    void followCamera();
    void listShown(const KXMapData::Region& region);
    void bringBackShown() const;

    const BricksClips* clips_;    // null when the bricks share textures
    std::vector<s32> usedTiles_;  // each brick that a cell shows, once
    bool overlapping_ = false;    // some brick reaches beyond its cell
    bool dynamic_ = true;
    int draws_ = 0;  // up to the first that may free textures
    std::optional<KXMapData::Region> followed_;
    std::optional<KXMapData::Region> listed_;
    std::vector<Place> shown_;  // in drawing order
    int drawnCells_ = 0;
};
