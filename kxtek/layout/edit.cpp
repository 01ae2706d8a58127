/*
 * Turns layout elements into a tree of widgets and finds the pictures, sprites, frames and effects
 * that they name. A file goes through createFromDocument and createFromXML to readInternal, which
 * makes one widget by the element's name, has it read its attributes and comes back through
 * readChildren for each child. Lookups share the two maps of cache_, one for whole pictures and
 * one for resource files. Both are keyed by the name as the layout writes it, without the root, so
 * what was loaded before a setRoot is still found until releaseAllImages. Bricks and sprites are
 * handed out with a share in their resource file, so they outlive the cache.
 */
#include "kxtek/layout/edit.h"

#include <algorithm>

#include "engine/base/log.h"
#include "engine/base/message_box.h"
#include "engine/gl/texture.h"
#include "kxtek/base/saturate.h"
#include "kxtek/base/strings.h"
#include "kxtek/files/xml_node.h"
#include "kxtek/graphics/brick_forms.h"
#include "kxtek/graphics/image.h"
#include "kxtek/graphics/sprite_data.h"
#include "kxtek/layout/canvas.h"
#include "kxtek/layout/check_box.h"
#include "kxtek/layout/edit_cache.h"
#include "kxtek/layout/file_node.h"
#include "kxtek/layout/gauge.h"
#include "kxtek/layout/image_box.h"
#include "kxtek/layout/scroll_pan.h"
#include "kxtek/layout/switch_button.h"
#include "kxtek/layout/text_box.h"
#include "kxtek/layout/text_input.h"
#include "kxtek/particles/particle_system.h"
#include "kxtek/resource/game_studio.h"
#include "kxtek/resource/xml_reader.h"
#include "kxtek/ui/base_image.h"
#include "kxtek/ui/base_rect.h"

KXUIEdit::KXUIEdit() : KXUIEdit("", nullptr) {}

// The root is kept twice: setRoot changes only root_, so origenRoot_ still tells where the loader
// started.
KXUIEdit::KXUIEdit(const std::string& root, GameStudio* studio)
    : cache_(std::make_unique<Cache>()), studio_(studio), root_(root), origenRoot_(root) {}

// Defined here because the header only declares Cache, and unique_ptr needs the complete type to
// delete it.
KXUIEdit::~KXUIEdit() = default;

// ---- Widgets ----

KXUIEditRoot* KXUIEdit::createUIEditRoot(const XMLNode&) { return engine::autoreleased(new KXUIEditRoot); }
UIEScrollPan* KXUIEdit::createUIEScrollPan(const XMLNode&) { return engine::autoreleased(new UIEScrollPan); }
KXUIFileNode* KXUIEdit::createUIEFileNode(const XMLNode&) { return engine::autoreleased(new KXUIFileNode); }
KXUIButton* KXUIEdit::createUIEButton(const XMLNode&) { return engine::autoreleased(new KXUIButton); }
KXUISwitchButton* KXUIEdit::createUIESwitchButton(const XMLNode&) { return engine::autoreleased(new KXUISwitchButton); }
KXImageBox* KXUIEdit::createUIEImageBox(const XMLNode&) { return engine::autoreleased(new KXImageBox); }
KXUILabel* KXUIEdit::createUIELabel(const XMLNode&) { return engine::autoreleased(new KXUILabel); }
KXGauge* KXUIEdit::createUIEGauge(const XMLNode&) { return engine::autoreleased(new KXGauge); }
KXCheckBox* KXUIEdit::createUIECheckBox(const XMLNode&) { return engine::autoreleased(new KXCheckBox); }
KXUICanvas* KXUIEdit::createUIECanvas(const XMLNode&) { return engine::autoreleased(new KXUICanvas); }
KXUITextInput* KXUIEdit::createUIETextInput(const XMLNode&) { return engine::autoreleased(new KXUITextInput); }
KXUITextBox* KXUIEdit::createUIETextBox(const XMLNode&) { return engine::autoreleased(new KXUITextBox); }

// Gives the creators, which return different classes, one common signature, so that a plain table
// can hold them.
template <auto creator>
KXUIEComponent* KXUIEdit::create(KXUIEdit& edit, const XMLNode& element) {
    // A call through a pointer to a virtual member still picks the override, so a derived loader's
    // creator runs although the table names the one of KXUIEdit.
    return (edit.*creator)(element);
}

