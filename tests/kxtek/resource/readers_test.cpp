/*
 * Checks that the binary, XML and JSON readers give the same records, and how each treats odd or
 * broken input. The first group takes one sample through all three forms and compares the fields,
 * then the pictures drawn from units built on them, and then damages the bytes. The other tests
 * write small documents in place, so that a rule stands beside its expected result. Whatever the
 * form, a reader is made from the whole content and then asked with isOk whether it took it.
 */
#include <json/value.h>

#include <memory>

#include "engine/base/log.h"
#include "kxtek/files/json.h"
#include "kxtek/files/xml_node.h"
#include "kxtek/graphics/map_data.h"
#include "kxtek/graphics/sprite_data.h"
#include "kxtek/resource/binary_reader.h"
#include "kxtek/resource/json_reader.h"
#include "kxtek/resource/resource_unit.h"
#include "kxtek/resource/xml_reader.h"
#include "tests/kxtek/files/bad_input.h"
#include "tests/kxtek/graphics/drawing_test.h"

namespace {

using Records = std::shared_ptr<const KXReaderBase>;
using Numbers = std::vector<s32>;

// The result is never null, and broken bytes show only in isOk. The path is fixed, since the
// reader takes the folder of the pictures from it.
Records readBinary(const std::string& bytes) {
    return std::make_shared<YQBNReader>(bytes.data(), static_cast<u32>(bytes.size()), "forms/lantern.xml.bin");
}
// Text that is no XML at all gives null, unlike the other two helpers, so callers that feed
// arbitrary text have to check the pointer before isOk.
Records readXml(const std::string& text) {
    const auto root = XMLNode::parseFromText(text);
    return root ? std::make_shared<YQXMLReader>(*root, "forms/lantern.xml") : nullptr;
}
Records readJson(const std::string& text) {
    return std::make_shared<YQJSONReader>(parserJsonToValue(text), "forms/lantern.json.yq");
}

// GiveTheSamePicture relies on this order: its picture 0 is the binary form, and the other two are
// compared with it.
const struct {
    const char* file;
    Records (*read)(const std::string&);
} kForms[] = {
    {"forms/lantern.xml.bin", readBinary}, {"forms/lantern.xml", readXml}, {"forms/lantern.json.yq", readJson}};

/// The sample's lantern in each form.
class ResourceFormsTest : public DrawingTest {
  protected:
    // AreRefusedWhenDamaged raises the level. Setting it back here works even when a test ends
    // early, so later tests log as usual.
    ~ResourceFormsTest() override { engine::setLogLevel(engine::LogLevel::Info); }

