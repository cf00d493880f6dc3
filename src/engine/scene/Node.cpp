#include "engine/scene/Node.h"

#include <algorithm>
#include <unordered_map>
#include <utility>

#include "engine/scene/NodeParts.h"
#include "engine/scene/Stage.h"

namespace vuro {

namespace {

uint64_t lastNumber = 0;

size_t livingCount = 0;

std::vector<Node*>& retiredNodes() {
    static auto* const nodes = new std::vector<Node*>;
    return *nodes;
}

std::unordered_map<int64_t, Weak<Node>>& announcedNodes() {
    static auto* const nodes = new std::unordered_map<int64_t, Weak<Node>>;
    return *nodes;
}

std::vector<Node*> pointersTo(const std::vector<Ref<Node>>& nodes) {
    std::vector<Node*> pointers(nodes.size());
    std::ranges::transform(nodes, pointers.begin(), &Ref<Node>::get);
    return pointers;
}

}  // namespace

Node::Node() : createId_(static_cast<int64_t>(++lastNumber)) { ++livingCount; }

Node::Node(Size size) : Node() { look_.size = size; }

Node::Node(const Node& other) : Node() {
    look_ = other.look_;
    name_ = other.name_;
    tag_ = other.tag_;
    data_ = other.data_;
}

Node::~Node() {
    --livingCount;
    if (life_) *life_ = false;
    for (const auto& child : children_) child->parent_ = nullptr;
    for (const auto& part : inner_) part->parent_ = nullptr;
    announcedNodes().erase(createId_);
}

void Node::retire(Node* node) {
    node->retired_ = true;
    if (node->life_) *node->life_ = false;
    node->endOwnActivity();
    for (Children* list : {&node->children_, &node->inner_}) {
        for (const auto& child : std::exchange(*list, {})) child->parent_ = nullptr;
    }
    retiredNodes().push_back(node);
}

// Parents go first, and may look at their former children one last time.
void Stage::freeRetiredNodes() {
    while (!retiredNodes().empty()) {
        const auto nodes = std::exchange(retiredNodes(), {});
        std::for_each(nodes.rbegin(), nodes.rend(), std::default_delete<Node>());
    }
}

Stage::Attachments Stage::attachmentsOf(const Node& node) {
    const auto swallowsAll = [](const auto& listener) { return !listener->calls.began && listener->calls.swallow; };
    return {node.listeners_.size(), node.subscriptions_.size(), node.actions_.size(),
            std::ranges::any_of(node.listeners_, swallowsAll)};
}

size_t Stage::livingNodes() { return livingCount; }

const std::shared_ptr<bool>& Node::life() const {
    if (!life_) life_ = std::make_shared<bool>(!retired_);
    return life_;
}

bool Node::addChild(Ref<Node> child, int order, bool inner) {
    if (!child || child.get() == this || isInside(*child)) {
        reportError("adding a child to '" + name_ + "'", child ? "it would contain itself" : "the child is null");
        return false;
    }
    child->detach();
    child->parent_ = this;
    child->look_.order = order;
    child->arrival_ = ++lastNumber;
    (inner ? inner_ : children_).push_back(child);
    unsorted_ = true;
    child->setInScene(inScene_);
    return true;
}

Ref<Node> Node::detach() {
    Ref<Node> self = weak_from_this().lock();
    if (Node* parent = std::exchange(parent_, nullptr)) {
        if (std::erase(parent->children_, self) == 0) std::erase(parent->inner_, self);
        setInScene(false);
    }
    return self;
}

void Node::remove() {
    if (retired_) return;
    const Ref<Node> self = detach();
    endActivity();
}

void Node::removeChildren() {
    for (Node* child : children()) child->remove();
}

void Node::removeChild(Tag tag) {
    if (Node* child = directChild(tag)) child->remove();
}

void Node::removeChild(std::string_view name) {
    if (Node* child = directChild(name)) child->remove();
}

void Node::endActivity() {
    endOwnActivity();
    for (Node* part : pointersTo(inner_)) part->endActivity();
    for (Node* child : pointersTo(children_)) child->endActivity();
}

void Node::endOwnActivity() {
    stopAllActions();
    for (const auto& listener : std::exchange(listeners_, {})) listener->removed = true;
    std::exchange(subscriptions_, {});
    guarded("a node's removal", [this] { onRemoved(); });
}

void Node::setInScene(bool inScene) {
    if (inScene_ == inScene) return;
    inScene_ = inScene;
    for (const Children* list : {&inner_, &children_}) {
        for (Node* child : pointersTo(*list)) {
            if (child->parent_ == this) child->setInScene(inScene_);
        }
    }
    if (inScene && (updating_ || !actions_.empty())) enlist();
    guarded("a node's change of scene", [&] { inScene ? onEnterScene() : onLeaveScene(); });
}

void Stage::setInScene(Node& root, bool inScene) { root.setInScene(inScene); }

bool Stage::offerInput(Node& node, const InputEvent& event) {
    bool taken = false;
    guarded("an input", [&] { taken = node.onInput(event); });
    return taken;
}

void Node::sortChildren() const {
    if (!std::exchange(unsorted_, false)) return;
    const auto before = [](const Ref<Node>& a, const Ref<Node>& b) {
        if (a->order() != b->order()) return a->order() < b->order();
        return a->depth() != b->depth() ? a->depth() < b->depth() : a->arrival_ < b->arrival_;
    };
    for (Children* list : {&inner_, &children_}) {
        if (!std::ranges::is_sorted(*list, before)) std::ranges::sort(*list, before);
    }
}

std::vector<Node*> Node::children() const {
    sortChildren();
    return pointersTo(children_);
}

std::vector<Node*> Node::innerChildren() const {
    sortChildren();
    return pointersTo(inner_);
}

bool Node::isInside(const Node& ancestor) const {
    return parent_ && (parent_ == &ancestor || parent_->isInside(ancestor));
}

bool Node::isOnScreen() const { return inScene_ && isVisible() && (!parent_ || parent_->isOnScreen()); }

Node* Node::directChild(Tag tag) const {
    sortChildren();
    const auto found = std::ranges::find(children_, tag, &Node::tag_);
    return found == children_.end() ? nullptr : found->get();
}

Node* Node::directChild(std::string_view name) const {
    sortChildren();
    const auto found = std::ranges::find(children_, name, &Node::name_);
    return found == children_.end() ? nullptr : found->get();
}

Node* Node::descendant(Tag tag) const {
    if (Node* child = directChild(tag)) return child;
    for (const auto& child : children_) {
        if (Node* found = child->descendant(tag)) return found;
    }
    return nullptr;
}

Node* Node::descendantNamed(std::string_view name) const {
    sortChildren();
    for (const auto& child : children_) {
        if (child->name_ == name) return child.get();
        if (Node* found = child->descendantNamed(name)) return found;
    }
    return nullptr;
}

// A step of a path prefers a direct child, so that a deeper namesake doesn't lead astray.
Node* Node::descendant(std::string_view path) const {
    constexpr std::string_view separator = "__";
    if (path.find(separator) == std::string_view::npos) return path.empty() ? nullptr : descendantNamed(path);
    const Node* from = this;
    while (true) {
        const size_t gap = path.find(separator);
        const std::string_view name = path.substr(0, gap);
        Node* found = name.empty() ? nullptr : from->directChild(name);
        if (!found) found = from->descendant(name);
        if (!found || gap == std::string_view::npos) return found;
        from = found;
        path.remove_prefix(gap + separator.size());
    }
}

Ref<Node> Node::cloneSelf() const { return Ref<Node>(new Node(*this), &retire); }

Ref<Node> Node::clone() const {
    Ref<Node> copy = cloneSelf();
    for (const Node* child : children()) copy->add(child->clone(), child->order());
    return copy;
}

void Node::setPosition(Vec2 position) {
    look_.position = position;
    transformStale_ = true;
}

void Node::setAnchor(Vec2 anchor) {
    look_.anchor = anchor;
    transformStale_ = true;
}

void Node::setSize(Size size) {
    look_.size = size;
    transformStale_ = true;
}

void Node::setScale(float x, float y) {
    look_.scale = {x, y};
    transformStale_ = true;
}

void Node::setRotation(float degrees) {
    look_.rotation = degrees;
    transformStale_ = true;
}

void Node::setSkew(Vec2 degrees) {
    look_.skew = degrees;
    transformStale_ = true;
}

void Node::setOrder(int order) {
    if (std::exchange(look_.order, order) != order && parent_) parent_->unsorted_ = true;
}

void Node::setDepth(float depth) {
    if (std::isnan(depth)) return;
    if (std::exchange(look_.depth, depth) != depth && parent_) parent_->unsorted_ = true;
}

void Node::setOpacity(int opacity) { look_.tint.a = static_cast<uint8_t>(std::clamp(opacity, 0, 255)); }

const Transform& Node::toParent() const {
    if (!std::exchange(transformStale_, false)) return toParent_;
    Transform placed{look_.scale.x, 0, 0, look_.scale.y};
    if (look_.skew != Vec2()) {
        placed = placed * Transform{1, std::tan(toRadians(look_.skew.y)), std::tan(toRadians(look_.skew.x)), 1};
    }
    if (look_.rotation != 0) {
        const float cosine = std::cos(toRadians(look_.rotation)), sine = std::sin(toRadians(look_.rotation));
        placed = Transform{cosine, -sine, sine, cosine} * placed;
    }
    const Vec2 shift = look_.position - placed.apply(Vec2(look_.anchor.x * width(), look_.anchor.y * height()));
    placed.tx = shift.x;
    placed.ty = shift.y;
    return toParent_ = placed;
}

Transform Node::toWindow() const { return parent_ ? parent_->toWindow() * toParent() : toParent(); }

bool Node::contains(Vec2 windowPoint, float margin) const {
    return Rect({}, size()).grown(margin).contains(toLocal(windowPoint));
}

Node::ListenerId Node::addTouchListener(TouchListener listener) {
    listeners_.push_back(std::make_shared<Listener>(Listener{++lastNumber, std::move(listener)}));
    return lastNumber;
}

void Node::removeTouchListener(ListenerId id) {
    const auto found = std::ranges::find(listeners_, id, &Listener::id);
    if (found == listeners_.end()) return;
    const auto listener = *found;
    listener->removed = true;
    listeners_.erase(found);
}

void Node::setListenerSwallows(ListenerId id, bool swallow) {
    const auto found = std::ranges::find(listeners_, id, &Listener::id);
    if (found != listeners_.end()) (*found)->calls.swallow = swallow;
}

void Node::hold(Subscription subscription) { subscriptions_.push_back(std::move(subscription)); }

void DRNodeManager::setNode(Node& node) { announcedNodes()[node.geti64CreateId()] = &node; }

bool DRNodeManager::isCreateIdExist(int64_t createId) {
    const auto found = announcedNodes().find(createId);
    return found != announcedNodes().end() && found->second;
}

int64_t DRNodeManager::getNumberKey() { return static_cast<int64_t>(++lastNumber); }

}  // namespace vuro
