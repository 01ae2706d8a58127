#pragma once

#include <map>
#include <memory>
#include <string>

#include "kxtek/resource/resource_unit.h"

/// A resource file of the UI. Its image sets are large, and a layout shows few of them: each is loaded when it is first
/// asked for and gives its textures back when nobody holds it any more.
class KXUIEditCellResource : public KXResourceUnit, public std::enable_shared_from_this<KXUIEditCellResource> {
  public:
    // Null when the file can't be read. The names end in "xml" and ".yq".
    [[nodiscard]] static std::shared_ptr<KXUIEditCellResource> createUECellResourceXML(const std::string& path);
    explicit KXUIEditCellResource(const std::shared_ptr<const KXReaderBase>& reader);

    /// Loads the set on first use. Whoever holds it keeps the file too. Null, with a line in the log, for an unknown
    /// name.
    [[nodiscard]] std::shared_ptr<KXBricks> holdImages(const std::string& name);

    // Only kept: nothing in the game calls these.
    [[nodiscard]] static std::shared_ptr<KXUIEditCellResource> createUECellResourceJSON(const std::string& path);
    /// How many image sets are loaded.
    [[nodiscard]] int getTilesCount() const;

  private:
    const std::string name_;
    std::map<std::string, std::weak_ptr<KXBricks>> held_;
};
