/*
 * Builds surfaces from layout documents, keeps a list of the open ones and carries touches from
 * their widgets to listeners. Opening a path loads its document, lists a new surface and builds
 * the widgets through the factory methods, while a BuildScope says which surface, name map and tag
 * they belong to. Widgets get the id of their surface, and a touch finds its way back through that
 * id. The list holds plain pointers, so a surface that goes away has to be taken out with
 * removeSurfaceNode; if the loader goes first, its destructor cuts the links from the other side.
 */
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"

#include <algorithm>
#include <ctime>
#include <functional>
#include <initializer_list>

#include "VarskMobileCom/Ui/ui_edit/canvas.h"
#include "VarskMobileCom/Ui/ui_edit/check_box.h"
#include "VarskMobileCom/Ui/ui_edit/edit_root.h"
#include "VarskMobileCom/Ui/ui_edit/file_node.h"
#include "VarskMobileCom/Ui/ui_edit/gauge.h"
#include "VarskMobileCom/Ui/ui_edit/label.h"
#include "VarskMobileCom/Ui/ui_edit/map_node.h"
#include "VarskMobileCom/Ui/ui_edit/pixel_button.h"
#include "VarskMobileCom/Ui/ui_edit/scroll_pan.h"
#include "VarskMobileCom/Ui/ui_edit/switch_button.h"
#include "VarskMobileCom/Ui/ui_edit/text_box.h"
#include "VarskMobileCom/Ui/ui_edit/text_input.h"
#include "VarskMobileCom/Ui/ui_edit/touch_listener.h"
#include "engine/base/log.h"
#include "engine/base/message_box.h"
#include "engine/run/director.h"
#include "kxtek/files/xml_node.h"
#include "kxtek/ui/each_listener.h"

namespace {

KXUIEditDecode* instance = nullptr;
// Read when getInstance creates the loader. Setting another studio later does not change an
// instance that exists already.
GameStudio* studioOfInstance = nullptr;

// Callers don't rely on this ending the call: the lookups go on afterwards to return null or
// false.
void reportMistake(const char* function, int line) {
    engine::assertionFailed("VarskMobileCom/Ui/ui_edit/UIEditTL", function, line);
}

/// Widgets don't know that their loader dies before them.
void forgetLoader(const engine::Node& node, const KXUIEdit* loader) {
    // Goes through the whole tree below the node. A widget of another loader keeps its pointer,
    // but its children are still visited, since they may belong to this one.
    node.eachChild([=](engine::Node* child) {
        auto* const widget = dynamic_cast<KXUIEComponent*>(child);
        if (widget && widget->getMyEdit() == loader) widget->setMyEdit(nullptr);
        forgetLoader(*child, loader);
    });
}

/// Calls a surface's listener several times, until it closes the surface or itself.
void tellInTurn(const TopUIEditNode& surface,
                std::initializer_list<std::function<void(UIEditTouchListener& listener)>> calls) {
    // The listener and the running state are noted before the first call and compared before each
    // one. If the first call replaces the listener or takes the surface off the stage, the rest
    // are dropped. Comparing with the state at the start, not with true, lets a surface that was
    // not running get its calls too. The caller must keep the surface alive throughout.
    UIEditTouchListener* const listener = surface.getTouchListener();
    const bool onStage = surface.isRunning();
    for (const auto& call : calls)
        if (listener && surface.getTouchListener() == listener && surface.isRunning() == onStage) call(*listener);
}

}  // namespace

// One listener for the surfaces together. It gets names instead of pointers, at the end of
// onTouchInUE.
UiListener* KXUIEditDecode::ms_pTouchListener = nullptr;

KXUIEditDecode* KXUIEditDecode::getInstance() {
    if (!instance) instance = new KXUIEditDecode("pelkui", studioOfInstance);
    return instance;
}

