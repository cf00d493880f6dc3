#pragma once

#include <cstdint>
#include <string_view>

// Idle remarks: several in one text, with "__" between them. Empty for one who has none.
namespace vuro {

namespace NpcSelfTalkConf {
std::string_view getMsgById(int64_t npcId);
}

namespace MonsterSelfTalkConf {
std::string_view getMsgById(int64_t chatterId);
}

}  // namespace vuro
