#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/sprite/Sprite.h"
#include "engine/widget/Widget.h"

// For screens that are placed by coordinates, without a layout.
namespace vuro {

std::string GetImgPath(std::string_view name);  // in the battle's folder; "" stays ""

struct SpriteSpec {
    std::string img;
    float x = 0, y = 0;
    Vec2 ap{0, 1};
    Node::Tag tag = Node::kNoTag;
};
// Images that don't load are skipped.
void AddSprite(Node& parent, const std::vector<SpriteSpec>& sprites);    // names for GetImgPath
void AddSpriteUI(Node& parent, const std::vector<SpriteSpec>& sprites);  // full paths

// The image on the middle of the background; whichever of them loads, or null.
Ref<Sprite> createBtnSprite(std::string_view background, std::string_view image);

struct ButtonSpec {
    std::string btnType;  // "sprite": bg and img are names for GetImgPath; otherwise the img are full paths
    std::string bg1, bg2, img1, img2;  // 1 normal, 2 pressed
    float x = 0, y = 0;
    Node::Tag tag = Node::kNoTag;
    std::string txt;
    float size = 20;
};
// Answers the menu, a node with tag 100 that holds the buttons.
Node& AddButtons(Node& parent, Vec2 position, const std::vector<ButtonSpec>& items, std::function<void(Widget&)> onTap);

struct LabelSpec {
    std::string txt;
    float size = 25;
    Vec2 ap{0, 1};
    Color color;
    float x = 0, y = 0;
    Node::Tag tag = Node::kNoTag;
};
using LabelSpecs = std::map<std::string, LabelSpec>;
using LabelTexts = std::map<std::string, std::string>;
void AddLables(Node& parent, const LabelSpecs& specs, const LabelTexts& texts = {});
void UpdateLables(Node& parent, const LabelSpecs& specs, const LabelTexts& texts);

// Frames PREFIX001.png …; zero-based ones PREFIX00000.png …
Action GetAnimate(std::string_view prefix, int count, double delay, bool zeroBased = false);
Action createAnimate(Sprite& node, std::string_view prefix, int count, double delay,
                     bool zeroBased = false);  // and loops it

// Has tag 1 while it cools down; then it gets tag 2 and blinks.
Ref<Sprite> createCDSprite(std::string_view background, std::string_view image, double seconds);

Ref<Widget> getUiLayout(std::string_view name);
// Direct children only, step by step along "a__b".
Node* getChildByLayer(Node* root, std::string_view path);

namespace Func {
inline Ref<Widget> getWidgetFromJSON(std::string_view name) { return getUiLayout(name); }
// As getChildByLayer, but empty steps are passed over.
Node* getChildByNameEx(Node* root, std::string_view path, std::string_view separator = "__");
}  // namespace Func

}  // namespace vuro
