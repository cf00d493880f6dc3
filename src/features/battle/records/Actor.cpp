/*
 * Keeps the battle field's actors in a registry that owns them by id, and sorts their nodes so
 * that those standing lower are drawn in front. An actor needs Create before its position can be
 * set. Removal takes it out of the registry at once but frees it at the next Tick, which also
 * sorts the remaining ones again.
 */
#include "features/battle/records/Actor.h"

#include <utility>

#include "base/Log.h"
#include "core/constants/DrawOrder.h"
#include "engine/Director.h"
#include "engine/sprite/Sprite.h"
#include "ui/kit/Builders.h"

namespace vuro {

namespace {

int gId = 100000;

std::vector<std::unique_ptr<Actor>>& removedActors() {
    // Allocated and never freed, so no actor is destroyed during the shutdown of static objects.
    static auto* const actors = new std::vector<std::unique_ptr<Actor>>;
    return *actors;
}

}  // namespace

Actor::~Actor() {
    if (Sprite) Sprite->remove();
}

std::map<int, std::unique_ptr<Actor>>& Actor::registry() {
    static auto* const actors = new std::map<int, std::unique_ptr<Actor>>;
    return *actors;
}

Actor& Actor::enrol(std::unique_ptr<Actor> actor) {
    const int id = actor->actorId;
    if (find(id)) cclogf("nId =%d Actor Exist! Remove It", id);
    // The former holder must leave first: plain assignment would destroy it at once, without Dead
    // and without the delay until the next tick.
    Remove(id);
    return *(registry()[id] = std::move(actor));
}

Actor* Actor::find(int id) {
    const auto found = registry().find(id);
    return found == registry().end() ? nullptr : found->second.get();
}

int Actor::createId() { return ++gId; }

void Actor::Remove(int id) {
    auto entry = registry().extract(id);
    if (!entry) return;
    // The reference is to the actor itself, not to the vector's element, so it stays valid if Dead
    // removes further actors and the vector grows.
    Actor& actor = *removedActors().emplace_back(std::move(entry.mapped()));
    if (actor.Sprite) actor.Sprite->remove();
    actor.Dead();
}

void Actor::Clear() {
    // The registry is already empty while the old actors are destroyed, so a lookup from a
    // destructor finds nothing. Dead is not called on this path.
    std::exchange(registry(), {});
    removedActors().clear();
}

void Actor::Tick() {
    removedActors().clear();
    for (const auto& entry : registry()) entry.second->Run();
}

int Actor::convertXYToZ(Vec2 point) {
    // Height weighs more than sideways position: at (480, 320) the offset is -50000 + 7680 - 32000
    // = -74320, and 10 lower it rises by 1000.
    return KMZ_OBJECT_DEFZORDER - 50000 + static_cast<int>(16 * point.x - 100 * point.y);
}

Action Actor::CreateMoveToPosition(double seconds, Vec2 point) {
    return act::parallel({act::moveTo(seconds, point), act::depthTo(seconds, static_cast<float>(convertXYToZ(point)))});
}

void Actor::Create(std::string_view image, int frames, double delay) {
    // An existing node is reused, so a change of picture keeps its position; only its actions and
    // children go.
    if (!Sprite) Sprite = make(), Sprite->setTag(actorId);
    Sprite->stopAllActions();
    Sprite->removeChildren();
    auto& picture = *Sprite->add(frames > 1 ? make<vuro::Sprite>() : make<vuro::Sprite>(image));
    if (frames > 1) createAnimate(picture, image, frames, delay);
}

void Actor::SetActorId(int id) {
    // Taken out under the old id before that changes. An actor that was not registered just gets
    // the number.
    auto entry = registry().extract(actorId);
    actorId = id;
    if (entry) enrol(std::move(entry.mapped()));
}

void Actor::Run() {
    if (!Sprite) return;
    const int depth = GetZ();
    // Among lifted actors too, a smaller y gives a higher order and so stands in front.
    const int aboveMask = maxOrder + 101 + static_cast<int>(Director::windowSize().height - GetXY().y);
    Sprite->setOrder(lifted_ ? aboveMask : depth);
    Sprite->setDepth(static_cast<float>(depth));
}

void Actor::SetX(float x) { SetXY({x, GetXY().y}); }

void Actor::SetY(float y) { SetXY({GetXY().x, y}); }

void Actor::SetXY(Vec2 point) {
    if (!hasNode()) return;
    Sprite->setPosition(point);
    Run();
}

Vec2 Actor::GetXY() const { return hasNode() ? Sprite->position() : Vec2{480, 320}; }

int Actor::GetZ() const { return hasNode() ? convertXYToZ(GetXY()) : KMZ_OBJECT_DEFZORDER; }

void Actor::SetAnchor(Vec2 anchor) {
    if (hasNode()) Sprite->setAnchor(anchor);
}

void Actor::setLifted(bool lifted) {
    lifted_ = lifted;
    Run();
}

bool Actor::hasNode() const {
    if (!Sprite) cclogex("actor ", actorId, ": Sprite is nil, please Call Actor:Create First");
    return Sprite != nullptr;
}

}  // namespace vuro
