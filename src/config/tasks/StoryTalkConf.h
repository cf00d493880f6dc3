#pragma once

#include <cstdint>
#include <span>
#include <string_view>

namespace vuro {

// One line of the talk `id`.
struct StoryTalkRow {
    int id = 0;
    std::string_view npcname;  // empty: the player speaks
    int shape = 0;
    std::string_view msg;
    int soundId = 0;
    // Seconds to read it; a character has three bytes.
    double delaytime = 0.3 + 0.025 * static_cast<double>(msg.size());
};

namespace StoryTalkConf {
std::span<const StoryTalkRow> getStoryTalkMsg(int64_t talkId);  // in their order; empty for an unknown talk
}

}  // namespace vuro
