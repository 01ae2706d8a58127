#pragma once

#include <string>

#include "engine/base/geometry.h"
#include "kxtek/base/int_types.h"

namespace engine {
class Node;
}

/// What guides ask before each step. All answer false, null, zero or an empty text for what isn't there.
namespace guideQueries {

// ---- Surfaces go by the file of their layout, the oldest of two; components by their name in it. ----

[[nodiscard]] bool hasSurface(const std::string& surface);
[[nodiscard]] bool isSurfaceVisible(const std::string& surface);
[[nodiscard]] std::string getCurrentSurface();
[[nodiscard]] engine::Node* getComp(const std::string& surface, const std::string& comp);
[[nodiscard]] engine::Node* findChildComp(const std::string& surface, const std::string& comp,
                                          const std::string& child);
[[nodiscard]] bool isCompVisible(const std::string& surface, const std::string& comp);  // whatever its parents are
[[nodiscard]] bool isCompEnable(const std::string& surface, const std::string& comp);
[[nodiscard]] bool isCompSelected(const std::string& surface, const std::string& comp);
[[nodiscard]] engine::Size getCompSize(const std::string& surface, const std::string& comp);
// Where the origin of its parent lies in the UI layer, and so in the plot layers: its own position isn't added.
[[nodiscard]] engine::Point getCompPosition(const std::string& surface, const std::string& comp);
[[nodiscard]] engine::Point getCompPosition2(engine::Node* node);
/// The world point of a button of the function panel.
[[nodiscard]] engine::Point getCompPosition3(engine::Node* node);
/// The cell of such an item in the open bag, which turns to its page.
[[nodiscard]] engine::Node* getBagItemComp(int templateId);
/// Closes the offer of a better piece of equipment, and nothing else.
void closeCurrentSurface();

// ---- The HUD ----

[[nodiscard]] bool isShowFunc();                // no panel is in front
[[nodiscard]] bool checkFuncIsPlayFlyAction();  // true when no icon flies
void lookAtTask(int taskId);

// ---- The player ----

[[nodiscard]] bool hasItem(int templateId);
// In the bag, or else in the fashion bag.
[[nodiscard]] bool hasItemNum(int templateId, int count);   // so many in one stack
[[nodiscard]] bool hasItemNum2(int templateId, int count);  // so many stacks
/// Whether he wears such a piece; with the template -1, anything in this slot.
[[nodiscard]] bool hasEquip(int templateId, int slot);
[[nodiscard]] bool hasTask(int taskId);
[[nodiscard]] bool isOpenWeapon();
void notifyGuideFinish(u32 guideId);

}  // namespace guideQueries
