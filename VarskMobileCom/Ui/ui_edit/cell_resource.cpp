/*
 * Opens resource files in two formats and lends out their image sets, with textures that are
 * loaded while somebody holds them. The ending of the path must fit the format; the parsed
 * document then goes into a reader, and a unit is made if that reader is ok. For each name the
 * unit remembers a weak pointer, while callers get the strong one. A unit must itself be owned by
 * a shared_ptr, because lending a set calls shared_from_this.
 */
#include "VarskMobileCom/Ui/ui_edit/cell_resource.h"

#include <json/value.h>

#include <algorithm>

#include "engine/base/log.h"
#include "kxtek/files/json.h"
#include "kxtek/files/xml_node.h"
#include "kxtek/graphics/bricks.h"
#include "kxtek/resource/json_reader.h"
#include "kxtek/resource/xml_reader.h"

namespace {

/// Image sets live as long as their file; this is about their textures.
class LoadedImages {
  public:
    LoadedImages(std::shared_ptr<const KXResourceUnit> unit, KXBricks* images)
        : unit_(std::move(unit)), images_(images) {}
    // Runs when the last holder lets go. The body comes before the members are destroyed, so unit_
    // still keeps the file, and with it the image set, alive here.
    ~LoadedImages() { images_->unload(); }
    // A copy would unload the same textures a second time.
    LoadedImages(const LoadedImages&) = delete;
    LoadedImages& operator=(const LoadedImages&) = delete;

  private:
    std::shared_ptr<const KXResourceUnit> unit_;
    KXBricks* images_;
};

std::shared_ptr<KXUIEditCellResource> unitOf(const std::shared_ptr<const KXReaderBase>& records) {
    if (!records->isOk()) return nullptr;
    engine::logInfo("### Create UECellResource : %s", records->getName().c_str());
    return std::make_shared<KXUIEditCellResource>(records);
}

}  // namespace

std::shared_ptr<KXUIEditCellResource> KXUIEditCellResource::createUECellResourceXML(const std::string& path) {
    const auto root = path.ends_with("xml") ? XMLNode::parseFromFile(path) : nullptr;
    return root ? unitOf(std::make_shared<YQXMLReader>(*root, path)) : nullptr;
}

std::shared_ptr<KXUIEditCellResource> KXUIEditCellResource::createUECellResourceJSON(const std::string& path) {
    Json::Value root;
    if (!path.ends_with(".yq") || !parserJsonValue(root, path)) return nullptr;
    return unitOf(std::make_shared<YQJSONReader>(root, path));
}

KXUIEditCellResource::KXUIEditCellResource(const std::shared_ptr<const KXReaderBase>& reader)
    : KXResourceUnit(reader, /*deferLoad=*/true), name_(reader->getName()) {}

std::shared_ptr<KXBricks> KXUIEditCellResource::holdImages(const std::string& name) {
    // Creates an empty entry for a new name, even one that turns out to be unknown. Its lock then
    // fails like that of a set that has been given back.
    std::weak_ptr<KXBricks>& held = held_[name];
    if (std::shared_ptr<KXBricks> loaded = held.lock()) return loaded;
    KXBricks* const images = getImages(name);
    if (!images) {
        engine::logWarning("error : can not create images from %s in \"%s\"", name.c_str(), name_.c_str());
        return nullptr;
    }
    // The unit was constructed with deferred loading, and an earlier holder may have unloaded the
    // set, so the textures are loaded here in both cases.
    images->reload();
    // The pointer leads to the images but shares the count of the LoadedImages, so the end of the
    // last copy unloads them.
    std::shared_ptr<KXBricks> loaded(std::make_shared<LoadedImages>(shared_from_this(), images), images);
    held = loaded;
    return loaded;
}

int KXUIEditCellResource::getTilesCount() const {
    // Entries stay in the map after their set is given back, so the size of the map would be too
    // high.
    return static_cast<int>(
        std::count_if(held_.begin(), held_.end(), [](const auto& set) { return !set.second.expired(); }));
}
