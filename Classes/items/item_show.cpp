/*
 * Draws an item slot as a set of tagged children, one for each layer, and answers touches on it.
 * updateItem and setEmpty drive the contents: showItem compares the new item with the kept one and
 * rebuilds the icon, count, quality and refine level only where they differ. Apart from the item,
 * a cell state runs the lock, the unlock clock and the openable mark; the lock's picture shares
 * the icon's layer. Touches shrink the slot or light a highlight in its grandparent until the
 * finger leaves or lifts, and a drag draws the contents enlarged.
 */
#include "Classes/items/item_show.h"

#include <algorithm>

#include "Classes/app/main_controller.h"
#include "Classes/items/item_kinds.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/items/prop_item_display.h"
#include "Classes/store/pack.h"
#include "Classes/store/running.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/widget.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/units/figures/frame_effect_node.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/nodes/digit_label.h"
#include "engine/nodes/label.h"
#include "engine/run/action.h"
#include "engine/run/director.h"
#include "engine/run/touch_dispatcher.h"
#include "kxtek/base/string_format.h"
#include "kxtek/graphics/graphics.h"
#include "kxtek/ui/base_rect.h"

/// A picture that is there or not. It stands in a corner or in the middle, as fractions of the slot from its upper
/// left.
struct ItemShow::Mark {
    int tag;
    std::string file;
    engine::Point place;
};

namespace {

/// The tags of the layers, which are their order too.
enum SlotLayer {
    kBackgroundLayer = 1,
    kIconLayer = 2,
    kFrameLayer = 3,
    kRepairLayer = 4,
    kCountLayer = 5,
    kRefineLayer = 6,
    kUnusableLayer = 7,
    kTextLayer = 8,
    kNewLayer = 9,
    kBadgeLayer = 12,
    kSaleLayer = 13,
    kEquipLockLayer = 14,
    kLackLayer = 15,
    kUnlockTimeLayer = 101,
    kReadyLayer = 1001,
    kAdvanceLayer = 10000,
    kMaskLayer = 10001,
};
// The same number as kMaskLayer, without a clash, because the two are looked up in different
// nodes.
constexpr int kHighlightTag = 10001;  // in the slot's grandparent
constexpr int kMarketMarkTag = 3;     // in the icon
constexpr int kPressActionTag = 1;
constexpr float kPressSeconds = 0.05f;
constexpr float kDigitMargin = 3;
constexpr engine::Point kUpperLeft{0, 0}, kUpperRight{1, 0}, kLowerRight{1, 1}, kSlotMiddle{0.5f, 0.5f};
constexpr const char* kSlotFont = "Helvetica-Bold";
constexpr const char* kUnknownIcon = "item/un.png";

engine::Sprite* slotPicture(const std::string& file) { return UIResourcesManage::spriteWithFile(file); }

// Push and pop keep the shift and the scale away from whatever is drawn next. For a slot of 80 by
// 80 at scale 2.5 the shift is (-80, -200).
void drawDragged(KXGraphics* graphics, engine::Node* picture, const engine::Size& slot, float scale) {
    graphics->pushTransform();
    graphics->translate(-slot.width, -scale * slot.height);
    graphics->setScale(scale, scale);
    picture->visit();
    graphics->popTransform();
}

}  // namespace

ItemShow* ItemShow::node(int yDir, bool atlasFrame, const engine::Size& size, bool fileIcons,
                         const engine::Point& slotPosition, const std::string& backgroundName, int equipPartIndex,
                         bool frameStyle) {
    ItemShow* const slot = engine::autoreleased(new ItemShow);
    // Only the sign counts: 0 and above give 1, anything below gives -1. Pictures and labels
    // multiply or set their vertical scale by it, so that they stand upright in a flipped slot.
    slot->yDir_ = yDir < 0 ? -1 : 1;
    slot->atlasFrame_ = atlasFrame;
    slot->fileIcons_ = fileIcons;
    slot->slotPosition_ = slotPosition;
    slot->backgroundName_ = backgroundName;
    slot->equipPartIndex_ = equipPartIndex;
    slot->frameStyle_ = frameStyle;
    engine::Size box = size;
    // The box goes in by pointer, so the content size is set after this call, from what the box
    // holds by then.
    if (atlasFrame)
        slot->setBaseRect(KXUIEditDecode::getInstance()->createUIBaseRectFromAtlas(
            "atlas_game/output/game1.xml", "game_1", 49, static_cast<UIBaseStyle>(10), 8, &box));
    slot->setContentSize(box);
    slot->setIsScissor(false);
    return slot;
}

