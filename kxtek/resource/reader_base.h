#pragma once

#include <algorithm>
#include <map>
#include <string>

#include "kxtek/resource/records.h"
#include "kxtek/resource/world_records.h"

/// The records of one resource file. The content editor writes such files in three forms, each with a reader of its
/// own, which reads everything when it is made. Reading needs no GL: any thread may do it.
class KXReaderBase {
  public:
    template <class Record>
    using ByName = std::map<std::string, Record>;

    virtual ~KXReaderBase() = default;

    /// False for a damaged file, whose records are of no use. The log says what is wrong with it.
    [[nodiscard]] bool isOk() const { return ok_; }
    [[nodiscard]] const std::string& getName() const { return name_; }  // the path as it was given
    /// The folder of the file: its pictures lie there.
    [[nodiscard]] const std::string& getFilePath() const { return folder_; }

    [[nodiscard]] const ByName<KXImageConfig>& getImages() const { return images_; }
    /// Sprites and maps go by the image set that they draw, and then by their own name.
    [[nodiscard]] const ByName<ByName<KXSpriteConfig>>& getSprites() const { return sprites_; }
    [[nodiscard]] const ByName<ByName<MapConfig>>& getMaps() const { return maps_; }
    [[nodiscard]] const ByName<KXWorldConfig>& getWorlds() const { return worlds_; }

    // Only kept: nothing in the game calls these.
    // What holds for image sets that don't say otherwise.
    [[nodiscard]] const std::string& getImageType() const { return imageType_; }  // ending of the picture files
    [[nodiscard]] bool isBrick() const { return brick_; }
    [[nodiscard]] bool isGroup() const { return group_; }

  protected:
    explicit KXReaderBase(const std::string& path);

    /// Marks the file as damaged and logs why, once.
    void refuse(const std::string& reason);

    // A later record of the same name takes the place of the earlier one.
    void add(KXImageConfig record);
    void add(KXSpriteConfig record);
    void add(MapConfig record);
    void add(KXWorldConfig record);

    std::string imageType_;
    bool brick_ = false;
    bool group_ = false;

  private:
    bool ok_ = true;
    std::string name_;
    std::string folder_;
    ByName<KXImageConfig> images_;
    ByName<ByName<KXSpriteConfig>> sprites_;
    ByName<ByName<MapConfig>> maps_;
    ByName<KXWorldConfig> worlds_;
};

// For the readers.

/// Gives columns of a record their length.
template <class... Columns>
void resizeColumns(std::size_t size, Columns&... columns) {
    (columns.resize(size), ...);
}
/// How many cells a grid has, whatever its sides: hold it against what can be before anything is sized.
template <class... Sides>
double cellsOf(Sides... sides) {
    return (1.0 * ... * std::max(0, sides));
}
/// Make the grids that a record speaks of, with all cells 0.
void makeCells(MapConfig& map);
void makeTerrain(KXWorldConfig& world);