// The whole name must match: "com.v2q.studio.ui.edit.gui.UEButton" loses the package and finds
// "UEButton". A bare "UEButton" is refused.
KXUIEComponent* KXUIEdit::createComponent(const XMLNode& element) {
    constexpr std::string_view kPackage = "com.v2q.studio.ui.edit.gui.";
    // A new kind of widget needs its row here besides its creator; without the row its elements
    // count as unknown.
    static constexpr struct {
        std::string_view name;
        KXUIEComponent* (*create)(KXUIEdit& edit, const XMLNode& element);
    } kWidgets[] = {
        {"UERoot", &create<&KXUIEdit::createUIEditRoot>},
        {"UEButton", &create<&KXUIEdit::createUIEButton>},
        {"UEToggleButton", &create<&KXUIEdit::createUIESwitchButton>},
        {"UEImageBox", &create<&KXUIEdit::createUIEImageBox>},
        {"UELabel", &create<&KXUIEdit::createUIELabel>},
        {"UEGauge", &create<&KXUIEdit::createUIEGauge>},
        {"UECheckBox", &create<&KXUIEdit::createUIECheckBox>},
        {"UECanvas", &create<&KXUIEdit::createUIECanvas>},
        {"UETextInput", &create<&KXUIEdit::createUIETextInput>},
        {"UETextBox", &create<&KXUIEdit::createUIETextBox>},
        {"UEFileNode", &create<&KXUIEdit::createUIEFileNode>},
        {"UEScrollPan", &create<&KXUIEdit::createUIEScrollPan>},
    };
    const std::string_view name = element.getName();
    if (name.starts_with(kPackage)) {
        for (const auto& widget : kWidgets) {
            if (widget.name != name.substr(kPackage.size())) continue;
            KXUIEComponent* const component = widget.create(*this, element);
            // Set before the attributes are read, so getMyEdit already answers in onParseEdit.
            component->setMyEdit(this);
            return component;
        }
    }
    // Reached by a foreign package as well as by an unlisted class. After the null, readInternal
    // gives up on the element with all that is below it, while readChildren goes on with its
    // siblings.
    engine::logError("UIEdit: can not create component: %s", element.getName().c_str());
    engine::assertionFailed("kxtek/KXUIEdit", __func__, __LINE__);
    return nullptr;
}

// The order matters: attributes first, then the possible replacement, then the children, and
// onReadComplete last, when the whole subtree stands.
engine::Node* KXUIEdit::readInternal(const XMLNode& element) {
    KXUIEComponent* const widget = createComponent(element);
    if (!widget) return nullptr;
    widget->onParseEdit(*this, element);
    const XMLNode* const childs = element.findChild("childs");
    bool skip = false;
    // From here on the node may be another one than the widget. The children go into the node, but
    // onReadComplete is still called on the widget that read the attributes.
    engine::Node* const node = convertToOtherStyle(widget, childs, skip);
    if (childs && !skip && node && !checkBreakDecodeChildren(node)) readChildren(*childs, *node);
    widget->onReadComplete(*this, element);
    return node;
}

void KXUIEdit::readChildren(const XMLNode& childs, engine::Node& parent) {
    // The parent may be a plain node that convertToOtherStyle put in. Widgets get their children
    // through addComponent, since one such as a scroll pan passes them on to its content.
    auto* const widget = dynamic_cast<KXUIEComponent*>(&parent);
    for (const XMLNode* element : childs) {
        // The child is finished, its own onReadComplete included, before it gets a parent, so it
        // can't look upwards while it is read. A child that the hook then refuses has been built
        // all the same and is left to the pool.
        engine::Node* const child = readInternal(*element);
        if (!child || !checkAddInThisParent(&parent)) continue;
        if (widget)
            widget->addComponent(child);
        else
            parent.addChild(child);
    }
}

engine::Node* KXUIEdit::convertToOtherStyle(KXUIEComponent* widget, const XMLNode* /*childs*/, bool& skip) {
    skip = false;
    return widget;
}

engine::Node* KXUIEdit::createFromFile(const std::string& name) {
    const std::string path = root_ + "/" + name;
    // The document dies at the end of this function, so a widget must copy what it needs from its
    // element and not keep a pointer to it.
    const std::unique_ptr<XMLNode> root = XMLNode::parseFromFile(path);
    return root ? createFromDocument(path, *root) : nullptr;
}

engine::Node* KXUIEdit::createFromXML(const XMLNode& root) {
    return root.childCount() > 0 ? readInternal(root) : nullptr;
}

