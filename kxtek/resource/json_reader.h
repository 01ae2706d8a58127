#pragma once

#include <json/forwards.h>

#include "kxtek/resource/document_reader.h"

/// Reads the JSON form: the XML form's elements as objects, its attributes as members with "@" in front. Such a file
/// has one image set, one map and one sprite at most. A value of another type than its key asks for counts as missing.
class YQJSONReader : public ResourceDocumentReader {
  public:
    YQJSONReader(const Json::Value& root, const std::string& path);
};
