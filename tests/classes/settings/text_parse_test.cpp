/*
 * Looks texts up by table number and line id, first in the package that is open at the start, then
 * in small ones with a single table. TextParse keeps its tables in shared state, so the fixture
 * releases them after each test; otherwise the next test could read a stale table. A text that
 * isn't found comes back as a message with its table and id.
 */
#include "Classes/settings/text_parse.h"

#include "tests/classes/own_package.h"

namespace {

constexpr int kTestTable = 17;  // "txt/test"

class TextParseTest : public FileTest {
  protected:
    ~TextParseTest() override { TextParse::release(); }

    /// From now on the app package has this table and nothing else.
    void usePackageWith(const std::string& packedTable) const {
        openPackageWith(places_, {{"txt/test.yq", packedTable}});
    }
};

TEST_F(TextParseTest, ReadsTheTablesOfThePackage) {
    EXPECT_EQ(TextParse::getString(0, 43), " » ") << "blanks belong to the text";
    EXPECT_EQ(TextParse::getString(9, 26), "OK");
    EXPECT_EQ(TextParse::getString(36, 11), "欢迎来到浮空岛！");
}

TEST_F(TextParseTest, ShowsWhatIsMissing) {
    EXPECT_EQ(TextParse::getString(6, 3999), " null text 6:3999");
    EXPECT_EQ(TextParse::getString(21, 1), " null text 21:1") << "a table without a file";
    EXPECT_EQ(TextParse::getString(37, 1), " null text 37:1");
    EXPECT_EQ(TextParse::getString(-1, 1), " null text -1:1");
}

TEST_F(TextParseTest, ReadsLinesAsTheyAre) {
    // The first '=' splits a line, so 5 gives "a=b". For 12 the empty line gives way to "Sword",
    // but "Shield" comes too late. "#note" is no number and counts as 0.
    usePackageWith(ZipArchive::zipTextData(
        "\xEF\xBB\xBF"
        "1=\n5=a=b\r\n9=灯=笼\n12=\n12=Sword\n12=Shield\nno entry\n#note=x\n 7 = spaced \n20=last"));
    const struct {
        int id;
        const char* text;
    } kTexts[] = {{1, ""}, {5, "a=b"}, {9, "灯=笼"}, {12, "Sword"}, {0, "x"}, {7, " spaced "}, {20, "last"}};
    for (const auto& c : kTexts) EXPECT_EQ(TextParse::getString(kTestTable, c.id), c.text) << c.id;
}

TEST_F(TextParseTest, ReadsEachTableOnce) {
    usePackageWith(ZipArchive::zipTextData("1=old"));
    EXPECT_EQ(TextParse::getString(kTestTable, 1), "old");
    // The new package doesn't show until release() has dropped the table read before.
    usePackageWith(ZipArchive::zipTextData("1=new"));
    EXPECT_EQ(TextParse::getString(kTestTable, 1), "old");
    TextParse::release();
    EXPECT_EQ(TextParse::getString(kTestTable, 1), "new");
    TextParse::release();
    usePackageWith("damaged");
    EXPECT_EQ(TextParse::getString(kTestTable, 1), " null text 17:1");
}

}  // namespace
