/*
 * Turns the host's finger events into touches and decides who hears of them. A new touch is
 * offered to the event listener, then to nodes, then to the registered delegates; its moves and
 * its end go to those who took it. Moves are only stored when they arrive and are told by
 * flushMoves, which also runs before a press or lift is handled, so the order of events holds.
 * Handlers may free touches, remove delegates or take nodes off the stage at any point, so loops
 * run over copies and fingers are looked up again after calls.
 */
#include "engine/run/touch_dispatcher.h"

#include <algorithm>

#include "engine/base/message_box.h"
#include "engine/nodes/layer.h"
#include "engine/run/director.h"

namespace engine {
namespace {

template <class T, class U>
bool contains(const std::vector<T>& all, const U& one) {
    return std::find(all.begin(), all.end(), one) != all.end();
}

/// Puts the entry behind all others of its priority; an older entry of the same delegate goes.
template <class Entry>
void insertByPriority(std::vector<Entry>& entries, const Entry& entry) {
    // Registering again thus changes the priority instead of making the delegate hear twice.
    std::erase_if(entries, [&](const Entry& old) { return old.delegate == entry.delegate; });
    // The list ascends, so lower numbers hear first: a new 0 among 0, 0, 5 takes the third place.
    const auto behind = std::upper_bound(entries.begin(), entries.end(), entry,
                                         [](const Entry& a, const Entry& b) { return a.priority < b.priority; });
    entries.insert(behind, entry);
}

/// Calls `use(entry)` for each entry until it returns true. Delegates that others removed meanwhile are passed over.
template <class Entry, class Use>
void eachListed(const std::vector<Entry>& entries, Use&& use) {
    // As the loop runs over a copy, delegates added by a handler wait for the next event.
    for (const Entry& entry : std::vector(entries))
        if (contains(entries, entry) && use(entry)) return;
}

}  // namespace

// Passes over a finger whose end is being told, so the host's number can already serve a new
// press.
TouchDispatcher::Finger* TouchDispatcher::fingerOfHost(int hostId) {
    for (Finger& finger : fingers_)
        if (finger.hostId == hostId && !finger.ending) return &finger;
    return nullptr;
}

// Finds ending fingers too, unlike fingerOfHost; null once the touch is erased.
TouchDispatcher::Finger* TouchDispatcher::fingerOf(const Touch* touch) {
    for (Finger& finger : fingers_)
        if (finger.touch == touch) return &finger;
    return nullptr;
}

// True from the press until the end begins. It is asked again after handlers ran, since any of
// them may free the touch.
bool TouchDispatcher::counts(const Touch* touch) const {
    return std::any_of(fingers_.begin(), fingers_.end(),
                       [=](const Finger& finger) { return finger.touch == touch && !finger.ending; });
}

void TouchDispatcher::touchDown(int finger, Point viewPoint) {
    // Moves of the other fingers happened before this press and are told before it.
    flushMoves();
    if (fingerOfHost(finger)) return;
    if (!openMessageBoxes().empty()) {
        // The press makes no touch. The box closes when this finger lifts; if several press
        // meanwhile, the last one counts.
        boxFinger_ = finger;
        return;
    }
    int id = 0;
    auto place = fingers_.begin();
    // Finds the lowest free id and the place that keeps the list sorted by id: with 0 and 2 down,
    // the new touch gets 1 and goes between them.
    for (; place != fingers_.end() && place->touch->getId() == id; ++place) ++id;
    const auto touch = Ref<Touch>::adopt(new Touch(id, viewPoint));
    fingers_.insert(place, Finger{touch, finger, viewPoint});
    touchingPoint_ = touch->getLocation();

    // Collects the nodes that forgetNode reports while the touch is being offered; give and claim
    // look there before they use a node. The outer list is put back afterwards, so a press from
    // inside a handler has its own.
    std::vector<const Node*> left;
    auto* const outerLeft = std::exchange(left_, &left);
    if (!(eventListener_ && eventListener_->onTouchDown(touch.get())) && !offerToNodes(touch.get()))
        offerToDelegates(touch.get());
    left_ = outerLeft;
}

void TouchDispatcher::touchMove(int finger, Point viewPoint) {
    Finger* const moved = fingerOfHost(finger);
    if (!moved || moved->latest == viewPoint) return;
    moved->latest = viewPoint;
    moved->moved = true;
}

void TouchDispatcher::touchUp(int finger, Point viewPoint) {
    if (finger == boxFinger_) {
        boxFinger_ = kNoFinger;
        closeMessageBox();
        return;
    }
    // The place of the lift is first told as a move, if it differs from the last one.
    touchMove(finger, viewPoint);
    flushMoves();
    // Looked up only after the flush, because a move handler may have freed the touch.
    const Finger* const lifted = fingerOfHost(finger);
    if (!lifted) return;
    lifted_ = true;
    end(lifted->touch, Fate::Ended);
}

void TouchDispatcher::cancelAll() {
    boxFinger_ = kNoFinger;
    endAll(Fate::Cancelled);
}

// Differs from cancelAll in what a holding node hears, a forced cancel instead of an end, and
// leaves the message box's finger alone.
void TouchDispatcher::on_ccFreeAllTouch() { endAll(Fate::TakenAway); }

void TouchDispatcher::endAll(Fate fate) {
    // Copied first, as end erases from fingers_ and its handlers may end further touches.
    Touches touches;
    for (const Finger& finger : fingers_) touches.push_back(finger.touch);
    for (const auto& touch : touches)
        if (counts(touch.get())) end(touch, fate);
}

// The touch is passed by value because the finger that the caller took it from is erased below.
void TouchDispatcher::end(const Ref<Touch> touch, const Fate fate) {
    fingerOf(touch.get())->ending = true;  // nobody ends it a second time
    touchingPoint_ = touch->getLocation();
    // The listener is asked only at a real lift. If it keeps the touch, everyone else hears that
    // it was taken away or cancelled.
    const bool kept = fate == Fate::Ended && eventListener_ && eventListener_->onTouchUp(touch.get());
    tell(touch.get(), kept ? Fate::TakenAway : fate);
    if (fingerOf(touch.get())->standard)
        tellStandard({touch}, fate == Fate::Ended && !kept ? &StandardTouchDelegate::ccTouchesEnded
                                                           : &StandardTouchDelegate::ccTouchesCancelled);
    // Erased after all have heard, so isHoldingTouch still counts this touch during their calls.
    std::erase_if(fingers_, [&](const Finger& finger) { return finger.touch == touch; });
    // Reset at any end, so a skip never carries over to a later touch. The effect also shows for a
    // lift that the listener kept.
    const bool skipped = std::exchange(effectSkipped_, false);
    if (fate == Fate::Ended && !skipped && effectListener_) effectListener_->onTouchEffect(touch.get());
}

void TouchDispatcher::flushMoves() {
    Touches moved;
    Touches standard;
    bool standardMoved = false;
    // All fingers are brought up to date before anyone is told, so a handler that compares two
    // fingers sees both at their present places.
    for (Finger& finger : fingers_) {
        finger.touch->moveTo(finger.latest);  // for one at rest the previous place becomes the present one
        if (finger.moved) moved.push_back(finger.touch);
        if (finger.standard) standard.push_back(finger.touch);
        standardMoved |= finger.moved && finger.standard;
        // Cleared before the calls below, so a flush from inside a handler doesn't tell the same
        // move again.
        finger.moved = false;
    }
    for (const auto& touch : moved) {
        if (!counts(touch.get())) continue;
        touchingPoint_ = touch->getLocation();
        tell(touch.get(), Fate::Moved);
    }
    // The set also holds standard touches at rest: if one of two fingers moved, the delegates get
    // both.
    std::erase_if(standard, [this](const Ref<Touch>& touch) { return !counts(touch.get()); });
    if (standardMoved && !standard.empty()) tellStandard(standard, &StandardTouchDelegate::ccTouchesMoved);
}

// A holding node hears Cancelled as an ordinary end and only TakenAway as a forced cancel, whereas
// claiming delegates hear both as cancelled. The touch must still be listed.
void TouchDispatcher::tell(Touch* touch, Fate fate) {
    const Finger finger = *fingerOf(touch);  // a copy: any call may change the original
    if (Node* const holder = finger.holder) {
        const HeldFamily family(holder);
        if (fate == Fate::Moved)
            holder->on_ccTouchMoved(touch);
        else if (fate == Fate::TakenAway)
            holder->on_ccTouchForceCancel();
        else
            holder->on_ccTouchEnded(touch);
    }
    for (const Claim& claim : finger.claims) {
        const Finger* const now = fingerOf(touch);
        // The copy may name a delegate that an earlier call removed, so the finger's present
        // claims decide.
        if (!now || !contains(now->claims, claim)) continue;
        if (fate == Fate::Moved)
            claim.delegate->ccTouchMoved(touch);
        else if (fate == Fate::Ended)
            claim.delegate->ccTouchEnded(touch);
        else
            claim.delegate->ccTouchCancelled(touch);
    }
}

void TouchDispatcher::tellStandard(const Touches& touches, void (StandardTouchDelegate::*what)(const Touches&)) {
    eachListed(standard_, [&](const Standard& entry) {
        (entry.delegate->*what)(touches);
        return false;
    });
}

// True means that the touch needs no further offering: it was taken, or it no longer counts.
bool TouchDispatcher::offerToNodes(Touch* touch) {
    if (!counts(touch)) return true;  // the listener freed all touches
    if (priorityNodesOn_) {
        // Newest first, over a copy, since handlers may change the list.
        const std::vector<Ref<Node>> nodes(priorityNodes_.rbegin(), priorityNodes_.rend());
        for (const auto& node : nodes) {
            if (!contains(priorityNodes_, node.get())) continue;
            if (!node->isRunning()) {
                removePriorityTouchNode(node.get());
                continue;
            }
            const HeldFamily family(node.get());
            Node* const taker = node->on_ccTouchBegan(touch);
            if (give(touch, taker)) return true;
            // A node is asked as a delegate only if it named no taker; when its taker was refused,
            // the next node gets its turn.
            auto* const delegate = taker ? nullptr : dynamic_cast<TargetedTouchDelegate*>(node.get());
            if (delegate && claim(touch, {delegate, node.get()})) return true;
        }
    }
    const Ref<Scene> scene = Director::get().getRunningScene();
    if (!scene) return false;
    // Also a copy, walked from the last child to the first. The test of the parent passes over
    // children that a handler took out meanwhile.
    const Node::Children children = scene->getChildren();
    for (auto child = children.rbegin(); child != children.rend(); ++child)
        if ((*child)->getParent() == scene.get() && give(touch, (*child)->on_ccTouchBegan(touch))) return true;
    return false;
}

bool TouchDispatcher::give(Touch* touch, Node* taker) {
    // Has to come first: only the pointer is compared, so nothing is called on a node that has
    // left.
    if (taker && contains(*left_, taker)) return true;  // it took the touch and left the stage over it
    Finger* const finger = fingerOf(touch);
    if (!finger || finger->ending) {  // a handler freed all touches: nobody will tell the taker about this one
        if (taker) taker->on_ccTouchForceCancel();
        return true;
    }
    // Touch 0 may go to any node, further ones only to nodes that accept multi-touch.
    if (!taker || (touch->getId() != 0 && !taker->isMultiTouch())) return false;
    // A node that already holds a touch is refused a second one unless it allows several; the
    // touch is then offered further.
    if (isHoldingTouch(taker) && !taker->isHoldSeveralTouches()) return false;
    finger->holder = taker;
    return true;
}

bool TouchDispatcher::claim(Touch* touch, const Claim& claim) {
    if (!claim.delegate->ccTouchBegan(touch)) return false;
    // A claim made through a node ends with the node's leaving, one from the registered list with
    // the delegate's removal. In both cases the touch stays taken, but nobody is noted for it.
    const bool isGone = claim.node ? contains(*left_, claim.node) : !isRegistered(claim.delegate);
    if (isGone) return true;
    // If the handler freed the touch, this claim wasn't on the finger yet when the others were
    // told, so the delegate hears of the cancelling here.
    if (counts(touch))
        fingerOf(touch)->claims.push_back(claim);
    else
        claim.delegate->ccTouchCancelled(touch);
    return true;
}

bool TouchDispatcher::isRegistered(const TargetedTouchDelegate* delegate) const {
    return std::any_of(targeted_.begin(), targeted_.end(),
                       [=](const Targeted& entry) { return entry.delegate == delegate; });
}

void TouchDispatcher::offerToDelegates(Touch* touch) {
    bool swallowed = false;
    eachListed(targeted_, [&](const Targeted& entry) {
        // A delegate that claims without swallowing lets the touch go on, so several may hold
        // claims on one touch.
        swallowed = claim(touch, {entry.delegate, nullptr}) && entry.swallows;
        return swallowed || !counts(touch);
    });
    if (swallowed || !counts(touch)) return;
    // Set before the begin is told: if a handler frees the touch at once, the standard delegates
    // still hear that it was cancelled.
    fingerOf(touch)->standard = true;
    tellStandard({touch}, &StandardTouchDelegate::ccTouchesBegan);
}

bool TouchDispatcher::isHoldingTouch(const Node* node) const {
    return std::any_of(fingers_.begin(), fingers_.end(), [=](const Finger& finger) { return finger.holder == node; });
}

// Climbs from each holding node through its parents; root itself counts as within.
bool TouchDispatcher::isTouchHeldWithin(const Node* root) const {
    return std::any_of(fingers_.begin(), fingers_.end(), [=](const Finger& finger) {
        const Node* node = finger.holder;
        while (node && node != root) node = node->getParent();
        return node;
    });
}

// Only holding nodes count, not the claims of delegates.
bool TouchDispatcher::isAnyTouchHeld() const {
    return std::any_of(fingers_.begin(), fingers_.end(), [](const Finger& finger) { return finger.holder; });
}

bool TouchDispatcher::releaseTouch(Node* node, bool forceCancel) {
    if (!isHoldingTouch(node)) return false;
    // The fingers stay down without a holder and aren't offered to another node. Clearing comes
    // before the call, so a releaseTouch from inside it returns false. However many touches the
    // node held, it hears one cancel.
    for (Finger& finger : fingers_)
        if (finger.holder == node) finger.holder = nullptr;
    if (forceCancel) node->on_ccTouchForceCancel();
    return true;
}

// Removes the node without calling it, along with the claims made through it. Its leaving is noted
// only while a press is being offered.
void TouchDispatcher::forgetNode(const Node* node) {
    if (left_) left_->push_back(node);
    removePriorityTouchNode(node);
    for (Finger& finger : fingers_) {
        if (finger.holder == node) finger.holder = nullptr;
        std::erase_if(finger.claims, [=](const Claim& claim) { return claim.node == node; });
    }
}

void TouchDispatcher::addPriorityTouchNode(Node* node) {
    removePriorityTouchNode(node);
    priorityNodes_.push_back(node);
}

void TouchDispatcher::removePriorityTouchNode(const Node* node) { std::erase(priorityNodes_, node); }

void TouchDispatcher::addTargetedDelegate(TargetedTouchDelegate* delegate, int priority, bool swallows) {
    insertByPriority(targeted_, {delegate, priority, swallows});
}

void TouchDispatcher::addStandardDelegate(StandardTouchDelegate* delegate, int priority) {
    insertByPriority(standard_, {delegate, priority});
}

void TouchDispatcher::removeDelegate(TargetedTouchDelegate* delegate) {
    std::erase_if(targeted_, [=](const Targeted& entry) { return entry.delegate == delegate; });
    // Without this, fingers already down would go on calling the removed delegate.
    for (Finger& finger : fingers_)
        std::erase_if(finger.claims, [=](const Claim& claim) { return claim.delegate == delegate; });
}

void TouchDispatcher::removeDelegate(StandardTouchDelegate* delegate) {
    // Fingers need no change, as tellStandard reads this list at each event. For the same reason a
    // delegate added during a touch hears its moves without its begin.
    std::erase_if(standard_, [=](const Standard& entry) { return entry.delegate == delegate; });
}

}  // namespace engine