    // A failed ASSERT_TRUE leaves only this function: the remaining forms are skipped and the test
    // goes on behind the call. A test that collects results has to check how many it got.
    template <class Check>
    void eachForm(Check check) {
        for (const auto& form : kForms) {
            SCOPED_TRACE(form.file);
            const Records records = form.read(places_.packaged(form.file));
            ASSERT_TRUE(records && records->isOk());
            check(records);
        }
    }
};

TEST_F(ResourceFormsTest, SayTheSame) {
    eachForm([](const Records& records) {
        EXPECT_EQ(records->getFilePath(), "forms");
        EXPECT_EQ(records->getImageType(), "png");
        const KXImageConfig& images = records->getImages().at("lantern");
        EXPECT_FALSE(images.tile);
        EXPECT_TRUE(images.group);
        EXPECT_EQ(images.output_file, "png");
        EXPECT_EQ(images.ImageInfo, "png24");
        EXPECT_EQ(images.width, (Numbers{32, 8, 12}));
        EXPECT_EQ(images.height, (Numbers{36, 20, 14}));
        EXPECT_EQ(images.data, (std::vector<std::string>{"lamp", "tassel", "hook"}));

        const KXSpriteConfig& sprite = records->getSprites().at("lantern").at("lantern");
        EXPECT_TRUE(sprite.complexMode);
        EXPECT_EQ(sprite.output_blend, "BLEND_NORMAL_ALPHA");
        EXPECT_EQ(sprite.names, (std::vector<std::string>{"hang", "swing", "fade"}));
        EXPECT_EQ(sprite.Append, (std::vector<std::string>{"scale=1", "UIEFFECT=12"}));
        EXPECT_EQ(sprite.getSliceX(1, 1, 1), -20);
        EXPECT_EQ(sprite.getSliceY(1, 1, 1), -53);
        EXPECT_EQ(sprite.getSliceImageIndex(1, 1, 2), 1);
        EXPECT_EQ(sprite.getSliceTrans(2, 2, 0), 2);
        // The tables point on to each other: animation 1 names a scene frame at its place 3, the
        // entry 1 of that frame names a part, and the angle belongs to the part. A wrong number in
        // any of the three shows here.
        EXPECT_EQ(sprite.rotate[sprite.scene_frame[sprite.animates[1][3]][1]], -8);
        EXPECT_EQ(sprite.frame_alpha[2], (std::vector<float>{1, 0.8f, 0.4f}));
        // The same kind of chain for the cd tables, once through cd_map and, in the next line,
        // through cd_def.
        EXPECT_EQ(sprite.mask[sprite.cd_frame[sprite.cd_map[0][0]][0]], 2);
        EXPECT_EQ(sprite.width[sprite.cd_frame[sprite.cd_def[1][2]][0]], 28);

        const MapConfig& map = records->getMaps().at("lantern").at("wall");
        EXPECT_EQ((Numbers{map.xcount, map.ycount, map.cellw, map.cellh, map.layer_count}), (Numbers{4, 3, 32, 36, 2}));
        // The first index is the layer and the second the row, so a row holds xcount numbers, four
        // here. The -1 shows that negative tiles come through.
        EXPECT_EQ(map.tile_matrix[0][1], (Numbers{0, -1, 0, 0}));
        EXPECT_EQ(map.flip_matrix[1][1], (Numbers{0, 1, 0, 7}));
        EXPECT_EQ(map.type, (Numbers{1, 1}));
        EXPECT_EQ(map.x1, (Numbers{30, 0}));

        const KXWorldConfig& world = records->getWorlds().at("yard");
        EXPECT_EQ((Numbers{world.grid_x_count, world.grid_y_count, world.width, world.height}),
                  (Numbers{4, 5, 128, 160}));
        // Column first, then row. Cell 3, 1 is set while cell 1, 3 is not, so a reader that swaps
        // the two is found out.
        EXPECT_EQ(world.getBlockCell(2, 3), 0x00FF0000);
        EXPECT_EQ(world.getBlockCell(3, 1), 0x00FF0000);
        EXPECT_EQ(world.getBlockCell(1, 3), 0);
        EXPECT_EQ(world.data, "night");
        EXPECT_EQ(world.unit_sprite.at(0).id, "by the door");
        EXPECT_EQ(world.unit_map.at(0).priority, -1);
        EXPECT_EQ(world.unit_image.at(0).anchor, C_B);
        EXPECT_EQ(world.unit_image.at(0).trans, 4);
        EXPECT_EQ(world.unit_image.at(0).priority, 1);
        EXPECT_EQ(world.waypoint.at(1).y, 100);
        EXPECT_EQ(world.region.at(0).region_data, "yard");
        EXPECT_EQ(world.event.at(0).id, -7);
        // Text beyond ASCII has to come out of every form with the same bytes.
        EXPECT_EQ(world.event.at(0).event_data, "灯笼");
        EXPECT_EQ(world.music.at(0).interval, 20);
        EXPECT_TRUE(world.music.at(0).iscirculate);
    });
}

TEST_F(ResourceFormsTest, GiveTheSamePicture) {
    std::vector<engine::Ref<engine::Image>> pictures;
    eachForm([&](const Records& records) {
        const KXResourceUnit unit(records, false);
        // The unit lives only for one round, and what is kept is the finished picture.
        pictures.push_back(drawn([&] {
            unit.getMapData("wall")->renderBath(graphics_, 0, 0, 256, 256);
            const KXSpriteData& lantern = *unit.getSpriteData("lantern");
            graphics_->pushTransform();
            // The shifts add up inside the pushed transform: each frame stands 30 further right
            // than the one before, across all animations, with the first at 30. The pop takes them
            // all back together.
            graphics_->translate(0, 190);
            for (int animation = 0; animation < lantern.getAnimateCount(); ++animation)
                for (int frame = 0; frame < lantern.getFrameCount(animation); ++frame) {
                    graphics_->translate(30, 0);
                    lantern.render(graphics_, animation, frame);
                    lantern.renderDebug(graphics_, animation, frame);
                }
            graphics_->popTransform();
        }));
    });
    // eachForm may have stopped early, and the lines below would then reach beyond the end.
    ASSERT_EQ(pictures.size(), 3u);
    // Three blank pictures would be equal too, so the first one is held against an empty drawing.
    EXPECT_GT(difference(*pictures[0], *drawn([] {})), 5) << "there is something to see";
    EXPECT_EQ(difference(*pictures[0], *pictures[1]), 0);
    EXPECT_EQ(difference(*pictures[0], *pictures[2]), 0);
}

TEST_F(ResourceFormsTest, AreRefusedWhenDamaged) {
    engine::setLogLevel(engine::LogLevel::Error);  // some 10,000 refusals
    // True means that the reader took the bytes and a unit could be built on them. A null from
    // readXml counts as a refusal like any other.
    const auto accepted = [](const Records& records) {
        if (!records || !records->isOk()) return false;
        const KXResourceUnit unit(records, true);  // what the reader accepts can be built
        return true;
    };
    const std::string binary = places_.packaged("forms/lantern.xml.bin");
    feedDamaged(binary, binary.size(), [&](const std::string& bytes) { return accepted(readBinary(bytes)); });
    const std::string xml = places_.packaged("forms/lantern.xml");
    feedDamaged(xml, 0, [&](const std::string& text) { return accepted(readXml(text)); });
}

// ---- Text forms ----

TEST(XmlReader, TakesTheFormOfAnImageSetFromItselfOrTheFile) {
    // "true" counts in any of the spellings tried, "1" does not. An output_type on the set takes
    // the place of what the file says: 'png' switches a tile file off for that set, 'tile_group'
    // gives a tile and no group, and 'group_png' a group.
    const struct {
        const char* file;
        const char* set;
        bool tile, group;
    } kCases[] = {
        {"<IMAGE_TILE>True</IMAGE_TILE>", "", true, false},
        {"<IMAGE_GROUP>true</IMAGE_GROUP>", "", false, true},
        {"<IMAGE_TILE>1</IMAGE_TILE>", "", false, false},
        {"<IMAGE_TILE>true</IMAGE_TILE>", "output_type='png'", false, false},
        {"<IMAGE_GROUP>true</IMAGE_GROUP>", "output_type='tile_group'", true, false},
        {"", "output_type='group_png'", false, true},
    };
    for (const auto& c : kCases) {
        const Records records =
            readXml(std::string("<f>") + c.file + "<resource><images name='a' " + c.set + "/></resource></f>");
        const KXImageConfig& images = records->getImages().at("a");
        EXPECT_EQ(images.tile, c.tile) << c.file << c.set;
        EXPECT_EQ(images.group, c.group) << c.file << c.set;
    }
}

TEST(XmlReader, KnowsTheImageTypeOnlyFromWhatStandsBefore) {
    // The document is gone through once from top to bottom. The first set is read before the type
    // is known and stays without one, the second takes "jpg" from the element above it, and the
    // third keeps its own attribute.
    const Records records = readXml(
        "<f><resource><images name='early'/></resource><IMAGE_TYPE>jpg</IMAGE_TYPE>"
        "<resource><images name='late'/><images name='own' output_file='png'/></resource></f>");
    EXPECT_EQ(records->getImages().at("early").output_file, "");
    EXPECT_EQ(records->getImages().at("late").output_file, "jpg");
    EXPECT_EQ(records->getImages().at("own").output_file, "png");
}

TEST(XmlReader, ReadsNumbersAsTheEditorWritesThem) {
    const Records records = readXml(
        "<f><resource><sprite name='s' scene_part_count='1' scene_frame_count='1'>"
        "<scene_part index='0' tile='1' x=' 4' y='-5' trans='255' alpha='0.5'/>"
        "<scene_frame index='0' data_size='3' data='7, 8,9'/></sprite>"
        "<map name='m' xcount='2' ycount='2' layer_count='1'>"
        "<layer index='0' tile_matrix='{7,8},{9,10}' flip_matrix='{1,2},{3,4},' flag_matrix='{0,0},{0,0},'/></map>"
        "</resource></f>");
    const KXSpriteConfig& sprite = records->getSprites().at("").at("s");
    EXPECT_EQ(sprite.x[0], 0) << "a blank is no part of a number";
    EXPECT_EQ(sprite.y[0], -5);
    EXPECT_EQ(sprite.trans[0], 255);
    EXPECT_EQ(sprite.alpha[0], 0.5f);
    // The middle entry is " 8" with its blank, which gives 0 just as the x above does. The list
    // still has its three numbers, as data_size demands.
    EXPECT_EQ(sprite.scene_frame[0], (Numbers{7, 0, 9}));
    const MapConfig& map = records->getMaps().at("").at("m");
    // Both matrices have the same form but for the comma at the end. Without it the last number,
    // the 10, is lost and its cell stays 0.
    EXPECT_EQ(map.tile_matrix[0], (std::vector<Numbers>{{7, 8}, {9, 0}})) << "the last row wants its comma";
    EXPECT_EQ(map.flip_matrix[0], (std::vector<Numbers>{{1, 2}, {3, 4}}));
}

TEST(XmlReader, ReadsWorldsColumnByColumnAndLinksAtTheEnd) {
    // The links stand before the waypoint that they start from, and they still reach it. Seven
    // numbers are given for 2 times 3 cells, and the extra one does no harm.
    const Records records = readXml(
        "<f><level><world name='w' grid_x_count='2' grid_y_count='3' terrain='1,2,3,4,5,6,7'>"
        "<waypoint_link start='3' end='5'/><waypoint_link start='3' end='7'/><waypoint index='3' x='9'/>"
        "<region index='5' x='1'/><region index='5' x='2'/><unit_image index='0' anchor='C_C' trans='sideways'/>"
        "<music index='0' interval='1.5' iscirculate='true'/></world></level></f>");
    const KXWorldConfig& world = records->getWorlds().at("w");
    // A column is filled before the next begins. Column 1 starts after the three cells of column
    // 0, so its first cell gets the fourth number.
    EXPECT_EQ(world.getBlockCell(1, 0), 4);
    EXPECT_EQ(world.waypoint.at(3).x, 9);
    // Links are kept by their start, so the second one from waypoint 3 replaces the way to 5.
    EXPECT_EQ(world.waypoint.at(3).links, (std::map<s32, s32>{{3, 7}}));
    EXPECT_EQ(world.waypoint.at(7).index, 7) << "a way leads to a waypoint that nobody described";
    // Two regions have the same index, and the later one stays.
    EXPECT_EQ(world.region.at(5).x, 2);
    EXPECT_EQ(world.unit_image.at(0).anchor, C_C);
    // What cannot be read as a whole number becomes 0 and the document is still accepted:
    // "sideways" here, and "1.5" in the next line.
    EXPECT_EQ(world.unit_image.at(0).trans, 0);
    EXPECT_EQ(world.music.at(0).interval, 0);
    EXPECT_FALSE(world.music.at(0).iscirculate);
}

// Each document is proper XML and breaks one bound: a size below zero or far too large, an index
// that equals its count or is negative, a list shorter than its count says, or a frame number that
// points at nothing. The map of 100000 by 100000 by 3 asks for 30,000,000,000 cells, more than 32
// bits can count.
TEST(XmlReader, RefusesWhatCannotBe) {
    const char* const kDocuments[] = {
        "<images size='-1'/>",
        "<images size='2000000000'/>",
        "<images size='2'><clip index='2'/></images>",
        "<map xcount='100000' ycount='100000' layer_count='3'/>",
        "<map xcount='2' ycount='1' layer_count='1'><layer index='0' tile_matrix='{1},'/></map>",
        "<map cd_part_count='1'><cd_part index='-1'/></map>",
        "<sprite scene_part_count='1'><scene_part index='1'/></sprite>",
        "<sprite scene_frame_count='1'><scene_frame index='0' data_size='4' data='1,2,3'/></sprite>",
        "<sprite animate_count='2'><frames counts='1'/></sprite>",
        "<sprite animate_count='1'><frames counts='1' animates='{0},' cd_map='{0},'/></sprite>",
    };
    for (const char* document : kDocuments)
        EXPECT_FALSE(readXml(std::string("<f><resource>") + document + "</resource></f>")->isOk()) << document;
    // Two by two cells need four numbers and only three are given. Too many are ignored, too few
    // are not.
    EXPECT_FALSE(readXml("<f><level><world grid_x_count='2' grid_y_count='2' terrain='0,0,0'/></level></f>")->isOk());
}

TEST(JsonReader, GoesByTheTypesOfValues) {
    // Attributes are keys with an @. An element may be a single object, like images, or a list of
    // them, like world, where the plain 5 is passed over.
    const Records records = readJson(R"({
        "resource": {"images": {"@name": "a"}, "sprite": {"@name": "s", "@complexMode": 1},
                     "map": {"@name": ["no text"], "@xcount": "3", "@cellw": 7.9}},
        "IMAGE_TYPE": "jpg", "IMAGE_TILE": "false", "IMAGE_GROUP": true,
        "level": {"world": [{"@name": "w", "@data": "old"}, 5,
                            {"@name": "w", "music": [{"@interval": 1.5, "@iscirculate": true}]}]}})");
    ASSERT_TRUE(records->isOk());
    const KXImageConfig& images = records->getImages().at("a");
    EXPECT_EQ(images.output_file, "jpg") << "wherever it stands";
    EXPECT_TRUE(images.tile) << "a text counts as true";
    EXPECT_TRUE(images.group);
    EXPECT_TRUE(records->getSprites().at("").at("s").complexMode);
    const MapConfig& map = records->getMaps().at("").at("");
    // The text "3" is no number here, so the count stays 0, while the number 7.9 below loses its
    // fraction.
    EXPECT_EQ(map.xcount, 0);
    EXPECT_EQ(map.cellw, 7);
    const KXWorldConfig& world = records->getWorlds().at("w");
    // The second world of the same name replaces the first as a whole, so nothing of "old" is
    // left.
    EXPECT_EQ(world.data, "");
    EXPECT_EQ(world.music.at(0).interval, 1);
    EXPECT_TRUE(world.music.at(0).iscirculate);
}

