/*
 * Checks how fonts are read from text, how markup becomes characters with attributes, and how a
 * string keeps those attributes through edits. The first tests compare tables of input with the
 * expected result. The last one makes random edits to one AttributedString and repeats them on a
 * plain string and a vector with one attribute per character; after each round the two sides must
 * agree.
 */
#include "kxtek/ui/text/attributed_string.h"

#include <gtest/gtest.h>

#include <random>

#include "kxtek/files/xml_node.h"
#include "kxtek/ui/text/font.h"

namespace {

const Color kBase(0.95f, 0.83f, 0.67f, 1);
const Color kPlain(0.87f, 0.84f, 0.78f, 1);

// Leaves the other fields alike, so two of these attributes differ by their link alone.
TextAttribute link(const std::string& data) { return {{0, 0, 0, 0}, 0, "", "", "", data}; }

// Markup that doesn't parse fails the test but gives an empty string, so the rest of a table still
// runs. Size 22 goes to characters for which no element names a size.
AttributedString built(const std::string& markup) {
    const auto root = XMLNode::parseFromText(markup);
    EXPECT_TRUE(root) << markup;
    return root ? AttributedString::createFromXML(*root, 22) : AttributedString();
}

TEST(KXFontTest, ReadsTheTextOfALayout) {
    // A trailing comma is taken, a fourth field isn't. With too few or too many fields the whole
    // font falls back to Helvetica-Bold 16, while a size that is no number only becomes -1 and the
    // name stays.
    const struct {
        const char* text;
        KXFont font;
    } kCases[] = {
        {"Arial,20,1", {"Arial", 20, 1}},  {"Arial,20,1,", {"Arial", 20, 1}},
        {"Arial,big,1", {"Arial", -1, 1}}, {"Arial,20", {"Helvetica-Bold", 16, 0}},
        {"", {"Helvetica-Bold", 16, 0}},   {"A,1,2,3", {"Helvetica-Bold", 16, 0}},
    };
    for (const auto& c : kCases) EXPECT_EQ(KXFont(c.text), c.font) << c.text;
    EXPECT_EQ(KXFont(), KXFont("Helvetica-Bold", 12, 0));
}

TEST(AttributedStringTest, MarkupGivesTheseCharacters) {
    // Text behind a child element is dropped: of one, two, three only the first two remain. A p
    // puts a space and a br a line feed behind its own content, and a run of white space shrinks
    // to one space.
    const struct {
        const char* markup;
        const char* text;
    } kCases[] = {
        {"<t>price:<p/><f color='ffffd700'>12</f><br/></t>", "price: 12\n"},
        {"<t>one<f>two</f>three</t>", "onetwo"},
        {"<t><p>a</p>b</t>", "a "},
        {"<t><p>a</p><f>b</f></t>", "a b"},
        {"<t><br>a<f>b</f></br></t>", "ab\n"},
        {"<t>   </t>", ""},
        {"<t>a  &lt;\n b</t>", "a < b"},
        {"<br/>", "\n"},
    };
    for (const auto& c : kCases) EXPECT_EQ(built(c.markup).toString(), c.text) << c.markup;
}

TEST(AttributedStringTest, MarkupAttributesGoDownTheTree) {
    // A colour is eight hex digits with the alpha first: ffff0000 gives red 1, green 0, blue 0,
    // alpha 1. Six digits, a leading # or size 0 leave the inherited value in force.
    const struct {
        const char* attributes;
        TextAttribute expected;
    } kCases[] = {
        {"", {kBase, 22, "Helvetica-Bold", "", "", ""}},
        {"color='ffff0000'", {{1, 0, 0, 1}, 22, "Helvetica-Bold", "", "", ""}},
        {"color='ff0000'", {kBase, 22, "Helvetica-Bold", "", "", ""}},
        {"color='#ffff0000'", {kBase, 22, "Helvetica-Bold", "", "", ""}},
        {"size='30' face='song'", {kBase, 30, "song", "", "", ""}},
        {"size='0' color=''", {kBase, 22, "Helvetica-Bold", "", "", ""}},
        {"img='a.png' spr='s' link='l'", {kBase, 22, "Helvetica-Bold", "a.png", "s", "l"}},
    };
    for (const auto& c : kCases) {
        // x sits one element deeper than the attributes and must inherit them; y stands beside
        // that element and must not.
        const AttributedString text = built("<t><f " + std::string(c.attributes) + "><f>x</f></f><f>y</f></t>");
        EXPECT_EQ(text.runAt(0).attribute, c.expected) << c.attributes;
        EXPECT_EQ(text.runAt(1).attribute, kCases[0].expected) << "beside " << c.attributes;
    }
}

TEST(AttributedStringTest, PlainTextTakesTheLastAttribute) {
    AttributedString text(U"a");
    EXPECT_EQ(text.runAt(0).attribute, TextAttribute(kPlain, 12, "", "", "", ""));
    text.append(U"b", {{1, 0, 0, 1}, 30, "song", "", "", "l"});
    text.append(U'c');
    EXPECT_EQ(text.runAt(2).attribute, text.runAt(1).attribute);
}

TEST(AttributedStringTest, LinksAreReplacedOrAppended) {
    AttributedString text(U"ab", link("A"));
    text.addAttribute(link("B"), 0, 1, false);
    // The flag decides: false has put B behind A on the first character, true replaces the A of
    // the second by C.
    text.addAttribute(link("C"), 1, 1, true);
    text.addAttribute(link(""), true);
    EXPECT_EQ(text.runAt(0).attribute.link, "AB");
    EXPECT_EQ(text.runAt(1).attribute.link, "C");
}

/// The attributes are kept in runs. Whatever is done to them, it must look as if each character had its own.
TEST(AttributedStringTest, EveryCharacterKeepsItsOwnAttribute) {
    // The fixed seed gives the same edits in each run, so a failing round can be reached again.
    std::mt19937 random(7);
    const auto upTo = [&random](int most) { return static_cast<int>(random() % static_cast<unsigned>(most + 1)); };
    AttributedString text;
    KXString characters;
    std::vector<TextAttribute> attributes;
    for (int round = 0; round < 3000; ++round) {
        const TextAttribute attribute = link(std::string(1, static_cast<char>('a' + upTo(2))));
        const int length = static_cast<int>(characters.size());
        const int start = upTo(length);
        const int count = upTo(length - start);
        const auto from = attributes.begin() + start;
        switch (upTo(4)) {
            case 0: {
                const KXString more(static_cast<std::size_t>(upTo(4)), U'a' + static_cast<char32_t>(upTo(25)));
                text.append(AttributedString(more, attribute));
                characters += more;
                attributes.insert(attributes.end(), more.size(), attribute);
                break;
            }
            case 1:
                text.deleteString(start, count / 2);
                characters.erase(static_cast<std::size_t>(start), static_cast<std::size_t>(count / 2));
                attributes.erase(from, from + count / 2);
                break;
            case 2:
                EXPECT_TRUE(text.setAttribute(start, count, attribute));
                std::fill_n(from, count, attribute);
                break;
            case 3:
                // The range ends at length + 1, one too far. It must be refused whole, so the
                // model isn't touched.
                EXPECT_FALSE(text.setAttribute(start, length - start + 1, attribute));
                break;
            default:
                text.addAttribute(attribute, start, count, true);
                // The attributes here differ by their link alone, so replacing the link equals
                // replacing the whole attribute.
                std::fill_n(from, count, attribute);
        }
        ASSERT_EQ(text.toWString(), characters);
        ASSERT_EQ(text.getAttributes(), attributes) << "round " << round;
        // No run may be empty: ten characters have ten runs at most, and an empty text has none.
        ASSERT_LE(text.runs().size(), characters.size());
    }
    TextAttribute out;
    char32_t character = U'?';
    EXPECT_FALSE(text.getAttribute(text.length(), out));
    EXPECT_FALSE(text.getTChar(-1, character));
    EXPECT_EQ(character, U'?');
}

}  // namespace
