/*
 * Places the tutorial's frame, finger and text on a given node, tagging the effect where the
 * caller needs to remove it again.
 */
#include "features/battle/panel/GuidePointers.h"

#include "features/guide/GuideMarks.h"
#include "features/guide/Highlight.h"

namespace vuro {

namespace {

constexpr int kFingerOfFrames = 2, kFingerOfCells = 3;

}  // namespace

Node& addGuideEffect(Node& parent, const Node& target, std::string_view text, Node::Tag tag) {
    Node& effect = Guide::GetEffect(parent, target.size(), kFingerOfFrames, text);
    effect.setTag(tag);
    return effect;
}

void highlightSkillCell(Node& cell, std::string_view text) {
    // The frame is 30 lower than the cell and shifted up by 16: a cell 100 high gets one 70 high,
    // placed at 66.
    Guide::AddEffect(cell, {.size = Size(cell.width(), cell.height() - 30),
                            .side = kFingerOfCells,
                            .message = text,
                            .position = cell.size().center() + Vec2(0, 16),
                            .onTop = true});
}

}  // namespace vuro
