/*
 * Turns a tree of ResourceElements into records of image sets, maps, sprites and worlds, and hands
 * them to add(). Where a record holds lists or grids, sizes come first: they are read and checked,
 * then the columns and grids get their length, and only then do the children fill them by index.
 * What doesn't fit goes to refuse(), which marks the file and returns, so reading runs on and the
 * code after it must still keep within its lists. A record may be added although the file was
 * refused, so isOk() decides whether the result counts.
 */
#include "kxtek/resource/document_reader.h"

#include <iterator>

#include "kxtek/base/strings.h"
#include "kxtek/files/text_reader.h"
#include "kxtek/graphics/codes.h"

namespace {

// A number in a document proves nothing, and lists are made before they are filled.
constexpr s32 kLongestList = 1 << 16;
// Held against the double that cellsOf() returns, since a product of s32 sides could overflow.
// Exactly 4194304 cells still pass, such as 4 layers of 1024 by 1024.
constexpr double kMostCells = 1 << 22;

struct Field {
    const char* attribute;
    s32& value;
};

void readFields(const ResourceElement& element, std::initializer_list<Field> fields) {
    for (const Field& field : fields) field.value = element.number(field.attribute);
}

/// "{1,2},{3,4}," has the rows "1,2" and "3,4".
std::vector<std::string> getArray2D(const std::string& text) {
    // With the opening braces gone, "}," alone ends a row: "{1,2},{3,4}," becomes "1,2},3,4},"
    // before the split.
    std::vector<std::string> rows = stringSplit(stringReplace(text, "{", ""), "},");
    for (std::string& row : rows) row = stringTrim(row);
    return rows;
}

/// "3,run,4,idle," holds the texts "run" and "idle".
std::vector<std::string> getArray1D(const std::string& text) {
    std::vector<std::string> texts;
    for (TextReader reader(text); reader.remain() > 0;) texts.push_back(TextDeserialize::getString(reader));
    return texts;
}

/// A row that a text leaves out is empty.
std::string rowOf(const std::vector<std::string>& rows, std::size_t index) {
    return index < rows.size() ? rows[index] : std::string();
}

}  // namespace

void ResourceDocumentReader::readResource(const ResourceElement& resource) {
    resource.each("images", [this](const ResourceElement& images) { readImages(images); });
    resource.each("map", [this](const ResourceElement& map) { readMap(map); });
    resource.each("sprite", [this](const ResourceElement& sprite) { readSprite(sprite); });
}

void ResourceDocumentReader::readLevel(const ResourceElement& level) {
    level.each("world", [this](const ResourceElement& world) { readWorld(world); });
}

// Reads the length of a list before anything is sized by it. A negative value or one above 65536
// refuses the file and gives 0, so that callers can carry on with empty columns. A missing
// attribute gives 0 too, but is no error.
std::size_t ResourceDocumentReader::count(const ResourceElement& element, const std::string& attribute) {
    const s32 value = element.number(attribute);
    if (value >= 0 && value <= kLongestList) return static_cast<std::size_t>(value);
    refuse(attribute + " is " + std::to_string(value));
    return 0;
}

// Children may come in any order, as their "index" picks the place. With size 3, places 0 to 2 are
// read, while 3 or -1 refuses the file and the other children are still visited. A child without
// an index goes to place 0, a repeated index writes over the earlier child, and places that no
// child names keep what resizing gave them.
void ResourceDocumentReader::eachAt(const ResourceElement& parent, const std::string& name, std::size_t size,
                                    const ReadAt& read) {
    parent.each(name, [&](const ResourceElement& child) {
        const s32 place = child.number("index");
        if (place >= 0 && static_cast<std::size_t>(place) < size)
            read(child, static_cast<std::size_t>(place));
        else
            refuse("there is no place for " + name + " " + std::to_string(place));
    });
}

// Takes the first count numbers of a comma-separated text: 2 of "5,6,7" gives 5 and 6, and the
// rest is ignored. Too short a text refuses the file and leaves numbers as it was, so a caller
// that goes on to index numbers has to ask isOk() first. A count of 0 or less just empties the
// list.
template <class Number>
void ResourceDocumentReader::readNumbers(const std::string& text, s32 count, std::vector<Number>& numbers) {
    const std::vector<std::string> pieces = stringSplit(text, ",");
    if (count > std::ssize(pieces)) return refuse("a list of " + std::to_string(count) + " numbers is too short");
    numbers.clear();
    for (s32 i = 0; i < count; ++i) {
        if constexpr (std::is_same_v<Number, float>)
            numbers.push_back(stringToFloat(pieces[i]));
        else
            numbers.push_back(stringToLong(pieces[i]));
    }
}

