#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <utility>

namespace vuro {

// Where on its owner an effect sits.
enum class EffectSeat { Map = 0, Flying = 1, Heart = 2, Head = 3, Body = 4, Feet = 5 };

// The animation is the .pg2 file of its id in resdata/effect.
struct EffectRow {
    int id = 0;
    std::string_view desc;
    int fx = 0, fy = 0, angle = 0;
    int behind = 0;  // 1: behind the owner's body
    int height = 0;
    int loop = 0;  // 0 repeats; any other value plays once
    EffectSeat seat = EffectSeat::Map;
    std::string_view sound;
    double speed = 1;  // multiplies each frame's delay
    int scale = 100;   // percent
    int alpha = 255;
    int cache = 0;  // 1: the file stays loaded once it was used

    bool repeats() const { return loop == 0; }
};

namespace EffectConf {

std::span<const EffectRow> data();
const EffectRow* getEffectInfo(int64_t id);

// For an id without a row these log, and answer from row 1.
double getEffectDelay(int64_t id);
std::pair<int, int> getEffectFixXY(int64_t id);
std::optional<std::string> getSound(int64_t id);

// These answer the neutral value.
int getEffectBg(int64_t id);
float getEffectScale(int64_t id);
int getEffectAlpha(int64_t id);
int getCache(int64_t id);

}  // namespace EffectConf

// The path of a file among the skill sounds; nothing for an empty name.
std::optional<std::string> skillSoundPath(std::string_view file);

}  // namespace vuro
