/*
 * Tints whole node trees by giving one node a colour matrix. A theme comes from the tester's
 * choice or else from a table row, getCustomGLProgram turns its kind and id into a matrix, and
 * ChangeNewColorTmp puts that on the root after clearing equal ones below. CheckNewColorTmp only
 * reads a switch in the table; ChangeNewColorTmp doesn't ask it.
 */
#include "ui/kit/ColorTheme.h"

#include "config/rewards/OtherKindsConf.h"
#include "engine/render/HueMatrix.h"

namespace vuro {

namespace {

ThemeChoice activeTheme() {
    const ThemeChoice& tester = testerTheme();
    // A tester's choice counts only with a known kind and an id; otherwise the table decides, and
    // it can give "gray" alone.
    if ((tester.g_UICOLORType == "gray" || tester.g_UICOLORType == "switchcolor") && tester.g_UICOLORInfo)
        return tester;
    const auto* row = OtherKindsConf::getDataByIndex(OtherKindsConf::kTheme);
    return row && row->p1 == "gray" ? ThemeChoice{"gray", row->p2Number()} : ThemeChoice();
}

bool isRecolored(const Node* node) { return node && (node->colorMatrix() || isRecolored(node->parent())); }

void removeBelow(const Node& node, const ColorMatrix& matrix) {
    for (Node* child : node.children()) {
        // Other matrices stay, as they aren't the theme's, but the search goes on beneath them.
        if (child->colorMatrix() == matrix) child->setColorMatrix(std::nullopt);
        removeBelow(*child, matrix);
    }
}

}  // namespace

ThemeChoice& testerTheme() {
    static ThemeChoice choice;
    return choice;
}

std::optional<ColorMatrix> getCustomGLProgram(std::string_view kind, std::optional<int> colorId) {
    if (kind == "gray" || kind == "batch_gray") return kGreyMatrix;
    return colorId && (kind == "switchcolor" || kind == "batch_switchcolor") ? getColorSwitchMat3(*colorId)
                                                                             : std::nullopt;
}

void changeSpriteColor(Node* node, std::string_view kind, std::optional<int> colorId) {
    const auto matrix = getCustomGLProgram(kind, colorId);
    if (node && matrix) node->setColorMatrix(matrix);
}

bool CheckNewColorTmp() {
    const auto* row = OtherKindsConf::getDataByIndex(OtherKindsConf::kThemeSwitch);
    return row && Value(row->p1).toInt() == 1;
}

// Matrices nest, so only the outermost themed node keeps one.
void ChangeNewColorTmp(Node* root) {
    const ThemeChoice theme = activeTheme();
    // An id of 0 or none switches the theme off, even for "gray", whose matrix needs no id.
    if (!root || theme.g_UICOLORInfo.value_or(0) == 0) return;
    const auto matrix = getCustomGLProgram(theme.g_UICOLORType, theme.g_UICOLORInfo);
    if (!matrix) return;
    removeBelow(*root, *matrix);
    // Asks from the parent up: the root's own matrix from an earlier call would otherwise count,
    // and a second call would take the theme away.
    root->setColorMatrix(isRecolored(root->parent()) ? std::nullopt : matrix);
}

}  // namespace vuro