// ---- Image sets ----

void ResourceDocumentReader::readImages(const ResourceElement& element) {
    KXImageConfig images(element.number("index"), element.text("name"));
    images.output_file = element.text("output_file");
    // The file-wide values stand in where the element has none, so the derived reader must have
    // set imageType_, brick_ and group_ before this runs.
    if (images.output_file.empty()) images.output_file = imageType_;
    const std::string form = element.text("output_type");
    // "tile" wins over "group": a form holding both gives tile true and group false, one holding
    // only "group" the reverse. A form with neither word turns both off; only an empty form takes
    // over the file's own settings.
    images.tile = form.empty() ? brick_ : form.find("tile") != std::string::npos;
    images.group = form.empty() ? group_ : !images.tile && form.find("group") != std::string::npos;
    readFields(
        element,
        {{"all_width", images.all_width}, {"all_height", images.all_height}, {"total_split", images.total_split}});
    images.ImageInfo = element.childText("ImageInfo");

    const std::size_t clips = count(element, "size");
    images.size = static_cast<s32>(clips);
    resizeColumns(clips, images.x, images.y, images.width, images.height, images.data);
    eachAt(element, "clip", clips, [&images](const ResourceElement& clip, std::size_t i) {
        readFields(clip,
                   {{"x", images.x[i]}, {"y", images.y[i]}, {"width", images.width[i]}, {"height", images.height[i]}});
        images.data[i] = clip.text("data");
    });
    add(std::move(images));
}

// ---- Maps ----

void ResourceDocumentReader::readMap(const ResourceElement& element) {
    MapConfig map(element.number("index"), element.text("name"));
    map.images_name = element.text("images_name");
    readFields(element, {{"xcount", map.xcount},
                         {"ycount", map.ycount},
                         {"cellw", map.cellw},
                         {"cellh", map.cellh},
                         {"layer_count", map.layer_count}});

    const std::size_t types = count(element, "cd_part_count");
    resizeColumns(types, map.type, map.mask, map.x1, map.y1, map.x2, map.y2, map.width, map.height);
    eachAt(element, "cd_part", types, [&map](const ResourceElement& part, std::size_t i) {
        map.type[i] = 1;
        readFields(part, {{"mask", map.mask[i]},
                          {"x1", map.x1[i]},
                          {"y1", map.y1[i]},
                          {"x2", map.x2[i]},
                          {"y2", map.y2[i]},
                          {"width", map.width[i]},
                          {"height", map.height[i]}});
    });

    // The limit must be tested before makeCells() sizes three grids by these sides. A map beyond
    // it is dropped, not added.
    const double cells = cellsOf(map.layer_count, map.ycount, map.xcount);
    if (cells > kMostCells) return refuse("map " + map.name + " is too large");
    makeCells(map);
    // With a side of 0 or less makeCells() sizes nothing, so a layer element would find no place
    // and refuse the file. Skipping the layers lets such a map pass.
    if (cells > 0) {
        eachAt(element, "layer", map.tile_matrix.size(), [&](const ResourceElement& layer, std::size_t i) {
            // The attribute holds one braced row per y: with xcount 2 and ycount 2, "{1,2},{3,4},"
            // gives matrix[0] = 1,2 and matrix[1] = 3,4. Rows beyond ycount are ignored; a row
            // shorter than xcount refuses the file.
            const auto readMatrix = [&](const char* attribute, std::vector<std::vector<s32>>& matrix) {
                const std::vector<std::string> rows = getArray2D(layer.text(attribute));
                for (std::size_t y = 0; y < matrix.size(); ++y) readNumbers(rowOf(rows, y), map.xcount, matrix[y]);
            };
            readMatrix("tile_matrix", map.tile_matrix[i]);
            readMatrix("flip_matrix", map.flip_matrix[i]);
            readMatrix("flag_matrix", map.flag_matrix[i]);
        });
    }
    add(std::move(map));
}

// ---- Sprites ----

