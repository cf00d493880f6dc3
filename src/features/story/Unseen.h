#pragma once

#include <cstdint>
#include <vector>

// The cut-scenes that the role hasn't seen to their end. A user setting keeps them, and each change is written at once:
// the program may be killed.
namespace vuro::stage::Unseen {

std::vector<int64_t> ids();  // in the order in which they are offered
void putFirst(int64_t id);
void append(int64_t id);
void remove(int64_t id);
void clear();

}  // namespace vuro::stage::Unseen
