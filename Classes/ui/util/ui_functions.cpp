/*
 * Helpers for panels: they change widgets found by name, hang pictures, digits, effects and item
 * slots on nodes, and turn numbers into texts, colours or points. They keep no state of their own
 * between calls. What must be found again is stored as a child of the node under a tag, and the
 * next call looks that tag up. Progress bars, digit labels and item slots are reused in this way,
 * while updateIcon swaps its picture for a new one and addSimpleAnimat adds a further child per
 * call.
 */
#include "Classes/ui/util/ui_functions.h"

#include <iterator>
#include <utility>

#include "Classes/items/item_show.h"
#include "Classes/settings/colours.h"
#include "Classes/settings/text_parse.h"
#include "Classes/ui/kit/common_texts.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "VarskMobileCom/Ui/ui_edit/button.h"
#include "VarskMobileCom/Ui/ui_edit/label.h"
#include "VarskMobileCom/Ui/ui_edit/simple_animat.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "VarskMobileCom/Ui/ui_edit/switch_button.h"
#include "engine/nodes/digit_label.h"
#include "engine/nodes/progress_timer.h"
#include "engine/run/director.h"
#include "kxtek/base/string_format.h"
#include "kxtek/base/strings.h"
#include "kxtek/resource/resource_manager.h"

// ---- Widgets by name ----

void uiShowNode(TopUIEditNode* surface, const std::string& name, bool visible) {
    if (KXUIEComponent* const widget = surface ? surface->getUINode(name) : nullptr) widget->setVisible(visible);
}

void uiShowNode2(KXUIEComponent* component, const std::string& name, bool visible) {
    if (KXUIEComponent* const widget = component ? component->findChild(name, /*recursive=*/true) : nullptr)
        widget->setVisible(visible);
}

void uiSetText(TopUIEditNode* surface, const std::string& name, const std::string& text) {
    if (!surface) return;
    // A label ends the search here. The two button lookups below don't exclude each other; a
    // widget that both of them find gets the same text twice, which changes nothing.
    if (KXUIPLabelExt* const label = surface->getUILabel(name)) return label->setText(text);
    if (KXUIButtonExt* const button = surface->getUIButton(name)) button->setText(text);
    if (KXUISwitchButtonExt* const toggle = surface->getSwichButton(name)) toggle->setText(text);
}

void uiSetText2(KXUIEComponent* component, const std::string& name, const std::string& text) {
    KXUIEComponent* const widget = component ? component->findChild(name, /*recursive=*/true) : nullptr;
    // The cast gives null for a null widget as well, so this one test covers a missing component,
    // a missing widget and a widget that isn't a label.
    if (auto* const label = dynamic_cast<KXUIPLabelExt*>(widget)) label->setText(text);
}

void uiEnableBtn(TopUIEditNode* surface, const std::string& name, bool enable) {
    if (KXUIEComponent* const widget = surface ? surface->getUINode(name) : nullptr) widget->setEnable(enable);
}

void uiSelectBtn(TopUIEditNode* surface, const std::string& name, bool checked) {
    if (KXUISwitchButtonExt* const toggle = surface ? surface->getSwichButton(name) : nullptr)
        toggle->setChecked(checked);
}

void uiSpecialBtn(TopUIEditNode* surface, const std::string& name) {
    if (KXUISwitchButtonExt* const toggle = surface ? surface->getSwichButton(name) : nullptr)
        toggle->setKeepChecked(true);
}

void uiSetColor(TopUIEditNode* surface, const std::string& name, const Color& color) {
    if (KXUIPLabelExt* const label = surface ? surface->getUILabel(name) : nullptr) label->setTextColor(color);
}

int getQualityColor(int quality) {
    constexpr int kColors[] = {kParchment, kParchment, kLeafGreen, kSkyBlue, 0xAB74D2, 0xF2973F};
    // Quality is the index: 5 gives 0xF2973F, while -1 and 6 are out of range and fall back to
    // entry 0. A new quality needs just a new entry, as the limit comes from the table's size.
    return kColors[checkRangeV(quality, std::size(kColors)) ? quality : 0];
}

void uiSetQualityColor(TopUIEditNode* surface, const std::string& name, int quality) {
    uiSetColor(surface, name, KXUtilExt::getInstance()->getColor(getQualityColor(quality), 255));
}

// ---- Item slots ----

engine::Point middleOf(const engine::Node* node) {
    // The node is read at once, so callers check for null first. A node of 60 x 40 gives (30, 20).
    const engine::Size& size = node->getContentSize();
    return {size.width / 2, size.height / 2};
}