// The pointer is cleared before the destructor runs, so code reached from there can't get the
// dying loader from getInstance. A second call deletes null, which does nothing.
void KXUIEditDecode::destoryInstance() { delete std::exchange(instance, nullptr); }

void KXUIEditDecode::setV2qStudio(GameStudio* studio) {
    // Changing the studio takes two steps: set null first, then the new one. Going straight from
    // one to another is reported, though the new one is still taken.
    if (studioOfInstance && studio) reportMistake(__func__, 526);
    studioOfInstance = studio;
}

KXUIEditDecode::KXUIEditDecode(const std::string& root, GameStudio* studio) : UIEditResourceUsers(root, studio) {}

KXUIEditDecode::~KXUIEditDecode() {
    // Surfaces can outlive the loader, so neither they nor the widgets in them may keep a pointer
    // to it.
    for (TopUIEditNode* const surface : surfaces_) {
        surface->owner_ = nullptr;
        forgetLoader(*surface, this);
    }
}

// ---- Opening ----

/// Says what is being built, and brings back what was.
class KXUIEditDecode::BuildScope {
  public:
    // The exchanges put the new values in the loader and keep the old ones here. Scopes can
    // therefore nest, as when a layout that is being built pulls in another file.
    BuildScope(KXUIEditDecode& loader, TopUIEditNode* surface, Build build)
        : loader_(loader),
          surface_(std::exchange(loader.curSurface_, surface)),
          build_(std::exchange(loader.build_, build)) {}
    ~BuildScope() {
        loader_.curSurface_ = surface_;
        loader_.build_ = build_;
    }
    // A copy would put the old values back twice, the second time perhaps in the middle of another
    // build.
    BuildScope(const BuildScope&) = delete;
    BuildScope& operator=(const BuildScope&) = delete;

  private:
    KXUIEditDecode& loader_;
    TopUIEditNode* surface_;
    Build build_;
};

TopUIEditNode* KXUIEditDecode::createFromFile(const std::string& path) {
    // Whole milliseconds of processor time, rounded down. With a million ticks to the second, 2500
    // ticks give 2 and 900 give 0, and at 0 nothing is logged.
    const auto milliseconds = [](std::clock_t ticks) { return static_cast<unsigned>(ticks * 1000 / CLOCKS_PER_SEC); };
    const std::clock_t start = std::clock();
    const Opened opened = open(path);
    if (!opened.surface) {
        engine::logWarning("no layout %s", path.c_str());
        return nullptr;
    }
    const std::clock_t end = std::clock();
    if (milliseconds(end - start) > 0)
        engine::logInfo("Delay info ===== UI :: %s : use time = %u(ms) xml = %u(ms) init = %u(ms)",
                        opened.surface->getConfigXmlPath().c_str(), milliseconds(end - start),
                        milliseconds(opened.parsed - start), milliseconds(end - opened.parsed));
    opened.surface->adapUERoot(opened.root);
    // The scope inside open has brought back the surface that was current before, so the new one
    // is made current here.
    return curSurface_ = opened.surface;
}

// The surface that this builds is handed to nobody and does not become the current one.
void KXUIEditDecode::preLoad(const std::string& path) { open(path); }

KXUIEditDecode::Opened KXUIEditDecode::open(const std::string& path) {
    const std::size_t scheme = path.find("://");
    const std::size_t name = scheme == std::string::npos ? 0 : scheme + 3;
    setRoot(path.substr(0, name) + getOrigenRoot());
    const std::string file = getRoot() + "/" + path.substr(name);
    Opened opened;
    if (const XMLNode* const document = documents_.addXmlNode(file.c_str())) {
        opened.parsed = std::clock();
        // The id is chosen before the surface joins the list. It joins before its widgets are
        // built, so that a lookup by id finds it during the build.
        opened.surface = engine::autoreleased(new TopUIEditNode(this, requestAnSurfaceId(), {path, file, document}));
        surfaces_.push_back(opened.surface);
        // Names go into the map of the surface itself, and the tag is 0. The scope ends with this
        // block and brings back what was current.
        const BuildScope scope(*this, opened.surface, {&opened.surface->getNodeMap(), 0});
        opened.root = dynamic_cast<KXUIEditRootExt*>(createFromDocument(file, *document));
    }
    // Reached whether or not the document was found, so the scheme of one path doesn't stay on for
    // the next.
    setRoot(getOrigenRoot());
    return opened;
}