// ---- Layers ----

engine::Point ItemShow::middle() const { return {getContentSize().width / 2, getContentSize().height / 2}; }

/// Stretched over the whole slot.
engine::Sprite* ItemShow::fitted(engine::Sprite* picture) const {
    // Null passes through, so a picture that failed to load can be handed straight to setLayer,
    // which then only clears the layer.
    if (!picture) return nullptr;
    picture->setPosition(middle());
    // A picture 64 wide in a slot of 80 is scaled by 1.25. The least size of 1 avoids a division
    // by zero.
    picture->setScaleX(getContentSize().width / std::max(picture->getContentSize().width, 1.0f));
    picture->setScaleY(getContentSize().height / std::max(picture->getContentSize().height, 1.0f) * yDir_);
    return picture;
}

void ItemShow::setLayer(int tag, engine::Node* layer) {
    // The old layer goes first, so a tag has one child at most. The tag is given twice below: as
    // the drawing order and as the name to find the child by.
    removeChildByTag(tag);
    if (layer) addChild(layer, tag, tag);
}

void ItemShow::setMark(const Mark& mark, bool on) {
    if (!on) return removeChildByTag(mark.tag);
    // A mark that is already up stays as it is and its file isn't loaded again. To show another
    // picture under the same tag, remove the mark first, as setLock does.
    engine::Sprite* const picture = getChildByTag(mark.tag) ? nullptr : slotPicture(mark.file);
    if (!picture) return;
    // `place` counts from the top, the anchor from the bottom. For the upper right {1, 0} in a
    // slot of 80 by 80 the anchor is {1, 1}; the position is (80, 80) in an upright slot and (80,
    // 0) in a flipped one, where y grows downwards.
    const float fromBottom = 1 - mark.place.y;
    picture->setScaleY(yDir_);
    picture->setAnchorPoint({mark.place.x, fromBottom});
    picture->setPosition(
        {getContentSize().width * mark.place.x, getContentSize().height * (yDir_ < 0 ? mark.place.y : fromBottom)});
    addChild(picture, mark.tag, mark.tag);
}

engine::Node* ItemShow::getSprite() const { return getChildByTag(kIconLayer); }

engine::Node* ItemShow::getNumLabel() const { return getChildByTag(kCountLayer); }

// ---- The item ----

void ItemShow::updateItem(const PropItemDisplay* item) {
    if (!item) return setEmpty();
    showItem({item->iconId, item->count, item->quality, item->refineLevel}, item->advanceTag, item->marketMark == 1);
    const u32 flags = item->operationFlags;
    // Comes after showItem, which leaves the repair layer alone. For anything but equipment the
    // mark is taken off.
    setRepair(item->itemType == kEquipmentItem && (KXUtilExt::canRepair(flags) || KXUtilExt::canFashionRenew(flags)));
}

void ItemShow::updateItem(s16 iconId, int count, s8 quality, s16 refineLevel, u8 advanceTag) {
    // These plain values carry no operation flags, so the repair mark stays as it was.
    showItem({iconId, count, quality, refineLevel}, advanceTag, /*marketMark=*/false);
}

void ItemShow::showItem(const Data& item, u8 advanceTag, bool marketMark) {
    // `data_` takes the new item before the layers are rebuilt, because changeImage, changeNum and
    // changeQuality read it from there. After setEmpty there is no former item, so all four are
    // drawn. If only the count goes from 5 to 6, changeNum alone runs of the four.
    const std::optional<Data> former = std::exchange(data_, item);
    // The market mark is a child of the icon, so a change of it rebuilds the icon too.
    const bool markChanged = std::exchange(showMarketMark_, marketMark) != marketMark;
    if (!former || former->iconId != item.iconId || markChanged) changeImage();
    if (!former || former->count != item.count) changeNum();
    if (!former || former->quality != item.quality) changeQuality();
    if (!former || former->refineLevel != item.refineLevel) setRefineLv(item.refineLevel);
    changeAdvanceTag(advanceTag);
    setTextShow(false);
}

void ItemShow::updateItemNum(int count) {
    // An empty slot ignores the count; it doesn't become filled by it.
    if (!data_ || data_->count == count) return;
    data_->count = count;
    changeNum();
}

