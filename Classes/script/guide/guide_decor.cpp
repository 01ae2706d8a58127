/*
 * Puts pictures, texts, talk boards and animations on the scene's plot layers and takes them away
 * again. The static adders share one helper that places a node by its corner, and later calls find
 * some of those nodes again by tag. Only animations are remembered in the object, so that they can
 * be removed on their own. Clearing empties the layers except for masks, then resets the masks.
 */
#include "Classes/script/guide/guide_decor.h"

#include "Classes/app/game_scene.h"
#include "Classes/script/guide/color_mask.h"
#include "Classes/script/guide/guide_masks.h"
#include "Classes/script/script_services.h"
#include "Classes/ui/kit/text.h"
#include "Classes/ui/text/kx_text_show.h"
#include "Classes/ui/util/ui_functions.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "VarskMobileCom/Ui/ui_edit/simple_animat.h"
#include "engine/nodes/sprite.h"
#include "kxtek/resource/resource_manager.h"

namespace {

// Used as child orders: on a layer, labels go over guide pictures and animations over both. The
// second picture brings its own order instead.
enum GuideOrder { kGuidePictureOrder = 10, kGuideLabelOrder = 11, kGuideAnimationOrder = 12 };
// The tags are how addGuideLable finds its picture and removeGuideTalk2 its board, so adding and
// finding must use the same one.
enum GuideTag { kTalkBoardTag = 101, kSecondPictureTag = 988, kGuidePictureTag = 998 };
enum GuideTable { kPlotTexts = 22, kGuideTexts = 23 };

engine::Node* currentPlotLayer() {
    const GameScene* const scene = GameScene::getInstance();
    return scene ? scene->getPlotLayer() : nullptr;
}

engine::Node* plotLayer(bool second) {
    const GameScene* const scene = GameScene::getInstance();
    return scene ? scene->getPlotLayer(second) : nullptr;
}

template <class Kind>
Kind* addToPlotLayer(Kind* made, float x, float y, int order, int tag = engine::Node::kNoTag) {
    engine::Node* const node = made;
    engine::Node* const layer = currentPlotLayer();
    // A picture that failed to load and a scene without a layer both end here, so callers can pass
    // on what they got without a test.
    if (!node || !layer) return nullptr;
    node->setAnchorPoint({0, 0});
    node->setPosition({x, y});
    layer->addChild(node, order, tag);
    return made;
}

engine::Sprite* guidePicture(const std::string& path) {
    engine::Sprite* const picture = UIResourcesManage::spriteWithFile(path);
    if (picture) picture->setFlipY(true);  // upright where y points down
    return picture;
}

KXTextShow* guideWords(const std::string& text, float width) {
    // The width loses its fraction: 199.9 becomes 199.
    KXTextShow* const label = KXTextShow::node(static_cast<int>(width), 0, Color(0, 0, 0, 1));
    label->getLayer()->setKeepWords(true);
    label->addText(markup(text));
    // The extent is known only once the text is in. Without this size the centred anchor in
    // writeOn would not put the words in the middle of the picture.
    label->setContentSize({label->getLayer()->getContentWidth(), label->getLayer()->getContentHeight()});
    return label;
}

KXTextShow* writeOn(engine::Node* picture, const std::string& text, float width) {
    if (!picture) return nullptr;
    KXTextShow* const label = guideWords(text, width);
    label->setAnchorPoint({0.5f, 0.5f});
    label->setPosition(middleOf(picture));
    picture->addChild(label, kGuideLabelOrder);
    return label;
}

// A mask among the children stays, since guideMasks hides and reuses it. Other children go at
// once, but the pool holds them a little longer.
void removeUnlessMask(engine::Node* child) {
    if (dynamic_cast<ColorMask*>(child)) return;
    child->retain();  // it may be telling of a tap
    child->autorelease();
    child->removeFromParent();
}

}  // namespace

GuideDecor::GuideDecor() = default;

GuideDecor::~GuideDecor() = default;

engine::Sprite* GuideDecor::addGuidePic(const std::string& path, float x, float y) {
    return addToPlotLayer(guidePicture(path), x, y, kGuidePictureOrder, kGuidePictureTag);
}

