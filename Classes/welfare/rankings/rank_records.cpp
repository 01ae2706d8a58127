/*
 * Turns the server's ranking reply and two JSON texts into plain records. Ranking::read() numbers
 * the rows itself as they arrive, while both parsers run through recordsOf(), which makes one
 * record for each array element, and through helpers that put a default where a member doesn't
 * fit.
 */
#include "Classes/welfare/rankings/rank_records.h"

#include <json/value.h>

#include "Classes/net/records/wire_fields.h"
#include "kxtek/files/json.h"

namespace {

const Json::Value& memberOf(const Json::Value& object, const char* key) {
    // Looking up a key in a JSON value that is an array or a string is an error in the library, so
    // those answer null here.
    return object.isObject() ? object[key] : Json::Value::nullSingleton();
}

int idIn(const Json::Value& object) { return memberOf(object, "id").isInt() ? object["id"].asInt() : -1; }

std::string textIn(const Json::Value& object, const char* key) {
    return memberOf(object, key).isString() ? object[key].asString() : "";
}

template <class Record, class Make>
std::vector<Record> recordsOf(const Json::Value& array, Make make) {
    std::vector<Record> records;
    // A text that isn't an array gives an empty list.
    if (array.isArray())
        for (const Json::Value& element : array) records.push_back(make(element));
    return records;
}

}  // namespace

void Ranking::read(NetDataPackage* package) {
    readField(package, ownRank);
    int rank = 0;
    readList<u32>(package, rows, [&](sRankInfo& row) {
        // The place isn't sent: the first row gets 1, the second 2, so the order of the reply is
        // the ranking.
        row.rank = ++rank;
        readFields(package, row.id, row.name, row.gender, row.level, row.value, row.extra);
    });
}

std::vector<sRankTitle> parseRankTitles(const std::string& json) {
    const auto child = [](const Json::Value& value) { return sRankTitleChild{idIn(value), textIn(value, "title")}; };
    return recordsOf<sRankTitle>(parserJsonToValue(json), [child](const Json::Value& value) {
        return sRankTitle{idIn(value), textIn(value, "title"),
                          recordsOf<sRankTitleChild>(memberOf(value, "childTitle"), child)};
    });
}

std::vector<sRankMap> parseRankBoards(const std::string& json) {
    return recordsOf<sRankMap>(parserJsonToValue(json), [](const Json::Value& value) {
        return sRankMap{idIn(value), textIn(value, "name"), textIn(value, "desc")};
    });
}
