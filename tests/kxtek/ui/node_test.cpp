/*
 * Checks the order in which a KXNode draws itself and its children, what a leaf does to the
 * matrix, what copyNode carries over, and when the safe removals take effect. The drawing tests
 * use small subclasses that record what visit calls on them. The removal tests need a stage and
 * its frames, because there the request and its effect lie apart.
 */
#include "kxtek/ui/node.h"

#include <functional>

#include "engine/gl/matrix.h"
#include "kxtek/ui/node_leaf.h"
#include "tests/kxtek/ui/ui_test.h"

namespace {

using engine::Ref;

/// Writes what happens to it into a story, one letter an event.
struct Told : KXNode {
    // Only a reference to the story is kept, so parent and children write into one string and
    // their order can be read from it.
    Told(std::string& words, std::string self, std::string before = "", std::string after = "")
        : story(words), drawn(std::move(self)), first(std::move(before)), last(std::move(after)) {}
    void beforeVisit() override {
        story += first;
        KXNode::beforeVisit();
    }
    void draw() override { story += drawn; }
    void drawAfter() override { story += last; }
    std::string& story;
    const std::string drawn, first, last;
};

TEST(KXNodeTest, DrawsItselfBeforeAllItsChildren) {
    const engine::AutoreleasePool pool;
    std::string story;
    const auto parent = Ref<Told>::adopt(new Told(story, "P", "(", ")"));
    // The child with the higher z goes in first, so that the order of adding can't pass for the
    // order of drawing.
    parent->addChild(engine::autoreleased(new Told(story, "z")), 3);
    parent->addChild(engine::autoreleased(new Told(story, "a")), -1);

    parent->visit();
    // visit draws the parent before even the child at -1.
    EXPECT_EQ(std::exchange(story, ""), "(Paz)");
    parent->setVisible(false);
    parent->visit();
    EXPECT_EQ(std::exchange(story, ""), "");
    // visitSelf works on the hidden node as well. It puts the child at -1 before the parent and
    // leaves out beforeVisit and drawAfter, hence no brackets.
    parent->visitSelf();
    EXPECT_EQ(story, "aPz");
}

struct Leaf : KXNodeLeaf {
    void draw() override { matrix = engine::modelViewMatrix(); }
    engine::Matrix4 matrix;
};

TEST(KXNodeTest, ALeafIsOnlyMoved) {
    const engine::AutoreleasePool pool;
    Leaf leaf;
    leaf.setPosition({5, 7});
    leaf.setRotation(90);
    leaf.setScale(3);
    // Starting from the identity, the matrix seen in draw is the leaf's own doing: the translation
    // by 5, 7 without rotation or scale. The second check shows that visit puts the old matrix
    // back.
    engine::loadMatrix({});
    leaf.visit();
    EXPECT_EQ(leaf.matrix.m, engine::Matrix4::translation(5, 7, 0).m);
    EXPECT_EQ(engine::modelViewMatrix().m, engine::Matrix4().m);
}

TEST(KXNodeTest, CopiesGeometryToItsOwnKindOnly) {
    const engine::AutoreleasePool pool;
    KXNode node;
    node.setPosition(3, 4);
    node.setScaleX(2);
    node.setRect({1, 2, 3, 4});
    node.setTag(9);
    node.setVisible(false);
    KXNode copy;
    node.copyNode(&copy);
    EXPECT_EQ(copy.getPosition(), (engine::Point{3, 4}));
    EXPECT_EQ(copy.getScaleX(), 2);
    EXPECT_EQ(copy.getRect(), engine::Rect(1, 2, 3, 4));
    EXPECT_EQ(copy.getTag(), 9);
    EXPECT_FALSE(copy.isVisible());
    // A target that is a plain engine::Node is left untouched, so its position stays at the
    // origin.
    engine::Node other;
    node.copyNode(&other);
    EXPECT_EQ(other.getPosition(), engine::Point());
}

class SafeRemovalTest : public UITest {};

TEST_F(SafeRemovalTest, HappensOnTheNextTickAsTheLastCallSaid) {
    const struct {
        const char* what;
        std::function<void(KXNode&)> ask;
        bool staysOnStage;
        std::size_t children;
    } kCases[] = {
        {"the node", [](KXNode& node) { node.safeRemoveFromParent(true); }, false, 1},
        {"its children", [](KXNode& node) { node.safeRemoveAllChildren(true); }, true, 0},
        {"the node after all",
         [](KXNode& node) {
             node.safeRemoveAllChildren(true);
             node.safeRemoveFromParent(false);
         },
         false, 1},
    };
    for (const auto& c : kCases) {
        // The Ref keeps the node alive after it has left the stage, since the checks below still
        // read it.
        const Ref<KXNode> node = KXNode::node();
        node->addChild(KXNode::node());
        stage_->addChild(node.get());
        c.ask(*node);
        // Right after the request nothing has changed yet, which is what lets a node ask for this
        // in the middle of its own callback.
        EXPECT_TRUE(node->getParent()) << c.what;
        frames(2);
        EXPECT_EQ(node->getParent() != nullptr, c.staysOnStage) << c.what;
        EXPECT_EQ(node->getChildrenCount(), c.children) << c.what;
        node->removeFromParent();
    }
}

}  // namespace
