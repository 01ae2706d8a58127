/*
 * Turns property list XML into a tree of values, where a dictionary keeps its entries in file
 * order and any other value is plain text. The file is parsed whole, then copied recursively from
 * the outermost dictionary down, so the tree keeps nothing of the XML document. Lookups by key
 * point into that tree and are good only while it lives unchanged.
 */
#include "engine/nodes/plist.h"

#include <tinyxml.h>

#include <cmath>
#include <cstdlib>
#include <cstring>

#include "engine/base/log.h"
#include "engine/files/package.h"

namespace engine {

struct Plist::Reader {
    static Plist value(const TiXmlElement& element) {
        Plist result;
        // A dictionary inside a dictionary comes back here through readEntries. An element with
        // neither text nor a switch's name, such as an array of elements, ends as an empty value.
        if (std::strcmp(element.Value(), "dict") == 0) {
            readEntries(element, result);
        } else if (const char* text = element.GetText()) {
            result.text_ = text;
        } else if (element.ValueStr() == "true" || element.ValueStr() == "false") {
            // A switch is an empty element, <true/>, so its name has to serve as its text.
            result.text_ = element.ValueStr();
        }
        return result;
    }

    // Keys and values are siblings in turn: the element after a key is its value, whatever its
    // name, and the search for the next key starts behind it. A last key without a value is
    // dropped.
    static void readEntries(const TiXmlElement& dictionary, Plist& target) {
        const TiXmlElement* key = dictionary.FirstChildElement("key");
        while (key) {
            const TiXmlElement* const element = key->NextSiblingElement();
            if (!element) return;
            const char* const name = key->GetText();
            target.entries_.push_back({name ? name : "", value(*element)});
            key = element->NextSiblingElement("key");
        }
    }
};

std::optional<Plist> Plist::read(const std::string& file) {
    const auto data = readFile(file);
    if (!data) return std::nullopt;  // the reader told why
    TiXmlDocument document;
    // The parser wants text that ends in a null, which the string adds to the raw bytes.
    document.Parse(std::string(data->begin(), data->end()).c_str());
    const TiXmlElement* const root = document.RootElement();
    const TiXmlElement* const outermost = root ? root->FirstChildElement("dict") : nullptr;
    if (document.Error() || !outermost) {
        logError("plist: %s is damaged in line %d", file.c_str(), document.ErrorRow());
        return std::nullopt;
    }
    return Reader::value(*outermost);
}

// Goes through the entries in file order, so the first of two equal keys wins.
const Plist* Plist::find(const std::string& key) const {
    for (const Entry& entry : entries_)
        if (entry.key == key) return &entry.value;
    return nullptr;
}

const std::string& Plist::text(const std::string& key) const {
    // Static, because the caller gets a reference that must outlive this call.
    static const std::string kNone;
    const Plist* const entry = find(key);
    return entry ? entry->text_ : kNone;
}

// A number at the start is enough: "12px" gives 12. "abc" moves `end` nowhere and "1e99" overflows
// to infinity, so both give the fallback.
float Plist::number(const std::string& key, float fallback) const {
    const std::string& text = this->text(key);
    char* end = nullptr;
    const float value = std::strtof(text.c_str(), &end);
    return end != text.c_str() && std::isfinite(value) ? value : fallback;
}

}  // namespace engine
