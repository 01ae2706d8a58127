// Frames in every style, a list that glides, one with pages, and gems that are dragged from one box to another. The
// last row of the first list closes it from inside the tap.

#include <iterator>
#include <string>

#include "engine/base/log.h"
#include "engine/nodes/label.h"
#include "engine/nodes/sprite.h"
#include "kxtek/graphics/image.h"
#include "kxtek/resource/game_studio.h"
#include "kxtek/ui/base_rect.h"
#include "kxtek/ui/scroll_node.h"
#include "kxtek/ui/stage.h"
#include "tests/kxtek/programs/show_alone.h"

namespace {

using engine::autoreleased;

const Color kBoard(0.16f, 0.2f, 0.27f, 1);
const Color kLight(0.22f, 0.29f, 0.4f, 1);
const Color kGreen(0.2f, 0.42f, 0.33f, 1);

// The component is autoreleased, so the caller has to add it to a parent to keep it.
UIBaseComponent* box(u16 width, u16 height, const Color& color) {
    auto* const component = autoreleased(new UIBaseComponent(width, height));
    component->setBaseRect(UIBaseRect::createWithColor(color, {}));
    return component;
}

/// Plain nodes stand on their heads here unless they are flipped.
template <class Node>
Node* upright(Node* node, KXPoint place) {
    // The gallery is flipped as a whole, so a second flip puts labels and sprites upright again.
    node->setScaleY(-1);
    node->setPosition(place);
    return node;
}

class Row : public UIBaseComponent {
  public:
    explicit Row(const std::string& text) : UIBaseComponent(210, 40), text_(text) {
        setEnable(true, 0, false);
        setBaseRect(UIBaseRect::createWithColor(kLight, {}));
        addChild(upright(engine::Label::create(text, "Arial", 20), {105, 19}));
    }
    void onTouchEnded(const UETouchEvent*) override {
        engine::logInfo("gallery: tap on %s", text_.c_str());
        // The colour is set before the removal below, since that can free the list and this row
        // with it. Nothing of the row may be used after that line.
        getLayerRect()->setColor(kGreen);
        // addComponent leaves a row two levels below what is closed, so the list is the parent of
        // its parent.
        if (text_ == "Close") getParent()->getParent()->removeFromParent();
    }

  private:
    std::string text_;
};

/// Takes gems and lines them up.
class Box : public UIBaseComponent {
  public:
    // The 1 given to setEnableAcceptDragDrop is the same number that addGems gives to each gem.
    explicit Box(const char* name) : UIBaseComponent(220, 130), name_(name) {
        setBaseRect(UIBaseRect::createWithColor(kBoard, {}));
        setClipBounds(true);
        setEnable(true, 0, false);
        setEnableAcceptDragDrop(true, 1);
    }
    void add(engine::Node* gem) {
        // The count is taken before the gem is added and gives column and row, three to a row.
        // With four gems inside, the next goes to column 1 and row 1, at 76 and 66.
        gem->setPosition(
            {6 + 70 * static_cast<float>(getChildrenCount() % 3), 4 + 62 * static_cast<float>(getChildrenCount() / 3)});
        addChild(gem);
    }
    // A gem that is dropped on the box it already lies in is turned down, so it is not added to
    // its own parent again.
    bool tryAcceptDragDrop(UIBaseComponent* gem) override { return gem->getParent() != this; }
    void onAcceptDragDrop(UIBaseComponent* gem) override {
        engine::logInfo("gallery: a gem for the %s", name_);
        add(gem);
    }

  private:
    // Only the pointer is kept, so the name has to outlive the box. The callers pass literals.
    const char* name_;
};

// The stage turns itself over in its constructor before it fills itself: with the scale of -1 and
// the shift by its own height, the places of children count down from the top. It is also the
// delegate of the pages.
class Gallery : public UIStage, public UIScrollNodeDelegate {
  public:
    Gallery() {
        setScaleY(-1);
        setPosition({0, getContentSize().height});
        addFrames();
        addRows();
        addPages();
        addGems();
        addNote();
    }

    // Only the pages get this delegate, so the list of rows never reports here.
    void scrollNodeMoveFinish(KXUIScrollNode* pages) override {
        engine::logInfo("gallery: page %d", pages->getPageIndex(1));
    }

