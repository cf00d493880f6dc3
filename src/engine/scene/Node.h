#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Color.h"
#include "base/Geometry.h"
#include "base/Signal.h"
#include "base/Value.h"
#include "engine/render/ColorMatrix.h"
#include "engine/scene/Action.h"
#include "engine/scene/Touch.h"

namespace vuro {

class Renderer;
struct InputEvent;

// How nodes are made. A node lives as long as its parent or any other Ref holds it. When the last one lets go, it is
// gone at once for every Weak handle, but its memory stays until the frame ends: a callback may remove its own node,
// or any other, and run on to its end. Across frames keep a Ref or a Weak, and plain pointers only to own children.
template <class T>
using Ref = std::shared_ptr<T>;
template <class T = class Node, class... Arguments>
Ref<T> make(Arguments&&... arguments);

// Something in the scene: a place, a look, children, actions and touch listeners.
// Siblings sort by (order, depth, time of adding). A node draws its children of order < 0, itself, then the rest.
class Node : public std::enable_shared_from_this<Node> {
public:
    using Tag = int64_t;
    using ActionId = uint64_t;
    using ListenerId = uint64_t;
    static constexpr Tag kNoTag = -1;

    Node();
    explicit Node(Size size);
    Node& operator=(const Node&) = delete;
    virtual ~Node();

    // A child that has a parent moves here and keeps its actions. A null child is a reported error.
    template <class T>
    T* add(const Ref<T>& child, int order = 0) {
        return addChild(child, order, false) ? child.get() : nullptr;
    }
    template <class T>
    T* add(const Ref<T>& child, int order, Tag tag) {
        if (child) child->setTag(tag);
        return add(child, order);
    }
    template <class T>
    T* add(const Ref<T>& child, int order, std::string name) {
        if (child) child->setName(std::move(name));
        return add(child, order);
    }
    // A part of the node's own look: drawn before the children of its order, flipped with the node, and not found,
    // listed or cloned with the children.
    template <class T>
    T* addInner(const Ref<T>& part, int order = -1) {
        return addChild(part, order, true) ? part.get() : nullptr;
    }

    void remove();       // ends the actions, listeners and subscriptions of the whole subtree
    Ref<Node> detach();  // only pauses them until the node is added again
    void removeChildren();
    void removeChild(Tag tag);  // a direct child; none is no error
    void removeChild(std::string_view name);

    Node* parent() const { return parent_; }
    std::vector<Node*> children() const;  // in drawing order; safe to walk while children are removed
    std::vector<Node*> innerChildren() const;
    size_t childCount() const { return children_.size(); }
    bool isInside(const Node& ancestor) const;
    bool isInScene() const { return inScene_; }

    // All answer null when there is no such node or it isn't a T. The first match wins.
    template <class T = Node, class Key>
    T* child(const Key& tagOrName) const {  // direct children only
        return dynamic_cast<T*>(directChild(tagOrName));
    }
    // By tag: direct children first, then depth first. By name: depth first. "a__b" is the b below the a.
    template <class T = Node, class Key>
    T* find(const Key& tagNameOrPath) const {
        return dynamic_cast<T*>(descendant(tagNameOrPath));
    }

    // Deep, with names, tags, data and widgets' handlers, but without actions and raw listeners.
    Ref<Node> clone() const;
    template <class T>
    Ref<T> cloneAs() const {
        return std::dynamic_pointer_cast<T>(clone());
    }

    const std::string& name() const { return name_; }
    void setName(std::string name) { name_ = std::move(name); }
    Tag tag() const { return tag_; }
    void setTag(Tag tag) { tag_ = tag; }
    Value& data() { return data_; }  // free for whoever uses the node
    const Value& data() const { return data_; }
    int64_t geti64CreateId() const { return createId_; }  // never reused

    // Where the anchor stands, from the lower left corner of the parent's box.
    Vec2 position() const { return look_.position; }
    void setPosition(Vec2 position);
    void setPosition(float x, float y) { setPosition({x, y}); }
    void setX(float x) { setPosition({x, position().y}); }
    void setY(float y) { setPosition({position().x, y}); }
    Vec2 anchor() const { return look_.anchor; }  // as shares of the size
    void setAnchor(Vec2 anchor);
    Size size() const { return look_.size; }
    virtual void setSize(Size size);
    float width() const { return size().width; }
    float height() const { return size().height; }
    Vec2 scale() const { return look_.scale; }
    void setScale(float scale) { setScale(scale, scale); }
    void setScale(float x, float y);
    float rotation() const { return look_.rotation; }  // clockwise
    void setRotation(float degrees);
    void setSkew(Vec2 degrees);
    bool isFlippedX() const { return look_.flippedX; }  // mirrors the own look inside the box, not the children
    void setFlippedX(bool flipped) { look_.flippedX = flipped; }
    void setFlippedY(bool flipped) { look_.flippedY = flipped; }
    int order() const { return look_.order; }
    void setOrder(int order);
    float depth() const { return look_.depth; }
    void setDepth(float depth);

    bool isVisible() const { return look_.visible; }
    void setVisible(bool visible) { look_.visible = visible; }
    bool isOnScreen() const;  // in the scene, and visible with all its ancestors
    int opacity() const { return look_.tint.a; }
    void setOpacity(int opacity);
    Color tint() const { return look_.tint.withAlpha(255); }
    void setTint(Color tint) { look_.tint = tint.withAlpha(look_.tint.a); }
    void setPassesColorDown(bool on) { look_.passesColorDown = on; }  // opacity and tint; inner parts always get them
    const std::optional<ColorMatrix>& colorMatrix() const { return look_.colorMatrix; }
    void setColorMatrix(std::optional<ColorMatrix> matrix) { look_.colorMatrix = matrix; }  // for the whole subtree
    bool isClipping() const { return look_.clipping; }
    void setClipping(bool on) { look_.clipping = on; }  // drawing and touches of the subtree, to the upright box

