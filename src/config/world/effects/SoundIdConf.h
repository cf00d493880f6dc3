#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <span>
#include <string_view>

#include "config/Table.h"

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

inline constexpr SoundIdRow kWrittenLines[] = {
    {7, "res/sound/story/7-a.mp3", 3},     {10007, "res/sound/story/7-a.mp3", 3},
    {20007, "res/sound/story/7-b.mp3", 3}, {30001, "res/sound/story/1.mp3", 13, 0.6, 1},
    {30034, "res/sound/guide.mp3", 1},     {30093, "res/sound/story/7-a.mp3", 3},
    {30094, "res/sound/story/7-b.mp3", 3}, {30095, "res/sound/story/7-a.mp3", 3},
};

// The lines of the cut-scenes aren't recorded: a short phrase of music announces each.
inline constexpr std::string_view kPhrases[] = {"res/sound/story/phrase1.mp3", "res/sound/story/phrase2.mp3",
                                                "res/sound/story/phrase3.mp3"};
inline constexpr int kOwnLines[] = {24, 27, 103, 107, 120};
inline constexpr int kCastLines[] = {30022, 30025, 30028, 30029, 30030, 30031, 30032, 30033, 30102, 30103, 30104,
                                     30105, 30106, 30109, 30110, 30111, 30112, 30113, 30114, 30115, 30116, 30118,
                                     30119, 30121, 30122, 30123, 30124, 30125, 30126, 30127, 30128, 30129, 30130};
inline constexpr int kVoices[] = {0, 10000, 20000};

inline constexpr auto kLines = [] {
    std::array<SoundIdRow, std::size(kWrittenLines) + std::size(kOwnLines) * std::size(kVoices) + std::size(kCastLines)>
        rows;
    auto next = std::ranges::copy(kWrittenLines, rows.begin()).out;
    const auto add = [&](int id) { *next++ = {id, kPhrases[size_t(id) % std::size(kPhrases)], 2}; };
    for (const int line : kOwnLines) {
        for (const int voice : kVoices) add(voice + line);
    }
    for (const int line : kCastLines) add(line);
    std::ranges::sort(rows, {}, &SoundIdRow::soudnId);
    return rows;
}();
static_assert(Table::isSorted(kLines, &SoundIdRow::soudnId));

constexpr std::span<const SoundIdRow> data() { return kLines; }
constexpr const SoundIdRow* getInfo(int64_t id) { return Table::find(kLines, id, &SoundIdRow::soudnId); }

}  // namespace SoundIdConf

}  // namespace vuro