engine::Node* KXUIEditDecode::fileNodeCreateFromFile(WidgetMap& names, const std::string& fileName) {
    // Uses the root of the moment: during open that includes the scheme of the outer layout, so a
    // file pulled in comes from the same place.
    const std::string file = getRoot() + "/" + fileName;
    const XMLNode* const document = fileName.empty() ? nullptr : documents_.addXmlNode(file.c_str());
    if (!document) return nullptr;
    // The widgets belong to the same surface and take the tag of the build around them, but their
    // names go into a map of their own. The same name in two files doesn't clash.
    const BuildScope scope(*this, curSurface_, {&names, build_.tag});
    auto* const root = dynamic_cast<KXUIEditRootExt*>(createFromDocument(file, *document));
    if (root) root->setEnable(false);
    return root;
}

// ---- Closing ----

void KXUIEditDecode::closeSurface(TopUIEditNode* surface) { surface->setClose(true); }

void KXUIEditDecode::closeSurface(const std::string& name) {
    // With several surfaces of one name this takes the one opened first, as new ones are added at
    // the back.
    if (TopUIEditNode* const surface = getSurfaceWithName(name))
        surface->setClose(true);
    else
        reportMistake(__func__, 775);
}

void KXUIEditDecode::closeSurface(int id) {
    // Unlike closing by name, an unknown id is passed over without a report, and the surface is
    // also taken from its parent at once.
    TopUIEditNode* const surface = getSurfaceWithId(id);
    if (!surface) return;
    surface->setClose(true);
    surface->safeRemoveFromParent();
}

void KXUIEditDecode::closeCurSurface() {
    if (!curSurface_) return;
    curSurface_->safeRemoveFromParent();
    const auto next = std::find_if(surfaces_.rbegin(), surfaces_.rend(),
                                   [this](const TopUIEditNode* surface) { return surface != curSurface_; });
    if (next != surfaces_.rend()) curSurface_ = *next;
}

void KXUIEditDecode::removeSurfaceNode(TopUIEditNode* surface) {
    // Taken out before the listeners are told, so their lookups no longer find it. If it was the
    // current one, the latest of those still open takes its place.
    surfaces_.remove(surface);
    if (curSurface_ == surface) curSurface_ = surfaces_.empty() ? nullptr : surfaces_.back();
    tellGlobalListeners(&KXUIEditDecodeListener::onDestorySurface, surface);
}

void KXUIEditDecode::tellGlobalListeners(void (KXUIEditDecodeListener::*what)(TopUIEditNode*), TopUIEditNode* surface) {
    // The member pointer picks the callback, so one loop can serve different notices.
    eachListener(globalListeners_, [=](KXUIEditDecodeListener* listener) { (listener->*what)(surface); });
}

// ---- Open surfaces ----

int KXUIEditDecode::requestAnSurfaceId() const {
    // Gives the lowest free number: with 0, 1 and 3 open the next is 2. Numbers come back into use
    // after closing, so an id that was kept too long can lead to a later surface.
    int id = 0;
    while (getSurfaceWithId(id)) ++id;
    return id;
}

TopUIEditNode* KXUIEditDecode::getSurfaceWithId(int id) const {
    const auto found = std::find_if(surfaces_.begin(), surfaces_.end(),
                                    [=](const TopUIEditNode* surface) { return surface->getId() == id; });
    return found == surfaces_.end() ? nullptr : *found;
}

