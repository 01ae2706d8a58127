#pragma once

#include <array>
#include <functional>
#include <vector>

#include "Classes/net/records/map/mapinfo_element.h"
#include "Classes/ui/kit/widget.h"

/// The three lists beside the picture of a map: its dungeons, monsters and exits. One is unfolded at a time, and the
/// headers below it make room.
class MapLists {
  public:
    enum List { kDungeons, kMonsters, kExits, kListCount };
    using OnChosen = std::function<void(const MapinfoElement&)>;

    MapLists(Widget layout, OnChosen onChosen);

    /// All three anew. The dungeons are unfolded, or without any the exits.
    void ShowTable(const std::vector<MapinfoElement>& elements);
    /// The first one alone; what is unfolded and chosen stays so.
    void updateDungeons(const std::vector<MapinfoElement>& dungeons);
    /// For a tap on its header. An empty list stays folded.
    void toggle(List list);

    // Of an element's row.
    [[nodiscard]] static std::string captionOf(const MapinfoElement& element);
    [[nodiscard]] static int colourOf(const MapinfoElement& element);

  private:
    [[nodiscard]] Widget part(const char* name, int list) const { return layout_.at(name, list + 1); }
    std::vector<Widget> fill(List list, const std::vector<MapinfoElement>& elements);
    Widget CreateLegionItem(List list, const MapinfoElement& element, int index);  // a row
    void recommend(const std::vector<Widget>& rows, const std::vector<MapinfoElement>& dungeons, bool countGuide);
    void choose(List list, Widget row);
    void unfold(int list, bool slide);

    Widget layout_;
    OnChosen onChosen_;
    std::vector<MapinfoElement> dungeons_;                                  // in the first list
    std::array<std::vector<engine::Ref<engine::Node>>, kListCount> added_;  // rows and separators
    engine::Ref<engine::Node> chosen_;                                      // a row's button
    engine::Ref<engine::Node> guided_;                                      // the row under the guide's finger
    bool guideShown_ = false;
    int unfolded_ = kListCount;  // none
};
