/*
 * Takes stock of what can be touched at this moment. The constructor walks the scene from the top
 * down, and each node that swallows touches adds its box to `covers_`, so whatever comes later
 * counts only where no box lies over it. The figures of the map or the fight come last, below the
 * interface. A Screen doesn't follow later changes, so the player makes a new one for each look.
 */
#include "app/monkey/Screen.h"

#include <algorithm>
#include <ranges>

#include "engine/Director.h"
#include "engine/scene/Stage.h"
#include "engine/widget/EditBox.h"
#include "engine/widget/ScrollView.h"
#include "engine/widget/Slider.h"
#include "engine/world/SceneManager.h"
#include "features/battle/Fights.h"
#include "features/battle/fighter/TFighter.h"
#include "world/registry/ObjectMng.h"

namespace vuro::monkey {

namespace {

constexpr Vec2 kChest{0, 40};

Rect window() { return {{}, Director::windowSize()}; }

// Boxes that don't meet give a negative size: 0 to 100 and 150 to 200 make a width of 100 - 150 =
// -50. Callers therefore test for <= 0.
Rect overlap(Rect a, Rect b) {
    const float left = std::max(a.x, b.x), bottom = std::max(a.y, b.y);
    return {left, bottom, std::min(a.x + a.width, b.x + b.width) - left,
            std::min(a.y + a.height, b.y + b.height) - bottom};
}

Target::Kind kindOf(const Node& node, Rect box) {
    if (dynamic_cast<const EditBox*>(&node)) return Target::Kind::Field;
    if (dynamic_cast<const ScrollView*>(&node) || dynamic_cast<const Slider*>(&node)) return Target::Kind::List;
    // Both sides must be large: 400 by 300 is a backdrop, 400 by 200 still a control.
    return box.width > 380 && box.height > 280 ? Target::Kind::Backdrop : Target::Kind::Control;
}

// Nodes without a name add nothing. Equal rows of a list thus get the same path, by which the
// player counts them.
std::string pathBelow(const std::string& path, const Node& node) {
    return node.name().empty() ? path : path + "/" + node.name();
}

// Without its digits, which may count down.
std::string labelOf(const Node& node) {
    // The node's own text, or else the first that a visible child offers. "Buy (12)" and "Buy
    // (11)" both become "Buy ()", so a changing number doesn't make a used button look new.
    const auto* widget = dynamic_cast<const Widget*>(&node);
    std::string label = widget ? widget->text() : "";
    for (const Node* child : node.children()) {
        if (label.empty() && child->isVisible()) label = labelOf(*child);
    }
    std::erase_if(label, [](char letter) { return letter >= '0' && letter <= '9'; });
    return label;
}

}  // namespace

Vec2 pointOf(const Node& figure) { return figure.toWorld({}) + kChest; }

Screen::Screen() {
    collect(*Director::runningScene(), window(), "");
    addFigures();
}

void Screen::collect(Node& node, Rect room, const std::string& above) {
    // The world's nodes are left out with all below them; addFigures() adds the figures instead.
    if (!node.isVisible() || &node == &SceneManager::getInstance()) return;
    // What a clipping node cuts off can't be touched, so its descendants are held to the part that
    // shows.
    if (node.isClipping()) room = overlap(room, node.worldBox());
    if (room.width <= 0 || room.height <= 0) return;
    const std::string path = pathBelow(above, node);
    for (const auto& nodes : {node.children(), node.innerChildren()}) {
        // The last child lies on top, so it goes first, and children go before their parent.
        // `covers_` depends on this order.
        for (auto next = nodes.rbegin(); next != nodes.rend(); ++next) collect(**next, room, path);
    }

    const Stage::Attachments attached = Stage::attachmentsOf(node);
    if (attached.touchListeners == 0) return;
    const auto* widget = dynamic_cast<const Widget*>(&node);
    const Rect box = attached.swallowsEveryTouch ? room : overlap(room, node.worldBox());
    if (box.width <= 0 || box.height <= 0 || (widget && !widget->isEnabled())) return;
    // The first free point is taken, as the centre often lies under a child. A box of 1000 by 100
    // at the origin offers 500,50, then 100,50, then 970,4 and 30,96.
    for (const Vec2 share : {Vec2(0.5, 0.5), Vec2(0.1f, 0.5), Vec2(0.97f, 0.04f), Vec2(0.03f, 0.96f)}) {
        const Vec2 point = box.origin() + Vec2(box.width * share.x, box.height * share.y);
        const Target::Kind kind = kindOf(node, box);
        // A list's own rows cover it, yet it can still be dragged by them. So only a cover over
        // the whole window rules it out.
        if (kind != Target::Kind::List && isCovered(point)) continue;
        if (kind == Target::Kind::List && std::ranges::count(covers_, window()) > 0) break;
        targets_.push_back({kind, node.name(), path, point, kind == Target::Kind::Control ? labelOf(node) : ""});
        break;
    }
    // After the node's own target is added, or the node would count as covered by itself.
    if (attached.swallowsEveryTouch || (widget && widget->isTouchEnabled() && widget->swallowsTouches())) cover(box);
}

void Screen::addFigures() {
    const auto add = [this](const std::string& name, Vec2 point) {
        if (window().contains(point) && !isCovered(point))
            targets_.push_back({Target::Kind::Figure, name, name, point});
    };
    // In a fight only the fighters count, and the figures on the map are passed over.
    if (Fights::isShown()) {
        for (const TFighter* fighter : TFighter::all()) add("a fighter", fighter->GetXY() + kChest);
        return;
    }
    for (const auto& object : ObjectMng::allObjects()) {
        if (object->isOnScreen()) add("a figure on the map", pointOf(*object));
    }
}

void Screen::cover(Rect box) {
    // Allows for one unit of rounding and stores exactly window(), which collect() looks for by
    // equality.
    const bool fillsWindow = box.width >= window().width - 1 && box.height >= window().height - 1;
    covers_.push_back(fillsWindow ? window() : box);
}

bool Screen::isCovered(Vec2 point) const {
    return std::ranges::any_of(covers_, [point](const Rect& box) { return box.contains(point); });
}

const Target* Screen::find(std::string_view name) const {
    // The first match is the topmost one. The pointer leads into `targets_` and ends with this
    // Screen.
    const auto found = std::ranges::find(targets_, name, &Target::name);
    return found == targets_.end() ? nullptr : &*found;
}

bool Screen::isGroundFree() const {
    const Vec2 middle = window().center();
    // Three points stand for the ground: the middle, 250 to its left, and 200 to its right and 100
    // down. A small tip at the edge leaves them free.
    return !isCovered(middle) && !isCovered(middle - Vec2(250, 0)) && !isCovered(middle + Vec2(200, -100));
}

}  // namespace vuro::monkey
