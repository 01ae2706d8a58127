#pragma once

#include <list>
#include <set>
#include <string>
#include <vector>

#include "VarskMobileCom/Ui/ui_edit/resource_users.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "kxtek/files/xml_node_manage.h"

class KXUIEditDecodeListener;
class UiListener;
struct UETouchEvent;

/// Opens layouts: each becomes a surface, which a panel adds and whose touches it hears. Panels ask PanelLayout for
/// theirs.
///
/// File names count from the folder "pelkui", with or without a scheme. Files are parsed once a run: opening one again
/// and copying parts of it for the rows of a list read no file.
class KXUIEditDecode : public UIEditResourceUsers {
  public:
    /// Made on first use.
    static KXUIEditDecode* getInstance();
    /// For the application's exit. Surfaces that are still open live on, without touches.
    static void destoryInstance();
    /// Makes the effects of layouts; give it before the first use. Not owned: whoever gave it takes it back with null,
    /// when the loader is gone.
    static void setV2qStudio(GameStudio* studio);
    /// The world hears of all UI events here; null at start. Whoever sets it takes it out.
    static UiListener* ms_pTouchListener;

    KXUIEditDecode(const std::string& root, GameStudio* studio);
    ~KXUIEditDecode() override;

    // ---- Opening and closing ----

    /// The new surface, in the pool: it lives by the parent that it is added to. It is the current one from now on.
    /// Null when the file can't be read.
    TopUIEditNode* createFromFile(const std::string& path) override;
    void closeSurface(int id);  // takes it off the stage

    // ---- Open surfaces, in the order of their making. Names are those given to createFromFile; null for unknown ones.

    [[nodiscard]] TopUIEditNode* getSurfaceWithId(int id) const;
    [[nodiscard]] TopUIEditNode* getSurfaceWithName(const std::string& name) const;  // the first
    /// The one made last, or made current since.
    [[nodiscard]] TopUIEditNode* getCurSurface() const { return curSurface_; }
    /// The smallest number that no open surface has.
    [[nodiscard]] int requestAnSurfaceId() const;

    // ---- Copies: a part of a layout, built anew ----

    /// For the rows of a list: all widgets of the copy have `tag`, and their touches reach the surface's listener. They
    /// aren't among the surface's names; find them with findChild. In the pool; null when the surface has no such
    /// widget.
    engine::Node* copyWithSurface(TopUIEditNode* surface, const std::string& name, int tag);
    /// The same for an element of any layout.
    engine::Node* copyWithXmlAndSurface(const XMLNode* element, TopUIEditNode* surface, int tag);
    // The elements themselves, by the widget's name. Null when there is none.
    [[nodiscard]] static const XMLNode* findXmlNodeWithUEName(const XMLNode* element, const std::string& name);
    [[nodiscard]] static const XMLNode* findUEXmlNode(const TopUIEditNode* surface, const std::string& name);

    // ---- Listeners ----

    void addGlobalListener(KXUIEditDecodeListener* listener);
    void removeGlobalListener(KXUIEditDecodeListener* listener);

    // ---- The screen, in design units ----

    /// The whole of it, letter box included.
    [[nodiscard]] static engine::Size getRealUsedScreenSize();
    /// Where its corner lies, seen from the design's; negative with a letter box.
    [[nodiscard]] static engine::Point getRealZeroPositon();
    [[nodiscard]] static engine::Point getRealOffetPoint();  // the same way back
    /// Whether there is a letter box on one axis.
    [[nodiscard]] static bool isDirectinalViewPt();

    // ---- Names ----

    /// While a layout is read: enters the node among its names. False when the name is taken.
    bool addComponentToMap(const std::string& name, engine::Node* node);
    /// Takes the name from whoever has it. For nodes of panels that should be found like widgets.
    static bool addComponentToMap2(WidgetMap& map, const std::string& name, engine::Node* node);

    // ---- For the widgets and surfaces ----

    /// On, as at start: new surfaces lay their root where its anchor says. Off: where the layout puts it.
    [[nodiscard]] bool getIsEnableUiAnchor() const { return enableUiAnchor_; }

    // A touch on a widget, for those who listen to its surface.
    virtual void onTouchInUE(KXUIEComponent* widget, const UETouchEvent* event);  // the finger was lifted
    virtual void onTouchBeganInUE(KXUIEComponent* widget, const UETouchEvent* event);
    virtual void onTouchMovedInUE(KXUIEComponent* widget, const UETouchEvent* event);
    /// The root of another layout, whose widgets go into `names`; null when it can't be read.
    virtual engine::Node* fileNodeCreateFromFile(WidgetMap& names, const std::string& fileName);

    // ---- Only kept: nothing in the game calls these ----