void ItemShow::setEmpty() {
    // Must come before the reset. The layer is cleared only if an item's icon can be in it: in a
    // slot without an item it may hold the lock's picture, which has to stay.
    if (data_ && data_->iconId != 0) removeChildByTag(kIconLayer);
    data_.reset();
    showMarketMark_ = batchSaleState_ = equipLockState_ = false;
    // The badge, the lack mark, the unlock clock and the openable mark aren't in this list and
    // outlast the item.
    for (const int layer : {kBackgroundLayer, kFrameLayer, kRepairLayer, kCountLayer, kRefineLayer, kUnusableLayer,
                            kNewLayer, kSaleLayer, kEquipLockLayer, kAdvanceLayer, kMaskLayer})
        removeChildByTag(layer);
    setTextShow(true);
}

engine::Sprite* ItemShow::loadIcon() const {
    // An id of 0 means no icon. 12 loads "12.png" under iconPath_, from a file or a sheet; a
    // negative id, or a picture that isn't found, falls back to the unknown icon.
    if (!data_ || data_->iconId == 0) return nullptr;
    engine::Sprite* icon = nullptr;
    if (data_->iconId > 0) {
        const std::string name = iconPath_ + "/" + std::to_string(data_->iconId) + ".png";
        icon = fileIcons_ ? slotPicture(name) : UIResourcesManage::spriteWithFrameName(name);
    }
    return icon ? icon : slotPicture(kUnknownIcon);
}

engine::Sprite* ItemShow::copySprite() const { return fitted(loadIcon()); }

void ItemShow::changeImage() {
    // Set before copySprite, since loadIcon builds the file's name from it.
    iconPath_ = "icons";
    engine::Sprite* const icon = copySprite();
    setLayer(kIconLayer, icon);
    engine::Sprite* const mark = icon && showMarketMark_ ? slotPicture("pelkui/res/picture/shanghang1/4.png") : nullptr;
    if (!mark) return;
    mark->setAnchorPoint({0, 1});
    // In the icon's own unscaled coordinates: the mark is its child, so it is stretched and
    // removed along with it.
    mark->setPosition({0, icon->getContentSize().height});
    icon->addChild(mark, 2, kMarketMarkTag);
}

void ItemShow::changeQuality() {
    // Needs an item in `data_`; showItem sets it first. A grade outside 1 to 6 gives null for both
    // layers, which clears those of the former item.
    const int grade = data_->quality;
    const auto picture = [&](const char* name) {
        const bool known = grade >= 1 && grade <= 6;
        return known ? fitted(slotPicture(kxStringFormat(name, grade))) : nullptr;
    };
    setLayer(kBackgroundLayer, picture(frameStyle_ ? "pelkui/res/picture/beibao1/beibao_dikuang{0%d}.png"
                                                   : "pelkui/res/picture/beibao/beibao_dikuangII{0%d}.png"));
    setLayer(kFrameLayer, picture(frameStyle_ ? "pelkui/res/picture/beibao/dikuang{0%d}.png"
                                              : "pelkui/res/picture/beibao/dikuangII{0%d}.png"));
}

/// At the right edge, above or below; smaller where the slot is too narrow for them.
void ItemShow::setDigits(int tag, engine::Node* digits, bool atTop) {
    const engine::Size& size = getContentSize();
    const engine::Size& full = digits->getContentSize();
    // In a slot of 60 by 60, digits of 72 by 20 are scaled by (60 - 6) / 72 = 0.75, and `far` is
    // 60 - 15 - 3 = 42. Digits that fit keep their size.
    const float scale = std::min((size.width - 2 * kDigitMargin) / full.width, 1.0f);
    const float far = size.height - scale * full.height - kDigitMargin;
    digits->setScaleX(scale);
    digits->setScaleY(scale * yDir_);
    digits->setAnchorPoint({1, yDir_ < 0 ? 1.0f : 0.0f});
    // In an upright slot y grows upwards, so the top is `far` and the bottom the margin; in a
    // flipped slot it is the other way round. The anchor above changes with it, so the digits stay
    // inside the edge in both.
    digits->setPosition({size.width - kDigitMargin, atTop == (yDir_ < 0) ? kDigitMargin : far});
    setLayer(tag, digits);
}

void ItemShow::changeNum() {
    // A single item shows no number unless showNumPic_ is set; then a negative count is written as
    // 0.
    if (!data_ || !(showNumPic_ || data_->count > 1)) return removeChildByTag(kCountLayer);
    const std::string count = std::to_string(std::max(data_->count, 0));
    setDigits(kCountLayer, engine::DigitLabel::create(count, "res://fonts/itemnum.png", 14, 19, '0'), /*atTop=*/false);
}