engine::Node* KXUIEdit::createFromDocument(const std::string& path, const XMLNode& root) {
    // The list works as a stack of the files now open. If A holds B and B holds A, it is [A, B]
    // when A comes up again, and the inner A becomes null. The same file twice side by side is
    // fine, as the first is popped before the second starts. Paths are compared as text.
    if (std::find(filesBeingBuilt_.begin(), filesBeingBuilt_.end(), path) != filesBeingBuilt_.end()) {
        engine::logWarning("%s: this layout holds itself", path.c_str());
        return nullptr;
    }
    // Comes after the early return, so that each push has its pop.
    filesBeingBuilt_.push_back(path);
    engine::Node* const node = createFromXML(root);
    filesBeingBuilt_.pop_back();
    return node;
}

// ---- Pictures ----

std::shared_ptr<KXImage> KXUIEdit::getUIResImage(const std::string& path) {
    if (path.empty()) return nullptr;
    const auto known = cache_->images.find(path);
    // A null counts as known too: a picture that failed to load isn't read from disk again at each
    // request.
    if (known != cache_->images.end()) return known->second;
    engine::logInfo("imageMap = %d", static_cast<int>(cache_->images.size()));
    return cache_->images[path] = KXImage::createFromFile(resPath(path));
}

std::shared_ptr<KXResourceUnit> KXUIEdit::getCellResource(const std::string& file) {
    const auto known = cache_->units.find(file);
    // Other than with pictures, only units that loaded are stored; a file that failed is tried
    // anew at the next call.
    if (known != cache_->units.end()) return known->second;
    const std::string path = resPath(file);
    const std::unique_ptr<XMLNode> root = XMLNode::parseFromFile(path);
    if (!root) return nullptr;
    auto records = std::make_shared<YQXMLReader>(*root, path);
    if (!records->isOk()) return nullptr;
    return cache_->units[file] = std::make_shared<KXResourceUnit>(std::move(records), false);
}

bool KXUIEdit::getUIResCPJ(const std::string& file, const std::string& set, int index, std::shared_ptr<KXImage>& image,
                           KXRect& clip) {
    const std::shared_ptr<KXResourceUnit> unit = file.empty() ? nullptr : getCellResource(file);
    // The cast gives null for a missing set as well as for one that isn't made of bricks.
    const auto* const bricks = unit ? dynamic_cast<const BricksGroup*>(unit->getImages(set)) : nullptr;
    if (!bricks || !bricks->getKXTextuer()) return false;
    // The outputs are written only after all checks have passed. The unit goes along as owner,
    // because the texture belongs to it.
    image = imageOf(*bricks, unit);
    clip = bricks->getClipRect(index);
    return true;
}

std::shared_ptr<KXImage> KXUIEdit::imageOf(const BricksGroup& bricks, std::shared_ptr<const void> owner) {
    // The image only borrows the texture.
    struct Lent {
        // Must stand before the image: members are destroyed in reverse order, so the image goes
        // first and the texture that it borrows after it.
        std::shared_ptr<const void> owner;
        std::unique_ptr<KXImage> image;
    };
    const auto lent = std::make_shared<Lent>(Lent{std::move(owner), KXImage::wrap(bricks.getKXTextuer())});
    // Points to the image but counts the references of Lent, so whoever holds the picture holds
    // its owner too.
    return {lent, lent->image.get()};
}

std::unique_ptr<UIBaseImage> KXUIEdit::getUILayerImage(const std::string& text) {
    std::shared_ptr<KXImage> image;
    KXRect clip(0, 0, 0, 0);
    if (text.starts_with("#")) {
        // "#ui|icons|3" gives the file "ui", the set "icons" and brick 3. Parts after the third
        // are ignored, fewer than three give null.
        const std::vector<std::string> parts = stringSplit(std::string_view(text).substr(1), "|");
        if (parts.size() < 3 || !getUIResCPJ(parts[0], parts[1], stringToInt(parts[2]), image, clip)) return nullptr;
    } else {
        image = getUIResImage(text);
        if (!image) return nullptr;
        // A picture file is shown whole, so the clip covers all of it; a brick brings its own.
        clip = {0, 0, static_cast<float>(image->getWidth()), static_cast<float>(image->getHeight())};
    }
    return std::make_unique<UIBaseImage>(text, std::move(image), clip);
}

