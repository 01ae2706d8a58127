#pragma once

#include <string>

#include "engine/base/geometry.h"

namespace engine {
class DigitLabel;
class Node;
class Sprite;
}  // namespace engine
class ItemShow;
class KXUIEComponent;
class SimpleAnimat;
class TopUIEditNode;
struct Color;

// Where a node or a widget is missing, nothing happens and the answer is null.

void uiSpecialBtn(TopUIEditNode* surface, const std::string& name);  // once checked, a toggle stays so
[[nodiscard]] int getQualityColor(int quality);                      // 0xRRGGBB

/// In the node's own space.
[[nodiscard]] engine::Point middleOf(const engine::Node* node);

// What these show is a child of the node with the tag, or is made as one.
void updateProgress(int current, int maximum, engine::Node* node, const std::string& imagePath, int tag);
/// A picture over the middle of the node, in its own size or stretched to the node's (`fit`): in the node, or beside it
/// in its parent. Null when there is no such picture.
engine::Sprite* updateIcon(engine::Node* node, const std::string& imagePath, int tag, bool fit, bool inside);
/// A number in picture digits; the file has "0" to "9" side by side.
engine::DigitLabel* updateLabelNum(engine::Node* node, const std::string& imagePath, int tag, int number);
/// The file of an effect in a folder of its own name: "uieffect/NAME/output/NAME.xml".
[[nodiscard]] std::string uiEffectFile(const std::string& name);
/// An effect in the middle of the node; it may leave when it has been played.
SimpleAnimat* addSimpleAnimat(engine::Node* node, const std::string& path, const std::string& sprite, bool loop,
                              bool autoRemove = false);

// Durations: "01:02:05", and with the words of text table 1. What lies above the greatest unit is left out.
[[nodiscard]] std::string numTimeToString(int seconds, bool withHours);
[[nodiscard]] std::string numTimeToString2(int seconds, bool withHours);
/// The same words for any time: "6min 40s", "30h01min 40s".
[[nodiscard]] std::string wholeTimeText(int seconds);

/// The number behind the key that the text begins with: 12 for "btn12" and "btn". -1 when there is none.
[[nodiscard]] int getSubNumber(const std::string& text, const std::string& key);
[[nodiscard]] constexpr bool checkRangeV(int value, int limit) { return value >= 0 && value < limit; }

// Only kept: the game uses Widget in place of these.
void uiShowNode(TopUIEditNode* surface, const std::string& name, bool visible);
void uiSetText(TopUIEditNode* surface, const std::string& name, const std::string& text);  // labels and buttons
void uiEnableBtn(TopUIEditNode* surface, const std::string& name, bool enable);            // any widget
void uiSelectBtn(TopUIEditNode* surface, const std::string& name, bool checked);
void uiShowNode2(KXUIEComponent* component, const std::string& name, bool visible);
void uiSetText2(KXUIEComponent* component, const std::string& name, const std::string& text);  // labels alone
void uiSetColor(TopUIEditNode* surface, const std::string& name, const Color& color);
/// The colour of an item's name. Other qualities than 0 to 5 count as 0.
void uiSetQualityColor(TopUIEditNode* surface, const std::string& name, int quality);
/// The widget's item slot, which is made when it is first needed. The second form leaves it empty.
ItemShow* uiAddItemShow(TopUIEditNode* surface, const std::string& name, int unitId, int iconId, int count, int quality,
                        int refineLevel);
ItemShow* uiAddItemShow2(KXUIEComponent* component, const std::string& name);
/// A point of the 960 x 640 design, from the top left, in the window's units from the lower left.
[[nodiscard]] engine::Point convertPoint(float x, float y);