namespace {

/// The slot in the middle of the widget, and whether it is new.
std::pair<ItemShow*, bool> itemSlotOf(KXUIEComponent* widget) {
    constexpr int kSlotTag = 1234;
    if (!widget) return {};
    // If the child under this tag is of another class, the cast gives null and a slot is made
    // beside it.
    if (auto* const slot = dynamic_cast<ItemShow*>(widget->getChildByTag(kSlotTag))) return {slot, false};
    ItemShow* const slot = ItemShow::node(-1, /*atlasFrame=*/false, widget->getContentSize(), /*fileIcons=*/true, {},
                                          "", -1, /*frameStyle=*/true);
    if (!slot) return {};
    slot->setPosition(middleOf(widget));
    slot->setAnchorPoint({0.5f, 0.5f});
    widget->addChild(slot, 0, kSlotTag);
    // The flag lets uiAddItemShow do its one-time setup on a new slot and skip it on one that was
    // found.
    return {slot, true};
}

}  // namespace

ItemShow* uiAddItemShow(TopUIEditNode* surface, const std::string& name, int unitId, int iconId, int count, int quality,
                        int refineLevel) {
    // A missing surface or widget comes back as a null slot, so one check below covers both, as
    // well as a slot that couldn't be made.
    const auto [slot, isNew] = itemSlotOf(surface ? surface->getUINode(name) : nullptr);
    if (!slot) return nullptr;
    if (isNew) slot->setEnableTouchEffect(true);
    // The contents are written on each call, for old and new slots alike. The icon id and the
    // refine level must fit into 16 signed bits and the quality into 8, or the casts change them.
    slot->updateItem(static_cast<s16>(iconId), count, static_cast<s8>(quality), static_cast<s16>(refineLevel), 0);
    // Widening with the sign turns a unit id of -1 into a u64 with all bits set.
    slot->setUnitId(static_cast<u64>(s64{unitId}));
    return slot;
}

ItemShow* uiAddItemShow2(KXUIEComponent* component, const std::string& name) {
    return itemSlotOf(component ? component->findChild(name, /*recursive=*/true) : nullptr).first;
}

// ---- Pictures on nodes. The UI's y points down, so whatever the engine draws is turned over. ----

void updateProgress(int current, int maximum, engine::Node* node, const std::string& imagePath, int tag) {
    if (!node) return;
    // The picture path counts only when the bar is made. A later call with the same tag and
    // another path keeps the first picture.
    auto* bar = dynamic_cast<engine::ProgressTimer*>(node->getChildByTag(tag));
    if (!bar) {
        bar = engine::ProgressTimer::create(UIResourcesManage::spriteWithFile(imagePath));
        if (!bar) return;
        bar->setType(engine::ProgressType::FromLeft);
        bar->setScaleY(-1);
        bar->setContentSize(node->getContentSize());
        bar->setPosition(middleOf(node));
        node->addChild(bar, 1, tag);
    }
    bar->setVisible(true);
    // A maximum of 0 shows an empty bar instead of dividing by zero. The casts keep the fraction:
    // 30 of 120 gives 25, where whole numbers would give 0.
    bar->setPercentage(maximum == 0 ? 0 : static_cast<float>(current) / static_cast<float>(maximum) * 100);
}

engine::Sprite* updateIcon(engine::Node* node, const std::string& imagePath, int tag, bool fit, bool inside) {
    // For a picture beside the node the holder is its parent, so a node that has none yet gets no
    // picture and the answer is null.
    engine::Node* const holder = node && !inside ? node->getParent() : node;
    engine::Sprite* const icon = holder ? UIResourcesManage::spriteWithFile(imagePath) : nullptr;
    if (!icon) return nullptr;
    const engine::Size& room = node->getContentSize();
    const engine::Size& size = icon->getContentSize();
    // A 40 wide picture on an 80 wide node gets a scale of 2. The size check avoids dividing by
    // zero for an empty picture, and the minus sign of the height does the turning over.
    icon->setScaleX(fit && size.width != 0 ? room.width / size.width : 1);
    icon->setScaleY(fit && size.height != 0 ? -room.height / size.height : -1);
    // In the parent's space the node's position is added to its middle. That takes the position
    // for the corner from which the node's size extends.
    icon->setPosition(inside ? middleOf(node) : node->getPosition() + middleOf(node));
    // The old picture goes after the new one has loaded, so a failed load leaves it in place. With
    // `inside` false the tag belongs to the parent: siblings that show icons this way need
    // different tags, or one removes the other's.
    holder->removeChildByTag(tag);
    holder->addChild(icon, 0, tag);
    return icon;
}