// ---- Binary form ----

/// Numbers as the file has them.
std::string bytesOf(std::initializer_list<s32> numbers) {
    // Copies the numbers as they lie in memory, zero bytes included, four bytes for each. The
    // length is passed along because a zero would otherwise end the text.
    return {reinterpret_cast<const char*>(numbers.begin()), numbers.size() * sizeof(s32)};
}
// The length comes first, in two bytes with the low one in front: "jpg" becomes 3, 0, j, p, g. The
// high byte is always 0, so a text has to be shorter than 256 bytes.
std::string textOf(const std::string& text) { return static_cast<char>(text.size()) + std::string(1, '\0') + text; }

/// One image set with an empty clip and one sprite without anything, in a version of the format.
std::string fileOf(char minorVersion, bool hasComplexMode, bool hasSplitSize) {
    // The zeros are added as strings of a given length, since a literal would end at the first of
    // them. The version lands in the eighth byte, at index 7.
    std::string file = "CEFS\x01" + std::string(2, '\0') + minorVersion + std::string(10, '\0') + textOf("jpg");
    file += "CEIM" + bytesOf({1, 4}) + textOf("images") + bytesOf({1}) + '\0' + textOf("png") + '\1' + textOf("png8");
    // These three numbers are in the file only for the newest version, and the flag for
    // complexMode further down from version 1 on. Version and switches have to agree, or all that
    // follows is read from the wrong place.
    if (hasSplitSize) file += bytesOf({1000, 500, 256});
    file += textOf("one\ntwo") + "CESP" + bytesOf({1, 5}) + textOf("sprite") + textOf("images") + textOf("");
    if (hasComplexMode) file += '\1';
    return file + bytesOf({0, 0, 0, 0, 0}) + textOf("") + "CEMP" + bytesOf({0}) + "CEWD" + bytesOf({0});
}

