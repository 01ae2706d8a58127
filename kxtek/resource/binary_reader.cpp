/*
 * Turns one binary file into records of images, sprites, maps and worlds and gives each to add().
 * The constructor checks the tag, reads the version and then four tagged sections in a fixed
 * order, all through one Values object that holds the position. Single fields carry no mark, so
 * every read must keep the file's order and widths, or all that follows is shifted. Lists and
 * grids are checked against the bytes left before memory is taken for them; readSection notices a
 * failure and refuses the file.
 */
#include "kxtek/resource/binary_reader.h"

#include <algorithm>
#include <cstring>

#include "kxtek/base/strings.h"
#include "kxtek/files/decode_stream.h"
#include "kxtek/files/input_stream.h"

namespace {

// The fewest bytes that an entry of a list takes in the file.
constexpr std::size_t kPartBytes = 35;
// Four 16-bit numbers take 8 bytes, which leaves 4 for the mask.
constexpr std::size_t kBoxBytes = 12;
// The number of frames takes 4 bytes, which leaves 2 for the shortest name.
constexpr std::size_t kAnimationBytes = 6;
// Five 16-bit numbers take 10 bytes; the other 6 are for the alpha and the shortest text.
constexpr std::size_t kAnimationFrameBytes = 16;

// Files newer than these have more fields.
constexpr u32 kBeforeComplexMode = 0x01000000;
// The comparisons are strict: a file of exactly this version has the complex mode but not yet the
// fields of split images.
constexpr u32 kBeforeSplitImages = 0x01000001;

/// The values of the file, one after another. What the file doesn't hold reads as 0.
class Values {
  public:
    Values(const char* data, u32 size) : in_(data, static_cast<int>(size)) {}
    u32 version = 0;

    [[nodiscard]] bool failed() const { return in_.failed(); }

    template <class Wire>
    Wire get() {
        if constexpr (std::is_same_v<Wire, std::string>) {
            return KXDecodeStream_SM::getString(&in_);
        } else if constexpr (std::is_same_v<Wire, bool>) {
            return get<u8>() != 0;
        } else {
            // The bytes are copied as they lie, so these numbers must have the device's own byte
            // order, which on Android is lowest byte first.
            Wire value;
            in_.readAll(&value, sizeof value);
            return value;
        }
    }

    /// Fields that are as wide in the file as they are here.
    template <class... Fields>
    void read(Fields&... fields) {
        ((fields = get<Fields>()), ...);
    }
    /// Fields that the file keeps in another type.
    template <class Wire, class... Fields>
    void readAs(Fields&... fields) {
        ((fields = static_cast<Fields>(get<Wire>())), ...);
    }

    // Moves on by four bytes even when the tag is a different one, so a tag can't be tried twice.
    bool readTag(const char* tag) {
        char found[4];
        return in_.readAll(found, sizeof found) && std::memcmp(found, tag, sizeof found) == 0;
    }

    /// The number of entries of a list, each of which takes at least `width` bytes; 0 and a failure when the rest of
    /// the file can't hold them.
    std::size_t count(std::size_t width) {
        // A negative number gives an empty list. 100 entries of at least 12 bytes need 1200 bytes;
        // with 1000 left the result is 0, and no column grows to a size that the file made up.
        const s32 entries = get<s32>();
        return holds(width, entries) ? static_cast<std::size_t>(std::max(0, entries)) : 0;
    }
    /// Whether the rest of the file can hold a grid with these sides; a failure when it can't.
    bool holds(std::size_t width, auto... sides) {
        // Multiplied as double, so that a huge number of cells can't wrap round to a small product
        // and pass.
        const bool enough = cellsOf(sides...) * static_cast<double>(width) <= in_.bytesLeft();
        if (!enough) in_.fail();
        return enough;
    }
    // Fills the vector as it is, so it must have its size beforehand, and Entry must be laid out
    // as in the file.
    template <class Entry>
    void readAll(std::vector<Entry>& entries) {
        in_.readAll(entries.data(), entries.size() * sizeof(Entry));
    }

