/*
 * Lays out, edits, touches and draws text in TextLayer and counts the glyphs and textures this
 * costs in GlyphAtlas. The layout tests put pictures of known size in place of characters, so the
 * expected numbers don't depend on a font. Edited layers are compared with layers built anew, and
 * drawings with earlier drawings or a stored picture. The atlas is shared by the layers, so glyph
 * counts start from what is left once the unused ones are dropped.
 */
#include "kxtek/ui/text/text_layer.h"

#include <cstring>
#include <list>
#include <memory>
#include <random>

#include "engine/gl/batch.h"
#include "kxtek/files/xml_node.h"
#include "kxtek/graphics/graphics.h"
#include "kxtek/ui/text/glyph_atlas.h"
#include "tests/kxtek/texture/texture_test.h"
#include "tests/support/picture.h"

namespace {

/// Pictures of a known size stand for characters: "a" is 30 x 20, "b" 50 x 24, "w" 150 x 20. A missing one is "?".
class TextLayerTest : public TextureTest {
  protected:
    TextLayerTest() : TextureTest(300, 220) {
        for (const auto& [character, size] : kSizes) {
            engine::Image image(size[0], size[1]);
            std::fill_n(image.pixels(), std::size_t(size[0]) * size[1] * 4, u8{255});
            image.savePng(places_.path() + std::string(1, character) + ".png");
        }
    }

    // Each character has itself as link, so a click can tell which one it hit. A line feed gets no
    // picture and counts with the text size of 16.
    static AttributedString boxes(const std::string& characters) {
        AttributedString text;
        for (const char c : characters) {
            const std::string file = c == '\n' ? "" : std::string("save://") + c + ".png";
            text.append(KXString(1, static_cast<char32_t>(c)), {{1, 1, 1, 1}, 16, "", file, "", std::string(1, c)});
        }
        return text;
    }

    using Lines = std::vector<std::string>;
    /// "first-last:width x height@y"
    static Lines linesOf(const TextLayer& layer) {
        Lines lines;
        for (int i = 0; i < layer.getLineCount(); ++i) {
            const TextLayerLine& line = *layer.getLine(i);
            char text[64];
            // Both ends are inclusive: 0-2 is three characters.
            std::snprintf(text, sizeof text, "%d-%d:%gx%g@%g", line.getStart(), line.getEnd(), line.getW(), line.getH(),
                          line.getY());
            lines.emplace_back(text);
        }
        return lines;
    }

    engine::Ref<engine::Image> drawn(const TextLayer& layer, float opacity = 1) {
        return TextureTest::drawn([&] {
            KXGraphics* const graphics = KXGraphics::getInstance();
            graphics->setOpacity(opacity);
            layer.render(graphics, 0, 0);
            // The graphics are shared, so the opacity must not stay for later drawings.
            graphics->setOpacity(1);
        });
    }

