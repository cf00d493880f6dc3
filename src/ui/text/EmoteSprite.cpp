/*
 * Makes an emoticon's sprite from its configuration row: loads the sheet, gathers the numbered
 * frames that exist, and animates them if there are several. The lookups by position and by number
 * only find the row and pass it on.
 */
#include "ui/text/EmoteSprite.h"

#include "base/Text.h"
#include "engine/io/Files.h"

namespace vuro {

EmoteSprite createEmoteSpriteByEmoteInfo(const FaceConf::Row* row, std::optional<int> frame) {
    if (!row) return {};
    // Ten emoticons share a sheet: index 37 is in f3.plist, and its first frame is f37/00000.png.
    const std::string sheet = strformat("ui/richTextImg/f%d.plist", row->index / 10);
    if (Files::exists(sheet)) SpriteFrameCache::addSheet(sheet);

    std::vector<SpriteFrame> shown;
    Size largest;
    for (int number = 0; number < row->frameNumber; ++number) {
        const auto found = SpriteFrameCache::load(strformat("ui/richTextImg/f%d/%05d.png", row->index, number));
        if (!found) continue;
        // Measured over all frames even for a still, so both forms report the same size.
        largest = {std::max(largest.width, found->size.width), std::max(largest.height, found->size.height)};
        if (!frame || frame == number) shown.push_back(*found);
    }
    if (shown.empty()) return {};

    auto sprite = make<Sprite>(shown.front());
    sprite->setAnchor({0, 0});
    if (shown.size() > 1) sprite->runAction(act::forever(act::animate(std::move(shown), row->frameRate)));
    return {sprite, largest};
}

EmoteSprite createEmoteSpriteByIndex(int position, std::optional<int> frame) {
    return createEmoteSpriteByEmoteInfo(FaceConf::getDataByIdx(position), frame);
}

EmoteSprite createEmoteSpriteByEmoteId(int number, std::optional<int> frame) {
    return createEmoteSpriteByEmoteInfo(FaceConf::getDataByIndex(number), frame);
}

}  // namespace vuro