engine::DigitLabel* updateLabelNum(engine::Node* node, const std::string& imagePath, int tag, int number) {
    if (!node) return nullptr;
    auto* label = dynamic_cast<engine::DigitLabel*>(node->getChildByTag(tag));
    if (!label) {
        // The sprite is loaded just to measure the file. Ten digits share its width, so a picture
        // of 200 x 30 gives cells of 20 x 30, beginning with '0'.
        const engine::Sprite* const digits = UIResourcesManage::spriteWithFile(imagePath);
        if (!digits) return nullptr;
        const engine::Size& size = digits->getContentSize();
        label = engine::DigitLabel::create("0", imagePath, static_cast<int>(size.width / 10),
                                           static_cast<int>(size.height), '0');
        label->setAnchorPoint({0.5f, 0.5f});
        label->setScaleY(-1);
        node->addChild(label, 1, tag);
    }
    label->setString(intToString(number));
    return label;
}

std::string uiEffectFile(const std::string& name) { return "uieffect/" + name + "/output/" + name + ".xml"; }

SimpleAnimat* addSimpleAnimat(engine::Node* node, const std::string& path, const std::string& sprite, bool loop,
                              bool autoRemove) {
    constexpr int kEffectTag = 123;
    SimpleAnimat* const effect = SimpleAnimat::createFromPathAndSrcId(YQResourceManager::getInstance(), path, sprite);
    // Without a node the effect is handed back as it was created: not attached, not playing and
    // without the loop and removal settings.
    if (!node || !effect) return effect;
    effect->setAnimateWithIndex(0);
    node->addChild(effect, 1, kEffectTag);
    effect->play(/*restart=*/false);
    effect->setEnableCyc(loop);
    effect->setAnchorPoint({0, 0});
    effect->setPosition(middleOf(node));
    effect->setAutoRemove(autoRemove);
    return effect;
}

// ---- Values ----

namespace {

// Splits a time into clock parts, each without the greater units. 90061 seconds are 25 hours, 1
// minute and 1 second, and give 1, 1 and 1 because the hours wrap at 24.
struct Clock {
    explicit Clock(int time) : hours(time / 3600 % 24), minutes(time / 60 % 60), seconds(time % 60) {}
    int hours;
    int minutes;
    int seconds;
};

constexpr TextId kMinutesWord{1, 112};

// The hours come separately because callers differ: numTimeToString2 passes the wrapped ones,
// wholeTimeText the full count.
std::string inWords(int hours, const Clock& time) {
    return kxStringFormat("{0%d}{1%s}{2%02d}{3%s}{4%02d}{5%s}", hours, kHoursWord.str(), time.minutes,
                          kMinutesWord.str(), time.seconds, kSecondsWord.str());
}

}  // namespace

std::string numTimeToString(int seconds, bool withHours) {
    const Clock time(seconds);
    // 3725 seconds give "02:05" here and "01:02:05" with hours.
    if (!withHours) return kxStringFormat("{0%02d}:{1%02d}", time.minutes, time.seconds);
    return kxStringFormat("{0%02d}:{1%02d}:{2%02d}", time.hours, time.minutes, time.seconds);
}

std::string numTimeToString2(int seconds, bool withHours) {
    const Clock time(seconds);
    if (withHours) return inWords(time.hours, time);
    // Without hours the minutes lead the text, so neither number is padded: 65 seconds give 1 and
    // 5, not 01 and 05.
    return kxStringFormat("{0%d}{1%s}{2%d}{3%s}", time.minutes, kMinutesWord.str(), time.seconds, kSecondsWord.str());
}

std::string wholeTimeText(int seconds) {
    // 108100 seconds keep their 30 hours, followed by 01 and 40, where the clock's own hours would
    // say 6. Below an hour the hour part is dropped.
    return seconds < 3600 ? numTimeToString2(seconds, /*withHours=*/false) : inWords(seconds / 3600, Clock(seconds));
}

engine::Point convertPoint(float x, float y) {
    const engine::Size& window = engine::Director::get().getWinSizeInPixels();
    // Both coordinates become fractions of the design size, and y is turned over. In a window of
    // 1920 x 1280 the point (480, 160) becomes (960, 960).
    return {static_cast<float>(x / 960.0 * window.width), static_cast<float>((1 - y / 640.0) * window.height)};
}

int getSubNumber(const std::string& text, const std::string& key) {
    // A text that contains the key is at least as long as the key, so substr stays in range. For
    // "btn12" and "btn" it leaves "12".
    return text.find(key) == std::string::npos ? -1 : stringToInt2(std::string_view(text).substr(key.size()));
}
