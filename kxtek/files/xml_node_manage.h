#pragma once

#include <map>
#include <memory>
#include <string>

class XMLNode;

/// Parsed documents by file name. The cache owns them. GL thread.
class XmlNodeManage {
  public:
    XmlNodeManage();
    virtual ~XmlNodeManage();

    /// Parses on a miss. Null when that fails; the next call tries again.
    XMLNode* addXmlNode(const char* fileName);
    [[nodiscard]] XMLNode* XmlNodeForKey(const std::string& key) const;

    // Only kept: nothing in the game calls these.
    void removeXmlNodeForKey(const std::string& key);
    void removeXmlNode(XMLNode* node);
    void removeAllXmlNodes();

  private:
    std::map<std::string, std::unique_ptr<XMLNode>> documents_;
};