  private:
    ByteArrayInputStream in_;
};

/// The one number of the file that begins with its highest byte.
u32 readVersion(Values& in) {
    u32 version = 0;
    // The bytes 1, 0, 0, 1 give 0x01000001.
    for (int i = 0; i < 4; ++i) version = version << 8 | in.get<u8>();
    return version;
}

std::vector<std::string> readLines(Values& in) { return stringSplit(in.get<std::string>(), "\n"); }

// ---- Image sets ----

KXImageConfig readImagesSet(Values& in) {
    KXImageConfig images;
    in.read(images.index, images.name);
    // A clip takes at least one byte, the flag that tells whether its fields follow.
    const std::size_t clips = in.count(1);
    images.size = static_cast<s32>(clips);
    resizeColumns(clips, images.x, images.y, images.width, images.height, images.data);
    // A clip without fields still keeps its place in the columns, so the numbers of later clips
    // stay right.
    for (std::size_t i = 0; i < clips; ++i)
        if (in.get<bool>()) in.read(images.x[i], images.y[i], images.width[i], images.height[i], images.data[i]);
    in.read(images.output_file, images.tile, images.ImageInfo);
    // Not in the file: it is the opposite of `tile`.
    images.group = !images.tile;
    if (in.version > kBeforeSplitImages) in.read(images.all_width, images.all_height, images.total_split);
    images.Append = readLines(in);
    return images;
}

// ---- Sprites ----

std::vector<std::vector<s32>> readFrames(Values& in) {
    // Every frame begins with its own 4-byte count, hence the width here; its entries take 2 bytes
    // each.
    std::vector<std::vector<s32>> frames(in.count(sizeof(s32)));
    for (std::vector<s32>& frame : frames) {
        frame.resize(in.count(sizeof(s16)));
        for (s32& entry : frame) in.readAs<s16>(entry);
    }
    return frames;
}

void readParts(Values& in, KXSpriteConfig& sprite) {
    const std::size_t parts = in.count(kPartBytes);
    resizeColumns(parts, sprite.x, sprite.y, sprite.aux, sprite.tile, sprite.trans, sprite.alpha, sprite.rotate,
                  sprite.scaleX, sprite.scaleY, sprite.aux_f1, sprite.aux_f2);
    for (std::size_t i = 0; i < parts; ++i) {
        in.readAs<s16>(sprite.x[i], sprite.y[i], sprite.aux[i]);
        in.read(sprite.tile[i], sprite.trans[i], sprite.alpha[i], sprite.rotate[i], sprite.scaleX[i], sprite.scaleY[i],
                sprite.aux_f1[i], sprite.aux_f2[i]);
    }
}

void readBoxes(Values& in, KXSpriteConfig& sprite) {
    const std::size_t boxes = in.count(kBoxBytes);
    resizeColumns(boxes, sprite.mask, sprite.x1, sprite.y1, sprite.width, sprite.height);
    for (std::size_t i = 0; i < boxes; ++i) {
        in.read(sprite.mask[i]);
        in.readAs<s16>(sprite.x1[i], sprite.y1[i], sprite.width[i], sprite.height[i]);
    }
}

void readAnimations(Values& in, KXSpriteConfig& sprite) {
    const std::size_t animations = in.count(kAnimationBytes);
    // Taken from the checked count, so it agrees with the length of the columns below.
    sprite.animate_count = static_cast<s32>(animations);
    resizeColumns(animations, sprite.names, sprite.animates, sprite.cd_map, sprite.cd_atk, sprite.cd_def, sprite.cd_ext,
                  sprite.frame_alpha, sprite.frame_text);
    for (std::size_t a = 0; a < animations; ++a) {
        in.read(sprite.names[a]);
        // Each animation has its own number of frames, so the inner columns get their size one
        // animation at a time.
        const std::size_t frames = in.count(kAnimationFrameBytes);
        resizeColumns(frames, sprite.animates[a], sprite.cd_map[a], sprite.cd_atk[a], sprite.cd_def[a],
                      sprite.cd_ext[a], sprite.frame_alpha[a], sprite.frame_text[a]);
        for (std::size_t f = 0; f < frames; ++f) {
            in.readAs<s16>(sprite.animates[a][f], sprite.cd_map[a][f], sprite.cd_atk[a][f], sprite.cd_def[a][f],
                           sprite.cd_ext[a][f]);
            in.read(sprite.frame_alpha[a][f], sprite.frame_text[a][f]);
        }
    }
}

KXSpriteConfig readSpriteSet(Values& in) {
    KXSpriteConfig sprite;
    in.read(sprite.index, sprite.name, sprite.images_name, sprite.output_blend);
    // Older files go straight on to the parts; reading the field there would shift everything
    // after it.
    if (in.version > kBeforeComplexMode) in.read(sprite.complexMode);
    readParts(in, sprite);
    sprite.scene_frame = readFrames(in);
    readBoxes(in, sprite);
    sprite.cd_frame = readFrames(in);
    readAnimations(in, sprite);
    sprite.Append = readLines(in);
    return sprite;
}

// ---- Maps ----

struct Cell {
    // Rows are copied straight into this, so it has to remain three 32-bit numbers in this order,
    // 12 bytes in all.
    s32 tile, flip, flag;
};

MapConfig readMapSet(Values& in) {
    MapConfig map;
    in.read(map.index, map.name, map.images_name, map.xcount, map.ycount, map.cellw, map.cellh, map.layer_count);
    const std::size_t types = in.count(8 * sizeof(s32));
    resizeColumns(types, map.type, map.mask, map.x1, map.y1, map.x2, map.y2, map.width, map.height);
    for (std::size_t i = 0; i < types; ++i)
        in.read(map.type[i], map.mask[i], map.x1[i], map.y1[i], map.x2[i], map.y2[i], map.width[i], map.height[i]);

    // Must come before makeCells(), which takes memory for the whole grid. 2 layers of 50 rows
    // with 100 cells need 120000 bytes. When they aren't there, the map goes back without cells
    // and the section is refused.
    if (!in.holds(sizeof(Cell), map.layer_count, map.ycount, map.xcount)) return map;
    makeCells(map);
    std::vector<Cell> row;
    for (std::size_t layer = 0; layer < map.tile_matrix.size(); ++layer) {
        for (std::size_t y = 0; y < map.tile_matrix[layer].size(); ++y) {
            row.resize(static_cast<std::size_t>(map.xcount));
            in.readAll(row);
            // The file keeps the three values of a cell together; here each kind has its own
            // matrix.
            for (std::size_t x = 0; x < row.size(); ++x) {
                map.tile_matrix[layer][y][x] = row[x].tile;
                map.flip_matrix[layer][y][x] = row[x].flip;
                map.flag_matrix[layer][y][x] = row[x].flag;
            }
        }
    }
    map.Append = readLines(in);
    return map;
}

// ---- Worlds ----

/// Things that are placed in a world go by their own index.
template <class Thing, class ReadThing>
void readThings(Values& in, std::map<s32, Thing>& things, ReadThing readThing) {
    // The failure is checked on each round too, so a large count doesn't go on producing empty
    // things after the data has run out.
    for (std::size_t left = in.count(sizeof(s32)); left > 0 && !in.failed(); --left) {
        Thing thing;
        in.read(thing.index);
        readThing(thing);
        // When an index occurs twice, the later thing replaces the earlier one.
        things.insert_or_assign(thing.index, std::move(thing));
    }
}

KXWorldConfig readWorldSet(Values& in) {
    KXWorldConfig world;
    in.read(world.index, world.name, world.grid_x_count, world.grid_y_count, world.grid_w, world.grid_h, world.width,
            world.height);
    if (!in.holds(sizeof(s32), world.grid_x_count, world.grid_y_count)) return world;
    makeTerrain(world);
    // Reads as many numbers as makeTerrain() has made room for, one column in one go.
    for (std::vector<s32>& column : world.terrain) in.readAll(column);

    readThings(in, world.unit_sprite, [&in](KXWorldMapSprite& it) {
        in.read(it.spr_name, it.id, it.images, it.animate_id, it.frame_id, it.x, it.y, it.priority, it.spr_data);
    });
    readThings(in, world.unit_map, [&in](KXWorldObjectMap& it) {
        in.read(it.map_name, it.id, it.images, it.x, it.y, it.priority, it.map_data);
    });
    readThings(in, world.unit_image, [&in](KXWorldMaptImage& it) {
        in.read(it.img_name, it.id, it.tile_id, it.x, it.y, it.priority, it.anchor, it.trans, it.img_data);
    });
    readThings(in, world.waypoint, [&in](KXWorldMapWaypoint& it) {
        in.read(it.x, it.y, it.path_data);
        // These numbers aren't kept, but they have to be read past so that the next waypoint
        // starts in the right place.
        for (std::size_t unknown = in.count(sizeof(s32)); unknown > 0; --unknown) in.get<s32>();
    });
    readThings(in, world.region,
               [&in](KXWorldMapRegion& it) { in.read(it.x, it.y, it.width, it.height, it.region_data); });
    readThings(in, world.music, [&in](KXWorldMapMusic& it) {
        in.read(it.x, it.y, it.width, it.height, it.music_data);
        in.readAs<s32>(it.interval, it.randomNum);
        // Only 1 counts as true, unlike a bool field, where any value but 0 does.
        it.iscirculate = in.get<s32>() == 1;
    });
    readThings(in, world.event,
               [&in](KXWorldMapEvent& it) { in.read(it.id, it.event_name, it.event_file, it.x, it.y, it.event_data); });
    in.read(world.data);
    return world;
}

}  // namespace

YQBNReader::YQBNReader(const char* data, u32 size, const std::string& path) : KXReaderBase(path) {
    Values in(data, size);
    if (!in.readTag("CEFS")) {
        refuse("it doesn't begin with CEFS");
        return;
    }
    in.version = readVersion(in);
    // Eight bytes that aren't used; skipping them brings the position to the next field.
    in.get<s64>();
    in.read(group_, brick_, imageType_);
    const auto readSection = [&](const char* tag, auto readRecord) {
        // After a refusal the remaining sections are left alone, as the position can no longer be
        // relied on.
        if (!isOk()) return;
        if (!in.readTag(tag)) return refuse(std::string("a section should begin with ") + tag);
        for (std::size_t left = in.count(sizeof(s32)); left > 0 && !in.failed(); --left) add(readRecord(in));
        // Stands after the loop so that it also catches a count that didn't fit, for which the
        // loop never runs.
        if (in.failed()) refuse(std::string("it breaks off in section ") + tag);
    };
    readSection("CEIM", readImagesSet);
    readSection("CESP", readSpriteSet);
    readSection("CEMP", readMapSet);
    readSection("CEWD", readWorldSet);
}
