#pragma once

#include <optional>
#include <string>

#include "engine/scene/Node.h"

// Kinds: "gray", and "switchcolor" with a colour id.
namespace vuro {

// What a tester chose; it goes before the theme of the tables.
struct ThemeChoice {
    std::string g_UICOLORType;
    std::optional<int> g_UICOLORInfo;
};
ThemeChoice& testerTheme();

// Nothing for another kind, or for a colour id without a matrix.
std::optional<ColorMatrix> getCustomGLProgram(std::string_view kind, std::optional<int> colorId = {});
// For the node and all below it. Without a matrix the drawing stays as it is.
void changeSpriteColor(Node* node, std::string_view kind, std::optional<int> colorId = {});

bool CheckNewColorTmp();
void ChangeNewColorTmp(Node* root);  // applies the theme, if there is one

}  // namespace vuro