void ResourceDocumentReader::readSprite(const ResourceElement& element) {
    KXSpriteConfig sprite(element.number("index"), element.text("name"));
    sprite.images_name = element.text("images_name");
    sprite.output_blend = element.text("output_blend");
    sprite.complexMode = element.flag("complexMode");
    // These lengths are settled before the parts and frames are read, because the lambdas below
    // write into the columns by place, and readAnimations() relies on the animation columns being
    // animate_count long.
    const std::size_t parts = count(element, "scene_part_count");
    const std::size_t boxes = count(element, "cd_part_count");
    const std::size_t animations = count(element, "animate_count");
    sprite.animate_count = static_cast<s32>(animations);
    resizeColumns(parts, sprite.x, sprite.y, sprite.tile, sprite.trans, sprite.alpha, sprite.rotate, sprite.scaleX,
                  sprite.scaleY);
    resizeColumns(boxes, sprite.mask, sprite.x1, sprite.y1, sprite.width, sprite.height);
    resizeColumns(animations, sprite.names, sprite.animates, sprite.cd_map, sprite.cd_atk, sprite.cd_def, sprite.cd_ext,
                  sprite.frame_alpha);
    resizeColumns(count(element, "scene_frame_count"), sprite.scene_frame);
    resizeColumns(count(element, "cd_frame_count"), sprite.cd_frame);

    bool first = true;
    element.each("Append", [&](const ResourceElement& lines) {
        if (std::exchange(first, false)) sprite.Append = getArray1D(lines.text("data"));
    });
    eachAt(element, "scene_part", parts, [&sprite](const ResourceElement& part, std::size_t i) {
        readFields(part, {{"tile", sprite.tile[i]}, {"x", sprite.x[i]}, {"y", sprite.y[i]}});
        sprite.trans[i] = static_cast<u8>(part.number("trans"));
        sprite.alpha[i] = part.real("alpha");
        sprite.rotate[i] = part.real("rotate");
        sprite.scaleX[i] = part.real("scaleX");
        sprite.scaleY[i] = part.real("scaleY");
    });
    eachAt(element, "cd_part", boxes, [&sprite](const ResourceElement& box, std::size_t i) {
        readFields(box, {{"mask", sprite.mask[i]},
                         {"x1", sprite.x1[i]},
                         {"y1", sprite.y1[i]},
                         {"width", sprite.width[i]},
                         {"height", sprite.height[i]}});
    });
    // Each frame brings its own length in data_size. It needs no limit like that of count(), as
    // readNumbers() refuses a length that the text can't fill.
    const auto readFrames = [&](const char* name, std::vector<std::vector<s32>>& frames) {
        eachAt(element, name, frames.size(), [&](const ResourceElement& frame, std::size_t i) {
            readNumbers(frame.text("data"), frame.number("data_size"), frames[i]);
        });
    };
    readFrames("scene_frame", sprite.scene_frame);
    readFrames("cd_frame", sprite.cd_frame);
    // Has to come after the columns got their length. A sprite without a frames element keeps
    // empty names and tables for its animations; with several, a later one writes over an earlier
    // one.
    element.each("frames", [&](const ResourceElement& frames) { readAnimations(frames, sprite); });
    add(std::move(sprite));
}

void ResourceDocumentReader::readAnimations(const ResourceElement& frames, KXSpriteConfig& sprite) {
    const std::vector<std::string> names = getArray1D(frames.text("names"));
    std::vector<s32> counts;
    readNumbers(frames.text("counts"), sprite.animate_count, counts);
    // When the text is too short, readNumbers() leaves counts empty, and counts[a] below would
    // read past its end. Damage found earlier in the file stops here too.
    if (!isOk()) return;
    // One braced row per animation, as long as its count: with counts 2 and 1, "{0,1},{4}," gives
    // table[0] = 0,1 and table[1] = 4. The table is auto so that readNumbers() can pick the
    // conversion by its element type.
    const auto readTable = [&](const char* attribute, auto& table) {
        const std::vector<std::string> rows = getArray2D(frames.text(attribute));
        for (std::size_t a = 0; a < table.size(); ++a) readNumbers(rowOf(rows, a), counts[a], table[a]);
    };
    for (std::size_t a = 0; a < sprite.names.size(); ++a) sprite.names[a] = rowOf(names, a);
    readTable("animates", sprite.animates);
    readTable("cd_map", sprite.cd_map);
    readTable("cd_atk", sprite.cd_atk);
    readTable("cd_def", sprite.cd_def);
    readTable("cd_ext", sprite.cd_ext);
    readTable("alpha", sprite.frame_alpha);
}

// ---- Worlds ----

