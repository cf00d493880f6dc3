#pragma once

#include <optional>

#include "config/rewards/FaceConf.h"
#include "engine/sprite/Sprite.h"

namespace vuro {

struct EmoteSprite {
    Ref<Sprite> sprite;  // anchored at its lower left; null when the emoticon or its pictures are missing
    Size size;           // of the largest frame

    explicit operator bool() const { return sprite != nullptr; }
};

// A looping emoticon, or with `frame` (from 0) a still of it.
EmoteSprite createEmoteSpriteByEmoteInfo(const FaceConf::Row* row, std::optional<int> frame = {});
EmoteSprite createEmoteSpriteByIndex(int position, std::optional<int> frame = {});  // in the list, from 1
EmoteSprite createEmoteSpriteByEmoteId(int number, std::optional<int> frame = {});  // as written after "#"

}  // namespace vuro
