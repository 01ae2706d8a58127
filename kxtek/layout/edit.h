#pragma once

#include <memory>
#include <string>
#include <vector>

#include "kxtek/base/int_types.h"
#include "kxtek/graphics/codes.h"
#include "kxtek/ui/text/font.h"

namespace engine {
class Node;
class Texture;
struct Size;
}  // namespace engine
class BricksGroup;
class GameStudio;
class KXCheckBox;
class KXGauge;
class KXImage;
class KXImageBox;
class KXResourceUnit;
class KXSpriteData;
class KXUIButton;
class KXUICanvas;
class KXUIEComponent;
class KXUIEditRoot;
class KXUIFileNode;
class KXUILabel;
class KXUISwitchButton;
class KXUITextBox;
class KXUITextInput;
class UIBaseComponent;
class UIBaseImage;
class UIBaseRect;
class UIEScrollPan;
class XMLNode;
enum class UIBaseStyle : u32;
struct Color;
struct KXRect;

/// Builds the widgets that a layout file ("name.gui.xml") describes, and finds the pictures that it names.
///
/// An element is named after the widget's class. Its attributes are the widget's settings; a missing one reads as the
/// empty text, which is false, 0 or a transparent colour. The child element "childs" holds the child widgets.
///
/// Pictures are loaded once and shared by all who show them: who holds one keeps it, whatever the loader lets go.
/// Derive to make widgets of other classes. GL thread.
class KXUIEdit {
  public:
    KXUIEdit();
    /// Layouts lie in `root`, their pictures in its folder "res". The studio makes effects; without one there are none.
    /// It isn't owned and outlives the loader.
    KXUIEdit(const std::string& root, GameStudio* studio);
    virtual ~KXUIEdit();
    KXUIEdit(const KXUIEdit&) = delete;
    KXUIEdit& operator=(const KXUIEdit&) = delete;

    void setRoot(const std::string& path) { root_ = path; }
    [[nodiscard]] const std::string& getRoot() const { return root_; }
    [[nodiscard]] const std::string& getOrigenRoot() const { return origenRoot_; }  // as given at construction
    [[nodiscard]] const KXFont& getDefaultFont() const { return defaultFont_; }

    // ---- Widgets, in the pool ----

    /// Null when the file can't be read, has an empty root element, or is being read already.
    virtual engine::Node* createFromFile(const std::string& name);
    /// Null for an element without child elements.
    virtual engine::Node* createFromXML(const XMLNode& root);
    /// One widget with all that it holds, also from the middle of a layout. Null for an unknown element.
    virtual engine::Node* readInternal(const XMLNode& element);
    /// The widget alone, with its settings still to be read.
    virtual KXUIEComponent* createComponent(const XMLNode& element);

    // ---- Pictures. Names count from the folder "res"; what can't be found is null ----

    /// A whole picture file. One that can't be loaded stays null until releaseAllImages.
    virtual std::shared_ptr<KXImage> getUIResImage(const std::string& path);
    /// A resource file of the content editor.
    virtual std::shared_ptr<KXResourceUnit> getCellResource(const std::string& file);
    /// A brick of an image set. False, with both outputs unchanged, when there is no such set.
    virtual bool getUIResCPJ(const std::string& file, const std::string& set, int index,
                             std::shared_ptr<KXImage>& image, KXRect& clip);
    /// "#file|image set|brick", or the path of a picture file.
    virtual std::unique_ptr<UIBaseImage> getUILayerImage(const std::string& text);
    /// "@file|image set|sprite|animation"; the last one comes back as `row`.
    virtual std::shared_ptr<const KXSpriteData> getUIResSprite(const std::string& text, u16& row);

    virtual UIBaseStyle getUILayerStyle(const std::string& text);
    /// The frame that an element such as "layout" describes. Null for null.
    virtual std::unique_ptr<UIBaseRect> getLayout(const XMLNode* element);
    // Frames for code. Without their picture they are empty, but never null, except for a sprite's. `outSize` may be
    // null; it gets the brick's size.
    virtual std::unique_ptr<UIBaseRect> createUIBaseRectFromAtlas(const std::string& file, const std::string& set,
                                                                  u16 index, UIBaseStyle style, u16 clip,
                                                                  engine::Size* outSize);
    virtual std::unique_ptr<UIBaseRect> createUIBaseRectFormImage(const std::string& path, UIBaseStyle style, u16 clip);
    virtual std::unique_ptr<UIBaseRect> createUIBaseRectFormSprite(const std::string& file, const std::string& images,
                                                                   const std::string& sprite, u16 row);
    virtual std::unique_ptr<UIBaseImage> createUIBaseImageFromAtlas(const std::string& file, const std::string& set,
                                                                    u16 index);