std::shared_ptr<const KXSpriteData> KXUIEdit::getUIResSprite(const std::string& text, u16& row) {
    if (!text.starts_with("@")) return nullptr;
    const std::vector<std::string> parts = stringSplit(std::string_view(text).substr(1), "|");
    if (parts.size() < 4) return nullptr;
    std::shared_ptr<const KXSpriteData> sprite = findSprite(parts[0], parts[1], parts[2]);
    // Written only when the sprite was found; otherwise the caller's value stays.
    if (sprite) row = static_cast<u16>(stringToInt(parts[3]));
    return sprite;
}

std::shared_ptr<const KXSpriteData> KXUIEdit::findSprite(const std::string& file, const std::string& images,
                                                         const std::string& sprite) {
    const std::shared_ptr<KXResourceUnit> unit = getCellResource(file);
    // Points to the sprite but shares the unit, which stays loaded as long as the sprite is held.
    // If the unit has no such sprite, the result still tests as null.
    return {unit, unit ? unit->getSpriteData(images, sprite) : nullptr};
}

// Drops only the cache's own shares. It also forgets failed pictures, so they are tried again, and
// a picture still on show is loaded a second time when it is next asked for.
void KXUIEdit::releaseAllImages() {
    cache_->images.clear();
    cache_->units.clear();
}

u64 KXUIEdit::getMemSize() const {
    u64 bytes = studio_ ? studio_->getMemSize() : 0;
    for (const auto& [path, image] : cache_->images)
        if (image) bytes += image->getMemSize();
    // No null check as for the images: getCellResource never stores a null unit.
    for (const auto& [file, unit] : cache_->units) bytes += unit->getMemSize();
    return bytes;
}

// ---- Frames ----

UIBaseStyle KXUIEdit::getUILayerStyle(const std::string& text) {
    // The place in this list is the value of the style: "SPRITE" is third and becomes 2. Keep the
    // order in step with UIBaseStyle.
    constexpr std::string_view kNames[] = {"NULL",
                                           "COLOR",
                                           "SPRITE",
                                           "IMAGE_STYLE_ALL_9",
                                           "IMAGE_STYLE_ALL_8",
                                           "IMAGE_STYLE_H_012",
                                           "IMAGE_STYLE_V_036",
                                           "IMAGE_STYLE_HLM",
                                           "IMAGE_STYLE_VTM",
                                           "IMAGE_STYLE_BACK_4",
                                           "IMAGE_STYLE_BACK_4_CENTER"};
    const auto* const found = std::find(std::begin(kNames), std::end(kNames), text);
    // Unknown names and the empty text of a missing attribute end up as NONE.
    return found == std::end(kNames) ? UIBaseStyle::NONE : static_cast<UIBaseStyle>(found - kNames);
}

std::unique_ptr<UIBaseRect> KXUIEdit::getLayout(const XMLNode* element) {
    if (!element) return nullptr;
    const UIBaseStyle style = getUILayerStyle(element->getAttribute("style"));
    auto frame = std::make_unique<UIBaseRect>(style);
    // With the other two styles a picture that the element names isn't even loaded.
    if (style != UIBaseStyle::NONE && style != UIBaseStyle::COLOR) showPicture(*frame, *element);
    // Set only when the attribute is there, so that a missing one leaves the frame's own default
    // instead of turning it off.
    if (element->isAttribute("repeat")) frame->setRepeat(element->getAttributeAsBool("repeat"));
    frame->setColor(toColor(element->getAttribute("bgc")));
    frame->setBorderColor(toColor(element->getAttribute("bdc")));
    return frame;
}

void KXUIEdit::showPicture(UIBaseRect& frame, const XMLNode& element) {
    // A plain cast of a float that doesn't fit into a u16 would be undefined.
    const auto clipSize = saturated<u16>(element.getAttributeAsFloat("clip"));
    // The first attribute present decides, even if its picture can't be found: an element with
    // both "sprite" and "img" never falls back to "img".
    if (element.isAttribute("sprite")) {
        u16 row = 0;
        if (const auto sprite = getUIResSprite(element.getAttribute("sprite"), row))
            frame.setSprite(sprite.get(), row, sprite);
    } else if (element.isAttribute("atlas")) {
        if (const auto picture = getUILayerImage(element.getAttribute("atlas")))
            frame.setImage(picture->getName(), picture->getImage(), clipSize, picture->getClip());
    } else if (element.isAttribute("img")) {
        const std::string& path = element.getAttribute("img");
        frame.setImage(path, getUIResImage(path), clipSize);
    }
}