TEST(BinaryReader, ReadsEveryVersion) {
    const struct {
        char version;
        bool complexMode;
        bool splitSize;
    } kVersions[] = {{0, false, false}, {1, true, false}, {2, true, true}};
    for (const auto& c : kVersions) {
        const Records records = readBinary(fileOf(c.version, c.complexMode, c.splitSize));
        ASSERT_TRUE(records->isOk()) << int(c.version);
        const KXImageConfig& images = records->getImages().at("images");
        EXPECT_EQ(images.total_split, c.splitSize ? 256 : 0);
        EXPECT_EQ(images.all_width, c.splitSize ? 1000 : 0);
        EXPECT_TRUE(images.tile);
        EXPECT_EQ(images.width, Numbers{0});
        // Append is one text in the file and is split at the line break.
        EXPECT_EQ(images.Append, (std::vector<std::string>{"one", "two"}));
        EXPECT_EQ(records->getSprites().at("images").at("sprite").complexMode, c.complexMode);
    }
}

TEST(BinaryReader, RefusesWrongTags) {
    const std::string good = fileOf(2, true, true);
    for (const char* tag : {"CEFS", "CEIM", "CESP", "CEMP", "CEWD"}) {
        // A fresh copy of a file that is accepted, so the one changed letter is the only reason to
        // refuse it.
        std::string bad = good;
        bad[bad.find(tag) + 3] = 'X';
        EXPECT_FALSE(readBinary(bad)->isOk()) << tag;
    }
}

TEST(Readers, FindPicturesBesideTheFile) {
    // The folder is all that stands before the last slash. A path without a slash comes back
    // whole. Four bytes are enough, since the path does not depend on the content.
    for (const auto& [path, folder] : {std::pair("v2q/a/a.xml.bin", "v2q/a"), std::pair("a.xml.bin", "a.xml.bin")})
        EXPECT_EQ(YQBNReader("CEFS", 4, path).getFilePath(), folder);
}

}  // namespace
