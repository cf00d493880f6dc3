#pragma once

#include <map>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/scene/Node.h"

namespace vuro {

// Something that stands on the battle field, found by its server index. Across frames keep the index, not a pointer.
class Actor {
public:
    explicit Actor(int id) : actorId(id) {}
    Actor(const Actor&) = delete;
    virtual ~Actor();

    // Registers a T(id) in place of whoever holds the id.
    template <class T = Actor>
    static T& New(int id = createId()) {
        return static_cast<T&>(enrol(std::make_unique<T>(id)));
    }
    template <class T = Actor>
    static T* Get(int id) {
        return dynamic_cast<T*>(find(id));
    }
    // By rising id; safe to walk while actors come and go.
    template <class T = Actor>
    static std::vector<T*> actorList() {
        std::vector<T*> actors;
        for (const auto& entry : registry()) {
            if (T* actor = dynamic_cast<T*>(entry.second.get())) actors.push_back(actor);
        }
        return actors;
    }
    static int createId();
    static void Remove(int id);  // its memory stays until the next tick
    static void Clear();
    static void Tick();

    static int convertXYToZ(Vec2 point);
    static ::vuro::Action CreateMoveToPosition(double seconds, Vec2 point);  // the depth follows

    void Create(std::string_view image, int frames = 1,
                double delay = 0);  // a plain picture, or numbered ones in a loop
    void SetActorId(int id);
    void Run();  // sorts the node by where it stands; the one place that sets its order
    void SetX(float x);
    void SetY(float y);
    void SetXY(Vec2 point);
    Vec2 GetXY() const;
    int GetZ() const;
    virtual void SetAnchor(Vec2 anchor);
    void setLifted(bool lifted);  // above the mask of the peerless camera

    int actorId;
    Ref<Node> Sprite;

protected:
    virtual void Dead() {}  // it is taken out of the registry

private:
    static std::map<int, std::unique_ptr<Actor>>& registry();
    static Actor& enrol(std::unique_ptr<Actor> actor);
    static Actor* find(int id);
    bool hasNode() const;

    bool lifted_ = false;
};

}  // namespace vuro
