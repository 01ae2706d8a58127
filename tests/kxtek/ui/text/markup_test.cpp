/*
 * Feeds faulty, plain and very long sources to Markup and looks at the tree it reads or at the
 * text AttributedString makes of that tree. The helper read() goes the second way and dereferences
 * the tree unchecked, so each source has to yield one, however broken it is.
 */
#include "kxtek/ui/text/markup.h"

#include <gtest/gtest.h>

#include "kxtek/files/xml_node.h"
#include "kxtek/ui/text/attributed_string.h"

namespace {

std::string read(const Markup& markup) {
    return AttributedString::createFromXML(*markup.read(), 22).toWString().empty()
               ? ""
               : AttributedString::createFromXML(*markup.read(), 22).toString();
}

TEST(MarkupTest, ShowsItsWordsWhateverItsMistakes) {
    // A br without an end tag stands empty, so its line feed comes at once; with an end tag the
    // feed follows its content. An end tag also closes what is still open inside its element, and
    // one that matches nothing is dropped. A tag or comment that never ends stays as text.
    const struct {
        const char* source;
        const char* words;
    } kCases[] = {
        {"plain", "plain"},
        {"<a>one<f>two</f>three</a> four", "onetwothree four"},
        {"<f color=ff00ff00>Green<f>", "Green"},
        {"{0}<br/><f>{1}<f> ", "{0}\n{1} "},
        {"one<br>two<p>three", "one\ntwo three"},
        {"<br>one</br>two", "one\ntwo"},
        {"<f>one</g></f></f>two", "onetwo"},
        {"<a><b>one</a>two</b>", "onetwo"},
        {"<f color='ff0000 size=>one</f>'", "<f color='ff0000 size=>one'"},
        {"<f size=9 size=8 & x>one</f>", "one"},
        {"<3 & 4> 5 <", "<3 & 4> 5 <"},
        {"<猫> sat", "<猫> sat"},
        {"a &amp; b &lt;c&gt; &#33;&#x732B; &#0; &nbsp;", "a & b <c> !猫 &#0; &nbsp;"},
        {"<a>\n  <f>one</f>\n  <f>two  three</f> <f>four</f>\n</a>", "onetwo three four"},
        {"one<!-- two -->, <![CDATA[<three>]]><!-- four", "one, <three><!-- four"},
        {"", ""},
    };
    for (const auto& c : kCases) EXPECT_EQ(read(Markup(c.source)), c.words) << c.source;
}

TEST(MarkupTest, KeepsTheLookOfItsElements) {
    const Markup markup("<f color=ff112233 link='a=&quot;1&quot;|' img=face/b.png/>x<l link=\"b>c\">y");
    const auto root = markup.read();
    // The three are f, the bare text x, and l. Had the closing slash gone into the value of img, f
    // would stay open and hold the other two.
    ASSERT_EQ(root->childCount(), 3);
    const XMLNode& picture = **root->begin();
    EXPECT_EQ(picture.getAttribute("color"), "ff112233");
    EXPECT_EQ(picture.getAttribute("link"), "a=\"1\"|");
    EXPECT_EQ(picture.getAttribute("img"), "face/b.png");
    EXPECT_EQ(root->findChild("l")->getAttribute("link"), "b>c");
}

TEST(MarkupTest, PlainTextShowsAsItStands) {
    for (const char* const text : {"<Tom> & \"Jerry's\" 猫", "<f>a</f><br/>", "&amp;", "one\ntwo", " a "})
        EXPECT_EQ(read(Markup::ofPlain(text)), text);
}

/// None of these takes longer than its length, or goes deeper than the stack.
TEST(MarkupTest, HasLimits) {
    // Stops at the first length of 60000 or more, so a piece of three bytes comes 20000 times.
    const auto repeated = [](const std::string& piece) {
        std::string text;
        while (text.size() < 60000) text += piece;
        return text;
    };
    // Each piece leaves something unfinished or unmatched, so a search to the end of the source
    // from every piece would grow with the square of the length.
    for (const char* const piece :
         {"<a>", "<", "<a ", "<a b='", "<!--", "<br>", "</a>", "<a><b></a>", "&", "<![CDATA["})
        EXPECT_TRUE(Markup(repeated(piece)).read()) << piece;
    EXPECT_EQ(read(Markup(repeated("<a>") + "deep")), "deep");
}

}  // namespace
