/*
 * Turns a file or a string into a Json::Value; both ways end in parse(), which logs how it went.
 */
#include "kxtek/files/json.h"

#include <json/reader.h>
#include <json/value.h>

#include "engine/base/log.h"
#include "kxtek/files/load_data.h"

namespace {

bool parse(Json::Value& value, const char* begin, const char* end, const char* name) {
    const std::unique_ptr<Json::CharReader> reader(Json::CharReaderBuilder().newCharReader());
    bool parsed = false;
    try {
        // Begin and end are passed because a loaded file has no terminating zero. An exception
        // leaves parsed false, so that the failure is still logged and returned.
        parsed = reader->parse(begin, end, &value, nullptr);
    } catch (const Json::Exception&) {  // nested too deeply
    }
    engine::logInfo(parsed ? "parsering %s successfully...." : "parsering %s failed....", name);
    return parsed;
}

}  // namespace

bool parserJsonValue(Json::Value& value, const std::string& path) {
    const LoadedFile file(path);
    return file && parse(value, file.data(), file.data() + file.size(), path.c_str());
}

Json::Value parserJsonToValue(const std::string& text) {
    Json::Value value;
    parse(value, text.data(), text.data() + text.size(), "Notice.ini");
    return value;
}
