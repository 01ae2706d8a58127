#pragma once

#include "kxtek/resource/document_reader.h"

class XMLNode;

/// Reads the XML form. Image sets ahead of the elements that say what holds for all of them do without.
class YQXMLReader : public ResourceDocumentReader {
  public:
    YQXMLReader(const XMLNode& root, const std::string& path);
};