void ItemShow::setRefineLv(s16 level) {
    if (level < 1) return removeChildByTag(kRefineLayer);
    // '/' stands right before '0' in ASCII, so a strip of digits that begins with it has room for
    // a sign in front of the level.
    const std::string text = "/" + std::to_string(level);
    setDigits(kRefineLayer, engine::DigitLabel::create(text, "fonts/refinelv.png", 9, 12, '/'), /*atTop=*/true);
}

void ItemShow::setText(const std::string& text, int colour) {
    text_ = text;
    textColour_ = colour;
    // setTextShow keeps a label that is already there, so the old one must go for a new text or
    // colour to appear. The text then shows only if the slot has no item.
    removeChildByTag(kTextLayer);
    setTextShow(itemEmpty());
}

void ItemShow::setTextShow(bool shown) {
    if (!shown) return removeChildByTag(kTextLayer);
    if (text_.empty() || getChildByTag(kTextLayer)) return;
    engine::Label* const label =
        engine::Label::create(text_, {getContentSize().width, 0}, engine::HAlign::Center, kSlotFont, 22);
    label->setColor(KXUtilExt::getInstance()->getColor3B(textColour_));
    label->setPosition(middle());
    label->setScaleY(yDir_);
    setLayer(kTextLayer, label);
}

// ---- Marks ----

void ItemShow::setRepair(bool on) {
    setMark({kRepairLayer, "pelkui/res/big_picture/bui/pz5.png", kSlotMiddle}, on);
    // Undoes the flip that setMark gives: this mark has a vertical scale of 1 whatever yDir_ is.
    if (engine::Node* const mark = getChildByTag(kRepairLayer)) mark->setScaleY(1);
}

void ItemShow::setUse(bool usable) {
    if (usable) return removeChildByTag(kUnusableLayer);
    if (getChildByTag(kUnusableLayer)) return;
    engine::Sprite* const ofSheet = UIResourcesManage::spriteWithFrameName("unuse.png");
    engine::Sprite* const frame = fitted(ofSheet ? ofSheet : slotPicture("unuse.png"));
    // With an atlas frame the picture keeps its own size in the middle instead of being stretched
    // over the slot.
    if (frame && atlasFrame_) {
        frame->setScaleX(1);
        frame->setScaleY(yDir_);
    }
    setLayer(kUnusableLayer, frame);
}

void ItemShow::setNewIcon(bool on) { setMark({kNewLayer, "pelkui/res/picture/chongzhi/new.png", kUpperLeft}, on); }

void ItemShow::setLeftBadgeIconWithId(int id) {
    setMark({kBadgeLayer, kxStringFormat("pelkui/res/big_picture/icon/icon{0%d}.png", id), kUpperLeft}, id > 0);
}

void ItemShow::setBatchSaleState(bool picked) {
    batchSaleState_ = picked;
    setMark({kSaleLayer, "pelkui/res/picture/beibao/duihao_wupin.png", kUpperRight}, picked);
}

void ItemShow::setEquipLockState(bool locked) {
    equipLockState_ = locked;
    setMark({kEquipLockLayer, "pelkui/res/picture/beibao/suoding.png", kUpperLeft}, locked);
}

void ItemShow::setItemLackState(bool lacking) {
    setMark({kLackLayer, "pelkui/res/picture/hecheng1/que.png", kUpperLeft}, lacking);
}

void ItemShow::changeAdvanceTag(u8 tag) {
    setMark({kAdvanceLayer, "pelkui/res/picture/zhuangbei1/JIANT2.png", kLowerRight}, tag != 0);
}

void ItemShow::setMaskLayer(bool dark) {
    if (!dark) return removeChildByTag(kMaskLayer);
    if (getChildByTag(kMaskLayer)) return;
    KXUIContainer* const mask = KXUIContainer::containerWithSize(getContentSize().width, getContentSize().height);
    mask->setColor({0, 0, 0});
    mask->setOpacity(200);
    mask->setEnable(false);
    setLayer(kMaskLayer, mask);
}

// ---- A cell of the bag ----

void ItemShow::setLock(bool lock, bool defaultImage, const std::string& image) {
    isLock_ = lock;
    // The lock's picture and the item's icon share a layer, so unlocking a filled slot draws the
    // icon again. In the other cases the layer is emptied first, because setMark wouldn't replace
    // what stands there.
    if (!lock && data_) return changeImage();
    removeChildByTag(kIconLayer);
    // While the unlock clock runs the lock isn't drawn, but isLock_ still remembers it for
    // tickUnlock.
    setMark({kIconLayer, defaultImage ? "pelkui/res/picture/beibao1/SUO.png" : image, kSlotMiddle},
            lock && cellState_ != CELL_TIMING);
}

