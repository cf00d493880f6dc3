#pragma once

#include <cstdint>
#include <string_view>

namespace vuro {

// What an NPC says when the server gives him no words.
struct NpcTalkRow {
    int id = 0, npcid = 0;
    std::string_view name, msg;
    int soundId = 0;
};

namespace NpcTalkConf {
const NpcTalkRow* getNpcTalkMsg(int64_t npcId);  // one of his lines, by chance; null when he has none
}

}  // namespace vuro
