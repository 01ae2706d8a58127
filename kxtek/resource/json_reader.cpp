/*
 * Shows a JsonCpp tree as ResourceElements, so that the shared document code can read it.
 * JsonElement is a thin view that copies nothing: attributes are looked up with "@" in front,
 * children without it, and values of an unfit type turn into empty text, 0 or false. The reader's
 * constructor does all the reading, so it needs the tree only that long.
 */
#include "kxtek/resource/json_reader.h"

#include <json/value.h>

namespace {

const Json::Value& memberOf(const Json::Value& value, const std::string& key) {
    // JsonCpp looks up a key only in an object or null, hence the test. A missing key gives the
    // null value as well.
    return value.isObject() ? value[key] : Json::Value::nullSingleton();
}

std::string textOf(const Json::Value& value) {
    return value.isString() || value.isBool() ? value.asString() : std::string();
}

bool flagOf(const Json::Value& value) {
    // Any text but the empty one is true, even "false".
    if (value.isString()) return !value.asString().empty();
    return value.isConvertibleTo(Json::booleanValue) && value.asBool();
}

class JsonElement : public ResourceElement {
  public:
    explicit JsonElement(const Json::Value& value) : value_(value) {}

    std::string text(const std::string& attribute) const override { return textOf(get(attribute)); }
    s32 number(const std::string& attribute) const override {
        const Json::Value& value = get(attribute);
        // 2.7 gives 2 and true gives 1, but a quoted "12" or a number beyond the range of s32
        // gives 0.
        return value.isConvertibleTo(Json::intValue) ? value.asInt() : 0;
    }
    float real(const std::string& attribute) const override {
        const Json::Value& value = get(attribute);
        return value.isConvertibleTo(Json::realValue) ? value.asFloat() : 0;
    }
    bool flag(const std::string& attribute) const override { return flagOf(get(attribute)); }
    std::string childText(const std::string& name) const override { return textOf(memberOf(value_, name)); }
    void each(const std::string& name, const std::function<void(const ResourceElement&)>& visit) const override {
        const Json::Value& children = memberOf(value_, name);
        // A lone child is a plain object and several are an array; anything else visits nothing.
        if (children.isObject()) visit(JsonElement(children));
        if (!children.isArray()) return;
        for (const Json::Value& child : children) visit(JsonElement(child));
    }

  private:
    const Json::Value& get(const std::string& attribute) const { return memberOf(value_, "@" + attribute); }

    const Json::Value& value_;
};

}  // namespace

YQJSONReader::YQJSONReader(const Json::Value& root, const std::string& path) : ResourceDocumentReader(path) {
    // These come first because readImages() falls back on them.
    imageType_ = textOf(memberOf(root, "IMAGE_TYPE"));
    brick_ = flagOf(memberOf(root, "IMAGE_TILE"));
    group_ = flagOf(memberOf(root, "IMAGE_GROUP"));
    const JsonElement document(root);
    document.each("level", [this](const ResourceElement& level) { readLevel(level); });
    document.each("resource", [this](const ResourceElement& resource) { readResource(resource); });
}