    /// A particle effect all over the widget, for the caller to add to it. Null when there is no such effect.
    virtual engine::Node* getEffectNode(UIBaseComponent* widget, const std::string& text);

    /// Lets go of all pictures. Those still shown live on with their widgets.
    virtual void releaseAllImages();
    [[nodiscard]] virtual u64 getMemSize() const;  // bytes of all that the loader and its studio hold

    // ---- Values ----

    [[nodiscard]] virtual Color toColor(const std::string& text) const;  // AARRGGBB
    [[nodiscard]] virtual KXFont toFont(const std::string& text) const;  // "name,size,style"
    static void toTextAntialias(engine::Texture* texture, bool on);      // off: hard edges

    /// Puts a node at a corner, an edge or in the middle of a box, the node's own one onto the box's. Labels stand on
    /// their heads (their scale y is negative), as y points down in the UI.
    static void reSetAnchorWithImageAnchor(KXImgAnchor anchor, engine::Node* node, const UIBaseComponent* box);

    // ---- Only kept: nothing in the game calls this ----

    /// Of text inputs and text boxes that name none.
    void setDefaultFont(const KXFont& font) { defaultFont_ = font; }

  protected:
    // Hooks of readInternal.
    /// The widget was read, its children weren't. Returns the node that takes its place, or the widget. With `skip` the
    /// children are left out.
    virtual engine::Node* convertToOtherStyle(KXUIEComponent* widget, const XMLNode* childs, bool& skip);
    virtual bool checkAddInThisParent(engine::Node* /*parent*/) { return true; }       // false: a child isn't added
    virtual bool checkBreakDecodeChildren(engine::Node* /*parent*/) { return false; }  // true: none is read

    // One for each element. New widgets, in the pool.
    virtual KXUIEditRoot* createUIEditRoot(const XMLNode& element);
    virtual UIEScrollPan* createUIEScrollPan(const XMLNode& element);
    virtual KXUIFileNode* createUIEFileNode(const XMLNode& element);
    virtual KXUIButton* createUIEButton(const XMLNode& element);
    virtual KXUISwitchButton* createUIESwitchButton(const XMLNode& element);
    virtual KXImageBox* createUIEImageBox(const XMLNode& element);
    virtual KXUILabel* createUIELabel(const XMLNode& element);
    virtual KXGauge* createUIEGauge(const XMLNode& element);
    virtual KXCheckBox* createUIECheckBox(const XMLNode& element);
    virtual KXUICanvas* createUIECanvas(const XMLNode& element);
    virtual KXUITextInput* createUIETextInput(const XMLNode& element);
    virtual KXUITextBox* createUIETextBox(const XMLNode& element);

    /// createFromXML for a document that was read from this path. Null, with a line in the log, while the same file is
    /// being built: a layout can't hold itself.
    engine::Node* createFromDocument(const std::string& path, const XMLNode& root);
    /// Where a name in a layout leads.
    [[nodiscard]] std::string resPath(const std::string& name) const { return root_ + "/res/" + name; }

    /// What was loaded; see edit_cache.h.
    struct Cache;
    const std::unique_ptr<Cache> cache_;

    /// Whoever holds a sprite can draw it.
    virtual std::shared_ptr<const KXSpriteData> findSprite(const std::string& file, const std::string& images,
                                                           const std::string& sprite);
    /// An image set's picture, which lives as long as `owner`, to be held like others.
    static std::shared_ptr<KXImage> imageOf(const BricksGroup& bricks, std::shared_ptr<const void> owner);

  private:
    template <auto creator>
    static KXUIEComponent* create(KXUIEdit& edit, const XMLNode& element);
    void readChildren(const XMLNode& childs, engine::Node& parent);
    void showPicture(UIBaseRect& frame, const XMLNode& element);

    GameStudio* studio_ = nullptr;
    KXFont defaultFont_;
    std::string root_;
    std::string origenRoot_;
    std::vector<std::string> filesBeingBuilt_;
};
