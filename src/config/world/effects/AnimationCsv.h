#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <string>

namespace vuro {

// A line of res/config/animation.csv: a body or an effect that is made of frames.
struct Animation2DRow {
    int64_t id = 0;
    std::string aniPath;  // the file, or the folder of the files for each direction
    int hasAction = 0, hasFace = 0;
    int64_t bgId = 0;  // a second animation, drawn behind this one
    int height = 0;
    std::array<int, 9> faceInfo{};  // bit i of the first: aniPath + "/10" + i + ".pg2" exists
    int attackLen = -1;
    std::string attackFrame;
    int delayFangyu = 0, delayShouji = 0;
    int trans = 255;
    std::string desc;
    double timeScale = 1, fightTimeSc = 1;  // multiply the delays, on the map and in a fight
};

namespace AnimationCsv {

enum class BodyKind { Unknown = 0, Frames = 1, Model = 2 };

inline constexpr double m_FightAniTimeScale = 1 / 1.3;

// Reads the file anew; rows given out before end here. Without a call, the first question reads it.
void initCsvInfo();

const std::map<int64_t, Animation2DRow>& data();
const Animation2DRow* get2DAniConfig(int64_t id);
BodyKind bodyKind(int64_t id);  // a model wins over frames of the same id

}  // namespace AnimationCsv
}  // namespace vuro
