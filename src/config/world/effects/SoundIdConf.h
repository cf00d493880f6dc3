#pragma once

#include <cstdint>
#include <span>
#include <string_view>

namespace vuro {

// A spoken line. Line n is 10000 + n in the male voice, 20000 + n in the female one, and n itself while there is no
// own player; ids from 30000 up have one voice only.
struct SoundIdRow {
    int soudnId = 0;
    std::string_view soundPath;
    double duration = 0;
    double bgvolume = 0.6;  // of the music while the line plays
    int stopothers = 0;     // 1: all other effect sounds stop first
};

namespace SoundIdConf {
std::span<const SoundIdRow> data();
const SoundIdRow* getInfo(int64_t id);
}  // namespace SoundIdConf

}  // namespace vuro
