/*
 * Checks the XML tree, its parser and the cache on top of it. Text goes through parseFromText,
 * files through parseFromFile, which looks for a packed form first, and either gives the root node
 * or null. A strict flag decides whether sloppy markup is put up with or refused. XmlNodeManage
 * keeps parsed files under their names and owns their roots, so a node taken from it is good only
 * until it is removed.
 */
#include "kxtek/files/xml_node.h"

#include <gtest/gtest.h>

#include "engine/base/gl_thread.h"
#include "engine/base/message_box.h"
#include "kxtek/files/xml_node_manage.h"
#include "kxtek/files/zip_archive.h"
#include "tests/kxtek/files/file_places.h"

namespace {

class XmlTest : public FileTest {};

TEST_F(XmlTest, TakesTextOnlyFromTheFirstChild) {
    // A node's value is its text only if that comes before anything else: a child or even a
    // comment in front leaves it empty, though a comment does not count as a child. Runs of blanks
    // shrink to one and are cut at the ends, except in CDATA.
    const struct {
        const char* text;
        const char* value;
        int children;
    } kCases[] = {
        {"<a>text<b/>tail</a>", "text", 1},
        {"<a><b/>tail</a>", "", 1},
        {"<a><!-- c -->text</a>", "", 0},
        {"<a>  two \n  words </a>", "two words", 0},
        {"<a><![CDATA[ <raw> ]]></a>", " <raw> ", 0},
        {"<?xml version=\"1.0\"?><!-- c --><a>&lt;&#x41;&amp;</a>", "<A&", 0},
    };
    for (const auto& c : kCases) {
        const auto node = XMLNode::parseFromText(c.text);
        ASSERT_TRUE(node) << c.text;
        EXPECT_EQ(node->getName(), "a");
        EXPECT_EQ(node->getValue(), c.value) << c.text;
        EXPECT_EQ(node->childCount(), c.children) << c.text;
    }
    for (const char* text : {"", "no markup", "<!-- only -->"}) EXPECT_FALSE(XMLNode::parseFromText(text)) << text;
}

TEST_F(XmlTest, IsUtf8UnlessItsDeclarationNamesAnotherEncoding) {
    // 33655 and 0x5858 are the two letters of the expected word, so numeric references must come
    // out as UTF-8. Only under the ISO-8859-1 declaration does 233 become the single byte E9.
    const std::pair<std::string, std::string> kCases[] = {
        {"<a>&#33655;&#x5858;</a>", "荷塘"},
        {"<?xml version='1.0'?><a>&#33655;塘</a>", "荷塘"},
        {"\xEF\xBB\xBF<?xml version='1.0' encoding='latin-1'?><a>&#33655;</a>", "荷"},
        {"<?xml version='1.0' encoding='ISO-8859-1'?><a>&#233;</a>", "\xE9"},
        {"<a>cut\xE8</a>", "cut"},
    };
    for (const auto& [text, value] : kCases) {
        const auto node = XMLNode::parseFromText(text);
        ASSERT_TRUE(node) << text;
        // Only the beginning is compared, because the text with the cut letter may be followed by
        // something else.
        EXPECT_EQ(node->getValue().substr(0, value.size()), value) << text;
    }
    // F0 announces a letter of four bytes, but the text ends right after it.
    EXPECT_FALSE(XMLNode::parseFromText("<a>\xF0", true)) << "a letter that would end behind the text";
}

TEST_F(XmlTest, PassesOverADocumentType) {
    // A ">" or "]" inside quotes or a comment does not end the document type, and the apostrophe
    // in the comment's "it's" opens no quote.
    for (const std::string type :
         {"a", "a [<!ELEMENT a ANY>]", "a SYSTEM 'a>b.dtd'", "a [<!-- it's > ] --><!ATTLIST a b CDATA \"]>\">]"}) {
        const auto node = XMLNode::parseFromText("<?xml version='1.0'?><!DOCTYPE " + type + "><a>text</a>");
        ASSERT_TRUE(node) << type;
        EXPECT_EQ(node->getValue(), "text") << type;
    }
    // A document type that never ends leaves no element, so the result is null.
    for (const char* const cut : {"<!DOCTYPE a", "<!DOCTYPE a [<!--", "<!DOCTYPE 'a"})
        EXPECT_FALSE(XMLNode::parseFromText(cut)) << cut;
}

TEST_F(XmlTest, StrictReadingTakesNoMistakes) {
    for (const char* text : {"<a>3 <4</a>", "<a><3 coins></a>", "<a><Bob></a>"}) {
        EXPECT_TRUE(XMLNode::parseFromText(text)) << text;
        EXPECT_FALSE(XMLNode::parseFromText(text, true)) << text;
    }
    // Values without quotes are no mistake, even in strict reading.
    EXPECT_TRUE(XMLNode::parseFromText("<a>x <b size=24>y</b></a>", true));
}

TEST_F(XmlTest, ReadsTypedValuesAndAttributes) {
    const auto node = XMLNode::parseFromText(
        "<a int='-7' bad='abc' real='-3.5' flag='True' hex='ffe0d8c7' bare=5><n>18446744073709551615</n><e/></a>");
    ASSERT_TRUE(node);
    EXPECT_EQ(node->getAttributeAsInt("int"), -7);
    // Text that is no number gives -1, a missing attribute 0, so a caller can tell the two apart.
    EXPECT_EQ(node->getAttributeAsInt("bad"), -1);
    EXPECT_EQ(node->getAttributeAsInt("none"), 0);
    EXPECT_EQ(node->getAttributeAsInt("bare"), 5);
    EXPECT_FLOAT_EQ(node->getAttributeAsFloat("real"), -3.5f);
    EXPECT_TRUE(node->getAttributeAsBool("flag"));
    // Eight hex digits with the top bit set are beyond a signed 32-bit number and have to be read
    // as unsigned.
    EXPECT_EQ(node->getAttributeAsHexU32("hex"), 0xFFE0D8C7u);
    EXPECT_FALSE(node->isAttribute("none"));
    EXPECT_EQ(node->findChild("n")->getValueAsU64(), UINT64_MAX);
    EXPECT_EQ(node->findChild("e")->getValueAsInt(), 0);
    EXPECT_EQ(node->findChild("e")->getParent(), node.get());
    EXPECT_EQ(node->findChild("none"), nullptr);
}

TEST_F(XmlTest, AttributesMayBeWrittenInManyWays) {
    // Order, quotes, blanks around "=" and the spelling of ">" make no difference to the values
    // read.
    for (const char* const text : {R"(<a b2="x" c="1 > 0"/>)", R"(<a b2 = "x" c='1 > 0'/>)",
                                   R"(<a b2=x c="1 &gt; 0"></a>)", R"(<a c="1 &#62; 0" b2="x" />)"}) {
        const auto node = XMLNode::parseFromText(text, /*strict=*/true);
        ASSERT_TRUE(node) << text;
        EXPECT_EQ(node->getAttribute("b2"), "x") << text;
        EXPECT_EQ(node->getAttribute("c"), "1 > 0") << text;
    }
    // Refused are a repeated name, a quote or a tag left open, a value without a name, and a name
    // without a value.
    for (const char* const text : {R"(<a b="x" b="y"/>)", R"(<a b="x)", R"(<a b="x")", R"(<a "x"/>)", R"(<a b/>)"})
        EXPECT_FALSE(XMLNode::parseFromText(text, /*strict=*/true)) << text;
}

TEST_F(XmlTest, ThePackedFormGoesFirst) {
    const auto pond = XMLNode::parseFromFile("gamedata/pond.xml");
    ASSERT_TRUE(pond);
    EXPECT_EQ(pond->getAttribute("form"), "packed");
    int fish = 0;
    // Iterating over a node visits its children.
    for (const XMLNode* child : *pond) fish += child->getAttributeAsInt("count");
    EXPECT_EQ(fish, 17);

    places_.write("a.xml", "<plain/>");
    EXPECT_EQ(XMLNode::parseFromFile("save://a.xml")->getName(), "plain");
    places_.write("a.yq", ZipArchive::zipTextData("<packed/>"));
    // The caller's name stays the same; the packed file beside it now takes the plain one's place.
    EXPECT_EQ(XMLNode::parseFromFile("save://a.xml")->getName(), "packed");
    places_.write("a.yq", "damaged");
    EXPECT_FALSE(XMLNode::parseFromFile("save://a.xml")) << "the plain file is not read when a packed one exists";
    places_.write("a.txt", "<plain/>");
    EXPECT_FALSE(XMLNode::parseFromFile("save://a.txt")) << "without .xml the name itself is the packed form";
}

TEST_F(XmlTest, ShowsItselfAsText) {
    XMLNode node("item");
    EXPECT_EQ(node.toString(), "<item>\n</item>\n");
    node.setAttribute("id", "7");
    node.setValue("x");
    EXPECT_EQ(node.toString(), "<item id=\"7\">\n\tx\n</item>\n");
    node.addChild(std::make_unique<XMLNode>("b"));
    node.setAttribute("depth", "2");
    // Attributes are shown in the order of their names, not of setting: depth comes before id. The
    // value and the children are indented by one tab.
    EXPECT_EQ(node.toString(), "<item depth=\"2\" id=\"7\">\n\tx\n\t<b>\n\t</b>\n</item>\n");
}

// Chat and layout texts come from outside; the parser calls itself for each level.
TEST_F(XmlTest, SurvivesDeepNesting) {
    // A count of tags that goes by other rules than the parser's is misled by all but the first.
    const struct {
        // In each case the elements stay open: a closing tag inside "<!x" or inside a quoted value
        // closes nothing, and the stray quotes in two of the openings must not hide the tags
        // behind them.
        const char *start, *level;
    } kCases[] = {{"", "<a>"}, {"<?x '?>", "<a>"}, {"", "<a><!x </a>"}, {"", "<a b='</a>'>"}, {"<!x \">", "<a>"}};
    for (const auto& c : kCases) {
        std::string text = c.start;
        for (int i = 0; i < 100000; ++i) text += c.level;
        // Null is the right answer in both modes; without a limit on depth, 100000 levels would
        // exhaust the stack.
        for (const bool strict : {false, true})
            EXPECT_FALSE(XMLNode::parseFromText(text, strict)) << c.start << c.level;
    }
}

TEST_F(XmlTest, TheCacheParsesAFileOnce) {
    XmlNodeManage cache;
    places_.write("a.xml", "<first/>");
    XMLNode* root = cache.addXmlNode("save://a.xml");
    ASSERT_TRUE(root);
    places_.write("a.xml", "<second/>");
    // The file has changed, but the cached tree is returned and not read anew.
    EXPECT_EQ(cache.addXmlNode("save://a.xml"), root);
    EXPECT_EQ(cache.XmlNodeForKey("save://a.xml"), root);
    XMLNode stranger("x");
    // The stranger lives on the stack, so the cache must not delete nodes it does not hold; null
    // is ignored as well.
    cache.removeXmlNode(&stranger);
    cache.removeXmlNode(nullptr);
    EXPECT_EQ(cache.XmlNodeForKey("save://a.xml"), root);
    cache.removeXmlNode(root);
    EXPECT_EQ(cache.XmlNodeForKey("save://a.xml"), nullptr);
    // Once removed, the name is parsed again and the new content shows.
    EXPECT_EQ(cache.addXmlNode("save://a.xml")->getName(), "second");

    // A failure is not remembered, so a file that turns up later is found under the same name.
    EXPECT_EQ(cache.addXmlNode("save://later.xml"), nullptr);
    places_.write("later.xml", "<there/>");
    EXPECT_NE(cache.addXmlNode("save://later.xml"), nullptr);
}

}  // namespace
