#pragma once

#include <map>

#include "engine/scene/Node.h"
#include "features/story/StoryScript.h"

namespace vuro {

class BaseObject;

// All that one story has put on the screen and on the map, by name.
class StageSet {
public:
    explicit StageSet(const StoryScript& script);  // lays the stage layer and its background

    Node& bgLayer() const { return *bgLayer_; }
    Node* mainBG() const { return mainBG_; }
    void replaceMainBG(const Ref<Node>& picture);

    Node* find(std::string_view name) const;  // null for what is gone, also by a map change
    void enter(const std::string& name, Node& node);
    void forget(const std::string& name) { actors_.erase(name); }

    void fallNight();  // over the map and the cast, and under their names and what they say

    void addActor(const std::string& name, StoryActor actor);
    std::vector<BaseObject*> cast() const;  // also those whose name another has taken
    void dismissCast();
    void addPicture(Node& parent, const std::string& name, const StoryPicture& picture);

    void setFlying(bool flying);
    void strike();  // takes it all down

    std::function<void(const StoryStep&)> playVideo;

private:
    Ref<Node> bgLayer_;
    Weak<Node> mainBG_, night_;
    std::map<std::string, Weak<Node>, std::less<>> actors_;
    std::vector<Weak<BaseObject>> cast_;
    bool fly_ = false;
};

// Pictures are composed for a window of 1280; in a narrower one they shrink towards its middle.
float pictureScale();
Vec2 fromMiddle(Vec2 offset);
Vec2 overPicture(Vec2 place);  // of a figure, which counts from that window's lower left corner

Ref<Node> buildPicture(const StoryPicture& picture);  // null when it names nothing that can be shown
void showAfter(Node& node, std::optional<double> seconds);

}  // namespace vuro