TopUIEditNode* KXUIEditDecode::getSurfaceWithName(const std::string& name) const {
    const auto found = std::find_if(surfaces_.begin(), surfaces_.end(), ScreenNodeFinder(name));
    return found == surfaces_.end() ? nullptr : *found;
}

std::list<TopUIEditNode*> KXUIEditDecode::getMultiSurfaceWithName(const std::string& name) const {
    std::list<TopUIEditNode*> found;
    std::copy_if(surfaces_.begin(), surfaces_.end(), std::back_inserter(found), ScreenNodeFinder(name));
    return found;
}

// There must be a current surface when this is called.
int KXUIEditDecode::getCurSurfaceId() const { return curSurface_->getId(); }

bool KXUIEditDecode::setCurSurface(TopUIEditNode* surface) {
    // Null leaves the current surface as it was. The forms by id and by name differ: when they
    // find nothing, there is no current surface afterwards.
    if (surface) curSurface_ = surface;
    return surface != nullptr;
}

bool KXUIEditDecode::setCurSurfaceWithId(int id) { return (curSurface_ = getSurfaceWithId(id)) != nullptr; }

bool KXUIEditDecode::setCurSurfaceWithName(const std::string& name) {
    return (curSurface_ = getSurfaceWithName(name)) != nullptr;
}

// ---- Copies ----

const XMLNode* KXUIEditDecode::findXmlNodeWithUEName(const XMLNode* element, const std::string& name) {
    // Searches in depth, an element before its children and those in document order, so the first
    // of several equal names wins. A null element comes straight back as null.
    if (!element || element->getAttribute("name") == name) return element;
    const XMLNode* const childs = element->findChild("childs");
    if (!childs) return nullptr;
    for (const XMLNode* const child : *childs)
        if (const XMLNode* const found = findXmlNodeWithUEName(child, name)) return found;
    return nullptr;
}

const XMLNode* KXUIEditDecode::findUEXmlNode(const TopUIEditNode* surface, const std::string& name) {
    return surface ? findXmlNodeWithUEName(surface->getXmlNode(), name) : nullptr;
}

const XMLNode* KXUIEditDecode::findUEXmlNode(int id, const std::string& name) const {
    const TopUIEditNode* const surface = getSurfaceWithId(id);
    // After the report the search goes on with a null surface and so gives null.
    if (!surface) reportMistake(__func__, 158);
    return findUEXmlNode(surface, name);
}

const XMLNode* KXUIEditDecode::findUEXmlNode(const std::string& file, const std::string& name) const {
    const TopUIEditNode* const surface = getSurfaceWithName(file);
    if (!surface) reportMistake(__func__, 174);
    return findUEXmlNode(surface, name);
}

const XMLNode* KXUIEditDecode::findCurUEXmlNode(const std::string& name) const {
    return findUEXmlNode(curSurface_, name);
}

engine::Node* KXUIEditDecode::copyWithXmlAndSurface(const XMLNode* element, TopUIEditNode* surface, int tag) {
    if (!element || !surface) return nullptr;
    // Without a name map the copies are not registered: a lookup by name still gives the original
    // widget. The tag is what tells copies apart.
    const BuildScope scope(*this, surface, {nullptr, tag});
    return readInternal(*element);
}

engine::Node* KXUIEditDecode::copyWithSurface(TopUIEditNode* surface, const std::string& name, int tag) {
    return copyWithXmlAndSurface(findUEXmlNode(surface, name), surface, tag);
}

std::vector<engine::Node*> KXUIEditDecode::copyWithSurfaceMulti(TopUIEditNode* surface, const std::string& name,
                                                                int count) {
    std::vector<engine::Node*> copies;
    // The tag is the number of the copy: a count of 3 gives tags 0, 1 and 2. A copy that fails is
    // left out, so the result can be shorter than the count.
    for (int tag = 0; tag < count; ++tag)
        if (engine::Node* const copy = copyWithSurface(surface, name, tag)) copies.push_back(copy);
    return copies;
}