// The z serves as child order and is cut to a whole number, so 12.9 becomes 12.
engine::Sprite* GuideDecor::addGuidePic2(const std::string& path, float x, float y, float z) {
    return addToPlotLayer(guidePicture(path), x, y, static_cast<int>(z), kSecondPictureTag);
}

// Needs a picture from addGuidePic on the layer that is current now, otherwise the answer is null.
// The last two numbers are ignored, as the label is always centred.
KXTextShow* GuideDecor::addGuideLable(const std::string& text, float width, float, float) {
    const engine::Node* const layer = currentPlotLayer();
    return writeOn(layer ? layer->getChildByTag(kGuidePictureTag) : nullptr, text, width);
}

KXTextShow* GuideDecor::addGuideLable2(const std::string& text, float width, float x, float y) {
    return addToPlotLayer(guideWords(text, width), x, y, kGuideLabelOrder);
}

void GuideDecor::addGuideTalk(KXTextShow* label, const std::string& text) {
    if (label) label->addText(markup(text));
}

void GuideDecor::addGuideTalk2(float width, float x, float y, int textId, float, float) {
    // Turns a y counted from below into one counted from above: with a screen 640 high, 200
    // becomes 440.
    const float top = KXUIEditDecode::getRealUsedScreenSize().height - y;
    engine::Sprite* const board =
        addToPlotLayer(guidePicture("pelkui/res/picture/juqing/ban1.png"), x, top, kGuidePictureOrder, kTalkBoardTag);
    writeOn(board, kxStringFormat("<f><a size=20 color=\"FFE0D8C7\">{0%s}</a></f>", getGuideStr(textId)), width);
}

// Looks on both layers, because the current one may have changed since the board was added.
void GuideDecor::removeGuideTalk2() {
    for (const bool second : {true, false})
        if (engine::Node* const layer = plotLayer(second)) layer->removeChildByTag(kTalkBoardTag);
}

std::string GuideDecor::getGuideStr(int id) { return TextId{kGuideTexts, id}.str(); }

std::string GuideDecor::getPlotStr(int id) { return TextId{kPlotTexts, id}.str(); }

engine::Node* GuideDecor::addUIAnimation(const std::string& path, const std::string& sprite, float x, float y,
                                         bool loop) {
    SimpleAnimat* const animation =
        addToPlotLayer(SimpleAnimat::createFromPathAndSrcId(YQResourceManager::getInstance(), path, sprite), x, y,
                       kGuideAnimationOrder);
    if (!animation) return nullptr;
    animation->setAnimateWithIndex(0);
    animation->setEnableCyc(loop);
    animation->play(/*restart=*/true);
    // The list holds a reference, so the animation can still be removed or sorted out after its
    // layer was emptied.
    return uiAnimations_.emplace_back(animation).get();
}

void GuideDecor::clearUIAnimation() {
    // The member is emptied before the loop, so the loop does not depend on it if a removal leads
    // back here.
    for (const auto& animation : std::exchange(uiAnimations_, {})) animation->removeFromParent();
}

// The callers pick the layers before clear hides the masks, because which layer is current can
// depend on the mask shown. If both are the same layer, the second pass does no harm.
void GuideDecor::clearGuide() { clear({currentPlotLayer(), plotLayer(/*second=*/true)}); }

void GuideDecor::clearBothLayers() { clear({plotLayer(/*second=*/false), plotLayer(/*second=*/true)}); }

void GuideDecor::clear(std::initializer_list<const engine::Node*> layers) {
    scriptServices::setAutoFight(true);  // the script may have taken its pictures away itself
    bool hadAny = false;
    for (const engine::Node* const layer : layers) {
        // A layer that holds just a mask still counts as filled, so the holes get closed.
        if (!layer || layer->getChildrenCount() == 0) continue;
        hadAny = true;
        layer->eachChild(removeUnlessMask);
    }
    // With both layers empty, masks and holes stay as they are; only the automatic fight has been
    // switched on.
    if (!hadAny) return;
    // Forgets the animations that were just taken off, and any that lost their parent earlier.
    // Those still lying on another node stay listed for clearUIAnimation.
    std::erase_if(uiAnimations_, [](const auto& animation) { return !animation->getParent(); });
    guideMasks::createColorMask();
}
