/*
 * Checks that JSON from a string or a file is parsed, and that broken, missing or far too deeply
 * nested input is reported as a failure.
 */
#include "kxtek/files/json.h"

#include <gtest/gtest.h>
#include <json/value.h>

#include "tests/kxtek/files/file_places.h"

TEST(Json, ReadsTextsAndFiles) {
    const FilePlaces places;
    EXPECT_EQ(parserJsonToValue(R"({"a": [1, 2, {"b": "荷"}]} // note)")["a"][2]["b"].asString(), "荷");
    EXPECT_EQ(parserJsonToValue("no json").get("a", 5).asInt(), 5);

    Json::Value value;
    // With 100000 open brackets, a parser that recurses without a limit would run out of stack.
    places.write("deep.json", std::string(100000, '['));
    EXPECT_FALSE(parserJsonValue(value, "save://deep.json"));
    places.write("a.json", R"({"a": 1})");
    EXPECT_TRUE(parserJsonValue(value, "save://a.json"));
    EXPECT_EQ(value["a"].asInt(), 1);
    EXPECT_FALSE(parserJsonValue(value, "save://none.json"));
}