    TopUIEditNode* createFromFile(const std::string& path, bool /*flag*/) { return createFromFile(path); }
    /// Parses the file and loads its pictures for a panel that comes soon.
    void preLoad(const std::string& path);
    /// Asks the surface to go after its next frame. By name it is the first one of that file, which must be there.
    void closeSurface(TopUIEditNode* surface);
    void closeSurface(const std::string& name);
    /// There must be one. The last of the others takes its place.
    void closeCurSurface();
    [[nodiscard]] std::list<TopUIEditNode*> getMultiSurfaceWithName(const std::string& name) const;
    [[nodiscard]] const std::list<TopUIEditNode*>& getAllSurface() const { return surfaces_; }
    [[nodiscard]] int getCurSurfaceId() const;  // there must be one
    void clearCurSurface() { curSurface_ = nullptr; }

    // False when there is no such surface: none is current then, but null changes nothing.
    bool setCurSurface(TopUIEditNode* surface);
    bool setCurSurfaceWithId(int id);
    bool setCurSurfaceWithName(const std::string& name);

    /// Rows with the tags from 0 on.
    std::vector<engine::Node*> copyWithSurfaceMulti(TopUIEditNode* surface, const std::string& name, int count);
    engine::Node* copyWithCurSurface(const std::string& name, int tag);

    // A part of another surface for the current one.
    engine::Node* copyWithSurfaceId(int id, const std::string& name, int tag);
    engine::Node* copyWithSurfaceName(const std::string& file, const std::string& name, int tag);
    // An element for another surface, which must be there.
    engine::Node* copyWithXmlAndSurfaceId(const XMLNode* element, int id, int tag);
    engine::Node* copyWithXmlAndSurfaceName(const XMLNode* element, const std::string& file, int tag);
    [[nodiscard]] const XMLNode* findUEXmlNode(int id, const std::string& name) const;
    [[nodiscard]] const XMLNode* findUEXmlNode(const std::string& file, const std::string& name) const;
    [[nodiscard]] const XMLNode* findCurUEXmlNode(const std::string& name) const;

    /// Of the current surface, which must have none yet.
    void setTouchListener(UIEditTouchListener* listener);
    void setTouchListener(int id, UIEditTouchListener* listener);
    void setEnableUiAnchor(bool on) { enableUiAnchor_ = on; }
    // What it was for a surface, which must be there.
    [[nodiscard]] bool getIsEnableUiAnchor(int id) const;
    [[nodiscard]] bool getIsEnableUiAnchor(const std::string& name) const;
    [[nodiscard]] static engine::Node* findNodeByName(const WidgetMap& map, const std::string& name);
    /// The file node around a node, or null.
    [[nodiscard]] static engine::Node* getParentFileNode(const engine::Node* node);

  protected:
    KXUIEComponent* createComponent(const XMLNode& element) override;
    engine::Node* convertToOtherStyle(KXUIEComponent* widget, const XMLNode* childs, bool& skip) override;
    KXUIEditRoot* createUIEditRoot(const XMLNode& element) override;
    UIEScrollPan* createUIEScrollPan(const XMLNode& element) override;
    KXUIFileNode* createUIEFileNode(const XMLNode& element) override;
    KXUIButton* createUIEButton(const XMLNode& element) override;
    KXUISwitchButton* createUIESwitchButton(const XMLNode& element) override;
    KXImageBox* createUIEImageBox(const XMLNode& element) override;
    KXUILabel* createUIELabel(const XMLNode& element) override;
    KXGauge* createUIEGauge(const XMLNode& element) override;
    KXCheckBox* createUIECheckBox(const XMLNode& element) override;
    KXUICanvas* createUIECanvas(const XMLNode& element) override;
    KXUITextInput* createUIETextInput(const XMLNode& element) override;
    KXUITextBox* createUIETextBox(const XMLNode& element) override;

  private:
    friend class TopUIEditNode;
    /// What is being built; restored when that is done, as layouts nest.
    struct Build {
        WidgetMap* names = nullptr;  // null: widgets are not registered
        int tag = 0;
    };
    class BuildScope;

    struct Opened {
        TopUIEditNode* surface = nullptr;
        KXUIEditRootExt* root = nullptr;  // null when the file has none
        long parsed = 0;                  // processor time
    };
    Opened open(const std::string& path);
    void tellGlobalListeners(void (KXUIEditDecodeListener::*what)(TopUIEditNode*), TopUIEditNode* surface);
    void removeSurfaceNode(TopUIEditNode* surface);

    XmlNodeManage documents_;
    std::list<TopUIEditNode*> surfaces_;
    std::set<KXUIEditDecodeListener*> globalListeners_;
    Build build_;
    bool enableUiAnchor_ = true;
};