  private:
    void addFrames() {
        // The index is cast to UIBaseStyle, so the names have to stand in the order of its values.
        // A new style needs its name at the same place.
        static constexpr const char* kNames[] = {"none",   "colour",    "sprite",   "nine parts", "eight parts", "row",
                                                 "column", "left half", "top half", "stretched",  "centred"};
        const std::shared_ptr<KXImage> image = KXImage::createFromFile("demo/frame.png");
        for (u32 i = 0; i < std::size(kNames); ++i) {
            const auto style = static_cast<UIBaseStyle>(i);
            auto frame = std::make_unique<UIBaseRect>(style);
            // The halves of the picture alone.
            const float width = style == UIBaseStyle::IMAGE_STYLE_HLM ? 32 : 48;
            const float height = style == UIBaseStyle::IMAGE_STYLE_VTM ? 32 : 48;
            // All frames share one picture and get the same colour; what differs is the style, the
            // part of the picture and whether it repeats, which every second one does.
            frame->setImage("frame", image, 16, {0, 0, width, height});
            frame->setColor({0.45f, 0.2f, 0.35f, 1});
            frame->setRepeat(i % 2 == 1);
            if (style == UIBaseStyle::SPRITE) frame->setSprite(lantern(), 1);
            auto* const component = autoreleased(new UIBaseComponent(110, 76));
            component->setBaseRect(std::move(frame));
            // Four frames to a row. The last, with i at 10, stands in column 2 and row 2, at 260
            // and 256.
            component->setPosition(20 + 120 * static_cast<float>(i % 4), 44 + 106 * static_cast<float>(i / 4));
            component->addChild(upright(engine::Label::create(kNames[i], "Arial", 14), {55, 86}));
            addChild(component);
        }
    }

    // The sprite belongs to its unit, and the unit to resources_, so the frame only borrows it. A
    // missing file gives null instead of a sprite.
    const KXSpriteData* lantern() {
        KXResourceUnit* const unit = resources_.addResource("forms/lantern.xml.bin");
        return unit ? unit->getSpriteData("lantern") : nullptr;
    }

    void addRows() {
        auto* const list = autoreleased(new KXUIScrollNode(210, 300));
        list->setHorizontalScroll(false);
        list->setBaseRect(UIBaseRect::createWithColor(kBoard, {}));
        list->setPosition(510, 44);
        for (int i = 0; i < 30; ++i) {
            // A row is 40 high and the next starts 42 lower, so 30 rows take 1258 of height in a
            // window of 300. The last one gets the text that Row compares with.
            Row* const row = autoreleased(new Row(i < 29 ? "Row " + std::to_string(i + 1) : "Close"));
            row->setPosition(0, 42 * static_cast<float>(i));
            list->addComponent(row);
        }
        addChild(list);
    }

    void addPages() {
        auto* const pages = autoreleased(new KXUIScrollNode(210, 300));
        pages->setVerticalScroll(false);
        pages->setViewPortAlignPage(true);
        pages->setPageViewAttribute(true, false, 60);
        pages->setDelegate(this);
        pages->setPosition(734, 44);
        for (int i = 0; i < 4; ++i) {
            UIBaseComponent* const page = box(210, 300, i % 2 ? kLight : kBoard);
            // Pages are as wide as the window and stand side by side without a gap, so page 2
            // starts at 420. If one width changes, the other and this step have to follow.
            page->setPosition(210 * static_cast<float>(i), 0);
            page->addChild(upright(engine::Label::create("Page " + std::to_string(i + 1), "Arial", 30), {105, 150}));
            pages->addComponent(page);
        }
        addChild(pages);
    }

    // Both boxes have the size for six gems: three columns end at 6 + 140 + 64 = 210 of 220, and
    // two rows at 4 + 62 + 60 = 126 of 130. Five gems therefore fit in either box.
    void addGems() {
        Box* const bag = autoreleased(new Box("bag"));
        Box* const chest = autoreleased(new Box("chest"));
        bag->setPosition(20, 400);
        chest->setPosition(270, 400);
        for (int i = 0; i < 5; ++i) {
            auto* const gem = autoreleased(new UIBaseComponent(64, 60));
            gem->setEnable(true, 0, false);
            gem->setEnableDragDrop(true, 1);
            // Half of 64 and half of 60, the middle of the gem.
            gem->addChild(upright(engine::Sprite::create("demo/gem.png"), {32, 30}));
            bag->add(gem);
        }
        addChild(bag);
        addChild(chest);
    }

    /// Half faded, with what is plain in it. The finger moves it.
    void addNote() {
        UIBaseComponent* const note = box(210, 130, kGreen);
        note->setPosition(510, 400);
        note->setEnable(true, 0, false);
        note->setEnableDragging(true);
        note->setClipBounds(true);
        note->setAlpha(0.5f);
        note->setSupportNativeAlpha(true);
        note->addChild(upright(engine::Label::create("Move me", "Arial", 26), {105, 40}));
        // The middle of this sprite lies 5 from the right and lower edges of the note, so there is
        // something for the clipping to cut off.
        note->addChild(upright(engine::Sprite::create("demo/gem.png"), {205, 125}));
        addChild(note);
    }

    // It stands last in the class but is built before the constructor's body, which already needs
    // it through addFrames and lantern.
    GameStudio resources_{""};
};

}  // namespace

int main(int argc, char** argv) { return showAlone<Gallery>(argc, argv); }
