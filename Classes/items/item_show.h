#pragma once

#include <functional>
#include <optional>
#include <string>

#include "Classes/store/cool_down.h"
#include "VarskMobileCom/Ui/container/container.h"
#include "kxtek/base/int_types.h"

namespace engine {
class Label;
}  // namespace engine
class PropItemDisplay;

/// What a cell of the bag can be.
enum eCellState {
    CELL_OPEN,
    CELL_OPENABLE,  // locked, and may be opened now
    CELL_TIMING,    // locked, and counts down to that
    CELL_NONE,      // still locked, or no cell of the bag
};

/// The square slot that shows an item, on every panel that has items: icon, quality, count and marks, as layers of
/// which only the changed ones are built anew. item_slots.h has the short ways to put one on a panel.
class ItemShow : public KXUIContainer, private ActionListener {
  public:
    struct Data {
        s16 iconId;  // 0: none; negative: the placeholder
        int count;
        s8 quality;  // 1 to 6 have a frame
        s16 refineLevel;
    };

    /// In the pool. `yDir` is -1 where y points down. With `atlasFrame` it has the game's own frame and that one's
    /// size. Without `fileIcons` icons are sprite frames. Position and background name place the highlight of a touch;
    /// a slot whose part the hero wears shrinks instead. `frameStyle` false takes the second set of quality pictures.
    static ItemShow* node(int yDir, bool atlasFrame, const engine::Size& size, bool fileIcons,
                          const engine::Point& slotPosition, const std::string& backgroundName, int equipPartIndex,
                          bool frameStyle);
    /// The usual one, for the UI layer.
    static ItemShow* node(const engine::Size& size) { return node(-1, false, size, true, {}, "", -1, true); }

    // ---- The item ----

    void updateItem(const PropItemDisplay* item);  // null empties the slot
    void updateItem(s16 iconId, int count, s8 quality, s16 refineLevel, u8 advanceTag);
    /// Takes the item away, and every mark that it wore.
    void setEmpty();
    [[nodiscard]] bool itemEmpty() const { return !data_; }
    void setShowNumPic() { showNumPic_ = true; }  // a count of 1 is drawn too
    virtual void changeNum();
    /// The icon once more, where it stands in the slot. In the pool; null without one.
    [[nodiscard]] engine::Sprite* copySprite() const;
    [[nodiscard]] engine::Node* getSprite() const;  // the icon or the lock

    // What an empty slot says, in 0xRRGGBB.
    void setText(const std::string& text, int colour);
    void setTextShow(bool shown);

    // ---- Marks ----

    void setRepair(bool on);
    void setNewIcon(bool on);
    void setBatchSaleState(bool picked);
    void setEquipLockState(bool locked);
    void setItemLackState(bool lacking);
    void setMaskLayer(bool dark);
    void changeAdvanceTag(u8 tag);
    void setRefineLv(s16 level);

    // ---- A cell of the bag ----

    /// The lock, or another picture, in place of the icon.
    void setLock(bool lock, bool defaultImage = true, const std::string& image = "");
    [[nodiscard]] bool getIsLock() const { return isLock_; }
    void setCellState(eCellState state);
    [[nodiscard]] eCellState getCellState() const { return cellState_; }
    /// Counts down to when the cell may be opened, and then asks the server for the next cell's time.
    void updateUnLockTime(int totalSeconds, int secondsLeft);

    // ---- Taps and drags ----

    void setItemAction(long id, ActionListener* listener, const std::string& name);
    /// The same with a function; empty: the slot takes no touches. Scripts hear of the action by its name, which
    /// setAction() changes.
    void setOnTap(std::function<void()> action, const std::string& name = "item");
    /// On: every touch shrinks the slot.
    void setEnableTouchEffect(bool on) { enableTouchEffect_ = on; }

    // Kept for its owner.
    [[nodiscard]] virtual u32 getTempId() const { return tempId_; }
    [[nodiscard]] virtual u16 getPos() const { return pos_; }
    [[nodiscard]] u64 getUnitId() const { return unitId_; }
    void setUnitId(u64 id) { unitId_ = id; }

    bool tryStartDragDrop() override { return tryDrag_ || data_; }
    void renderDragAndDrop(KXGraphics* graphics) override;
    void onTouchBegan(const UETouchEvent* event) override;
    void onTouchMoved(const UETouchEvent* event) override;
    void onTouchEnded(const UETouchEvent* event) override;
    void onTouchCancelled(const UETouchEvent* event) override;
    void onStopDragDrop(UIBaseComponent*) override { endFeedback(); }

    // ---- Only kept: nothing in the game calls these ----

    [[nodiscard]] const std::string& getInfo() const { return text_; }
    virtual void setTempId(u32 id) { tempId_ = id; }
    virtual void setPos(u16 pos) { pos_ = pos; }
    void updateItemNum(int count);
    [[nodiscard]] const Data* getData() const { return data_ ? &*data_ : nullptr; }
    void setIconPath(const std::string& folder) { iconPath_ = folder; }
    [[nodiscard]] const std::string& getIconpath() const { return iconPath_; }
    [[nodiscard]] engine::Node* getNumLabel() const;
    void setUse(bool usable);
    void setLeftBadgeIconWithId(int id);  // 0: none
    [[nodiscard]] bool getBatchSaleState() const { return batchSaleState_; }
    [[nodiscard]] bool getEquipLockState() const { return equipLockState_; }
    void setDiscount(int, bool) {}
    [[nodiscard]] bool getEnableTouchEffect() const { return enableTouchEffect_; }
    void setTryDrag(bool on) { tryDrag_ = on; }  // also without an item

  private:
    struct Mark;

    ItemShow() = default;
    void itemAction(UIComponent*, ActionEvent*) override;
    [[nodiscard]] engine::Point middle() const;
    [[nodiscard]] engine::Sprite* loadIcon() const;
    engine::Sprite* fitted(engine::Sprite* picture) const;
    void setLayer(int tag, engine::Node* layer);
    void setMark(const Mark& mark, bool on);
    void setDigits(int tag, engine::Node* digits, bool atTop);
    void showItem(const Data& item, u8 advanceTag, bool marketMark);
    void changeImage();
    void changeQuality();
    void tickUnlock(float);
    void showUnlockTime(s64 seconds);
    [[nodiscard]] bool shrinksOnTouch() const;
    [[nodiscard]] engine::Node* highlightHolder() const;
    void setPivot(const engine::Point& anchor);
    void endFeedback();

    std::optional<Data> data_;
    std::string iconPath_;
    std::string text_;
    std::string backgroundName_;
    std::function<void()> onTap_;
    engine::Point slotPosition_;
    std::optional<engine::Point> anchorAtRest_;  // during a press
    std::optional<CoolDown> unlock_;             // the cell's, if it was told
    u64 unitId_ = 0;
    u32 tempId_ = 0;
    u16 pos_ = 0;
    float yDir_ = 1;
    int textColour_ = 0;
    int equipPartIndex_ = -1;
    eCellState cellState_ = CELL_NONE;
    bool atlasFrame_ = false;
    bool fileIcons_ = true;
    bool frameStyle_ = true;
    bool showNumPic_ = false;
    bool showMarketMark_ = false;
    bool tryDrag_ = false;
    bool fingerLeft_ = false;  // the present touch is the list's alone
    bool enableTouchEffect_ = false;
    bool isLock_ = false;
    bool batchSaleState_ = false;
    bool equipLockState_ = false;
};
