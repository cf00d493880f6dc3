/*
 * Spells a status word with a sprite for each letter and lets the letters hop in turn, over and
 * over. createImg() gives the sprites their place in the word as tag, counted from 1, and hop()
 * finds the next letter by that tag. The chain keeps itself going: each hop starts the following
 * one when it ends.
 */
#include "ui/text/PlayerStatus.h"

#include <array>

#include "base/Text.h"
#include "config/Table.h"

namespace vuro {
namespace {

constexpr double kRiseSeconds = 0.18, kFallSeconds = 0.1;

struct Word {
    int id;
    float hopHeight;
    // A word of ten glyphs, such as 8, has no 0 and ends with the array.
    std::array<int, 10> glyphs;  // up to the first 0
};

constexpr Word kWords[] = {
    {1, 10, {1, 2, 3, 4, 5, 6, 6, 6}},
    {2, 10, {7, 8, 9, 10, 10, 10}},
    {3, 5, {1, 2, 5, 6, 6, 6}},
    {4, 10, {11, 12, 13, 14, 14, 14}},
    {5, 2, {20, 21, 22, 23, 23, 23}},
    {6, 10, {24, 25, 11, 12, 13, 14, 14, 14}},
    {7, 10, {26, 27, 28, 29, 29, 29}},
    {8, 10, {30, 31, 32, 33, 34, 35, 36, 37, 37, 37}},
    {9, 10, {38, 39, 40, 41, 41, 41}},
    {10, 10, {42, 43, 44, 45, 45, 45}},
    {11, 10, {46, 47, 49, 49, 49, 49}},
    {12, 10, {50, 51, 52, 53, 54, 55, 55, 55}},
    {13, 10, {56, 57, 58, 59, 60, 61, 61, 61}},
    {14, 10, {11, 12, 13, 14, 14, 14}},
    {15, 10, {62, 63, 64, 65, 65, 65}},
};
static_assert(Table::isSorted(kWords));

}  // namespace

void PlayerStatus::createImg(int kind) {
    const Word* word = Table::find(kWords, kind);
    if (!word) return;

    std::vector<Sprite*> glyphs;
    float width = 0;
    int letters = 0;
    for (const int number : word->glyphs) {
        if (number == 0) break;
        ++letters;
        const auto frame = SpriteFrameCache::load(strformat("godui/base/pstatus/%d.png", number));
        if (!frame) continue;
        glyphs.push_back(add(make<Sprite>(*frame), 0, letters));
        glyphs.back()->setX(width + frame->size.width / 2);
        width += frame->size.width;
    }
    // Moves the word's middle to x = 0: two letters of 20 go from 10 and 30 to -10 and 10.
    for (Sprite* glyph : glyphs) glyph->setX(glyph->position().x - width / 2);
    hop(1, letters, word->hopHeight);
}

void PlayerStatus::resetImg(int kind) {
    // The old letters must go first, since the new ones use the same tags.
    removeChildren();
    createImg(kind);
}

void PlayerStatus::hop(int letter, int letters, float height) {
    Node* glyph = child(letter);
    if (!glyph) return;
    const Vec2 rest = glyph->position();
    // After the last letter comes the first: of 8 letters, 8 % 8 + 1 = 1. A hop takes 0.28
    // seconds, so that round lasts 2.24.
    glyph->runAction(act::sequence({act::moveTo(kRiseSeconds, rest + Vec2(0, height)), act::moveTo(kFallSeconds, rest),
                                    act::call([=, this] { hop(letter % letters + 1, letters, height); })}));
}

}  // namespace vuro