engine::Node* KXUIEditDecode::copyWithCurSurface(const std::string& name, int tag) {
    return copyWithSurface(curSurface_, name, tag);
}

engine::Node* KXUIEditDecode::copyWithSurfaceId(int id, const std::string& name, int tag) {
    // The element comes from the surface with this id, but the copy is built for the current one.
    // Its widgets carry the id of the current surface, and their touches go to the listener there.
    return copyWithXmlAndSurface(findUEXmlNode(id, name), curSurface_, tag);
}

engine::Node* KXUIEditDecode::copyWithSurfaceName(const std::string& file, const std::string& name, int tag) {
    return copyWithXmlAndSurface(findUEXmlNode(file, name), curSurface_, tag);
}

engine::Node* KXUIEditDecode::copyWithXmlAndSurfaceId(const XMLNode* element, int id, int tag) {
    // Here the id names the surface that the copy will belong to, not the one that the element is
    // from.
    TopUIEditNode* const surface = getSurfaceWithId(id);
    if (!surface) reportMistake(__func__, 731);
    return copyWithXmlAndSurface(element, surface, tag);
}

engine::Node* KXUIEditDecode::copyWithXmlAndSurfaceName(const XMLNode* element, const std::string& file, int tag) {
    TopUIEditNode* const surface = getSurfaceWithName(file);
    if (!surface) reportMistake(__func__, 738);
    return copyWithXmlAndSurface(element, surface, tag);
}

// ---- Widgets ----

KXUIEComponent* KXUIEditDecode::createComponent(const XMLNode& element) {
    KXUIEComponent* const widget = KXUIEdit::createComponent(element);
    if (!widget) return nullptr;
    // Touches look their surface up by this id. Outside a build with a current surface the widget
    // keeps the id it was made with.
    if (curSurface_) widget->setId(curSurface_->getId());
    widget->setTag(build_.tag);
    return widget;
}

engine::Node* KXUIEditDecode::convertToOtherStyle(KXUIEComponent* widget, const XMLNode* /*childs*/, bool& skip) {
    skip = false;
    // Widgets enter the name map here, if the build has one. The widget itself is returned
    // unchanged.
    addComponentToMap(widget->getName(), widget);
    return widget;
}

// These factories return autoreleased widgets, so one that nobody adds or holds goes away with the
// pool. Most pick their class by the kind of element alone; buttons and image boxes look at the
// name as well.
KXUIEditRoot* KXUIEditDecode::createUIEditRoot(const XMLNode&) { return engine::autoreleased(new KXUIEditRootExt); }
UIEScrollPan* KXUIEditDecode::createUIEScrollPan(const XMLNode&) { return engine::autoreleased(new UIEScrollPanExt); }
KXUIFileNode* KXUIEditDecode::createUIEFileNode(const XMLNode&) { return engine::autoreleased(new KXUIFileNodeExt); }
KXUIButton* KXUIEditDecode::createUIEButton(const XMLNode& element) {
    // The start of the name in the layout decides: "ditu_3" becomes a pixel button, while
    // "my_ditu" stays a plain one. Renaming such a widget in a layout changes its class.
    if (element.getAttribute("name").starts_with("ditu")) return engine::autoreleased(new UEPPixelButton);
    return engine::autoreleased(new KXUIButtonExt);
}
KXUISwitchButton* KXUIEditDecode::createUIESwitchButton(const XMLNode&) {
    return engine::autoreleased(new KXUISwitchButtonExt);
}
KXImageBox* KXUIEditDecode::createUIEImageBox(const XMLNode& element) {
    // Chosen by the start of the name, as with buttons: "dalu1" becomes a map node.
    if (element.getAttribute("name").starts_with("dalu")) return engine::autoreleased(new KXUIMapNode);
    return engine::autoreleased(new KXImageBoxExt);
}
KXUILabel* KXUIEditDecode::createUIELabel(const XMLNode&) { return engine::autoreleased(new KXUIPLabelExt); }
KXGauge* KXUIEditDecode::createUIEGauge(const XMLNode&) { return engine::autoreleased(new KXGaugeExt); }
KXCheckBox* KXUIEditDecode::createUIECheckBox(const XMLNode&) { return engine::autoreleased(new KXCheckBoxExt); }
KXUICanvas* KXUIEditDecode::createUIECanvas(const XMLNode&) { return engine::autoreleased(new KXUICanvasExt); }
KXUITextInput* KXUIEditDecode::createUIETextInput(const XMLNode&) { return engine::autoreleased(new KXUITextInputExt); }
KXUITextBox* KXUIEditDecode::createUIETextBox(const XMLNode&) { return engine::autoreleased(new KXUITextBoxExt); }