void ItemShow::setCellState(eCellState state) {
    cellState_ = state;
    // This state is only noted here; updateUnLockTime starts the clock. Any other state stops it
    // and removes its label.
    if (state == CELL_TIMING) return;
    unschedule(&ItemShow::tickUnlock);
    removeChildByTag(kUnlockTimeLayer);
    setMark({kReadyLayer, "pelkui/res/picture/beibao/kekaiqi.png", kSlotMiddle}, state == CELL_OPENABLE);
    if (state == CELL_OPENABLE)
        removeChildByTag(kIconLayer);
    else if (state == CELL_OPEN && isLock_)
        setLock(false);
}

void ItemShow::updateUnLockTime(int totalSeconds, int secondsLeft) {
    cellState_ = CELL_TIMING;
    if (isLock_) removeChildByTag(kIconLayer);
    removeChildByTag(kReadyLayer);
    // Without a total there is nothing to count down, and the next tick ends the timing.
    unlock_ = totalSeconds > 0 ? std::optional(CoolDown::told(secondsLeft)) : std::nullopt;
    // The first tick comes a second later, so the time is shown at once.
    if (unlock_) showUnlockTime(unlock_->wholeSeconds());
    schedule(&ItemShow::tickUnlock, 1);
}

void ItemShow::tickUnlock(float) {
    if (!unlock_) {
        unschedule(&ItemShow::tickUnlock);
        // The state has to change before setLock, which draws no lock in a cell that is timing.
        // The call brings back the lock's picture that updateUnLockTime has removed.
        cellState_ = CELL_NONE;
        return setLock(isLock_);
    }
    if (const s64 left = unlock_->wholeSeconds(); left > 0) return showUnlockTime(left);
    // This also stops the ticking, so the request below goes out once for each countdown.
    setCellState(CELL_OPENABLE);
    KXSenderHandler::reqBagUnLockTime();
}

void ItemShow::showUnlockTime(s64 seconds) {
    const std::string text = fullClockText(seconds);
    // The label is reused from tick to tick, and only its text changes.
    if (auto* const label = dynamic_cast<engine::Label*>(getChildByTag(kUnlockTimeLayer)))
        return label->setString(text);
    engine::Label* const label = engine::Label::create(text, kSlotFont, 16);
    label->setColor({235, 179, 128});
    label->setPosition(middle());
    label->setScaleY(yDir_);
    setLayer(kUnlockTimeLayer, label);
}

// ---- Taps and drags ----

void ItemShow::setItemAction(long id, ActionListener* listener, const std::string& name) {
    setMoveType(uiContainerMoveClick, -130);
    setEventActionByTag(id, listener, name);
}

void ItemShow::setOnTap(std::function<void()> action, const std::string& name) {
    setItemAction(0, this, name);
    // An empty function switches the slot off, so itemAction isn't reached with nothing to call.
    setEnable(action != nullptr);
    onTap_ = std::move(action);
}

void ItemShow::itemAction(UIComponent*, ActionEvent*) {
    // Runs a copy, because the action may set another one or bring down the slot, which would
    // destroy the function while it runs.
    if (const auto action = onTap_) action();
}

bool ItemShow::shrinksOnTouch() const {
    // False leads onTouchBegan to the highlight instead. A plain slot still shrinks if a piece is
    // worn at its equipPartIndex_.
    if (cellState_ != CELL_NONE || isLock_ || enableTouchEffect_) return true;
    const Pack* const worn = store().getEquipPack();
    return worn && worn->getItem(equipPartIndex_);
}

engine::Node* ItemShow::highlightHolder() const { return getParent() ? getParent()->getParent() : nullptr; }

/// Another anchor, in the same place.
void ItemShow::setPivot(const engine::Point& anchor) {
    // The lower left corner stays where it is. A slot of 80 by 80 at (100, 50) with anchor {0, 0}
    // moves to (140, 90) when the anchor becomes {0.5, 0.5}, and looks the same.
    const engine::Point corner = getPosition() - getAnchorPointInPoints();
    setAnchorPoint(anchor);
    setPosition(corner + getAnchorPointInPoints());
}