namespace {

/// Things that are placed in a world go by their own index.
template <class Thing, class ReadThing>
void readThings(const ResourceElement& world, const char* name, std::map<s32, Thing>& things, ReadThing readThing) {
    world.each(name, [&](const ResourceElement& child) {
        // The index is a map key, not a place in a list, so any s32 will do and no count is
        // needed. Assigning {} means that a repeated index starts afresh and keeps nothing of the
        // earlier child.
        Thing& thing = things[child.number("index")] = {};
        thing.index = child.number("index");
        readThing(child, thing);
    });
}

void readPlacedThings(const ResourceElement& element, KXWorldConfig& world) {
    readThings(element, "unit_map", world.unit_map, [](const ResourceElement& child, KXWorldObjectMap& it) {
        it.map_name = child.text("map_name");
        it.id = child.text("id");
        it.images = child.text("images");
        it.map_data = child.text("map_data");
        readFields(child, {{"x", it.x}, {"y", it.y}, {"priority", it.priority}});
    });
    readThings(element, "unit_sprite", world.unit_sprite, [](const ResourceElement& child, KXWorldMapSprite& it) {
        it.spr_name = child.text("spr_name");
        it.id = child.text("id");
        it.images = child.text("images");
        it.spr_data = child.text("spr_data");
        readFields(child, {{"animate_id", it.animate_id},
                           {"frame_id", it.frame_id},
                           {"x", it.x},
                           {"y", it.y},
                           {"priority", it.priority}});
    });
    readThings(element, "unit_image", world.unit_image, [](const ResourceElement& child, KXWorldMaptImage& it) {
        it.img_name = child.text("img_name");
        it.id = child.text("id");
        it.img_data = child.text("img_data");
        it.anchor = stringToAnchor(child.text("anchor"));
        it.trans = stringToTrans(child.text("trans"));
        readFields(child, {{"tile_id", it.tile_id}, {"x", it.x}, {"y", it.y}, {"priority", it.priority}});
    });
    readThings(element, "waypoint", world.waypoint, [](const ResourceElement& child, KXWorldMapWaypoint& it) {
        readFields(child, {{"x", it.x}, {"y", it.y}});
        it.path_data = child.text("path_data");
    });
    readThings(element, "region", world.region, [](const ResourceElement& child, KXWorldMapRegion& it) {
        readFields(child, {{"x", it.x}, {"y", it.y}, {"width", it.width}, {"height", it.height}});
        it.region_data = child.text("region_data");
    });
    readThings(element, "event", world.event, [](const ResourceElement& child, KXWorldMapEvent& it) {
        it.id = child.number("id");
        readFields(child, {{"x", it.x}, {"y", it.y}});
        it.event_name = child.text("event_name");
        it.event_file = child.text("event_file");
        it.event_data = child.text("event_data");
    });
    readThings(element, "music", world.music, [](const ResourceElement& child, KXWorldMapMusic& it) {
        readFields(
            child,
            {{"music_data", it.music_data}, {"x", it.x}, {"y", it.y}, {"width", it.width}, {"height", it.height}});
        it.interval = static_cast<float>(child.number("interval"));
        it.randomNum = static_cast<float>(child.number("randomNum"));
        it.iscirculate = child.number("iscirculate") == 1;
    });
}

// Runs after readPlacedThings(), which would otherwise reset a waypoint made here and drop its
// links. A link may name waypoints that the world doesn't list: for 3 to 7, both entries are made
// if need be and get their index.
void linkWaypoints(const ResourceElement& element, KXWorldConfig& world) {
    element.each("waypoint_link", [&world](const ResourceElement& link) {
        const s32 start = link.number("start");
        const s32 end = link.number("end");
        for (const s32 index : {start, end}) world.waypoint[index].index = index;
        world.waypoint[start].links[start] = end;
    });
}

}  // namespace

void ResourceDocumentReader::readWorld(const ResourceElement& element) {
    KXWorldConfig world(element.number("index"), element.text("name"));
    readFields(element, {{"grid_x_count", world.grid_x_count},
                         {"grid_y_count", world.grid_y_count},
                         {"grid_w", world.grid_w},
                         {"grid_h", world.grid_h},
                         {"width", world.width},
                         {"height", world.height}});
    world.data = element.text("data");
    const double cells = cellsOf(world.grid_x_count, world.grid_y_count);
    if (cells > kMostCells) return refuse("the grid of world " + world.name + " is too large");
    makeTerrain(world);
    std::vector<s32> terrain;
    readNumbers(element.text("terrain"), static_cast<s32>(cells), terrain);
    // A refused terrain leaves the list empty, and the loop below would run past its end. From
    // here on it holds exactly one number per cell.
    if (!isOk()) return;
    auto cell = terrain.begin();
    // The numbers come column by column: on a grid of 2 by 3, "1,2,3,4,5,6" gives terrain[0] =
    // 1,2,3 and terrain[1] = 4,5,6.
    for (std::vector<s32>& column : world.terrain)
        for (s32& value : column) value = *cell++;

    readPlacedThings(element, world);
    linkWaypoints(element, world);
    add(std::move(world));
}
