#pragma once

#include <string>
#include <utility>
#include <vector>

#include "kxtek/base/int_types.h"

// What one resource file of the content editor holds, as its readers fill it. Fields are named like the keys of the
// files. "Columns" are lists of one length: entry i of each describes the same clip, part or box. Readers see to it
// that columns and tables have their lengths; numbers of parts, frames and bricks are as the file has them.

struct KXResObject {
    s32 index = 0;     // the editor's number
    std::string name;  // records are found by it

    KXResObject() = default;
    KXResObject(s32 number, std::string text) : index(number), name(std::move(text)) {}
    KXResObject(const KXResObject&) = default;
    KXResObject& operator=(const KXResObject&) = default;
    virtual ~KXResObject() = default;
};

/// One image set: the bricks that sprites and tile maps draw.
struct KXImageConfig : KXResObject {
    using KXResObject::KXResObject;

    std::string output_file;  // ending of the image files, without a dot
    bool tile = false;        // each clip is an image of its own
    bool group = false;
    s32 size = 0;  // clips, the length of the columns
    // Columns: the clip's rectangle in its image, in pixels, and its extra text.
    std::vector<s32> x, y, width, height;
    std::vector<std::string> data;
    std::string ImageInfo;  // starts with the pixel format: "png24" or "png8"
    std::vector<std::string> Append;
    /// From 1 on, one large image is stored as square pieces of this many pixels a side.
    s32 total_split = 0;
    s32 all_width = 0, all_height = 0;  // of the whole image, when it is split
};

/// One tile map.
struct MapConfig : KXResObject {
    using KXResObject::KXResObject;
    /// [layer][y][x]
    using Cube = std::vector<std::vector<std::vector<s32>>>;

    std::string images_name;
    s32 xcount = 0, ycount = 0;  // cells
    s32 cellw = 0, cellh = 0;    // pixels
    s32 layer_count = 0;
    // Columns of the block types. Type 1 is a rectangle, any other a line.
    std::vector<s32> type, mask, x1, y1, x2, y2, width, height;
    Cube tile_matrix;  // brick
    Cube flip_matrix;  // transform code, see stringToTrans
    Cube flag_matrix;
    std::vector<std::string> Append;
};

/// One animated sprite.
struct KXSpriteConfig : KXResObject {
    using KXResObject::KXResObject;
    /// [animation][frame]
    template <class T>
    using Table = std::vector<std::vector<T>>;

    std::string images_name;
    std::string output_blend;
    bool complexMode = false;  // parts turn and scale
    // Columns of the parts.
    std::vector<s32> x, y, aux, tile;
    std::vector<u8> trans;
    std::vector<float> alpha, rotate, scaleX, scaleY, aux_f1, aux_f2;
    std::vector<std::vector<s32>> scene_frame;  // the parts of each scene frame
    // Columns of the collision boxes.
    std::vector<s32> mask, x1, y1, width, height;
    std::vector<std::vector<s32>> cd_frame;  // the boxes of each collision frame
    s32 animate_count = 0;
    std::vector<std::string> names;
    Table<s32> animates;                        // the scene frame shown
    Table<s32> cd_map, cd_atk, cd_def, cd_ext;  // the collision frames
    Table<float> frame_alpha;
    Table<std::string> frame_text;
    std::vector<std::string> Append;

    // Of the k-th part that an animation shows in one of its frames. All three must exist.
    [[nodiscard]] s32 getSliceX(s32 animate, s32 frame, s32 k) const { return x[slice(animate, frame, k)]; }
    [[nodiscard]] s32 getSliceY(s32 animate, s32 frame, s32 k) const { return y[slice(animate, frame, k)]; }
    [[nodiscard]] s32 getSliceImageIndex(s32 animate, s32 frame, s32 k) const { return tile[slice(animate, frame, k)]; }
    [[nodiscard]] s32 getSliceTrans(s32 animate, s32 frame, s32 k) const { return trans[slice(animate, frame, k)]; }

  private:
    [[nodiscard]] s32 slice(s32 animate, s32 frame, s32 k) const { return scene_frame[animates[animate][frame]][k]; }
};