void ItemShow::onTouchBegan(const UETouchEvent* event) {
    KXUIContainer::onTouchBegan(event);
    fingerLeft_ = false;
    if (shrinksOnTouch()) {
        // A new touch may come while the last one is still springing back. The anchor kept then is
        // the true one and mustn't be overwritten with the middle.
        if (!anchorAtRest_) anchorAtRest_ = getAnchorPoint();
        setPivot(kSlotMiddle);
        stopActionByTag(kPressActionTag);
        return runAction(engine::scaleTo(kPressSeconds, 0.8f))->setTag(kPressActionTag);
    }
    engine::Node* const holder = highlightHolder();
    if (!holder || backgroundName_.empty()) return;
    // The highlight of an earlier touch may still be fading out there under the same tag.
    holder->removeChildByTag(kHighlightTag);
    engine::Sprite* const highlight = slotPicture("pelkui/res/" + backgroundName_);
    if (!highlight) return;
    const engine::Size& canvas = getParent()->getContentSize();
    highlight->setPosition(slotPosition_ + engine::Point{canvas.width / 2, canvas.height / 2});
    highlight->setScaleY(-1);
    holder->addChild(highlight, 0, kHighlightTag);
}

void ItemShow::endFeedback() {
    // A kept anchor tells that this touch has shrunk the slot; otherwise there may be a highlight
    // to end.
    if (anchorAtRest_) {
        // Runs last in the sequence, at scale 1, so the change of anchor doesn't make the slot
        // jump. The earlier action is stopped first: if both ran to their end, the second would
        // find no anchor to take.
        const auto rest = [this] { setPivot(*std::exchange(anchorAtRest_, std::nullopt)); };
        stopActionByTag(kPressActionTag);
        runAction(engine::sequence({engine::scaleTo(kPressSeconds, 1.25f), engine::scaleTo(kPressSeconds, 1),
                                    engine::callFunction(rest)}))
            ->setTag(kPressActionTag);
    } else if (engine::Node* const highlight =
                   highlightHolder() ? highlightHolder()->getChildByTag(kHighlightTag) : nullptr) {
        // The negative vertical scales keep the highlight's flip while it springs, and it removes
        // itself at the end.
        highlight->runAction(
            engine::sequence({engine::scaleTo(kPressSeconds, 1.25f, -1.25f), engine::scaleTo(kPressSeconds, 1, -1),
                              engine::callWithNode([](engine::Node* node) { node->removeFromParent(); })}));
    }
}

void ItemShow::onTouchMoved(const UETouchEvent* event) {
    KXUIContainer::onTouchMoved(event);
    // Once the finger has left, coming back doesn't count until the next touch. A drag that starts
    // here ends the handling as well.
    if (fingerLeft_ || (isEnableDragDrop() && tryStartDragDrop())) return;
    // The slot is shrunk: what counts is its box at rest.
    const engine::Point at = middle() + (event->localPoint - middle()) * getScale();
    // In a slot of 80 at scale 0.8 a local x of 85 becomes 40 + 45 * 0.8 = 76, which is still
    // inside.
    fingerLeft_ = !includeBounds(at.x, at.y);
    if (fingerLeft_) endFeedback();
}

void ItemShow::onTouchEnded(const UETouchEvent* event) {
    // The feedback has already ended in onTouchMoved, and the container isn't told, so no tap
    // comes of it.
    if (fingerLeft_) return;
    // Holds the slot until the function returns, since a tap's handler may remove it from its
    // parent.
    const engine::Ref<ItemShow> self(this);
    endFeedback();
    engine::Director::get().touches().skipTouchEffect();
    KXUIContainer::onTouchEnded(event);
}

void ItemShow::onTouchCancelled(const UETouchEvent* event) {
    KXUIContainer::onTouchCancelled(event);
    endFeedback();
    engine::Director::get().touches().skipTouchEffect();
}

void ItemShow::renderDragAndDrop(KXGraphics* graphics) {
    constexpr int kFigureTag = 2000;  // of a figure in a holder, whose own tag is the slot's less this
    if (data_ && data_->iconId != 0) {
        if (getSprite()) drawDragged(graphics, getSprite(), getContentSize(), 2.5f);
        return;
    }
    // Only for a slot without an item's icon. One with tag 2005 looks for a holder with tag 5, and
    // in it for the figure with tag 2000; if either is absent, nothing is drawn.
    const engine::Node* const holder = tryDrag_ ? getChildByTag(getTag() - kFigureTag) : nullptr;
    if (auto* const figure = dynamic_cast<FrameEffectNode*>(holder ? holder->getChildByTag(kFigureTag) : nullptr))
        drawDragged(graphics, figure, getContentSize(), 2.2f);
}
