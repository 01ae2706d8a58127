#pragma once

#include <map>
#include <string>
#include <vector>

#include "kxtek/resource/records.h"

// What a scene file places in its world. Places and sizes are pixels of the world.

struct KXWorldObjectMap {
    s32 index = 0;
    std::string map_name, id, images;
    s32 x = 0, y = 0, priority = 0;
    std::string map_data;
};

struct KXWorldMapSprite {
    s32 index = 0;
    std::string spr_name, id, images;
    s32 animate_id = 0, frame_id = 0;
    s32 x = 0, y = 0, priority = 0;
    std::string spr_data;
};

struct KXWorldMaptImage {
    s32 index = 0;
    std::string img_name, id;
    s32 tile_id = 0;
    s32 anchor = 0;  // see stringToAnchor
    s32 trans = 0;   // see stringToTrans
    s32 x = 0, y = 0, priority = 0;
    std::string img_data;
};

struct KXWorldMapWaypoint {
    s32 index = 0;
    s32 x = 0, y = 0;
    std::string path_data;
    std::map<s32, s32> links;  // from a waypoint's index to that of another one of the same world
};

struct KXWorldMapRegion {
    s32 index = 0;
    s32 x = 0, y = 0, width = 0, height = 0;
    std::string region_data;
};

struct KXWorldMapEvent {
    s32 index = 0;
    s64 id = 0;
    std::string event_name, event_file;
    s32 x = 0, y = 0;
    std::string event_data;
};

struct KXWorldMapMusic {
    s32 index = 0;
    s32 music_data = 0;
    s32 x = 0, y = 0, width = 0, height = 0;
    float interval = 0, randomNum = 0;
    bool iscirculate = false;
};

/// One world: a grid of cells with what stands in it. The tables go by each entry's own index.
struct KXWorldConfig : KXResObject {
    using KXResObject::KXResObject;

    s32 grid_x_count = 0, grid_y_count = 0;  // cells
    s32 grid_w = 0, grid_h = 0;              // pixels of a cell
    s32 width = 0, height = 0;               // pixels of the world
    std::vector<std::vector<s32>> terrain;   // [x][y]: grid_x_count columns of grid_y_count cells
    std::map<s32, KXWorldMapSprite> unit_sprite;
    std::map<s32, KXWorldObjectMap> unit_map;
    std::map<s32, KXWorldMaptImage> unit_image;
    std::map<s32, KXWorldMapWaypoint> waypoint;
    std::map<s32, KXWorldMapRegion> region;
    std::map<s32, KXWorldMapEvent> event;
    std::map<s32, KXWorldMapMusic> music;
    std::string data;

    /// -1 outside the grid.
    [[nodiscard]] s32 getBlockCell(s32 cellX, s32 cellY) const;

    // Only kept: nothing in the game calls this.
    /// Blocks the cell: it is -1 from now on. Nothing happens outside the grid.
    void setBlockCell(s32 cellX, s32 cellY);
};