// ---- Names ----

bool KXUIEditDecode::addComponentToMap(const std::string& name, engine::Node* node) {
    // The first widget of a name keeps it: a second one is not entered and gives false, as does a
    // build without a map.
    return build_.names && build_.names->try_emplace(name, node).second;
}

bool KXUIEditDecode::addComponentToMap2(WidgetMap& map, const std::string& name, engine::Node* node) {
    // In contrast to addComponentToMap, a later node takes the name over from an earlier one.
    map[name] = node;
    return true;
}

engine::Node* KXUIEditDecode::findNodeByName(const WidgetMap& map, const std::string& name) {
    const auto found = map.find(name);
    return found == map.end() ? nullptr : found->second.get();
}

engine::Node* KXUIEditDecode::getParentFileNode(const engine::Node* node) {
    // Starts above the node, so a file node gets the one around it and not itself. Null when there
    // is none up to the top.
    engine::Node* parent = node->getParent();
    while (parent && !dynamic_cast<KXUIFileNode*>(parent)) parent = parent->getParent();
    return parent;
}

// ---- Touches ----

void KXUIEditDecode::addGlobalListener(KXUIEditDecodeListener* listener) { globalListeners_.insert(listener); }

void KXUIEditDecode::removeGlobalListener(KXUIEditDecodeListener* listener) { globalListeners_.erase(listener); }

void KXUIEditDecode::setTouchListener(UIEditTouchListener* listener) {
    // Meant for a current surface that has no listener yet. Otherwise the call is reported, but a
    // listener that is there is still replaced.
    if (!curSurface_ || curSurface_->getTouchListener()) reportMistake(__func__, 364);
    if (curSurface_) curSurface_->setTouchListener(listener);
}

void KXUIEditDecode::setTouchListener(int id, UIEditTouchListener* listener) {
    // Replaces a listener without a report and ignores an unknown id.
    if (TopUIEditNode* const surface = getSurfaceWithId(id)) surface->setTouchListener(listener);
}

void KXUIEditDecode::onTouchInUE(KXUIEComponent* widget, const UETouchEvent* event) {
    // Listeners may close the surface or remove the widget, so both are held until the end of the
    // call.
    const engine::Ref<TopUIEditNode> surface = getSurfaceWithId(widget->getId());
    if (!surface) return;
    const engine::Ref<KXUIEComponent> held(widget);
    eachListener(globalListeners_, [&](KXUIEditDecodeListener* listener) {
        // Asked again before each listener, because one of them may switch the touches of this
        // surface off. That also keeps the touch from the listeners after it.
        if (!surface->isForceDisableAllTouch()) listener->onTouchFromUEDecode(surface.get(), widget);
    });
    // Without a listener of its own the surface ends the matter here, so ms_pTouchListener doesn't
    // hear of the touch either.
    if (surface->isForceDisableAllTouch() || !surface->getTouchListener()) return;
    // Copied before the calls, so the later ones report the name that the widget had when it was
    // touched.
    const std::string name = widget->getName();
    tellInTurn(*surface, {[&](UIEditTouchListener& listener) { listener.onTouchInUE(surface.get(), widget); },
                          [&](UIEditTouchListener& listener) { listener.onTouchInUE(name, widget); },
                          [&](UIEditTouchListener& listener) { listener.onTouchInUE(name, widget, event); }});
    // A tap that closed its panel counts too: guides wait for those.
    if (!ms_pTouchListener) return;
    // Read after the listeners have run, so a switch that they turned back is reported in its
    // final state.
    const auto* const toggle = dynamic_cast<const KXUISwitchButtonExt*>(widget);
    const char* const what = !toggle ? "touchEnd" : toggle->getSelected() ? "selectTrue" : "selectFalse";
    ms_pTouchListener->uiEventCallBack(surface->getConfigXmlName(), name, what);
}