std::unique_ptr<UIBaseImage> KXUIEdit::createUIBaseImageFromAtlas(const std::string& file, const std::string& set,
                                                                  u16 index) {
    // Goes through the text form, so an override of getUILayerImage counts here too. Neither name
    // may hold a "|", which would shift the parts.
    return getUILayerImage("#" + file + "|" + set + "|" + intToString(index));
}

std::unique_ptr<UIBaseRect> KXUIEdit::createUIBaseRectFromAtlas(const std::string& file, const std::string& set,
                                                                u16 index, UIBaseStyle style, u16 clip,
                                                                engine::Size* outSize) {
    auto frame = std::make_unique<UIBaseRect>(style);
    const auto picture = createUIBaseImageFromAtlas(file, set, index);
    // The frame keeps its style but has no picture, and outSize stays as it was, so callers should
    // give it a value first.
    if (!picture) return frame;
    frame->setImage(picture->getName(), picture->getImage(), clip, picture->getClip());
    // Asked after setImage, since the size comes from the picture.
    if (outSize) *outSize = frame->getPreferSize();
    return frame;
}

std::unique_ptr<UIBaseRect> KXUIEdit::createUIBaseRectFormImage(const std::string& path, UIBaseStyle style, u16 clip) {
    auto frame = std::make_unique<UIBaseRect>(style);
    if (auto image = getUIResImage(path)) frame->setImage(path, std::move(image), clip);
    return frame;
}

std::unique_ptr<UIBaseRect> KXUIEdit::createUIBaseRectFormSprite(const std::string& file, const std::string& images,
                                                                 const std::string& sprite, u16 row) {
    const std::shared_ptr<const KXSpriteData> data = findSprite(file, images, sprite);
    if (!data) return nullptr;
    auto frame = std::make_unique<UIBaseRect>(UIBaseStyle::SPRITE);
    frame->setSprite(data.get(), row, data);
    return frame;
}

// ---- Effects and values ----

engine::Node* KXUIEdit::getEffectNode(UIBaseComponent* widget, const std::string& text) {
    int id = 0;
    // Only the part before the first "|" counts: "12|x" and "12" both give effect 12. Without a
    // bar, find returns npos and substr takes the whole text.
    if (!studio_ || text.empty() || !stringToInt(text.substr(0, text.find('|')), id)) return nullptr;
    ParticleSystemExt* const effect = studio_->createEffect(id);
    if (!effect) return nullptr;
    const auto halfWidth = static_cast<float>(widget->getWidth() / 2);
    const auto halfHeight = static_cast<float>(widget->getHeigh() / 2);
    effect->setPosition(halfWidth, halfHeight);
    // The range counts from the effect's position in the widget's middle. A widget of 100 x 60
    // gives the position (50, 30) and the range {-50, -30, 100, 60}, which starts at the widget's
    // corner. The size is read once; a later resize doesn't reach the effect.
    effect->setRange(
        {-halfWidth, -halfHeight, static_cast<float>(widget->getWidth()), static_cast<float>(widget->getHeigh())});
    return effect;
}

Color KXUIEdit::toColor(const std::string& text) const {
    Color color;
    // "80FF0000" is half transparent red. Six digits leave the alpha at 0, so "FF0000" can't be
    // seen.
    color.setARGB(stringHexToU32(text));
    return color;
}

KXFont KXUIEdit::toFont(const std::string& text) const { return KXFont(text); }

void KXUIEdit::toTextAntialias(engine::Texture* texture, bool on) {
    if (texture) texture->setAntiAlias(on);
}

void KXUIEdit::reSetAnchorWithImageAnchor(KXImgAnchor anchor, engine::Node* node, const UIBaseComponent* box) {
    // Any other code leaves the node where it is.
    if (anchor < L_T || anchor > R_B) return;
    // The codes run row by row through a 3 x 3 grid. For 5, the column 5 % 3 = 2 gives 1 and the
    // row 5 / 3 = 1 gives 0.5: the middle of the right edge. The row needs the integer division
    // before the cast.
    const engine::Point share{static_cast<float>(anchor % 3) / 2, static_cast<float>(anchor / 3) / 2};
    const engine::Size& size = box->getContentSize();
    // In a node that stands on its head the upper edge is at anchor y 1, so the share is turned
    // round: for the upper left corner the anchor is (0, 1), the position still (0, 0). Set the
    // node's scale before calling this.
    node->setAnchorPoint({share.x, node->getScaleY() < 0 ? 1 - share.y : share.y});
    // Counts from the box's own origin, which suits a child of the box. Call again when the box
    // changes its size.
    node->setPosition({share.x * size.width, share.y * size.height});
}