  private:
    const std::map<char, std::array<int, 2>> kSizes{{'a', {30, 20}}, {'b', {50, 24}}, {'w', {150, 20}}};
};

TEST_F(TextLayerTest, BreaksLinesAnywhere) {
    // At width 100 three a take 90, and a fourth would need 120. A w of 150 fits nowhere and gets
    // a line of its own. Width 0 sets no limit, and with multiline off neither the width nor a
    // line feed breaks. A line feed belongs to the line it ends and takes no width, so it still
    // fits behind 90 of 90. A line without a picture is as high as the text size, 16.
    const struct {
        const char* text;
        float width;
        bool multiline;
        Lines lines;
    } kCases[] = {
        {"", 100, true, {}},
        {"aaaaaaaaaa", 100, true, {"0-2:90x20@0", "3-5:90x20@20", "6-8:90x20@40", "9-9:30x20@60"}},
        {"aaa", 90, true, {"0-2:90x20@0"}},
        {"awa", 100, true, {"0-0:30x20@0", "1-1:150x20@20", "2-2:30x20@40"}},
        {"aa\naa", 0, true, {"0-2:60x20@0", "3-4:60x20@20"}},
        {"aa\naa", 40, false, {"0-4:120x20@0"}},
        {"aaa\na", 90, true, {"0-3:90x20@0", "4-4:30x20@20"}},
        {"\n\nb", 0, true, {"0-0:0x16@0", "1-1:0x16@16", "2-2:50x24@32"}},
        {"a?a", 60, true, {"0-2:60x20@0"}},  // a lost picture takes no room
        {"??", 60, true, {"0-1:0x16@0"}},
    };
    for (const auto& c : kCases) {
        TextLayer layer(c.width, TEXT_ANCHOR_LEFT);
        layer.setEnableMultiline(c.multiline);
        layer.append(boxes(c.text));
        EXPECT_EQ(linesOf(layer), c.lines) << c.text;
    }
}

TEST_F(TextLayerTest, LineSpaceLiesBetweenLines) {
    TextLayer layer(0, TEXT_ANCHOR_LEFT);
    layer.setLineSpace(4);
    layer.append(boxes("aaa\nb"));
    EXPECT_EQ(linesOf(layer), (Lines{"0-3:90x20@0", "4-4:50x24@24"}));
    // 20 + 4 + 24: no space follows the last line.
    EXPECT_EQ(layer.getHeight(), 48);
    EXPECT_EQ(layer.getContentWidth(), 90);
    TextLayerClickInfo info;
    // The gap from 20 to 24 belongs to no character.
    EXPECT_FALSE(layer.click(10, 22, info));
    layer.removeLine(7);
    layer.removeLine(0);
    // The line that is left moves up to 0, and its characters are counted from 0 again.
    EXPECT_EQ(linesOf(layer), (Lines{"0-0:50x24@0"}));
}

TEST_F(TextLayerTest, FindsCharactersAndTheirPlaces) {
    // The line is 50 + 30 = 80 wide, which leaves (200 - 80) / 2 = 60 at the left when centred and
    // 120 when set to the right.
    const struct {
        TextAnchor anchor;
        float left;  // of the line "ba" in a width of 200
    } kAnchors[] = {{TEXT_ANCHOR_LEFT, 0}, {TEXT_ANCHOR_CENTER, 60}, {TEXT_ANCHOR_RIGHT, 120}};
    for (const auto& c : kAnchors) {
        TextLayer layer(200, c.anchor);
        layer.append(boxes("ba\na"));
        EXPECT_EQ(layer.getCharRect(0), KXRect(c.left, 0, 50, 24));
        // The rectangle is as high as the line, 24, though the picture is only 20 high; a click
        // reports the picture's own size.
        EXPECT_EQ(layer.getCharRect(1), KXRect(c.left + 50, 0, 30, 24));
        EXPECT_EQ(layer.getCharRect(2), KXRect(0, 24, 1, 24)) << "a line feed is where the next line begins";
        EXPECT_EQ(layer.getCharRect(-1), KXRect(0, 0, 0, 0));
        EXPECT_EQ(layer.getCharRect(4), KXRect(0, 0, 0, 0));

        TextLayerClickInfo info;
        EXPECT_FALSE(layer.click(c.left + 60, 3, info)) << "small characters take touches at the bottom of the line";
        EXPECT_FALSE(layer.click(c.left + 81, 10, info));
        EXPECT_EQ(info.character, 0u);
        // The a stands on the bottom of its line and so begins at 24 - 20 = 4: a touch at y 3
        // misses it, one at 5 hits.
        ASSERT_TRUE(layer.click(c.left + 60, 5, info));
        EXPECT_EQ(info.index, 1);
        EXPECT_EQ(info.character, U'a');
        EXPECT_EQ(info.size, (engine::Size{30, 20}));
        EXPECT_EQ(info.attribute.link, "a");
    }
}

/// A change lays out again only what it touches; the lines must come out as if everything was new.
TEST_F(TextLayerTest, EditedTextIsLaidOutLikeNewText) {
    std::mt19937 random(3);
    const auto upTo = [&random](int most) { return static_cast<int>(random() % static_cast<unsigned>(most + 1)); };
    TextLayer edited(170, TEXT_ANCHOR_LEFT);
    for (int round = 0; round < 400; ++round) {
        const int length = edited.getTextLength();
        const int kind = upTo(9);
        if (kind == 0) {
            // The index may equal the line count, one past the last line, and the deletion below
            // may reach beyond the end of the text. Both must be harmless.
            edited.removeLine(upTo(edited.getLineCount()));
        } else if (kind < 4) {
            edited.deleteString(upTo(length), upTo(6));
        } else {
            std::string more;
            // Adds one to four characters. In a width of 170 a w of 150 leaves no room for a
            // neighbour, so the breaks shift often.
            for (int i = upTo(3); i >= 0; --i) more += "aaabw\n"[upTo(5)];
            edited.append(boxes(more));
        }
        TextLayer fresh(170, TEXT_ANCHOR_LEFT);
        fresh.setString(edited.getText());
        ASSERT_EQ(linesOf(edited), linesOf(fresh)) << "round " << round;
        ASSERT_EQ(edited.getHeight(), fresh.getHeight());
        ASSERT_EQ(edited.getContentWidth(), fresh.getContentWidth());
    }
}

const char* const kMarkup =
    "<t size='20'>Meet<p/><f color='ff60d0ff' link='npc:7'>镇长 Mayor</f><p/>at the<p/><f size='32' "
    "color='ffffd700'>古井</f><br/><f img='demo/gem.png'>x</f><f color='80ffffff'>A gem fades 半透明</f><br/>"
    "<f face='song' color='ffa0f0a0'>Lines break anywhere 任意换行，标点也是。</f></t>";

TEST_F(TextLayerTest, DrawsRichTextInOneBatch) {
    TextLayer layer(300, TEXT_ANCHOR_LEFT);
    layer.append(AttributedString::createFromXML(*XMLNode::parseFromText(kMarkup), 22));
    layer.appendEndLine();
    // Outlines only the text that is appended from here on.
    layer.setBorder(8, {0.5f, 0, 0, 1});
    layer.append(AttributedString(U"Outlined 描边", {{1, 1, 0.8f, 1}, 26, "Helvetica-Bold", "", "", ""}));
    const auto picture = drawn(layer);
    EXPECT_TRUE(looksLike(*picture, "kxtek/ui/text/rich_text.png"));

    // Draws what is still waiting, so that it isn't counted below.
    engine::Batch::flush();
    engine::Batch::resetCounts();
    drawn(layer);
    EXPECT_EQ(engine::Batch::counts().calls, 1u);

    // The textures are lost with the context and have to be made again with the same result.
    destroyAndRestoreContext();
    EXPECT_EQ(difference(*drawn(layer), *picture), 0);
    KXTexture2DManager::getInstance()->unloadAllTextures();
    layer.appendEndLine();
    layer.append(U"new");
    EXPECT_GT(difference(*drawn(layer), *picture), 0);
    // Takes away the line with the new word, then the line feed that appendEndLine has left, so
    // the first text is back.
    layer.removeLine(layer.getLineCount() - 1);
    layer.deleteString(layer.getTextLength() - 1, 1);
    EXPECT_EQ(difference(*drawn(layer), *picture), 0);
}

TEST_F(TextLayerTest, FadesWithItsColourAndTheOpacityOfTheGraphics) {
    TextLayer layer(0, TEXT_ANCHOR_LEFT);
    const auto append = [&layer](float alpha, const char* image) {
        layer.append(AttributedString(U"█", {{1, 1, 1, alpha}, 40, "", image, "", ""}));
    };
    append(1, "");
    append(0.5f, "");
    append(0.5f, "save://a.png");  // a picture doesn't take the colour of the text
    layer.setBorder(4, {1, 1, 1, 1});
    append(0.5f, "");  // its outline shines through
    // The share of white over the background of 0x28. The alpha of the colour counts for plain
    // text but not for the picture, and behind the last block lies a full outline that makes up
    // for its 0.5.
    const float kAlpha[] = {1, 0.5f, 1, 1};
    for (const float opacity : {1.0f, 0.5f}) {
        const auto picture = drawn(layer, opacity);
        for (int i = 0; i < 4; ++i) {
            const KXRect place = layer.getCharRect(i);
            const engine::Color4 pixel = pixelAt(*picture, static_cast<int>(place.x + place.width / 2), 25);
            // With 0.5 for both the alpha and the opacity that is 40 + 215 * 0.25, about 94.
            EXPECT_NEAR(pixel.r, 0x28 + (255 - 0x28) * kAlpha[i] * opacity, 2) << i << " at " << opacity;
        }
    }
}

TEST_F(TextLayerTest, TextsShareTheirGlyphs) {
    GlyphAtlas& atlas = GlyphAtlas::get();
    atlas.removeUnused();
    // Glyphs that are still in use elsewhere; the counts below leave them out.
    const std::size_t others = atlas.glyphCount();
    const auto styled = [](const Color& color, float size) {
        return AttributedString(U"一二三 123\n", {color, size, "song", "", "", ""});
    };
    auto first = std::make_unique<TextLayer>(0.0f, TEXT_ANCHOR_LEFT);
    first->append(styled({1, 0, 0, 1}, 20));
    EXPECT_EQ(atlas.glyphCount() - others, 7u);
    TextLayer second(0, TEXT_ANCHOR_LEFT);
    second.append(styled({0, 1, 0, 1}, 20));  // plain text in another colour
    // The colour isn't part of a plain glyph, so the same seven serve both layers.
    EXPECT_EQ(atlas.glyphCount() - others, 7u);
    for (const float red : {0.5f, 1.0f}) {
        second.setBorder(4, {red, 0, 0, 1});
        second.append(styled({0, 1, 0, 1}, 20));
    }
    EXPECT_EQ(atlas.glyphCount() - others, 21u);
    second.clearString();
    atlas.removeUnused();
    // The first layer still shows the plain glyphs, so only those of the outlined text go.
    EXPECT_EQ(atlas.glyphCount() - others, 7u);
    first.reset();
    atlas.removeUnused();
    EXPECT_EQ(atlas.glyphCount(), others);
}

/// A long evening of chat: every line brings new characters, the old ones go.
TEST_F(TextLayerTest, GlyphsThatNobodyShowsMakeRoom) {
    // Stays alive all the time, so its glyphs must survive the crowding.
    TextLayer title(0, TEXT_ANCHOR_LEFT);
    title.append(AttributedString(U"频道 World", {{1, 1, 1, 1}, 24, "song", "", "", ""}));
    const auto picture = drawn(title);
    TextLayer chat(300, TEXT_ANCHOR_LEFT);
    for (char32_t first = 0x4E00; first < 0x4E00 + 6000; first += 60) {
        KXString line;
        for (char32_t i = 0; i < 60; ++i) line += first + i;
        chat.append(AttributedString(line + U'\n', {{1, 1, 1, 1}, 24, "song", "", "", ""}));
        while (chat.getLineCount() > 20) chat.removeLine(0);
    }
    EXPECT_LE(GlyphAtlas::get().textureCount(), 2u);
    EXPECT_EQ(difference(*drawn(title), *picture), 0);
    TextLayer fresh(300, TEXT_ANCHOR_LEFT);
    const auto crowded = drawn(chat);
    const AttributedString text = chat.getText();
    chat.clearString();
    // No layer shows the chat any more, so its glyphs go, and the layer built from the copied text
    // has to make them again with the same look.
    GlyphAtlas::get().removeUnused();
    fresh.append(text);
    EXPECT_EQ(difference(*drawn(fresh), *crowded), 0);
}

TEST_F(TextLayerTest, MarkupThatAsksForEverySizeAndFaceCostsLittleAndCrowdsNobodyOut) {
    GlyphAtlas& atlas = GlyphAtlas::get();
    atlas.removeUnused();
    // A list doesn't move its elements as it grows, so each layer stays where it was built.
    std::list<TextLayer> shown;
    for (char32_t first = U'一'; shown.size() < 24; first += 300) {
        AttributedString text;
        // Different characters, 300 face names and sizes from 256 down to 227 leave nothing to
        // share within a text.
        for (int i = 0; i < 300; ++i)
            text.append(KXString(1, first + i),
                        {{1, 1, 1, 1}, 256.0f - i % 30, "face" + std::to_string(i), "", "", ""});
        shown.emplace_back(0, TEXT_ANCHOR_LEFT).append(text);
        // A single text may take a quarter of the pages; the bound below holds for all 24
        // together.
        if (shown.size() == 1) EXPECT_LE(atlas.textureCount(), GlyphAtlas::kMostPages / 4);
    }
    EXPECT_LE(atlas.textureCount(), GlyphAtlas::kMostPages / 2);

    TextLayer plain(0, TEXT_ANCHOR_LEFT);
    const auto black = drawn(plain);
    plain.append(AttributedString(U"好", {{1, 1, 1, 1}, 40, "", "", "", ""}));
    // Any difference from the empty drawing means that the character found room in spite of the
    // crowd.
    EXPECT_NE(std::memcmp(drawn(plain)->pixels(), black->pixels(), 300 * 220 * 4), 0);
}

TEST_F(TextLayerTest, NamesOfOneFaceShareTheirGlyphs) {
    GlyphAtlas::get().removeUnused();
    const std::size_t before = GlyphAtlas::get().glyphCount();
    TextLayer layer(0, TEXT_ANCHOR_LEFT);
    // Both names end at the same face, so the second text finds the glyph of the first.
    for (const char* const face : {"no such face", "nor this one"})
        layer.append(AttributedString(U"好", {{1, 1, 1, 1}, 33, face, "", "", ""}));
    EXPECT_EQ(GlyphAtlas::get().glyphCount(), before + 1);
}

TEST_F(TextLayerTest, AnEveningOfChatKeepsTheAtlasSmall) {
    GlyphAtlas::get().removeUnused();
    TextLayer chat(300, TEXT_ANCHOR_LEFT);
    // Makes 200 appends of 40 new characters and keeps the last 50 lines. Nothing is drawn in
    // between, so old glyphs have to make room without a drawing.
    for (char32_t next = U'一'; next < U'一' + 8000;) {
        KXString line;
        while (line.size() < 40) line += next++;
        chat.append(AttributedString(line + U"\n", {{1, 1, 1, 1}, 22, "", "", "", ""}));
        while (chat.getLineCount() > 50) chat.removeLine(0);
    }
    EXPECT_LE(GlyphAtlas::get().textureCount(), 2u);
}

}  // namespace