    const Transform& toParent() const;
    Transform toWindow() const;
    Vec2 toWorld(Vec2 ownPoint) const { return toWindow().apply(ownPoint); }
    Vec2 toLocal(Vec2 windowPoint) const { return toWindow().inverse().apply(windowPoint); }
    Rect boundingBox() const { return toParent().apply(Rect({}, size())); }  // in the parent
    Rect worldBox() const { return toWindow().apply(Rect({}, size())); }
    bool contains(Vec2 windowPoint, float margin = 0) const;

    // First steps in the next frame, and only while the node is in the scene; hidden nodes go on.
    ActionId runAction(const Action& action, Tag tag = kNoTag);
    ActionId runActionNow(const Action& action, Tag tag = kNoTag);  // steps once with 0 s before it returns
    ActionId after(double seconds, std::function<void()> call, Tag tag = kNoTag);
    void stopAction(ActionId id);
    void stopActionsByTag(Tag tag);
    void stopAllActions();
    bool hasActionWithTag(Tag tag) const;
    bool hasActions() const;
    void setTimeScale(float scale) { look_.timeScale = scale; }  // for actions and updates of the whole subtree

    ListenerId addTouchListener(TouchListener listener);
    void removeTouchListener(ListenerId id);
    void setListenerSwallows(ListenerId id, bool swallow);

    // Keeps the subscription until the node is removed or gone.
    void hold(Subscription subscription);

    // Draws the subtree. `tint` is what the parent passes down, with the opacity as its alpha.
    virtual void visit(Renderer& renderer, const Transform& parentToWindow, Color tint);

protected:
    // Copies the look, name, tag and data; a subclass makes its inner parts anew.
    Node(const Node& other);
    virtual Ref<Node> cloneSelf() const;

    virtual void draw(Renderer& /*renderer*/, const Transform& /*toWindow*/, Color /*tint*/) {}

    // Once a frame, among the actions, while switched on and in the scene. Stopping actions doesn't end it.
    virtual void update(double /*delta*/) {}
    void setUpdating(bool on);

    virtual void onEnterScene() {}
    virtual void onLeaveScene() {}
    virtual void onRemoved() {}  // by remove(), on it or an ancestor, and (again) when nobody holds it any more

    // A turn of the wheel over the node's box, topmost first; or a key or text while it has the Director's focus.
    // True: taken.
    virtual bool onInput(const InputEvent& /*event*/) { return false; }

private:
    friend class Stage;
    friend class TouchDispatcher;
    template <class T>
    friend class Weak;
    template <class T, class... Arguments>
    friend Ref<T> make(Arguments&&...);

    struct Look {
        Vec2 position, anchor, scale{1, 1}, skew;
        Size size;
        float rotation = 0, depth = 0, timeScale = 1;
        int order = 0;
        Color tint;
        bool visible = true, flippedX = false, flippedY = false, passesColorDown = false, clipping = false;
        std::optional<ColorMatrix> colorMatrix;
    };
    struct Running;
    struct Listener;
    using Children = std::vector<Ref<Node>>;

    static void retire(Node* node);
    bool addChild(Ref<Node> child, int order, bool inner);
    Node* directChild(Tag tag) const;
    Node* directChild(std::string_view name) const;
    Node* descendant(Tag tag) const;
    Node* descendant(std::string_view path) const;
    Node* descendantNamed(std::string_view name) const;
    void sortChildren() const;
    void setInScene(bool inScene);
    void endActivity();
    void endOwnActivity();
    void enlist();
    bool advance(double delta);
    void advanceAction(Running& running, double delta);
    const std::shared_ptr<bool>& life() const;
    template <class Self, class Child>
    void inDrawingOrder(Self&& self, Child&& child);

    Look look_;
    std::string name_;
    Tag tag_ = kNoTag;
    Value data_;
    int64_t createId_;
    uint64_t arrival_ = 0;
    Node* parent_ = nullptr;
    mutable Children children_, inner_;
    std::vector<std::shared_ptr<Running>> actions_;
    std::vector<std::shared_ptr<Listener>> listeners_;
    std::vector<Subscription> subscriptions_;
    mutable std::shared_ptr<bool> life_;
    mutable Transform toParent_;
    mutable bool transformStale_ = true, unsorted_ = false;
    bool inScene_ = false, updating_ = false, enlisted_ = false, retired_ = false;
};

// A handle that turns null when its node is gone.
template <class T = Node>
class Weak {
public:
    Weak() = default;
    Weak(T* node) : node_(node), life_(node ? node->life() : nullptr) {}
    Weak(const Ref<T>& node) : Weak(node.get()) {}

    T* get() const { return life_ && *life_ ? node_ : nullptr; }
    operator T*() const { return get(); }
    T* operator->() const { return get(); }

private:
    T* node_ = nullptr;
    std::shared_ptr<const bool> life_;
};

template <class T, class... Arguments>
Ref<T> make(Arguments&&... arguments) {
    return Ref<T>(new T(std::forward<Arguments>(arguments)...), &Node::retire);
}

// For code that knows a node by its creation id alone.
namespace DRNodeManager {

void setNode(Node& node);
bool isCreateIdExist(int64_t createId);
int64_t getNumberKey();  // a number never given before

}  // namespace DRNodeManager

}  // namespace vuro