void KXUIEditDecode::onTouchBeganInUE(KXUIEComponent* widget, const UETouchEvent* event) {
    const engine::Ref<TopUIEditNode> surface = getSurfaceWithId(widget->getId());
    if (!surface) return;
    const engine::Ref<KXUIEComponent> held(widget);
    // The beginning of a touch goes to the listener of the surface; the global ones and
    // ms_pTouchListener are not told.
    tellInTurn(*surface,
               {[&](UIEditTouchListener& listener) { listener.onTouchBeganInUE(surface.get(), widget); },
                [&](UIEditTouchListener& listener) { listener.onTouchBeganInUE(surface.get(), widget, event); }});
}

void KXUIEditDecode::onTouchMovedInUE(KXUIEComponent* widget, const UETouchEvent* event) {
    const engine::Ref<TopUIEditNode> surface = getSurfaceWithId(widget->getId());
    // There is a single call to make, so the checks between calls that tellInTurn does are not
    // needed.
    if (surface && surface->getTouchListener())
        surface->getTouchListener()->onTouchMovedIUE(surface.get(), widget, event);
}

// ---- The screen ----

engine::Size KXUIEditDecode::getRealUsedScreenSize() {
    // Turns the part of the screen outside the view into design units and adds it to the design
    // size. With a design width of 480, a view of 960 and a screen of 1136, the scale is 2 and the
    // extra 176 count as 88, which gives 568. An axis where the view fills the screen keeps its
    // design length.
    const engine::Director& director = engine::Director::get();
    const engine::Size& design = director.getWinSize();
    const engine::Size& view = director.getViewScaleSize();
    const engine::Size& screen = director.getUISize();
    return {design.width + (screen.width - view.width) / (view.width / design.width),
            design.height + (screen.height - view.height) / (view.height / design.height)};
}

engine::Point KXUIEditDecode::getRealZeroPositon() {
    // The screen corner as seen from the view: an offset of 44 puts it at -44.
    const engine::Point offset = getRealOffetPoint();
    return {-offset.x, -offset.y};
}

engine::Point KXUIEditDecode::getRealOffetPoint() {
    const engine::Director& director = engine::Director::get();
    const engine::Point scale = director.getViewScale();
    // The view position is in screen units; dividing by the scale gives design units. A view that
    // starts at 88 with a scale of 2 has an offset of 44.
    return {director.getViewPosition().x / scale.x, director.getViewPosition().y / scale.y};
}

bool KXUIEditDecode::isDirectinalViewPt() {
    const engine::Point& position = engine::Director::get().getViewPosition();
    // True when the view is moved along exactly one axis. At the corner, or moved along both, it
    // is false.
    return (position.x == 0) != (position.y == 0);
}

bool KXUIEditDecode::getIsEnableUiAnchor(int id) const {
    const TopUIEditNode* const surface = getSurfaceWithId(id);
    if (!surface) reportMistake(__func__, 563);
    // False also stands for a surface that isn't open, after the report.
    return surface && surface->getIsEnableUiAnchor();
}

bool KXUIEditDecode::getIsEnableUiAnchor(const std::string& name) const {
    const TopUIEditNode* const surface = getSurfaceWithName(name);
    if (!surface) reportMistake(__func__, 575);
    return surface && surface->getIsEnableUiAnchor();
}
